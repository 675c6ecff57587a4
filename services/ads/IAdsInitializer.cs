namespace Ostrel.Service.Ads;

/// <summary>Starts a network once, and only with the user's consent.</summary>
public interface IAdsInitializer
{
    event Action<bool>? InitializationComplete;

    /// <summary>The rules name this network.</summary>
    bool IsAvailable { get; }
    void SetAvailable();
    bool IsInitialized { get; }
    void Initialize();
}
