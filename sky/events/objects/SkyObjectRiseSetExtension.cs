using Ostrel.Sky.SkyCalculator;

namespace Ostrel.Sky;

public static class SkyObjectRiseSetExtension
{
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
            isUp &= !(next.rise > param.Jd);
            return isUp ? next.set : next.rise;
        }
    }
}
