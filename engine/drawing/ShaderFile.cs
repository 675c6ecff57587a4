namespace Ostrel;

/// <summary>One file of the folder "shaders" with all its variants, each compiled when it is first wanted.</summary>
internal sealed class ShaderFile
{
    private static readonly char[] BetweenKeywords = [' ', '(', ')', '!'];

    private readonly Dictionary<ulong, ShaderProgram?> _programs = [];
    private readonly string _source;

    // Keywords that change the code. Others only tell what a material has.
    private readonly ulong _written;
    private (ulong Keywords, ShaderProgram? Program) _latest;
    private int _context;
    private int _globalsStamp = -1;
    private ulong _globals;

    public ShaderFile(string name, string source)
    {
        (Name, _source) = (name, source);
        var lines = source.Split('\n', StringSplitOptions.TrimEntries);
        Head = new ShaderHead(lines);
        Points = Head.Mask(["POINTS"]);
        _written = Head.Mask(lines.Where(line => line.StartsWith('#')).SelectMany(line => line.Split(BetweenKeywords)));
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
    public ShaderProgram? Program(ulong keywords)
    {
        keywords &= _written;
        if (_context != Graphics.Context)
            _programs.Clear();
        else if (_latest.Keywords == keywords && _latest.Program != null)
            return _latest.Program;
        _context = Graphics.Context;
        if (!_programs.TryGetValue(keywords, out var program))
            _programs.Add(keywords, program = ShaderProgram.Compile(this, _source, keywords));
        _latest = (keywords, program);
        return program;
    }
}
