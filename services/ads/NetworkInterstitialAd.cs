/*
 * Loads and shows one place through the registered IAdNetwork and turns its answers into events.
 * Before consent LoadAd only notes the wish, and OnInitialized calls it again later. Show needs a
 * loaded ad; Refresh and Destroy both give up what is there and make the ad idle again.
 */
namespace Ostrel.Service.Ads;

/// <summary>One place of the registered network.</summary>
public abstract class NetworkInterstitialAd : IInterstitialAd
{
    // A load that says nothing for so long keeps nobody from quitting.
    private const double PatienceSeconds = 5;

    /// <summary>
    /// Looked up once, when the ad is made; a network registered afterwards isn't seen by it.
    /// </summary>
    private readonly IAdNetwork? _network = ServiceInitializer.Instance<IAdNetwork>();
    private readonly GoogleNetworkInitializer? _initializer = ServiceInitializer.Instance<GoogleNetworkInitializer>();
    private double _requestTime;
    private int _request;
    private bool _hasFailed;
    private bool _loadLater;

    protected NetworkInterstitialAd(string adUnit)
    {
        AdUnit = adUnit;
        if (_initializer == null)
            Log.Error($"{GetType().Name}: the initializer was not found");
        _initializer?.InitializationComplete += OnInitialized;
    }

    public event EventHandler? OnAdLoaded;
    public event EventHandler<InterstitialAdFailedToLoadEventArgs>? OnAdFailedToLoad;
    public event EventHandler? OnAdOpening;
    public event EventHandler? OnAdClosed;
    public event EventHandler? OnAdLeavingApplication { add { } remove { } }

    public string AdUnit { get; }
    public bool IsLoaded { get; private set; }
    public bool IsRequested { get; private set; }
    /// <summary>
    /// A load begun at second 10 holds up quitting until second 15 at most; an answer that comes
    /// later is still accepted.
    /// </summary>
    public bool IsPerforming => IsRequested && !_hasFailed && !IsLoaded && Clock.Real - _requestTime < PatienceSeconds;

    public void LoadAd()
    {
        if (_network == null || _initializer is not { IsInitialized: true })
        {
            _loadLater = true;
            return;
        }

        // Destroy raises the number too: if load 1 is given up, the number is 2 when its answer
        // comes, and the answer is dropped.
        var request = ++_request;
        (IsRequested, _hasFailed, _requestTime) = (true, false, Clock.Real);
        _network.Load(AdUnit, error =>
        {
            if (request == _request)
                Answer(error);
        });
    }

    public void Show()
    {
        // Only an answer from the network sets IsLoaded, so _network can't be null here.
        if (IsLoaded)
            _network!.Show(AdUnit, () => OnAdOpening?.Invoke(this, EventArgs.Empty), () => OnAdClosed?.Invoke(this, EventArgs.Empty));
    }

    public void Refresh() => Destroy();

    public void Destroy()
    {
        if (IsLoaded)
            _network?.Forget(AdUnit);
        _request++;
        (IsLoaded, IsRequested, _hasFailed) = (false, false, false);
    }

    private void OnInitialized(bool success)
    {
        if (!success || !_loadLater)
            return;
        // Cleared before the call, because LoadAd sets it again if it still can't load.
        _loadLater = false;
        LoadAd();
    }

    private void Answer(string? error)
    {
        if (error == null)
        {
            IsLoaded = true;
            OnAdLoaded?.Invoke(this, EventArgs.Empty);
            return;
        }

        Log.Error($"{GetType().Name}: interstitial ad failed to load an {AdUnit} with error : {error}");
        // IsRequested stays true, so a waterfall doesn't take the ad for idle until Refresh.
        _hasFailed = true;
        OnAdFailedToLoad?.Invoke(this, new(error));
    }
}
