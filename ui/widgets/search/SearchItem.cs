namespace Ostrel;

/// <summary>Something that can be found by its names and numbers.</summary>
public partial class SearchItem
{
    public virtual int Priority { get; set; }
    public virtual string? name { get; set; }

    /// <summary>What a row shows.</summary>
    public virtual string? displayName { get; set; }
    public virtual string? original { get; set; }
    public virtual string? comment { get; set; }
    public virtual Texture? itemImage { get; set; }

    /// <summary>May be opened.</summary>
    public virtual bool isAccessible { get; set; }

    /// <summary>May be chosen and indexed.</summary>
    public virtual bool isSelectable { get; set; }

    /// <summary>May be found.</summary>
    public virtual bool isSearchable { get; set; }

    public bool Initialized { get; protected set; }

    /// <summary>From the weightiest on; null before the first.</summary>
    public List<SearchText>? searchTexts { get; protected set; }

    /// <summary>What each prepared text was made from, for a row to show which name was found.</summary>
    public Dictionary<SearchText, string> originalSearchTexts { get; } = [];

    /// <summary>Fills the search texts.</summary>
    public virtual void Initialize() => Initialized = true;

    /// <summary>One prepared text with its weight.</summary>
    public sealed class SearchText(string text, int priority, int orderedPriority)
    {
        public readonly string text = text;
        public readonly int priority = priority;

        /// <summary>Priority times 16, plus the place of its first word.</summary>
        public readonly int orderedPriority = orderedPriority;
    }
}
