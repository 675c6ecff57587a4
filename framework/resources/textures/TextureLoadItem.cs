namespace Ostrel;

/// <summary>Which texture is wanted: its path without ending, and the largest edge in pixels.</summary>
public sealed record TextureLoadItem(string FilePath, int DesiredSize = 4096)
{
    public override string ToString() => $"{FilePath} {DesiredSize}";
}
