namespace Ostrel.Service.Ads;

/// <summary>A network that the program doesn't serve: it only remembers that its question was shown.</summary>
public sealed class AppLovinAdsInitializer : IAdsInitializer
{
    private const string Key = "IsAppLovinPrivacyAlertShown";

    private bool? _isPrivacyAlertShown;

    public event Action<bool>? InitializationComplete;

    public bool IsAvailable { get; private set; }
    public bool IsInitialized => false;

    public bool IsPrivacyAlertShown
    {
        get => _isPrivacyAlertShown ??= PreferencesEx.GetBool(Key);
        set
        {
            _isPrivacyAlertShown = value;
            PreferencesEx.SetBool(Key, value);
            PreferencesEx.Save();
        }
    }

    public void SetAvailable() => IsAvailable = true;

    /// <summary>Whoever has seen the question is told at once that no ads will come.</summary>
    public void Initialize()
    {
        if (IsPrivacyAlertShown)
            InitializationComplete?.Invoke(false);
    }
}
