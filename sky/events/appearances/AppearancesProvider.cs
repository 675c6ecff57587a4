using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro.UI.Appearances;

/// <summary>Passes in which the object comes high enough while the sky is dark.</summary>
public class AppearancesProvider(SkyObject? skyObject, INavigator? navigator, SkyObject? sun) : IAppearancesProvider
{
    private const int MoonId = 31;

    /// <summary>By the start of the local day.</summary>
    private readonly Dictionary<double, Appearance> _sunAppearances = [];

    public SkyObject? SkyObject { get; } = skyObject;
    public INavigator? Navigator { get; } = navigator;
    public SkyObject? Sun { get; } = sun;

    /// <summary>Degrees that a pass must reach to be listed, and to be seen.</summary>
    /// <remarks>As for events and for what is up tonight: who reads there when Jupiter sets finds that pass on its card.</remarks>
    public virtual double CulminationFilter => SkyObject.ToCalendarEventObject() switch
    {
        { } one when one == CalendarEventObject.Moon => EventVisibility.LeastMoonAltitude,
        { } one when EventVisibility.IsBrightPlanet(one) => EventVisibility.LeastBrightAltitude,
        _ => SkyObjectCalculator.MinVisibleElevationDeg,
    };

    public virtual Appearance[] AllAppearances(int count, double fromJD, double toJD, AstronomyTimeZoneInfo timeZone)
    {
        if (Navigator == null || SkyObject == null)
            return [];
        // A day more, for the set of a pass that begins within the period.
        var (from, to) = SkyObject.TrustedPeriod(fromJD, toJD + 1);
        return from < to ? [.. Search(count, from, to).Where(it => (it.rise == 0 || it.rise < toJD) && (it.set == 0 || it.set > fromJD))] : [];
    }

    public virtual Appearance[] VisibleAppearances(int count, double fromJD, double toJD, AstronomyTimeZoneInfo timeZone) =>
        [.. AllAppearances(int.MaxValue, fromJD, toJD, timeZone).Where(it => IsVisible(it, timeZone)).Take(count)];

    public virtual bool IsVisible(Appearance appearance, AstronomyTimeZoneInfo timeZone)
    {
        if (SkyObject is { type: SkyObjectType.Planet, id: 0 or MoonId })
            return true;
        return IsVisibleInTheDark(appearance, timeZone);
    }

    public virtual double ComesIntoView(Appearance appearance) =>
        SkyObject is { type: SkyObjectType.Planet, id: 0 or MoonId } || SeenHours(appearance) is not [var first, ..] ? appearance.rise : first.Low;

    /// <summary>Whether it is high enough at a moment.</summary>
    public bool IsVisible(double jd) => Navigator != null && SkyObject != null && CalcElevation(jd) > CulminationFilter;
    public double CalcElevation(double jd) => Navigator == null ? 0 : SkyObject?.GetCorrectedAltitude(jd, Navigator) ?? 0;

    /// <summary>The rule for one local day.</summary>
    /// <param name="appearance">The pass.</param>
    /// <param name="sunAppearance">Between its rise and its set it is too bright.</param>
    /// <param name="startOfDay">Local midnight.</param>
    /// <param name="endOfDay">The next one.</param>
    public bool IsVisible(Appearance appearance, Appearance sunAppearance, double startOfDay, double endOfDay)
    {
        double Clamp(double jd) => Math.Clamp(jd, startOfDay, endOfDay);
        var culmination = Clamp(appearance.max);
        var (sunrise, sunset) = (sunAppearance.rise, sunAppearance.set);
        if (sunrise == 0 && sunset == 0)
            return !(Sun != null && Navigator != null && Sun.GetCorrectedAltitude(startOfDay, Navigator) > 0) && IsVisible(culmination);
        var isUpBeforeSunrise = sunrise != 0 && Clamp(appearance.rise) < sunrise;
        // Without a set it is up to the end.
        var isUpAfterSunset = sunset != 0 && (appearance.set == 0 ? endOfDay : Clamp(appearance.set)) > sunset;
        return (isUpBeforeSunrise, isUpAfterSunset) switch
        {
            (true, true) when culmination <= sunrise || culmination >= sunset => IsVisible(culmination),
            (true, true) => IsVisible(sunrise) || IsVisible(sunset),
            (true, false) => IsVisible(Math.Min(culmination, sunrise)),
            (false, true) => IsVisible(Math.Max(culmination, sunset)),
            _ => false,
        };
    }

    /// <summary>One of the local days that the pass touches is enough.</summary>
    protected bool IsVisibleInTheDark(Appearance appearance, AstronomyTimeZoneInfo timeZone)
    {
        if (Sun == null || Navigator == null)
            return false;
        if (SkyObject.BrightestSun() < 0)
            return SeenHours(appearance).Count > 0;
        var known = appearance.max != 0 ? appearance.max : appearance.set;
        var (begin, end) = (appearance.rise != 0 ? appearance.rise : known, appearance.set != 0 ? appearance.set : Math.Max(known, appearance.rise));
        var (first, last) = SkyObject is Meteor shower && shower.Nights(known, timeZone) is var nights
            ? (nights.Low, nights.High) : (double.MinValue, double.MaxValue);
        for (var day = TimeUtils.StartOfDay(begin, timeZone); day <= end;)
        {
            var next = TimeUtils.StartOfNextDay(day, timeZone);
            if (!_sunAppearances.TryGetValue(day, out var bright))
                _sunAppearances.Add(day, bright = BrightHours(day, timeZone));
            if (day < last && next > first && IsVisible(appearance, bright, Math.Max(day, first), Math.Min(next, last)))
                return true;
            day = next;
        }
        return false;
    }

    /// <summary>The parts of a pass in which it gets high enough while the sky is dark enough for it.</summary>
    private List<DoubleRange> SeenHours(Appearance pass)
    {
        const double HalfDay = 0.5;
        var highest = pass.max != 0 ? pass.max : pass.set != 0 ? pass.set : pass.rise;
        var hours = DoubleRange.CreateFromBounds(pass.rise != 0 ? pass.rise : highest - HalfDay, pass.set != 0 ? pass.set : highest + HalfDay);
        return Sun == null || Navigator == null ? [] : SkyObject.DarkHours(hours, Sun, Navigator)
            .FindAll(dark => IsVisible(Math.Clamp(highest, dark.Low, dark.High)));
    }

    /// <summary>From when to when nothing but Sun and Moon is seen on a local day.</summary>
    protected virtual Appearance BrightHours(double startOfDay, AstronomyTimeZoneInfo timeZone) =>
        SkyObjectCalculator.GetTodayAppearance(Sun!, startOfDay, Navigator!, timeZone);

    protected virtual List<Appearance> Search(int count, double fromJD, double toJD) =>
        SkyObjectCalculator.GetAppearances(SkyObject!, Navigator!, count, fromJD, toJD, CulminationFilter);
}
