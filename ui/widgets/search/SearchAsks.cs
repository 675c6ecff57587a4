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

    /// <summary>This moment or day, not the coming night.</summary>
    Now = 16 | Tonight,

    // These may be names too: the Sun is called "sunset".
    Rise = 32,
    Set = 64,
    Highest = 128,

    /// <summary>What is over: "last", "previous".</summary>
    Last = 256 | When,

    // From today on.
    Tomorrow = 512 | Little,
    NextMonth = 1024 | Little,
    NextYear = 2048 | Little,
    LastYear = 4096 | Last,

    /// <summary>The night that begins on that day.</summary>
    TomorrowNight = 8192 | Tomorrow,
}
