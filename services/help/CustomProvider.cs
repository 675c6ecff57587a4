using System.Globalization;

namespace Ostrel.Service;

/// <summary>Help lists that are made from a table of texts: how-to lists and the glossary. Their keys are numbered from 1 without a gap.</summary>
public static class CustomProvider
{
    private const string Glossary = "menuGlossary";

    public static bool Supports(string listName) => listName.StartsWith("HOWTO", StringComparison.Ordinal) || listName == Glossary;

    /// <summary>Empty for a name that isn't supported.</summary>
    public static IReadOnlyList<HowToRow> CreateList(string listName)
    {
        if (!Supports(listName))
            return [];
        return listName == Glossary
            ? Rows("glossary", "Glossary", "GLOSSARY_", "00", "_TERM", "_DESC")
            : Rows("howto", "HowTo", listName + "_", "0", "_TITLE", "_TEXT");
    }

    private static HowToRow[] Rows(string table, string name, string start, string digits, string title, string text)
    {
        // In English all are there, also those that wait for their translation. A longer name may begin with this one: only a number may stand between.
        var count = Localization.GetTranslations(table, Localization.DefaultLanguage)?.GetKeys().Count(key => key.Length > start.Length + title.Length
            && key.StartsWith(start, StringComparison.Ordinal) && key.EndsWith(title, StringComparison.Ordinal)
            && key.AsSpan(start.Length..^title.Length).IndexOfAnyExceptInRange('0', '9') < 0) ?? 0;
        return [.. Enumerable.Range(1, count).Select(i => start + i.ToString(digits, CultureInfo.InvariantCulture)).Select((stem, i) =>
            new HowToRow($"{name}{i + 1}", Localization.Localize(stem + title, table), Localization.Localize(stem + text, table)))];
    }
}
