using System.Text.Json;

namespace Ostrel;

/// <summary>What tells one edition or deployment of the program from another: names, server addresses, identifiers of services. They stand in the shipped
/// file "edition.json", where an empty text means that there is none.</summary>
public static class Edition
{
    private const string FileName = "edition.json";

    private static Dictionary<string, string>? _entries;

    static Edition() => Engine.OnReset(() => _entries = null);

    public static string Text(string name, string defaultValue = "") =>
        (_entries ??= Read()).TryGetValue(name, out var value) && value.Length > 0 ? value : defaultValue;

    private static Dictionary<string, string> Read()
    {
        try
        {
            return JsonSerializer.Deserialize<Dictionary<string, string>>(Utils.LoadBinaryFromStreamingAssets(FileName)) ?? [];
        }
        catch (JsonException e)
        {
            Log.Error($"{FileName} can't be read: {e.Message}");
            return [];
        }
    }
}
