namespace Ostrel;

/// <summary>Whether a row has a line at its edge, and on which sides that keeps a margin.</summary>
public enum SeparatorState
{
    None,
    Bordered,
    LeftBorder,
    RightBorder,
    Full,
}
