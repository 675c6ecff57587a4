namespace Ostrel;

/// <summary>How the words of some names begin, in a few bits: tells at once that a word isn't among them, though not for certain that it is.</summary>
public readonly record struct WordStarts(ulong First, ulong Second)
{
    private const int Bits = 63, LetterShift = 5, HashShift = 26;

    /// <param name="names">Plain ones.</param>
    public static WordStarts Of(ReadOnlySpan<char> names)
    {
        var (first, second) = (0UL, 0UL);
        for (var i = 0; i < names.Length; i++)
        {
            if (!char.IsLetterOrDigit(names[i]))
                continue;
            first |= 1UL << (names[i] & Bits);
            if (i + 1 < names.Length)
                second |= Pair(names[i], names[i + 1]);
            while (i + 1 < names.Length && char.IsLetterOrDigit(names[i + 1]))
                i++;
        }
        return new(first, second);
    }

    /// <param name="isFirstOnly">The second letter may be another one in the name.</param>
    public static WordStarts OfWord(string word, bool isFirstOnly) =>
        new(1UL << (word[0] & Bits), isFirstOnly || word.Length == 1 ? 0 : Pair(word[0], word[1]));

    public WordStarts And(WordStarts other) => new(First | other.First, Second | other.Second);
    public bool Have(WordStarts word) => (First & word.First) == word.First && (Second & word.Second) == word.Second;

    private static ulong Pair(char first, char second) => 1UL << (int)((uint)((first << LetterShift) + first + second) * 0x9E3779B1 >> HashShift);
}
