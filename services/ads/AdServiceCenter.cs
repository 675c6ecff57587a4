/*
 * Holds the ads that AdLoader fetches, one unit for each place, and shows them through the
 * interface provider. TryToShowAd finds the ad, prepares it, applies its delays and reports the
 * start once it is on the screen; the provider's callback leads to FinishAd, which reports the end
 * and follows the button's link. New units replace and dispose the old ones. Expired ads and a
 * long stay in the background make it ask for more.
 */
using Ostrel.Service.Core;
using Ostrel.Service.Links;

namespace Ostrel.Service.Ads;

/// <summary>Decides at each named moment whether the maker's own ad for it may show, and tells the server what became of it.</summary>
public sealed class AdServiceCenter : IDisposable
{
    private const string Category = "AdService";

    // Whoever comes back after more whole minutes finds new ads.
    private const int LongPauseMinutes = 10;

    private readonly AdLoader _loader;
    private readonly IInterfaceProvider _interfaceProvider;
    private readonly AppAnalytics _analytics = ServiceInitializer.Require<AppAnalytics>();
    /// <summary>
    /// Skipped moments by ad unit id. The counts stay when new ads arrive, so a new ad in the same
    /// place goes on from them.
    /// </summary>
    private readonly Dictionary<string, int> _triggers = [];
    private IReadOnlyDictionary<string, AdUnit>? _adUnits;
    private DateTime? _pause;

    public AdServiceCenter(IStatesProvider statesProvider, IInterfaceProvider interfaceProvider)
    {
        _interfaceProvider = interfaceProvider;
        _loader = new(statesProvider, interfaceProvider.SupportedAdTypes);
        // Subscribed before the first question, so that its answer can't be missed.
        _loader.AdUnitsUpdated += OnAdUnitsUpdated;
        _loader.FillAdUnits();
    }

    public IAd? Ad(string? adUnitId) => adUnitId == null ? null : _adUnits?.GetValueOrDefault(adUnitId)?.Ad;
    public T? Ad<T>(string? adUnitId) where T : class, IAd => Ad(adUnitId) as T;

    /// <summary>True when an ad for this moment is on the screen now.</summary>
    public bool TryToShowAd(string? adUnitIdentifier)
    {
        // One expired ad in any place is enough. While an answer is awaited nothing is asked, as
        // the loader would note it down as one more question.
        if (HasExpiredAds() && !_loader.IsBusy)
            _loader.FillAdUnits();
        if (Ad(adUnitIdentifier) is not { IsExpired: false } ad)
            return false;

        // Its picture may have failed to come.
        ad.Prepare(_interfaceProvider);
        // The delay comes first, so a moment counts towards it even when the ad isn't ready. An ad
        // that isn't ready or is refused by the provider reports no start.
        if (NeedToDelay(adUnitIdentifier!, ad) || !ad.IsReady
            || !_interfaceProvider.ShowAd(ad, (shown, action) => FinishAd(adUnitIdentifier!, shown, action)))
            return false;
        StartAd(adUnitIdentifier!, ad);
        return true;
    }

    /// <summary>The program goes to the background, or comes back.</summary>
    public void OnApplicationPause(bool paused)
    {
        if (paused)
            _pause = WallClock.Utc;
        else if (_pause is { } since && (int)(WallClock.Utc - since).TotalMinutes > LongPauseMinutes)
            _loader.FillAdUnits();
    }

    public void Dispose()
    {
        // Unsubscribed before the ads are dropped, so a late answer can't bring in new ones that
        // nobody would dispose.
        _loader.AdUnitsUpdated -= OnAdUnitsUpdated;
        _loader.Dispose();
        DropAds();
    }

    private static Dictionary<string, string?> Facts(string adUnitIdentifier, IAd ad) =>
        new() { ["Info"] = ad.CampaignId, ["Id"] = ad.AdId, ["AdditionalId"] = adUnitIdentifier };

    private bool HasExpiredAds()
    {
        if (_adUnits != null)
            foreach (var (_, unit) in _adUnits)
                if (unit.Ad is { IsExpired: true })
                    return true;
        return false;
    }

    /// <summary>Only what the first two rules let pass counts for the third.</summary>
    private bool NeedToDelay(string adUnitIdentifier, IAd ad)
    {
        if (_analytics.TimeSinceStartup < ad.SessionStartDelay || _analytics.LaunchesAfterInstall < ad.InitialSessionsCountDelay)
            return true;
        // With a TriggerCountDelay of 2 the counts 0 and 1 are skipped and raised; the third
        // moment finds 2 and passes, as do later ones, since the count then stands still. A delay
        // of 0 passes at once.
        var count = _triggers.GetValueOrDefault(adUnitIdentifier);
        if (count >= ad.TriggerCountDelay)
            return false;
        _triggers[adUnitIdentifier] = count + 1;
        return true;
    }

    private void StartAd(string adUnitIdentifier, IAd ad)
    {
        _loader.StartAdImpression(ad);
        Analytics.LogEvent(Category, "StartImpression", Facts(adUnitIdentifier, ad));
    }

    private void FinishAd(string adUnitIdentifier, IAd ad, AdAction? action)
    {
        _loader.FinishAdImpression(ad, action);
        // A new dictionary for each event, so the reason added here stays out of the others.
        var facts = Facts(adUnitIdentifier, ad);
        facts["Reason"] = action?.Id ?? "back";
        Analytics.LogEvent(Category, "FinishImpression", facts);
        if (string.IsNullOrEmpty(action?.TargetURL))
            return;
        var url = AppIds.Instance.ReplaceSelfScheme(action.TargetURL)!;
        // A link into the program itself goes to the launch manager with the place and the ad it
        // came from, and leads nowhere if there is no manager.
        if (AppIds.Instance.SchemeByURL(url) == OpenURLManager.OwnScheme)
            ServiceInitializer.Instance<IInternalLaunchManager>()?.OpenUrl(url, adUnitIdentifier, ad.AdId, Category, "adservice");
        else
            OpenURLManager.OpenURL(url);
    }

    private void OnAdUnitsUpdated(IReadOnlyDictionary<string, AdUnit>? adUnits)
    {
        // Must come before the assignment, or it would dispose the new ads instead of the old.
        DropAds();
        _adUnits = adUnits;
        foreach (var unit in adUnits?.Values ?? [])
            unit.Ad?.Prepare(_interfaceProvider);
    }

    /// <summary>With their pictures.</summary>
    private void DropAds()
    {
        foreach (var unit in _adUnits?.Values ?? [])
            (unit.Ad as IDisposable)?.Dispose();
        // Keeps Ad from handing out disposed ads, and makes a second call harmless.
        _adUnits = null;
    }
}
