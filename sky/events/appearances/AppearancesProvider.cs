using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro.UI.Appearances;

/// <summary>Passes in which the object comes high enough while the sky is dark.</summary>
public class AppearancesProvider(SkyObject? skyObject, INavigator? navigator, SkyObject? sun) : IAppearancesProvider
{
    public SkyObject? SkyObject { get; } = skyObject;
    public INavigator? Navigator { get; } = navigator;
    public SkyObject? Sun { get; } = sun;

    /// <summary>Degrees that a pass must reach to be listed, and to be seen.</summary>
    /// <remarks>As for events and for what is up tonight: who reads there when Jupiter sets finds that pass on its card.</remarks>
    public virtual double CulminationFilter => SkyObject.LeastAltitude();

    public virtual Appearance[] AllAppearances(int count, double fromJd, double toJd, AstronomyTimeZoneInfo timeZone)
    {
        if (Navigator == null || SkyObject == null)
            return [];
        // A day more, for the set of a pass that begins within the period.
        var (from, to) = SkyObject.TrustedPeriod(fromJd, toJd + 1);
        return from < to ? [.. Search(count, from, to).Where(it => (it.Rise == 0 || it.Rise < toJd) && (it.Set == 0 || it.Set > fromJd)
            && SkyObject.PlaceKnown(Math.Clamp(it.Max, from, to)) == Known.Well)] : [];
    }

    public virtual Appearance[] VisibleAppearances(int count, double fromJd, double toJd, AstronomyTimeZoneInfo timeZone) =>
        [.. AllAppearances(int.MaxValue, fromJd, toJd, timeZone).Where(it => IsVisible(it, timeZone)).Select(AsSeen)
            .Where(it => it.Set == 0 || it.Set > fromJd).Take(count)];

    public virtual bool IsVisible(Appearance appearance, AstronomyTimeZoneInfo timeZone)
    {
        if (SkyObject.IsSunOrMoon())
            return true;
        if (SkyObject is not Meteor shower)
            return SeenHours(appearance).Count > 0;
        return !shower.IsByDay && SeenHours(appearance).Exists(hours => shower.Nights(hours.Low, timeZone).Intersect(hours, out _));
    }

    public virtual double ComesIntoView(Appearance appearance) =>
        SkyObject.IsSunOrMoon() || SeenHours(appearance) is not [var first, ..] ? appearance.Rise : first.Low;

    /// <summary>Whether it is high enough at a moment.</summary>
    public bool IsVisible(double jd) => Navigator != null && SkyObject != null && CalcElevation(jd) > CulminationFilter;
    public double CalcElevation(double jd) => Navigator == null ? 0 : SkyObject?.GetCorrectedAltitude(jd, Navigator) ?? 0;

    /// <summary>The parts of a pass in which it gets high enough while the sky is dark enough for it.</summary>
    private List<DoubleRange> SeenHours(Appearance pass)
    {
        const double HalfDay = 0.5;
        var highest = pass.Max != 0 ? pass.Max : pass.Set != 0 ? pass.Set : pass.Rise;
        var span = DoubleRange.CreateFromBounds(pass.Rise != 0 ? pass.Rise : highest - HalfDay, pass.Set != 0 ? pass.Set : highest + HalfDay);
        return Sun == null || Navigator == null || SkyObject == null ? [] : [.. SkyObject.SeenHours(span, Sun, Navigator)];
    }

    /// <summary>What is told of a visible pass.</summary>
    protected virtual Appearance AsSeen(Appearance pass) => pass;

    protected virtual List<Appearance> Search(int count, double fromJd, double toJd) =>
        SkyObjectCalculator.GetAppearances(SkyObject!, Navigator!, count, fromJd, toJd, CulminationFilter);
}
