using System.Text.Json;
using SkiaSharp;

namespace Ostrel.Content;

/// <summary>The colours of maps by day, by the keys of the style sheet.</summary>
/// <remarks>They lie in a file of their own, so that maps aren't drawn anew whenever another colour changes.</remarks>
internal sealed class StyleColors(string path)
{
    public const string File = "interface/map-colors.tsv";
    private const string Sheet = "styles.json";

    private static readonly string[] _keys = ["Map", "SolarEclipse_", "LunarEclipse_", "Occultation_"];

    private readonly Dictionary<string, SKColor> _colors = System.IO.File.ReadLines(path).Select(static line => line.Split('\t'))
        .ToDictionary(static it => it[0], static it => SKColor.Parse(it[1]));

    public SKColor this[string key] => _colors.TryGetValue(key, out var color) ? color : throw new StepException($"content/{Sheet} has no colour \"{key}\"");

    [Step("map-colors", Reads = [Sheet], Writes = [File])]
    private static void Make(StepFiles files)
    {
        using var json = JsonDocument.Parse(System.IO.File.ReadAllBytes(files.Read(Sheet)));
        var (colors, normal) = (json.RootElement.GetProperty("colors"), json.RootElement.GetProperty("modes").GetProperty("normal"));
        System.IO.File.WriteAllLines(files.Write(File), normal.EnumerateObject()
            .Where(static it => Array.Exists(_keys, key => it.Name.StartsWith(key, StringComparison.Ordinal)))
            .Select(it => $"{it.Name}\t{Read(it.Value.ValueKind == JsonValueKind.String ? colors.GetProperty(it.Value.GetString()!) : it.Value)}"));

        static SKColor Read(JsonElement numbers) => new(numbers[0].GetByte(), numbers[1].GetByte(), numbers[2].GetByte(), numbers[3].GetByte());
    }
}
