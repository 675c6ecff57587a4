/*
 * Starts the registered IAdNetwork and passes its answer on through InitializationComplete, where
 * interstitial ads listen for their chance to load. _isAsking blocks a second question while one
 * is open. After a refusal IsInitialized stays false, so Initialize may ask again.
 */
namespace Ostrel.Service.Ads;

/// <summary>Asks for consent and starts the registered network.</summary>
public sealed class GoogleNetworkInitializer : IAdsInitializer
{
    private bool _isAsking;

    public event Action<bool>? InitializationComplete;

    public bool IsAvailable { get; private set; }
    public bool IsInitialized { get; private set; }

    public void SetAvailable() => IsAvailable = true;

    public void Initialize()
    {
        if (IsInitialized || _isAsking || ServiceInitializer.Instance<IAdNetwork>() is not { } network)
            return;
        _isAsking = true;
        network.Begin(isAllowed =>
        {
            (_isAsking, IsInitialized) = (false, isAllowed);
            Log.Info($"GoogleNetworkInitializer: {(isAllowed ? "initialised" : "no consent")}");
            // Comes after the flags are set, because a listener that loads at once checks
            // IsInitialized.
            InitializationComplete?.Invoke(isAllowed);
        });
    }
}
