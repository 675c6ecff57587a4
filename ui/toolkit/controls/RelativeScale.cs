namespace Ostrel;

/// <summary>Which of the screen's two scales a control takes, seen from its parent.</summary>
public enum RelativeScale
{
    small = -1,
    as_parent = 0,
    big = 1,
}
