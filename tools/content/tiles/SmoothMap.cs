using System.Numerics;

namespace Ostrel.Content;

/// <summary>A map of a globe that may be read between its pixels without showing them.</summary>
internal sealed class SmoothMap(GlobePicture map)
{
    private readonly int _size = map.Size;

    // Four numbers are read at once, three aren't.
    private readonly Vector4[] _colours = [.. map.Pixels.AsParallel().AsOrdered().Select(static light => new Vector4(Light.ToColour(light), 0))];

    /// <summary>0 to 255.</summary>
    public Vector3 At(Vector3 direction)
    {
        var x = (((MathF.Atan2(direction.Y, direction.X) / MathF.Tau) + 0.5f) * _size) - 0.5f;
        var y = (((MathF.Asin(Math.Clamp(direction.Z, -1, 1)) / MathF.PI) + 0.5f) * _size) - 0.5f;
        var (column, row) = ((int)MathF.Floor(x), (int)MathF.Floor(y));
        var (across, up) = (Weights(x - column), Weights(y - row));
        var sum = Vector4.Zero;
        for (var j = 0; j < 4; j++)
        {
            var from = Math.Clamp(row + j - 1, 0, _size - 1) * _size;
            var line = (_colours[from + Column(column - 1)] * across.X) + (_colours[from + Column(column)] * across.Y)
                + (_colours[from + Column(column + 1)] * across.Z) + (_colours[from + Column(column + 2)] * across.W);
            sum += line * up[j];
        }

        return sum.AsVector3();
    }

    /// <summary>Of four neighbours: through the middle two, with the slopes that the outer ones give.</summary>
    private static Vector4 Weights(float t)
    {
        var (t2, t3) = (t * t, t * t * t);
        return new Vector4((2 * t2) - t - t3, 2 - (5 * t2) + (3 * t3), t + (4 * t2) - (3 * t3), t3 - t2) / 2;
    }

    private int Column(int x) => x < 0 ? x + _size : x >= _size ? x - _size : x;
}
