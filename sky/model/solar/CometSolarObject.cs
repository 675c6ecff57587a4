namespace Ostrel.Sky;

/// <summary>A comet with an estimate of its coma and tail.</summary>
public sealed class CometSolarObject : SmallSolarObject
{
    private const double UsualSlope = 4;
    private const double UsualAlbedo = 0.04;
    private const double UsualRadiusKm = 8;

    /// <summary>Seven years: so long the planets' pull leads it from its elements to its place, and past the Sun within half a day.</summary>
    internal const double CertainDays = 7 * 365.25;

    // Three years, where elements alone lead it, or where one visit doesn't tell well when the next one comes.
    private const double LessCertainDays = 3 * 365.25;

    // Beyond two astronomical units from the Sun there is no tail to see.
    private const double TailDistance = 2 * AstroConstants.AU;

    // Magnitudes by which a comet is fainter on a straight way to the Sun than on the way back: the Sun first has to heat the dust that lies on its ice.
    // From what observers reported from October 1985 to June 1986.
    private static readonly Dictionary<string, float> _lateRisers = new() { ["1P/Halley"] = 2.6f };

    // They send out gas and next to no dust.
    private static readonly HashSet<string> _dustless = ["2P/Encke", "45P/Honda-Mrkos-Pajdusakova"];

    private readonly float _fainterBefore;
    private readonly bool _isDusty, _isWellKnown;

    public CometSolarObject(Data.Comet comet, SolarOrbit orbit) : base(comet, comet, orbit)
    {
        (_fainterBefore, _isDusty) = (_lateRisers.GetValueOrDefault(comet.Name ?? ""), !_dustless.Contains(comet.Name ?? ""));
        // With a number before "P/" it has come back, and with "C/" it won't for long.
        _isWellKnown = comet.Name is { } known && (known.StartsWith("C/", StringComparison.Ordinal) || known.IndexOf("P/", StringComparison.Ordinal) > 0);
        Slope = (float)(comet.Slope is >= 0 and <= 20 ? comet.Slope.Value : UsualSlope);
        if (Albedo == 0)
            Albedo = UsualAlbedo;
        if (Radius == 0)
            Radius = UsualRadiusKm * AstroConstants.KAU;
    }

    public override string TypeIdentifier => "Comets";

    /// <summary>
    /// Its own gas pushes it: far from the date of its elements it may stand elsewhere, unless it follows a return that somebody has timed.
    /// </summary>
    public override Known PlaceKnown(double jd) =>
        Math.Abs(jd - ElementsJd) <= (_isWellKnown && CertainDates != null ? CertainDays : LessCertainDays)
            || (CertainDates is { } certain && certain.Low <= jd && jd <= certain.High && CometReturns.Has(Name, jd, Period(jd))) ? Known.Well : Known.Roughly;

    /// <summary>How fast it fades with its distance from the Sun.</summary>
    public float Slope { get; }

    public override float GetMagnitude(SkyObject sun, double jd, INavigator navigator)
    {
        var (fromHome, fromSun) = (GetPosition(jd, navigator), GetPosition(jd, Vector3D.Zero));
        return (float)(AbsoluteMagnitude + (5 * Math.Log10(fromHome.Length / AstroConstants.AU))
            + (2.5 * Slope * Math.Log10(fromSun.Length / AstroConstants.AU)) + (_fainterBefore == 0 ? 0 : _fainterBefore * Approach(jd))
            - (_isDusty ? 2.5 * Math.Log10(AgainstSun(-Vector3D.Dot(fromHome.Normalized, fromSun.Normalized))) : 0));
    }

    /// <summary>How straight it goes to the Sun: 1 from afar, and 0 from its nearest point on.</summary>
    private double Approach(double jd)
    {
        var (here, next) = (GetPosition(jd, Vector3D.Zero), GetPosition(jd + 1, Vector3D.Zero));
        return Math.Max(-Vector3D.Dot(here.Normalized, (next - here).Normalized), 0);
    }

    /// <summary>How many times brighter a comet is that stands between the observer and the Sun: its dust sends most of the light straight on.</summary>
    /// <param name="ahead">Cosine of the angle by which the light is turned aside: 1 right before the Sun. From the side on nothing is added.</param>
    public static double AgainstSun(double ahead)
    {
        // The form is that of Marcus 2007. The dust's share of the light lies between those of C/2023 A3, which had much of it, and of C/2021 A1.
        const double Forward = 0.9, Dust = 0.2;
        var sent = Math.Pow((1 + (Forward * Forward)) / (1 + (Forward * Forward) - (2 * Forward * Math.Clamp(ahead, 0, 1))), 1.5);
        return (1 + (Dust * sent)) / (1 + Dust);
    }

    /// <summary>No coma looks wider than a degree.</summary>
    public static double MaxDiameter(double distance) => distance * Math.Tan(double.DegreesToRadians(1));

    public void EstimateComaParameters(double sunDistance, out double diameter, out double tailLength)
    {
        // Both follow from the magnitude that the comet would have at one astronomical unit from the Earth.
        var r = sunDistance / AstroConstants.AU;
        var m = AbsoluteMagnitude + (2.5 * Slope * Math.Log10(r));
        diameter = Math.Pow(10, (m * ((-0.0033 * m) - 0.07)) + 3.25) * (1 - Math.Pow(10, -2 * r)) * (1 - Math.Pow(10, -r)) * 1e3 * AstroConstants.KAU;
        tailLength = Math.Pow(10, (m * ((-0.0075 * m) - 0.19)) + 2.1) * (1 - Math.Pow(10, -4 * r)) * (1 - Math.Pow(10, -2 * r)) * 1e6 * AstroConstants.KAU;
    }

    /// <summary>The same as drawn.</summary>
    /// <returns>By how much the coma was shrunk to fit into the view.</returns>
    public double GetComaParameters(double jd, INavigator navigator, IViewer? viewer, double sunDistance, out double diameter, out double tailLength)
    {
        EstimateComaParameters(sunDistance, out diameter, out tailLength);
        var position = GetPosition(jd, navigator);
        var share = Math.Min(1, MaxDiameter(position.Length) / diameter);
        (diameter, tailLength) = (diameter * share, tailLength * share);
        if (viewer == null)
            return 1;
        var limit = 0.1 * viewer.UniversalTan * Vector3D.Distance(viewer.Position, position);
        if (diameter < limit)
            return 1;
        var scale = limit / diameter;
        diameter = limit;
        return scale;
    }

    public bool MayTailBeVisible(double jd) => GetPosition(jd, Vector3D.Zero).Length < TailDistance;

    public double EstimatedTailSize(double jd, INavigator navigator, IViewer viewer)
    {
        if (!MayTailBeVisible(jd))
            return 0;
        GetComaParameters(jd, navigator, viewer, GetPosition(jd, Vector3D.Zero).Length, out var diameter, out var tailLength);
        return Math.Max(diameter, tailLength);
    }
}
