using Ostrel.SQLite;

namespace Ostrel.Sky.Data;

/// <summary>A galaxy, cluster, nebula or other deep-sky object.</summary>
[Table("deepSpace")]
public sealed class DeepSpace : SkyObject
{
    public override SkyObjectType Type => SkyObjectType.DeepSpace;

    /// <summary>Hours.</summary>
    public double Ra { get; set; }

    /// <summary>Degrees.</summary>
    public double Dec { get; set; }

    /// <summary>99 where it is unknown.</summary>
    public double Magnitude { get; set; }
    public double? Distance { get; set; }
    public int? ConstellationId { get; set; }
    public DeepSpaceType DeepSpaceType { get; set; }

    /// <summary>Arc minutes.</summary>
    public double? MajorSize { get; set; }

    /// <summary>Arc minutes.</summary>
    public double? MinorSize { get; set; }

    /// <summary>Of the longer axis, from north to east, degrees.</summary>
    public double? OrientationAngle { get; set; }

    [NoColumn]
    public DeepSpaceCatalogCollection Catalogs { get; set; } = new();

    /// <summary>In one of the lists that amateurs work through, or with a name of its own.</summary>
    [NoColumn]
    public bool IsWellKnown => Catalogs.M != null || Catalogs.C != null || L10nTag != null;

    /// <summary>The same as it is stored.</summary>
    [Column("deepSpaceCatalogs")]
    public string? CatalogsText
    {
        get => Json.Serialize(Catalogs.ToJson());
        set => Catalogs = DeepSpaceCatalogCollection.ParseJson(value) ?? new();
    }
}
