using System.Numerics;

namespace Ostrel.Sky;

/// <summary>
/// Finds a place for each name of a picture, the most important first: below its object, above it or on one of its sides, where it touches no other name,
/// covers no bright light, and is nearer to its own object than to any other that is bright or named. A name without such a place isn't shown.
/// </summary>
/// <remarks>Pixels and axes as in <see cref="CaptionAnchor"/>.</remarks>
internal sealed class CaptionPlaces
{
    // Points: between names, and round the chosen object.
    private const float BetweenNames = 10, RoundChosen = 25;

    // Points that a new place must have to spare, so that no name comes and goes at a limit; as much less where it is only nearer to its own object.
    private const float Spare = 4, ShareOfNearer = 0.25f;

    private const int Sides = 4;

    private readonly List<CaptionAnchor> _lights = [];
    private readonly List<(CaptionAnchor Anchor, Vector2 Middle, Vector2 Half)> _names = [];
    private CaptionAnchor? _chosen;
    private float _scale;

    /// <param name="scale">Pixels a point.</param>
    /// <param name="chosen">The middle of the mark round the chosen object, which names leave free.</param>
    public void Begin(float scale, Vector2? chosen)
    {
        _lights.Clear();
        _names.Clear();
        (_scale, _chosen) = (scale, chosen is { } place ? new(place, RoundChosen * scale, 0) : null);
    }

    /// <summary>Something bright, with a name or without.</summary>
    public void AddLight(in CaptionAnchor light) => _lights.Add(light);

    /// <summary>The name stands there: all that follow leave it free.</summary>
    public void Add(in CaptionAnchor anchor, Vector2 middle, Vector2 half) => _names.Add((anchor, middle, half));

    /// <param name="own">The object of the name.</param>
    /// <param name="half">Of the name's length and height.</param>
    /// <param name="now">Where the name stands, which it only leaves when it must.</param>
    /// <param name="isChosen">It is shown in any case.</param>
    public CaptionSide Find(in CaptionAnchor own, Vector2 half, CaptionSide now, bool isChosen)
    {
        if (now != CaptionSide.None && IsFree(own, now, half, isChosen, 0))
            return now;
        if (IsFree(own, own.Usual, half, isChosen, Spare))
            return own.Usual;
        for (var side = CaptionSide.Below; own.HasSides && (int)side < Sides; side++)
            if (IsFree(own, side, half, isChosen, Spare))
                return side;
        return !isChosen ? CaptionSide.None : now != CaptionSide.None ? now : own.Usual;
    }

    private bool IsFree(in CaptionAnchor own, CaptionSide side, Vector2 half, bool isChosen, float spare)
    {
        spare *= _scale;
        var middle = own.Middle(side, half);
        var nearer = ShareOfNearer * spare;
        var gap = own.Gap(middle, half) + nearer;
        if (!isChosen && _chosen?.Gap(middle, half) < spare)
            return false;
        foreach (var light in _lights)
            if (light.Gap(middle, half) is var its && (its < spare || its < gap) && !(own.HasSides && own.IsOneWith(light)))
                return false;
        foreach (var (other, place, room) in _names)
        {
            var apart = Vector2.Abs(place - middle) - room - half;
            if (Math.Max(apart.X, apart.Y) < (BetweenNames * _scale) + spare)
                return false;
            if (own.IsOneWith(other))
                continue;
            if ((!other.IsRegion && other.Gap(middle, half) < gap) || (!own.IsRegion && own.Gap(place, room) < other.Gap(place, room) + nearer))
                return false;
        }
        return true;
    }
}
