using Ostrel.Service.Configs;

namespace Ostrel.Service;

/// <summary>Decides when and where the user may be asked to rate the program.</summary>
public sealed class RateNotificationCenter
{
    private readonly IConfigDataProvider? _configDataProvider;

    public RateNotificationCenter(IConfigDataProvider? configDataProvider)
    {
        _configDataProvider = configDataProvider;
        ActiveRuleString = _configDataProvider?.Data("rateConfig") == null ? "Update" : "";
    }

    /// <summary>The user's answer; the rules of the same name hold from then on.</summary>
    public enum UserActionType { Ignore = 2, Like = 3, Feedback = 4, NoFeedback = 5, Native = 6 }

    /// <summary>Whether low ratings go to a letter instead; null where the rules leave it open.</summary>
    public bool? filteringEnabled { get; set; }

    /// <summary>A desktop has no store that asks by itself.</summary>
    public bool IsNativeRateSupported { get; } = false;

    public string ActiveRuleString { get; }

    /// <summary>Runs the action if the prompt may appear at this place.</summary>
    public bool TryShow(string identifier, Action? action) => false;

    /// <summary>The same for the prompt of the store.</summary>
    public bool TryShowNativeRate(string identifier, Action? action) => false;

    public bool AvailableToShow() => false;
    public bool AvailableToShow(string identifier) => false;

    public void ChangeState(UserActionType type) { }

    /// <summary>Content was looked at.</summary>
    public void ShowContent() { }

    public void Save() { }
}
