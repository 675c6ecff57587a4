namespace Ostrel;

/// <summary>How a control stands in its parent, for one axis.</summary>
public enum AnchorRule
{
    /// <summary>Against the left or bottom edge.</summary>
    MIN_SIDE,

    /// <summary>Against the right or top edge.</summary>
    MAX_SIDE,

    /// <summary>Stretched between both edges.</summary>
    BOTH_SIDE,

    CENTER,

    /// <summary>Placed and sized in proportion to how much the parent has grown.</summary>
    RATIO,
}
