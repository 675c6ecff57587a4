namespace Ostrel.Sky;

/// <summary>A craft that stands on its body.</summary>
public sealed class LandingMissionObject : MissionObject
{
    /// <summary>Degrees, positive to the north.</summary>
    public double Latitude { get; set; }

    /// <summary>Degrees, positive to the east.</summary>
    public double Longitude { get; set; }
}
