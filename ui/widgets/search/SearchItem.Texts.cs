using System.Collections.Concurrent;

namespace Ostrel;

// By what it is found.
public partial class SearchItem
{
    /// <summary>Places that a word can have in its text, from 1: all from the fifteenth on count alike.</summary>
    public const int MaxWordOrder = 16;

    // Thousands of galaxies are called "Galaxy": what belongs to many is prepared once.
    private static readonly ConcurrentDictionary<(string Text, SearchWordPriority Priority, bool Subwords), SearchText[]> _shared = new();

    // Two threads may want the texts of one item at the same time.
    private static readonly Lock _filling = new();

    private SearchTextSet? _texts;
    private SearchTextSet? _newTexts;

    static SearchItem() => Engine.OnReset(_shared.Clear);

    /// <summary>From the weightiest on; null before the first.</summary>
    public List<SearchText>? SearchTexts => _texts?.ByWeight;

    /// <summary>After a change of language.</summary>
    public static void ForgetSharedTexts() => _shared.Clear();

    /// <summary>Lets people find the item by a text, with its accents or without.</summary>
    /// <param name="str">As people read it.</param>
    /// <param name="priority">What it says of the item.</param>
    /// <param name="subwords">Also by each of its words.</param>
    public void AddSearchString(string? str, SearchWordPriority priority, bool subwords)
    {
        if (string.IsNullOrEmpty(str))
            return;
        var texts = _newTexts ?? (_texts ??= new());
        if (IsOfMany(priority))
        {
            foreach (var text in _shared.GetOrAdd((str, priority, subwords), static key => [.. Prepare(key.Text, key.Priority, key.Subwords)]))
                texts.Add(text);
        }
        else
        {
            foreach (var text in Prepare(str, priority, subwords))
                texts.Add(text);
        }
    }

    /// <summary>Makes all texts anew, from any thread. The old ones answer until the new ones are complete.</summary>
    protected void Refill(Action fill)
    {
        lock (_filling)
        {
            if (Initialized)
                return;
            _newTexts = new();
            try
            {
                fill();
                _newTexts.ByWeight.TrimExcess();
                (_texts, Initialized) = (_newTexts, true);
            }
            finally
            {
                _newTexts = null;
            }
        }
    }

    private static bool IsOfMany(SearchWordPriority priority) => priority is not (SearchWordPriority.NameOfObject or SearchWordPriority.NameOfSatellite
        or SearchWordPriority.AlternativeNameOfObject or SearchWordPriority.NameOfNews);

    private static IEnumerable<SearchText> Prepare(string original, SearchWordPriority priority, bool subwords)
    {
        // From each of its words on: "Eclipse" and "solar eclipse" lead to the total ones.
        var text = PlainWords.Of(original);
        for (var (place, start) = (1, text.Length > 0 ? 0 : -1); start >= 0; place++)
        {
            yield return new(text[start..], (int)priority, ((int)priority * MaxWordOrder) + Math.Min(place, MaxWordOrder - 1)) { Original = original };
            start = subwords ? text.IndexOf(' ', start) + 1 : 0;
            if (start == 0)
                yield break;
        }
    }

    /// <summary>One prepared text with its weight.</summary>
    public sealed class SearchText(string text, int priority, int orderedPriority)
    {
        public readonly string Text = text;
        public readonly int Priority = priority;

        /// <summary>Priority times 16, plus the place of its first word.</summary>
        public readonly int OrderedPriority = orderedPriority;

        /// <summary>As people read it: a row shows which name was found.</summary>
        public string Original { get; init; } = text;
    }
}
