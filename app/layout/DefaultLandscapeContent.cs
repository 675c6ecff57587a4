using Ostrel.NoctovaPro.Settings;
using Ostrel.Service;

namespace Ostrel.NoctovaPro;

/// <summary>Stands beside a panel that has only one column, in a wide window: an icon, or now and then a question about that panel.</summary>
public sealed class DefaultLandscapeContent : Control
{
    private NavigationManager? _navigation;
    private IUISettings? _settings;
    private AppAnalytics? _appAnalytics;
    private List<object?>? _surveyPanels;

    /// <summary>Shown unless there is something to ask.</summary>
    public Control? Icon { get; set; }
    public Survey? Survey { get; set; }

    /// <summary>The panel beside which it stands.</summary>
    public Control? Panel { get; set; }

    /// <summary>So often the program has to be started after an update before it asks.</summary>
    public int RequiredLaunchCount { get; set; } = 5;

    /// <summary>Names the panel, empty without one.</summary>
    public string PanelTag => (Panel as IPanelTag)?.PanelTag ?? "";

    public bool IsSurveyActive => _surveyPanels != null && _settings != null && Survey != null && _appAnalytics?.LaunchesAfterLastUpdate >= RequiredLaunchCount
        && _surveyPanels.Contains(PanelTag) && _settings.ShowLandscapeSurvey.Value;

    public override void OnEnableImplOstrel()
    {
        base.OnEnableImplOstrel();
        var isAsking = IsSurveyActive;
        Icon?.SetActive(!isAsking);
        Survey?.SetActive(isAsking);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        (_settings, _appAnalytics) = (ServiceInitializer.Instance<IUISettings>(), ServiceInitializer.Instance<AppAnalytics>());
        _surveyPanels = RemoteConfig.Instance?.GetValue<List<object?>>("survey_panels");
        if ((_navigation = ServiceInitializer.Instance<NavigationManager>()) is { } navigation)
        {
            navigation.OpenFinished += OnPanelLeft;
            navigation.BackFinished += OnPanelLeft;
        }

        if (!IsSurveyActive)
            return;
        var question = Text("QUESTION").Replace("%{RT_PANEL}", Localization.Localize("PANEL_TITLE_" + PanelTag.ToUpperInvariant()));
        Survey!.Init(Text("DESCRIPTION"), question, Text("CONCLUSION"), [Text("FIRST_ANSWER"), Text("SECOND_ANSWER")]);
        Survey.SurveyPassed += OnSurveyPassed;
    }

    protected override void OnDestroy()
    {
        if (Survey != null)
            Survey.SurveyPassed -= OnSurveyPassed;
        if (_navigation.IsAlive())
        {
            _navigation!.OpenFinished -= OnPanelLeft;
            _navigation.BackFinished -= OnPanelLeft;
        }

        base.OnDestroy();
    }

    private static string Text(string key) => Localization.Localize("DEFAULT_LANDSCAPE_SURVEY_" + key);

    private void OnSurveyPassed(int number) => End(number == 0 ? "True" : "False");

    /// <summary>Who leaves without an answer isn't asked again.</summary>
    private void OnPanelLeft(NavigationManager sender, INavigationPanel? oldPanel,
        IPanelState oldPanelState, INavigationPanel? newPanel, IPanelState newPanelState)
    {
        if (Panel != null && oldPanelState.PanelType == Panel.GetType() && IsSurveyActive)
            End("Skipped");
    }

    private void End(string answer)
    {
        _settings!.ShowLandscapeSurvey.Value = false;
        Analytics.LogEvent("Survey", "Landscape", new Dictionary<string, string?> { ["Source"] = PanelTag, ["Info"] = answer });
    }
}
