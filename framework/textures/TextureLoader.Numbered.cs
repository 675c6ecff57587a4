namespace Ostrel;

/// <summary>Textures that are put together from several files.</summary>
public static partial class TextureLoader
{
    /// <summary>One texture from the pictures "0", "1", ... of a folder, each twice as large as the one before; the last is its first level.</summary>
    /// <returns>Null, and a line in the log, when there is no picture.</returns>
    public static Texture? LoadMipMapedTexture(string pathPrefix)
    {
        var pictures = new List<Texture>();
        while (Resources.Load<Texture>(pathPrefix + pictures.Count) is { } picture) pictures.Add(picture);
        if (pictures.Count == 0)
        {
            Log.Error($"There are no pictures in \"{pathPrefix}\"");
            return null;
        }

        var largest = pictures[^1];
        var texture = new Texture(largest.Width, largest.Height, PixelFormat.Rgba8, mips: true) { Filter = Filter.Trilinear, Name = pathPrefix };
        for (var level = 0; level < Math.Min(pictures.Count, texture.Levels); level++)
        {
            var from = pictures[^(level + 1)].Pixels();
            var into = texture.Pixels(level);
            if (from.Length == into.Length) from.CopyTo(into);
            else Log.Error($"Picture {pictures.Count - 1 - level} in \"{pathPrefix}\" hasn't half the size of the next one");
        }
        foreach (var picture in pictures) Resources.Release(picture);
        return texture;
    }
}
