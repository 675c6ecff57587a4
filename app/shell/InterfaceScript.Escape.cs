namespace Ostrel.NoctovaPro;

// Escape takes back one thing at a time, the innermost first. What a panel or the bare sky has open of its own joins in as an IInnerBack.
public sealed partial class InterfaceScript
{
    // Each is done as soon as no screen is on its way.
    private int _backsDue;

    /// <summary>Set in the scene. It is the last thing to close on the bare sky.</summary>
    public TutorialGuide? Guide { get; set; }

    public void OnBackButtonPressed()
    {
        if (Alerts?.OnBackButtonPressed() != true)
            _backsDue++;
    }

    private void GoBackWhenDue()
    {
        if (_backsDue == 0 || _navigation is not { IsTransitInProgress: false } navigation)
            return;

        // A dialog that has come meanwhile wants to be read.
        if (Alerts is { IsAlertOpened: true })
        {
            _backsDue = 0;
            return;
        }

        _backsDue--;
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
}
