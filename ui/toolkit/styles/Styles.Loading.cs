/*
 * Turns the JSON text of a style sheet into the tables from which Styles answers. Load guards
 * Read, which fills the tags for colours, alphas and font sizes before ReadModes, because AddKey
 * and Faded look the names up in those tables while the modes are read. A Mode therefore ends up
 * with finished colours and sizes, and only its parent link is followed later. A FormatException
 * gives up the whole sheet, while a plain Log.Error drops one entry and reading goes on.
 */
using System.Globalization;

namespace Ostrel;

// Reads the sheet: base tags for colours, opacities and font sizes, and modes whose keys name them.
public sealed partial class Styles
{
    private Dictionary<string, Color> _colorTags = [];
    private Dictionary<string, int> _alphaTags = [];
    private Dictionary<string, int> _fontSizeTags = [];
    /// <summary>
    /// By mode name. The setter of CurrentModeTag and CompareModes look here, so a name that is
    /// missing can't become current.
    /// </summary>
    private Dictionary<string, Mode> _modes = [];

    /// <summary>Reads a shipped sheet. One that can't be used is reported, and the program goes on without it.</summary>
    public void Load(string fileName)
    {
        // Off until Read has come to its end: an exception can leave the tables half filled, and
        // the lookups answer without them as long as this is false.
        IsLoaded = false;
        try
        {
            Read(Utils.LoadTextFromStreamingAssets(fileName));
            IsLoaded = true;
        }
        catch (FormatException e)
        {
            Log.Error($"Styles Error: {e.Message}");
        }
    }

    private void Read(string? text)
    {
        if (string.IsNullOrEmpty(text))
            throw new FormatException("can't load");
        if (Json.Deserialize(text) is not Dictionary<string, object?> sheet)
            throw new FormatException("can't parse");

        _colorTags = [];
        // A value that isn't a list costs only its own tag. A list that isn't four whole numbers
        // makes ReadColor throw, and then the whole sheet is given up.
        foreach (var (tag, value) in Member(sheet, "colors") ?? throw new FormatException("can't load color tags"))
        {
            if (value is List<object?> parts)
                _colorTags[tag] = ReadColor(tag, parts);
            else
                Log.Error($"Styles Error: tag {tag} isn't color");
        }

        // The only member of the sheet that may be missing. Faded then accepts plain numbers as
        // percentages, but no alpha names.
        _alphaTags = ReadNumbers(Member(sheet, "alpha") ?? []);
        _fontSizeTags = ReadNumbers(Member(sheet, "fontSizes") ?? throw new FormatException("can't load fontSize tags"));
        ReadModes(Member(sheet, "modes") ?? throw new FormatException("can't load modes"));
    }

    /// <summary>
    /// Needs two passes: a mode may name a parent that stands further down in the sheet, so all
    /// modes must exist before the first link is made.
    /// </summary>
    private void ReadModes(Dictionary<string, object?> members)
    {
        _modes = [];
        foreach (var (name, value) in members)
        {
            // Skipped without a report. The second pass skips the same entries, so _modes[name] is
            // sure to exist there.
            if (value is not Dictionary<string, object?> keys)
                continue;
            var mode = _modes[name] = new Mode();
            foreach (var (key, its) in keys)
                if (key != "parent")
                    AddKey(mode, key, its);
        }

        foreach (var (name, value) in members)
        {
            if ((value as Dictionary<string, object?>)?.GetValueOrDefault("parent") is not string parentName)
                continue;
            if (!_modes.TryGetValue(parentName, out var parent))
                Log.Error($"Styles Error: parent {parentName} does not exist");
            else if (Inherits(parent, _modes[name]))
                Log.Error($"Styles Error: {name} and its parent {parentName} inherit from each other");
            else
                _modes[name].Parent = parent;
        }
    }

    /// <summary>
    /// Counts the mode itself as its own ancestor, so one that names itself as parent is refused
    /// too.
    /// </summary>
    private static bool Inherits(Mode mode, Mode from)
    {
        for (var at = mode; at != null; at = at.Parent)
            if (at == from)
                return true;
        return false;
    }

    private void AddKey(Mode mode, string key, object? value)
    {
        // A list that begins with a non-empty string is a colour tag with its percentage, any
        // other list must be a raw colour. The order of the branches below decides what a string
        // means: "12" is the size 12 even if a tag has that name, and a name in both tables is a
        // font size.
        if (value is List<object?> parts)
            mode.AddColor(key, parts is [string { Length: > 0 } tag, ..] ? Faded(key, tag, parts) : ReadColor(key, parts));
        else if (Number(value) is { } number)
            mode.AddFontSize(key, number);
        else if (value is not string name)
            Log.Error($"Styles Error: color tag {key} isn't tag or color");
        else if (_fontSizeTags.TryGetValue(name, out var size))
            mode.AddFontSize(key, size);
        else if (_colorTags.TryGetValue(name, out var color))
            mode.AddColor(key, color);
        else
            Log.Error($"Styles Error: there isn't tag {name}");
    }

    /// <summary>[colour tag, percentage or its tag]</summary>
    private Color Faded(string key, string tag, List<object?> parts)
    {
        // Stricter than AddKey, where an unknown name is only logged: here it ends the loading of
        // the sheet.
        if (!_colorTags.TryGetValue(tag, out var color))
            throw new FormatException($"{key} names the unknown color {tag}");
        // A string is only looked up among the alpha tags and not read as a number, so "50" needs
        // a tag of that name while 50 works directly. A missing second part gives null.
        var percent = parts.Count < 2 ? null : parts[1] is string name ? _alphaTags.TryGetValue(name, out var alpha) ? alpha : null : Number(parts[1]);
        // Scales the alpha that the tag already has: 0.5 with 50 percent becomes 0.25.
        return percent is { } share ? color with { A = color.A * share / 100 } : throw new FormatException($"{key} names no known alpha");
    }

    /// <summary>[red, green, blue, alpha], each 0 to 255.</summary>
    private static Color ReadColor(string key, List<object?> parts) => parts is [long r, long g, long b, long a, ..]
        ? new(r / 255f, g / 255f, b / 255f, a / 255f)
        : throw new FormatException($"the color of {key} isn't four whole numbers");

    private static Dictionary<string, int> ReadNumbers(Dictionary<string, object?> members)
    {
        var numbers = new Dictionary<string, int>();
        // What Number can't read is dropped without a report, but null and false are kept as 0.
        foreach (var (tag, value) in members)
            if (Number(value) is { } number)
                numbers[tag] = number;
        return numbers;
    }

    /// <summary>
    /// Null when the member is missing and also when it isn't an object; the caller decides whether
    /// that is an error.
    /// </summary>
    private static Dictionary<string, object?>? Member(Dictionary<string, object?> sheet, string name) =>
        sheet.GetValueOrDefault(name) as Dictionary<string, object?>;

    /// <summary>Whatever reads as a whole number; halves go to the even one.</summary>
    private static int? Number(object? value) => value switch
    {
        null or false => 0,
        true => 1,
        long whole when whole is >= int.MinValue and <= int.MaxValue => (int)whole,
        double number when Math.Abs(number) < int.MaxValue => (int)Math.Round(number),
        string text when int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var whole) => whole,
        _ => null,
    };
}
