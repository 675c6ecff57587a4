namespace Ostrel;

/// <summary>Colours and font sizes of the whole program, by keys. What a key stands for depends on the current mode, such as "night".</summary>
/// <remarks>Without a usable sheet everything is yellow on black: yellow is used for nothing else, and texts stay readable.</remarks>
public sealed partial class Styles
{
    public const string StyleTablePath = "styles.json";

    private const string FirstMode = "normal";
    private const int SizeWithoutSheet = 16;
    private const int SizeOfMissingKey = 100;

    private static readonly Color _missing = new(1, 0.92156863f, 0.015686275f);

    // Without a sheet these are black: texts stand on them, or are written on what is yellow then.
    private static readonly HashSet<string> _grounds = ["BackgroundColor", "ButtonColor",
        "ButtonPressedColor", "HeaderColor", "OnAccentColor", "PanelColor", "TrackColor"];
    private static Styles? _instance;

    private readonly HashSet<string> _reported = [];
    private Mode? _current;

    static Styles() => Engine.OnReset(() => _instance = null);

    /// <summary>The current mode is another one.</summary>
    public event Action? OnModeChanged;

    public static Styles Instance
    {
        get
        {
            if (_instance != null)
                return _instance;
            _instance = new Styles();
            _instance.Load(StyleTablePath);
            if (_instance.IsLoaded)
                _instance.CurrentModeTag = FirstMode;
            return _instance;
        }
    }

    /// <summary>Changes every font size on its way out, given its key.</summary>
    public Func<string, int, int>? FontSizeModifier { get; set; }

    /// <summary>The sheet was read completely.</summary>
    public bool IsLoaded { get; private set; }

    public string? CurrentModeTag
    {
        get;
        set
        {
            if (field == value)
                return;
            if (!IsLoaded || value == null || !_modes.TryGetValue(value, out var mode))
            {
                Log.Error($"Styles Error: mode {value} not loaded");
                return;
            }

            field = value;
            _current = mode;
            OnModeChanged?.Invoke();
        }
    }

    /// <summary>What no mode names is yellow and reported once.</summary>
    public Color ColorByKey(string key)
    {
        if (!ColorByKey(key, out var color) && IsLoaded)
            Report($"Styles Error: color tag {key} not exist");
        return color;
    }

    /// <summary>False, and mostly yellow, when the current mode has no such colour; that isn't reported.</summary>
    public bool ColorByKey(string key, out Color color)
    {
        var found = IsLoaded ? _current?.ColorByKey(key) : null;
        color = found ?? (!IsLoaded && _grounds.Contains(key) ? new(0, 0, 0) : _missing);
        return found != null;
    }

    public Color ColorByKey(string key, string defaultKey) =>
        ColorByKey(key, out var color) || ColorByKey(defaultKey, out color) ? color : ColorByKey(key);

    public int FontSizeByKey(string key)
    {
        if (!IsLoaded)
            return FontSizeModifier?.Invoke(key, SizeWithoutSheet) ?? SizeWithoutSheet;
        if (_current?.FontSizeByKey(key) is { } size)
            return FontSizeModifier?.Invoke(key, size) ?? size;
        Report($"Styles Error: font tag {key} not exist");
        return SizeOfMissingKey;
    }

    /// <summary>For those who write the sheet: reports what only one of two modes has.</summary>
    public void CompareModes(string modeName1, string modeName2)
    {
        foreach (var name in (string[])[modeName1, modeName2])
        {
            if (_modes.ContainsKey(name))
                continue;
            Log.Error($"Styles Error: mode {name} not exist");
            return;
        }

        Compare(_modes[modeName1], _modes[modeName2], modeName2);
        Compare(_modes[modeName2], _modes[modeName1], modeName1);
    }

    private static void Compare(Mode full, Mode checkedMode, string checkedName)
    {
        foreach (var key in full.ColorKeys)
            if (checkedMode.ColorByKey(key) == null)
                Log.Error($"Styles Error: color {key} does not exist in {checkedName}");
        foreach (var key in full.FontSizeKeys)
            if (checkedMode.FontSizeByKey(key) == null)
                Log.Error($"Styles Error: font size {key} does not exist in {checkedName}");
    }

    // Some ask in every frame.
    private void Report(string error)
    {
        if (_reported.Add(error))
            Log.Error(error);
    }
}
