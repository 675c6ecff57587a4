namespace Ostrel;

/// <summary>What a word of a question asks for, besides the things that it names.</summary>
[Flags]
public enum SearchAsks
{
    None = 0,

    /// <summary>It says nothing: "the", "show me".</summary>
    Little = 1,

    /// <summary>A moment: "when is the next".</summary>
    When = 2 | Little,

    /// <summary>What a thing is like: "how far", "size".</summary>
    Fact = 4 | Little,

    /// <summary>Whatever there is to see.</summary>
    Tonight = 8 | Little,

    // These may be names too: the Sun is called "sunset".
    Rise = 16,
    Set = 32,
    Highest = 64,
}
