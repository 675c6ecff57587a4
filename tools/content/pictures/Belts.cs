/*
 * Keeps one colour for each degree of latitude, toned once on reading, and draws a smooth curve
 * through them on request.
 */
using System.Numerics;

namespace Ostrel.Content;

/// <summary>Colours of a globe by latitude.</summary>
internal sealed class Belts
{
    /// <summary>
    /// Index 0 starts at the south pole; degrees missing from the table stay black.
    /// </summary>
    private readonly Vector3[] _degrees = new Vector3[180];

    public Belts(string table, string body, Tone tone)
    {
        foreach (var line in new Sheet(table).Rows().Where(line => line["body"] == body))
            _degrees[(int)(line.NeededNumber("latitude_deg") + 90)] =
                tone.Of(Light.Of((float)line.NeededNumber("red"), (float)line.NeededNumber("green"), (float)line.NeededNumber("blue")));
    }

    public Vector3 At(float latitude)
    {
        // Entries count at the middle of their degree: latitude 0.5 gives exactly entry 90. The
        // upper limit keeps row + 1 within the array.
        var y = Math.Clamp(latitude + 89.5f, 0, 178.999f);
        var row = (int)y;
        var t = y - row;
        var (a, b, c, d) = (_degrees[Math.Max(row - 1, 0)], _degrees[row], _degrees[row + 1], _degrees[Math.Min(row + 2, 179)]);
        // A Catmull-Rom curve can swing below zero between unlike neighbours, hence the floor.
        return Vector3.Max(Vector3.Zero, b + (t * 0.5f * (c - a + (t * ((2 * a) - (5 * b) + (4 * c) - d + (t * ((3 * (b - c)) + d - a)))))));
    }
}
