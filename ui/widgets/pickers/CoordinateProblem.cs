namespace Ostrel;

/// <summary>Why a typed coordinate can't be used.</summary>
public enum CoordinateProblem
{
    None,
    Missing,

    /// <summary>It can't be read.</summary>
    Number,

    /// <summary>It is too large.</summary>
    Range,

    /// <summary>Minutes or seconds are 60 or more.</summary>
    Parts,
}
