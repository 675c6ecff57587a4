namespace Ostrel;

/// <inheritdoc cref="MessageLoadedHandler"/>
public delegate bool OnUrlLoadingDelegate(WebView who, string url);
