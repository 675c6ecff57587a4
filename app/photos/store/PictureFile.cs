using System.Numerics;

namespace Ostrel.NoctovaPro.PhotoEditor.Providers;

/// <summary>The pixels of a texture at one moment, for a worker that writes them while the texture is drawn or ended.</summary>
/// <remarks>Made on the main thread, used and ended by one worker.</remarks>
internal sealed class PictureFile : IDisposable
{
    // A damaged or foreign file must not fill the memory.
    private const int LargestSide = 16_384;
    private const long MostPixels = 100_000_000;

    private readonly Texture _picture;

    public PictureFile(Texture texture)
    {
        _picture = new(texture.Width, texture.Height, texture.Format) { IsData = texture.IsData, Wrap = Wrap.Clamp };
        texture.Pixels().CopyTo(_picture.Pixels());
    }

    public void Dispose() => _picture.Dispose();

    public void Write(string path) => AtomicFile.Write(path, _picture.Encode(PictureFormat.Png));

    /// <param name="folder">The photo's.</param>
    public void WriteThumbnail(string folder, int width, int height) => MakeThumbnail(_picture, folder, width, height).Dispose();

    /// <summary>None when there is no such file, or it is no picture of a possible size.</summary>
    public static Texture? Read(string path)
    {
        if (Utils.ReadAllBytesSafe(path) is not { } file)
            return null;
        if (Texture.Measure(file) is { Width: <= LargestSide, Height: <= LargestSide }
            && Texture.Decode(file, mostPixels: MostPixels) is { } picture)
            return picture;
        Log.Error($"{path} is no picture that can be shown");
        return null;
    }

    public static Texture? ReadThumbnail(string folder, int width, int height)
    {
        var path = DataHelper.ThumbnailPath(folder, width, height);
        if (File.Exists(path) && Read(path) is { } kept)
            return kept;
        using var whole = Read(Path.Combine(folder, DataHelper.ImageFileName(TextureType.Image)));
        return whole == null ? null : MakeThumbnail(whole, folder, width, height);
    }

    /// <summary>Fills the size and cuts what is too much at both sides.</summary>
    internal static Texture Scale(Texture picture, int width, int height)
    {
        var ratio = (double)picture.Width / picture.Height;
        var (fittedWidth, fittedHeight) = picture.Height > picture.Width ? (width, (int)(width / ratio)) : ((int)(ratio * height), height);
        var (left, below) = ((fittedWidth - width) / 2, (fittedHeight - height) / 2);
        var small = new Texture(width, height, PixelFormat.Rgb8);
        var pixels = small.Pixels();

        // A sample reaches two pixels far: with too few of them stars would fall between.
        var samples = Math.Max(1, (int)MathF.Ceiling(picture.Width / (2f * fittedWidth)));
        for (var i = 0; i < width * height; i++)
        {
            var sum = Vector3.Zero;
            for (var j = 0; j < samples * samples; j++)
            {
                var (x, y) = (left + (i % width) + (((j % samples) + 0.5f) / samples), below + (i / width) + (((j / samples) + 0.5f) / samples));
                var color = picture.Sample(new Vector2(x / fittedWidth, y / fittedHeight));
                sum += new Vector3(color.R, color.G, color.B);
            }

            sum /= samples * samples;
            (pixels[3 * i], pixels[(3 * i) + 1], pixels[(3 * i) + 2]) = (Byte(sum.X), Byte(sum.Y), Byte(sum.Z));
        }

        return small;

        static byte Byte(float share) => (byte)((Math.Clamp(share, 0, 1) * 255) + 0.5f);
    }

    private static Texture MakeThumbnail(Texture picture, string folder, int width, int height)
    {
        var small = Scale(picture, width, height);
        try
        {
            AtomicFile.Write(DataHelper.ThumbnailPath(folder, width, height), small.Encode(PictureFormat.Png));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // It can be made again.
            Log.Warning($"A small copy of {Path.GetFileName(folder)} isn't kept: {e.Message}");
        }

        return small;
    }
}
