using System.Numerics;

namespace Ostrel.Content;

/// <summary>
/// Paints the glowing curtain of IC 434, which hangs from the left star of Orion's belt, and the dark head before it. The wide picture and the close one
/// show the same.
/// </summary>
/// <remarks>Places are in arc minutes east and north of the head.</remarks>
internal static class Horsehead
{
    public const string Curtain = "IC0434", Head = "B033";

    /// <summary>From the middle of the curtain's picture.</summary>
    private static readonly Vector2 _fromCurtain = new(-0.47f, -0.27f);

    private static readonly Vector3 _glow = new(1, 0.27f, 0.36f), _bright = new(1, 0.44f, 0.47f), _shade = new(0.3f, 0.1f, 0.09f);

    /// <summary>The head looks north, and its neck comes out of the dark cloud in the east: middle, half axes, and degrees from north over east.</summary>
    private static readonly (float East, float North, float Long, float Wide, float Angle)[] _parts =
    [
        (4.4f, -1.1f, 3, 2.2f, 86), (1.6f, -1.1f, 2.5f, 1.35f, 94), (-0.9f, -0.7f, 1.6f, 1.6f, 0), (-0.95f, 0.5f, 1.75f, 1.3f, 12),
        (-0.35f, 1.45f, 1.25f, 0.95f, 48),
        (-2.3f, -0.75f, 0.62f, 0.35f, 75), (0.3f, -2, 1.7f, 0.5f, 97),
    ];

    /// <param name="picture">With the curtain or the head in the middle.</param>
    /// <param name="isClose">Whether it is the head.</param>
    /// <param name="reach">Arc minutes from the middle to the edge.</param>
    public static void Paint(ObjectPicture picture, bool isClose, float reach)
    {
        var noise = new Noise(33);
        var middle = isClose ? Vector2.Zero : -_fromCurtain;
        picture.Add(place => place.LengthSquared() > 1 ? default
            : Light(noise, (place * new Vector2(-reach, reach)) + middle) * Math.Clamp((1 - place.Length()) * 5, 0, 1));
    }

    private static Vector3 Light(Noise noise, Vector2 at)
    {
        var torn = new Vector2(noise.Fractal(new(at * 0.45f, 1), 5), noise.Fractal(new(at * 0.45f, 7), 5));

        // In the east the dark cloud begins with an edge, in which the gas glows brightest. Westwards the glow gets lost, to the north and the south it ends.
        var far = MathEx.Smooth(3, 24, Math.Abs(at.Y));
        var edge = 4.3f + (0.045f * at.Y) + (1.1f * noise.At(new(0, at.Y * 0.13f, 3))) + (far * ((11 * noise.At(new(4, at.Y * 0.06f, 8))) - (3 * far)));
        var west = edge + ((0.7f + (3.5f * far)) * torn.X) - at.X;
        var length = MathF.Exp(-MathF.Pow(Math.Abs(at.Y + 3) / 26, 3));
        var glow = MathEx.Smooth(0, 1 + (7 * far), west) * ((0.5f * MathF.Exp(-west / 13)) + (0.55f * MathF.Exp(-Math.Max(west, 0) / 3))) * length;

        // Fine rays stand on the edge like the pile of a carpet.
        var rays = noise.Ridges(new(at.X * 0.06f, (at.Y * 0.42f) + (0.3f * torn.Y), 5), 4);
        glow *= 0.45f + (0.8f * rays) + (0.6f * noise.Fractal(new(at * 0.16f, 11), 6, 0.6f));

        var head = MathEx.Smooth(-0.12f, 0.3f, Inside(at + (0.32f * torn)));
        var shade = _shade * (0.3f * length * (1 - MathEx.Smooth(0, 3, west)) * MathF.Exp(-Math.Abs(west) / 9) * (1 + noise.Fractal(new(at * 0.2f, 21), 4)));
        return (Vector3.Lerp(_glow, _bright, 0.7f * glow) * (1.7f * glow * (1 - (0.97f * head)))) + Vector3.Max(shade, default);
    }

    /// <summary>Above 0 within the head, 1 in the middle of each of its parts.</summary>
    private static float Inside(Vector2 at)
    {
        var most = -1f;
        foreach (var part in _parts)
        {
            var (sin, cos) = MathF.SinCos(float.DegreesToRadians(part.Angle));
            var away = at - new Vector2(part.East, part.North);
            most = Math.Max(most, 1 - new Vector2(((away.X * sin) + (away.Y * cos)) / part.Long,
                ((away.X * cos) - (away.Y * sin)) / part.Wide).LengthSquared());
        }
        return most;
    }
}
