using System.Numerics;
using Ostrel.NoctovaPro.Core;
using Ostrel.Orvid;
using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro;

// Ways to the other screens, and the round button that follows them there.
public sealed partial class MainScreenControlsRoot
{
    // By name: some of the screens come later.
    private static readonly Dictionary<string, FLBState> _faces = new()
    {
        ["SearchPanel"] = FLBState.Keyboard,
        ["CalendarPanel"] = FLBState.Share,
        ["VisibleTonightView"] = FLBState.Share,
        ["PassesView"] = FLBState.Share,
        ["NewsFeedPanel"] = FLBState.Share,
        ["NewsInfoCard"] = FLBState.Share,
        ["SpaceInfoCard"] = FLBState.Share,
        ["EventVisibilityMapPanel"] = FLBState.Share,
        ["ObjectInfoCard"] = FLBState.ViewInSky,
        ["EventInfoCard"] = FLBState.ViewInSky,
        ["CalibrationPanel"] = FLBState.Sky,
        ["NotificationsPanel"] = FLBState.Sky,
        ["TutorialsPanel"] = FLBState.Sky,
        ["InstructionsPanel"] = FLBState.Sky,
        ["LocationPickPanel"] = FLBState.Sky,
        ["FavoritesView"] = FLBState.Sky,
    };

    // The last screen above the sky is on its way out, and what was asked for meanwhile.
    private bool _isComingBack;
    private Func<(SkyParams, bool), IPanelState>? _wanted;
    private bool _wasPressed;
    private Button? _pressed;

    /// <summary>Makes a picture of a screen and offers it to others. Without it no screen has that face.</summary>
    public Action<IPanelState>? Share { get; set; }

    /// <summary>Whether there is something about a screen that can be shared; about all when nobody says.</summary>
    public Func<IPanelState, bool>? CanShare { get; set; }

    /// <summary>On the main screen. Without sensors and without a camera there is nothing to turn on.</summary>
    public FLBState? SkyFloatingButtonState
    {
        get
        {
            var (hasPicture, hasCamera) = (RealityOpened?.Invoke() == true, RealityPlane.HasCamera);
            if (_orvidSwitcher is not { EnoughSensors: true } sensors)
                return hasPicture ? FLBState.Sky : hasCamera ? FLBState.AR : null;
            if (hasPicture && !sensors.On)
                return FLBState.Sky;

            // A controller doesn't move the camera.
            if (!hasCamera || Platform.Sensors.IsController)
                return FLBState.Compass;
            return sensors.On ? (hasPicture ? FLBState.Compass : FLBState.AR) : OrvidARMode?.Invoke() == true ? FLBState.AR : FLBState.Compass;
        }
    }

    /// <summary>What the machine has to offer is another thing now.</summary>
    public void RefreshSkyFace()
    {
        if (_navigationManager is { IsTransitInProgress: false, TopPanel: null or { IsMinimized: true } })
            ShowSkyFace();
    }

    /// <summary>None for a screen over which the round button isn't shown.</summary>
    public FLBState? FloatingButtonState(IPanelState? state)
    {
        if (state == null)
            return null;
        if (state.PanelType is not { } type)
            return SkyFloatingButtonState;
        if (type.IsSubclassOf(typeof(MenuBase)))
            return FLBState.Sky;
        if (!_faces.TryGetValue(type.Name, out var face) || (type.Name == "LocationPickPanel" && state.Source == NavigationSource.Intro))
            return null;
        return face switch
        {
            FLBState.Share when Share == null || CanShare?.Invoke(state) == false => null,
            FLBState.ViewInSky when !IsInTheSky(state) => null,
            _ => face,
        };
    }

    /// <summary>How visible the round button is over a screen; over the main one when none is given.</summary>
    public float TargetAlpha(IPanelState? state) => (state == null ? SkyFloatingButtonState : FloatingButtonState(state)) != null ? 1 : 0;

    /// <summary>Of the ground under our feet, and of its way round the Sun, the sky has nothing to show.</summary>
    private static bool IsInTheSky(IPanelState card) => card switch
    {
        ObjectInfoCardState { Object: var obj } => obj.IsInTheSky(),
        EventInfoCardState { CalendarEvent: var e } => !e.ConcernsOnlyEarth(),
        _ => true,
    };

    private static bool HasPanel<T>() => Resources.Load<Template>("Templates/Panels/" + typeof(T).Name) != null;

    private void ConnectButtons()
    {
        var bar = MainButtonsBar;
        Offer<SearchPanel>(bar.SearchButton);
        Offer<VisibleTonightView>(bar.VisibleTonightButton);
        Offer<CalendarPanel>(bar.CalendarButton);
        Offer<MainMenu>(bar.MenuButton);
        bar.SearchClicked += () => Open(at => new SearchPanelState(at, NavigationSource.Button));
        bar.CalendarClicked += () => Open(at => new CalendarPanelState(at, NavigationSource.Button));
        bar.VisibleTonightClicked += () =>
            Open(at => new VisibleTonightViewState(at, NavigationSource.Button, DirectionSelectionStatus.None, Vector2.Zero, Vector2.Zero));
        bar.MenuClicked += () => Open(_ => new MainMenuState(NavigationSource.Button, 0));

        if (!HasPanel<UI.Controls.LocationPanel.LocationPickPanel>())
            FastSettings.Controller.LocationPickButton?.MouseControl = false;
    }

    /// <summary>What can't work isn't offered.</summary>
    private static void Offer<T>(Button button)
    {
        if (!HasPanel<T>())
            (button as ButtonDisabled)?.Enabled = false;
    }

    private void Open(Func<(SkyParams, bool), IPanelState> state)
    {
        // A scale that was flicked would go on: the panel and the sky beside it tell the same moment.
        TimeMachine.Halt();
        if (_isComingBack)
            _wanted = state;
        else if (Moment is { } moment)
            _navigationManager?.Open(state(moment));
    }

    /// <summary>The buttons come back before the last screen has gone: a click on one counts as soon as that has.</summary>
    private void FollowWayBack(NavigationManager navigation)
    {
        NavigationManager.OpenBackDelegate begin = (_, _, _, newPanel, _) => (_isComingBack, _wanted) = (newPanel == null, null);
        NavigationManager.OpenBackDelegate end = (_, _, _, _, _) =>
        {
            _isComingBack = false;
            if (_wanted is not { } wanted)
                return;
            _wanted = null;

            // Whoever closed the screen comes first.
            Dispatcher.Add(() => Open(wanted));
        };
        On(() => navigation.BackStarted += begin, () => navigation.BackStarted -= begin);
        On(() => navigation.BackFinished += end, () => navigation.BackFinished -= end);
    }

    /// <summary>They rise for half a second: until then a click counts where they are going to stand.</summary>
    private void TakeClickOnWayBack()
    {
        var isPressed = Input.Button(0);
        if (isPressed && !_wasPressed)
            _pressed = _isComingBack && ButtonAtRest(Input.Pointer) is { } button && !button.HitTest(Input.Pointer) ? button : null;
        else if (!isPressed && _pressed is { } clicked)
        {
            _pressed = null;
            if (ButtonAtRest(Input.Pointer) == clicked)
                clicked.OnButtonClick?.Invoke(clicked);
        }
        _wasPressed = isPressed;
    }

    private Button? ButtonAtRest(Vector2 pointer)
    {
        pointer.Y -= (MainButtonsBarBorderMinY(true, MainButtonsBar, FastSettings) - MainButtonsBar.BorderMin.Y) * PixelScale;
        foreach (var button in (ReadOnlySpan<Button>)
            [MainButtonsBar.SearchButton, MainButtonsBar.VisibleTonightButton, MainButtonsBar.CalendarButton, MainButtonsBar.MenuButton])
            if (button.MouseControl && button.HitTest(pointer))
                return button;
        return null;
    }

    private void ShowSkyFace()
    {
        FloatingButton.Alpha = TargetAlpha(null);
        if (SkyFloatingButtonState is { } face)
            FloatingButton.SetStateImmediately(face);
    }

    private void OnFloatingButtonClick(Button who)
    {
        if (FloatingButton.FLBActiveState == FLBActiveState.Inactive)
            return;
        var face = FloatingButton.CurrentState;
        ServiceInitializer.Instance<IAudio>()?.PlayClick();

        // Over a strip it has the face of the sky.
        var isOverSky = _navigationManager?.TopPanel is not { IsMinimized: false };
        Log.Info($"InterfaceScript._floatingButton_OnButtonClick: {face}");
        if (_navigationManager is { OpenedStack: [.., var top] } navigation)
        {
            ServiceInitializer.Instance<IAggregator>()?.LogFLB(face, top);
            if (!isOverSky)
                Work(face, navigation, top);
        }
        FLBClickFallback?.Invoke(face);
    }

    private void Work(FLBState face, NavigationManager navigation, IPanelState top)
    {
        switch (face)
        {
            case FLBState.Keyboard:
                (navigation.TopPanel as SearchPanel)?.TurnOnKeyboard();
                break;
            case FLBState.ViewInSky when top is ObjectInfoCardState card:
                card.Source = NavigationSource.FLB;
                navigation.MinimizeTopPanel(() => ServiceInitializer.Instance<ISelector>()?.Select(card.Object, card.CurrentParams, card.IsNow));
                break;
            case FLBState.ViewInSky when top is EventInfoCardState card:
                card.Source = NavigationSource.FLB;
                navigation.MinimizeTopPanel(() => ServiceInitializer.Instance<ISelector>()?.Select(card.CalendarEvent, card.CurrentParams, card.IsNow));
                break;
            case FLBState.Share:
                Share?.Invoke(top);
                break;
            // Its steps go along, so no strip covers the buttons that they name.
            case FLBState.Sky when top is InstructionsState:
                navigation.BackToMainScreen();
                break;
            case FLBState.Sky:
                navigation.MinimizeTopPanel();
                break;
        }
    }
}
