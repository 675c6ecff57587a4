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

    // Points that the place of a new name must have to spare, so that none comes and goes at a limit, and that of one which only changes sides; as much
    // less where it is only nearer to its own object.
    private const float Spare = 4, SpareOfShown = 1, ShareOfNearer = 0.25f;

    private readonly List<CaptionAnchor> _lights = [];
    private readonly List<(CaptionAnchor Anchor, Vector2 Middle, Vector2 Half, bool IsChosen)> _names = [];
    private CaptionAnchor? _chosen;
    private float _scale;

    /// <summary>All that are bright, with names or without.</summary>
    public List<CaptionAnchor> Lights => _lights;

    /// <param name="scale">Pixels a point.</param>
    /// <param name="chosen">The middle of the mark round the chosen object, which names leave free.</param>
    public void Begin(float scale, Vector2? chosen)
    {
        _lights.Clear();
        _names.Clear();
        (_scale, _chosen) = (scale, chosen is { } place ? new(place, RoundChosen * scale, 0) : null);
    }

    /// <summary>Something bright, with a name or without.</summary>
    /// <param name="light">The larger ones come first.</param>
    /// <param name="isSought">By its name. What else stands before a larger light, or behind it, is no light of its own.</param>
    public void AddLight(in CaptionAnchor light, bool isSought)
    {
        if (!isSought)
            foreach (var other in _lights)
                if (Vector2.Distance(light.Place, other.Place) < other.Rim)
                    return;
        _lights.Add(light);
    }

    /// <summary>The name stands there: all that follow leave it free.</summary>
    public void Add(in CaptionAnchor anchor, Vector2 middle, Vector2 half, bool isChosen) => _names.Add((anchor, middle, half, isChosen));

    /// <param name="own">The object of the name.</param>
    /// <param name="half">Of the name's length and height.</param>
    /// <param name="now">Where the name stands, which it only leaves when it must.</param>
    /// <param name="isChosen">It is shown in any case.</param>
    public CaptionSide Find(in CaptionAnchor own, Vector2 half, CaptionSide now, bool isChosen)
    {
        ReadOnlySpan<CaptionSide> sides =
            [now != CaptionSide.None ? now : own.Usual, own.Usual, CaptionSide.Below, CaptionSide.Above, CaptionSide.Right, CaptionSide.Left];

        // The chosen name moves out of its object rather than stand on a star.
        if (own.Usual == CaptionSide.Inside && !isChosen)
            sides = sides[1..2];
        var spare = (now == CaptionSide.None ? Spare : SpareOfShown) * _scale;
        foreach (var side in sides)
            if (IsFree(own, own.Middle(side, half), half, isChosen, side == now ? 0 : spare))
                return side;
        if (!isChosen)
            return CaptionSide.None;

        // Rather near another light than over it.
        foreach (var side in sides)
            if (!CoversLight(own, own.Middle(side, half), half, 0))
                return side;
        return sides[0];
    }

    private bool IsFree(in CaptionAnchor own, Vector2 middle, Vector2 half, bool isChosen, float spare)
    {
        if ((!isChosen && _chosen?.Gap(middle, half) < spare) || CoversLight(own, middle, half, spare))
            return false;
        var nearer = ShareOfNearer * spare;
        foreach (var light in _lights)
            if (own.Lead(light, middle, half) < nearer && !own.Holds(light))
                return false;
        foreach (var (other, place, room, isMarked) in _names)
        {
            var apart = Vector2.Abs(place - middle) - room - half;
            if (Math.Max(apart.X, apart.Y) < (BetweenNames * _scale) + spare)
                return false;
            if (own.Holds(other) || other.Holds(own))
                continue;
            if (!other.IsRegion && own.Lead(other, middle, half) < nearer)
                return false;

            // The mark shows whose name the chosen one is.
            if (!own.IsRegion && !isMarked && other.Lead(own, place, room) < nearer)
                return false;
        }
        return true;
    }

    private bool CoversLight(in CaptionAnchor own, Vector2 middle, Vector2 half, float spare)
    {
        foreach (var light in _lights)
            if (light.Gap(middle, half) < spare && !own.IsOneWith(light))
                return true;
        return false;
    }
}
