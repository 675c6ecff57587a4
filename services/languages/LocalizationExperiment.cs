/*
 * Reads text experiments from JSON and settles which wording this user gets. Parsing drops what is
 * malformed and yields an experiment only with at least one variant, so ChooseVariant has
 * something to draw from. The drawn index is kept in the preferences under the experiment's name,
 * and the mapping that comes back is for the caller to merge.
 */
using System.Globalization;
using System.Text.Json.Nodes;

namespace Ostrel;

/// <summary>Some texts in several wordings, of which this user sees one for good.</summary>
internal sealed class LocalizationExperiment(string experiment, IReadOnlyList<LocalizationExperiment.Variant> variants)
{
    /// <param name="Id">Its name in the reports.</param>
    /// <param name="TagReplaceMapping">By table the keys that stand for others.</param>
    public readonly record struct Variant(string? Id, Dictionary<string, Dictionary<string, string>> TagReplaceMapping)
    {
        public static Variant? FromJson(JsonNode? node)
        {
            if (node is not JsonObject variant)
                return null;
            var mapping = new Dictionary<string, Dictionary<string, string>>(StringComparer.Ordinal);
            foreach (var item in variant["tables"] as JsonArray ?? [])
            {
                // A bad entry costs only itself; the variant's other tables still count.
                if (item is not JsonObject one || JsonHelper.ParseString(one["table"]) is not { Length: > 0 } table || one["tags"] is not JsonObject tags)
                    continue;
                // Entries for the same table are merged, and the later one wins for a repeated
                // key.
                if (!mapping.TryGetValue(table, out var keys))
                    mapping[table] = keys = new(StringComparer.Ordinal);
                foreach (var (key, value) in tags)
                    if (key.Length > 0 && JsonHelper.ParseString(value) is { Length: > 0 } replacement)
                        keys[key] = replacement;
            }
            return new(JsonHelper.ParseString(variant["identifier"]), mapping);
        }
    }

    /// <summary>Null without a name or without variants.</summary>
    public static LocalizationExperiment? FromJson(JsonNode? node)
    {
        if (node is not JsonObject one || JsonHelper.ParseString(one["experiment"]) is not { Length: > 0 } name || one["variants"] is not JsonArray list)
            return null;
        // The stored index counts positions in this filtered list, so a user keeps the same
        // wording only while the variants keep their order.
        Variant[] variants = [.. list.Select(Variant.FromJson).OfType<Variant>()];
        return variants.Length == 0 ? null : new(name, variants);
    }

    /// <summary>The user's variant, drawn at the first time. Main thread.</summary>
    public Variant ChooseVariant()
    {
        var key = "TextExperiment" + experiment;
        var index = PreferencesEx.GetInt(key, -1);
        // -1 means nothing was drawn yet. A stored 2 with only two variants left is drawn anew.
        if (index < 0 || index >= variants.Count)
        {
            // With three variants 0.5 gives (int)1.5 = 1; the cap keeps a value of 1 from giving
            // 3.
            index = Math.Min((int)(RandomSource.Value * variants.Count), variants.Count - 1);
            PreferencesEx.SetInt(key, index);
            PreferencesEx.Save();
        }
        Analytics.LogEvent("TextExperiment", new OrderedDictionary<string, string?>
        {
            ["Id"] = variants[index].Id ?? index.ToString(CultureInfo.InvariantCulture),
            ["Type"] = experiment,
        });
        return variants[index];
    }
}
