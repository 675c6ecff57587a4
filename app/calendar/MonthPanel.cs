using Ostrel.NoctovaPro.Settings;
using Ostrel.Sky;
using TimeProvider = Ostrel.Sky.TimeProvider;

namespace Ostrel.NoctovaPro;

/// <summary>A panel with a month's page, and beside it what belongs to its days; in a narrow window below it.</summary>
/// <remarks>Lengths are in points.</remarks>
public abstract class MonthPanel : Panel, INavigationPanel
{
    private const float Widest = 640, LeastBlock = 200;

    private IUISettings? _settings;
    private ILocationProvider? _place;

    // From the template.
    /// <summary>The panel's own clock: the sky's never moves by it.</summary>
    public TimeProvider TimeProvider { get; set; } = null!;

    /// <summary>Title and month.</summary>
    public Control MonthSide { get; set; } = null!;
    public Control DaySide { get; set; } = null!;

    /// <summary>Stands between them in a wide window.</summary>
    public Control Edge { get; set; } = null!;
    public CalendarColumn Column { get; set; } = null!;

    public Control RootControl => this;
    public bool CanBeMinimized => true;
    public bool IsMinimized { get; set; }

    public void SetState(IPanelState state, Action ready)
    {
        if (CalendarGridSettingsProvider.Create(TimeProvider) is { } settings)
        {
            FollowPlace(settings.LocationProvider);
            (state as IViewState)?.Init(TimeProvider, settings.LocationProvider);
            Show(state, settings);
        }

        ready();
    }

    public override void OnLayout()
    {
        base.OnLayout();
        _settings ??= ServiceInitializer.Instance<IUISettings>();
        var (window, isNarrow, isLeft) = (Size(inPoints: true), Device.IsPortrait, _settings?.FLBPlace.Value == FLBPlace.Left);
        Edge.SetActive(!isNarrow);
        if (isNarrow)
        {
            var side = Side(window.X);

            // Its size is found before its place, which follows from it.
            var above = Column.BorderMax.Y;
            Column.Grid.Fit(window.X - (2 * side), window.Y - LeastBlock - above);
            var month = WholePixel(Math.Min(above + Column.Grid.DesignSize.Y, Math.Max(above, window.Y - LeastBlock)));
            (MonthSide.BorderMin, MonthSide.BorderMax) = (new(side, window.Y - month), new(side, 0));
            (DaySide.BorderMin, DaySide.BorderMax) = (new(side, 0), new(side, month));
            return;
        }

        var half = WholePixel(window.X / 2);
        var free = Side(half);
        var (left, right) = isLeft ? (MonthSide, DaySide) : (DaySide, MonthSide);
        (left.BorderMin, left.BorderMax) = (new(free, 0), new(window.X - half + free, Top(left)));
        (right.BorderMin, right.BorderMax) = (new(half + free, 0), new(free, Top(right)));
    }

    protected abstract void Show(IPanelState state, CalendarGridSettingsProvider settings);
    protected abstract void LocationChanged(Location location);
    protected override void UpdateAppearanceProgress(float animationState) { }

    protected override void OnDestroy()
    {
        FollowPlace(null);
        base.OnDestroy();
    }

    private static float Side(float room) => MathF.Floor(Math.Max(0, (room - Widest) / 2));

    // The month's side leaves room for the tabs that lead back itself.
    private float Top(Control side) => side == DaySide ? PanelParts.ContentTop : 0;

    private void FollowPlace(ILocationProvider? place)
    {
        if (place == _place)
            return;
        _place?.CurrentLocationChanged -= LocationChanged;
        _place = place;
        _place?.CurrentLocationChanged += LocationChanged;
    }
}
