using System.Numerics;
using System.Text.Json.Nodes;
using Ostrel.Sky.Data;

namespace Ostrel.Sky;

/// <summary>How the picture of a deep-sky object lies over the sky.</summary>
/// <param name="Angle">Turns it about the line of sight, degrees; without it the pole of the ecliptic is on top.</param>
/// <param name="Scale">Of the object's diameter.</param>
/// <param name="LocalPos">Moves its middle, degrees of longitude and latitude.</param>
/// <param name="Covers">Whether it hides what is behind.</param>
/// <param name="IsStars">Whether it shows nothing but stars, which the sky has itself in a near view.</param>
public sealed record DSOImageParams(float Angle = 0, float Scale = 1, Vector2 LocalPos = default, bool Covers = false, bool IsStars = false)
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
