namespace Ostrel;

/// <summary>When a tag list shows its more button.</summary>
public enum MoreTagPrecence
{
    Always = 0,
    Never = 1,

    /// <summary>When a tag is left over.</summary>
    Auto = 2,
}
