/*
 * Runs a countdown in an alert and lets the user ask for the ad before it ends. WillOpen resets
 * the state, and OnUpdate counts down and closes the panel at zero, without requesting an ad
 * itself. A press ends the countdown and calls the controller; the panel then closes on
 * OnAdClosed, or after a spell with no ad in progress. DidClose detaches the handler and tells the
 * owner through DontShowAds.
 */
using System.Globalization;
using Ostrel.Service;
using Ostrel.Service.Ads;

namespace Ostrel;

/// <summary>Counts down before an ad that covers the window, and shows it at once when the user likes. It closes by itself.</summary>
/// <remarks>Its owner says what it is for before it opens.</remarks>
public sealed class AdsPanel : Alert
{
    private const string Table = "common";
    private const string Category = "AdsPanel";
    private const float UsualSeconds = 30;

    // No ad takes longer to come; one that failed never does.
    private const float PatienceSeconds = 3;

    private Button? _showAdButton;
    private float _timeRemaining;
    private float _waited;
    /// <summary>
    /// The number last written into Text. WillOpen sets it to -1, which no remaining time rounds
    /// to, so the first ShowSeconds of an opening writes the text.
    /// </summary>
    private int _shownSeconds;
    private bool _isPressed;
    private bool _isInit;

    static AdsPanel() => Engine.OnReset(() => ShowTime = UsualSeconds);

    /// <summary>Seconds, of every such panel. The remote configuration may change it.</summary>
    public static float ShowTime { get; private set; } = UsualSeconds;

    public string AdId { get; set; } = "";
    public string? AdUnit { get; set; }
    public InterstitialsController? InterstitialsController { get; set; }

    /// <summary>Called whenever the panel has closed.</summary>
    public Action? DontShowAds { get; set; }

    /// <summary>
    /// Whatever the action is called, it counts as a press of the button.
    /// </summary>
    public override void CloseAction(string action) => OnShowAdButtonPressed();

    /// <summary>There is nothing to go back to before the time is up.</summary>
    public override void OnBackButtonPressed() { }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (!IsOpened && !IsOpening)
            return;
        if (_isPressed)
        {
            // Only time without an ad in progress adds up: after 2 seconds of waiting, an ad that
            // starts sets this back to 0, and 3 full seconds are needed again once it has ended.
            _waited = InterstitialsController is { AdInProgress: true } ? 0 : _waited + Clock.Delta;
            if (_waited >= PatienceSeconds)
                Close();
            return;
        }

        _timeRemaining = Math.Max(0, _timeRemaining - Clock.Delta);
        ShowSeconds();
        if (_timeRemaining > 0)
            return;
        Close();
        Analytics.LogEvent(Category, "Close", new Dictionary<string, string?> { ["Reason"] = "Auto" });
    }

    protected override void WillOpen()
    {
        Init();
        (_isPressed, _waited, _timeRemaining, _shownSeconds) = (false, 0, ShowTime, -1);
        // A press sets OkButton to null, so the button is remembered at the first opening and put
        // back at each later one.
        OkButton = _showAdButton ??= OkButton;
        OkButton?.SetActive(true);
        OkTitle = Localization.Localize("COMMON_SHOW_AD", Table);
        ShowSeconds();
        base.WillOpen();
    }

    protected override void DidClose()
    {
        InterstitialsController?.OnAdClosed -= AdClosed;
        DontShowAds?.Invoke();
        base.DidClose();
    }

    protected override void OnDestroy()
    {
        // Cleared so that the owner is not called any more once the panel is destroyed.
        DontShowAds = null;
        InterstitialsController?.OnAdClosed -= AdClosed;
        if (RemoteConfig.HasInstance)
            RemoteConfig.Instance?.OnFetchComplete -= UpdateRemoteConfigParameters;
        base.OnDestroy();
    }

    private static void UpdateRemoteConfigParameters()
    {
        // A missing, zero or negative value leaves ShowTime as it is. A new one counts from the
        // next opening, since a running countdown has already copied the old one.
        if (RemoteConfig.Instance?.GetValue<int>("ads_panel_show_time") is > 0 and var seconds)
            ShowTime = seconds;
    }

    private void Init()
    {
        // WillOpen comes here at every opening, but the handler may be added only once, as
        // OnDestroy removes it once.
        if (_isInit)
            return;
        _isInit = true;
        RemoteConfig.Instance?.OnFetchComplete += UpdateRemoteConfigParameters;
        UpdateRemoteConfigParameters();
    }

    private void ShowSeconds()
    {
        // Rounds to the nearest second, so 29.6 shows 30, and 0 already appears during the last
        // half second.
        var seconds = (int)MathF.Round(_timeRemaining);
        if (seconds == _shownSeconds)
            return;
        _shownSeconds = seconds;
        Text = Localization.Localize("COMMON_SHOW_AD_TIMEOUT", Table).Replace("%S", seconds.ToString(CultureInfo.InvariantCulture), StringComparison.Ordinal);
    }

    private void OnShowAdButtonPressed()
    {
        // Without a controller the press does nothing and the countdown goes on.
        if (_isPressed || InterstitialsController is not { } controller)
            return;
        _isPressed = true;
        // Attached before the ad is requested, so that a close reported during that call is not
        // missed.
        controller.OnAdClosed += AdClosed;
        Log.Info($"AdsPanel: ad unit {AdUnit} passed");
        OkButton?.SetActive(false);
        OkButton = null;
        Text = Localization.Localize("COMMON_AD_OPENING", Table);
        // The duration logged is the seconds still left: a press 10 seconds into 30 gives 20.
        Analytics.LogEvent(Category, "ShowAd", new Dictionary<string, string?> { ["Duration"] = _shownSeconds.ToString(CultureInfo.InvariantCulture) });
        controller.ShowInterstitialForced(AdId, AdUnit, immediately: true);
    }

    private void AdClosed() => Close();
}
