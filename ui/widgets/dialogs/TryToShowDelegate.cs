namespace Ostrel;

/// <summary>Offers a named moment, such as the end of the start or the closing of a screen.</summary>
/// <returns>True when something was shown for it.</returns>
public delegate bool TryToShowDelegate(string? tag);
