namespace Ostrel.Sky;

/// <summary>A craft that circles its body on an ellipse.</summary>
public sealed class OrbitMissionObject : MissionObject
{
    /// <summary>Julian date of the elements.</summary>
    public double Epoch { get; set; }

    /// <summary>Years.</summary>
    public double Period { get; set; }

    /// <summary>Astronomical units.</summary>
    public double SemiMajorAxis { get; set; }
    public double Eccentricity { get; set; }

    /// <summary>Degrees, as the three angles below.</summary>
    public double Inclination { get; set; }
    public double AscendingNode { get; set; }
    public double ArgOfPericenter { get; set; }
    public double MeanAnomaly { get; set; }
}
