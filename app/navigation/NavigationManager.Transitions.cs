/*
 * Moves between the main screen, open panels, a minimized strip and a sky without controls. A
 * transition sets IsTransitInProgress, plays a scenario and changes the stack, the top panel or
 * the flags only in the completion of Play; all but the one for the tabs also raise a Started and
 * a Finished event. Opening and going back first pass through SetPanelState, which waits for the
 * new panel's answer. Scenarios come from the hooks by way of Made.
 */
using System.Collections;
using System.Numerics;

namespace Ostrel.NoctovaPro;

// Whatever fails on the way, in a panel, a hook or a transition: it is reported, the transition ends where it should, and the next one can begin.
public sealed partial class NavigationManager
{
    // Whoever hasn't built a screen by then is shown as it is.
    private const float PatienceSeconds = 5;

    /// <summary>
    /// Needs a stack that isn't empty. OnCreate puts the main screen's state at position 0, and
    /// Back removes only what lies above its target.
    /// </summary>
    private IPanelState TopState => _openedStack[^1];

    /// <param name="backToMainScreenThenOpen">All that is open is closed first. Over a minimized panel that is always so.</param>
    public void Open(IPanelState? state, bool backToMainScreenThenOpen = false, Action? completion = null)
    {
        if (state == null || IsTransitInProgress)
            return;
        if (state.IsMainScreen())
        {
            BackToMainScreen();
            return;
        }

        var goesBackFirst = backToMainScreenThenOpen || TopPanel is { IsMinimized: true };
        // The panel on top isn't in the pool, so a second state of its class gets another
        // instance, and one panel is never both source and target.
        if (!GetNonTopPanel(state, out var panel))
            return;
        Analytics.LogScreen(panel!.GetType().Name);
        // On the main screen there is nothing to close, so even a request to go back first opens
        // directly.
        if (!goesBackFirst || TopState.IsMainScreen())
        {
            OpenOnTop(state, panel, null, completion);
            return;
        }

        var (oldPanel, oldState) = (TopPanel, TopState);
        // Both halves are planned together, while the old panel is still on top. The hook returns
        // a value tuple, but Made accepts only classes, hence ToTuple.
        var (back, open) = Made<Tuple<AnimationScenario, AnimationScenario>>(
            () => CreateBackToMainScreenThenOpenScenarios?.Invoke(oldPanel, oldState, panel, state).ToTuple(),
            () => new(new InstantScenario(), new InstantScenario()));
        panel.RootControl.SetActive(false);
        // The handlers of BackFinished run before this completion and may have begun a transition.
        // OpenOnTop doesn't look for one, so WhenFree has to.
        Back(_openedStack[0], default, () => WhenFree(() => OpenOnTop(state, panel, open, completion)), back);
    }

    /// <param name="to">One of <see cref="OpenedStack"/>; one level down when none is given.</param>
    /// <param name="slide">The way in the last frame of the gesture that asked for it, in pixels.</param>
    public void Back(IPanelState? to = null, Vector2 slide = default, Action? completion = null) => Back(to, slide, completion, null);

    public void BackToMainScreen(Vector2 slide = default, Action? completion = null)
    {
        if (_openedStack.Count > 1)
            Back(_openedStack[0], slide, completion);
    }

    /// <summary>To a strip at the lower edge, over the living sky.</summary>
    public void MinimizeTopPanel(Action? completion = null)
    {
        if (IsTransitInProgress || _openedStack.Count < 2 || TopPanel is not { CanBeMinimized: true, IsMinimized: false } panel)
            return;
        IsTransitInProgress = true;
        Raise(MinimizationStarted, handler => handler(this, panel));
        // The panel is the target and there is no source: it stays on top, the stack keeps its
        // states and nothing goes to the pool.
        Play(null, panel.RootControl, Made(() => CreateMinimizeScenario?.Invoke(panel), () => new InstantScenario()), () =>
        {
            panel.IsMinimized = true;
            EndTransit();
            Raise(MinimizationFinished, handler => handler(this, panel));
            completion?.Invoke();
        });
    }

    public void MaximizeTopPanel(Vector2 slide = default, Action? completion = null)
    {
        if (IsTransitInProgress || _openedStack.Count < 2 || TopPanel is not { IsMinimized: true } panel)
            return;
        IsTransitInProgress = true;
        Raise(MaximizationStarted, handler => handler(this, panel));
        var scenario = Made(() => CreateMaximizeScenario?.Invoke(panel), () => new InstantScenario());
        scenario.SlideDeltaPos = slide;
        Play(null, panel.RootControl, scenario, () =>
        {
            panel.IsMinimized = false;
            EndTransit();
            Raise(MaximizationFinished, handler => handler(this, panel));
            completion?.Invoke();
        });
    }

    /// <summary>Clears the sky of all controls or brings them back; only where the sky is seen.</summary>
    public void ShowHideInterface(bool isShow, Action? completion = null)
    {
        if (IsTransitInProgress || isShow == IsInterfaceShown || TopPanel is { IsMinimized: false })
            return;
        IsTransitInProgress = true;
        Raise(ShowHideInterfaceStarted, handler => handler(this, isShow));
        var strip = _openedStack.Count > 1 ? TopPanel?.RootControl : null;
        // Sets both flags itself, because EndTransit would call the interface shown even after
        // hiding it.
        Play(null, strip, Made(() => CreateShowHideInterfaceScenario?.Invoke(isShow), () => new InstantScenario()), () =>
        {
            (IsTransitInProgress, IsInterfaceShown) = (false, isShow);
            Raise(ShowHideInterfaceFinished, handler => handler(this, isShow));
            completion?.Invoke();
        });
    }

    /// <summary>The row of tabs that lead back.</summary>
    /// <param name="duration">Seconds.</param>
    public void ShowHideNavigationControl(bool isShow, float duration, Action? completion = null)
    {
        if (IsTransitInProgress)
            return;
        IsTransitInProgress = true;
        Play(null, null, Made(() => CreateShowHideNavigationControlScenario?.Invoke(isShow, duration), () => new InstantScenario()), () =>
        {
            // IsInterfaceShown keeps its value, since this may run while the controls are hidden.
            IsTransitInProgress = false;
            completion?.Invoke();
        });
    }

    /// <summary>Whoever was told of the last transition may have answered with one of his own, as to bring back the tabs that he had hidden.</summary>
    private void WhenFree(Action next)
    {
        if (IsTransitInProgress)
            Run(Waiting());
        else
            next();

        IEnumerator Waiting()
        {
            // Asks again in each frame, and goes on in the same step in which it finds the flag
            // cleared, so that no other request slips in between.
            while (IsTransitInProgress)
                yield return null;
            next();
        }
    }

    /// <summary>
    /// The order matters: the scroll place is kept while the old panel still shows its state, and
    /// the scenario is made only after the new panel has answered or its time is up.
    /// </summary>
    private void OpenOnTop(IPanelState state, INavigationPanel panel, AnimationScenario? prepared, Action? completion)
    {
        var (oldPanel, oldState) = (TopPanel, TopState);
        IsTransitInProgress = true;
        _scrollPlaces.Keep(oldPanel, oldState);
        Raise(OpenStarted, handler => handler(this, oldPanel, oldState, panel, state));
        SetPanelState(panel, state, () =>
        {
            var scenario = prepared ?? Made(() => CreateOpenScenario?.Invoke(oldPanel, oldState, panel, state), () => new InstantScenario());
            Play(oldPanel?.RootControl, panel.RootControl, scenario, () =>
            {
                // Until here TopPanel and the stack describe the old screen, also for the handlers
                // of OpenStarted and the hook that makes the scenario.
                Replace(oldPanel, panel);
                _openedStack.Add(state);
                // A panel that was closed as a strip goes to the pool with this flag still set.
                panel.IsMinimized = false;
                EndTransit();
                Raise(OpenFinished, handler => handler(this, oldPanel, oldState, panel, state));
                completion?.Invoke();
            });
        });
    }

    private void Back(IPanelState? to, Vector2 slide, Action? completion, AnimationScenario? prepared)
    {
        if (IsTransitInProgress)
            return;
        // With four states open and no target this gives 4 - 2 = 2, the one below the top. With
        // the main screen alone it gives -1, which is turned away below like a state that isn't
        // open; so is the top one.
        var index = to == null ? _openedStack.Count - 2 : _openedStack.IndexOf(to);
        if (index < 0 || index == _openedStack.Count - 1)
            return;
        var state = _openedStack[index];
        // The slide is spent on growing the strip, so the second call gets none. A prepared
        // scenario can't be lost here, as it comes only with the main screen as target.
        if (TopPanel is { IsMinimized: true } && !state.IsMainScreen())
        {
            // The strip grows first: then the way back is the one between two panels.
            MaximizeTopPanel(slide, () => Back(state, default, completion));
            return;
        }

        if (!GetNonTopPanel(state, out var panel))
            return;
        Analytics.LogScreen(panel?.GetType().Name ?? "Sky");
        var (oldPanel, oldState) = (TopPanel, TopState);
        IsTransitInProgress = true;
        Raise(BackStarted, handler => handler(this, oldPanel, oldState, panel, state));
        SetPanelState(panel, state, () =>
        {
            _scrollPlaces.Restore(panel, state, PatienceSeconds);
            var scenario = prepared ?? Made(() => CreateBackScenario?.Invoke(oldPanel, oldState, panel, state), () => new InstantScenario());
            scenario.SlideDeltaPos = slide;
            Play(oldPanel?.RootControl, panel?.RootControl, scenario, () =>
            {
                Replace(oldPanel, panel);
                // With four states open and index 1 this removes two from position 2 on. The index
                // still holds, because no other transition could change the stack meanwhile.
                _openedStack.RemoveRange(index + 1, _openedStack.Count - index - 1);
                if (panel != null)
                    panel.IsMinimized = false;
                EndTransit();
                Raise(BackFinished, handler => handler(this, oldPanel, oldState, panel, state));
                completion?.Invoke();
            });
        });
    }

    private void Replace(INavigationPanel? oldPanel, INavigationPanel? newPanel)
    {
        TopPanel = newPanel;
        if (oldPanel == null)
            return;
        _panelPool.Add(oldPanel);
        _lastHidden = Clock.Real;
        StartPictureTimer(oldPanel);
        // At most two panels stay hidden: a third makes the count 3, and the oldest, at position
        // 0, is destroyed.
        if (_panelPool.Count <= MostHidden)
            return;
        Destroy(_panelPool[0]);
        _panelPool.RemoveAt(0);
    }

    // Before anybody is told, so that the next transition may begin in an answer to this one.
    private void EndTransit() => (IsTransitInProgress, IsInterfaceShown) = (false, true);

    /// <summary>
    /// Runs the completion at most once, whether the panel answers, throws or stays silent. The
    /// main screen has nothing to prepare and completes at once.
    /// </summary>
    private void SetPanelState(INavigationPanel? panel, IPanelState state, Action completion)
    {
        if (panel == null)
        {
            completion();
            return;
        }

        _states[panel] = state;
        // A panel from the pool may have let its pictures go while it was hidden.
        BringPicturesBack(panel);
        var (name, hasAnswered) = (panel.GetType().Name, false);
        try
        {
            panel.SetState(state, Answer);
        }
        catch (Exception e)
        {
            Report($"The panel {name} can't show its state", e);
            Answer();
        }

        // A panel that has answered within SetState needs no timer.
        if (!hasAnswered)
            Run(LosePatience());

        void Answer()
        {
            // An answer after 6 s finds the panel already shown at 5 s and must not complete the
            // transition again.
            if (hasAnswered)
                return;
            hasAnswered = true;
            completion();
        }

        IEnumerator LosePatience()
        {
            yield return Wait.Seconds(PatienceSeconds);
            if (hasAnswered)
                yield break;
            Log.Error($"The panel {name} isn't ready after {PatienceSeconds} s and is shown as it is");
            Answer();
        }
    }

    private void Play(Control? from, Control? to, AnimationScenario scenario, Action completion)
    {
        if (AnimationController is not { IsRunning: true } player)
        {
            // Before there is an interface, or after it has gone.
            from?.SetActive(false);
            to?.SetActive(true);
            completion();
            return;
        }

        // Listens before playing, so that a scenario that ends at once is heard too.
        player.AnimationFinished += OnFinished;
        player.Play(from, to, scenario);

        void OnFinished(Control? finishedFrom, Control? finishedTo)
        {
            if (finishedFrom != from || finishedTo != to)
                return;
            // Must come before the completion: that may start a transition between the same two
            // controls, such as growing a strip just minimized, and its end would call this
            // handler again.
            player.AnimationFinished -= OnFinished;
            completion();
        }
    }

    /// <summary>
    /// Takes the substitute when the hook is unset, returns null or throws, so that callers always
    /// have a scenario to play.
    /// </summary>
    private static T Made<T>(Func<T?> make, Func<T> instead) where T : class
    {
        try
        {
            return make() ?? instead();
        }
        catch (Exception e)
        {
            Report("A transition can't be made", e);
            return instead();
        }
    }

    // One who fails doesn't keep the news from the others.
    private static void Raise<T>(T? handlers, Action<T> call) where T : Delegate
    {
        // An event without handlers is null here and gives no rounds.
        foreach (var handler in Delegate.EnumerateInvocationList(handlers))
        {
            try
            {
                call(handler);
            }
            catch (Exception e)
            {
                Report($"{handler.Method.DeclaringType?.Name}.{handler.Method.Name} failed in a transition", e);
            }
        }
    }

    private static void Report(string what, Exception e)
    {
        Log.Error($"{what}: {e}");
        CrashReporterHelper.LogException(e);
    }
}
