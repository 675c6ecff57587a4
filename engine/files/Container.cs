using System.Globalization;
using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json;

namespace Ostrel;

/// <summary>Named values in one file of their own, which is always whole. Usable from any thread.</summary>
/// <remarks>
/// A value keeps its type: asking for another one gives null, as for a missing key.
/// So does one of a kind that isn't known here, such as a list. It stays in the file, for whoever wrote it.
/// </remarks>
public sealed class Container
{
    private readonly Lock _values = new();
    private readonly Lock _saving = new();
    private readonly UserFile<Dictionary<string, object>> _file;
    private readonly bool _writesAtOnce;
    private Dictionary<string, object> _byKey = [];

    // What isn't on the disk yet; null stands for a deleted value.
    private Dictionary<string, object?> _unsaved = [];
    private int _changes;

    internal Container(string path, bool writesAtOnce)
    {
        _file = new(path, Decode, Encode);
        _writesAtOnce = writesAtOnce;
        _byKey = _file.Read() ?? [];
        foreach (var (key, value) in _byKey)
            if (value is JsonElement)
                Log.Warning($"{path}: \"{key}\" is left out, for it is neither a number nor a text nor a truth");
    }

    /// <summary>How often something has changed, and whether all of it is on the disk.</summary>
    internal (int Count, bool Saved) Changes => (_changes, _unsaved.Count == 0);

    public bool Has(string key) => Find(key) is not (null or JsonElement);
    public bool? Bool(string key) => Find(key) as bool?;
    public int? Int(string key) => Find(key) as int?;
    public float? Float(string key) => Find(key) as float?;
    public string? String(string key) => Find(key) as string;

    public void Set(string key, bool value) => Change(key, value);
    public void Set(string key, int value) => Change(key, value);
    public void Set(string key, float value) => Change(key, value);
    public void Set(string key, string value) => Change(key, value);
    public void Delete(string key) => Change(key, null);

    public void DeleteAll()
    {
        ReadOthers();
        lock (_values)
        {
            foreach (var key in _byKey.Keys)
                _unsaved[key] = null;
            _byKey.Clear();
            _changes++;
        }

        if (_writesAtOnce)
            Save();
    }

    /// <summary>Brings what has changed since the last time into the file, where other programs may have changed something else.</summary>
    /// <remarks>A failure is logged, and what failed stays to be saved.</remarks>
    public void Save()
    {
        lock (_saving)
        {
            Dictionary<string, object?> changes;
            lock (_values)
            {
                if (_unsaved.Count == 0)
                    return;
                (changes, _unsaved) = (_unsaved, []);
            }

            Dictionary<string, object>? saved = null;
            var isSaved = _file.Change(stored =>
            {
                // A file that is gone or damaged gets all that is known.
                if (stored == null)
                    lock (_values)
                        stored = new(_byKey);
                return saved = With(stored, changes);
            });
            lock (_values)
            {
                if (isSaved)
                    _byKey = With(saved!, _unsaved);
                else
                    foreach (var (key, value) in changes)
                        _unsaved.TryAdd(key, value);
            }
        }
    }

    private object? Find(string key)
    {
        ReadOthers();
        lock (_values)
            return _byKey.GetValueOrDefault(key);
    }

    private void Change(string key, object? value)
    {
        lock (_values)
        {
            _unsaved[key] = value;
            if (value == null)
                _byKey.Remove(key);
            else
                _byKey[key] = value;
            _changes++;
        }

        if (_writesAtOnce)
            Save();
    }

    /// <summary>Another process may have written the file since the last call.</summary>
    private void ReadOthers()
    {
        if (!_writesAtOnce)
            return;
        lock (_saving)
            if (_file.Read() is { } stored)
                lock (_values)
                    _byKey = With(stored, _unsaved);
    }

    private static Dictionary<string, object> With(Dictionary<string, object> values, Dictionary<string, object?> changes)
    {
        var all = new Dictionary<string, object>(values);
        foreach (var (key, value) in changes)
        {
            if (value == null)
                all.Remove(key);
            else
                all[key] = value;
        }

        return all;
    }

    private static byte[] Encode(Dictionary<string, object> values)
    {
        using var stream = new MemoryStream();
        using (var json = new Utf8JsonWriter(stream, new JsonWriterOptions { Indented = true, Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping }))
        {
            json.WriteStartObject();
            foreach (var (key, value) in values)
            {
                json.WritePropertyName(key);
                switch (value)
                {
                    case bool truth:
                        json.WriteBooleanValue(truth);
                        break;
                    case int number:
                        json.WriteNumberValue(number);
                        break;
                    case float number:
                        json.WriteRawValue(EncodeFloat(number));
                        break;
                    case JsonElement unknown:
                        unknown.WriteTo(json);
                        break;
                    default:
                        json.WriteStringValue((string)value);
                        break;
                }
            }
            json.WriteEndObject();
        }
        return stream.ToArray();
    }

    /// <summary>Always with a point or an exponent, which tells it from an integer. JSON has no word for infinite or undefined numbers.</summary>
    private static string EncodeFloat(float number)
    {
        if (float.IsNaN(number))
            return "null";
        if (float.IsInfinity(number))
            return number > 0 ? "1e999" : "-1e999";
        var text = number.ToString("R", CultureInfo.InvariantCulture);
        return text.AsSpan().IndexOfAny('.', 'E') < 0 ? text + ".0" : text;
    }

    private static Dictionary<string, object> Decode(byte[] bytes)
    {
        var values = new Dictionary<string, object>();
        // Some editors write a mark at the beginning.
        var mark = Encoding.UTF8.Preamble;
        using var json = JsonDocument.Parse(bytes.AsMemory(bytes.AsSpan().StartsWith(mark) ? mark.Length : 0));
        if (json.RootElement.ValueKind != JsonValueKind.Object)
            throw new JsonException("no object");
        foreach (var entry in json.RootElement.EnumerateObject())
            values[entry.Name] = entry.Value.ValueKind switch
            {
                JsonValueKind.True => true,
                JsonValueKind.False => false,
                JsonValueKind.Null => float.NaN,
                JsonValueKind.Number when entry.Value.TryGetInt32(out var number) && !HasPoint(entry.Value) => number,
                JsonValueKind.Number => float.Parse(entry.Value.GetRawText(), CultureInfo.InvariantCulture),
                JsonValueKind.String => entry.Value.GetString()!,
                _ => entry.Value.Clone(),
            };
        return values;
    }

    private static bool HasPoint(JsonElement number) => number.GetRawText().AsSpan().IndexOfAny(".eE") >= 0;
}
