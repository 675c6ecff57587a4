namespace Ostrel;

// A text between two marks, "%%KEY%%" or "%%KEY*table%%", is the key of a translation; what stands beside them is only for whoever edits the template.
public partial class SpriteText
{
    private const string Mark = "%%";

    // Every copy of a template asks again.
    private static readonly HashSet<(string Key, string? Table)> _missing = [];

    static SpriteText() => Engine.OnReset(_missing.Clear);

    /// <summary>Writes the translation of a text that names a key; comes when the control comes alive.</summary>
    public virtual void Init() => Text = Localize(_text);

    private static string Localize(string text)
    {
        var start = text.IndexOf(Mark, StringComparison.Ordinal);
        var end = start < 0 ? -1 : text.IndexOf(Mark, start + Mark.Length, StringComparison.Ordinal);
        if (end < 0)
            return text;
        var (key, table) = (text[(start + Mark.Length)..end], (string?)null);
        if (key.IndexOf('*', StringComparison.Ordinal) is >= 0 and var star)
            (key, table) = (key[..star], key[(star + 1)..]);
        var found = Localization.Localize(key, table);
        if (found == key && !Localization.UseTags
            && Localization.GetTranslations(table ?? "main")?.TryGetValue(key, out _) != true && _missing.Add((key, table)))
            Log.Error($"There is no translation of {key} in {table ?? "main"}");
        return found;
    }
}
