using System.Numerics;

namespace Ostrel.Content;

/// <summary>Winds of a gas planet, which draw belts and clouds out into whirls.</summary>
internal sealed class Flow
{
    private const int Columns = 1440;
    private const int Rows = 720;
    private const float Step = 360f / Columns;

    // Degrees east and north in one step of time.
    private readonly Vector2[] _winds = new Vector2[Columns * Rows];

    /// <param name="stream">The wind blows along its contours, the faster the closer they lie.</param>
    /// <param name="jet">Wind to the east by latitude.</param>
    public Flow(Func<Spot, float> stream, Func<float, float> jet)
    {
        var heights = new float[Columns * Rows];
        Parallel.For(0, Rows, y =>
        {
            for (var x = 0; x < Columns; x++)
                heights[(y * Columns) + x] = stream(Spot.Of(Latitude(y), ((x + 0.5f) * Step) - 180));
        });
        Parallel.For(0, Rows, y =>
        {
            // Near the poles the wind would go round them many times in a step.
            var cos = Math.Max(0.15f, MathF.Cos(Latitude(y) * MathF.PI / 180));
            var (below, above) = (Math.Max(y - 1, 0) * Columns, Math.Min(y + 1, Rows - 1) * Columns);
            for (var x = 0; x < Columns; x++)
            {
                var north = (heights[above + x] - heights[below + x]) / (2 * Step);
                var east = (heights[(y * Columns) + ((x + 1) % Columns)] - heights[(y * Columns) + ((x + Columns - 1) % Columns)]) / (2 * Step * cos);
                _winds[(y * Columns) + x] = new((jet(Latitude(y)) - north) / cos, east);
            }
        });
    }

    /// <summary>Where the air at this place came from.</summary>
    public Spot Origin(Spot spot, int steps)
    {
        var place = new Vector2(spot.Longitude, spot.Latitude);
        for (var i = 0; i < steps; i++)
        {
            place -= Wind(place);
            place.X += place.X < -180 ? 360 : place.X >= 180 ? -360 : 0;
        }

        return Spot.Of(Math.Clamp(place.Y, -90, 90), place.X);
    }

    /// <param name="place">Its longitude from -180 to 180.</param>
    private Vector2 Wind(Vector2 place)
    {
        var x = ((place.X + 180) / Step) - 0.5f;
        var y = Math.Clamp(((place.Y + 90) / Step) - 0.5f, 0, Rows - 1.001f);
        var (column, row) = ((int)MathF.Floor(x), (int)y);
        var (right, up) = (x - column, y - row);
        var next = column + 1 < Columns ? column + 1 : 0;
        column = column < 0 ? Columns - 1 : column;
        return Vector2.Lerp(
            Vector2.Lerp(_winds[(row * Columns) + column], _winds[(row * Columns) + next], right),
            Vector2.Lerp(_winds[((row + 1) * Columns) + column], _winds[((row + 1) * Columns) + next], right),
            up);
    }

    private static float Latitude(int row) => ((row + 0.5f) * Step) - 90;
}
