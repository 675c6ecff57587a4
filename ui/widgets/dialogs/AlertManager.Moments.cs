namespace Ostrel;

// Named moments, such as the end of the start or the closing of a screen, at which somebody may have something to show.
public partial class AlertManager
{
    private readonly List<TryToShowDelegate> _tryToShow = [];

    /// <summary>True for a moment at which nothing shall be shown.</summary>
    public Predicate<string?>? IgnoreAlert { get; set; }

    /// <summary>False for a message that shall not be shown.</summary>
    public Predicate<string>? ShouldShowServerAlert { get; set; }

    public void AddListener(TryToShowDelegate tryToShow) => _tryToShow.Add(tryToShow);
    public void RemoveListener(TryToShowDelegate tryToShow) => _tryToShow.Remove(tryToShow);

    /// <summary>
    /// Offers a moment to the rules for ratings, then to the listeners, in the order in which they came. The first that shows something ends it: true then.
    /// </summary>
    public bool ShowServerAlert(string? id)
    {
        if (IgnoreAlert?.Invoke(id) == true)
            return false;
        if (TryShowRate(id))
            return true;
        foreach (var tryToShow in _tryToShow.ToArray())
            if (tryToShow(id))
                return true;
        return false;
    }

    private void OnPanelDidClose(Panel panel) => ShowServerAlert(panel.PanelTag);

    public void TryShowServerAlertHandler(string identifier, string? title, string? text, string? okTitle, string? cancelTitle, Action<string>? who)
    {
        if (ShouldShowServerAlert?.Invoke(identifier) != false)
            ShowAlert("ServerNotification", title, text, okTitle, cancelTitle, false, who);
    }
}
