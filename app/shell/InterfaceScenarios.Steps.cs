/*
 * Keeps the tabs, the backdrop and the main screen's controls in step with the navigation, through
 * pairs of handlers for the start and the finish of a transition. The main controls are switched
 * on as the way back to them starts, and off only when the way from them has finished. Touches
 * held at a start are given back at the matching finish, through the one field
 * _controlsForMouseControlRestore.
 */
namespace Ostrel.NoctovaPro;

// What happens round a transition: the tabs that lead back, the backdrop, and who may be touched.
public sealed partial class InterfaceScenarios
{
    /// <summary>The stack gets its new state only at the end, so the old one is still on top.</summary>
    private void Push(IPanelState oldState)
    {
        if (NavigationView is not { } tabs || _navigation is not { } navigation)
            return;
        if (oldState.IsModal)
            tabs.Reset();
        // The key is the old state's index in the stack: with two states there, it is pushed as 1.
        // Pop looks tabs up by the same index.
        tabs.Push(navigation.OpenedStack.Count - 1, oldState, null, animated: !oldState.IsMainScreen() && !oldState.IsModal);
    }

    /// <summary>The stack still has all states. Across a modal panel the row is made anew.</summary>
    private void Pop(IPanelState oldState, IPanelState newState)
    {
        if (NavigationView is not { } tabs)
            return;
        var (top, key) = (_navigation!.FindIndex(oldState), _navigation.FindIndex(newState));
        // Goes on only if both states are in the stack and the new one lies below the old.
        if (top < 0 || key < 0 || key >= top)
            return;
        var stack = _navigation.OpenedStack;
        var crossed = false;
        // The old state counts as crossed, the new one doesn't. From 5 back to 3, the states at 5
        // and 4 are checked.
        for (var i = top; i > key; i--)
            crossed |= stack[i].IsModal;
        if (!crossed)
        {
            tabs.Pop(key, null, animated: !newState.IsMainScreen() && !newState.IsModal);
            return;
        }

        tabs.Reset();
        if (newState.IsModal || key < 1)
            return;
        // The row begins at the nearest modal state below, or at the bottom of the stack. With
        // modal states at 2 and 4, going from 5 to 3 stops at 2, and only that tab is pushed; the
        // state at key is the one shown and gets none.
        var start = key;
        while (start > 0 && !stack[start].IsModal)
            start--;
        for (var i = start; i < key; i++)
            tabs.Push(i, stack[i], null, animated: false);
    }

    private void OnOpenStarted(NavigationManager sender, INavigationPanel? oldPanel, IPanelState oldState, INavigationPanel? newPanel, IPanelState newState)
    {
        if (oldState.IsMainScreen())
            HoldTouches();
        // This can only clear the flag. The backdrop becomes half open at the finish, not while
        // the panel is still on its way.
        Background.IsHalfOpen &= newState is IChangesSky;
    }

    private void OnOpenFinished(NavigationManager sender, INavigationPanel? oldPanel, IPanelState oldState, INavigationPanel? newPanel, IPanelState newState)
    {
        MainScreenControls.FastSettings.Compact(immediately: true, null);
        Background.IsHalfOpen = newState is IChangesSky;
        // The same condition as in OnOpenStarted, so touches are released only where they were
        // held.
        if (!oldState.IsMainScreen())
            return;
        ReleaseTouches();
        MainScreenControls.SetActive(false);
    }

    private void OnBackStarted(NavigationManager sender, INavigationPanel? oldPanel, IPanelState oldState, INavigationPanel? newPanel, IPanelState newState)
    {
        if (newState.IsMainScreen())
            MainScreenControls.SetActive(true);
        else
            Background.IsHalfOpen &= newState is IChangesSky;
    }

    private void OnBackFinished(NavigationManager sender, INavigationPanel? oldPanel, IPanelState oldState, INavigationPanel? newPanel, IPanelState newState)
    {
        if (newState.IsMainScreen())
            Background.Hide();
        else
            Background.IsHalfOpen = newState is IChangesSky;
    }

    private void OnMinimizationStarted(NavigationManager sender, INavigationPanel panel) => MainScreenControls.SetActive(true);

    private void OnMinimizationFinished(NavigationManager sender, INavigationPanel panel) => Background.Hide();

    private void OnMaximizationStarted(NavigationManager sender, INavigationPanel panel) => HoldTouches();

    private void OnMaximizationFinished(NavigationManager sender, INavigationPanel panel)
    {
        // No state is handed over here, so the top of the stack tells which one is shown again.
        Background.IsHalfOpen = _navigation!.OpenedStack[^1] is IChangesSky;
        ReleaseTouches();
        MainScreenControls.SetActive(false);
    }

    private void OnShowHideInterfaceStarted(NavigationManager sender, bool isShow) => HoldTouches();

    private void OnShowHideInterfaceFinished(NavigationManager sender, bool isShow) => ReleaseTouches();

    /// <summary>
    /// The field holds one list only, so each hold needs its release before the next.
    /// </summary>
    private void HoldTouches() => _controlsForMouseControlRestore = ControlExtensions.DisableMouseControlRecursively(MainScreenControls);

    private void ReleaseTouches()
    {
        ControlExtensions.EnableMouseControl(_controlsForMouseControlRestore);
        _controlsForMouseControlRestore = null;
    }
}
