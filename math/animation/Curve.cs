namespace Ostrel;

/// <summary>How the way of an animated value is spread over its time.</summary>
public enum Curve
{
    /// <summary>Half a cosine wave: slow at both ends.</summary>
    NonLinear = 0,
    Linear = 1,
    InOutQuad = 2,
    InOutCubic = 3,
    InQuad = 4,
    OutQuad = 5,
    InCubic = 6,
    OutCubic = 7,
}
