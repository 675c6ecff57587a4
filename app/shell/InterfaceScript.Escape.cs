namespace Ostrel.NoctovaPro;

// Escape takes back one thing at a time, the innermost first. What a panel or the bare sky has open of its own joins in as an IInnerBack.
public sealed partial class InterfaceScript
{
    // When a transition last ran, on the clock of HardwareInputManager.BackBegan.
    private double _lastTransit = double.NegativeInfinity;

    /// <summary>Set in the scene. It is the last thing to close on the bare sky.</summary>
    public TutorialGuide? Guide { get; set; }

    public void OnBackButtonPressed()
    {
        // A key that went down during a transition was meant for what has gone since.
        if (Alerts?.OnBackButtonPressed() == true || _navigation is not { IsTransitInProgress: false } navigation
            || HardwareInputManager.BackBegan <= _lastTransit)
            return;
        if (ServiceInitializer.Instance<ScreenSharing>()?.TryTakeBack() == true)
            return;
        if (IsMainScreenInteractive ? TryBackOnSky(navigation) : TryBackInPanel(navigation))
            ForgetQuitting();
        else
            AskToQuit();
    }

    private bool TryBackInPanel(NavigationManager navigation)
    {
        if ((navigation.TopPanel as IInnerBack)?.TryInnerBack() == true)
            return true;
        if (!navigation.OpenedStack[^1].HasWayBack)
            return false;
        navigation.Back();
        return true;
    }

    private bool TryBackOnSky(NavigationManager navigation)
    {
        if (_isDirectionBeingSelected)
        {
            OnDirectionSelected(DirectionSelectionStatus.Cancelled, default, default);
            return true;
        }

        if (MainScreenControls.TryFold())
            return true;
        if (navigation.TopPanel is { IsMinimized: true })
        {
            navigation.MaximizeTopPanel();
            return true;
        }

        if (IsPictureAlone)
        {
            CloseReality();
            return true;
        }

        foreach (var service in ServiceInitializer.ClassInstances.Values)
            if (service is IInnerBack opened && opened.TryInnerBack())
                return true;
        if (_selection is not { SelectedObject: not null } selection)
            return Guide?.TryInnerBack() == true;
        selection.SelectedObject = null;
        return true;
    }

    private void NoticeTransit()
    {
        if (_navigation is { IsTransitInProgress: true })
            _lastTransit = Clock.Real;
    }
}
