using System.Numerics;
using System.Text.Json;

namespace Ostrel.Sky;

/// <summary>How the picture of a deep-sky object lies over the sky.</summary>
/// <param name="angle">Turns it about the line of sight, degrees; without it the pole of the ecliptic is on top.</param>
/// <param name="scale">Of the object's diameter.</param>
/// <param name="localPos">Moves its middle, degrees of longitude and latitude.</param>
public sealed record DSOImageParams(float angle = 0, float scale = 1, Vector2 localPos = default)
{
    private static readonly JsonSerializerOptions _options = new() { IncludeFields = true };

    public static DSOImageParams? Load(string mainTag)
    {
        var path = "Data/DSO/" + mainTag;
        if (mainTag.Length == 0 || Resources.Load<string>(path) is not { } text)
            return null;
        try
        {
            return JsonSerializer.Deserialize<DSOImageParams>(text, _options);
        }
        catch (JsonException e)
        {
            Log.Error($"\"{path}\" can't be read: {e.Message}");
            return null;
        }
    }
}
