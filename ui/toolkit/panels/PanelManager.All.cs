namespace Ostrel;

// Questions and orders to all panels that were made. Whoever hears an order may want another panel, so orders go through a copy.
public partial class PanelManager
{
    public bool IsAnyOpened => IsAny(panel => panel.IsOpened);
    public bool IsAnyAnimating => IsAny(panel => panel.IsAnimating);

    /// <summary>Touches must not reach what lies under the panels.</summary>
    public bool ShouldSkipTouch => IsAny(panel => panel.IsOpened && panel.ShouldSkipTouch);

    public bool IsOpen<T>() where T : Panel => GetPanel<T>(false) is { IsOpened: true };
    public bool IsOpening<T>() where T : Panel => GetPanel<T>(false) is { IsOpening: true };
    public bool IsAnyOpenExceptOne<T>() where T : Panel => IsAny(panel => panel.IsOpened && panel.GetType() != typeof(T));
    public bool IsAnyOpeningExceptOne<T>() where T : Panel => IsAny(panel => panel.IsOpening && panel.GetType() != typeof(T));

    public void CloseAll()
    {
        foreach (var panel in _panelList.ToArray())
            panel.Close();
    }

    /// <summary>Leads back from all open panels at once. False when there was none.</summary>
    public bool OnBackButtonPressed()
    {
        var wasHeard = false;
        foreach (var panel in _panelList.ToArray())
        {
            if (!panel.IsOpened)
                continue;
            panel.OnBackButtonPressed();
            wasHeard = true;
        }

        return wasHeard;
    }

    /// <summary>Gives all that can be seen the width for the present window.</summary>
    public void UpdatePanels()
    {
        foreach (var panel in _panelList.ToArray())
            if (!panel.IsClosed)
                panel.InitSize();
    }

    private bool IsAny(Func<Panel, bool> test)
    {
        foreach (var panel in _panelList)
            if (test(panel))
                return true;
        return false;
    }
}
