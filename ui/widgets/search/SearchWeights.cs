using static Ostrel.SearchWordPriority;

namespace Ostrel;

/// <summary>How near a text brings an item to the top when it is found: the fewer the better. What several terms have found is added up.</summary>
internal static class SearchWeights
{
    /// <summary>For what goes on at a date, or begins or ends then.</summary>
    public const int During = 4, Then = 1;

    /// <summary>More for a month alone, which may as well be a name.</summary>
    public const int Perhaps = 8;

    /// <summary>More for what always is, when a moment was asked for.</summary>
    public const int WithoutMoment = 2;

    /// <summary>More for what only happens to a thing, when it was asked what that is like.</summary>
    public const int WithMoment = 40;

    /// <summary>For the beginning of an object's own name.</summary>
    public const int BegunName = 3;

    /// <summary>For the name of something that an object belongs to.</summary>
    public const int Related = 6;

    // A text as a whole and from a later word on, then the same for its beginning.
    private static readonly Dictionary<SearchWordPriority, (byte Whole, byte Later, byte Begun, byte Within)> _weights = new()
    {
        [NameOfObject] = (0, 4, BegunName, 5),
        [NameOfSatellite] = (0, 4, 3, 5),
        [AlternativeNameOfObject] = (0, 4, 4, 5),
        [NameOfEvent] = (1, 2, 4, 6),
        [AlternativeNameOfEvent] = (1, 2, 4, 6),
        [TypeOfObject] = (0, 2, 4, 6),
        [TypeOfEvent] = (1, 2, 4, 6),
        [NameOfNews] = (7, 7, 7, 8),
        [NameOfObjectInEvent] = (5, 8, 7, 9),
        [AlternativeNameOfObjectInEvent] = (5, 8, 7, 9),
        [NameOfObjectInNews] = (9, 10, 10, 11),
        [TypeOfObjectInEvent] = (9, 10, 10, 11),
        [RelatedObject] = (Related, 9, 9, 10),
        [NameOfTopicInNews] = (9, 10, 10, 11),
    };

    /// <summary>For a text that doesn't count.</summary>
    public const byte None = byte.MaxValue;

    // By the place among the texts' own weights.
    private static readonly byte[] _whole = Table(whole: true), _begun = Table(whole: false);

    // Whoever types "Moon" doesn't ask for those of Jupiter, and not for what only has the word in its name.
    // Nor does Hydra belong to Jupiter because of "Jupiter's Ghost".
    private static readonly byte[] _wholeOfName = OfName(_whole), _begunOfName = OfName(_begun);

    /// <summary>Only of what things are.</summary>
    public static (byte[] Whole, byte[] Begun) OfKinds { get; } = (KindsOf(_whole), KindsOf(_begun));

    /// <summary>Of the texts that are just what was typed, and of those that only begin so.</summary>
    /// <param name="isName">An object is called so.</param>
    public static (byte[] Whole, byte[] Begun) Of(bool isName) => isName ? (_wholeOfName, _begunOfName) : (_whole, _begun);

    /// <summary>Of two texts with the same words the one that brings an item nearer to the top.</summary>
    public static bool IsBetter(SearchItem.SearchText text, SearchItem.SearchText other) =>
        (_whole[text.OrderedPriority], text.OrderedPriority).CompareTo((_whole[other.OrderedPriority], other.OrderedPriority)) < 0;

    private static byte[] OfName(byte[] weights) => [.. weights.Select((weight, place) => (SearchWordPriority)(place / SearchItem.MaxWordOrder) switch
    {
        TypeOfObject => Math.Max(weight, (byte)7),
        NameOfEvent or AlternativeNameOfEvent or TypeOfEvent => Math.Max(weight, (byte)5),
        RelatedObject when weights == _begun => None,
        _ => weight,
    })];

    private static byte[] KindsOf(byte[] weights) =>
        [.. weights.Select(static (weight, place) => (SearchWordPriority)(place / SearchItem.MaxWordOrder) == TypeOfObject ? weight : None)];

    private static byte[] Table(bool whole)
    {
        var table = new byte[(int)SearchPriorityCount * SearchItem.MaxWordOrder];
        for (var place = 0; place < table.Length; place++)
            if (_weights.TryGetValue((SearchWordPriority)(place / SearchItem.MaxWordOrder), out var weights))
                table[place] = place % SearchItem.MaxWordOrder == 1 ? whole ? weights.Whole : weights.Begun : whole ? weights.Later : weights.Within;
        return table;
    }
}
