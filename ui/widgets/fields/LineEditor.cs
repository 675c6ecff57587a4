using System.Globalization;

namespace Ostrel;

/// <summary>A line of text with a caret and a selection, and what keys do to it. It knows nothing of screens.</summary>
/// <remarks>Places stand between whole characters, however many code points those have.</remarks>
public sealed partial class LineEditor
{
    // On average. The longest emoji have 15, and a letter may have millions of accents.
    private const int MostUnitsInCharacter = 16;

    public string Text { get; private set; } = "";

    /// <summary>The moving end of the selection.</summary>
    public int Caret { get; private set; }

    /// <summary>The other end; the caret's own place when nothing is selected.</summary>
    public int Anchor { get; private set; }

    /// <summary>Whole characters; below 0 there is no limit.</summary>
    public int MaxCharacters { get; set; } = -1;

    public int SelectionStart => Math.Min(Caret, Anchor);
    public int SelectionEnd => Math.Max(Caret, Anchor);
    public bool HasSelection => Caret != Anchor;
    public string SelectedText => Text[SelectionStart..SelectionEnd];

    public bool LengthExceeded(string text) => MaxCharacters >= 0 && text.Length > MaxCharacters
        && (text.Length / MostUnitsInCharacter > MaxCharacters || new StringInfo(text).LengthInTextElements > MaxCharacters);

    /// <summary>Takes another text, with the caret behind it, and forgets the steps to the old one. One that is too long is refused whole.</summary>
    public bool SetText(string text)
    {
        if (LengthExceeded(text))
            return false;
        ForgetSteps();
        Text = text;
        Caret = Anchor = text.Length;
        return true;
    }

    /// <summary>In place of the selection. Refused whole when it is too long then.</summary>
    public bool Insert(string text) => Insert(text, Present);

    /// <summary>Removes the selection, or what lies between the caret and another place.</summary>
    public bool Remove(int other)
    {
        var before = Present;
        if (!HasSelection)
            Anchor = Boundary(other);
        return HasSelection && Insert("", before);
    }

    private bool Insert(string text, in State now)
    {
        var (before, after) = (Text[..SelectionStart], Text[SelectionEnd..]);
        if ((text.Length == 0 && !HasSelection) || LengthExceeded(before + text + after))
            return false;
        Text = before + text + after;

        // An accent may have joined the character before the caret, or one behind it.
        Caret = Anchor = AtOrAfter(before.Length + text.Length);
        Remember(now, text);
        return true;
    }

    public void Select(int anchor, int caret) => (Anchor, Caret) = (Boundary(anchor), Boundary(caret));

    /// <param name="extend">The selection grows with the caret; else there is none afterwards.</param>
    public void MoveTo(int place, bool extend)
    {
        Caret = Boundary(place);
        if (!extend)
            Anchor = Caret;
    }

    /// <summary>The place a character further, or a word.</summary>
    public int Next(int place, bool word = false)
    {
        if (!word)
            return AtOrAfter(Math.Min(place + 1, Text.Length));
        while (place < Text.Length && !IsWord(place))
            place++;
        while (place < Text.Length && IsWord(place))
            place++;
        return place;
    }

    /// <summary>The place a character back, or at the beginning of the word.</summary>
    public int Previous(int place, bool word = false)
    {
        if (!word)
            return Boundary(Math.Max(place - 1, 0));
        while (place > 0 && !IsWord(place - 1))
            place--;
        while (place > 0 && IsWord(place - 1))
            place--;
        return place;
    }

    /// <summary>Selects the word at a place.</summary>
    public void SelectWord(int place)
    {
        var (start, end) = (place, place);
        while (start > 0 && IsWord(start - 1))
            start--;
        while (end < Text.Length && IsWord(end))
            end++;
        Select(start, end);
    }

    // Accents belong to the word, and so do both halves of a rare letter.
    private bool IsWord(int index) => char.IsLetterOrDigit(Text[index]) || char.IsSurrogate(Text[index]) || char.GetUnicodeCategory(Text[index]) is
        UnicodeCategory.NonSpacingMark or UnicodeCategory.SpacingCombiningMark or UnicodeCategory.ConnectorPunctuation;

    /// <summary>The last place between two characters that isn't behind this one.</summary>
    private int Boundary(int place)
    {
        place = Math.Clamp(place, 0, Text.Length);
        var at = 0;
        while (at < place)
        {
            var next = at + StringInfo.GetNextTextElementLength(Text, at);
            if (next > place)
                break;
            at = next;
        }

        return at;
    }

    private int AtOrAfter(int place)
    {
        var before = Boundary(place);
        return before == place ? place : before + StringInfo.GetNextTextElementLength(Text, before);
    }
}
