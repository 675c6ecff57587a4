using System.Numerics;

namespace Ostrel;

/// <summary>A shader with values. Colours are plain; the shader multiplies by alpha.</summary>
public sealed class Material : IDisposable
{
    private readonly Leaks.Entry? _entry;
    private string _name = "";

    /// <summary>Without a shader it draws nothing and still takes values, so that one missing file spoils no more than itself.</summary>
    public Material(Shader? shader) : this(new MaterialValues(shader ?? Shader.Missing), Leaks.Add("material", "values")) => Name = Shader.Name;

    /// <summary>As long as neither is written, both are drawn together.</summary>
    public Material(Material copy) : this(copy.Values, Leaks.Add("material", "values"))
    {
        Values.IsShared = true;
        Name = copy.Name;
    }

    private Material(MaterialValues values, Leaks.Entry? entry) => (Values, _entry) = (values, entry);

    public string Name
    {
        get => _name;
        set
        {
            _name = value;
            if (_entry != null)
                _entry.Name = value;
        }
    }

    /// <summary>Values survive a change of shader.</summary>
    public Shader Shader
    {
        get => Values.Shader;
        set
        {
            if (Values.Shader == value)
                return;
            Own().Shader = value;
            Values.Touch();
        }
    }

    /// <summary>That of the shader until it is set.</summary>
    public int Queue
    {
        get => Values.Queue ?? Shader.File?.Head.Queue ?? 3000;
        set
        {
            if (Queue == value)
                return;
            Own().Queue = value;
            Values.Touch();
        }
    }

    public IReadOnlyList<string> Keywords
    {
        get => Values.Keywords;
        set
        {
            if (Values.Keywords.SequenceEqual(value))
                return;
            Own().Keywords = [.. value.Distinct()];
            Values.Touch();
            if (this == Shader.Globals)
                Shader.GlobalKeywordsStamp++;
        }
    }

    internal MaterialValues Values { get; private set; }

    /// <summary>Whether the shader's file declares it, in the variant that the keywords choose now.</summary>
    public bool Has(PropertyId property) => Property(property) != null;

    public float Float(PropertyId property) => Vector(property).X;

    public Color Color(PropertyId property)
    {
        var v = Vector(property);
        return new(v.X, v.Y, v.Z, v.W);
    }

    public Vector4 Vector(PropertyId property) => Values.Numbers(property) ?? Property(property)?.Default ?? default;
    public Texture? Texture(PropertyId property) => Values.Texture(property);

    public void Set(PropertyId property, float value) => Set(property, new Vector4(value, 0, 0, 0));

    /// <summary>Whole numbers are kept exactly up to 16 million.</summary>
    public void Set(PropertyId property, int value) => Set(property, new Vector4(value, 0, 0, 0));

    public void Set(PropertyId property, Color value) => Set(property, new Vector4(value.R, value.G, value.B, value.A));

    public void Set(PropertyId property, Vector4 value)
    {
        if (Values.Numbers(property) == value)
            return;
        Own().Set(property, value);
        NoteSize();
    }

    public void Set(PropertyId property, Matrix4 value)
    {
        if (Values.Matrix(property) == value)
            return;
        Own().Set(property, value);
        NoteSize();
    }

    public void Set(PropertyId property, Texture? value)
    {
        if (Values.Texture(property) == value)
            return;
        Own().Set(property, value);
        NoteSize();
    }

    public void SetScale(PropertyId texture, Vector2 scale) => SetPlace(texture, Values.TexturePlace(texture) with { X = scale.X, Y = scale.Y });

    public void SetOffset(PropertyId texture, Vector2 offset) => SetPlace(texture, Values.TexturePlace(texture) with { Z = offset.X, W = offset.Y });

    public void Keyword(string name, bool on)
    {
        // This runs in every frame, mostly for nothing: a closure here would cost memory each time.
        if (Values.Keywords.Contains(name) != on)
            Keywords = on ? [.. Values.Keywords, name] : [.. Values.Keywords.Except([name])];
    }

    /// <summary>Takes over all that another one says but its shader: for one that has to look the same in every frame.</summary>
    /// <param name="but">Keeps its own pictures here.</param>
    public void Follow(Material other, ReadOnlySpan<PropertyId> but)
    {
        Own().Follow(other.Values, but);
        NoteSize();
    }

    public void Dispose() => _entry?.Remove();

    internal static Material ForGlobals(Shader shader) => new(new MaterialValues(shader), null) { Name = "globals" };

    /// <summary>One that the engine itself keeps.</summary>
    internal static Material ForEngine(string shader) => new(new MaterialValues(Shader.Find(shader) ?? Shader.Missing), null) { Name = shader };

    internal void Clear()
    {
        Values = new MaterialValues(Shader);
        Shader.GlobalKeywordsStamp++;
    }

    private ShaderProperty? Property(PropertyId id) => Shader.Property(id, Values.KeywordMask | (Shader.File?.GlobalKeywords ?? 0));

    private void SetPlace(PropertyId texture, Vector4 place)
    {
        if (Values.TexturePlace(texture) != place)
            Own().SetPlace(texture, place);
    }

    private void NoteSize()
    {
        if (_entry != null)
            _entry.Amount = Values.Count;
    }

    /// <summary>The values, for writing: those that copies share stay as they are.</summary>
    private MaterialValues Own()
    {
        if (Values.IsShared)
            Values = new MaterialValues(Values);
        return Values;
    }
}
