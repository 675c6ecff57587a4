using Ostrel.SQLite;

namespace Ostrel.Sky;

/// <summary>An asteroid, dwarf planet or comet of the older catalogue. Astronomical units, days and degrees; the period is in years; Julian dates.</summary>
public sealed class EllipticalObject
{
    [PrimaryKey]
    public int id { get; set; }
    public SkyObjectType type { get; set; }
    public string name { get; set; } = "";

    public double epoch { get; set; }
    public double period { get; set; }
    public double semiMajorAxis { get; set; }
    public double eccentricity { get; set; }
    public double inclination { get; set; }
    public double ascendingNode { get; set; }
    public double argOfPericenter { get; set; }
    public double meanAnomaly { get; set; }
    public double pericenterDistance { get; set; }
    public double timeOfPericenter { get; set; }
    public double meanMotion { get; set; }
    public double trueAnomaly { get; set; }
    public double apocenterDistance { get; set; }

    public int hasModel { get; set; }
    public bool hasTexture { get; set; }

    /// <summary>Kilometres.</summary>
    public float radius { get; set; }
    public float fakeRadiusScale { get; set; }
    public float albedo { get; set; }
    public string? descriptionURL { get; set; }
    public string? info { get; set; }

    /// <summary>Its elements came from the server, which may take it back.</summary>
    public bool fromServer { get; set; }

    /// <summary>The last time that somebody saw the comet, with its coma in kilometres and in arc minutes.</summary>
    public double cometObservationJD { get; set; }
    public float cometLinearComaDiameter { get; set; }
    public float cometAngularComaDiameter { get; set; }
    public float cometMagnitude { get; set; }
    public string? config { get; set; }
}
