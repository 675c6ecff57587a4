namespace Ostrel.Sky.Atlas;

/// <summary>All features of one kind, such as craters.</summary>
public record struct Category
{
    public Category() { }

    /// <summary>As a title: in the plural, with a capital.</summary>
    public string Name { get; set; } = "";

    /// <summary>Its place before all were sorted.</summary>
    public int Index { get; set; }

    /// <summary>Two letters of the international gazetteer.</summary>
    public string Code { get; set; } = "";

    /// <summary>Its features by their place in the atlas; none while the atlas is being made.</summary>
    public List<int>? FdIndexes { get; set; }
}
