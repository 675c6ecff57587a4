using Ostrel.NoctovaPro.Settings;
using Ostrel.Service.Core;
using Ostrel.Service.Links;

namespace Ostrel.NoctovaPro;

/// <inheritdoc cref="IExternalLaunchManager"/>
/// <remarks>
/// Belongs to the main thread. What comes before the sky stands, during a transition, under a dialog, behind the questions of the first start
/// or while a changed photo is drawn waits, the newest only.
/// </remarks>
public sealed partial class ExternalLaunchManager : IExternalLaunchManager, IDisposable
{
    private const string ExternalKey = "External";
    private const string RemotePushKey = "RemotePush";
    private const string SelectKey = "Select";
    private const string ShowKey = "Show";

    private IServiceStates? _states;
    private NavigationManager? _navigation;
    private Action? _waiting;
    private bool _isReady;

    public event RealityOpenedEventHandler? RealityOpened;
    public event CalendarChangeTabEventHandler? CalendarTabChanged;

    public bool IsOpeningPanel { get; private set; }

    /// <summary>The first start asks for what the sky needs, and nobody gets past that, also while its search for a city lies above it.</summary>
    private bool IsAskingNewcomer => _navigation?.OpenedStack.Any(static state => state is { IsModal: true, HasWayBack: false }) == true;

    // A dialog asks something of the screen below it, and its answer would find another one there.
    private bool MayAct => _isReady && _navigation is { IsTransitInProgress: false } && !IsAskingNewcomer
        && ServiceInitializer.Instance<IReminderAlertController>()?.IsAnyOpened != true && (_navigation.TopPanel as PhotoView)?.Finish() != false;

    public void Init(IServiceStates? states)
    {
        Log.Info("InitExternalLaunch");
        _states = states;
        _navigation = ServiceInitializer.Instance<NavigationManager>();
    }

    public void Dispose()
    {
        DisconnectNews();
        DisconnectSearch();
    }

    public void Update()
    {
        if (!_isReady)
        {
            // By now all other services are there.
            _isReady = true;
            ConnectNews();
            ConnectSearch();
        }

        UpdateNews();
        if (_waiting is not { } action || !MayAct)
            return;
        _waiting = null;
        action();
    }

    public bool OpenedByURL(string url)
    {
        var (command, parameters) = OpenURLManager.ParseURL(OpenURLManager.ExtractFromParameter(url).Url);
        if (string.IsNullOrEmpty(command) || string.IsNullOrEmpty(parameters))
            return false;
        switch (command)
        {
            case "select":
                return Act(() => SelectByURL(parameters));
            case "show":
                return Show(parameters, NavigationSource.URL);
            case "news":
                Report(nameof(NavigationSource.URL), SelectKey, "News");
                return Act(() => OpenNews(parameters, NavigationSource.URL, waits: true));
            // Nothing is seen of it, so it needn't wait.
            case "feature" when parameters == "skycurve" && ServiceInitializer.Instance<ISkyCurveSettings>() is { } settings:
                settings.IsCurveFeatureAvailable = true;
                return true;
            case "feature":
                return false;
            default:
                Log.Info("ExternalLaunchManager.ParseURL(): unknown command");
                Report(nameof(NavigationSource.URL), "", "Nothing");
                return false;
        }
    }

    private static void Report(string action, string command, string detail) =>
        Analytics.LogEvent(ExternalKey, action, new Dictionary<string, string?> { ["Info"] = command + detail });

    /// <summary>At once or as soon as it can be.</summary>
    private bool Act(Action action)
    {
        if (MayAct)
        {
            _waiting = null;
            action();
            return true;
        }

        _waiting = action;
        return _isReady && !IsAskingNewcomer;
    }

    /// <summary>On the bare sky: what is open is closed first.</summary>
    private void ActOnSky(Action action) => Act(() =>
    {
        if (_navigation is { OpenedStack.Count: > 1 } navigation)
            navigation.BackToMainScreen(completion: action);
        else
            action();
    });
}
