using System.Globalization;
using Ostrel.Service;

namespace Ostrel.NoctovaPro;

/// <summary>Asks whether advertisers may follow the user, on systems that know such a thing.</summary>
public sealed class IntroPageAppTracking : IntroPage
{
    private const string Table = "intro";

    private bool? _remoteConfigIsLoaded;

    public override bool IsPassed => base.IsPassed || !AppTracking.IsAvailable;

    /// <summary>The system's question alone says enough.</summary>
    public override bool IsSimple => AppTrackingPlace == 0;

    /// <summary>Where the server wants the question; 0 for no page of its own, and as long as this page lives without an answer from the server.</summary>
    /// <remarks>Each question is reported, with what the system says.</remarks>
    public int AppTrackingPlace
    {
        get
        {
            _remoteConfigIsLoaded ??= RemoteConfig.Instance is { IsLoaded: true };
            if (_remoteConfigIsLoaded == false)
                return 0;
            Statistics?.LogAppTrackingStatus(AppTracking.IsAvailable, AppTracking.Status.ToString());
            return AppTracking.IsAvailable && AppTracking.Status == AppTracking.AuthorizationStatus.NotDetermined
                ? RemoteConfig.Instance?.GetValue<int>("intro_app_tracking_place") ?? 0 : 0;
        }
    }

    private static IAggregator? Statistics => ServiceInitializer.Instance<IAggregator>();

    public override void SimpleAction()
    {
        IsPassed = true;
        AdTracking.Begin(AppTrackingPlace.ToString(CultureInfo.InvariantCulture));
    }

    protected override void Init()
    {
        base.Init();
        FirstButton!.OnButtonClick = _ =>
        {
            SimpleAction();
            Pass();
        };
        SecondButton!.OnButtonClick = _ =>
        {
            Statistics?.LogAppTracking(AppTrackingPlace.ToString(CultureInfo.InvariantCulture), granted: false, skipped: true);
            Pass();
        };
        SetTexts(Text("APPTRACKING_TITLE"), Text("APPTRACKING_SUBTITLE"), Text("APPTRACKING_DESCRIPTION"),
            Text("APPTRACKING_BUTTON_ALLOW"), Text("APPTRACKING_BUTTON_NEXT"));

        static string Text(string key) => Localization.Localize(key, Table);
    }
}
