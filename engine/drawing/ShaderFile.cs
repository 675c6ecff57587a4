namespace Ostrel;

/// <summary>One file of the folder "shaders" with all its variants, each compiled when it is first wanted.</summary>
internal sealed class ShaderFile
{
    private const string Include = "// include ";

    private static readonly char[] _betweenKeywords = [' ', '(', ')', '!'];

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
        var own = Lines(source);
        var includes = HeadOf(own).Where(line => line.StartsWith(Include, StringComparison.Ordinal));
        string[] parts = [.. includes.SelectMany(line => line[Include.Length..].Split(' '))];
        var texts = Array.ConvertAll(parts, Part);
        Names = [name, .. parts.Select(part => $"parts/{part}")];

        // Compilers tell the texts apart by these numbers.
        _source = string.Concat(texts.Select((text, i) => $"#line 1 {i + 1}\n{text}\n")) + $"#line 1 0\n{source}";
        Head = new ShaderHead([.. texts.SelectMany(text => HeadOf(Lines(text))), .. own]);
        Points = Head.Mask(["POINTS"]);
        _written = Head.Mask(texts.SelectMany(Lines).Concat(own).Where(line => line.StartsWith('#')).SelectMany(line => line.Split(_betweenKeywords)));
    }

    public string Name => Names[0];

    /// <summary>Its own and those of the parts that it includes, by the numbers that its compiler knows them by.</summary>
    public string[] Names { get; }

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
        {
            NativeHeap.KeepApart(true);
            try
            {
                _programs.Add(keywords, program = ShaderProgram.Compile(this, _source, keywords));
            }
            finally
            {
                NativeHeap.KeepApart(false);
            }
        }

        _latest = (keywords, program);
        return program;
    }

    private static string[] Lines(string text) => text.Split('\n', StringSplitOptions.TrimEntries);

    private static IEnumerable<string> HeadOf(string[] lines) => lines.TakeWhile(line => line.StartsWith("//", StringComparison.Ordinal));

    private static string Part(string name) =>
        File.ReadAllText(Folders.Locate($"shaders/parts/{name}.glsl") ?? throw new FileNotFoundException($"there is no part \"{name}\"."));
}
