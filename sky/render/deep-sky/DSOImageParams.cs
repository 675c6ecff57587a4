using System.Numerics;
using System.Text.Json.Nodes;
using Ostrel.Sky.Data;

namespace Ostrel.Sky;

/// <summary>How the picture of a deep-sky object lies over the sky.</summary>
/// <param name="angle">Turns it about the line of sight, degrees; without it the pole of the ecliptic is on top.</param>
/// <param name="scale">Of the object's diameter.</param>
/// <param name="localPos">Moves its middle, degrees of longitude and latitude.</param>
/// <param name="covers">Whether it hides what is behind.</param>
/// <param name="isStars">Whether it shows nothing but stars, which the sky has itself in a near view.</param>
public sealed record DSOImageParams(float angle = 0, float scale = 1, Vector2 localPos = default, bool covers = false, bool isStars = false)
{
    public static DSOImageParams? Load(string mainTag)
    {
        var path = "Data/DSO/" + mainTag;
        if (mainTag.Length == 0 || Resources.Load<string>(path) is not { } text)
            return null;
        if (Json.TryParse(text) is not JsonObject json)
        {
            Log.Error($"\"{path}\" can't be read");
            return null;
        }

        var place = json.Member("localPos");
        return new(Number(json, "angle", 0), Number(json, "scale", 1), new(Number(place, "X", 0), Number(place, "Y", 0)), json.Truth("covers") == true,
            json.Truth("isStars") == true);

        static float Number(JsonNode? node, string key, float otherwise) => (float)(node.Number(key) ?? otherwise);
    }
}
