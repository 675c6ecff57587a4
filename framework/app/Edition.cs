using System.Collections.Concurrent;
using System.Text.Json;

namespace Ostrel;

/// <summary>What tells one edition or deployment of the program from another: names, server addresses, identifiers of services. They stand in the shipped
/// file "edition.json", where an empty text means that there is none. A file of that name in the profile stands over it, entry by entry.</summary>
public static class Edition
{
    private const string FileName = "edition.json";

    private static readonly ConcurrentDictionary<string, string> _addresses = new(StringComparer.Ordinal);
    private static Lazy<Dictionary<string, string>> _entries = new(Read);

    static Edition() => Engine.OnReset(() =>
    {
        _entries = new(Read);
        _addresses.Clear();
    });

    public static string Text(string name, string defaultValue = "") =>
        _entries.Value.TryGetValue(name, out var value) && value is { Length: > 0 } ? value : defaultValue;

    /// <summary>The address of a server, without a slash at its end. One that the program doesn't speak with is none.</summary>
    public static string Address(string name) => _addresses.GetOrAdd(name, static name =>
    {
        var address = Text(name).TrimEnd('/');
        if (address.Length == 0 || ServerAddress.Parse(address) != null)
            return address;
        Log.Error($"\"{name}\" in {FileName} names no server: only https is spoken, and http with this machine.");
        return "";
    });

    private static Dictionary<string, string> Read()
    {
        var entries = Read(Utils.LoadTextFromStreamingAssets(FileName), Paths.Shipped(FileName));
        var own = Path.Combine(Folders.Persistent, FileName);
        if (File.Exists(own))
            foreach (var (name, value) in Read(Utils.ReadAllTextSafe(own), own))
                entries[name] = value;
        return entries;
    }

    private static Dictionary<string, string> Read(string? file, string path)
    {
        try
        {
            return JsonSerializer.Deserialize<Dictionary<string, string>>(file ?? "") ?? [];
        }
        catch (JsonException e)
        {
            Log.Error($"{path} can't be read: {e.Message}");
            return [];
        }
    }
}
