using System.Numerics;
using Ostrel.NoctovaPro.Notifications;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>How bright an object is over weeks or years, with the dates at which it is brightest.</summary>
public sealed class GraphProviderMagnitude : GraphProviderBase
{
    private const int HashLimit = 10000;
    private const double Precision = 100, FaintShare = 0.4;

    private double _calculateMagnitudePeriod = 1;
    private double _magnitudeStep;
    private readonly int _commaSymbols = 2;

    // Of the day on which the object is faintest, its faintest moment.
    private (double Day, double Magnitude) _faintest;

    public GraphProviderMagnitude() => EventLabelMinGap = 12;

    private GraphObjectMagnitude? Main
    {
        get
        {
            if (MainTrajectoryObject is GraphObjectMagnitude main)
                return main;
            Log.Error($"{GetType().Name}: magnitudeObject is null!");
            return null;
        }
    }

    public override void CreateVerticalGrid(Control parent, double centerJd)
    {
        UpdateMinMaxMagnitude(centerJd);
        base.CreateVerticalGrid(parent, centerJd);
    }

    public override void UpdateVerticalItems(double centerJd)
    {
        if (UpdateMinMaxMagnitude(centerJd))
            UpdateVerticalLabels();
    }

    /// <summary>In the scale of now.</summary>
    public override void UpdateLines() => ShowLines();

    /// <summary>The step between two lines and the magnitudes at the edges, for what is reached.</summary>
    public static (double Step, double Min, double Max) Scale(double low, double high)
    {
        (low, high) = (Math.Truncate(Precision * low) / Precision, AwayFromZero(high));
        var step = Math.Ceiling((high - low) / (VerticalItemCount - 1) * Precision) / Precision;
        return (step, low - (step / 2), low + (step * (VerticalItemCount - 1)));
    }

    /// <summary>When the magnitude is largest (sign 1) or smallest (-1) between two dates, to the second.</summary>
    public double GetPeakJd(double fromJd, double toJd, int sign) =>
        Main is { } main ? SkyObjectCalculator.GetCulminationTime(main.Navigator, (jd, _) => main.Magnitude(jd), fromJd, toJd, sign) : 0;

    protected override GraphObjectBase GetGraphObject(SkyObject skyObject, INavigator navigator, Vector2 graphSize, double length)
    {
        _magnitudeStep = 0;
        var (center, sun, earth) = (TrajectoryCenterJd, Objects.Sun!, Objects.Earth!);
        var orbit = (skyObject as SolarObject)?.OrbitByJd(TimeUtils.GetNowJD());
        var spline = new SplineD
        {
            CalcVal = jd => new(jd, skyObject.GetMagnitude(sun, jd, navigator), 0),
            Step = GraphObjectMagnitude.WindowDays(skyObject, orbit, center) / earth.TrajectoryObject!.TrajectoryPeriod(center),
            Regular = false,
        };
        spline.SetHashLimit(HashLimit);
        spline.SetEpsilon(0.001);
        return new GraphObjectMagnitude(skyObject, navigator, graphSize, center) { Spline = spline };
    }

    /// <summary>The moments of greatest brightness; of a planet only those that reach the upper part of the graph.</summary>
    protected override List<(double Jd, NotificationType Type)[]>? GetEventTimes(double fromJd, double toJd)
    {
        if (Main is not { } main)
            return null;
        var isPlanet = main.SkyObject.Type == SkyObjectType.Planet;
        var range = main.MaxMagnitude - main.MinMagnitude;

        // Each faintest moment parts two brightenings.
        var bounds = new List<double> { fromJd };
        var (date, end) = (TimeUtils.StartOfDay(fromJd, Zone), toJd);
        var step = _calculateMagnitudePeriod / HoursInDay;
        var (previous, isDimming) = (AwayFromZero(main.Magnitude(date)), false);
        for (date += step; date < end; date += step)
        {
            var here = AwayFromZero(main.Magnitude(date));
            if (here == previous)
                continue;
            if (here < previous && isDimming)
            {
                var faintest = GetPeakJd(date - 1, date + 1, 1);
                if (!isPlanet || main.Magnitude(faintest) > main.MinMagnitude + (FaintShare * range))
                    bounds.Add(faintest);
            }
            (previous, isDimming) = (here, here > previous);
        }
        bounds.Add(toJd);

        var share = main.SkyObject.Id switch { BodyId.Venus => 0.2f, BodyId.Saturn => 1, _ => 0.35f };
        var times = new List<(double Jd, NotificationType Type)[]>();
        for (var i = 1; i < bounds.Count; i++)
        {
            var brightest = GetPeakJd(bounds[i - 1], bounds[i], -1);
            if (!isPlanet || AwayFromZero(main.Magnitude(brightest)) < main.MinMagnitude + (share * range))
                times.Add([(brightest, NotificationType.Object_Custom)]);
        }
        return times;
    }

    protected override void CreateEventItems(Control parent, double centerJd,
        List<(double Jd, NotificationType Type)[]> eventsTimes, List<(double Jd, bool IsShown, float Left, float Right)> oldItems)
    {
        if (Main is not { } main)
            return;
        var marks = new List<EventTimeItem>();
        foreach (var group in eventsTimes)
        {
            foreach (var (jd, type) in group)
            {
                if (CreateAndAddEventTimeItem(parent, centerJd, Same(jd, oldItems), type) is not { } mark)
                    continue;
                mark.ValueFromJd = -main.Magnitude(mark.Jd);
                marks.Add(mark);
            }
        }
        EventItemInfoProvider!.PlacePeaks(marks, oldItems, EventLabelMinGap);
    }

    /// <summary>The magnitude at which the line stands.</summary>
    protected override string? FormatVerticalLabel(int index)
    {
        if (MainTrajectoryObject is not GraphObjectMagnitude main)
            return null;
        var value = main.MaxMagnitude - (index * (main.MaxMagnitude - main.MinMagnitude) / (VerticalItemCount - 1));

        // With 0 added, what rounds to nothing has no minus.
        return (Math.Round(value, _commaSymbols) + 0.0).ToString($"F{_commaSymbols}", FormatUtils.Numbers);
    }

    protected override string? FormatEventLabel(double jd, AstronomyTimeZoneInfo timeZone, bool onlyHour) =>
        jd <= 0 ? null : AstroDateFormatter.FormatDate(new(jd, timeZone), DateTimeFormatterStyle.Medium);

    protected override void SetScale()
    {
        base.SetScale();
        _calculateMagnitudePeriod = GraphGridPeriodType is GraphGridPeriod.Year or GraphGridPeriod.ThreeYears ? HoursInDay : 1;
    }

    private static double AwayFromZero(double magnitude) =>
        (magnitude < 0 ? Math.Floor(Precision * magnitude) : Math.Ceiling(Precision * magnitude)) / Precision;

    /// <summary>Fits the scale to what is reached a whole window to each side; small changes are left alone. True if it has changed.</summary>
    private bool UpdateMinMaxMagnitude(double centerJd)
    {
        if (Main is not { } main)
            return false;
        var (period, step) = (TrajectoryPeriod, _calculateMagnitudePeriod / HoursInDay);
        var (low, high, faintestDay) = (100.0, -100.0, 0.0);
        var end = TimeUtils.StartOfDay(centerJd + period, Zone);
        for (var jd = TimeUtils.StartOfDay(centerJd - period, Zone); jd < end; jd += step)
        {
            var magnitude = main.Magnitude(jd);
            if (magnitude > high)
                (high, faintestDay) = (magnitude, jd);
            low = Math.Min(low, magnitude);
        }

        // Before the Sun Mercury loses a magnitude between two steps.
        if (_faintest.Day != faintestDay)
            _faintest = (faintestDay, main.Magnitude(GetPeakJd(faintestDay - step, faintestDay + step, 1)));
        high = Math.Max(high, _faintest.Magnitude);
        var (newStep, min, max) = Scale(low, high);
        if (_magnitudeStep != 0 && low >= main.MinMagnitude && high <= main.MaxMagnitude && Math.Abs(_magnitudeStep - newStep) <= 0.001
            && Math.Abs(main.MinMagnitude - min) <= _magnitudeStep / 2 && Math.Abs(main.MaxMagnitude - max) <= _magnitudeStep / 2)
            return false;
        _magnitudeStep = newStep;
        foreach (var curve in TrajectoryObjects)
            if (curve is GraphObjectMagnitude one)
                (one.MinMagnitude, one.MaxMagnitude) = (min, max);
        return true;
    }
}
