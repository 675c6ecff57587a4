namespace Ostrel;

/// <summary>One file of the folder "shaders" with all its variants, each compiled when it is first wanted.</summary>
internal sealed class ShaderFile
{
    private readonly Dictionary<(int Pass, ulong Keywords), ShaderProgram?> _programs = [];
    private readonly string _source;
    private (int Pass, ulong Keywords, ShaderProgram? Program) _latest = (-1, 0, null);
    private int _context;
    private int _globalsStamp = -1;
    private ulong _globals;

    public ShaderFile(string name, string source)
    {
        (Name, _source) = (name, source);
        Head = new ShaderHead(source.Split('\n', StringSplitOptions.TrimEntries));
        Points = Head.Mask(["POINTS"]);
    }

    public string Name { get; }

    public ShaderHead Head { get; }

    /// <summary>The keyword of those that draw points.</summary>
    public ulong Points { get; }

    /// <summary>Those of its keywords that are on for all materials.</summary>
    public ulong GlobalKeywords
    {
        get
        {
            if (_globalsStamp != Shader.GlobalKeywordsStamp)
                (_globalsStamp, _globals) = (Shader.GlobalKeywordsStamp, Head.Mask(Shader.Globals.Keywords));
            return _globals;
        }
    }

    public static ShaderFile? Load(string name)
    {
        var path = Folders.Locate($"shaders/{name}.glsl");
        if (path == null)
        {
            Log.Error($"content/shaders/{name}.glsl:1: there is no such shader.");
            return null;
        }

        try
        {
            return new ShaderFile(name, File.ReadAllText(path));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or FormatException or OverflowException)
        {
            Log.Error($"content/shaders/{name}.glsl:1: {e.Message}");
            return null;
        }
    }

    /// <summary>The program of a variant; none if it has an error, which was logged.</summary>
    public ShaderProgram? Program(int pass, ulong keywords)
    {
        if (_latest.Pass == pass && _latest.Keywords == keywords && _context == Graphics.Context)
            return _latest.Program;
        if (_context != Graphics.Context)
            _programs.Clear();
        _context = Graphics.Context;
        if (!_programs.TryGetValue((pass, keywords), out var program))
            _programs.Add((pass, keywords), program = ShaderProgram.Compile(this, _source, pass, keywords));
        _latest = (pass, keywords, program);
        return program;
    }
}
