using Ostrel.SQLite;

namespace Ostrel.Sky.Data;

/// <summary>A constellation or another figure between stars.</summary>
[Table("constellation")]
public sealed class Constellation : SkyObject
{
    public override SkyObjectType Type => SkyObjectType.Constellation;

    /// <summary>Hours.</summary>
    public double Ra { get; set; }

    /// <summary>Degrees.</summary>
    public double Dec { get; set; }
    public double Magnitude { get; set; }
    public string? LatinName { get; set; }
    public int NumberOfStars { get; set; }
    public ConstellationType ConstellationType { get; set; }
    public double? ImageScale { get; set; }

    /// <summary>Hours.</summary>
    public double? ImageRa { get; set; }

    /// <summary>Degrees.</summary>
    public double? ImageDec { get; set; }

    /// <summary>Degrees.</summary>
    public double? ImageAngle { get; set; }

    /// <summary>Name of the figure's picture.</summary>
    public string? Model { get; set; }

    [NoColumn]
    public List<int>? StarIds { get; set; }

    /// <summary>The lines of the figure.</summary>
    [NoColumn]
    public List<(int From, int To)>? StarPairs { get; set; }
}
