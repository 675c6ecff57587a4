using System.Text.Json;
using System.Text.Json.Nodes;

namespace Ostrel;

/// <summary>Reads JSON that ends too early, as after a full disk: whatever is whole of it still counts.</summary>
public static class CutJson
{
    // "\u12" is the longest start of an escaped sign that isn't whole.
    private const int LongestEscape = 6;

    /// <param name="text">JSON, whole or cut off.</param>
    /// <param name="fault">What is wrong with it, or null.</param>
    /// <returns>The whole entries; null when there are none.</returns>
    public static JsonNode? Parse(string text, out string? fault)
    {
        fault = null;
        try
        {
            return Json.Parse(text);
        }
        catch (JsonException e)
        {
            fault = e.Message;
        }
        foreach (var rest in text.StartsWith('"') ? CloseText(text) : Close(text))
        {
            try
            {
                return Json.Parse(rest);
            }
            catch (JsonException)
            {
                // Damaged within.
            }
        }
        return null;
    }

    private static IEnumerable<string> CloseText(string text) =>
        Enumerable.Range(0, Math.Min(LongestEscape, text.Length)).Select(missing => text[..^missing] + '"');

    /// <summary>Up to the last whole entry, with what is open behind it closed.</summary>
    private static IEnumerable<string> Close(string text)
    {
        var open = new Stack<char>();
        var (whole, closing, inText) = (0, "", false);
        for (var i = 0; i < text.Length; i++)
        {
            var sign = text[i];
            if (inText)
            {
                if (sign == '\\')
                    i++;
                else if (sign == '"')
                    inText = false;
                if (inText || open.Count == 0 || open.Peek() != ']')
                    continue;
            }
            else if (sign is '{' or '[')
            {
                open.Push(sign == '{' ? '}' : ']');
                continue;
            }
            else if (sign is not ('}' or ']') || !open.TryPop(out _))
            {
                inText = sign == '"';
                continue;
            }
            (whole, closing) = (i + 1, string.Concat(open));
        }
        return whole == 0 ? [] : [text[..whole] + closing];
    }
}
