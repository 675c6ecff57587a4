using System.Numerics;

namespace Ostrel;

/// <summary>A chain of faces: a character takes the first that has it.</summary>
/// <remarks>The four Chinese, Japanese and Korean faces draw the same signs differently; that of the application's language comes first.</remarks>
public sealed class Font
{
    /// <summary>Room for capitals with an accent above and for descenders below. Sixteenths, so that heights stay exact in single precision.</summary>
    private const float LineShare = 19 / 16f, AscentShare = 15 / 16f;

    private const string NoLanguage = "en";

    private static readonly Dictionary<string, Font> _fonts = [];
    private static readonly string[] _eastAsian = ["zh_CN", "ja", "ko", "zh_TW"];

    private readonly bool _isBold;
    private readonly string? _ownLanguage;
    private readonly Typeface[][] _faces = new Typeface[4][];
    private readonly Dictionary<int, Typeface?>[] _found = [[], [], [], []];

    static Font() => Engine.OnReset(() => (Language, AtlasChanged) = (NoLanguage, null));

    private Font(bool isBold, string? ownLanguage)
    {
        _isBold = isBold;
        _ownLanguage = ownLanguage;
        BuildChains();
    }

    /// <summary>Everything in the atlas has moved: whoever keeps glyph coordinates asks again. Comes between two frames.</summary>
    public static event Action? AtlasChanged;

    /// <summary>The application's language, such as "ja", "ko", "zh_CN" or "zh_TW". Texts are set anew when it changes.</summary>
    public static string Language
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            foreach (var font in _fonts.Values)
                font.BuildChains();
            TextLayout.Forget();
        }
    } = NoLanguage;

    /// <summary>The shader "text" with the atlas as its _MainTex.</summary>
    public Material Material => GlyphAtlas.Material;

    /// <summary>"main" or "main-bold". "main+ja" keeps to the signs of one language, whatever the application's is.</summary>
    public static Font Find(string name)
    {
        if (_fonts.TryGetValue(name, out var font))
            return font;
        var parts = name.Split('+');
        if (parts[0] is not ("main" or "main-bold") || parts.Length > 2)
            throw new ArgumentException($"There is no font \"{name}\".", nameof(name));
        font = new Font(parts[0] == "main-bold", parts.Length == 2 ? parts[1] : null);
        _fonts.Add(name, font);
        return font;
    }

    /// <summary>Proportional to the size, not rounded.</summary>
    public float LineHeight(float size) => LineShare * size;

    /// <summary>From the top of a line down to its baseline.</summary>
    public float Ascent(float size) => AscentShare * size;

    /// <summary>One character by itself, as needed for texts that are bent. None if no face has it, and for half a surrogate pair.</summary>
    public Glyph? Glyph(char unit, int size)
    {
        if (char.IsSurrogate(unit) || size <= 0 || FaceFor(unit, FontFace.Normal) is not { Shaper: { } shaper } face
            || !shaper.TryGetNominalGlyph(unit, out var id))
            return null;
        var advance = shaper.GetHorizontalGlyphAdvance(id) * face.Unit * size;
        var picture = GlyphAtlas.Picture(face, (ushort)id, size, 0);
        var (lowerLeft, upperRight) = (picture.Edge(Vector2.Zero), picture.Edge(Vector2.One));
        return new Glyph(lowerLeft.X, lowerLeft.Y, upperRight.X, upperRight.Y, advance, picture.Uv(Vector2.Zero),
            picture.Uv(Vector2.UnitY), picture.Uv(Vector2.UnitX), picture.Uv(Vector2.One));
    }

    internal Typeface? FaceFor(int codePoint, FontFace style)
    {
        if (_found[(int)style].TryGetValue(codePoint, out var face))
            return face;
        face = Array.Find(_faces[(int)style], f => f.Has(codePoint));
        _found[(int)style].Add(codePoint, face);
        return face;
    }

    /// <summary>Draws what no face has, as an empty box.</summary>
    internal Typeface First(FontFace style) => _faces[(int)style][0];

    internal static void RaiseAtlasChanged() => AtlasChanged?.Invoke();

    private void BuildChains()
    {
        var language = _ownLanguage ?? Language;
        var eastAsian = _eastAsian.OrderBy(l => l != language).ToArray();
        for (var style = FontFace.Normal; style <= FontFace.BoldItalic; style++)
        {
            var bold = _isBold || style is FontFace.Bold or FontFace.BoldItalic ? "-bold" : "";
            var italic = style is FontFace.Italic or FontFace.BoldItalic ? "-italic" : "";
            string[] names = ["main" + bold + italic, "symbols" + bold, "symbols-2", "arabic" + bold, .. eastAsian.Select(l => l + bold)];
            _faces[(int)style] = [.. names.Select(Typeface.Named)];
            _found[(int)style].Clear();
        }
    }
}
