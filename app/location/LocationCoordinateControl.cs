using Ostrel.NoctovaPro.Settings;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro.UI.Controls.LocationPanel;

/// <summary>The coordinates, the time zone and the button that takes them.</summary>
public sealed class LocationCoordinateControl : Control
{
    private const string Common = "common";

    private ILocationProvider? _locationProvider;
    private IUnitSettings? _unitSettings;
    private LocationCoordinatePanelState? _state;
    private string _shownZone = "";
    private long _shownMinute;
    private bool _init;
    private bool _isNew;

    public event LocationChangedHandler? LocationChanged;
    public event Action? TimeZoneClick;

    public CoordinateControl Coordinates { get; set; } = null!;
    public LocationCoordinateTimeZone TimeZone { get; set; } = null!;
    public ButtonDisabled? SaveButton { get; set; }

    /// <summary>Tells why the button is off.</summary>
    public SpriteText? SaveText { get; set; }

    public void SetState(LocationCoordinatePanelState state)
    {
        Init();
        _state = state;
        var place = state.TempLocation ?? _locationProvider?.CurrentLocation ?? new Location();
        var isImperial = _unitSettings?.IsImperial.Value == true;

        // What is shown now isn't the user's.
        _isNew = true;
        Coordinates.SetState(place, isImperial ? FormatUtils.M2FT : 1,
            Localization.Localize(isImperial ? "COMMON_DISTANCE_FOOT_SHORT" : "COMMON_DISTANCE_METER_SHORT", Common), state.Mode);
        if (state.Typed is { } typed)
            Coordinates.Typed = typed;
        _isNew = false;
        SetStateTimeZone();
    }

    /// <summary>The one that is shown.</summary>
    public string GetTimeZone() => _shownZone;

    private static long Minute => WallClock.Utc.Ticks / TimeSpan.TicksPerMinute;

    /// <summary>That of the coordinates. A city knows its own better than the map does near a border.</summary>
    private string GeoTimeZone
    {
        get
        {
            var typed = Coordinates.GetLocation();
            return _locationProvider?.CurrentLocation is { Id: >= 0, TimeZone: { Length: > 0 } own } city
                && (typed.Latitude, typed.Longitude) == (city.Latitude, city.Longitude) ? own : LocationProvider.CoordinateZoneId(typed);
        }
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (_shownZone.Length > 0 && _shownMinute != Minute)
            ShowClock();
    }

    private void Init()
    {
        if (_init)
            return;
        _init = true;
        (_locationProvider, _unitSettings) = (ServiceInitializer.Instance<ISkyCore>()?.LocationProvider, ServiceInitializer.Instance<IUnitSettings>());
        SaveButton?.SetTitle(Localization.Localize("LOCATION_BUTTON_DONE"));
        SaveButton?.OnButtonClick = _ => SaveLocation();
        Coordinates.TextChanged = OnTextChanged;
        Coordinates.Finished = () =>
        {
            if (SaveButton is { Enabled: true })
                SaveLocation();
        };
        Coordinates.ModeChanged = mode => _state?.Mode = mode;
        TimeZone.SwitcherClick += OnSwitcherClick;
        TimeZone.TimeZoneClick += () =>
        {
            _state?.Typed = Coordinates.Typed;
            TimeZoneClick?.Invoke();
        };
    }

    private void OnTextChanged(bool valid)
    {
        SaveText?.SetActive(!valid);
        if (Coordinates.Problem is var (line, what))
            SaveText?.Text = Localization.Localize(what == CoordinateProblem.Parts ? "LOCATION_ERROR_PARTS"
                : $"LOCATION_ERROR_{line}_{what}".ToUpperInvariant());
        SaveButton?.Enabled = valid;
        if (_state == null || _isNew)
            return;
        _state.HasError = !valid;
        _state.TempLocation = Coordinates.GetLocation();
        if (valid && TimeZone.IsAuto)
            SetTimeZone(GeoTimeZone);
    }

    /// <summary>A zone chosen by hand stays, also that of the place in force; one that the coordinates give anyway counts as found.</summary>
    private void SetStateTimeZone()
    {
        var (geo, current) = (GeoTimeZone, _locationProvider?.CurrentLocation);

        // The place in force has its say at the first look only: who comes back from the time zones has typed another one meanwhile.
        var own = _state!.CustomTimeZone is not { } custom
            ? current is { Kind: not Location.Type.Default, TimeZone: { Length: > 0 } zone } ? zone : geo
            : _state.IsAutoTimeZone ? geo : custom;
        (_state.IsAutoTimeZone, _state.CustomTimeZone) = (own == geo, own);
        TimeZone.SetSwitcher(own == geo);

        // The same zone has another time than at the last visit.
        _shownZone = "";
        SetTimeZone(own);
    }

    private void SetTimeZone(string timeZoneId)
    {
        if (_shownZone == timeZoneId)
            return;
        _shownZone = timeZoneId;
        ShowClock();
    }

    private void ShowClock()
    {
        _shownMinute = Minute;
        var now = new AstroDate(TimeUtils.GetNowJD(), AstronomyTimeZoneInfo.FindSystemTimeZoneById(_shownZone));
        TimeZone.SetState(LocationTimezoneList.FormatTimezoneName(_shownZone),
            AstroDateFormatter.FormatDate(now, DateTimeFormatterStyle.Medium), AstroDateFormatter.FormatTime(now, DateTimeFormatterStyle.Short));
    }

    private void OnSwitcherClick(bool enable)
    {
        var geo = GeoTimeZone;
        (_state!.IsAutoTimeZone, _state.CustomTimeZone) = (enable, enable ? _state.CustomTimeZone : geo);
        SetTimeZone(geo);
    }

    /// <summary>The place with the zone that is shown.</summary>
    private void SaveLocation()
    {
        var typed = Coordinates.GetLocation();
        if (TimeZone.IsAuto)
            SetTimeZone(GeoTimeZone);
        LocationChanged?.Invoke(new(-1, null, null, _shownZone, null, typed.Latitude, typed.Longitude, typed.Altitude));
    }
}
