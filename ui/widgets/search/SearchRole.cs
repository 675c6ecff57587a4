namespace Ostrel;

/// <summary>What a text is for the items that have it.</summary>
[Flags]
internal enum SearchRole : byte
{
    None = 0,

    /// <summary>Many may be called so: "comet", "full moon".</summary>
    Kind = 1,

    /// <summary>One of them is.</summary>
    Title = 2,

    /// <summary>And everybody knows that one.</summary>
    Name = 4,

    /// <summary>None of the many has a name.</summary>
    Nameless = 8,
}
