using System.Text.Json;
using System.Text.Json.Nodes;
using Ostrel.Service.Configs;
using static Ostrel.Service.RateRule;

namespace Ostrel.Service;

/// <summary>
/// Decides when and where the user may be asked to rate the program, by rules of the server.
/// Which of them holds follows from the user's last answer.
/// </summary>
/// <remarks>Belongs to the main thread. Each one that is made counts as a launch.</remarks>
public sealed class RateNotificationCenter : IDisposable
{
    private const string Tag = "rateConfig";

    private const string RulesFileName = "RateRules.json";
    private const string CurrentStateFileName = "RateState.json";

    private readonly IConfigDataProvider? _configDataProvider;
    private readonly Dictionary<RuleType, RateRule> _rules = [];
    private Dictionary<ConditionType, long> _currentState = NowState();
    private RuleType _activeRuleType = RuleType.Update;
    private bool? _isAvailable;

    public RateNotificationCenter(IConfigDataProvider? configDataProvider)
    {
        _configDataProvider = configDataProvider;
        if (configDataProvider != null)
            configDataProvider.DataFetchCompleted += TakeRules;
        LoadState();
        UpdateState();
        LoadRules();
        TakeRules(Tag);
        Save();
    }

    /// <summary>The user's answer; the rules of the same name hold from then on.</summary>
    public enum UserActionType { Ignore = 2, Like = 3, Feedback = 4, NoFeedback = 5, Native = 6 }

    private enum RuleType { None = 0, Update = 1, Ignore = 2, Like = 3, Feedback = 4, NoFeedback = 5, Native = 6 }

    /// <summary>Whether low ratings go to a letter instead; null where the rules leave it open.</summary>
    public bool? FilteringEnabled { get; set; }

    /// <summary>A desktop has no store that asks by itself.</summary>
    public bool IsNativeRateSupported { get; internal init; }

    public string ActiveRuleString => _activeRuleType.ToString();

    private static long Today => WallClock.Utc.Ticks / TimeSpan.TicksPerDay;

    public void Dispose()
    {
        if (_configDataProvider != null)
            _configDataProvider.DataFetchCompleted -= TakeRules;
    }

    /// <summary>Runs the action if the prompt may appear at this place.</summary>
    public bool TryShow(string identifier, Action? action)
    {
        if (action == null || !AvailableToShow(identifier))
            return false;
        action();
        return true;
    }

    /// <summary>The same for the prompt of the store.</summary>
    public bool TryShowNativeRate(string identifier, Action? action)
    {
        if (action == null || !IsNativeRateSupported || !_rules.TryGetValue(RuleType.Native, out var rule)
            || !rule.Holds(_currentState, Today) || !rule.WhereToShow.Contains(identifier))
            return false;
        action();
        ChangeState(UserActionType.Native);
        return true;
    }

    /// <summary>Settled at the first question for the whole run.</summary>
    public bool AvailableToShow() => _isAvailable ??= _rules.TryGetValue(_activeRuleType, out var rule) && rule.Holds(_currentState, Today);

    public bool AvailableToShow(string identifier) =>
        AvailableToShow() && _rules.TryGetValue(_activeRuleType, out var rule) && rule.WhereToShow.Contains(identifier);

    /// <summary>Nobody is asked again in this run.</summary>
    public void ChangeState(UserActionType type)
    {
        Log.Info($"RateNotificationCenter.ChangeState: from: {_activeRuleType} to: {(RuleType)type}");
        _activeRuleType = (RuleType)type;
        _currentState[ConditionType.OpenContentCount] = _currentState[ConditionType.LaunchAfterLastShow] = _currentState[ConditionType.IsNewVersion] = 0;
        _currentState[ConditionType.TimeAfterLastShow] = Today;
        Save();
        _isAvailable = false;
    }

    /// <summary>Content was looked at.</summary>
    public void ShowContent() => _currentState[ConditionType.OpenContentCount]++;

    public void Save()
    {
        var state = new JsonObject([.. _currentState.Select(entry => KeyValuePair.Create(entry.Key.ToString(), (JsonNode?)entry.Value))]);
        Utils.WriteAllTextSafe(InProfile(CurrentStateFileName), Json.Serialize(new JsonObject { ["ruleType"] = ActiveRuleString, ["state"] = state }));
    }

    private static string InProfile(string file) => Path.Combine(Paths.PersistentDataPath, file);

    private static Dictionary<ConditionType, long> NowState() => new()
    {
        [ConditionType.TimeAfterUpdate] = Today,
        [ConditionType.TimeAfterLastShow] = Today,
        [ConditionType.LaunchAfterUpdateCount] = 0,
        [ConditionType.LaunchAfterLastShow] = 0,
        [ConditionType.OpenContentCount] = 0,
        [ConditionType.IsNewVersion] = 1,
    };

    private static RuleType Named(string? name) => Enum.GetValues<RuleType>().FirstOrDefault(type => type.ToString() == name);

    private static void PrintError(string name, string message) => Log.Error($"RateNotificationCenter.{name}: {message}");

    /// <summary>Null for a file that isn't there, and, after a line, for one without an object.</summary>
    private static JsonObject? Read(string file, string name)
    {
        var path = InProfile(file);
        if (!File.Exists(path))
            return null;
        if (Utils.ReadAllTextSafe(path) is not { Length: > 0 } text)
            PrintError(name, "Can't load file");
        else if (JsonHelper.ParseToJsonTree(text) is JsonObject json)
            return json;
        else
            PrintError(name, "Can't parce file");
        return null;
    }

    private void LoadState()
    {
        if (Read(CurrentStateFileName, nameof(LoadState)) is not { } stored
            || Named(JsonHelper.ParseString(stored["ruleType"])) is not (not RuleType.None and var type))
            return;
        _activeRuleType = type;
        if (stored["state"] is JsonObject state)
            foreach (var (entry, value) in Entries(state))
                _currentState[entry] = value;
    }

    private void UpdateState()
    {
        _currentState[ConditionType.LaunchAfterUpdateCount]++;
        _currentState[ConditionType.LaunchAfterLastShow]++;
        if (!Versions.IsNewVersionLaunch)
            return;
        _currentState[ConditionType.LaunchAfterUpdateCount] = _currentState[ConditionType.IsNewVersion] = 1;
        _currentState[ConditionType.TimeAfterUpdate] = Today;
    }

    private void LoadRules()
    {
        if (Read(RulesFileName, nameof(LoadRules)) is not { } rules)
            return;
        try
        {
            foreach (var (name, value) in rules)
                if (value is JsonObject rule && Named(name) is not RuleType.None and var type && Parse(rule) is { } parsed)
                    _rules[type] = parsed;
            FilteringEnabled = Truth(rules["filtering"]);
        }
        catch (FormatException e)
        {
            PrintError(nameof(LoadRules), e.Message);
        }
    }

    private static bool? Truth(JsonNode? node) => node?.GetValueKind() switch
    {
        null => null,
        JsonValueKind.True => true,
        JsonValueKind.False => false,
        JsonValueKind.Number => JsonHelper.ParseDouble(node) != 0,
        _ => bool.Parse(JsonHelper.ParseString(node) ?? ""),
    };

    private void TakeRules(string tag)
    {
        if (tag != Tag || _configDataProvider?.Data(Tag) is not { } node)
            return;
        if (!Utils.WriteAllTextSafe(InProfile(RulesFileName), Json.Serialize(node)))
            Log.Error("RateNotificationCenter.ParseRules(): config file not saved: " + InProfile(RulesFileName));
        LoadRules();
    }
}
