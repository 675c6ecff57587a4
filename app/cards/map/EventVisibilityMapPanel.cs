/*
 * Prepares the map of an event under a cover and uncovers it when the navigation has come to rest.
 * SetState leads to Init, which sets up header, map, overlay and legend but leaves the map
 * inactive. OpenFinished then calls ShowMap, and OnUpdate fades the cover. BackFinished clears the
 * overlay and the legend if this panel was the one left. The map control is made by the first Init
 * and used again by later ones, so Init has to set afresh what belongs to an event.
 */
using Ostrel.Interface.Map;
using Ostrel.Service;
using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro;

/// <summary>Shows on a map where on Earth an eclipse or occultation can be seen.</summary>
public sealed class EventVisibilityMapPanel : Panel, INavigationPanel
{
    public const string DefaultMapVersion = "1";

    /// <summary>
    /// Unlike {z}, {x} and {y}, which stay in the path for the map control to fill in, this mark is
    /// replaced here.
    /// </summary>
    private const string VersionMark = "%{MAP_VERSION}";
    private const string TilePath = "map-tiles/v" + VersionMark + "/{z}/{x}/{y}.png";
    private const string FirstTile = "map-tiles/v" + VersionMark + "/1/0/0.png";
    private const float CoverSeconds = 0.5f;

    private readonly AnimatedFloat _coverAlpha = new();
    private MapControl? _mapControl;
    private ILocationProvider? _place;

    // Set in the template.
    public EventVisibilityMapHeader Header { get; set; } = null!;
    public Template MapControlTemplate { get; set; } = null!;

    /// <summary>Behind all else.</summary>
    public Control MapPlace { get; set; } = null!;

    /// <summary>Lies over the map while it comes up.</summary>
    public Control Cover { get; set; } = null!;
    public EventVisibilityMapLegend Legend { get; set; } = null!;

    public Control RootControl => this;
    public bool CanBeMinimized => false;
    public bool IsMinimized { get; set; }

    /// <summary>Whether the map takes drags and the wheel.</summary>
    public bool MapGestures
    {
        // Before the first Init there is no map control: reading gives false and setting has no
        // effect.
        get => _mapControl?.MouseControl ?? false;
        set => _mapControl?.MouseControl = value;
    }

    public void SetState(IPanelState panelState, Action? completion)
    {
        // A state of another kind changes nothing, but completion is called all the same, so the
        // caller can go on.
        if (panelState is EventVisibilityMapPanelState state)
            Init(state.CalendarEvent);
        completion?.Invoke();
    }

    /// <param name="completion">Gets the picture and returns it; null when there is none.</param>
    /// <param name="waitForLoadingTimeLimit">Seconds; 0 takes the map as it stands.</param>
    public void MakeMapScreenshot(Action<RenderTarget?>? completion, float waitForLoadingTimeLimit)
    {
        if (completion == null)
            return;
        // Without a map this also goes to Capture, which answers with null.
        if (_mapControl == null || waitForLoadingTimeLimit <= 0)
            Capture(true);
        else
            _mapControl.WaitForLoading(Capture, waitForLoadingTimeLimit);

        void Capture(bool isLoaded)
        {
            // After a wait the panel may be gone or hidden, so this is checked now and not when
            // the picture was asked for.
            if (!isLoaded || !this.IsAlive() || !SceneObject.ActiveInHierarchy || _mapControl == null)
            {
                completion(null);
                return;
            }
            var camera = new SceneObject("MapCapture", SceneObject).Add<ControlCapture>();
            // The capture object is destroyed only after completion has returned, so the picture
            // is handled while its source still exists.
            completion(camera.CaptureIsolated(_mapControl, true, 1, true));
            camera.SceneObject.Destroy();
        }
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        // Kept in a field so that OnDestroy unsubscribes from the same provider. Without the core
        // it is null and no place is marked.
        _place = ServiceInitializer.Instance<ISkyCore>()?.LocationProvider;
        _place?.CurrentLocationChanged += MarkPlace;
        if (ServiceInitializer.Instance<NavigationManager>() is not { } navigation)
            return;
        navigation.OpenFinished += OnOpened;
        navigation.BackFinished += OnClosed;
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        _place?.CurrentLocationChanged -= MarkPlace;
        if (ServiceInitializer.Instance<NavigationManager>() is not { } navigation)
            return;
        navigation.OpenFinished -= OnOpened;
        navigation.BackFinished -= OnClosed;
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (!_coverAlpha.Processing)
            return;
        // The last step sets the final alpha before the cover is put away.
        Cover.Alpha = _coverAlpha.Update(Clock.Delta);
        if (!_coverAlpha.Processing)
            Cover.SetActive(false);
    }

    protected override void UpdateAppearanceProgress(float animationState) { }

    private void Init(CalendarEvent calendarEvent)
    {
        UIUtils.ChangeStyleRecursively(SceneObject, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
        Header.Init(ServiceInitializer.Instance<ISkyCore>() == null ? null : new EventInfoProvider(calendarEvent));
        _mapControl ??= MapControlTemplate.Create(MapPlace.SceneObject).Get<MapControl>()!;
        UIUtils.ChangeStyleRecursively(_mapControl.SceneObject, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);

        _mapControl.CustomProviderURL = Network.ShippedFiles.Address + TilePath.Replace(VersionMark, MapVersion());
        _mapControl.EmptyColor = Styles.Instance.ColorByKey("BackgroundColor");
        // Has to come before SetLocationAndZoom below, which reads the centre of this overlay.
        _mapControl.SetSvgOverlay(EventVisibilityMapDownloader.GetCachedSvg(calendarEvent), !calendarEvent.Type.IsLunarEclipse());
        // The event only tells of changes, so the place known by now is marked by hand.
        MarkPlace(_place?.CurrentLocation);
        Legend.SetEventType(calendarEvent.Type);
        // The centre is a share of the map's width: 0.5 gives longitude 0 and 0.75 gives 90.
        // Without one the map starts at 0.
        _mapControl.SetLocationAndZoom(new(_mapControl.SvgOverlayVisualCenterX is { } center ? (center * 360) - 180 : 0, 0), MapView.LeastZoom);
        _mapControl.SceneObject.Active = false;
        // A fade left from an earlier opening would otherwise go on in OnUpdate and lower the
        // alpha set next.
        _coverAlpha.StopAnimation();
        Cover.Alpha = 1;
        Cover.SetActive(true);
    }

    /// <summary>
    /// Longitude comes first, as x. A null place takes the mark away.
    /// </summary>
    private void MarkPlace(Location? place) => _mapControl?.MarkedPlace = place == null ? null : new((float)place.Longitude, (float)place.Latitude);

    /// <summary>Its tiles would disturb the panel on its way.</summary>
    private void ShowMap()
    {
        _mapControl?.SetActive(true);
        _coverAlpha.StartAnimation(0, 1, Curve.NonLinear, CoverSeconds);
    }

    /// <summary>The wanted one, unless its tiles aren't there: then the map would be empty.</summary>
    private static string MapVersion()
    {
        var version = RemoteConfig.Instance?.GetValue<string>("earth_map_version");
        // A wanted version "2" is taken only if map-tiles/v2/1/0/0.png can be found. No config, an
        // empty value or a missing tile gives the default.
        return !string.IsNullOrEmpty(version) && Folders.Locate(FirstTile.Replace(VersionMark, version)) != null ? version : DefaultMapVersion;
    }

    private void OnOpened(NavigationManager sender, INavigationPanel? oldPanel, IPanelState oldState, INavigationPanel? newPanel, IPanelState newState)
    {
        // The manager reports the opening of other panels too.
        if (newPanel == this)
            ShowMap();
    }

    private void OnClosed(NavigationManager sender, INavigationPanel? oldPanel, IPanelState oldState, INavigationPanel? newPanel, IPanelState newState)
    {
        // What a reminder or a link has opened over it is gone.
        if (newPanel == this)
            ShowMap();
        if (oldPanel != this)
            return;
        // The map control stays for the next Init; the overlay and the rows go, and null also
        // hides the legend.
        _mapControl?.SetSvgOverlay(null, false);
        Legend.SetEventType(null);
    }
}
