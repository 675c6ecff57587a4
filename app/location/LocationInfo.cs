using Ostrel.NoctovaPro.Formatters;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro.UI.Controls.LocationPanel;

/// <summary>Everything about a place on a few lines.</summary>
public sealed class LocationInfo : Control
{
    private const string Unknown = "-";

    public SpriteText? Title { get; set; }
    public LocationInfoLine? TimeZone { get; set; }
    public LocationInfoLine? Latitude { get; set; }
    public LocationInfoLine? Longitude { get; set; }
    public LocationInfoLine? Elevation { get; set; }

    public void SetInfo(Location? location, bool isImperial)
    {
        if (location == null)
            return;
        if (location.type == Location.Type.Default)
        {
            foreach (var line in (ReadOnlySpan<LocationInfoLine?>)[TimeZone, Latitude, Longitude, Elevation])
                line?.SetRight(Unknown);
            return;
        }

        Title?.Text = location.type == Location.Type.GPS ? Localization.Localize("LOCATION_DEVICE")
            : string.IsNullOrEmpty(location.Name) ? Localization.Localize("LOCATION_MANUAL") : location.Name;
        TimeZone?.SetRight(ZoneName(location).Replace('_', ' '));
        Latitude?.SetRight(PlaceText.Latitude(location.Latitude));
        Longitude?.SetRight(PlaceText.Longitude(location.Longitude));
        Elevation?.SetRight(UnitFormatter.FormatDistance_M_FT(location.Altitude, isImperial));
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        Title?.Text = Localization.Localize("LOCATION_TITLE_NOT_SET");
        TimeZone?.SetLeft(Localization.Localize("LOCATION_TIMEZONE"));
        Latitude?.SetLeft(Localization.Localize("LOCATION_LATITUDE"));
        Longitude?.SetLeft(Localization.Localize("LOCATION_LONGITUDE"));
        Elevation?.SetLeft(Localization.Localize("LOCATION_ELEVATION"));
    }

    private static string ZoneName(Location location)
    {
        var name = string.IsNullOrEmpty(location.TimeZone)
            ? LocationProvider.CoordinateZoneId(location)
            : LocationTimezoneList.FormatFullName(location.TimeZone);
        if (!string.IsNullOrEmpty(name))
            return name;
        Log.Error("LocationInfo: timeZone is null!");
        return Unknown;
    }
}
