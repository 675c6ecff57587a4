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
    public TimeProvider timeProvider { get; set; } = null!;

    /// <summary>Title and month.</summary>
    public Control monthSide { get; set; } = null!;
    public Control daySide { get; set; } = null!;

    /// <summary>Stands between them in a wide window.</summary>
    public Control edge { get; set; } = null!;
    public CalendarColumn column { get; set; } = null!;

    public Control RootControl => this;
    public bool CanBeMinimized => true;
    public bool IsMinimized { get; set; }

    public void SetState(IPanelState state, Action ready)
    {
        if (CalendarGridSettingsProvider.Create(timeProvider) is { } settings)
        {
            FollowPlace(settings.LocationProvider);
            (state as IViewState)?.Init(timeProvider, settings.LocationProvider);
            Show(state, settings);
        }

        ready();
    }

    public override void OnLayout()
    {
        base.OnLayout();
        _settings ??= ServiceInitializer.Instance<IUISettings>();
        var (window, isNarrow, isLeft) = (Size(inPoints: true), Device.IsPortrait, _settings?.FLBPlace.Value == FLBPlace.Left);
        edge.SetActive(!isNarrow);
        if (isNarrow)
        {
            var side = Side(window.X);

            // Its size is found before its place, which follows from it.
            var above = column.BorderMax.Y;
            column.grid.Fit(window.X - (2 * side), window.Y - LeastBlock - above);
            var month = WholePixel(Math.Min(above + column.grid.DesignSize.Y, Math.Max(above, window.Y - LeastBlock)));
            (monthSide.BorderMin, monthSide.BorderMax) = (new(side, window.Y - month), new(side, 0));
            (daySide.BorderMin, daySide.BorderMax) = (new(side, 0), new(side, month));
            return;
        }

        var half = WholePixel(window.X / 2);
        var free = Side(half);
        var (left, right) = isLeft ? (monthSide, daySide) : (daySide, monthSide);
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
    private float Top(Control side) => side == daySide ? PanelParts.ContentTop : 0;

    private void FollowPlace(ILocationProvider? place)
    {
        if (place == _place)
            return;
        _place?.CurrentLocationChanged -= LocationChanged;
        _place = place;
        _place?.CurrentLocationChanged += LocationChanged;
    }
}
