using System.Numerics;

namespace Ostrel.Tests;

/// <summary>Questions that a person asks a picture. Places are pixels from the upper left corner.</summary>
internal static class PictureExtensions
{
    /// <summary>The middle of the light near a place, and its colour summed up.</summary>
    public static (Vector2 Place, Vector3 Light) Brightest(this Texture picture, int x, int y, int reach = 8)
    {
        var (place, light, all) = (Vector2.Zero, Vector3.Zero, 0f);
        var ground = picture.At(x + reach, y + reach);
        for (var dy = -reach; dy <= reach; dy++)
            for (var dx = -reach; dx <= reach; dx++)
            {
                var color = Vector3.Max(picture.At(x + dx, y + dy) - ground, Vector3.Zero);
                var weight = color.X + color.Y + color.Z;
                (place, light, all) = (place + (weight * new Vector2(x + dx, y + dy)), light + color, all + weight);
            }
        return (place / all, light);
    }

    public static Vector3 At(this Texture picture, int x, int y)
    {
        var color = picture.Sample(new Vector2((x + 0.5f) / picture.Width, 1 - ((y + 0.5f) / picture.Height)));
        return new Vector3(color.R, color.G, color.B);
    }
}
