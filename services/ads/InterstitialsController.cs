/*
 * Decides at each moment whether an ad may cover the window, shows it from that moment's waterfall
 * and loads again after it closes. TryToShowInterstitial goes through CanShowAd to Show, while
 * ShowInterstitialForced skips the rules. Request builds waterfalls on demand from _adInfos, and
 * they share the ad objects in _adUnitToAd. Opening and Closed keep AdInProgress, which holds back
 * new rules while an ad is open. Destroy belongs at the end, as it stores the session length and
 * takes back the quit check.
 */
using System.Collections;

namespace Ostrel.Service.Ads;

/// <summary>The one way to ads that cover the window. Without rules, a network and consent it does nothing.</summary>
public sealed partial class InterstitialsController
{
    private const string MediumSessionKey = "MediumSession";
    private const float UsualSession = 60;

    // Of six sessions the last one counts as one.
    private const int Memory = 5;

    private readonly InterstitialsSettings _settings;
    /// <summary>
    /// By moment. Request fills it, and it is emptied when the rules change.
    /// </summary>
    private readonly Dictionary<string, InterstitialWaterfall> _interstitials = [];
    /// <summary>
    /// By the ID of the place, and kept when the rules change. Two moments that name the same place
    /// share one ad and its load state.
    /// </summary>
    private readonly Dictionary<string, IInterstitialAd> _adUnitToAd = [];
    private Dictionary<string, AdInfo> _adInfos = [];
    /// <summary>
    /// Null until IsSupported has first said true.
    /// </summary>
    private AdCenter? _adCenter;
    private bool _areRulesWaiting;

    public InterstitialsController(InterstitialsSettings? settings)
    {
        _settings = settings ?? new();
        var isSupported = _settings.IsSupported();
        CrashReporterHelper.SetCustomKey("AdSupported", isSupported ? "true" : "false");
        if (isSupported)
            CreateRules();
    }

    public InterstitialsController(Func<bool> isSupported) : this(new InterstitialsSettings { IsSupported = isSupported }) { }

    public event Action? OnAdOpening;
    public event Action? OnAdClosed;

    /// <summary>One covers the window.</summary>
    public bool AdInProgress { get; private set; }

    /// <summary>None while ads aren't supported.</summary>
    public AdCenter? AdCenter
    {
        get
        {
            // Support may come after construction: the first read that finds it does what the
            // constructor left undone.
            if (_adCenter == null && _settings.IsSupported())
                CreateRules();
            return _adCenter;
        }
    }

    /// <summary>The place that is ready for a moment.</summary>
    public string? LoadedAdUnit(string? adId) => adId == null ? null : _interstitials.GetValueOrDefault(adId)?.AdUnit;

    /// <summary>A moment at which an ad may come.</summary>
    public void TryToShowInterstitial(string adId)
    {
        // When CanShowAd says true it has found the moment in _adInfos, so the indexer can't miss.
        if (CanShowAd(adId))
            Show(_adInfos[adId], null, isImmediate: false);
    }

    /// <summary>Without asking the rules.</summary>
    public void ShowInterstitialForced(string adId, string? unitId, bool immediately)
    {
        // Whether an ad is loaded isn't asked here; the waterfall shows nothing when none is
        // ready.
        if (_interstitials.ContainsKey(adId) && _adInfos.TryGetValue(adId, out var info))
            Show(info, unitId, immediately);
    }

    /// <summary>The whole decision: asking counts as an opportunity.</summary>
    public bool CanShowAd(string adId)
    {
        // A moment that falls in the pause between two ads ends here, so neither the Try event nor
        // the two rule checks below hear of it.
        if (!_settings.IsSupported() || AdCenter is not { } rules || rules.NeedTimeDelayBtwAds() || !_adInfos.TryGetValue(adId, out var info))
            return false;
        Tell("Try", info, info.AdUnits.FirstOrDefault());
        if (rules.ShouldDelayAd(adId))
            return Refuse("Delay");
        if (rules.ShouldIgnoreAd(adId))
            return Refuse("Ignore");
        if (_interstitials.GetValueOrDefault(adId) is { IsLoaded: true })
            return true;
        // Starts a load for a later moment; this one is refused even if the ad should arrive at
        // once.
        Request(adId);
        return Refuse("NotLoaded");

        bool Refuse(string why)
        {
            Tell(why, info, info.AdUnits.FirstOrDefault());
            return false;
        }
    }

    /// <summary>At the end of the program.</summary>
    public void Destroy()
    {
        // A running average in which the stored value weighs five and this session one: with 60
        // stored, a session of 120 seconds gives (5 × 60 + 120) / 6 = 70. CreateRules reads it at
        // the next start.
        PreferencesEx.SetFloat(MediumSessionKey, (float)(((Memory * PreferencesEx.GetFloat(MediumSessionKey, UsualSession)) + Clock.Real) / (Memory + 1)));
        Log.Info("Ads: Destroy controller");
        // Uses the field, because the property could create an AdCenter only to destroy it.
        _adCenter?.OnRulesUpdated -= ParseAdInfos;
        _adCenter?.Destroy();
        foreach (var waterfall in _interstitials.Values)
            waterfall.Destroy();
        _interstitials.Clear();
        ApplicationExtensions.RemoveCanQuitCheck(CanQuit);
    }

    private static void Tell(string action, AdInfo info, AdUnit? unit, string? unitId = null)
    {
        var parameters = new Dictionary<string, string?> { ["AdditionalId"] = info.AdID };
        // When the place isn't in the info, the ID that was asked for is reported, without a type.
        if ((unit?.ID ?? unitId) is { } id)
            parameters["Id"] = id;
        if (unit != null)
            parameters["Type"] = unit.Type.ToString();
        Analytics.LogEvent("Ad", action, parameters);
    }

    /// <summary>What is being loaded would call into a program that has ended.</summary>
    private bool CanQuit() => !_interstitials.Values.Any(static waterfall => waterfall.IsPerforming);

    private void CreateRules()
    {
        _adCenter = new(PreferencesEx.GetFloat(MediumSessionKey, UsualSession));
        // Reads what the new AdCenter already holds; later rules come through the event.
        ParseAdInfos();
        _adCenter.OnRulesUpdated += ParseAdInfos;
        ApplicationExtensions.AddCanQuitCheck(CanQuit);
    }

    /// <summary>Loads what was used or has failed once more.</summary>
    private void Request(string adId)
    {
        if (!_interstitials.TryGetValue(adId, out var waterfall))
        {
            if (!_adInfos.TryGetValue(adId, out var info))
                return;
            _interstitials[adId] = waterfall = Build(info);
        }

        // Has to come before LoadAd, which passes over ads that were shown or have failed until
        // Refresh clears them.
        waterfall.Refresh();
        waterfall.LoadAd();
    }

    private InterstitialWaterfall Build(AdInfo info)
    {
        var waterfall = new InterstitialWaterfall(info.AdUnits.Select(AdOf).OfType<IInterstitialAd>());
        waterfall.OnAdOpening += Opening;
        waterfall.OnAdClosed += Closed;
        waterfall.OnShowAd += place =>
        {
            if (info.AdUnits.FirstOrDefault(unit => unit.ID == place) is not { } unit)
                return;
            // Counts from zero in the order of the rules: 0 means that the best place was shown, 2
            // that the third one stepped in.
            var position = info.AdUnits.ToList().IndexOf(unit);
            Log.Info($"AdsWaterfall {unit.Name} {position}");
            Analytics.LogEvent("AdsWaterfall", "Show", new Dictionary<string, string?> { ["Id"] = unit.Name, ["URL"] = $"{position}" });
        };
        // Runs after Closed, since handlers are called in the order they were added. If Closed has
        // just taken over waiting rules, this reaches the new waterfall, or does nothing when the
        // moment is gone.
        waterfall.OnAdClosed += (_, _) => Request(info.AdID);
        waterfall.OnAdFailedToLoad += static (_, _) => Analytics.LogEvent("Ad", "FailedToLoad");
        return waterfall;
    }

    private IInterstitialAd? AdOf(AdUnit unit)
    {
        if (_adUnitToAd.TryGetValue(unit.ID, out var known))
            return known;
        // OfType in Build drops the null, so the waterfall works with the places that remain.
        if (unit.Type is not (Types.GOOGLE or Types.UNITY))
        {
            Log.Warning($"Ads: {unit.Type} is present in the configuration but not supported");
            Analytics.LogEvent("AdsWaterfall", "Error", new Dictionary<string, string?> { ["Type"] = unit.Type.ToString() });
            return null;
        }

        return _adUnitToAd[unit.ID] = unit.Type == Types.GOOGLE ? new GoogleInterstitialAd(unit.ID) : new PlacementInterstitialAd(unit.ID);
    }

    private void Show(AdInfo info, string? unitId, bool isImmediate)
    {
        // Serves the report and the check that unitId belongs to this moment. Without a unitId it
        // is the first place of the list, though the waterfall may open a later one that is
        // loaded.
        var chosen = info.AdUnits.FirstOrDefault(unit => unitId == null || unit.ID == unitId);
        Tell("Show", info, chosen, unitId);
        if (!_interstitials.TryGetValue(info.AdID, out var waterfall) || (unitId != null && chosen == null))
        {
            Log.Error("InterstitialsController: unknown ad info or ad unit passed!");
            return;
        }

        // A Caller goes before the panel, and the panel opens only for a loaded place that has
        // UsePanel set. An immediate show passes both by, so a panel can ask for its ad through
        // ShowInterstitialForced without being opened again.
        if (_settings.Caller is { } caller && !isImmediate)
            caller.Run(ShowInSteps(waterfall));
        else if (_settings.OpenAdPanel is { } openPanel && !isImmediate && waterfall.AdUnit is { } ready
            && info.AdUnits.FirstOrDefault(unit => unit.ID == ready) is { UsePanel: true })
            openPanel(this, info.AdID, ready);
        else
            waterfall.Show(unitId);
    }

    private IEnumerator ShowInSteps(InterstitialWaterfall waterfall)
    {
        _settings.OnBeforeAdShow?.Invoke();
        yield return Wait.Seconds(_settings.TimeoutBeforeAd);

        // It may have been shown elsewhere meanwhile: then none closes.
        var hasClosed = !waterfall.IsLoaded;
        // Added before Show: an ad that closed at once would otherwise go unnoticed, and the wait
        // below would not end.
        waterfall.OnAdClosed += Note;
        waterfall.Show();
        yield return Wait.Until(() => hasClosed);
        waterfall.OnAdClosed -= Note;
        _settings.OnAfterAdShow?.Invoke();
        yield return Wait.Seconds(_settings.TimeoutAfterAd);

        void Note(object? sender, EventArgs e) => hasClosed = true;
    }

    private void Opening(object? sender, EventArgs e)
    {
        CrashReporterHelper.Log($"InterstitialsController.AdOpening: Type: {sender?.GetType().Name ?? "NULL"}");
        OnAdOpening?.Invoke();
        AdInProgress = true;
    }

    private void Closed(object? sender, EventArgs e)
    {
        CrashReporterHelper.Log($"InterstitialsController.AdClosed: Type: {sender?.GetType().Name ?? "NULL"}");
        OnAdClosed?.Invoke();
        // Has to be false before ParseAdInfos is called below, which would otherwise put the rules
        // off once more.
        AdInProgress = false;
        _ = _adCenter?.StartCalcDelayBtwAds();
        if (_areRulesWaiting)
            ParseAdInfos();
    }
}
