namespace Ostrel.Sky;

/// <summary>Canvas and pictures of a composite icon.</summary>
public sealed class IconInfo(float width, float height, List<IconComponentInfo>? images)
{
    public float Width { get; } = width;
    public float Height { get; } = height;
    public List<IconComponentInfo>? Images { get; } = images;

    /// <summary>Its icon stands where a component says "replace".</summary>
    public SkyObject? SavedObject { get; set; }
    public int NumberOfImages => Images?.Count ?? 0;
}
