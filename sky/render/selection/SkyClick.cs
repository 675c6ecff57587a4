using System.Numerics;

namespace Ostrel.Sky;

/// <summary>
/// A click on the sky, which means what one sees there. Of all lights that are offered it takes the one with the nearest rim, and nothing that a disc hides.
/// A light in the glare of a brighter one, or too near to it for the eye, isn't seen: both are the brighter one. A nebula is meant where no light is within
/// 5 points of the click, and a figure where nothing is within 10.
/// </summary>
/// <remarks>
/// Only what is drawn is offered, as large as the eye takes it: discs first, the nearest of them before the others, and the rest in any order.
/// </remarks>
/// <param name="place">Pixels, like all sizes that follow.</param>
/// <param name="scale">Pixels for each point.</param>
/// <param name="farther">How many times farther than usual it reaches.</param>
public sealed class SkyClick(Vector2 place, float scale, float farther = 1)
{
    // Points.
    private const float Near = 10, MiddleOfFigure = 32;

    // Two lights that are nearer to each other are one spot. Points.
    private const float OneSpot = 3;

    // What stands before a disc is meant by whoever clicks this deep in it. Points.
    private const float OnDisc = 1;

    private readonly List<(Vector2 Middle, float Half, float Depth)> _discs = [];
    private float _distance = float.PositiveInfinity;
    private (Vector2 Middle, float Half, float Shine) _light;

    public SkyObject? Meant { get; private set; }

    /// <summary>How far it reaches beyond the rim of a light.</summary>
    public float Reach => farther * Near * scale;

    /// <param name="body">Whose disc it is.</param>
    /// <param name="middle">Of the disc.</param>
    /// <param name="half">Of its width.</param>
    /// <param name="depth">Grows with the distance from the observer.</param>
    public void OfferDisc(SkyObject body, Vector2 middle, float half, float depth)
    {
        var distance = Math.Max(Vector2.Distance(place, middle) - half, -OnDisc * scale);
        if (distance <= Reach && !IsCovered(place, depth))
            Take(body, distance);
        _discs.Add((middle, half, depth));
    }

    public void OfferLight(SkyObject light, Vector2 middle, float half, float depth)
    {
        if (Prefers(middle, half, depth))
            Take(light, middle, half);
    }

    /// <summary>Whether a light would be taken: for those that are found only when they are needed.</summary>
    /// <param name="middle">Of the light.</param>
    /// <param name="half">Of its width.</param>
    /// <param name="depth">Grows with the distance from the observer.</param>
    /// <param name="shine">Tells which of two equally large ones is brighter.</param>
    public bool Prefers(Vector2 middle, float half, float depth = float.PositiveInfinity, float shine = 1)
    {
        var (distance, light) = (Vector2.Distance(place, middle) - half, (middle, half, shine));
        return distance <= Reach && (IsIn(_light, light) || (distance < _distance && !IsIn(light, _light))) && !IsCovered(place, depth)
            && !IsCovered(middle, depth);

        bool IsIn((Vector2 Middle, float Half, float Shine) faint, (Vector2 Middle, float Half, float Shine) bright) =>
            faint.Half > 0 && (faint.Half, faint.Shine).CompareTo((bright.Half, bright.Shine)) < 0
                && Vector2.Distance(faint.Middle, bright.Middle) < Math.Max(bright.Half, OneSpot * scale);
    }

    public void Take(SkyObject light, Vector2 middle, float half, float shine = 1) =>
        (Meant, _distance, _light) = (light, Vector2.Distance(place, middle) - half, (middle, half, shine));

    /// <summary>Its middle is like a light 5 points away, and all the rest like one at 10. Of several the smallest is meant.</summary>
    public void OfferNebula(SkyObject nebula, Vector2 middle, float half)
    {
        var (near, fromMiddle) = (Near * scale, Vector2.Distance(place, middle));
        var beside = Math.Max(fromMiddle - Math.Min(half, near), 0);
        var distance = Math.Max(beside, (near + beside) / 2);
        if (fromMiddle < half)
            distance = Math.Min(distance, near);
        if (distance <= Reach && !IsCovered(place, float.PositiveInfinity))
            Take(nebula, distance - (1 / half));
    }

    /// <summary>Only its middle is meant: the rest of it is sky.</summary>
    public void OfferFigure(SkyObject figure, Vector2 middle, float half)
    {
        var (fromMiddle, reach) = (Vector2.Distance(place, middle), Math.Min(farther * MiddleOfFigure * scale, half));
        if (fromMiddle < reach && !IsCovered(place, float.PositiveInfinity))
            Take(figure, (Near * scale) + (fromMiddle / reach));
    }

    private void Take(SkyObject obj, float distance)
    {
        if (distance < _distance)
            (Meant, _distance) = (obj, distance);
    }

    private bool IsCovered(Vector2 at, float depth)
    {
        foreach (var disc in _discs)
            if (disc.Depth < depth && Vector2.DistanceSquared(at, disc.Middle) < disc.Half * disc.Half)
                return true;
        return false;
    }
}
