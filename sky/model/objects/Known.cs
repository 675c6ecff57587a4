namespace Ostrel.Sky;

/// <summary>How well something is known.</summary>
public enum Known
{
    /// <summary>To the second.</summary>
    Well,

    /// <summary>To some degrees: neither times nor directions can be told.</summary>
    Roughly,
    NotAtAll,
}
