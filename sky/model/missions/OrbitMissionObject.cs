namespace Ostrel.Sky;

/// <summary>A craft that circles its body on an ellipse.</summary>
public sealed class OrbitMissionObject : MissionObject
{
    /// <summary>Julian date of the elements.</summary>
    public double epoch { get; set; }

    /// <summary>Years.</summary>
    public double period { get; set; }

    /// <summary>Astronomical units.</summary>
    public double semiMajorAxis { get; set; }
    public double eccentricity { get; set; }

    /// <summary>Degrees, as the three angles below.</summary>
    public double inclination { get; set; }
    public double ascendingNode { get; set; }
    public double argOfPericenter { get; set; }
    public double meanAnomaly { get; set; }
}
