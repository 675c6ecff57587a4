namespace Ostrel.EngineRawLoader;

/// <summary>Reads pictures from PVR files of the second version, as far as the formats in them are drawn on a desktop.</summary>
public sealed class PVRImage : RawReader
{
    private int _bitsPerPixel;

    protected override int DataStart => 52;

    protected override (uint Width, uint Height, uint Levels) ReadHead(BinaryReader reader)
    {
        var words = new uint[13];
        for (var i = 0; i < words.Length; i++)
            words[i] = reader.ReadUInt32();
        (TexFormat, _bitsPerPixel) = (words[4] & 255) switch
        {
            18 => (PixelFormat.Rgba8, 32),
            21 => (PixelFormat.Rgb8, 24),
            22 or 27 => (PixelFormat.R8, 8),
            32 => (PixelFormat.Bc1, 4),
            36 => (PixelFormat.Bc3, 8),
            var type => throw new InvalidDataException($"its pixel type {type} isn't drawn here"),
        };

        // This head counts the levels below the largest.
        return (words[2], words[1], words[3] + 1);
    }

    /// <summary>Compressed pictures consist of whole blocks of 4 x 4 pixels.</summary>
    protected override int LevelBytes(int width)
    {
        var side = TexFormat is PixelFormat.Bc1 or PixelFormat.Bc3 ? (width + 3) / 4 * 4 : width;
        return side * side * _bitsPerPixel / 8;
    }
}
