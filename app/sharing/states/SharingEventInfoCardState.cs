using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro;

/// <summary>An event, as its info card or its map shows it.</summary>
/// <param name="tabName">Of the info card: "0" about, "1" figures.</param>
/// <param name="infoImageName">"1" for the map in place of the event's picture.</param>
/// <param name="mapTexture">The map as it stands on the screen; it belongs to the state from now on.</param>
public sealed class SharingEventInfoCardState(CalendarEvent calendarEvent, SkyParams param, string tabName, string? infoImageName, RenderTarget? mapTexture)
    : BaseSharingState<SharingEventInfoCard>(param, TypeOf(tabName, infoImageName))
{
    public CalendarEvent CalendarEvent { get; } = calendarEvent;
    public string TabName { get; } = tabName;
    public RenderTarget? MapTexture { get; private set; } = mapTexture;

    public override void Free()
    {
        MapTexture?.Return();
        MapTexture = null;
    }

    private static SharingTypes TypeOf(string tabName, string? infoImageName) => tabName switch
    {
        "0" => infoImageName == "1" ? SharingTypes.EventMap : SharingTypes.EventInfo,
        "1" => SharingTypes.EventFigures,
        _ => SharingTypes.None,
    };
}
