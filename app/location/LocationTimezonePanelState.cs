namespace Ostrel.NoctovaPro.UI.Controls.LocationPanel;

/// <summary>The choice of a time zone, open.</summary>
/// <param name="timeZone">The one in use, to which the list is scrolled.</param>
public sealed class LocationTimezonePanelState(TimezoneChangedHandler timezoneChanged, string? timeZone, NavigationSource source)
    : BasePanelState<LocationTimezonePanel>(source)
{
    public TimezoneChangedHandler TimezoneChanged { get; } = timezoneChanged;
    public string? TimeZone { get; } = timeZone;
}
