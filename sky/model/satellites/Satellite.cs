using System.Globalization;
using Ostrel.Astronomy;
using Ostrel.Astronomy.Satellites;
using static Ostrel.AstroConstants;

namespace Ostrel.Sky;

/// <summary>An artificial satellite of the Earth, on its element set.</summary>
public sealed class Satellite : MissionSolarObject, ISatelliteValidInterval
{
    public const float DEFAULT_STD_MAGNITUDE = 7;

    /// <summary>Days before and after now in which elements are trusted.</summary>
    public const double ValidTimeInterval = 10;

    /// <summary>Revolutions in one step of the clock up to which it can be followed by eye, and by the camera.</summary>
    public const double VALID_TOP_SPEED = 0.02;
    public const double VALID_SELECTED_TOP_SPEED = 0.5;

    /// <summary>Earth radii; about 640 m.</summary>
    public const double SurfaceRadius = 0.0001;

    private const double RadiusKm = 10;
    private const double KmPerEarthRadius = 6371;
    private const int SpaceStation = 25544;

    private readonly SolarObject _earth;
    private bool _hasGivenBounds;
    private SatelliteBodyMath _bodyMath;

    public Satellite(int id, int noradID, string? name, string? cosparId, SolarObject earth,
        ElementSet elements, string tle1, string tle2, double? minValidJd, double? maxValidJd)
        : base(id, name, MakeOrbit(name, earth, elements, minValidJd, maxValidJd), RadiusKm, true, SkyObjectType.Satellite)
    {
        _earth = earth;
        Tle1 = tle1;
        Tle2 = tle2;
        NoradId = noradID;
        CosparId = cosparId;
        SetBounds(elements, minValidJd, maxValidJd);
        (Craft, LaunchDate, PixelSize) = (TypeOf(name ?? ""), LaunchYear(tle1), 10 * Utils.NotRoundedPixelScale(1));
        _bodyMath = (SatelliteBodyMath)Orbits[0].BodyMath;
        ValidateOrbit();
    }

    public float StdMagnitude { get; set; } = DEFAULT_STD_MAGNITUDE;

    /// <summary>Of the model that it is drawn with; none means the common one.</summary>
    public string? ModelId { get; set; }
    public int NoradId { get; set; }
    public string? CosparId { get; set; }
    public BodyType Craft { get; }

    /// <summary>When its elements were measured.</summary>
    public double EpochJd { get; private set; }
    public double? MinJd { get; private set; }
    public double? MaxJd { get; private set; }
    public string Tle1 { get; private set; }
    public string Tle2 { get; private set; }
    public List<int>? SatelliteGroupIds { get; set; }

    /// <summary>Until its elements first give no place.</summary>
    public bool IsValid { get; private set; } = true;

    /// <summary>Pixels, as last drawn.</summary>
    public float PixelSize { get; set; }

    /// <summary>The year.</summary>
    public string LaunchDate { get; private set; }
    public override string TypeIdentifier => "Satellites";

    /// <summary>The satellite itself, or the one where its group stands; null for anything else.</summary>
    public static Satellite? Of(SkyObject? obj) => (obj as SatelliteGroup)?.Leader ?? obj as Satellite;

    public static int GetNoradID(string tle) => int.Parse(ElementSet.CatalogueNumberOf(tle), NumberStyles.None, CultureInfo.InvariantCulture);

    /// <summary>Takes other elements. The bounds reach only the way it flies; the stored ones stay.</summary>
    public void UpdateData(string? name, string tle1, string tle2, SolarObject earth, double? minValidJd, double? maxValidJd)
    {
        if (!ElementSet.TryParse(name ?? "", tle1, tle2, out var elements, out var reason))
        {
            Log.Warning($"Satellite {Id} keeps its elements: {reason}");
            return;
        }
        Name = name;
        LaunchDate = LaunchYear(tle1);
        Tle1 = tle1;
        Tle2 = tle2;
        IsValid = true;

        // Or it would stay hidden with new elements because the old ones have ended.
        SetBounds(elements, minValidJd, maxValidJd);
        Orbits = [MakeOrbit(name, earth, elements, minValidJd, maxValidJd)];
        _bodyMath = (SatelliteBodyMath)Orbits[0].BodyMath;
        ValidateOrbit();
    }

    public void UpdateData(Satellite other, SolarObject earth)
    {
        UpdateData(other.Name, other.Tle1, other.Tle2, earth, other.MinJd, other.MaxJd);
        UpdateRecord(other);
    }

    /// <summary>Takes over all but the elements.</summary>
    public void UpdateRecord(Satellite other)
    {
        Name = other.Name;
        StdMagnitude = other.StdMagnitude;
        ModelId = other.ModelId;
        NoradId = other.NoradId;
        CosparId = other.CosparId;
    }

    /// <summary>Newer ones, or the same for which their source says how long they hold.</summary>
    public bool HasBetterElementsThan(Satellite other)
    {
        const double Minute = 1 / 1440.0;
        return EpochJd - other.EpochJd is var later && (later > Minute || (later > -Minute && (_hasGivenBounds || !other._hasGivenBounds)
            && (Tle1, Tle2, MinJd, MaxJd) != (other.Tle1, other.Tle2, other.MinJd, other.MaxJd)));
    }

    public (double Min, double Max)? ValidInterval(double nowJd) => SatelliteInterval.ValidInterval(this, nowJd);

    /// <summary>Its way was worked out for this moment. That of a photo is another one than that of now.</summary>
    public bool IsPlacedAt(double jd) => _bodyMath.MinValidDate <= jd && jd <= _bodyMath.MaxValidDate;

    public bool IsValidTime(ITimeData data, IViewer viewer) => IsValidTime(data, viewer, viewer.TrackedObject);
    public bool IsValidTime(ITimeData data, IViewer viewer, SkyObject? trackedObject) =>
        IsValidTimeInterval(data.NowJd, data.Jd) && Math.Abs(data.JdStep) <= TopSpeed(data, trackedObject);

    public double TopSpeed(ITimeData data, SkyObject? trackedObject) =>
        (trackedObject == this ? VALID_SELECTED_TOP_SPEED : VALID_TOP_SPEED) * (TrajectoryObject?.TrajectoryPeriod(data.NowJd) ?? 0);

    public bool CheckInEarthShadow(double jd) => CheckInEarthShadow(jd, _earth);
    public bool CheckIntervalInEarthShadow(double fromJd, double toJd) => CheckIntervalInEarthShadow(fromJd, toJd, _earth);

    /// <summary>
    /// Many a satellite is in the Earth's shadow when it is highest, and shines only before or after: the moment for which to look up.
    /// That of its highest point when it is dark all the way.
    /// </summary>
    public double HighestLit(double fromJd, double toJd, double highestJd, INavigator navigator)
    {
        if (!CheckInEarthShadow(highestJd))
            return highestJd;
        var step = ShadowStep(fromJd, toJd);
        var (best, most) = (highestJd, double.MinValue);
        // It often is highest right before the shadow takes it: at the end itself, which no step may meet.
        for (var jd = fromJd; jd < toJd + step; jd += step)
            if (Math.Min(jd, toJd) is var moment && GetAltitude(moment, navigator) is var altitude && altitude > most && !CheckInEarthShadow(moment))
                (best, most) = (moment, altitude);
        return best;
    }

    /// <summary>From the first to the last moment at which the Sun shines on it; null when it is dark all the way.</summary>
    public DoubleRange? Lit(double fromJd, double toJd)
    {
        var (step, first, last) = (ShadowStep(fromJd, toJd), double.NaN, double.NaN);
        for (var jd = fromJd; jd <= toJd; jd += step)
            if (!CheckInEarthShadow(jd))
                (first, last) = (double.IsNaN(first) ? jd : first, jd);
        return double.IsNaN(first) ? null : DoubleRange.CreateFromBounds(MomentSearch.Edge(first, Math.Max(first - step, fromJd), Light, Second),
            MomentSearch.Edge(last, Math.Min(last + step, toJd), Light, Second));

        double Light(double jd) => CheckInEarthShadow(jd) ? -1 : 1;
    }

    public override double MinInterval(double nowJd) => SatelliteInterval.MinInterval(MinJd, nowJd);
    public override double MaxInterval(double nowJd) => SatelliteInterval.MaxInterval(MaxJd, nowJd);
    public override bool IsValidTimeInterval(double nowJd, double jd) => SatelliteInterval.IsValidTimeInterval(this, nowJd, jd);
    public override Known PlaceKnown(double jd) => IsValidTimeInterval(TimeUtils.GetNowJD(), jd) ? Known.Well : Known.NotAtAll;

    public override ITrajectoryObject CreateUsualTrajectoryObject() => new OrbitTrajectoryObject(this, SurfaceRadius);

    /// <summary>Its passes count from the horizon without air. The size that it has to be found in the sky isn't its own.</summary>
    public override double GetRiseSetCorrection(double jd, INavigator navigator) => 0;

    /// <summary>Element sets know the clock's dates only.</summary>
    public override double CalculationTime(double jd) => jd;
    protected override Vector3D HeliocentricEclipticParentPosition(SolarOrbit orbit, double jd) =>
        base.HeliocentricEclipticParentPosition(orbit, AstroDate.JDtoTDB(jd));

    /// <summary>From the Sun, or, with any zero point but zero, from the Earth.</summary>
    public override Vector3D GetPosition(double jd, Vector3D zeroPoint)
    {
        var position = zeroPoint == Vector3D.Zero ? base.GetPosition(jd, zeroPoint) : EclipticPosition(CalculationTime(jd));
        ValidateOrbit();
        return position;
    }

    /// <summary>Where it is: too near for the light's way to matter.</summary>
    public override Vector3D GetPosition(double jd, INavigator? navigator) =>
        navigator == null ? GetPosition(jd, Vector3D.Zero) : CachedJd == jd ? Position : GetPosition(jd, navigator.Center(jd));

    public override void UpdateRealPosition(double jd, INavigator navigator) => RealPosition = GetPosition(jd, Vector3D.Zero);
    public override void UpdatePosition(double jd, INavigator navigator) => Position = RealPosition - navigator.Center(jd);

    public override float GetMagnitude(SkyObject sun, double jd, INavigator navigator)
    {
        var observer = navigator.Position(jd);
        var satellite = GetPosition(jd, navigator.Center(jd));
        var toObserver = observer - satellite;
        var toSun = sun.GetPosition(jd, _earth.GetPosition(jd, Vector3D.Zero)) - satellite;
        var phase = Vector3D.Dot(toSun.Normalized, toObserver.Normalized);
        var gain = Id == SpaceStation ? 1.3 : 0.8;
        return (float)(StdMagnitude - gain + 5 * Math.Log10(toObserver.Length * KmPerEarthRadius / 1000) - 2.5 * Math.Log10(1 + Math.Max(phase, -1)));
    }

    public override double TargetFov(Vector3D from, double jd, INavigator navigator)
    {
        var gap = 1.5 * Math.Max(SkyScreen.Width, SkyScreen.Height) / Math.Min(SkyScreen.Width, SkyScreen.Height);
        return double.RadiansToDegrees(2 * Math.Atan2(gap * SurfaceRadius, (GetPosition(jd, navigator) - from).Length));
    }

    /// <summary>Those far out stay up all night.</summary>
    private static double ShadowStep(double fromJd, double toJd)
    {
        const double LeastStep = 5 / SecondsPerDay;
        const int MostSteps = 500;
        return Math.Max(LeastStep, (toJd - fromJd) / MostSteps);
    }

    private void SetBounds(ElementSet elements, double? minValidJd, double? maxValidJd)
    {
        (EpochJd, _hasGivenBounds) = (elements.EpochJdUtc, minValidJd != null || maxValidJd != null);
        (MinJd, MaxJd) = (minValidJd ?? EpochJd - elements.TrustedDays, maxValidJd ?? EpochJd + elements.TrustedDays);
    }

    private static SolarOrbit MakeOrbit(string? name, SolarObject earth, ElementSet elements, double? minValidJd, double? maxValidJd)
    {
        var (first, last) = (minValidJd ?? elements.EpochJdUtc - elements.TrustedDays, maxValidJd ?? elements.EpochJdUtc + elements.TrustedDays);

        // By old elements many a satellite has come down since: they are asked only for the days for which they were made. And for all of those: the program
        // may run for weeks.
        var way = new SatelliteBodyMath(new SatelliteOrbit(elements, EarthModel.Wgs84), first, last);
        return new(name, earth, SolarOrbit.OrbitType.Orbiting, way, regularOrbit: false);
    }

    private static BodyType TypeOf(string name)
    {
        bool Has(params ReadOnlySpan<string> words)
        {
            foreach (var word in words)
                if (name.Contains(word, StringComparison.Ordinal))
                    return true;
            return false;
        }
        return Has("DEB", "COOLANT", "SHROUD", "WESTFORD NEEDLES") ? BodyType.DEBRIS : Has("R/B", "AKM", "PKM") ? BodyType.ROCKET_BODY : BodyType.PAYLOAD;
    }

    private static string LaunchYear(string tle1)
    {
        var digits = tle1.Substring(9, 2);
        return int.TryParse(digits, NumberStyles.None, CultureInfo.InvariantCulture, out var year) ? (year < 40 ? "20" : "19") + digits : "";
    }

    /// <summary>A failure is told once for each element set.</summary>
    private void ValidateOrbit()
    {
        if (!IsValid || _bodyMath?.Error is not { } error)
            return;
        IsValid = false;
        var (message, date) = ($"Id: {Id}, noradId: {NoradId}, error: {error.Error}", new AstroDate(error.JdUtc, AstronomyTimeZoneInfo.Utc));
        CrashReporterHelper.Log($"Wrong Satellite position: {message}, date: {date}, tle1: {Tle1}, tle2: {Tle2}");
        CrashReporterHelper.LogException(new InvalidOperationException(message));
        // Elements grow old and satellites burn up: nothing is wrong with the program.
        Log.Info($"Satellite {Id} is no longer in orbit by its elements ({error.Error})");
    }
}
