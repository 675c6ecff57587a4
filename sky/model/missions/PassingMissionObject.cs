namespace Ostrel.Sky;

/// <summary>A craft that flew by: it is shown at a point over its body.</summary>
public sealed class PassingMissionObject : MissionObject
{
    /// <summary>Degrees, positive to the north.</summary>
    public double Latitude { get; set; }

    /// <summary>Degrees, positive to the east.</summary>
    public double Longitude { get; set; }

    /// <summary>From the centre, in radii of the body.</summary>
    public double Orbit { get; set; }
}
