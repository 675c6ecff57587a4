namespace Ostrel.Sky;

public static class SkyObjectConnectedObjectsExtensions
{
    /// <summary>The stars of a constellation, the moons of a planet and their like, by title.</summary>
    public static SkyObject[] ConnectedObjects(this SkyObject? skyObject) => [];
}
