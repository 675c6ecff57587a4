namespace Ostrel;

/// <summary>What happens to a text that is too long for its control.</summary>
public enum TruncateMode
{
    /// <summary>It shrinks as far as it may, and then ends in "...".</summary>
    Truncate,

    /// <summary>The control takes the text's size.</summary>
    Resize,

    DoNothing,
}
