namespace Ostrel.EngineRawLoader;

/// <summary>Reads compressed pictures from DirectDraw Surface files.</summary>
public sealed class DDSImage : RawReader
{
    private const int HeadSize = 124;
    private const uint HasFourCC = 4;
    private const uint DXT1 = 827611204;
    private const uint DXT5 = 894720068;
    private const uint BC5U = 1429553986;

    private int _blockBytes;

    protected override int DataStart => 4 + HeadSize;

    /// <summary>Whether a file with these first bytes is one.</summary>
    public static bool Begins(ReadOnlySpan<byte> start) => start.StartsWith("DDS "u8);

    protected override (uint Width, uint Height, uint Levels) ReadHead(BinaryReader reader)
    {
        var magic = reader.ReadBytes(4);
        var words = new uint[HeadSize / 4];
        for (var i = 0; i < words.Length; i++)
            words[i] = reader.ReadUInt32();
        if (!Begins(magic) || words[0] != HeadSize)
            throw new InvalidDataException("it is no DDS file");

        // The words follow the four letters: size, flags, height, width, pitch, depth, levels, ... and from 76 on the pixel format.
        (TexFormat, _blockBytes) = ((words[19] & HasFourCC) != 0 ? words[20] : 0) switch
        {
            DXT1 => (PixelFormat.Bc1, 8),
            DXT5 => (PixelFormat.Bc3, 16),
            BC5U => (PixelFormat.Bc5, 16),
            _ => throw new InvalidDataException("PixelFormat: UNKNOWN"),
        };
        return (words[3], words[2], words[6]);
    }

    protected override int LevelBytes(int width) => (width + 3) / 4 * ((width + 3) / 4) * _blockBytes;
}
