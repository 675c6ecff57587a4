using System.Collections;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>Makes a card of the screen for which "Share" was clicked, and brings it to the preview. One at a time: further clicks do nothing.</summary>
public sealed partial class ScreenSharing : Component
{
    private bool _isBusy;
    private bool _isTakenBack;

    private static NavigationManager? Navigation => ServiceInitializer.Instance<NavigationManager>();

    /// <param name="screen">The state on top of the navigation.</param>
    public void Share(IPanelState screen)
    {
        // A click that was taken back counts again where its card is still being made.
        _isTakenBack = false;
        if (_isBusy || Navigation is not { IsTransitInProgress: false } navigation || !IsOnTop(screen))
            return;
        if (ServiceInitializer.Instance<ICaptureScreenshotManager>() is not { } manager)
        {
            Log.Error("ICaptureScreenshotManager is not instantiated");
            return;
        }

        if (screen.IsMainScreen())
            ShareSky(manager, screen);
        else if (screen is EventVisibilityMapPanelState map && navigation.TopPanel is EventVisibilityMapPanel panel)
            ShareMap(manager, map, panel);
        else if (CardOf(screen) is { } card)
            Capture(manager, screen, card, null);
        else if (IsLinked(screen))
            using (var sharing = new SharingManager())
                sharing.ShareUrl(screen);
    }

    /// <summary>Takes back the click before its preview is there.</summary>
    public bool TryTakeBack()
    {
        if (!_isBusy || _isTakenBack)
            return false;
        _isTakenBack = true;
        return true;
    }

    /// <summary>There is a card for the screen. Of the news only the address is shared, if they have one.</summary>
    public static bool CanShare(IPanelState screen) => IsLinked(screen)
        ? SharingManager.Url(screen).Length > 0
        : screen.PanelType?.Name switch
        {
            null => HasCard<SharingSkyCurve>(),
            nameof(CalendarPanel) => HasCard<SharingCalendar>(),
            nameof(VisibleTonightView) => HasCard<SharingVisibleTonight>(),
            _ => true,
        };

    protected override void OnCreate() => ServiceInitializer.RegisterInstance(this);

    protected override void OnDestroy() => ServiceInitializer.UnregisterInstance(this);

    private static bool HasCard<T>() where T : BaseSharing => Resources.Load<Template>("Templates/Sharing/" + typeof(T).Name) != null;

    private static bool IsLinked(IPanelState screen) => screen is NewsFeedState or NewsInfoCardState;

    private static bool IsOnTop(IPanelState screen) => Navigation is { OpenedStack: [.., var top] } && top == screen;

    /// <summary>Of the pictures at the top of an event's card the map is turned up.</summary>
    private static bool IsMapShown => Navigation?.TopPanel is EventInfoCard { OpenMapButton: { IsRunning: true, Alpha: > 0 } };

    /// <summary>Begins the day whose evening is shown.</summary>
    private static SkyParams NightOf(VisibleTonightViewState tonight) =>
        Navigation?.TopPanel is VisibleTonightView view ? view.VisibleTonightController.StartOfDay : tonight.CurrentParams;

    /// <summary>As the list says it. Only that its filter can show more is of no use to others.</summary>
    private static string? WhyEmpty(VisibleTonightViewState tonight) =>
        tonight.WhyEmpty is { } key and not "TONIGHT_EMPTY" ? Localization.Localize(key) : null;

    /// <summary>The card keeps the tab that was chosen last, also over an object that doesn't have it.</summary>
    private static string FiguresTabOf(ObjectInfoCardState state) =>
        Navigation?.TopPanel is ObjectInfoCard card ? card.ShownFiguresTab : state.FiguresTabName;

    private static ISharingState? CardOf(IPanelState screen) => screen switch
    {
        CalendarPanelState it => new SharingCalendarState(it.CurrentParams, it.SelectedTab),
        VisibleTonightViewState it => new SharingVisibleTonightState(it.Events, it.Objects, NightOf(it), it.VisibleTonightParams) { WhyEmpty = WhyEmpty(it) },
        PassesViewState it => new SharingObjectInfoCardState(it.Object, it.CalculatedParam, "3", null, it.IsViewAllPasses),
        SpaceInfoCardState it => new SharingObjectInfoCardState(it.Object, it.CurrentParams, "1", "2", false),
        ObjectInfoCardState it => new SharingObjectInfoCardState(it.Object, it.CurrentParams, it.TabName, FiguresTabOf(it), false),
        EventInfoCardState it => new SharingEventInfoCardState(it.CalendarEvent, it.CurrentParams, it.TabName, IsMapShown ? "1" : "0", null),
        _ => null,
    };

    /// <summary>Whoever has gone elsewhere meanwhile wants no preview any more.</summary>
    private bool IsWanted(IPanelState screen) => !_isTakenBack && IsOnTop(screen) && Navigation is { IsTransitInProgress: false };

    /// <param name="restore">Comes once, when the preview is gone or none opens.</param>
    private void Capture(ICaptureScreenshotManager manager, IPanelState screen, ISharingState card, Action? restore)
    {
        _isBusy = true;
        Try(() => manager.Capture(card, (success, state, previewPath, sharingPath, sharingType, insets) =>
        {
            if (success && IsWanted(screen))
            {
                Try(() => new SharingManager { IsWanted = () => IsWanted(screen) }
                    .ScreenshotCaptured(state, previewPath, sharingPath, sharingType, insets, card is SharingSkyCurveState, End));
            }
            else
                End();
            if (!success && !_isTakenBack)
                ServiceInitializer.Instance<ISharingAlertController>()?.ShowNotSaved();
        }));

        // What fails sets the next one free, and is told.
        void Try(Action step)
        {
            try
            {
                step();
            }
            catch (Exception e)
            {
                Log.Error($"{screen.PanelType?.Name} can't be shared", e);
                End();
                ServiceInitializer.Instance<ISharingAlertController>()?.ShowNotSaved();
            }
        }

        void End()
        {
            if (!_isBusy)
                return;
            _isBusy = false;
            restore?.Invoke();
        }
    }

    private void ShareMap(ICaptureScreenshotManager manager, EventVisibilityMapPanelState screen, EventVisibilityMapPanel panel)
    {
        const float PatienceForTiles = 2;
        _isBusy = true;
        var isOpen = true;
        Run(SetFree());
        panel.MakeMapScreenshot(map =>
        {
            if (!isOpen || map == null || !IsWanted(screen))
            {
                map?.Return();
                _isBusy &= !isOpen;
                isOpen = false;
                return;
            }

            isOpen = false;

            // The picture shows what stands there now.
            panel.MapGestures = false;
            Capture(manager, screen, new SharingEventInfoCardState(screen.CalendarEvent, default, "0", "1", map), () =>
            {
                if (panel.IsAlive())
                    panel.MapGestures = true;
            });
        }, PatienceForTiles);

        // A map that is closed meanwhile never answers.
        IEnumerator SetFree()
        {
            yield return Wait.Seconds(2 * PatienceForTiles);
            _isBusy &= !isOpen;
            isOpen = false;
        }
    }
}
