using System.Globalization;
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;
using Ostrel.Service.Configs;
using Ostrel.Service.Links;

namespace Ostrel.Service;

/// <summary>Values that tune the program without a new release. Each key has variants, of which this user keeps one that was drawn for them.</summary>
/// <remarks>Belongs to the main thread. The server's last answer counts, and the shipped file where there is none that can be read.</remarks>
public sealed partial class RemoteConfig : Singleton<RemoteConfig>
{
    private const string ConfigFileName = "remote_config.json";
    private const string Tag = "config";

    // What links have set, until the program ends.
    private readonly Dictionary<string, string> _abTestUrlParams = [];
    private readonly Dictionary<string, string> _valueUrlsParams = [];

    private Dictionary<string, object?>? _json;
    private IConfigDataProvider? _configDataProvider;

    /// <summary>Values were read: whoever keeps some asks again.</summary>
    public event Action? OnFetchComplete;

    public bool IsLoaded => _json is not null;

    private static string StoredPath => Path.Combine(Paths.PersistentDataPath, ConfigFileName);

    /// <summary>Takes the server's configuration whenever the provider has it.</summary>
    public void Init(IConfigDataProvider provider)
    {
        _configDataProvider = provider;
        provider.DataFetchCompleted += ConfigFetchCompleted;
        ConfigFetchCompleted(Tag);
    }

    /// <summary>The value of a key as a T: a number, a truth, a text, or a dictionary or list of objects. The default of T when there is none.</summary>
    public T? GetValue<T>(string key)
    {
        var type = Nullable.GetUnderlyingType(typeof(T)) ?? typeof(T);
        // Any page can make a link: it may switch and tune, but never say where to send what.
        var fromLink = type.IsPrimitive ? _valueUrlsParams.GetValueOrDefault(key) : null;
        if (_json is null || (fromLink ?? GetVariantForUrl(key) ?? GetOption(key)) is not { } value)
            return default;
        try
        {
            return value is T fitting ? fitting : (T)Convert.ChangeType(value, type, CultureInfo.InvariantCulture);
        }
        catch (Exception e) when (e is InvalidCastException or FormatException or OverflowException)
        {
            PrintError("GetValue", $"{key}: {e.Message}");
            return default;
        }
    }

    public void LoadConfig()
    {
        var stored = File.Exists(StoredPath) ? Utils.ReadAllTextSafe(StoredPath) : null;
        _json = Json.Deserialize(stored) as Dictionary<string, object?>;
        if (_json is null && File.Exists(StoredPath))
            PrintError("LoadConfig", $"{StoredPath} can't be read, the shipped one serves");
        _json ??= Json.Deserialize(Utils.LoadTextFromStreamingAssets(ConfigFileName)) as Dictionary<string, object?>;
        if (_json is null)
            PrintError("LoadConfig", $"{ConfigFileName} can't be read");
        else
            OnFetchComplete?.Invoke();
    }

    /// <summary>A link "abtest/KEY=2" chooses a variant, "config/KEY=VALUE" sets a number or a truth. False for any other.</summary>
    public bool OpenURLManagerOpenedByURL(string path)
    {
        if (ABTestUrlPattern().Match(path) is { Success: true } variant)
            _abTestUrlParams[variant.Groups[1].Value] = variant.Groups[2].Value;
        else if (ValueUrlPattern().Match(path) is { Success: true } value)
        {
            Log.Info($"RemoteConfig.OpenURLManagerOpenedByURL: {value.Groups[1]} {value.Groups[2]}");
            _valueUrlsParams[value.Groups[1].Value] = value.Groups[2].Value;
        }
        else
            return false;
        OnFetchComplete?.Invoke();
        return true;
    }

    protected override void OnCreate()
    {
        LoadConfig();
        OpenURLManager.Instance?.OpenedByURL += OpenURLManagerOpenedByURL;
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        if (OpenURLManager.HasInstance)
            OpenURLManager.Instance!.OpenedByURL -= OpenURLManagerOpenedByURL;
        if (_configDataProvider != null)
            _configDataProvider.DataFetchCompleted -= ConfigFetchCompleted;
    }

    [GeneratedRegex(@"abtest/(\S*)=(\d*)")]
    private static partial Regex ABTestUrlPattern();

    [GeneratedRegex(@"config/(\S*)=(\S*)")]
    private static partial Regex ValueUrlPattern();

    private static void PrintError(string name, string message) => Log.Error($"RemoteConfig.{name}: {message}");

    private static List<Dictionary<string, object?>> Variants(object? option) =>
        option is Dictionary<string, object?> map && map.GetValueOrDefault("variants") is List<object?> variants
            ? [.. variants.OfType<Dictionary<string, object?>>()]
            : [];

    private void ConfigFetchCompleted(string tag)
    {
        if (tag != Tag || _configDataProvider?.Data(Tag) is not { } node)
            return;
        if (node is not JsonObject)
        {
            PrintError("ParseConfig", "the server's configuration is none");
            return;
        }
        if (!Utils.WriteAllTextSafe(StoredPath, Json.Serialize(node)))
            Log.Error($"RemoteConfig.ParseConfig(): config file not saved: {StoredPath}");
        LoadConfig();
    }

    private object? GetVariantForUrl(string key) =>
        _abTestUrlParams.TryGetValue(key, out var index) && short.TryParse(index, NumberStyles.None, CultureInfo.InvariantCulture, out var number)
            ? Variants(_json!.GetValueOrDefault(key)).ElementAtOrDefault(number)?.GetValueOrDefault("variant_value") : null;

    private object? GetOption(string key)
    {
        if (Variants(_json!.GetValueOrDefault(key)) is not { Count: > 0 } variants)
            return null;
        // A new version makes everybody draw again.
        var name = $"config-{key}-{((Dictionary<string, object?>)_json![key]!).GetValueOrDefault("version") as string}";
        var chosen = Preferences.Int(name) ?? -1;
        if (chosen == -1)
        {
            chosen = Draw(variants);
            Log.Info($"RemoteConfig: For optional value [{key}] the [{chosen}] key is selected.");
            Analytics.LogEvent("RemoteConfig",
                new OrderedDictionary<string, string?> { ["Id"] = key, ["Status"] = chosen.ToString(CultureInfo.InvariantCulture) });
            Preferences.Set(name, chosen);
            Preferences.Save();
        }
        return variants[Math.Clamp(chosen, 0, variants.Count - 1)].GetValueOrDefault("variant_value");
    }

    private static int Draw(List<Dictionary<string, object?>> variants)
    {
        var weights = variants.Select(variant => Weight(variant.GetValueOrDefault("variant_weight"), 1f / variants.Count)).ToList();
        var lot = RandomSource.Value * weights.Sum();
        var sum = 0f;
        for (var i = 0; i < weights.Count; i++)
        {
            if (weights[i] < 0.00001f)
                continue;
            sum += weights[i];
            if (lot <= sum)
                return i;
        }
        return 0;
    }

    private static float Weight(object? weight, float usual)
    {
        if (weight is null)
            return usual;
        if (JsonHelper.GetDouble(weight) is { } number)
            return (float)number;
        Log.Error($"Error converting weight {weight}. Using the default value.");
        return usual;
    }
}
