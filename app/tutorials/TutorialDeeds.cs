using Ostrel.NoctovaPro.Core;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>Tells by what is on the screen whether a step of a tutorial was followed, so that the next one can stand there.</summary>
/// <remarks>The last steps are in <see cref="IsAllDone"/>. Those that leave no trace are missing here: from there one goes on by hand.</remarks>
internal static class TutorialDeeds
{
    private const string TimeTravel = "Tutorial07";

    public static SkyObject? Chosen => ServiceInitializer.Instance<ISelector>()?.Selection?.SelectedObject;
    private static bool IsDialogOpen =>
        ServiceInitializer.Instance<IReminderAlertController>() is { } dialogs && (dialogs.IsAnyOpened || dialogs.IsAnyAnimating);
    private static bool IsNow => ServiceInitializer.Instance<ISkyCore>()?.TimeProvider is { Now: true };

    /// <summary>The last step completes its tutorial. Only who travels in time has learnt that before the way back, and is shown it all the same.</summary>
    /// <param name="tutorial">Many were completed before: by somebody else of the family, or by using the program.</param>
    /// <param name="timesBefore">How often it was done when it began.</param>
    public static bool IsAllDone(Tutorial tutorial, int timesBefore) => tutorial.TutorialTag == TimeTravel ? IsNow : tutorial.TimesDone > timesBefore;

    /// <param name="tag">Of the tutorial.</param>
    /// <param name="step">From 0.</param>
    /// <param name="screen">The state of the screen on top.</param>
    /// <param name="sky">What lies over the sky.</param>
    /// <param name="before">What was chosen already when it began: that counts only while one sees it.</param>
    public static bool IsDone(string tag, int step, IPanelState screen, MainScreenControlsRoot sky, SkyObject? before) => (tag, step) switch
    {
        ("Tutorial01", 0) => screen is SearchPanelState,
        ("Tutorial01", 1) => screen is SearchPanelState { SearchText.Length: > 2 },
        ("Tutorial02", 0) => Chosen != null && IsChosenHere(sky, before),
        ("Tutorial06", 0) => sky.FastSettings.IsOpen,
        (TimeTravel, 0) => sky.TimeMachine.Animator.Progress > 0,
        (TimeTravel, 1) => !IsNow,
        ("Tutorial08", 0) => Chosen is PlanetSolarObject && IsChosenHere(sky, before),
        ("Tutorial09", 0) => screen is ObjectInfoCardState { Object: PlanetSolarObject },
        ("Tutorial09", 1) => screen is ObjectInfoCardState { Object: PlanetSolarObject, TabName: "2" },
        ("Tutorial10", 0) => sky.TimeMachine is { Animator.Progress: > 0, UpBell.Enabled: true },
        ("Tutorial10", 1) or ("Tutorial11", 1) => IsDialogOpen,
        ("Tutorial11", 0) => screen is VisibleTonightViewState,
        ("Tutorial12", 0) => screen is NewsFeedState,
        ("Tutorial13", 0) => screen is CalendarPanelState { SelectedTab: "1" },
        ("Tutorial13", 1) => screen is CalendarPanelState { SelectedTab: "1", IsDayClicked: true },
        _ => false,
    };

    // The arrow points to what is out of view.
    private static bool IsChosenHere(MainScreenControlsRoot sky, SkyObject? before) => Chosen != before || sky.PointerArrow is { IsVisible: false };
}
