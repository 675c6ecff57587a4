namespace Ostrel.Initializer;

/// <summary>A place for telling a shop where an installation came from. A desktop has no such shop.</summary>
public sealed class SKAdNetworkInitializer;
