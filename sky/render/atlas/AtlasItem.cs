namespace Ostrel.Sky.Atlas;

/// <summary>A row of a list of features: a category or a feature.</summary>
public readonly record struct AtlasItem(string Title, bool IsGroup)
{
    public string? Comment => null;
    public bool IsSelectable => true;
    public Texture? Icon => null;
}
