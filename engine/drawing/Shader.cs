namespace Ostrel;

/// <summary>A shader file of the folder content/shaders, or one with some keywords fixed: "body+CLOUDS".</summary>
/// <remarks>
/// The file holds both stages, told apart by <c>#ifdef VERTEX</c>. The engine declares everything that the head of the file names, the vertex data
/// (aPosition, aNormal, aTangent, aColor, aUv0 to aUv2), the result (oColor, multiplied by its alpha), and for all shaders:
/// uPass (its number), uMvp, uModel, uView, uProjection, uCamera (its position), uTarget (width, height and their inverses, of what
/// the camera draws on), uClock (game, real, since the scene, delta) and for each texture _MainTex_ST (scale, offset).
/// <c>VARYING vec2 uv;</c> goes from one stage to the other.
/// </remarks>
public sealed class Shader
{
    private static readonly Dictionary<string, ShaderFile?> _files = [];
    private static readonly Dictionary<string, Shader?> _known = [];
    private static bool _isFinding;

    static Shader() => Engine.OnReset(() => Globals.Clear());

    private Shader(string name, ShaderFile? file, ulong keywords) => (Name, File, Keywords) = (name, file, keywords);

    /// <summary>Values and keywords that all shaders share.</summary>
    public static Material Globals { get; } = Material.ForGlobals(new Shader("globals", null, 0));

    public string Name { get; }

    /// <summary>Stands in for a missing shader: draws nothing and has no property.</summary>
    internal static Shader Missing { get; } = new("missing", null, 0);

    /// <summary>Changes with the keywords of <see cref="Globals"/>.</summary>
    internal static int GlobalKeywordsStamp { get; set; }

    internal ShaderFile? File { get; }

    /// <summary>Those that its name fixes.</summary>
    internal ulong Keywords { get; }

    /// <summary>The shader of that name, compiled if there is a window; null, and a line in the log, if there is none.</summary>
    /// <remarks>Compiling takes several frames on a slow machine: builders of scenes ask for all that they will show.</remarks>
    public static Shader? Find(string name)
    {
        if (!_known.TryGetValue(name, out var shader))
        {
            var words = name.Split('+');
            if (!_files.TryGetValue(words[0], out var file))
                _files.Add(words[0], file = ShaderFile.Load(words[0]));
            shader = file == null ? null : new Shader(name, file, file.Head.Mask(words[1..]));
            _known.Add(name, shader);
        }

        if (shader != null && Graphics.IsOpen)
            shader.Compile();
        return shader;
    }

    /// <summary>Whether the file declares the property, whatever the driver made of it.</summary>
    public bool Has(PropertyId property) => Property(property, Keywords) != null;

    public override string ToString() => Name;

    /// <summary>One that lies in no folder.</summary>
    internal static Shader FromText(string name, string source) => new(name, new ShaderFile(name, source), 0);

    /// <summary>A property that materials have. The global ones aren't theirs.</summary>
    internal ShaderProperty? Property(PropertyId id, ulong keywords)
    {
        if (File == null)
            return null;
        foreach (var property in File.Head.Properties)
        {
            if (property.Id == id && !property.IsGlobal && property.IsIn(keywords))
                return property;
        }

        return null;
    }

    /// <summary>A shader that nobody asked for in time holds up a frame; the log tells which.</summary>
    internal static void NoteFirstDraw(ShaderFile file, ulong keywords, double milliseconds)
    {
        if (_isFinding || Clock.Frame < 2)
            return;
        var names = file.Head.Keywords.Where((_, i) => (keywords & (1ul << i)) != 0);
        Log.Info($"The shader {string.Join('+', names.Prepend(file.Name))} was compiled when it was already wanted: {milliseconds:0} ms.");
    }

    internal void Compile()
    {
        _isFinding = true;
        var keywords = Keywords | File!.GlobalKeywords;
        if (File.Program(keywords) is { IsWarm: false })
            Painter.WarmUp(File, keywords);
        _isFinding = false;
    }
}
