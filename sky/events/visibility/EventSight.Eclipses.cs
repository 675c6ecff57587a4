namespace Ostrel.Sky.SkyCalculator;

// What of an eclipse or an occultation is seen here, by the same rules as on the maps.
public sealed partial class EventSight
{
    /// <summary>So high, in degrees, nothing of a disc is below the horizon any more, also in the sky that is drawn, where no air lifts it.</summary>
    private const double WholeDisc = 1;

    private SolarObject Sun => (SolarObject)_sun!;
    private SolarObject Moon => (SolarObject)here.GetSkyObject(CalendarEventObject.Moon)!;

    private EventHere SolarEclipse(CalendarEvent eclipse)
    {
        var (sun, moon, navigator, steps) = (Sun, Moon, here.Navigator!, Steps(eclipse));
        SunDiscs Discs(double jd) => SunDiscs.Of(Sight(sun, jd, navigator), Sight(moon, jd, navigator));
        double Covered(double step) => Discs(JdOf(eclipse, step)).Covered;
        var (most, middle) = GroundSight.Greatest(0, steps, Covered);
        if (most <= 0)
            return new(eclipse, null);
        var (from, to) = (JdOf(eclipse, GroundSight.Edge(middle, 0, Covered)), JdOf(eclipse, GroundSight.Edge(middle, steps, Covered)));
        if (Seen(eclipse, sun, from, to, jd => Discs(jd).Covered - SunDiscs.LeastNoticed, JdOf(eclipse, middle)) is not var (seen, at))
            return new(eclipse, null);
        var greatest = Discs(at);
        if (greatest.Inside <= 0)
            return seen with { Covered = greatest.CoveredArea, CoveredAt = at };
        var inside = Within(seen, middle, step => Discs(JdOf(eclipse, step)).Inside);
        return greatest.IsTotal ? seen with { Whole = inside } : seen with { Ring = inside };
    }

    private EventHere LunarEclipse(CalendarEvent eclipse)
    {
        var (moon, earth) = (Moon, (SolarObject)here.GetSkyObject(CalendarEventObject.Earth)!);
        var middle = GroundSight.Greatest(0, Steps(eclipse), step => -Shadow(JdOf(eclipse, step)).Apart).Step;
        return Seen(eclipse, moon, eclipse.StartDate, eclipse.EndDate, jd => Shadow(jd).Noticed, JdOf(eclipse, middle)) is not var (seen, greatest)
            ? new(eclipse, null) { MoonCovered = Shadow(JdOf(eclipse, middle)).Covered }
            : seen with
            {
                MoonCovered = Shadow(greatest).Covered,
                Bitten = Within(seen, middle, step => Shadow(JdOf(eclipse, step)).Bitten),
                Whole = Within(seen, middle, step => Shadow(JdOf(eclipse, step)).Whole),
            };

        // The shadow points away from where the Sun stood when its light left: 40 seconds of an eclipse.
        EarthShadow Shadow(double jd)
        {
            var tdb = earth.CalculationTime(jd);
            var onTheWay = earth.HeliocentricEclipticPosition(tdb).Length * AstroConstants.EarthRadiusKM / AstroConstants.SpeedOfLightPerDay;
            return EarthShadow.Of(earth.HeliocentricEclipticPosition(tdb - onTheWay) * -AstroConstants.EarthRadiusKM,
                moon.EclipticPosition(tdb) * AstroConstants.EarthRadiusKM);
        }
    }

    /// <summary>From the moment when the planet vanishes behind the Moon to that when it comes out, cut at the horizon. The first of the two that is seen is
    /// the best one; when neither is, or the Moon passes by, there is nothing to see.</summary>
    private EventHere Occultation(CalendarEvent occultation)
    {
        var (sun, moon, navigator) = (Sun, Moon, here.Navigator!);
        if (here.GetSkyObject(occultation.Objects?.Find(static it => it != CalendarEventObject.Moon)) is not SolarObject planet)
            return new(occultation, null);
        var sight = OccultationSight.Of(planet.Id, Steps(occultation), step => JdOf(occultation, step) is var jd
                ? OccultationSight.Behind(Sight(planet, jd, navigator), Sight(moon, jd, navigator)) : 0,
            step => Math.Sin(double.DegreesToRadians(planet.GetCorrectedAltitude(JdOf(occultation, step), navigator))),
            step => JdOf(occultation, step) is var jd ? GroundSight.Height(Sight(sun, jd, navigator), navigator.Up(jd)) : 0);
        if (!sight.IsInSeen && !sight.IsOutSeen)
            return new(occultation, null);
        var hours = DoubleRange.CreateFromBounds(JdOf(occultation, sight.Vanishes), JdOf(occultation, sight.Returns));
        var shown = sight.IsInSeen ? hours.Low : hours.High;
        var up = GroundSight.Hours(hours, jd => planet.GetCorrectedAltitude(jd, navigator));
        return new(occultation, up.Exists(Holds) ? up.Find(Holds) : hours, shown);

        bool Holds(DoubleRange span) => span.Low <= shown + AstroConstants.Second && shown - AstroConstants.Second <= span.High;
    }

    /// <summary>The hours over the horizon that show most of it, and the moment of them at which it is greatest; null when nothing can be noticed in any.
    /// The best moment is the nearest to that with the whole disc over the horizon.</summary>
    /// <param name="noticed">Above 0 while something can be, and greatest in the middle.</param>
    private (EventHere Here, double Greatest)? Seen(CalendarEvent eclipse, SolarObject eclipsed, double from, double to, Func<double, double> noticed,
        double middle)
    {
        var (navigator, seen, most) = (here.Navigator!, ((EventHere, double)?)null, 0.0);
        double Height(double jd) => eclipsed.GetCorrectedAltitude(jd, navigator);
        foreach (var up in GroundSight.Hours(DoubleRange.CreateFromBounds(from, to), Height))
        {
            var greatest = Nearest(up, middle);
            if (noticed(greatest) is var depth && depth <= most)
                continue;
            var best = GroundSight.Hours(up, jd => Height(jd) - WholeDisc).Select(whole => Nearest(whole, greatest))
                .DefaultIfEmpty(greatest).MinBy(jd => Math.Abs(jd - greatest));
            (seen, most) = ((new(eclipse, up, best), greatest), depth);
        }
        return seen;

        static double Nearest(DoubleRange hours, double jd) => Math.Clamp(jd, hours.Low, hours.High);
    }

    /// <summary>Of the hours in which a depth is above 0, as it is in the middle if ever, those in which it is seen.</summary>
    private static DoubleRange? Within(EventHere seen, double middle, Func<double, double> depth)
    {
        if (depth(middle) <= 0)
            return null;
        var its = DoubleRange.CreateFromBounds(JdOf(seen.Event, GroundSight.Edge(middle, 0, depth)),
            JdOf(seen.Event, GroundSight.Edge(middle, Steps(seen.Event), depth)));
        return its.Intersect(seen.Hours!.Value, out var common) && common.Length > 0 ? common : null;
    }

    private static Vector3D Sight(SolarObject body, double jd, INavigator navigator) => body.GetPosition(jd, navigator) - navigator.Position(jd);
    private static double Steps(CalendarEvent e) => (e.EndDate - e.StartDate) / GroundSight.StepDays;
    private static double JdOf(CalendarEvent e, double step) => e.StartDate + (step * GroundSight.StepDays);
}
