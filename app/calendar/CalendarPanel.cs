using Ostrel.Sky;
using Ostrel.Sky.Calendar;
using TimeProvider = Ostrel.Sky.TimeProvider;

namespace Ostrel.NoctovaPro;

/// <summary>The sky's year, month by month, and the chosen day beside it; in a narrow window below it.</summary>
public sealed partial class CalendarPanel : Panel, INavigationPanel
{
    private ILocationProvider? _place;

    // From the template.
    public SpriteText title { get; set; } = null!;

    /// <summary>The panel's own clock: the sky's never moves by it.</summary>
    public TimeProvider timeProvider { get; set; } = null!;
    public CalendarGridController gridController { get; set; } = null!;

    public Control RootControl => this;
    public bool CanBeMinimized => true;
    public bool IsMinimized { get; set; }

    public void SetState(IPanelState state, Action ready)
    {
        title.Text = Localization.Localize("CALENDAR");
        if (state is CalendarPanelState calendar && CalendarGridSettingsProvider.Create(timeProvider) is { } settings)
        {
            FollowPlace(settings.LocationProvider);
            calendar.Init(timeProvider, settings.LocationProvider);
            gridController.Init(settings, this, calendar);
        }

        ready();
    }

    // The Moon's pictures are there while the calendar is seen.
    public override void OnEnableImplOstrel()
    {
        base.OnEnableImplOstrel();
        ServiceInitializer.Instance<CalendarMoonPhoto>()?.LoadResources();
    }

    public override void OnDisableImplOstrel()
    {
        base.OnDisableImplOstrel();
        ServiceInitializer.Instance<CalendarMoonPhoto>()?.UnloadResources();
    }

    protected override void UpdateAppearanceProgress(float animationState) { }

    protected override void OnDestroy()
    {
        FollowPlace(null);
        base.OnDestroy();
    }

    private void FollowPlace(ILocationProvider? place)
    {
        if (place == _place)
            return;
        _place?.CurrentLocationChanged -= LocationChanged;
        _place = place;
        _place?.CurrentLocationChanged += LocationChanged;
    }

    private void LocationChanged(Location location)
    {
        ServiceInitializer.Instance<IDayInfoProvider>()?.Reset();
        gridController.Renew();
    }
}
