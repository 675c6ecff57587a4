using System.Numerics;
using Ostrel.Tests;

namespace Ostrel.Benches;

/// <summary>What the window shows, in levels of grey from 0 to 255. Places are in pixels from the middle, y up.</summary>
internal sealed class LightPicture
{
    private readonly byte[] _pixels;
    private readonly int _width, _height;

    public LightPicture(Stage stage)
    {
        using var picture = stage.Picture();
        (_width, _height, _pixels) = (picture.Width, picture.Height, picture.Pixels().ToArray());
    }

    public bool Has(Vector2 place, float margin = 2) =>
        Math.Abs(place.X) < (_width / 2f) - margin && Math.Abs(place.Y) < (_height / 2f) - margin;

    /// <summary>As bright as the eye takes the colour.</summary>
    public float Level(Vector2 place)
    {
        var (x, y) = ((int)MathF.Floor(place.X + (_width / 2f)), (int)MathF.Floor(place.Y + (_height / 2f)));
        var at = 4 * ((Math.Clamp(y, 0, _height - 1) * _width) + Math.Clamp(x, 0, _width - 1));
        return (0.299f * _pixels[at]) + (0.587f * _pixels[at + 1]) + (0.114f * _pixels[at + 2]);
    }

    /// <summary>How far a light stands out from what is around it.</summary>
    /// <param name="place">Of its middle.</param>
    /// <param name="reach">How many pixels the light spreads.</param>
    public float Excess(Vector2 place, float reach = 6)
    {
        var peak = 0f;
        for (var i = 0; i < 9; i++)
            peak = Math.Max(peak, Level(place + new Vector2((i % 3) - 1, (i / 3) - 1)));
        return peak - Median(Enumerable.Range(0, 24).Select(i => Level(place + Way(i / 24f, reach + (i % 3)))));
    }

    /// <summary>The middle one, which a star or a spot doesn't change.</summary>
    public static float Median(IEnumerable<float> levels)
    {
        var sorted = levels.Order().ToArray();
        return sorted.Length == 0 ? 0 : sorted[sorted.Length / 2];
    }

    /// <param name="turn">The share of a whole one.</param>
    /// <param name="pixels">How far.</param>
    public static Vector2 Way(float turn, float pixels)
    {
        var (sin, cos) = MathF.SinCos(turn * MathF.Tau);
        return new Vector2(cos, sin) * pixels;
    }
}
