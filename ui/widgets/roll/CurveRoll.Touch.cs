using System.Numerics;

namespace Ostrel;

// Where on the curve, and how far from it, a touch is. Touches are in pixels of the screen.
public partial class CurveRoll
{
    private const int Passes = 5;

    // The curve goes on beyond both ends, for a finger that does.
    private const float Before = -0.5f;
    private const float Behind = 1.5f;

    public override bool HitTest(Vector2 pos)
    {
        var margin = ColliderMargin * PixelScale;
        return InRect(ShownPosition, ShownSize + new Vector2(margin), pos) && DistanceToCurve(pos) < margin;
    }

    /// <summary>The place on the curve that is nearest to a touch.</summary>
    public float NearestProgress(Vector2 pos)
    {
        var place = FromScreen(pos);
        var (result, best) = (0.5f, float.PositiveInfinity);
        var (step, span) = (0.1f, 1f);
        for (var pass = 0; pass < Passes; pass++, span = step, step /= 10)
        {
            var (from, to) = (Math.Clamp(result - span, Before, Behind), Math.Clamp(result + span, Before, Behind));
            var steps = (int)MathF.Round((to - from) / step);
            for (var i = 0; i <= steps; i++)
            {
                var progress = from + (i * step);
                var distance = Vector2.DistanceSquared(place, CurvePoint(progress));
                if (distance < best)
                    (result, best) = (progress, distance);
            }

            if (PixelSize.Length() * step < 1)
                break;
        }

        return result;
    }

    /// <summary>In pixels, from an item that would lie there; negative inside of it.</summary>
    public float DistanceToCurve(Vector2 pos)
    {
        var progress = NearestProgress(pos);
        return Vector2.Distance(FromScreen(pos), CurvePoint(progress)) - (CurveSize(progress).Length() / 2 * PixelScale);
    }

    private Vector2 CurvePoint(float progress) => (CurveOffset(progress) * PixelScale) + PixelPosition - (PixelSize / 2);
}
