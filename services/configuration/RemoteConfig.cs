using System.Globalization;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Ostrel.Service;

/// <summary>Values that tune the program without a new release, from the shipped file "remote_config.json". Each key has variants, of which the first counts.</summary>
public sealed class RemoteConfig : Singleton<RemoteConfig>
{
    private const string ConfigFileName = "remote_config.json";

    private JsonObject? _json;

    /// <summary>Values were read: whoever keeps some asks again.</summary>
    public event Action? OnFetchComplete;

    public bool IsLoaded => _json is not null;

    /// <summary>The value of a key as a T: a number, a truth, a text, or a dictionary or list of objects. The default of T when there is none.</summary>
    public T? GetValue<T>(string key)
    {
        if (_json?[key] is not JsonObject option || option["variants"] is not JsonArray variants)
            return default;
        try
        {
            var value = Plain(variants.OfType<JsonObject>().FirstOrDefault()?["variant_value"]);
            if (value is null)
                return default;
            return value is T fitting ? fitting : (T)Convert.ChangeType(value, Nullable.GetUnderlyingType(typeof(T)) ?? typeof(T), CultureInfo.InvariantCulture);
        }
        catch (Exception e) when (e is InvalidCastException or FormatException or OverflowException)
        {
            Log.Error($"RemoteConfig.GetValue: {key}: {e.Message}");
            return default;
        }
    }

    public void LoadConfig()
    {
        _json = null;
        // A missing file is no failure, and what else keeps it from being read is in the log already.
        if (Utils.LoadTextFromStreamingAssets(ConfigFileName) is not { } text)
            return;
        try
        {
            _json = Json.Parse(text) as JsonObject ?? throw new JsonException("no object");
        }
        catch (JsonException e)
        {
            Log.Error($"RemoteConfig.LoadConfig: {Paths.Shipped(ConfigFileName)} can't be read: {e.Message}");
            return;
        }

        OnFetchComplete?.Invoke();
    }

    protected override void OnCreate() => LoadConfig();

    private static object? Plain(JsonNode? node) => node switch
    {
        JsonObject map => map.ToDictionary(member => member.Key, member => Plain(member.Value)),
        JsonArray list => list.Select(Plain).ToList(),
        JsonValue value when value.TryGetValue(out bool truth) => truth,
        JsonValue value when value.TryGetValue(out long whole) => whole,
        JsonValue value when value.TryGetValue(out double number) => number,
        JsonValue value => JsonHelper.ParseString(value),
        _ => null,
    };
}
