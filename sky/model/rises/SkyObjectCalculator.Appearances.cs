namespace Ostrel.Sky;

public static partial class SkyObjectCalculator
{
    /// <summary>The stay above the horizon round the first rise or set on the way from one date to the other.</summary>
    public static Appearance GetNextAppearance(INavigator navigator, VisualAltitudeDelegate altitude, double fromJd, double toJd)
    {
        var (rise, set) = (0.0, 0.0);
        try
        {
            var first = NextCrossZeroTime(navigator, altitude, fromJd, toJd);
            if (first == 0)
                return default;
            var length = Math.Abs(toJd - fromJd);
            switch (Math.Sign(toJd - fromJd), Math.Sign(altitude(fromJd, navigator)))
            {
                case (1, 1):
                    set = first;
                    rise = NextCrossZeroTime(navigator, altitude, fromJd, fromJd - length);
                    break;
                case (-1, 1):
                    rise = first;
                    set = NextCrossZeroTime(navigator, altitude, fromJd, fromJd + length);
                    break;
                case (1, -1):
                    rise = first;
                    set = NextCrossZeroTime(navigator, altitude, first + DT, first + length);
                    break;
                case (-1, -1):
                    set = first;
                    rise = NextCrossZeroTime(navigator, altitude, first - DT, first - length);
                    break;
                // Exactly on the horizon at the start: neither up nor down.
                default:
                    return default;
            }
            return new(rise, set, GetCulminationTime(navigator, altitude, rise != 0 ? rise : set - length, set != 0 ? set : rise + length, 1));
        }
        catch (Exception e)
        {
            Log.Error($"GetNextAppearance.Exception: {e.Message}");
            return new(rise, set, 0);
        }
    }

    /// <summary>The first one that comes as high as <paramref name="filter"/>, between two passages through <paramref name="minAltitude"/>. Degrees.</summary>
    public static Appearance GetNextAppearance(INavigator navigator, VisualAltitudeDelegate altitude,
        double fromJd, double toJd, double filter, double minAltitude)
    {
        var (direction, length) = (Math.Sign(toJd - fromJd), Math.Abs(toJd - fromJd));
        for (var cursor = fromJd; Math.Abs(cursor - fromJd) < length;)
        {
            var found = GetNextAppearance(navigator, (jd, at) => altitude(jd, at) - minAltitude, cursor, toJd);
            if (found.Max != 0 && altitude(found.Max, navigator) >= filter)
                return found;
            var next = direction == 1 ? found.Set : found.Rise;
            if (next == 0)
                return default;
            cursor = next + (direction * DT);
        }
        return default;
    }

    public static Appearance GetNextAppearance(SkyObject obj, INavigator navigator, double fromJd, double toJd) =>
        Satellite.Of(obj) is { } satellite && navigator is PlanetNavigator place
            ? Satellite_Appearance.GetNextAppearance(satellite, place, fromJd, toJd)
            : GetNextAppearance(navigator, obj.GetCorrectedAltitude, fromJd, toJd);

    public static Appearance GetNextAppearance(SkyObject obj, INavigator navigator, double fromJd, double toJd, double filter, double minAltitude = 0) =>
        Satellite.Of(obj) is { } satellite && navigator is PlanetNavigator place
            ? Satellite_Appearance.GetNextAppearance(satellite, place, fromJd, toJd, filter, minAltitude)
            : GetNextAppearance(navigator, obj.GetCorrectedAltitude, fromJd, toJd, filter, minAltitude);

    /// <summary>Begins with the one under way or just over, and may hold one more than asked for.</summary>
    public static List<Appearance> GetAppearances(INavigator navigator, VisualAltitudeDelegate altitude,
        int count, double fromJd, double toJd, double filter, double minAltitude = 0)
    {
        var list = new List<Appearance>();
        if (count < 1)
            return list;
        var whole = 0;
        var before = GetNextAppearance(navigator, altitude, fromJd, fromJd - (toJd - fromJd), filter, minAltitude);
        if (before.Set != 0)
        {
            list.Add(before);
            whole = before.Rise != 0 ? 1 : 0;
            fromJd = Math.Max(fromJd, before.Set + DT);
        }
        while (whole <= count && fromJd < toJd)
        {
            var next = GetNextAppearance(navigator, altitude, fromJd, toJd, filter, minAltitude);
            if (next is { Rise: 0, Set: 0 })
                break;
            list.Add(next);
            if (next.Rise != 0 && next.Set != 0)
                whole++;
            if (next.Set == 0)
                break;
            fromJd = next.Set + DT;
        }
        return list;
    }

    public static List<Appearance> GetAppearances(SkyObject obj, INavigator navigator,
        int count, double fromJd, double toJd, double filter, double minAltitude = 0) =>
        Satellite.Of(obj) is { } satellite && navigator is PlanetNavigator place
            ? Satellite_Appearance.GetAppearances(satellite, place, count, fromJd, toJd, filter, minAltitude)
            : GetAppearances(navigator, obj.GetCorrectedAltitude, count, fromJd, toJd, filter, minAltitude);

    /// <summary>The one that begins on the local day of a date.</summary>
    public static Appearance GetTodayAppearance(SkyObject obj, double jd, INavigator navigator, AstronomyTimeZoneInfo info)
    {
        var (start, end) = (TimeUtils.StartOfDay(jd, info), TimeUtils.StartOfNextDay(jd, info));
        var first = GetNextAppearance(obj, navigator, start, end);
        // Also the Sun that sets for the first time after weeks rises again on that day.
        return start <= first.Rise || first.Set == 0 ? first : GetNextAppearance(obj, navigator, first.Set + DT, first.Set + (end - start));
    }

    // On the local day of a date, which has 23 to 25 hours; 0 where there is none before the next midnight.
    public static double GetTodayRiseTime(SkyObject obj, double jd, INavigator navigator, AstronomyTimeZoneInfo info) =>
        GetTodayCrossTime(obj, jd, navigator, info, 1);
    public static double GetTodaySetTime(SkyObject obj, double jd, INavigator navigator, AstronomyTimeZoneInfo info) =>
        GetTodayCrossTime(obj, jd, navigator, info, -1);

    /// <summary>Degrees above the horizon at its highest on the local day.</summary>
    public static double GetMaximalRise(SkyObject obj, double jd, INavigator navigator, AstronomyTimeZoneInfo info)
    {
        var (start, end) = (TimeUtils.StartOfDay(jd, info), TimeUtils.StartOfNextDay(jd, info));
        return obj.GetAltitude(GetCulminationTime(obj, navigator, start, end, 1), navigator);
    }

    /// <param name="direction">1 upwards, -1 downwards.</param>
    private static double GetTodayCrossTime(SkyObject obj, double jd, INavigator navigator, AstronomyTimeZoneInfo info, int direction)
    {
        for (var (at, end) = (TimeUtils.StartOfDay(jd, info), TimeUtils.StartOfNextDay(jd, info)); at < end;)
        {
            var crossing = NextCrossZeroTime(obj, navigator, at, end, allowOutOfRange: false);
            if (crossing == 0)
                return 0;
            at = crossing + DT;
            if (Math.Sign(obj.GetCorrectedAltitude(at, navigator)) == direction)
                return crossing;
        }

        return 0;
    }
}
