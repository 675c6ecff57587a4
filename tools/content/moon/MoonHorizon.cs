using System.Numerics;

namespace Ostrel.Content;

/// <summary>How high the horizon is to the east and to the west of each place on the Moon, where its Sun rises and sets.</summary>
/// <remarks>A place has light while the Sun is higher. On a summit the horizon lies lower than on a plain, so that it is lit first and last.</remarks>
internal static class MoonHorizon
{
    // As far as the highest mountains throw their shadows, in km.
    private const float FarthestKm = 170;

    /// <param name="heights">In km, of a map of this size, bottom row first.</param>
    /// <returns>Slopes from each place up to its horizon, to the east and to the west.</returns>
    public static GlobePicture Over(float[] heights, int size)
    {
        var horizon = new GlobePicture(size);
        var equatorStep = MathF.Tau * MoonRelief.RadiusKm / size;
        var steps = (int)(FarthestKm / equatorStep);
        Parallel.For(0, size, () => new float[size * 5], (row, _, buffer) =>
        {
            // Near the poles the map has more points than the ground has forms.
            var cos = MathF.Max(MathF.Cos((((row + 0.5f) / size) - 0.5f) * MathF.PI), 0.02f);
            var stride = (int)MathF.Round(1 / cos);
            var ground = buffer.AsSpan(0, size * 3);
            for (var i = 0; i < 3; i++)
                heights.AsSpan(row * size, size).CopyTo(ground[(i * size)..]);
            var east = buffer.AsSpan(size * 3, size);
            var west = buffer.AsSpan(size * 4, size);
            east.Fill(-1);
            west.Fill(-1);
            for (var i = 1; i <= steps; i++)
            {
                var away = i * stride * equatorStep * cos;
                Raise(east, ground[size..], ground[(size + (i * stride))..], away);
                Raise(west, ground[size..], ground[(size - (i * stride))..], away);
            }

            for (var i = 0; i < size; i++)
                horizon.Pixels[(row * size) + i] = new(east[i], west[i], 0);
            return buffer;
        }, static _ => { });
        return horizon;
    }

    /// <param name="away">Of what is seen from here, in km.</param>
    private static void Raise(Span<float> horizon, ReadOnlySpan<float> here, ReadOnlySpan<float> there, float away)
    {
        // The ground falls away from the level.
        var (share, fall) = (new Vector<float>(1 / away), new Vector<float>(away / (2 * MoonRelief.RadiusKm)));
        for (var i = 0; i < horizon.Length; i += Vector<float>.Count)
        {
            var slope = ((new Vector<float>(there[i..]) - new Vector<float>(here[i..])) * share) - fall;
            Vector.Max(slope, new Vector<float>(horizon[i..])).CopyTo(horizon[i..]);
        }
    }
}
