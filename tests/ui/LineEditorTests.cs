/*
 * Checks LineEditor without a stage: removing, the length limit, steps by word, and undo with
 * redo. Places are indexes into the UTF-16 string, while the limit counts whole characters. Line
 * prepares an editor with a given text.
 */
using Xunit;

namespace Ostrel.Tests;

public class LineEditorTests
{
    [Theory]
    [InlineData("abcdef", 3, 3, "abdef", 2)]
    [InlineData("abcdef", 1, 4, "aef", 1)]
    [InlineData("abcdef", 4, 1, "aef", 1)]
    [InlineData("abcdef", 0, 0, "abcdef", 0)]
    [InlineData("abcdef", 6, 6, "abcde", 5)]
    [InlineData("ae\u0301", 3, 3, "a", 1)]
    [InlineData("a\U0001F469\u200D\U0001F680", 6, 6, "a", 1)]
    public void Backspace_removes_the_selection_or_one_whole_character(string text, int anchor, int caret, string left, int place)
    {
        var line = Line(text);
        line.Select(anchor, caret);
        // A selection is removed whichever end the caret is at, and the place passed in counts
        // only without one. At 0 nothing goes. An e with its combining accent goes as two chars,
        // the joined emoji as five.
        line.Remove(line.Previous(line.Caret));
        Assert.Equal((left, place, place), (line.Text, line.Caret, line.Anchor));
    }

    [Fact]
    public void A_text_beyond_the_limit_is_refused_whole()
    {
        var line = new LineEditor { MaxCharacters = 4 };
        Assert.False(line.SetText("abcde"));
        // The rocket is two chars but one character, so this text just fills the limit of 4.
        Assert.True(line.SetText("abc\U0001F680"));
        Assert.False(line.Insert("x"));
        line.Select(0, 1);
        Assert.False(line.Insert("xy"));
        Assert.True(line.Insert("x"));
        Assert.Equal("xbc\U0001F680", line.Text);
    }

    [Fact]
    public void Words_are_jumped_over_and_selected()
    {
        var line = Line("Alpha  Centauri, bright");
        // Next stops at the ends of words, Previous at their beginnings.
        Assert.Equal([5, 15, 23, 23], Follow(0, place => line.Next(place, word: true)));
        Assert.Equal([17, 7, 0, 0], Follow(23, place => line.Previous(place, word: true)));
        line.SelectWord(9);
        Assert.Equal("Centauri", line.SelectedText);

        static int[] Follow(int place, Func<int, int> step) => [place = step(place), place = step(place), place = step(place), step(place)];
    }

    [Fact]
    public void Changes_are_taken_back_word_by_word()
    {
        var line = Line("Mars");
        foreach (var letter in " in Leo")
            line.Insert(letter.ToString());
        line.Remove(line.Previous(line.Caret));
        // Typed letters are grouped with the space before them, so one Undo takes " Leo". The text
        // from SetText stays, even at the fourth call.
        Assert.Equal(["Mars in Leo", "Mars in", "Mars", "Mars"], Follow(line.Undo));
        Assert.Equal(["Mars in", "Mars in Leo", "Mars in Le", "Mars in Le"], Follow(line.Redo));
        line.Undo();
        line.Insert("!");
        Assert.False(line.Redo());

        string[] Follow(Func<bool> step) => [.. Enumerable.Range(0, 4).Select(_ =>
        {
            step();
            return line.Text;
        })];
    }

    private static LineEditor Line(string text)
    {
        var line = new LineEditor();
        line.SetText(text);
        return line;
    }
}
