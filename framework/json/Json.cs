/*
 * Turns text into nodes or plain objects, and either of them back into text. Parse and Deserialize
 * both go through a JsonDocument with the same options; then Node or Plain walks its elements and
 * builds a result that outlives the document. Both walks take names and texts from the Text
 * methods, so that they agree on what is left out or null. Serialize goes the other way: Write
 * picks a form by the runtime type of the value and calls itself for entries and items.
 */
using System.Globalization;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Ostrel;

/// <summary>Reads and writes JSON in one way for all: a member named twice counts with its last value, and letters are written as letters.</summary>
/// <remarks>Half a surrogate pair is valid JSON but no text: it reads as null, and as the name of a member it takes that away.</remarks>
public static class Json
{
    private static readonly JsonDocumentOptions _reading = new() { AllowTrailingCommas = true, CommentHandling = JsonCommentHandling.Skip };
    /// <summary>
    /// Not only letters stay as they are, but also angle brackets and the ampersand: whoever puts
    /// the result into HTML must escape it there.
    /// </summary>
    private static readonly JsonWriterOptions _writing = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };
    private static readonly JsonWriterOptions _writingIndented = _writing with { Indented = true };

    /// <summary>A tree of nodes.</summary>
    /// <exception cref="JsonException">The text isn't JSON.</exception>
    public static JsonNode? Parse(string text)
    {
        // The document gives its memory back on leaving, so nothing in the result may still point
        // into it.
        using var document = JsonDocument.Parse(text, _reading);
        return Node(document.RootElement);
    }

    /// <summary>The same, and null for a text that isn't JSON: for who tells of it in words of his own.</summary>
    public static JsonNode? TryParse(string text)
    {
        try
        {
            return Parse(text);
        }
        catch (JsonException)
        {
            return null;
        }
    }

    /// <summary>Dictionaries by text, lists, texts, truths, 64-bit integers and doubles; null when the text isn't JSON.</summary>
    public static object? Deserialize(string? text)
    {
        if (string.IsNullOrEmpty(text))
            return null;
        try
        {
            using var document = JsonDocument.Parse(text, _reading);
            return Plain(document.RootElement);
        }
        catch (JsonException)
        {
            return null;
        }
    }

    /// <summary>What <see cref="Deserialize"/> returns for the text of a tree, without that text.</summary>
    public static object? Plain(JsonNode? node) => node switch
    {
        JsonObject map => map.ToDictionary(static it => it.Key, static it => Plain(it.Value), StringComparer.Ordinal),
        JsonArray list => list.Select(Plain).ToList(),
        JsonValue value when value.TryGetValue<string>(out var text) => text,
        JsonValue value when value.TryGetValue<JsonElement>(out var element) => Plain(element),
        _ => Deserialize(node?.ToJsonString()),
    };

    /// <summary>Writes what <see cref="Deserialize"/> returns, and nodes, numbers and lists of any kind.</summary>
    public static string Serialize(object? value, bool indented = false)
    {
        using var stream = new MemoryStream();
        using (var writer = new Utf8JsonWriter(stream, indented ? _writingIndented : _writing))
            Write(writer, value);
        // The writer has flushed by now. The buffer may be longer than the content, so the
        // stream's length sets the end.
        return System.Text.Encoding.UTF8.GetString(stream.GetBuffer(), 0, (int)stream.Length);
    }

    private static string? Text(JsonElement element)
    {
        try
        {
            return element.GetString();
        }
        catch (InvalidOperationException)
        {
            return null;
        }
    }

    private static string? Text(JsonProperty member)
    {
        try
        {
            return member.Name;
        }
        catch (InvalidOperationException)
        {
            return null;
        }
    }

    private static JsonNode? Node(JsonElement element)
    {
        switch (element.ValueKind)
        {
            case JsonValueKind.Object:
                var map = new JsonObject();
                // The indexer replaces where Add would throw: {"a":1,"a":2} gives a = 2.
                foreach (var member in element.EnumerateObject())
                    if (Text(member) is { } name)
                        map[name] = Node(member.Value);
                return map;
            case JsonValueKind.Array:
                var list = new JsonArray();
                // An item that is no text stays as null, so those behind it keep their places.
                foreach (var item in element.EnumerateArray())
                    list.Add(Node(item));
                return list;
            case JsonValueKind.Null:
                return null;
            case JsonValueKind.String:
                return Text(element) is { } text ? JsonValue.Create(text) : null;
            default:
                // Numbers and truths keep the element itself, so digits such as 1.10 are written
                // back as they came. Clone frees it from the document, which Parse disposes.
                return JsonValue.Create(element.Clone());
        }
    }

    private static object? Plain(JsonElement element)
    {
        switch (element.ValueKind)
        {
            case JsonValueKind.Object:
                var map = new Dictionary<string, object?>(StringComparer.Ordinal);
                foreach (var member in element.EnumerateObject())
                    if (Text(member) is { } name)
                        map[name] = Plain(member.Value);
                return map;
            case JsonValueKind.Array:
                var list = new List<object?>(element.GetArrayLength());
                foreach (var item in element.EnumerateArray())
                    list.Add(Plain(item));
                return list;
            case JsonValueKind.String:
                return Text(element);
            case JsonValueKind.Number:
                // 5 becomes a long; 5.0, 1e2 and what exceeds 64 bits become doubles. Without the
                // cast to object both sides would take the type double, and no long would come
                // out.
                return element.TryGetInt64(out var whole) ? (object)whole : element.GetDouble();
            case JsonValueKind.True:
                return true;
            case JsonValueKind.False:
                return false;
            default:
                return null;
        }
    }

    private static void Write(Utf8JsonWriter writer, object? value)
    {
        // The order matters: nodes, texts and dictionaries are enumerable too and must come before
        // lists, or a text would become a list of letters. Truths, floats and doubles are
        // IConvertible as well, and would end as whole numbers.
        switch (value)
        {
            case null:
                writer.WriteNullValue();
                break;
            case JsonNode node:
                node.WriteTo(writer);
                break;
            case string text:
                writer.WriteStringValue(text);
                break;
            case bool truth:
                writer.WriteBooleanValue(truth);
                break;
            // A float of 0.1 is written as 0.1; widened to a double it would be
            // 0.10000000149011612. NaN and infinity have no form in JSON: the writer throws
            // ArgumentException for them, here and for doubles.
            case float number:
                writer.WriteNumberValue(number);
                break;
            case double number:
                writer.WriteNumberValue(number);
                break;
            case System.Collections.IDictionary map:
                writer.WriteStartObject();
                foreach (System.Collections.DictionaryEntry entry in map)
                {
                    writer.WritePropertyName(Convert.ToString(entry.Key, CultureInfo.InvariantCulture)!);
                    Write(writer, entry.Value);
                }
                writer.WriteEndObject();
                break;
            case System.Collections.IEnumerable list:
                writer.WriteStartArray();
                foreach (var item in list)
                    Write(writer, item);
                writer.WriteEndArray();
                break;
            // Enums, chars and dates are convertible too, but go on to the default as text, an
            // enum by its name. A ulong above long.MaxValue throws OverflowException.
            case IConvertible number when value is not Enum and not char and not DateTime:
                writer.WriteNumberValue(number.ToInt64(CultureInfo.InvariantCulture));
                break;
            default:
                writer.WriteStringValue(Convert.ToString(value, CultureInfo.InvariantCulture));
                break;
        }
    }
}
