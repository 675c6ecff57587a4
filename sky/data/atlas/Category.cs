namespace Ostrel.Sky.Atlas;

/// <summary>All features of one kind, such as craters.</summary>
public record struct Category
{
    public Category() { }

    /// <summary>As a title: in the plural, with a capital.</summary>
    public string name { get; set; } = "";

    /// <summary>Its place before all were sorted.</summary>
    public int index { get; set; }

    /// <summary>Two letters of the international gazetteer.</summary>
    public string code { get; set; } = "";

    /// <summary>Its features by their place in the atlas; none while the atlas is being made.</summary>
    public List<int>? fdIndexes { get; set; }
}
