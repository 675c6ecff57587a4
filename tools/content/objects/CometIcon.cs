/*
 * Hands Shine a function that gives the light at a place, worked out along and across the tails,
 * so that one formula serves any angle.
 */
using System.Numerics;

namespace Ostrel.Content;

/// <summary>Paints comets: a head, a broad tail of dust and a narrow one of gas.</summary>
internal static class CometIcon
{
    /// <param name="angle">Degrees from the right, in which the tails point.</param>
    public static Painting Comet(this Painting painting, int seed, float angle, Vector3 head, Vector3 dust, float bend)
    {
        var noise = new Noise(seed);
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(angle));
        // The head stands opposite the tails: at angle 0 it is at (-0.66, 0).
        var at = new Vector2(-cos, -sin) * 0.66f;
        return painting.Shine(place =>
        {
            var from = place - at;
            var (along, across) = ((from.X * cos) + (from.Y * sin), (from.Y * cos) - (from.X * sin));
            var light = (head * (2.6f * MathF.Exp(-from.LengthSquared() / 0.011f))) + (head * (0.75f * MathF.Exp(-from.Length() / 0.14f)));
            if (along <= 0)
                return light;
            // Rises from 0 at the head, where the early return ends, to 1 at 1/9, and sinks to 0
            // at 1.62, so no edge shows.
            var fade = Math.Min(1, along * 9) * Math.Clamp((1.62f - along) * 1.8f, 0, 1);
            var dustWidth = 0.05f + (0.24f * along);
            // The shift grows with the square of the distance, so the dust leaves the head
            // straight and curves further out.
            var dustPlace = (across - (bend * along * along)) / dustWidth;
            var streaks = 0.8f + (0.45f * noise.Fractal(new(dustPlace * 2.2f, along * 0.5f, seed), 3));
            light += dust * (1.15f * fade * streaks * MathF.Exp(-(along * 1.35f) - (dustPlace * dustPlace)));
            var gas = (across + (0.1f * along)) / (0.025f + (0.045f * along));
            return light + (new Vector3(0.42f, 0.66f, 1) * (0.8f * fade * MathF.Exp(-(along * 0.9f) - (gas * gas))));
        });
    }
}
