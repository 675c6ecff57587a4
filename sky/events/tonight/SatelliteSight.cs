using Ostrel.NoctovaPro.UI.Appearances;

namespace Ostrel.Sky.SkyCalculator;

/// <summary>Tells whether a pass can be seen, by the same rule as the list of passes.</summary>
internal sealed class SatelliteSight(Calculator calculator)
{
    private readonly SkyObject? _sun = calculator.GetSkyObject(CalendarEventObject.Sun);
    private (CalendarEventObject? Object, SatelliteAppearancesProvider? Passes) _last;

    /// <summary>False for what isn't a satellite that we know.</summary>
    public bool IsSeen(CalendarEventObject? satellite, Appearance pass)
    {
        if (satellite != _last.Object || _last.Passes == null)
            _last = (satellite, calculator.GetSkyObject(satellite) is Satellite its ? new(its, calculator.Navigator, _sun) : null);
        return _last.Passes?.IsVisible(pass, calculator.TimeZoneInfo ?? AstronomyTimeZoneInfo.Utc) == true;
    }
}
