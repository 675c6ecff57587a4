namespace Ostrel;

/// <summary>May rewrite the parameters of an event for one kind of receiver.</summary>
public interface IAnalyticsFilter
{
    OrderedDictionary<string, string?> TuneParameters(AnalyticsComponentType type,
        string eventCategory, string? eventAction, OrderedDictionary<string, string?> parameters);
}
