using Ostrel.Sky.SkyCalculator;

namespace Ostrel.Sky;

public static class SkyObjectRiseSetExtension
{
    private const double Minute = 1.0 / 1440;

    /// <summary>The next moment of one kind: rise, set or culmination. Where there is none, that of the other kind.</summary>
    public static (CalendarEventType Type, double Jd) Next(this SkyObject obj, CalendarEventType asked, SkyParams param, INavigator navigator)
    {
        var next = obj.RiseSetEventJd(param, navigator);
        if (next.Type == asked || (next.Jd == 0 && next.Type == CalendarEventType.Rise))
            return next;
        var isUp = next.Type == CalendarEventType.Set;
        var other = next.Jd == 0 ? next : obj.RiseSetEventJd(new(next.Jd + Minute, param), navigator);
        if (asked != CalendarEventType.Culmination)
            return other.Jd > 0 ? other : next;

        // It may be over in this stay above the horizon.
        var (rise, set) = isUp ? (param.Jd, next.Jd) : (next.Jd, other.Jd);
        var highest = SkyObjectCalculator.GetCulminationTime(obj, navigator, rise, set > 0 ? Math.Min(set, rise + 1) : rise + 1, 1);
        return highest > param.Jd || set == 0 ? (asked, highest) : obj.Next(asked, new(set + Minute, param), navigator);
    }

    /// <summary>The next set of an object that is up, the next rise of another; 0 when there is none within a week, or nobody knows.</summary>
    public static (CalendarEventType Type, double Jd) RiseSetEventJd(this SkyObject obj, SkyParams param, INavigator navigator)
    {
        var isUp = obj.GetCorrectedAltitude(param.Jd, navigator) > 0;
        var time = Find(param.Jd, param.Jd + 1);
        return (isUp ? CalendarEventType.Set : CalendarEventType.Rise, time != 0 ? time : Find(param.Jd + 1, param.Jd + 7));

        double Find(double fromJd, double toJd)
        {
            var (from, to) = obj.TrustedPeriod(fromJd, toJd);
            if (!(from < to) || from > fromJd || obj.PlaceKnown(param.Jd) != Known.Well)
                return 0;
            var next = Satellite.Of(obj) is { } satellite && navigator is Navigator observer
                ? Satellite_Appearance.GetNextAppearance(satellite, observer, from, to) : SkyObjectCalculator.GetNextAppearance(obj, navigator, from, to);

            // The air still lifts a satellite whose pass is over.
            isUp &= !(next.Rise > param.Jd);
            return isUp ? next.Set : next.Rise;
        }
    }
}
