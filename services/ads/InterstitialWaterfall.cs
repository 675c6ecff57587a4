namespace Ostrel.Service.Ads;

/// <summary>All places that serve one moment: they load side by side, and the first that is ready is shown.</summary>
public sealed class InterstitialWaterfall : IInterstitialAd
{
    private readonly List<IInterstitialAd> _ads;
    private readonly HashSet<IInterstitialAd> _fails = [];
    private IInterstitialAd? _shown;

    /// <param name="ads">The best first. One that stands there twice counts once.</param>
    public InterstitialWaterfall(IEnumerable<IInterstitialAd> ads)
    {
        _ads = [.. ads.Distinct()];
        foreach (var ad in _ads)
        {
            ad.OnAdLoaded += Loaded;
            ad.OnAdFailedToLoad += Failed;
            ad.OnAdOpening += Opening;
            ad.OnAdClosed += Closed;
            ad.OnAdLeavingApplication += Leaving;
        }
    }

    public event EventHandler? OnAdLoaded;
    public event EventHandler<InterstitialAdFailedToLoadEventArgs>? OnAdFailedToLoad;
    public event EventHandler? OnAdOpening;
    public event EventHandler? OnAdClosed;
    public event EventHandler? OnAdLeavingApplication;

    /// <summary>Carries the place that was shown.</summary>
    public event Action<string>? OnShowAd;

    public bool IsLoaded => _ads.Exists(static ad => ad.IsLoaded);
    public bool IsRequested => true;
    public bool IsPerforming => _ads.Exists(static ad => ad.IsPerforming);
    public string? AdUnit => _ads.Find(static ad => ad.IsLoaded)?.AdUnit;

    /// <summary>It was shown or has failed since its last refresh; null for one of others.</summary>
    public bool? IsFailed(IInterstitialAd ad) => _ads.Contains(ad) ? _fails.Contains(ad) : null;

    public void Refresh()
    {
        foreach (var ad in _ads)
            if (_fails.Remove(ad))
                ad.Refresh();
    }

    public void LoadAd()
    {
        var idle = _ads.FindAll(ad => !_fails.Contains(ad) && !ad.IsLoaded && !ad.IsRequested);
        Log.Info($"ADS: loading {idle.Count} ads");
        idle.ForEach(static ad => ad.LoadAd());
    }

    public void Show() => Show("");

    /// <param name="adUnit">The first that is ready when empty.</param>
    public void Show(string? adUnit)
    {
        if (_ads.Find(ad => ad.IsLoaded && (string.IsNullOrEmpty(adUnit) || ad.AdUnit == adUnit)) is { } ready)
            Show(ready);
    }

    public void Show(IInterstitialAd ad)
    {
        Log.Info($"ADS: Ad {ad.GetType().Name} {ad.AdUnit} showing.");
        _shown = ad;
        ad.Show();
        _fails.Add(ad);
        OnShowAd?.Invoke(ad.AdUnit ?? "");
    }

    /// <summary>The places live on in the next waterfall.</summary>
    public void Destroy()
    {
        foreach (var ad in _ads)
        {
            ad.OnAdLoaded -= Loaded;
            ad.OnAdFailedToLoad -= Failed;
            ad.OnAdOpening -= Opening;
            ad.OnAdClosed -= Closed;
            ad.OnAdLeavingApplication -= Leaving;
            ad.Destroy();
        }
    }

    private void Loaded(object? sender, EventArgs e) => OnAdLoaded?.Invoke(sender, e);
    private void Leaving(object? sender, EventArgs e) => OnAdLeavingApplication?.Invoke(sender, e);

    private void Failed(object? sender, InterstitialAdFailedToLoadEventArgs e)
    {
        if (sender is IInterstitialAd ad && _ads.Contains(ad))
            _fails.Add(ad);
        OnAdFailedToLoad?.Invoke(sender, e);
    }

    // One place may serve several moments: only the one that has shown it tells of it.
    private void Opening(object? sender, EventArgs e)
    {
        if (sender == _shown)
            OnAdOpening?.Invoke(sender, e);
    }

    private void Closed(object? sender, EventArgs e)
    {
        if (sender != _shown)
            return;
        _shown = null;
        OnAdClosed?.Invoke(sender, e);
    }
}
