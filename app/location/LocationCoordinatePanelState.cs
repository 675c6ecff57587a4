namespace Ostrel.NoctovaPro.UI.Controls.LocationPanel;

/// <summary>The entry of coordinates, open, with what was typed so far.</summary>
public sealed class LocationCoordinatePanelState(LocationChangedHandler locationChanged, NavigationSource source)
    : BasePanelState<LocationCoordinatePanel>(source)
{
    public LocationChangedHandler LocationChanged { get; } = locationChanged;

    /// <summary>None before the first change.</summary>
    public Location? TempLocation { get; set; }
    public bool HasError { get; set; }

    /// <summary>The fields as they were left, be they a place or not.</summary>
    public (string[] Texts, int Latitude, int Longitude)? Typed { get; set; }

    /// <summary>The zone follows the coordinates.</summary>
    public bool IsAutoTimeZone { get; set; } = true;

    /// <summary>The chosen tab.</summary>
    public string? Mode { get; set; }

    /// <summary>Holds unless the zone follows. None before the first look.</summary>
    public string? CustomTimeZone { get; set; }

    public override bool IsSilent => true;
    protected override string Icon => "locate";
}
