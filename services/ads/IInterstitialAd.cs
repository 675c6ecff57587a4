namespace Ostrel.Service.Ads;

/// <summary>An ad that covers the window, from one place of one network.</summary>
public interface IInterstitialAd
{
    event EventHandler? OnAdLoaded;
    event EventHandler<InterstitialAdFailedToLoadEventArgs>? OnAdFailedToLoad;
    event EventHandler? OnAdOpening;
    event EventHandler? OnAdClosed;
    event EventHandler? OnAdLeavingApplication;

    /// <summary>Forgets what was used or has failed.</summary>
    void Refresh();
    void LoadAd();
    bool IsLoaded { get; }
    bool IsRequested { get; }

    /// <summary>A load is on its way: the program waits with its end.</summary>
    bool IsPerforming { get; }
    string? AdUnit { get; }
    void Show();
    void Destroy();
}
