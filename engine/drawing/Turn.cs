namespace Ostrel;

/// <summary>How a picture is turned or mirrored.</summary>
public enum Turn
{
    /// <summary>By a quarter, as clocks run.</summary>
    Clockwise,
    UpsideDown,
    CounterClockwise,

    /// <summary>Its top becomes its bottom.</summary>
    MirroredVertically,

    /// <summary>Its left becomes its right.</summary>
    MirroredHorizontally,
}
