/*
 * Fills a title and four lines with a place's zone, coordinates and elevation, and fits its own
 * design height to them. OnCreate writes the fixed labels, SetInfo the values, again for each new
 * place. A place of the default kind hides the lines and shrinks the control; LocationPickControl
 * reads the height right after SetInfo to set its border.
 */
using Ostrel.NoctovaPro.Formatters;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro.UI.Controls.LocationPanel;

/// <summary>Everything about a place on a few lines. Before one is chosen there is only the title, which says so.</summary>
public sealed class LocationInfo : Control
{
    private float? _fullHeight;

    public SpriteText? Title { get; set; }
    public LocationInfoLine? TimeZone { get; set; }
    public LocationInfoLine? Latitude { get; set; }
    public LocationInfoLine? Longitude { get; set; }
    public LocationInfoLine? Elevation { get; set; }

    /// <summary>Points that it needs without its lines.</summary>
    public float ShortHeight { get; set; }

    public void SetInfo(Location? location, bool isImperial)
    {
        if (location == null)
            return;
        var isChosen = location.Kind != Location.Type.Default;
        foreach (var line in (ReadOnlySpan<LocationInfoLine?>)[TimeZone, Latitude, Longitude, Elevation])
            line?.SetActive(isChosen);
        // Taken once, before the height is first changed: read later, it could be ShortHeight, and
        // the lines would not get their room back.
        _fullHeight ??= DesignSize.Y;
        DesignSize = DesignSize with { Y = isChosen ? _fullHeight.Value : ShortHeight };
        if (!isChosen)
            return;

        // A device fix wins over any name. Typed coordinates are saved with a null name and so get
        // the manual title.
        Title?.Text = location.Kind == Location.Type.GPS ? Localization.Localize("LOCATION_DEVICE")
            : string.IsNullOrEmpty(location.Name) ? Localization.Localize("LOCATION_MANUAL") : location.Name;
        TimeZone?.SetRight(ZoneName(location));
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

    /// <summary>
    /// Prefers the zone stored with the place, else looks it up by coordinates. An id like
    /// America/New_York is shown as America/New York; no name gives a logged error and an empty
    /// text.
    /// </summary>
    private static string ZoneName(Location location)
    {
        var name = string.IsNullOrEmpty(location.TimeZone)
            ? LocationProvider.CoordinateZoneId(location)
            : LocationTimezoneList.FormatFullName(location.TimeZone);
        if (string.IsNullOrEmpty(name))
            Log.Error("LocationInfo: timeZone is null!");
        return name?.Replace('_', ' ') ?? "";
    }
}
