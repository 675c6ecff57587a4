namespace Ostrel.Initializer;

/// <summary>A place for devices whose screen turns with them. A window is turned by resizing it.</summary>
public sealed class AutoRotationInitializer;
