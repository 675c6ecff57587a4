using System.Globalization;
using System.Numerics;

namespace Ostrel;

/// <summary>What the comments at the beginning of a shader file declare. A comment that declares nothing is just a comment.</summary>
/// <remarks>
/// <code>
/// // float _Scale 1                         name and value when unset; also int, color, vector, matrix
/// // texture _CloudsTex black if CLOUDS     white, black, clear or gray; only in variants with this keyword
/// // global float _LimitMagnitude 12        read from Shader.Globals, everything else from the material
/// // usual _MainTex Bc1 Trilinear mips      what its texture is like in nearly all materials; may end with keywords, too
/// // usual oColor Half                      what it is drawn into; without this line the window
/// // keywords CLOUDS RINGS
/// // queue 2000, blend over, depth write, cull back, passes 2, tag RenderType Sun Other
/// // include red-light tile-picture         files of the folder "parts", with what their heads declare
/// </code>
/// What follows a declaration is a remark. Blend is over or replace, depth none,
/// test or write, cull off, back or front. "blend replace if DARK" holds in variants with that keyword. A tag has one value for each pass, or one for all.
/// "batch on" allows the engine to move small meshes into the world and draw many at once: the shader then may use nothing of the object but its place.
/// </remarks>
internal sealed class ShaderHead
{
    private const string Result = "oColor";

    private static readonly char[] _blanks = [' ', '\t'];

    private static readonly Dictionary<string, PropertyKind> _types = Enum.GetValues<PropertyKind>().ToDictionary(kind => kind.ToString().ToLowerInvariant());

    private readonly List<ShaderProperty> _properties = [];
    private readonly List<(PropertyId Id, UsualTexture Texture, ulong Keywords)> _usual = [];
    private readonly List<string> _keywords = [];
    private string[] _tagValues = [];

    public ShaderHead(IEnumerable<string> lines)
    {
        var head = lines.TakeWhile(line => line.StartsWith("//", StringComparison.Ordinal))
            .Select(line => line[2..].Split(_blanks, StringSplitOptions.RemoveEmptyEntries)).ToList();

        // Properties name keywords that may be declared further down.
        foreach (var words in head.Where(words => words is ["keywords", ..]))
        {
            _keywords.AddRange(words[1..]);
        }

        foreach (var words in head)
        {
            if (words is ["queue" or "blend" or "depth" or "cull" or "passes" or "tag" or "batch", ..])
                ReadOptions(string.Join(' ', words));
            else if (words is ["usual", Result, var format])
                Target = UsualTexture.ParseFormat(format);
            else if (words is ["usual", var name, ..])
                _usual.Add((name, UsualTexture.Parse(words[2..].TakeWhile(word => word != "if")), Condition(words)));
            else if (ReadProperty(words) is { } property)
                _properties.Add(property);
        }

        AddCommon("_MainTex", PropertyKind.Texture);
        AddCommon("_Color", PropertyKind.Color);
    }

    /// <summary>A list, because a walk over an interface would cost memory in each frame.</summary>
    public List<ShaderProperty> Properties => _properties;

    public IReadOnlyList<string> Keywords => _keywords;

    public int Queue { get; private set; } = 3000;

    public bool Replaces { get; private set; }

    /// <summary>The keywords with which it replaces, too.</summary>
    public ulong ReplacesWith { get; private set; }

    public DepthUse Depth { get; private set; }

    public Cull Cull { get; private set; }

    public int Passes { get; private set; } = 1;

    public bool Batches { get; private set; }

    public string? Tag { get; private set; }

    /// <summary>What it is drawn into; none for the window.</summary>
    public PixelFormat? Target { get; private set; }

    /// <summary>The value of a tag for a pass; null without it.</summary>
    public string? TagValue(string tag, int pass) => Tag != tag || _tagValues.Length == 0 ? null : _tagValues[Math.Min(pass, _tagValues.Length - 1)];

    /// <summary>The textures that a variant will most likely get, as far as the file names them; a later line holds before an earlier one.</summary>
    public IEnumerable<(PropertyId Id, Texture Texture)> UsualTextures(ulong keywords) =>
        _usual.Where(usual => usual.Keywords == 0 || (usual.Keywords & keywords) != 0).Select(usual => (usual.Id, usual.Texture.Sample()));

    /// <summary>The bits of those keywords that the file knows.</summary>
    public ulong Mask(IEnumerable<string> keywords)
    {
        var mask = 0ul;
        foreach (var keyword in keywords)
        {
            var index = _keywords.IndexOf(keyword);
            if (index >= 0)
                mask |= 1ul << index;
        }

        return mask;
    }

    /// <summary>Tells a property from a sentence that happens to begin with "color".</summary>
    private static bool IsName(string word) => word.Any(letter => letter == '_' || char.IsUpper(letter));

    private void AddCommon(string name, PropertyKind kind)
    {
        if (!_properties.Any(property => property.Id == name))
            _properties.Add(new(kind, name, false, Vector4.One, "white", 0));
    }

    private ulong Condition(string[] words) => Array.IndexOf(words, "if") is var at and >= 0 ? Mask(words[(at + 1)..]) : 0;

    private ShaderProperty? ReadProperty(string[] words)
    {
        var isGlobal = words is ["global", ..];
        if (isGlobal)
            words = words[1..];
        if (words.Length < 2 || !_types.TryGetValue(words[0], out var kind) || !IsName(words[1]))
            return null;
        var (name, values) = (words[1], words[2..]);
        var condition = Condition(values);
        if (kind == PropertyKind.Texture)
            return new(kind, name, isGlobal, Vector4.One, values is [var color, ..] && PlainTextures.Has(color) ? color : "white", condition);

        var numbers = new float[4];
        for (var i = 0; i < Math.Min(4, values.Length) && float.TryParse(values[i], CultureInfo.InvariantCulture, out var number); i++)
        {
            numbers[i] = number;
        }

        return new(kind, name, isGlobal, new(numbers), "", condition);
    }

    private void ReadOptions(string line)
    {
        foreach (var option in line.Split(','))
        {
            var words = option.Split(_blanks, StringSplitOptions.RemoveEmptyEntries);
            switch (words)
            {
                case ["queue", var number]:
                    Queue = int.Parse(number, CultureInfo.InvariantCulture);
                    break;
                case ["passes", var number]:
                    Passes = int.Parse(number, CultureInfo.InvariantCulture);
                    break;
                case ["blend", "over" or "replace"]:
                    Replaces = words[1] == "replace";
                    break;
                case ["blend", "replace", "if", var keyword]:
                    ReplacesWith |= Mask([keyword]);
                    break;
                case ["depth", "none" or "test" or "write"]:
                    Depth = Enum.Parse<DepthUse>(words[1], ignoreCase: true);
                    break;
                case ["cull", "off" or "back" or "front"]:
                    Cull = Enum.Parse<Cull>(words[1], ignoreCase: true);
                    break;
                case ["batch", "on" or "off"]:
                    Batches = words[1] == "on";
                    break;
                case ["tag", var name, .. var values]:
                    (Tag, _tagValues) = (name, values);
                    break;
                default:
                    throw new FormatException($"\"{option.Trim()}\" isn't an option of shaders");
            }
        }
    }
}
