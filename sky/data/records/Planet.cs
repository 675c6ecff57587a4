using Ostrel.SQLite;

namespace Ostrel.Sky.Data;

/// <summary>The Sun, a planet or a moon.</summary>
[Table("planet")]
public sealed class Planet : SkyObject
{
    public override SkyObjectType Type => SkyObjectType.Planet;

    /// <summary>The body it circles.</summary>
    public int? ParentId { get; set; }

    /// <summary>Kilometres.</summary>
    public double Radius { get; set; }
    public double Albedo { get; set; }
    public bool Selectable { get; set; }
    public bool HasMissions { get; set; }

    /// <summary>True: a mesh of its own; false: a sphere; null: nothing to draw.</summary>
    public bool? HasModel { get; set; }
    public override double? AbsoluteMagnitude { get; set; }
}
