using System.Numerics;
using Xunit;

namespace Ostrel.Tests;

public class TextLayoutTests
{
    private static readonly TextStyle _plain = new(Font.Find("main"), 16);
    private static readonly TextStyle _rich = _plain with { Rich = true };
    private static readonly TextStyle _wrapped = _plain with { Wrap = true };

    // The command ./test makes the fonts before it runs anything; a program started by itself may stand without them.
    public TextLayoutTests() => Assert.SkipUnless(Folders.Locate("fonts/main.ttf") != null, "There are no fonts yet.");

    [Theory]
    [InlineData("Hello wide world", 60, "Hello |wide |world")]
    [InlineData("Hello  wide\n\nworld", 50, "Hello  |wide\n|\n|world")]
    [InlineData("Incomprehensible", 60, "Incomp|rehensi|ble")]
    [InlineData("29P/Schwassmann", 112, "29P/|Schwassmann")]
    [InlineData("far-off -5 to 1-2", 40, "far-|off -5 |to |1-2")]
    [InlineData("火星は赤い。「星」", 80, "火星は赤|い。「星」")]
    [InlineData("火星は夜中〜朝", 80, "火星は夜|中〜朝")]
    [InlineData("月のクレーター", 80, "月の|クレーター")]
    [InlineData("満月は19日", 64, "満月は|19日")]
    [InlineData("今夜は火星が見えます。", 80, "今夜は火星|が見え|ます。")]
    [InlineData("今夜は火星が見えます。月", 80, "今夜は火星|が見えま|す。月")]
    [InlineData("今夜は火星\n月", 80, "今夜は火星\n|月")]
    [InlineData("It sets in 5 h", 84, "It sets |in 5 h")]
    [InlineData("화성은 붉다", 60, "화성은 |붉다")]
    [InlineData("ends in a space ", 500, "ends in a space ")]
    [InlineData("ends in a line\n", 500, "ends in a line\n|")]
    [InlineData("", 60, "")]
    public void Lines_end_where_a_reader_expects(string text, float width, string expected)
    {
        var layout = TextLayout.Of(text, _wrapped, width);

        Assert.Equal(expected, string.Join("|", layout.Lines.ToArray().Select(l => text[l.Start..l.End])));
        Assert.All(layout.Lines.ToArray(), l => Assert.True(l.Right <= width + 0.01f, $"{l}"));
        Assert.Equal(layout.Lines.Length * _plain.Font.LineHeight(16), layout.Size.Y);
    }

    [Fact]
    public void A_wrapped_text_set_again_with_the_breaks_written_out_looks_the_same()
    {
        const string Text = "The Moon rises at 18:40 and stands high at midnight";
        var wrapped = TextLayout.Of(Text, _wrapped with { Align = TextAlign.Center }, 130);
        var lines = wrapped.Lines.ToArray();
        Assert.True(lines.Length > 2);

        var written = string.Join('\n', lines.Select(l => Text[l.Start..l.End].TrimEnd()));
        var again = TextLayout.Of(written, _plain with { Align = TextAlign.Center }, 130);

        Assert.Equal(lines.Select(l => (l.Left, l.Right, l.Top)), again.Lines.ToArray().Select(l => (l.Left, l.Right, l.Top)));
        for (var i = 0; i < Text.Length; i++)
            Assert.True(Text[i] == ' ' || Vector2.Distance(wrapped.Cursor(i), again.Cursor(i)) < 0.01f, $"{i}");
    }

    [Fact]
    public void A_text_that_is_as_wide_as_its_box_fits()
    {
        foreach (var text in new[] { "Jupiter", "Sagittarius A* and more", "Ω Centauri" })
        {
            var size = TextLayout.Of(text, _wrapped).Size;
            Assert.Equal(1, TextLayout.Of(text, _wrapped, size.X).Lines.Length);
            Assert.Equal(size, TextLayout.Of(text, _wrapped, size.X).Size);
            Assert.Equal(size.X, MathF.Floor(size.X));
        }
    }

    [Theory]
    [InlineData("a<b>b</b>c", "abc")]
    [InlineData("<color=#FF0000>red</color> and <color=#XXXXXX>none</color>", "red and none")]
    [InlineData("a < b, <i>c, <u>d</u>", "a < b, <i>c, <u>d</u>")]
    [InlineData("<b><i>x</b>", "<b><i>x</b>")]
    [InlineData("<size=16>same</size>", "same")]
    [InlineData("cut <b", "cut <b")]
    [InlineData("<size of <b>it</b></size>", "<size of it</size>")]
    [InlineData("<size= </size>", "<size= </size>")]
    public void Tags_take_no_room_and_all_else_is_text(string text, string seen)
    {
        var tagged = TextLayout.Of(text, _rich with { Face = FontFace.Bold });
        var bare = TextLayout.Of(seen, _plain with { Face = FontFace.Bold });

        Assert.Equal(bare.Size, tagged.Size);
        Assert.Equal(bare.Cursor(seen.Length), tagged.Cursor(text.Length));
        Assert.Equal(text.Length, tagged.IndexAt(new Vector2(1000, 0)));
    }

    [Fact]
    public void Tags_change_size_face_and_color_until_they_close()
    {
        var layout = TextLayout.Of("a<size=32>a<color=red>a</color></size><b>a</b>a", _rich);
        var widths = layout.Glyphs.ToArray().Zip(layout.Glyphs.ToArray().Skip(1), (a, b) => b.X - a.X).ToArray();

        Assert.Equal(2 * widths[0], widths[1], 3);
        Assert.Equal(widths[1], widths[2], 3);
        Assert.True(widths[3] > widths[0]);
        Assert.Equal(_plain.Font.LineHeight(32), layout.Size.Y);
        Assert.Equal([null, null, new Color(1, 0, 0), null, null], layout.Glyphs.ToArray().Select(g => Colors(layout)[g.Part]));

        static Color?[] Colors(TextLayout layout) => layout.Colors.ToArray();
    }

    [Fact]
    public void Arabic_runs_from_the_right_inside_a_latin_line()
    {
        const string Text = "Mars (المريخ 12) x";
        var layout = TextLayout.Of(Text, _plain);
        float X(int index) => layout.Cursor(index).X;
        var first = Text.IndexOf('ا');
        var number = Text.IndexOf('1');

        for (var i = 1; i < 6; i++)
            Assert.True(X(first + i) < X(first + i - 1));
        Assert.True(X(number) < X(number + 1) && X(number + 1) < X(first + 5), "a number is read from the left, and follows its word on the left");
        Assert.True(X(Text.IndexOf('(')) < X(number) && X(Text.IndexOf(')')) >= X(first), "the brackets belong to the line");
        Assert.True(X(Text.Length - 1) > X(first));
    }

    /// <summary>Capitals stand for Arabic letters that don't join, so that the cases can be read.</summary>
    [Theory]
    [InlineData("x AB y", "x BA y")]
    [InlineData("x AB, CD y", "x DC ,BA y")]
    [InlineData("AB (12 km) y", "BA (12 km) y")]
    [InlineData("AB (CD) y", "(DC) BA y")]
    [InlineData("x (AB 12.5) y", "x (12.5 BA) y")]
    [InlineData("AB 50% CD", "DC %50 BA")]
    [InlineData("AB!", "BA!")]
    public void Words_are_seen_in_the_order_of_their_direction(string text, string seen)
    {
        const string Arabic = "ادرو";
        static string Real(string letters) => string.Concat(letters.Select(c => c is >= 'A' and <= 'D' ? Arabic[c - 'A'] : c));
        var names = (text + "()").Distinct().ToDictionary(c => Glyphs($"{c}")[0] with { X = 0 });

        Assert.Equal(seen, string.Concat(Glyphs(text).OrderBy(g => g.X).Select(g => names[g with { X = 0 }])));

        static PlacedGlyph[] Glyphs(string letters) => TextLayout.Of(Real(letters), _plain).Glyphs.ToArray();
    }

    [Theory]
    [InlineData("a", "\uD83D", "b")]
    [InlineData("a", "\uDE00", "b")]
    [InlineData("a", "\u200D", "b")]
    [InlineData("a", "\uFFFF", "b")]
    [InlineData("a", "😀", "b")]
    [InlineData("", "\u0301", "b")]
    [InlineData("م", "\uD83D", "م")]
    public void Odd_characters_take_their_places_and_shift_nothing_after_them(string before, string odd, string after)
    {
        var layout = TextLayout.Of(before + odd + after + "cd", _plain);
        var alone = TextLayout.Of(after + "cd", _plain);
        var start = before.Length + odd.Length;

        for (var i = 1; i < 3; i++)
            Assert.Equal(alone.Cursor(i + 1).X - alone.Cursor(i).X, layout.Cursor(start + i + 1).X - layout.Cursor(start + i).X, 3);
        Assert.Equal(start + 3, layout.IndexAt(new Vector2(1000, 0)));
    }

    [Fact]
    public void Any_mixture_has_a_caret_for_each_place()
    {
        string[] bits = ["a", " ", "\n", "\t", "\0", "<b>", "</b>", "<size=30>", "</size>", "<size=", ">", "لا",
            "ر", "12.5", "(", ")", "\ud83d", "\ude00", "\u200d", "\ufe0f", "\u0301", "\u202e", "火", "、", "👨‍👩‍👧"];
        var chance = new Random(5);
        for (var n = 0; n < 3000; n++)
        {
            var text = string.Concat(Enumerable.Range(0, chance.Next(12)).Select(_ => bits[chance.Next(bits.Length)]));
            var layout = TextLayout.Of(text, _rich with { Wrap = true }, chance.Next(100));
            for (var i = 0; i <= text.Length; i++)
            {
                var caret = layout.Cursor(i);
                Assert.True(float.IsFinite(caret.X) && caret.Y >= 0 && caret.Y < layout.Size.Y, $"{n}: {i}");
                Assert.InRange(layout.IndexAt(caret), 0, text.Length);
            }
        }
    }

    [Fact]
    public void The_nearest_caret_never_stands_inside_a_character()
    {
        const string Text = "a😀e\u0301b";
        var layout = TextLayout.Of(Text, _plain);
        var found = new SortedSet<int>();
        for (var x = -5f; x < layout.Size.X + 5; x += 0.5f)
            found.Add(layout.IndexAt(new Vector2(x, 5)));

        Assert.Equal([0, 1, 3, 5, 6], found);
    }

    [Fact]
    public void Each_caret_is_found_again_on_its_line()
    {
        const string Text = "Hello wide world, <b>hello</b> again";
        var layout = TextLayout.Of(Text, _rich with { Wrap = true, Align = TextAlign.Right }, 90);
        Assert.True(layout.Lines.Length > 2);

        for (var i = 0; i <= Text.Length; i++)
        {
            var caret = layout.Cursor(i);
            var again = layout.Cursor(layout.IndexAt(caret + new Vector2(0, 3)));
            Assert.True(Vector2.Distance(caret, again) < 0.01f || Text[i - 1] == ' ' || Text[i] == ' ', $"{i}: {caret}, {again}");
        }
    }

    /// <summary>Also where others have been laid out before, and the kept ones pass on to a new generation in between.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(750)]
    public void Asking_again_costs_no_memory(int others)
    {
        var texts = Enumerable.Range(0, 300).Select(i => $"Label {i}").ToArray();
        TextLayout.Forget();
        for (var i = 0; i < others; i++)
            _ = TextLayout.Of($"Other {i}", _plain);
        Ask();
        var before = GC.GetAllocatedBytesForCurrentThread();
        Ask();
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
        Assert.Same(TextLayout.Of("Label 7", _plain), TextLayout.Of(texts[7], _plain));

        void Ask()
        {
            foreach (var text in texts)
                _ = TextLayout.Of(text, _plain, 100).Cursor(2);
        }
    }

    [Fact]
    public void Chinese_signs_follow_the_language()
    {
        int[] Glyph(string font) =>
            [TextLayout.Of("骨", new TextStyle(Font.Find(font), 16)).Glyphs[0].Face, TextLayout.Of("骨", new TextStyle(Font.Find(font), 16)).Glyphs[0].Id];
        var before = Font.Language;
        try
        {
            foreach (var language in new[] { "ja", "zh_CN", "ko", "zh_TW" })
            {
                Font.Language = language;
                Assert.Equal(Glyph("main+" + language), Glyph("main"));
            }
            Assert.NotEqual(Glyph("main+ja"), Glyph("main+zh_CN"));
        }
        finally
        {
            Font.Language = before;
        }
    }
}
