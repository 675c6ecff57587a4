using System.Collections;

namespace Ostrel;

/// <summary>Shows the dialogs, one at a time: while one is open every other request is refused.</summary>
/// <remarks>The answer of a dialog may open the next one.</remarks>
public partial class AlertManager : Component
{
    private const string Common = "common";
    private const string Statistics = "Alert";

    private readonly List<Alert> _panelList = [];

    // Made or handed over for a single showing.
    private readonly List<Alert> _temporaryAlerts = [];
    private readonly List<Alert> _told = [];

    // Holds the place until it begins to close.
    private Alert? _opened;

    /// <summary>A dialog is gone from the screen.</summary>
    public event Action<Panel>? OnAlertDidClose;
    public event Action<Panel>? OnAlertWillOpen;

    /// <summary>Templates of the dialogs with one button and with two.</summary>
    public Template? OkTemplate { get; set; }
    public Template? OkCancelTemplate { get; set; }

    /// <summary>The closing of each of its panels is a moment at which something may be shown. Screens have the navigation for that.</summary>
    public PanelManager? PanelManager { get; set; }

    /// <summary>Where the dialogs stand; this object if none is given.</summary>
    public SceneObject? ParentTransform { get; set; }

    public Alert? Ok { get; private set; }
    public Alert? OkCancel { get; private set; }

    public bool IsAlertOpened => _opened.IsAlive();

    public bool IsAnyOpened() => Any(alert => alert.IsOpened);
    public bool IsAnyAnimating() => Any(alert => alert.IsAnimating);

    /// <summary>A message with one button, or with two when there is a title for the second, be it empty.</summary>
    /// <param name="type">Its name in the statistics.</param>
    /// <param name="backReport">The back key is told as "ButtonBack".</param>
    /// <param name="onAlert">Takes the name of the pressed button, once.</param>
    /// <returns>False when another dialog is open; nothing happens then.</returns>
    public bool ShowAlert(string type, string? title, string? text, string? okTitle, string? cancelTitle, bool backReport, Action<string>? onAlert)
    {
        if (IsAlertOpened || (cancelTitle == null ? Ok : OkCancel) is not { } alert)
            return false;
        alert.Type = type;
        alert.Title = title;
        alert.Text = text;
        alert.OkTitle = okTitle;
        alert.CancelTitle = cancelTitle;
        alert.ReportBack = backReport;
        Show(alert, onAlert);
        return true;
    }

    public bool ShowAlert(string type, string? title, string? text, string? okTitle, string? cancelTitle, Action<string>? onAlert) =>
        ShowAlert(type, title, text, okTitle, cancelTitle, false, onAlert);

    public bool ShowAlertOk(string type, string? title, string? text, Action<string>? onAlert) =>
        ShowAlert(type, title, text, Localization.Localize("COMMON_OK", Common), null, onAlert);

    public bool ShowAlertOkCancel(string type, string? title, string? text, Action<string>? onAlert) =>
        ShowAlert(type, title, text, Localization.Localize("COMMON_OK", Common), Localization.Localize("COMMON_NO_THANKS", Common), onAlert);

    public bool ShowSettingsAlert(string type, string? title, string? text, Action<string>? onAlert) =>
        ShowSettingsAlert(type, title, text, Localization.Localize("COMMON_OK", Common), Localization.Localize("COMMON_CANCEL", Common), onAlert);

    /// <summary>
    /// Tells of something that only the system's settings can change. It takes the place of an open dialog, which answers as by its back key.
    /// </summary>
    /// <remarks>The system has no settings page for us to lead to, so there is one button and the titles aren't used.</remarks>
    public bool ShowSettingsAlert(string type, string? title, string? text, string? okTitle, string? cancelTitle, Action<string>? onAlert)
    {
        if (IsAlertOpened)
            _panelList.Find(alert => alert.IsOpened || alert.IsOpening)?.CloseImmediately();
        return ShowAlertOk(type, title, text, onAlert);
    }

    /// <summary>Shows a dialog of its own kind once; it ends with its closing. Null when another dialog is open or there is no such template.</summary>
    public Alert? ShowCustomAlert(string type, string templatePath, Action<string>? onAlert)
    {
        if (IsAlertOpened || LoadAlert(templatePath) is not { } alert)
            return null;
        alert.Type = type;
        return ShowAlert(alert, onAlert);
    }

    /// <inheritdoc cref="ShowCustomAlert"/>
    public Alert? ShowAlert(Alert alert, Action<string>? onAlert)
    {
        if (IsAlertOpened)
            return null;
        if (!_panelList.Contains(alert))
            _panelList.Add(alert);
        if (!_temporaryAlerts.Contains(alert))
            _temporaryAlerts.Add(alert);
        Show(alert, onAlert);
        return alert;
    }

    /// <summary>True when a dialog has taken the key. One that still opens answers too; one on its way out keeps the key from what lies below.</summary>
    public bool OnBackButtonPressed()
    {
        var isTaken = false;
        foreach (var alert in _panelList)
        {
            isTaken |= !alert.IsClosed;
            if (alert.IsOpened || alert.IsOpening)
                _told.Add(alert);
        }

        foreach (var alert in _told)
            alert.OnBackButtonPressed();
        _told.Clear();
        return isTaken;
    }

    /// <summary>Makes a dialog without showing it.</summary>
    public Alert? LoadAlert(Template? template)
    {
        Alert? alert = null;
        template?.Create(ParentTransform ?? SceneObject, made =>
        {
            made.Active = false;
            alert = made.Get<Alert>();
        });
        return alert == null ? null : InitAlert(alert);
    }

    /// <inheritdoc cref="LoadAlert(Template?)"/>
    public Alert? LoadAlert(string path)
    {
        if (path.Length == 0)
            return null;
        if (Resources.Load<Template>(path) is { } template)
            return LoadAlert(template);
        Log.Error($"There is no template {path}");
        return null;
    }

    public void OpenAlert(Alert alert)
    {
        _opened = alert;
        Report("Open", alert);
        alert.Open();
    }

    /// <summary>The next dialog may open from here on.</summary>
    public void CloseAlert(Alert alert)
    {
        Free(alert);
        Report("Close", alert);
        alert.Close();
    }

    protected override void OnCreate()
    {
        OkTemplate ??= Resources.Load<Template>("Templates/Interface/Alerts/AlertOk");
        OkCancelTemplate ??= Resources.Load<Template>("Templates/Interface/Alerts/AlertOkCancel");
        RateTemplate ??= Resources.Load<Template>("Templates/Interface/Alerts/Rate");
        (Ok, OkCancel, RateView) = (LoadAlert(OkTemplate), LoadAlert(OkCancelTemplate), LoadAlert(RateTemplate) as Rate);
        foreach (var alert in (Alert?[])[Ok, OkCancel, RateView])
            if (alert != null)
                _panelList.Add(alert);
        PanelManager?.OnPanelDidClose += OnPanelDidClose;
    }

    protected override void OnStart()
    {
        Run(Count());

        // Whether or not somebody is asked in this run, it counts. It waits for the disk, and the sky shall not.
        static IEnumerator Count()
        {
            yield return Wait.RealSeconds(1);
            _ = RateCenter;
        }
    }

    protected override void OnDestroy()
    {
        StopWaiting();
        PanelManager?.OnPanelDidClose -= OnPanelDidClose;
    }

    private Alert InitAlert(Alert alert)
    {
        UIUtils.ChangeStyleRecursively(alert.SceneObject, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
        alert.OnWillOpen += panel => OnAlertWillOpen?.Invoke(panel);
        alert.OnWillClose += Free;
        alert.OnDidClose += panel =>
        {
            Free(panel);
            OnAlertDidClose?.Invoke(panel);
            if (!_temporaryAlerts.Remove(alert))
                return;
            _panelList.Remove(alert);
            alert.SceneObject.Destroy();
        };
        return alert;
    }

    private void Show(Alert alert, Action<string>? onAlert)
    {
        // The same dialog may be shown again from its own answer, while it still leaves.
        var isAnswered = false;
        alert.OnAlert = action =>
        {
            if (isAnswered)
                return;
            isAnswered = true;
            CloseAlert(alert);
            onAlert?.Invoke(action);
        };
        OpenAlert(alert);
    }

    // Whichever way it closes.
    private void Free(Panel panel)
    {
        if (_opened == panel)
            _opened = null;
    }

    private bool Any(Func<Alert, bool> test)
    {
        foreach (var alert in _panelList)
            if (test(alert))
                return true;
        return false;
    }

    private static void Report(string action, Alert alert) => Analytics.LogEvent(Statistics, action, new Dictionary<string, string?> { ["Type"] = alert.Type });
}
