namespace Ostrel;

/// <summary>Shows the dialogs, one at a time.</summary>
public class AlertManager : Component
{
    /// <summary>A dialog is gone from the screen.</summary>
    public event Action<Panel>? OnAlertDidClose;
    public event Action<Panel>? OnAlertWillOpen;

    /// <summary>Named moments at which nothing shall be shown.</summary>
    public Predicate<string?>? IgnoreAlert { get; set; }
    public Predicate<string>? ShouldShowServerAlert { get; set; }
    public bool IsAlertOpened { get; private set; }

    public bool IsAnyOpened() => false;
    public bool IsAnyAnimating() => false;

    public void AddListener(TryToShowDelegate tryToShow) { }
    public void RemoveListener(TryToShowDelegate tryToShow) { }

    /// <summary>Offers a named moment to who may have something to show. True when something is shown.</summary>
    public bool ShowServerAlert(string? id) => false;

    /// <summary>True when an open dialog has taken the key.</summary>
    public bool OnBackButtonPressed() => false;

    protected void TellWillOpen(Panel panel) => OnAlertWillOpen?.Invoke(panel);
    protected void TellDidClose(Panel panel) => OnAlertDidClose?.Invoke(panel);
}
