namespace Ostrel.Sky.SkyCalculator;

// The form in which the hours of a night go into files and between threads: with the event itself.
public sealed partial record EventHere
{
    private const string Key = "visibility";
    private const string Start = "StartJd", Finish = "FinishJd", BestKey = Calculator.CulminationJdKey, CoveredKey = "Covered", CoveredAtKey = "CoveredJd";

    /// <summary>The hours that an event carries; null when it has none.</summary>
    public static EventHere? StoredWith(CalendarEvent e)
    {
        if (e.AssociatedInfo.GetValueOrDefault(Key) is not IReadOnlyDictionary<string, object?> map || Range("") is not { } hours)
            return null;
        return new(e, hours, JsonHelper.GetDouble(map, BestKey))
        {
            Covered = JsonHelper.GetDouble(map, CoveredKey),
            CoveredAt = JsonHelper.GetDouble(map, CoveredAtKey),
            Bitten = Range(nameof(Bitten)),
            Whole = Range(nameof(Whole)),
            Ring = Range(nameof(Ring)),
            IsOfNight = true,
        };

        DoubleRange? Range(string name) => JsonHelper.GetDouble(map, name + Start) is { } from && JsonHelper.GetDouble(map, name + Finish) is { } to
            && double.IsFinite(from) && double.IsFinite(to) ? DoubleRange.CreateFromBounds(from, to) : null;
    }

    /// <summary>A copy of the event that carries these hours.</summary>
    public CalendarEvent Store()
    {
        var its = Event.Clone();
        var map = new Dictionary<string, object?>();
        if (Best is { } best)
            map[BestKey] = best;
        if (Covered is { } covered)
            map[CoveredKey] = covered;
        if (CoveredAt is { } at)
            map[CoveredAtKey] = at;
        foreach (var (name, range) in (ReadOnlySpan<(string, DoubleRange?)>)
            [(nameof(Bitten), Bitten), (nameof(Whole), Whole), (nameof(Ring), Ring), ("", Hours)])
            if (range is { } hours)
                (map[name + Start], map[name + Finish]) = (hours.Low, hours.High);
        its.AssociatedInfo[Key] = map;
        return its;
    }
}
