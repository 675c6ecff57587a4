namespace Ostrel.Sky.SkyCalculator;

// Rise, highest moment and set of any function of time: a pass is a span in which it is positive.
public sealed partial class Calculator
{
    /// <param name="eventKinds">Rise, set and culmination when null.</param>
    /// <param name="includeMaxFunctionEventsAtEnds">Also the highest moments of passes that the span cuts.</param>
    /// <param name="riseSetFunctionErrorSign">+1 puts a crossing where the function isn't negative, -1 where it isn't positive.</param>
    public static List<CalendarEvent>? CalcEventsForPasses(Func<double, double>? function, CalendarEventObject? eventObject, double jd, double period,
        IReadOnlyCollection<CalendarEventType>? eventKinds, bool includeMaxFunctionEventsAtEnds, int riseSetFunctionErrorSign) => null;

    /// <summary>Null without a navigator.</summary>
    public List<CalendarEvent>? CalcEventsForPasses(CalendarEventObject? eventObject, double jd, double period, IReadOnlyCollection<CalendarEventType>? eventKinds, double riseSetAltitude,
        bool includeMaxAltitudeEventsAtEnds, int riseSetAltitudeErrorSign) => null;

    /// <param name="minFunctionForMaximum">A pass must come as high.</param>
    /// <param name="includeClippedPassesAtEnds">Also those that began before the span or last beyond it.</param>
    /// <param name="extraPeriodForPassesAtEnds">Days before and after the span in which their rise and set are sought.</param>
    public static List<CalendarEvent>? CalcPasses(Func<double, double>? function, CalendarEventObject? eventObject, double jd, double period, double minFunctionForMaximum,
        bool includeClippedPassesAtEnds, double extraPeriodForPassesAtEnds, int riseSetFunctionErrorSign) => null;

    public List<CalendarEvent>? CalcPasses(CalendarEventObject? eventObject, double jd, double period, double minAltitudeForMaximum, double riseSetAltitude, bool includeClippedPassesAtEnds,
        double extraPeriodForPassesAtEnds, int riseSetAltitudeErrorSign) => null;

    /// <summary>The moment of the largest value in the span; 0 when there is no function or date.</summary>
    public static double CalcMaxFunctionJd(Func<double, double>? function, double jd, double period) => 0;

    /// <summary>0 when the altitude isn't known.</summary>
    public double CalcMaxAltitudeJd(CalendarEventObject? eventObject, double jd, double period) => 0;

    /// <summary>A moment at most a second away at which the function is on the wanted side of a value; the same one when there is none.</summary>
    public static double ChangeValueErrorSign(double jd, int sign, Func<double, double> function, double value) => jd;

    /// <summary>Earliest start first.</summary>
    public static void SortEvents(IEnumerable<CalendarEvent>? events) { }

    /// <summary>In the day that begins at the date; 0 is what doesn't happen.</summary>
    /// <param name="takeFirst">Else the last ones of the day.</param>
    public (double Rise, double Set) CalcRiseSetTime(CalendarEventObject? eventObject, double jd, bool takeFirst) => (0, 0);

    /// <summary>Fills in what doesn't happen: up all day is from its start to its end, down all day the other way round.</summary>
    public void ClampRiseSetTime(CalendarEventObject? eventObject, double jd, ref double rise, ref double set) { }

    /// <summary>Those that are up while the Sun is down, on the day that begins at the date.</summary>
    public List<CalendarEventObject> CalcPlanetsAboveHorizon(List<CalendarEventObject> eventObjects, double jd) => [];
    public bool CalcIsPlanetAbobeHorizon(CalendarEventObject eventObject, double jd, double sunRiseJd, double sunSetJd) => false;
}
