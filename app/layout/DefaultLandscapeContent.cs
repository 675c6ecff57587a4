using Ostrel.NoctovaPro.Settings;
using Ostrel.Service;

namespace Ostrel.NoctovaPro;

/// <summary>
/// The half of a wide window that a panel with only one column leaves free: the sky shows there, and now and then a question about that panel.
/// </summary>
public sealed class DefaultLandscapeContent : Control
{
    private const float Margin = 40;

    private NavigationManager? _navigation;
    private IUISettings? _settings;
    private AppAnalytics? _appAnalytics;
    private List<object?>? _surveyPanels;
    private bool _isAsking, _isAsked;

    /// <summary>Shown unless there is something to ask.</summary>
    public Control? Icon { get; set; }

    /// <summary>Made when there is something to ask.</summary>
    public Survey? Survey { get; set; }

    /// <summary>The panel beside which it stands; that of its parent when none is given.</summary>
    public Control? Panel { get; set; }

    /// <summary>So often the program has to be started after an update before it asks.</summary>
    public int RequiredLaunchCount { get; set; } = 5;

    /// <summary>Names the panel, empty without one.</summary>
    public string PanelTag => (Panel as IPanelTag)?.PanelTag ?? "";

    public bool IsSurveyActive => _surveyPanels != null && _settings != null && _appAnalytics?.LaunchesAfterLastUpdate >= RequiredLaunchCount
        && _surveyPanels.Contains(PanelTag) && _settings.ShowLandscapeSurvey.Value && PanelTitle != null;

    /// <summary>Nobody can be asked about a panel without a name.</summary>
    private string? PanelTitle =>
        "PANEL_TITLE_" + PanelTag.ToUpperInvariant() is var key && Localization.Localize(key) is var title && title != key ? title : null;

    public override void OnEnableImplOstrel()
    {
        base.OnEnableImplOstrel();
        (_isAsking, _isAsked) = (IsSurveyActive, false);
        if (_isAsking)
            Ask();
        Icon?.SetActive(!_isAsking);
        Survey?.SetActive(false);
    }

    public override void Layout(Control? parent)
    {
        if (parent != null)
        {
            var (width, isRight) = (parent.Size(true).X, _settings?.FLBPlace.Value != FLBPlace.Left);
            var column = width - WholePixel(width / 2);
            (BorderMin, BorderMax) = (BorderMin with { X = isRight ? 0 : column }, BorderMax with { X = isRight ? column : 0 });
        }

        // In one column there is no room for it.
        if (_isAsking && Survey is { } survey)
        {
            survey.SetActive(!Device.IsPortrait);
            _isAsked |= !Device.IsPortrait;
        }

        base.Layout(parent);
    }

    public override void OnLayout()
    {
        if (_isAsking && Survey is { } survey)
            survey.DesignSize = survey.DesignSize with { X = EvenSize(Math.Min(Size(true).X - (2 * Margin), survey.MaxAvailableWidth)) };
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        Panel ??= SceneObject.Parent?.Get<INavigationPanel>() as Control;
        (_settings, _appAnalytics) = (ServiceInitializer.Instance<IUISettings>(), ServiceInitializer.Instance<AppAnalytics>());
        _surveyPanels = RemoteConfig.Instance?.GetValue<List<object?>>("survey_panels");
        if ((_navigation = ServiceInitializer.Instance<NavigationManager>()) is { } navigation)
        {
            navigation.OpenFinished += OnPanelLeft;
            navigation.BackFinished += OnPanelLeft;
        }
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

    private void Ask()
    {
        if ((Survey ??= TemplateParts.Create<Survey>("Templates/Panels/Survey", SceneObject)) is not { } survey)
            return;
        survey.Init(Text("DESCRIPTION"), Text("QUESTION").Replace("%{RT_PANEL}", PanelTitle, StringComparison.Ordinal),
            Text("CONCLUSION"), [Text("FIRST_ANSWER"), Text("SECOND_ANSWER")]);
        survey.SurveyPassed -= OnSurveyPassed;
        survey.SurveyPassed += OnSurveyPassed;
    }

    private void OnSurveyPassed(int number) => End(number == 0 ? "True" : "False");

    /// <summary>Whoever leaves without an answer isn't asked again.</summary>
    private void OnPanelLeft(NavigationManager sender, INavigationPanel? oldPanel,
        IPanelState oldPanelState, INavigationPanel? newPanel, IPanelState newPanelState)
    {
        if (_isAsked && Panel != null && oldPanelState.PanelType == Panel.GetType() && IsSurveyActive)
            End("Skipped");
    }

    private void End(string answer)
    {
        _settings!.ShowLandscapeSurvey.Value = false;
        Analytics.LogEvent("Survey", "Landscape", new Dictionary<string, string?> { ["Source"] = PanelTag, ["Info"] = answer });
    }
}
