using System.Text.Json.Nodes;

namespace Ostrel.Service;

/// <summary>Where and when the user may be asked: at one of the places, if all entries of one of the conditions hold.</summary>
internal sealed record RateRule(IReadOnlyList<Dictionary<RateRule.ConditionType, long>> Conditions, IReadOnlyList<string> WhereToShow)
{
    public enum ConditionType { TimeAfterUpdate, TimeAfterLastShow, LaunchAfterUpdateCount, LaunchAfterLastShow, OpenContentCount, IsNewVersion }

    /// <summary>Entries that are no whole numbers don't count, and a condition without entries is none.</summary>
    /// <returns>Null, after a line, where something else stands in place of a list.</returns>
    /// <exception cref="FormatException">A list is missing, or a place is no text.</exception>
    public static RateRule? Parse(JsonObject rule) =>
        List(rule, "whereToShow", "Can't find whereToShow tag") is not { } places || List(rule, "conditions", "Can't find conditions") is not { } conditions
            ? null
            : new(
                [.. conditions.OfType<JsonObject>().Select(Entries).Where(entries => entries.Count > 0)],
                [.. places.Select(place => JsonHelper.ParseString(place) ?? throw new FormatException("A place in whereToShow is no text"))]);

    public static Dictionary<ConditionType, long> Entries(JsonObject condition)
    {
        var entries = new Dictionary<ConditionType, long>();
        foreach (var type in Enum.GetValues<ConditionType>())
            // By its digits: 2.0 is no whole number here.
            if (condition[type.ToString()] is { } value && long.TryParse(value.ToJsonString(), out var number))
                entries[type] = number;
        return entries;
    }

    /// <param name="state">With all entries; times are days.</param>
    /// <param name="today">The day of now.</param>
    public bool Holds(IReadOnlyDictionary<ConditionType, long> state, long today) => Conditions.Any(condition => condition.All(entry => entry.Key switch
    {
        ConditionType.TimeAfterUpdate or ConditionType.TimeAfterLastShow => state[entry.Key] + entry.Value < today,
        ConditionType.IsNewVersion => state[entry.Key] == entry.Value,
        _ => state[entry.Key] > entry.Value,
    }));

    private static JsonArray? List(JsonObject rule, string key, string error)
    {
        if (!rule.TryGetPropertyValue(key, out var node))
            throw new FormatException($"A rule has no {key}");
        if (node is JsonArray list)
            return list;
        Log.Error("RateNotificationCenter.ParseRule: " + error);
        return null;
    }
}
