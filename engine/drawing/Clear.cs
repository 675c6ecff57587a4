namespace Ostrel;

/// <summary>What a camera empties before it draws.</summary>
public enum Clear
{
    None,
    Depth,

    /// <summary>Colour and depth.</summary>
    Color,
}
