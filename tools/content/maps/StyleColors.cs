using System.Text.Json;
using SkiaSharp;

namespace Ostrel.Content;

/// <summary>The colours of the interface by day, by the keys of the style sheet.</summary>
internal sealed class StyleColors
{
    public const string File = "styles.json";

    private readonly JsonElement _sheet;

    public StyleColors(string path)
    {
        using var json = JsonDocument.Parse(System.IO.File.ReadAllBytes(path));
        _sheet = json.RootElement.Clone();
    }

    /// <summary>Four numbers, or the name of a colour.</summary>
    public SKColor this[string key]
    {
        get
        {
            if (!_sheet.GetProperty("modes").GetProperty("normal").TryGetProperty(key, out var value))
                throw new StepException($"content/{File} has no colour \"{key}\"");
            var numbers = value.ValueKind == JsonValueKind.String ? _sheet.GetProperty("colors").GetProperty(value.GetString()!) : value;
            return new(numbers[0].GetByte(), numbers[1].GetByte(), numbers[2].GetByte(), numbers[3].GetByte());
        }
    }
}
