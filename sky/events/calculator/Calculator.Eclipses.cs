namespace Ostrel.Sky.SkyCalculator;

// What of an eclipse or an occultation is seen here, by the same rules as on the maps.
public sealed partial class Calculator
{
    /// <summary>Under it a solar eclipse that never gets whole here keeps the share of the Sun that is covered at its greatest moment.</summary>
    public const string CoveredKey = "Covered";

    /// <summary>Before the names of <see cref="EventVisibility.Info"/>'s bounds: the hours in which a bite of the Moon is seen missing here.</summary>
    public const string BittenKey = "Bitten";

    /// <summary>The same for those in which all of it is dark, or all of the Sun covered.</summary>
    public const string WholeKey = "Whole";

    /// <summary>The same for those in which the Sun is a ring round the Moon.</summary>
    public const string RingKey = "Ring";

    /// <summary>So high, in degrees, nothing of a disc is below the horizon any more.</summary>
    private const double WholeDisc = 0.6;

    /// <summary>
    /// The hours in which the eclipse is seen here, with its greatest moment under <see cref="CulminationJdKey"/> and, where it is partial, the share that is
    /// covered then, else the hours in which the Sun is wholly covered or a ring. Null when it isn't seen.
    /// </summary>
    public CalendarEvent? CalcSolarEclipseVisibility(CalendarEvent? eclipse)
    {
        if (eclipse?.Type.IsSolarEclipse() != true || Navigator is not { } navigator || !HasSunAndMoon(out var sun, out var moon))
            return null;
        SunDiscs Discs(double jd) => SunDiscs.Of(Sight(sun, jd, navigator), Sight(moon, jd, navigator));
        double Covered(double step) => Discs(JdOf(eclipse, step)).Covered;
        var steps = Steps(eclipse);
        var (most, middle) = GroundSight.Greatest(0, steps, Covered);
        if (most <= 0)
            return null;
        var (from, to) = (JdOf(eclipse, GroundSight.Edge(middle, 0, Covered)), JdOf(eclipse, GroundSight.Edge(middle, steps, Covered)));
        if (SeenEclipse(CalendarEventObject.Sun, from, to, jd => Discs(jd).Covered, JdOf(eclipse, middle)) is not { } seen)
            return null;
        var greatest = Discs((double)seen.AssociatedInfo[CulminationJdKey]!);
        if (greatest.Inside <= 0)
            seen.AssociatedInfo[CoveredKey] = greatest.CoveredArea;
        else
            Keep(seen, greatest.Valleys > greatest.Sun ? WholeKey : RingKey, eclipse, middle, step => Discs(JdOf(eclipse, step)).Inside);
        return seen;
    }

    /// <summary>The same for the Moon in the Earth's shadow, with the hours of the core shadow and of totality as far as they are seen.</summary>
    public CalendarEvent? CalcLunarEclipseVisibility(CalendarEvent? eclipse)
    {
        if (eclipse?.Type.IsLunarEclipse() != true || Navigator == null || !HasSunAndMoon(out _, out var moon)
            || GetSkyObject(CalendarEventObject.Earth) is not SolarObject earth)
            return null;
        var middle = GroundSight.Greatest(0, Steps(eclipse), step => -Shadow(JdOf(eclipse, step)).Apart).Step;
        if (SeenEclipse(CalendarEventObject.Moon, eclipse.StartDate, eclipse.EndDate, jd => -Shadow(jd).Apart, JdOf(eclipse, middle)) is not { } seen)
            return null;
        Keep(seen, BittenKey, eclipse, middle, step => Shadow(JdOf(eclipse, step)).Bitten);
        Keep(seen, WholeKey, eclipse, middle, step => Shadow(JdOf(eclipse, step)).Whole);
        return seen;

        // The shadow points away from where the Sun stood when its light left: 40 seconds of an eclipse.
        EarthShadow Shadow(double jd)
        {
            var tdb = earth.CalculationTime(jd);
            var onTheWay = earth.HeliocentricEclipticPosition(tdb).magnitude * AstroConstants.EarthRadiusKM / AstroConstants.SpeedOfLightPerDay;
            return EarthShadow.Of(earth.HeliocentricEclipticPosition(tdb - onTheWay) * -AstroConstants.EarthRadiusKM,
                moon.EclipticPosition(tdb) * AstroConstants.EarthRadiusKM);
        }
    }

    /// <summary>
    /// From the moment when the planet vanishes behind the Moon to that when it comes out, cut at the horizon, with the first of the two that is seen under
    /// <see cref="CulminationJdKey"/>. Null when neither is, or the Moon passes by.
    /// </summary>
    public CalendarEvent? CalcOccultationVisibility(CalendarEvent? occultation)
    {
        if (occultation is not { Type: CalendarEventType.Occultation, Objects: { Count: > 0 } objects } || Navigator is not { } navigator
            || !HasSunAndMoon(out var sun, out var moon) || GetSkyObject(objects.Find(static it => it != CalendarEventObject.Moon)) is not SolarObject planet)
            return null;
        var sight = OccultationSight.Of(Steps(occultation), step => JdOf(occultation, step) is var jd
                ? OccultationSight.Behind(Sight(planet, jd, navigator), Sight(moon, jd, navigator)) : 0,
            step => Math.Sin(double.DegreesToRadians(planet.GetCorrectedAltitude(JdOf(occultation, step), navigator))),
            step => JdOf(occultation, step) is var jd ? GroundSight.Height(Sight(sun, jd, navigator), navigator.Up(jd)) : 0);
        if (!sight.IsInSeen && !sight.IsOutSeen)
            return null;
        var (from, to) = (JdOf(occultation, sight.Vanishes), JdOf(occultation, sight.Returns));
        var shown = sight.IsInSeen ? from : to;
        var up = (CalcPasses(objects.Find(static it => it != CalendarEventObject.Moon), from, to - from, 0, 0, true, 0, 0) ?? [])
            .Find(it => it.StartDate <= shown + Second && it.EndDate >= shown - Second);
        var seen = new CalendarEvent(CalendarEventType.AboveHorizon, up?.StartDate ?? from, up?.EndDate ?? to, objects);
        seen.AssociatedInfo[CulminationJdKey] = shown;
        return seen;
    }

    private static Vector3D Sight(SolarObject body, double jd, INavigator navigator) => body.GetPosition(jd, navigator) - navigator.Position(jd);
    private static double Steps(CalendarEvent e) => (e.EndDate - e.StartDate) / GroundSight.StepDays;
    private static double JdOf(CalendarEvent e, double step) => e.StartDate + (step * GroundSight.StepDays);

    /// <summary>Of the hours in which a depth is above 0, as it is in the middle if ever, those in which it is seen.</summary>
    private static void Keep(CalendarEvent seen, string key, CalendarEvent eclipse, double middle, Func<double, double> depth)
    {
        if (depth(middle) <= 0)
            return;
        var from = Math.Max(seen.StartDate, JdOf(eclipse, GroundSight.Edge(middle, 0, depth)));
        var to = Math.Min(seen.EndDate, JdOf(eclipse, GroundSight.Edge(middle, Steps(eclipse), depth)));
        if (from < to)
            (seen.AssociatedInfo[key + EventVisibility.Info.StartJdKey], seen.AssociatedInfo[key + EventVisibility.Info.FinishJdKey]) = (from, to);
    }

    /// <summary>The pass over the horizon that shows most of it. When the middle isn't seen, the nearest moment with the whole disc stands for it.</summary>
    private CalendarEvent? SeenEclipse(CalendarEventObject eclipsed, double from, double to, Func<double, double> depth, double middle)
    {
        var (best, greatest) = ((CalendarEvent?)null, middle);
        foreach (var up in CalcPasses(eclipsed, from, to - from, 0, 0, true, 0, 0) ?? [])
        {
            var whole = CalcPasses(eclipsed, up.StartDate, up.EndDate - up.StartDate, WholeDisc, WholeDisc, true, 0, 0) is [var pass, ..] ? pass : up;
            var nearest = Math.Clamp(middle, whole.StartDate, whole.EndDate);
            if (best == null || depth(nearest) > depth(greatest))
                (best, greatest) = (up, nearest);
        }
        best?.AssociatedInfo[CulminationJdKey] = greatest;
        return best;
    }
}
