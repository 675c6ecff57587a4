using Ostrel.SQLite;

namespace Ostrel.Sky;

/// <summary>An asteroid, dwarf planet or comet of the older catalogue. Astronomical units, days and degrees; the period is in years; Julian dates.</summary>
public sealed class EllipticalObject
{
    [PrimaryKey]
    public int Id { get; set; }
    public SkyObjectType Type { get; set; }
    public string Name { get; set; } = "";

    public double Epoch { get; set; }
    public double Period { get; set; }
    public double SemiMajorAxis { get; set; }
    public double Eccentricity { get; set; }
    public double Inclination { get; set; }
    public double AscendingNode { get; set; }
    public double ArgOfPericenter { get; set; }
    public double MeanAnomaly { get; set; }
    public double PericenterDistance { get; set; }
    public double TimeOfPericenter { get; set; }
    public double MeanMotion { get; set; }
    public double TrueAnomaly { get; set; }
    public double ApocenterDistance { get; set; }

    public int HasModel { get; set; }
    public bool HasTexture { get; set; }

    /// <summary>Kilometres.</summary>
    public float Radius { get; set; }
    public float FakeRadiusScale { get; set; }
    public float Albedo { get; set; }
    public string? DescriptionURL { get; set; }
    public string? Info { get; set; }

    /// <summary>Its elements came from the server, which may take it back.</summary>
    public bool FromServer { get; set; }

    /// <summary>The last time that somebody saw the comet, with its coma in kilometres and in arc minutes.</summary>
    public double CometObservationJD { get; set; }
    public float CometLinearComaDiameter { get; set; }
    public float CometAngularComaDiameter { get; set; }
    public float CometMagnitude { get; set; }
    public string? Config { get; set; }
}
