using System.Globalization;
using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Ostrel.NoctovaPro;

/// <summary>JSON that is kept as a text within JSON.</summary>
internal static class StoredJson
{
    public static string Write(JsonNode? value)
    {
        var quoted = new StringBuilder("\"");
        foreach (var sign in Json.Serialize(value))
            if (sign is '"' or '\\')
                quoted.Append('\\').Append(sign);
            else if (sign is >= ' ' and <= '~')
                quoted.Append(sign);
            else
                quoted.Append(CultureInfo.InvariantCulture, $"\\u{(int)sign:x4}");
        return quoted.Append('"').ToString();
    }

    /// <param name="outer">What the file holds.</param>
    /// <param name="fault">What is wrong with it, or null.</param>
    /// <returns>Whatever is whole.</returns>
    public static JsonNode? Read(JsonNode? outer, out string? fault)
    {
        if (outer?.GetValueKind() == JsonValueKind.String && JsonHelper.ParseString(outer) is { } text)
            return CutJson.Parse(text, out fault);
        fault = "It holds no stored text";
        return null;
    }
}
