using Xunit;

namespace Ostrel.Tests;

public sealed class StylesTests : IDisposable
{
    private static readonly Color _yellow = new(1, 0.92156863f, 0.015686275f);

    private readonly Stage _stage = new(draw: false);
    private readonly List<string> _errors = [];

    public StylesTests() => Log.Written += Note;

    public void Dispose()
    {
        Log.Written -= Note;
        _stage.Dispose();
    }

    [Fact]
    public void Keys_name_colours_opacities_and_sizes()
    {
        var styles = Load("""
            { "colors": { "red": [255, 0, 0, 128], "both": [0, 0, 255, 255] }, "alpha": { "half": 50 }, "fontSizes": { "both": 20 },
              "modes": { "normal": { "plain": "red", "tagged": ["red", "half"], "numbered": ["red", 25], "own": [0, 255, 0, 255],
                                     "size": 15, "text": "14", "even": 12.5, "shared": "both", "lost": "nothing", "odd": {} },
                         "night": { "parent": "normal", "own": [255, 0, 0, 255] } } }
            """);
        Assert.Equal(["Styles Error: there isn't tag nothing", "Styles Error: color tag odd isn't tag or color"], _errors);
        styles.CurrentModeTag = "normal";
        Assert.Equal([0.50196f, 0.25098f, 0.12549f], new[] { "plain", "tagged", "numbered" }.Select(key => MathF.Round(styles.ColorByKey(key).A, 5)));
        Assert.Equal([15, 14, 12, 20], new[] { "size", "text", "even", "shared" }.Select(styles.FontSizeByKey));
        styles.CurrentModeTag = "night";
        Assert.Equal((new Color(1, 0, 0), new Color(1, 0, 0, 128 / 255f)), (styles.ColorByKey("own"), styles.ColorByKey("plain")));
    }

    [Fact]
    public void A_missing_key_is_yellow_and_reported_once()
    {
        var styles = Load("""{ "colors": {}, "fontSizes": {}, "modes": { "normal": { "known": [0, 0, 0, 255] } } }""");
        styles.FontSizeModifier = (_, size) => size * 2;
        styles.CurrentModeTag = "normal";
        Assert.Equal((_yellow, _yellow, 100), (styles.ColorByKey("lost"), styles.ColorByKey("lost"), styles.FontSizeByKey("lost")));
        Assert.Equal(new(0, 0, 0), styles.ColorByKey("lost", "known"));
        Assert.False(styles.ColorByKey("other", out _));
        Assert.Equal(["Styles Error: color tag lost not exist", "Styles Error: font tag lost not exist"], _errors);
    }

    [Theory]
    [InlineData(null, "can't load")]
    [InlineData("""{ "colors": { "red": [255""", "can't parse")]
    [InlineData("[]", "can't parse")]
    [InlineData("""{ "fontSizes": {}, "modes": {} }""", "can't load color tags")]
    [InlineData("""{ "colors": {}, "modes": {} }""", "can't load fontSize tags")]
    [InlineData("""{ "colors": {}, "fontSizes": {} }""", "can't load modes")]
    [InlineData("""{ "colors": { "red": [255, 0, 0] }, "fontSizes": {}, "modes": {} }""", "the color of red isn't four whole numbers")]
    [InlineData("""{ "colors": {}, "fontSizes": {}, "modes": { "normal": { "key": ["red", 50] } } }""", "key names the unknown color red")]
    public void A_sheet_that_cant_be_used_costs_one_line_and_leaves_texts_readable(string? sheet, string reason)
    {
        var styles = Load(sheet);
        Assert.Equal([$"Styles Error: {reason}"], _errors);
        Assert.Equal((false, _yellow, 16), (styles.IsLoaded, styles.ColorByKey("any"), styles.FontSizeByKey("any")));
        Assert.Equal(new(0, 0, 0), styles.ColorByKey("PanelColor"));
        styles.CurrentModeTag = "normal";
        Assert.Equal("Styles Error: mode normal not loaded", _errors[^1]);
    }

    [Fact]
    public void Modes_that_inherit_from_each_other_or_from_nobody_are_kept_without_that_parent()
    {
        var styles = Load("""
            { "colors": {}, "fontSizes": {},
                "modes": { "a": { "parent": "b", "x": 1 }, "b": { "parent": "a", "y": 2 }, "c": { "parent": "gone", "x": 3 }, "d": { "parent": "d" } } }
            """);
        Assert.Equal(3, _errors.Count);
        foreach (var (mode, x) in new[] { ("a", 1), ("b", 100), ("c", 3), ("d", 100) })
        {
            styles.CurrentModeTag = mode;
            Assert.Equal(x, styles.FontSizeByKey("x"));
        }
    }

    [Fact]
    public void A_change_of_mode_is_told_once()
    {
        var styles = Styles.Instance;
        var changes = 0;
        styles.OnModeChanged += () => changes++;
        foreach (var mode in new[] { "normal", "night", "night", "dusk" })
            styles.CurrentModeTag = mode;
        Assert.Equal((1, "night"), (changes, styles.CurrentModeTag));
    }

    /// <summary>A colour that only the day has would dazzle at night: red light leaves the eyes used to the dark.</summary>
    [Fact]
    public void At_night_everything_is_red()
    {
        var styles = Styles.Instance;
        foreach (var mode in new[] { "night", "night_landscape" })
        {
            styles.CurrentModeTag = mode;
            Assert.All(Sheet.ColorKeys, key =>
            {
                var color = styles.ColorByKey(key);
                Assert.True(color.G <= color.R / 2 && color.B <= color.R / 2, $"{key} is {color}");
            });
        }

        foreach (var (one, other) in new[] { ("normal", "night"), ("normal", "normal_landscape"), ("night", "night_landscape") })
            styles.CompareModes(one, other);
        Assert.Empty(_errors);
    }

    [Theory]
    [InlineData(1, 16, 16)]
    [InlineData(2, 16, 20)]
    [InlineData(1.25f, 10, 12)]
    public void Texts_grow_with_the_systems_up_to_a_quarter(float systemsSize, int size, int shown)
    {
        Accessibility.SystemMultiplier = () => systemsSize;
        Assert.Equal(shown, FontSizeAccessibility.Modifier("TextSize", size));
        Assert.Equal(size, FontSizeAccessibility.Modifier("SharingTextSize", size));
    }

    private static Styles Load(string? sheet)
    {
        var file = Path.Combine(Folders.Persistent, "sheet.json");
        if (sheet != null)
            File.WriteAllText(file, sheet);
        var styles = new Styles();
        styles.Load(file);
        return styles;
    }

    private void Note(LogLevel level, string line, string stack)
    {
        if (level == LogLevel.Error && line.StartsWith("Styles", StringComparison.Ordinal))
            _errors.Add(line);
    }

    private static class Sheet
    {
        /// <summary>All keys that a mode of the shipped sheet gives a colour.</summary>
        public static IEnumerable<string> ColorKeys =>
            from mode in Json.Parse(Utils.LoadTextFromStreamingAssets(Styles.StyleTablePath)!)!["modes"]!.AsObject()
            from key in mode.Value!.AsObject()
            where key.Key.EndsWith("Color", StringComparison.Ordinal)
            select key.Key;
    }
}
