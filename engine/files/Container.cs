using System.Globalization;
using System.Text.Encodings.Web;
using System.Text.Json;

namespace Ostrel;

/// <summary>Named values in one file of their own, which is always whole. Usable from any thread.</summary>
/// <remarks>A value keeps its type: asking for another one gives null, as for a missing key.</remarks>
public sealed class Container
{
    private readonly Lock _values = new();
    private readonly Lock _file = new();
    private readonly string _path;
    private readonly bool _writesAtOnce;
    private Dictionary<string, object> _byKey = [];
    private int _changes;
    private int _savedChanges;

    internal Container(string path, bool writesAtOnce)
    {
        _path = path;
        _writesAtOnce = writesAtOnce;
        Read();
    }

    /// <summary>How often something has changed, and whether all of it is on the disk.</summary>
    internal (int Count, bool Saved) Changes => (_changes, _changes == _savedChanges);

    public bool Has(string key) => Find(key) != null;
    public bool? Bool(string key) => Find(key) as bool?;
    public int? Int(string key) => Find(key) as int?;
    public float? Float(string key) => Find(key) as float?;
    public string? String(string key) => Find(key) as string;

    public void Set(string key, bool value) => Change(values => values[key] = value);
    public void Set(string key, int value) => Change(values => values[key] = value);
    public void Set(string key, float value) => Change(values => values[key] = value);
    public void Set(string key, string value) => Change(values => values[key] = value);
    public void Delete(string key) => Change(values => values.Remove(key));
    public void DeleteAll() => Change(values => values.Clear());

    /// <summary>Writes what has changed since the last time. A failure is logged, and what failed stays to be saved.</summary>
    public void Save()
    {
        lock (_file)
        {
            byte[] bytes;
            int changes;
            lock (_values)
            {
                if (_changes == _savedChanges)
                    return;
                changes = _changes;
                bytes = Encode(_byKey);
            }
            try
            {
                AtomicFile.Write(_path, bytes);
                _savedChanges = changes;
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                Log.Error($"{_path} wasn't saved: {e.Message}");
            }
        }
    }

    private object? Find(string key)
    {
        ReadOthers();
        lock (_values)
            return _byKey.GetValueOrDefault(key);
    }

    private void Change(Action<Dictionary<string, object>> change)
    {
        ReadOthers();
        lock (_values)
        {
            change(_byKey);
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
        lock (_file)
            Read();
    }

    private void Read()
    {
        var values = new Dictionary<string, object>();
        try
        {
            if (File.Exists(_path))
                values = Decode(File.ReadAllBytes(_path));
        }
        catch (JsonException e)
        {
            // Kept beside, so that the next save doesn't take away what a person could still mend.
            File.Move(_path, _path + ".damaged", overwrite: true);
            Log.Error($"{_path} is damaged and was put aside: {e.Message}");
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error($"{_path} can't be read: {e.Message}");
        }
        lock (_values)
            _byKey = values;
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
        using var json = JsonDocument.Parse(bytes);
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
                _ => throw new JsonException($"no value for \"{entry.Name}\""),
            };
        return values;
    }

    private static bool HasPoint(JsonElement number) => number.GetRawText().AsSpan().IndexOfAny(".eE") >= 0;
}
