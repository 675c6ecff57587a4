using Ostrel.Sky;

namespace Ostrel.NoctovaPro.UI.Appearances;

/// <summary>Passes in which the Sun still shines on the satellite when it is dark below.</summary>
public sealed class SatelliteAppearancesProvider(Satellite satellite, INavigator? navigator, SkyObject? sun) : AppearancesProvider(satellite, navigator, sun)
{
    private const double LitStep = 5 / 86400.0;

    public override bool IsVisible(Appearance appearance, AstronomyTimeZoneInfo timeZone) =>
        IsLitWhileHigh(appearance) && IsVisibleInTheDark(appearance, timeZone);

    /// <summary>Its pass is a matter of minutes.</summary>
    public override double ComesIntoView(Appearance appearance) => appearance.rise;

    /// <summary>Civil twilight is too bright for satellites as well.</summary>
    protected override Appearance BrightHours(double startOfDay, AstronomyTimeZoneInfo timeZone)
    {
        var day = base.BrightHours(startOfDay, timeZone);
        var dawn = SunlightPhaseCalculator.GetTodaySunlightPhasesInfo(Sun!, startOfDay, Navigator!, SunlightPhase.CivilTwilightMorning).StartDate;
        var dusk = SunlightPhaseCalculator.GetTodaySunlightPhasesInfo(Sun!, startOfDay, Navigator!, SunlightPhase.CivilTwilightEvening).EndDate;
        return new(dawn > 0 ? dawn : day.rise, dusk > 0 ? dusk : day.set, day.max);
    }

    protected override List<Appearance> Search(int count, double fromJD, double toJD) =>
        Navigator is Navigator observer
            ? Satellite_Appearance.GetAppearances(satellite, observer, count, fromJD, toJD, CulminationFilter)
            : base.Search(count, fromJD, toJD);

    private bool IsLitWhileHigh(Appearance appearance)
    {
        var (from, to) = (appearance.rise != 0 ? appearance.rise : appearance.max, appearance.set != 0 ? appearance.set : appearance.max);
        for (var jd = from; jd <= to; jd += LitStep)
            if (IsVisible(jd) && !satellite.CheckInEarthShadow(jd))
                return true;
        return false;
    }
}
