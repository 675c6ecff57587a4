using Ostrel.SQLite;

namespace Ostrel.Sky.Data;

/// <summary>A star, by its Hipparcos number.</summary>
[Table("star")]
public sealed class Star : SkyObject
{
    public override SkyObjectType Type => SkyObjectType.Star;

    /// <summary>Hours.</summary>
    public double Ra { get; set; }

    /// <summary>Degrees.</summary>
    public double Dec { get; set; }
    public double Magnitude { get; set; }

    /// <summary>Colour index B-V.</summary>
    public double Bv { get; set; }

    /// <summary>Parsecs.</summary>
    public double? Distance { get; set; }
    public string? SpectralType { get; set; }
    public string? Hr { get; set; }
    public string? Hd { get; set; }
    public string? Hip { get; set; }
    public string? Tycho2 { get; set; }
    public string? Gaia { get; set; }

    /// <summary>The figures it belongs to; null where they were not looked up.</summary>
    [NoColumn]
    public List<int>? ConstellationIds { get; set; }
}
