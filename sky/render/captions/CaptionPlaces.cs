using System.Numerics;
using System.Runtime.InteropServices;

namespace Ostrel.Sky;

/// <summary>
/// Finds a place for each name of a picture, the most important first: below its object, above it, on one of its sides, or in it where that is large. There it
/// touches no other name and nothing else that is written, covers no light that one would miss, and is nearer to its own object than to any other that is
/// named or looks like it. A name without such a place isn't shown, but that of a drawn figure: it has many places, and always one of them.
/// </summary>
/// <remarks>Pixels and axes as in <see cref="CaptionAnchor"/>.</remarks>
internal sealed class CaptionPlaces
{
    // Points.
    private const float BetweenNames = 10;

    /// <summary>Points round the middle of the chosen object, where its mark is.</summary>
    public const float RoundChosen = 25;

    // Points that the place of a new name must have to spare, so that none comes and goes at a limit, and that of one which only changes sides; as much
    // less where it is only nearer to its own object.
    private const float Spare = 4, SpareOfShown = 1, ShareOfNearer = 0.25f;

    // Points across: no name covers so large a light, however much brighter its own object is.
    public const float Large = 9;

    // Of half the picture: so near to the edge half of a name has faded.
    private const float HalfFaded = 0.05f;

    // The shares of the picture in which a name that comes isn't faded, and in which one that must leave its place looks for another: from there it goes along
    // with the sky for a while.
    private const float Unfaded = 0.95f, Inner = 0.7f;

    private readonly List<CaptionAnchor> _lights = [], _faintStars = [], _deepStars = [], _near = [], _nebulae = [], _tails = [];
    private readonly List<(Vector2 Middle, Vector2 Half)> _taken = [], _letters = [];
    private readonly List<CaptionSide> _sides = [];
    private readonly List<(CaptionAnchor Anchor, Vector2 Middle, Vector2 Half, bool IsChosen)> _names = [];
    private CaptionAnchor? _chosen;
    private float _scale;
    private Vector2 _up, _half;

    /// <summary>All that are large, as bright as the stars that everybody knows, or named bodies: nothing that is written covers them.</summary>
    public List<CaptionAnchor> Lights => _lights;

    /// <summary>What isn't of the sky and was there before the names: controls, dates on a path. From the middle of the picture, upright.</summary>
    public List<(Vector2 Middle, Vector2 Half)> Taken => _taken;

    /// <summary>The letters of the horizon, in the same way: what stands under it leaves them free.</summary>
    public List<(Vector2 Middle, Vector2 Half)> Letters => _letters;

    /// <summary>Pictures of the deep sky: none of them bears the name of another one.</summary>
    public List<CaptionAnchor> Nebulae => _nebulae;

    /// <summary>Comets' tails, in round pieces.</summary>
    public List<CaptionAnchor> Tails => _tails;

    /// <param name="scale">Pixels a point.</param>
    /// <param name="half">Of the picture, in pixels.</param>
    /// <param name="up">Over the letters, on the screen.</param>
    /// <param name="chosen">The middle of the mark, which names leave free; null where it stands outside of a large object.</param>
    public void Begin(float scale, Vector2 half, Vector2 up, Vector2? chosen)
    {
        _lights.Clear();
        _faintStars.Clear();
        _deepStars.Clear();
        _names.Clear();
        _taken.Clear();
        _letters.Clear();
        _tails.Clear();
        _nebulae.Clear();
        (_scale, _half, _up, _chosen) = (scale, half, up, chosen is { } place ? new(place, RoundChosen * scale, default) : null);
    }

    /// <summary>Something that shines, with a name or without.</summary>
    /// <param name="light">The larger ones come first.</param>
    /// <param name="isSought">By its name. What else stands before a larger light, or behind it, is no light of its own.</param>
    public void AddLight(in CaptionAnchor light, bool isSought)
    {
        if (!isSought)
            foreach (ref readonly var other in CollectionsMarshal.AsSpan(_lights))
                if (Vector2.DistanceSquared(light.Place, other.Place) < other.Rim * other.Rim)
                    return;
        _lights.Add(light);
    }

    /// <summary>The brightest come first.</summary>
    public void AddStar(in CaptionAnchor star)
    {
        if (IsLarge(star) || star.Magnitude <= CaptionRank.BrightStar)
            AddLight(star, star.Magnitude <= CaptionRank.BrightStar);
        else
            _faintStars.Add(star);
    }

    /// <summary>One of the many that only a telescope shows: names leave it free where it looks as bright as their own light.</summary>
    /// <remarks>The brightest come first.</remarks>
    public void AddDeepStar(Vector2 place, float rim, float magnitude) => _deepStars.Add(new(place, rim, default, magnitude + CaptionAnchor.Alike));

    /// <summary>The name stands there: all that follow leave it free.</summary>
    public void Add(in CaptionAnchor anchor, Vector2 middle, Vector2 half, bool isChosen) => _names.Add((anchor, middle, half, isChosen));

    /// <param name="own">The object of the name.</param>
    /// <param name="half">Of the name's length and height.</param>
    /// <param name="now">Where the name stands, which it only leaves when it must.</param>
    /// <param name="isChosen">It is shown in any case.</param>
    public CaptionSide Find(in CaptionAnchor own, Vector2 half, CaptionSide now, bool isChosen)
    {
        ListSides(own, now, isChosen);
        FindNear(own, half);
        var (spare, share) = now == CaptionSide.None ? (Spare * _scale, Unfaded) : (SpareOfShown * _scale, Inner);
        foreach (var side in _sides)
            if (own.Middle(side, half) is var middle && IsInPicture(own, middle, half, side == now ? 1 : share)
                && IsFree(own, middle, half, isChosen, side == now ? 0 : spare, isLenient: side == now))
                return side;

        // Rather near another light than over it, and rather over a star than under a control or another name.
        if (isChosen || own.IsFigure)
            foreach (var mayCover in (ReadOnlySpan<bool>)[false, true])
                foreach (var side in _sides)
                    if (own.Middle(side, half) is var middle && IsInPicture(own, middle, half, 1) && !IsTaken(_taken, middle, half, 0)
                        && !MeetsName(middle, half, 0) && !CoversTail(own, middle, half, 0, isLenient: true)
                        && (mayCover || !CoversLight(own, middle, half, 0)))
                        return side;

        // A planet has its name before its moons have theirs: near one of them, which then stays without. And a star may stand in the tail of a comet.
        foreach (var side in _sides)
            if ((own.Object != null || own.HasChoice) && IsFree(own, own.Middle(side, half), half, isChosen, side == now ? 0 : spare, isLenient: true))
                return side;
        return isChosen ? _sides[0] : CaptionSide.None;
    }

    /// <summary>The best one first.</summary>
    private void ListSides(in CaptionAnchor own, CaptionSide now, bool isChosen)
    {
        _sides.Clear();
        if (own.Has(now))
            _sides.Add(now);
        _sides.Add(own.Usual);
        if (own.Usual != CaptionSide.Within)
            AddBeside(own.LastSide);
        for (var i = 0; i < own.Within.Length; i++)
            _sides.Add(CaptionSide.Within + i);

        // The chosen name moves out of its figure rather than stand on a star.
        if (own.Usual == CaptionSide.Within && isChosen)
            AddBeside(own.LastSide);

        void AddBeside(CaptionSide last)
        {
            for (var side = CaptionSide.Below; side <= last; side++)
                _sides.Add(side);
        }
    }

    /// <summary>Of all lights, those that matter to a name: large ones, what looks like its own object, and the companions of a star.</summary>
    private void FindNear(in CaptionAnchor own, Vector2 half)
    {
        _near.Clear();
        var reach = (2 * own.Away) + new Vector2(2 * half.X, half.Y);
        foreach (var place in own.Within.Span)
            reach = Vector2.Max(reach, Vector2.Abs(place - own.Place) + half);
        reach += new Vector2(Spare * _scale);
        foreach (ref readonly var light in CollectionsMarshal.AsSpan(_lights))
            if (IsNear(light, own.Place, reach) && (IsLarge(light) || light.LooksLike(own) || (own.Object is Star && own.IsParentOf(light))))
                _near.Add(light);
        AddAlike(_faintStars, own, reach);
        AddAlike(_deepStars, own, reach);
    }

    private void AddAlike(List<CaptionAnchor> stars, in CaptionAnchor own, Vector2 reach)
    {
        foreach (ref readonly var star in CollectionsMarshal.AsSpan(stars))
        {
            if (!star.LooksLike(own))
                break;
            if (IsNear(star, own.Place, reach))
                _near.Add(star);
        }
    }

    private static bool IsNear(in CaptionAnchor light, Vector2 place, Vector2 reach) =>
        Math.Abs(light.Place.X - place.X) < reach.X + light.Rim && Math.Abs(light.Place.Y - place.Y) < reach.Y + light.Rim;

    /// <summary>Whether one can read it there: all its letters are in this share of the picture, and less than half of it has faded.</summary>
    private bool IsInPicture(in CaptionAnchor own, Vector2 middle, Vector2 half, float share) => !own.HasChoice
        || ((Vector2.Abs(middle) + Vector2.Max(new(half.X, 0), HalfFaded * _half)) / _half is var end && Math.Max(end.X, end.Y) < share);

    /// <param name="isLenient">Near its own moons, and on the tail of another object.</param>
    private bool IsFree(in CaptionAnchor own, Vector2 middle, Vector2 half, bool isChosen, float spare, bool isLenient)
    {
        if ((!isChosen && _chosen?.Gap(middle, half) < spare) || IsTaken(_taken, middle, half, spare)
            || (own.IsDown && !isChosen && IsTaken(_letters, middle, half, spare))
            || CoversTail(own, middle, half, spare, isLenient) || CoversLight(own, middle, half, spare) || MeetsName(middle, half, spare))
            return false;
        var nearer = ShareOfNearer * spare;
        foreach (var light in _near)
            if ((light.LooksLike(own) || light.IsAsLarge(own)) && own.Lead(light, middle, half) < nearer && !own.Holds(light)
                && !(isLenient && own.IsParentOf(light)))
                return false;
        if (own.Object is DeepSpaceObject)
            foreach (var nebula in _nebulae)
                if (nebula.Object != own.Object && !own.Holds(nebula) && !nebula.Holds(own) && own.Lead(nebula, middle, half) < nearer)
                    return false;
        foreach (var (other, place, room, isMarked) in _names)
        {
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

    private bool MeetsName(Vector2 middle, Vector2 half, float spare)
    {
        foreach (var (_, place, room, _) in _names)
            if (Vector2.Abs(place - middle) - room - half is var apart && Math.Max(apart.X, apart.Y) < (BetweenNames * _scale) + spare)
                return true;
        return false;
    }

    private bool CoversLight(in CaptionAnchor own, Vector2 middle, Vector2 half, float spare)
    {
        foreach (var light in _near)
            if (light.Gap(middle, half) < spare && !own.IsOneWith(light))
                return true;
        return false;
    }

    private bool CoversTail(in CaptionAnchor own, Vector2 middle, Vector2 half, float spare, bool isLenient)
    {
        foreach (var part in _tails)
            if (part.Gap(middle, half) < spare && (!isLenient || own.IsParentOf(part)))
                return true;
        return false;
    }

    /// <summary>What isn't of the sky stands upright also where names lean.</summary>
    private bool IsTaken(List<(Vector2 Middle, Vector2 Half)> taken, Vector2 middle, Vector2 half, float spare)
    {
        var (onScreen, lean) = ((_up * middle.Y) + (new Vector2(_up.Y, -_up.X) * middle.X), Vector2.Abs(_up));
        foreach (var (place, room) in taken)
        {
            var apart = place - onScreen;
            var (upright, leaning) = (Vector2.Abs(apart), Vector2.Abs(new((apart.X * _up.Y) - (apart.Y * _up.X), Vector2.Dot(apart, _up))));
            if (IsWithin(upright, room + Turned(half)) && IsWithin(leaning, half + Turned(room)))
                return true;
        }
        return false;

        Vector2 Turned(Vector2 size) => new((size.X * lean.Y) + (size.Y * lean.X), (size.X * lean.X) + (size.Y * lean.Y));
        bool IsWithin(Vector2 apart, Vector2 reach) => apart.X < reach.X + spare && apart.Y < reach.Y + spare;
    }

    private bool IsLarge(in CaptionAnchor light) => 2 * light.Rim >= Large * _scale;
}
