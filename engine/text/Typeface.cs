using System.Buffers.Binary;
using HarfBuzzSharp;
using SkiaSharp;

namespace Ostrel;

/// <summary>One font file: which characters it has, how they are shaped and how they look. Opened at the first question.</summary>
internal sealed class Typeface
{
    private static readonly Dictionary<string, Typeface> _all = [];
    private static readonly List<Typeface> _byIndex = [];

    private readonly string _name;

    // Keeps the file in reach of the shaper, which only has its address.
    private SKData? _file;
    private bool _isOpen;

    private Typeface(string name)
    {
        _name = name;
        Index = _byIndex.Count;
        _byIndex.Add(this);
    }

    /// <summary>A small number that stands for the face in glyph keys.</summary>
    public int Index { get; }

    /// <summary>Advances and offsets come in font units: times size * <see cref="Unit"/> they are pixels.</summary>
    public HarfBuzzSharp.Font? Shaper { get; private set; }
    public SKTypeface? Picture { get; private set; }
    public float Unit { get; private set; }

    public static Typeface Named(string name)
    {
        if (!_all.TryGetValue(name, out var face))
            _all.Add(name, face = new Typeface(name));
        return face;
    }

    public static Typeface At(int index) => _byIndex[index];

    /// <summary>Any thread: the libraries take some hundredths of a second for their first letter, and the first picture has a text.</summary>
    public static void TryOut()
    {
        _ = SKFontManager.Default;
        using var letters = new HarfBuzzSharp.Buffer();
        letters.AddUtf16("a");
        letters.GuessSegmentProperties();
        using var face = new Face(Blob.Empty, 0);
        using var font = new HarfBuzzSharp.Font(face);
        font.Shape(letters);
    }

    public bool Has(int codePoint)
    {
        Open();
        return Shaper != null && Shaper.TryGetNominalGlyph((uint)codePoint, out _);
    }

    /// <summary>Whether all tables lie within the file. The libraries open one that is cut short, and then find no character.</summary>
    private static bool IsWhole(ReadOnlySpan<byte> file)
    {
        const int HeadSize = 12, EntrySize = 16;
        if (file.Length < HeadSize)
            return false;
        var tables = BinaryPrimitives.ReadUInt16BigEndian(file[4..]);
        if (file.Length < HeadSize + (tables * EntrySize))
            return false;
        for (var i = 0; i < tables; i++)
        {
            var place = file.Slice(HeadSize + (i * EntrySize) + 8, 8);
            if (BinaryPrimitives.ReadUInt32BigEndian(place) + (long)BinaryPrimitives.ReadUInt32BigEndian(place[4..]) > file.Length)
                return false;
        }

        return true;
    }

    private void Open()
    {
        if (_isOpen)
            return;
        _isOpen = true;
        var file = $"fonts/{_name}.ttf";
        _file = Folders.Locate(file) is { } path ? SKData.Create(path) : null;
        Picture = _file != null && IsWhole(_file.AsSpan()) ? SKTypeface.FromData(_file) : null;
        if (Picture == null)
        {
            Log.Tell($"The font {file} is missing or damaged, so others stand in for it. \"./run content\" makes it anew.", LogLevel.Error);
            return;
        }

        // Both libraries read the same mapped file, so only the pages in use take memory.
        using var blob = new Blob(_file!.Data, (int)_file.Size, MemoryMode.ReadOnly);
        using var face = new Face(blob, 0);
        Unit = 1f / face.UnitsPerEm;
        Shaper = new HarfBuzzSharp.Font(face);
        Shaper.SetScale(face.UnitsPerEm, face.UnitsPerEm);
    }
}
