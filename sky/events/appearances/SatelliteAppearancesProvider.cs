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
        var (from, to) = Ends(appearance);
        for (var jd = from; jd <= to; jd += LitStep)
            if (IsVisible(jd) && !satellite.CheckInEarthShadow(jd) && satellite.Contrast(Sun, jd, Navigator) > 0)
                return true;
        return false;
    }

    /// <summary>Its pass is a matter of minutes.</summary>
    public override double ComesIntoView(Appearance appearance) => appearance.Rise;

    /// <summary>Nobody sees it in the Earth's shadow: there a pass ends, or it begins where the satellite comes out.</summary>
    protected override Appearance AsSeen(Appearance pass)
    {
        var (from, to) = Ends(pass);
        return satellite.Lit(from, to) is { } lit
            ? new(pass.Rise != 0 ? lit.Low : 0, pass.Set != 0 ? lit.High : 0, satellite.HighestLit(lit.Low, lit.High, pass.Max, Navigator!)) : pass;
    }

    private static (double From, double To) Ends(Appearance pass) => (pass.Rise != 0 ? pass.Rise : pass.Max, pass.Set != 0 ? pass.Set : pass.Max);

    protected override List<Appearance> Search(int count, double fromJd, double toJd) =>
        Navigator is Navigator observer
            ? Satellite_Appearance.GetAppearances(satellite, observer, count, fromJd, toJd, CulminationFilter)
            : base.Search(count, fromJd, toJd);
}
