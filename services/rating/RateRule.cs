using System.Text.Json.Nodes;

namespace Ostrel.Service;

/// <summary>Where and when the user may be asked: at one of the places, if all entries of one of the conditions hold.</summary>
internal sealed record RateRule(IReadOnlyList<Dictionary<RateRule.ConditionType, long>> Conditions, IReadOnlyList<string> WhereToShow)
{
    public enum ConditionType { TimeAfterUpdate, TimeAfterLastShow, LaunchAfterUpdateCount, LaunchAfterLastShow, OpenContentCount, IsNewVersion }

    /// <summary>Entries that are no whole numbers don't count, and a condition without entries is none.</summary>
    /// <exception cref="FormatException">It isn't a rule.</exception>
    public static RateRule Parse(JsonObject rule)
    {
        if (rule["whereToShow"] is not JsonArray places)
            throw new FormatException("Can't find whereToShow tag");
        if (rule["conditions"] is not JsonArray conditions)
            throw new FormatException("Can't find conditions");
        return new(
            [.. conditions.OfType<JsonObject>().Select(Entries).Where(entries => entries.Count > 0)],
            [.. places.Select(place => JsonHelper.ParseString(place) ?? throw new FormatException("A place in whereToShow is no text"))]);
    }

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
}
