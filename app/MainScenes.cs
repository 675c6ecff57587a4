namespace Ostrel.NoctovaPro;

/// <summary>The two scenes of the running program. Every part has builders of its own for what it shows there.</summary>
internal static class MainScenes
{
    public const string Sky = "Sky";
    public const string Interface = "Interface";
}
