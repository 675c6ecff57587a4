namespace Ostrel.Sky.SkyCalculator;

// When a meteor shower can be watched for the first time.
public sealed partial class EventVisibility
{
    /// <summary>The first night in which the radiant is up. A shower that is dated by a day or a moment is sought through its whole season.</summary>
    public Info? CalcMeteorShowerFirstNightVisibilityInfo(CalendarEvent e)
    {
        if (e.Objects is not [var radiant, ..] || !(e.StartDate <= e.EndDate))
            return null;
        var span = DoubleRange.CreateFromBounds(e.StartDate, e.EndDate);
        if (span.Length <= 1 && NearestPeriodForMeteorShower(radiant, e.StartDate) is { } season)
            span = season;
        if (SunEvents(span.Low, span.Length, Horizon, -1) is not { } turns)
            return null;

        double? dusk = CheckIsNight(span.Low, Horizon) ? span.Low : null;
        foreach (var turn in turns)
        {
            if (turn.Type == CalendarEventType.Set)
                dusk ??= turn.StartDate;
            else if (dusk is { } since)
            {
                if (ClampWithVisibleAltitudeEvents(radiant, DoubleRange.CreateFromBounds(since, turn.StartDate)) is { } night)
                    return Over(night);
                dusk = null;
            }
        }

        return dusk is { } last ? Over(ClampWithVisibleAltitudeEvents(radiant, DoubleRange.CreateFromBounds(last, span.High))) : null;
    }

    /// <summary>The season that a shower has each year, in the year that is nearest to the date. Null for anything else.</summary>
    public DoubleRange? NearestPeriodForMeteorShower(CalendarEventObject? radiant, double jd) =>
        jd > 0 && Calculator.GetSkyObject(radiant) is Meteor shower ? shower.UsualDays(jd, AstronomyTimeZoneInfo.Utc) : null;
}
