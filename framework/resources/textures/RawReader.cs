namespace Ostrel.EngineRawLoader;

/// <summary>Reads one kind of texture file: square pictures, the largest level first, each with its bottom row first.</summary>
/// <remarks>
/// What isn't drawn, or doesn't hold what its head promises,
/// is refused with an <see cref="InvalidDataException"/> before any pixel is read. Any thread.
/// </remarks>
public abstract class RawReader
{
    /// <summary>Of the largest level; the pictures are square.</summary>
    public int Width { get; protected set; }

    public int Levels { get; protected set; }

    public PixelFormat TexFormat { get; protected set; }

    /// <summary>The level that was read last.</summary>
    public byte[] ImageData { get; private set; } = [];

    /// <summary>Where the largest level begins.</summary>
    protected abstract int DataStart { get; }

    /// <summary>Reads the head at the file's beginning.</summary>
    public void Parse(BinaryReader reader)
    {
        ArgumentNullException.ThrowIfNull(reader);
        if (reader.BaseStream.Length < DataStart)
            throw new InvalidDataException("it is shorter than its head");
        var (width, height, levels) = ReadHead(reader);
        if (width != height)
            throw new InvalidDataException($"it has {width} x {height} pixels and isn't square");
        if (width is 0 or > 32768 || levels > 16 || (width >> (int)Math.Max(levels, 1) - 1) == 0)
            throw new InvalidDataException($"{levels} levels of {width} pixels can't be");
        (Width, Levels) = ((int)width, (int)Math.Max(levels, 1));
        var needed = DataStart + Enumerable.Range(0, Levels).Sum(level => (long)LevelBytes(Width >> level));
        if (reader.BaseStream.Length < needed)
            throw new InvalidDataException($"it was cut short: {reader.BaseStream.Length} of {needed} bytes");
    }

    /// <summary>Reads the largest level that isn't wider than wanted; the largest there is when that is smaller.</summary>
    public void ReadDataLevel(BinaryReader reader, int texSize)
    {
        ArgumentNullException.ThrowIfNull(reader);
        var level = 0;
        while (Width >> level > Math.Max(texSize, 1))
            level++;
        if (level >= Levels)
            throw new InvalidDataException($"it has no level of {texSize} pixels");
        ReadLevel(reader, level);
    }

    /// <summary>The whole picture with all its levels.</summary>
    public Texture ReadTexture(Stream file, string name)
    {
        using var reader = new BinaryReader(file, System.Text.Encoding.UTF8, leaveOpen: true);
        Parse(reader);

        // Nobody sees where the levels of a relief meet, and blending them takes as long as all light on a globe.
        var isBlended = Levels > 1 && TexFormat != PixelFormat.Bc5;
        var texture = new Texture(Width, Width, TexFormat, mips: Levels > 1) { Name = name, Filter = isBlended ? Filter.Trilinear : Filter.Linear };
        for (var level = 0; level < Levels; level++)
        {
            ReadLevel(reader, level);
            ImageData.CopyTo(texture.Pixels(level));
        }

        return texture;
    }

    protected abstract (uint Width, uint Height, uint Levels) ReadHead(BinaryReader reader);

    protected abstract int LevelBytes(int width);

    private void ReadLevel(BinaryReader reader, int level)
    {
        long start = DataStart;
        for (var larger = 0; larger < level; larger++)
            start += LevelBytes(Width >> larger);
        reader.BaseStream.Position = start;
        ImageData = reader.ReadBytes(LevelBytes(Width >> level));
    }
}
