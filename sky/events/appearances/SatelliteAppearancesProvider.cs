using Ostrel.Sky;
using static Ostrel.AstroConstants;

namespace Ostrel.NoctovaPro.UI.Appearances;

/// <summary>Passes in which the Sun still shines on the satellite when it is dark below.</summary>
public sealed class SatelliteAppearancesProvider(Satellite satellite, INavigator? navigator, SkyObject? sun) : AppearancesProvider(satellite, navigator, sun)
{
    private const double LitStep = 5 / SecondsPerDay;

    public override bool IsVisible(Appearance appearance, AstronomyTimeZoneInfo timeZone)
    {
        if (Sun == null || Navigator == null)
            return false;
        var (from, to) = (appearance.rise != 0 ? appearance.rise : appearance.max, appearance.set != 0 ? appearance.set : appearance.max);
        for (var jd = from; jd <= to; jd += LitStep)
            if (IsVisible(jd) && !satellite.CheckInEarthShadow(jd) && satellite.Contrast(Sun, jd, Navigator) > 0)
                return true;
        return false;
    }

    /// <summary>Its pass is a matter of minutes.</summary>
    public override double ComesIntoView(Appearance appearance) => appearance.rise;

    protected override List<Appearance> Search(int count, double fromJD, double toJD) =>
        Navigator is Navigator observer
            ? Satellite_Appearance.GetAppearances(satellite, observer, count, fromJD, toJD, CulminationFilter)
            : base.Search(count, fromJD, toJD);
}
