using System.Numerics;

namespace Ostrel.Sky;

/// <summary>Where a name may stand. <see cref="None"/> is a name that has found no place yet, or has lost it.</summary>
internal enum CaptionSide
{
    None = -1,
    Below,
    Above,
    Right,
    Left,

    /// <summary>The name begins or ends at the object.</summary>
    BelowRight,
    BelowLeft,
    AboveRight,
    AboveLeft,

    /// <summary>In the object, at the best of its places there. The others follow.</summary>
    Within,
}

/// <summary>What a name is written beside: all that its placing knows of the object. It comes with the name.</summary>
/// <remarks>Pixels; places count from the middle of the picture, x along the letters and y up over them.</remarks>
/// <param name="Place">Of the object.</param>
/// <param name="Rim">How far the object reaches for the eye. From there one measures whose a name is.</param>
/// <param name="Away">From the object to the middle of a name below it; and of one beside it, if that were as short as it is high.</param>
/// <param name="Magnitude">As it is seen. A constellation or a nebula counts as a bright star.</param>
/// <param name="IsRegion">So large that what lies in it has names of its own. Nobody takes it for the owner of a name beside it.</param>
/// <param name="Usual">Where its name stands if there is room.</param>
/// <param name="Parent">The planet of a moon, or the star beside which a fainter one stands.</param>
/// <param name="Object">The planet, the star or the nebula itself.</param>
/// <param name="Within">The places in the object, the best one first: the more its name matters, the more of them.</param>
/// <param name="IsDown">It stands under the horizon.</param>
/// <param name="IsFigure">A constellation whose figure is drawn.</param>
internal readonly record struct CaptionAnchor(Vector2 Place, float Rim, Vector2 Away, float Magnitude = CaptionRank.BrightStar, bool IsRegion = false,
    CaptionSide Usual = CaptionSide.Below, SkyObject? Parent = null, SkyObject? Object = null, ReadOnlyMemory<Vector2> Within = default, bool IsDown = false,
    bool IsFigure = false)
{
    // By so many magnitudes a light is fainter than another and still may be taken for it.
    public const float Alike = 1.25f;

    // The smaller of two lights that are one has at least this share of the larger one, and the eye sees a length in them from this share of the smaller on.
    private const float AsLarge = 0.6f, Length = 0.3f;

    // Away from the object, and along the name.
    private static readonly (Vector2 Away, float Along)[] _ways =
        [(-Vector2.UnitY, 0), (Vector2.UnitY, 0), (Vector2.UnitX, 1), (-Vector2.UnitX, -1),
            (-Vector2.UnitY, 1), (-Vector2.UnitY, -1), (Vector2.UnitY, 1), (Vector2.UnitY, -1)];

    /// <summary>Of several places it takes one that is in the picture. A name that has only one goes out of view with its object.</summary>
    public bool HasChoice => Within.Length > 1;

    /// <summary>Of thousands of stars some are named and others aren't. All else that is seen shall have its name.</summary>
    public CaptionSide LastSide => Object is Star && Magnitude > CaptionRank.BrightStar ? CaptionSide.Left : CaptionSide.AboveLeft;

    /// <summary>The middle of a name that stands on this side.</summary>
    /// <param name="half">Of its length and height.</param>
    public Vector2 Middle(CaptionSide side, Vector2 half) => !Has(side) ? Place
        : side >= CaptionSide.Within ? Within.Span[side - CaptionSide.Within]
        : Place + (_ways[(int)side].Away * Away) + new Vector2(_ways[(int)side].Along * (half.X - half.Y), 0);

    /// <summary>Zoomed out, an object has no places any more that it had when it was large.</summary>
    public bool Has(CaptionSide side) => side != CaptionSide.None && side - CaptionSide.Within < Within.Length;

    /// <summary>From a room to the object; below 0 where it covers a part of that.</summary>
    public float Gap(Vector2 middle, Vector2 half) => Vector2.Max(Vector2.Abs(Place - middle) - half, default).Length() - Rim;

    /// <summary>How much nearer a room is to this than to another; below 0 where somebody would take it for that one's name.</summary>
    /// <remarks>Two that shine into each other have no rims between them: there the names stand in the order of the middles.</remarks>
    public float Lead(in CaptionAnchor other, Vector2 middle, Vector2 half)
    {
        var (lead, length) = (other.Gap(middle, half) - Gap(middle, half), Length * Math.Min(Rim, other.Rim));
        return !IsOneWith(other) ? lead : Vector2.Distance(Place, other.Place) < length ? float.PositiveInfinity : lead + other.Rim - Rim + length;
    }

    /// <summary>Whether somebody who reads the other one's name may take this for it. The brightest stars call for a name in any company.</summary>
    public bool LooksLike(in CaptionAnchor other) => Magnitude <= Math.Max(other.Magnitude + Alike, CaptionRank.BrightStar);

    /// <summary>Nearly as large, or larger: what is smaller is lost beside the other.</summary>
    public bool IsAsLarge(in CaptionAnchor other) => Rim > AsLarge * other.Rim;

    /// <summary>Two that shine into each other are one light for the eye. What is much fainter isn't: it is lost beside the other.</summary>
    public bool IsOneWith(in CaptionAnchor other) =>
        Math.Min(Rim, other.Rim) is var smaller && Vector2.Distance(Place, other.Place) < smaller && smaller > AsLarge * Math.Max(Rim, other.Rim);

    /// <summary>A moon of this planet, or the companion of this star.</summary>
    public bool IsParentOf(in CaptionAnchor other) => Object != null && other.Parent == Object;

    /// <summary>Whatever lies in a region belongs to it.</summary>
    public bool Holds(in CaptionAnchor other) => IsRegion && Vector2.Distance(Place, other.Place) < Rim;
}
