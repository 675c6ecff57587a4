namespace Ostrel.Initializer;

/// <summary>A place for the activations that a social network counts. A desktop reports none.</summary>
public sealed class SocialSdkInitializer : Component;
