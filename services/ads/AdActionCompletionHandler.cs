namespace Ostrel.Service.Ads;

/// <summary>An ad has closed.</summary>
/// <param name="action">The button; none when the user has left without one.</param>
public delegate void AdActionCompletionHandler(IAd ad, AdAction? action);
