/*
 * Tests how texts are marked up, measured, shrunk, wrapped, cut and linked. Make puts a SpriteText
 * under a shared interface root, then a test gives it room with SetExpectedWidth or
 * SetExpectedWidthAndHeight and reads DisplayString and the real size. Rooms are mostly derived
 * from TextLayout measurements of the same font, so the expectations don't hang on pixel widths
 * written down here. The link tests also step the stage, because they need the frames and buttons
 * that belong to the links, and then press these with a simulated pointer or finger.
 */
using System.Numerics;
using Xunit;

namespace Ostrel.Tests;

public sealed class TextTests : IDisposable
{
    private readonly Stage _stage = new(1280, 800, draw: false);

    public void Dispose() => _stage.Dispose();

    /// <summary>
    /// Start and length count in the text without its tags: in the second case "a b" has the link
    /// at 2. A tag that isn't properly closed counts as letters. So the third starts at 8, after
    /// "&lt;b&gt;open ", and the fourth is 8 long, as "&lt;b&gt;cross" is.
    /// </summary>
    [Theory]
    [InlineData("see <a href=\"x\">this</a> link", "see <color=#XXXXXX>this</color> link", 4, 4)]
    [InlineData("<b>a</b> <a href=\"x\">b</a>", "<b>a</b> <color=#XXXXXX>b</color>", 2, 1)]
    [InlineData("<b>open <a href=\"x\">b</a>", "<b>open <color=#XXXXXX>b</color>", 8, 1)]
    [InlineData("<a href=\"x\"><b>cross</a></b>", "<color=#XXXXXX><b>cross</color></b>", 0, 8)]
    public void Links_become_colour_tags_and_know_their_words(string text, string result, int start, int length)
    {
        var processed = TagProcessing.Process(text);
        Assert.Equal(result, processed.StringWithoutLinkTags);
        var link = Assert.Single(processed.Hrefs);
        Assert.Equal(("x", start, length), (link.Href, link.StartInTextWithNoTags, link.Length));
        // The other start counts with the style tags left in. In the second case "<b>a</b> " comes
        // first, which makes 9.
        Assert.Equal(result.IndexOf("<color", StringComparison.Ordinal), link.StartInTextWithStyleTags);
    }

    [Fact]
    public void A_cut_closes_what_is_open_and_lone_tags_stay_text()
    {
        // What is still open is closed from the inside out: first i, then b.
        Assert.Equal("<b>a<i>b</i></b>", TagProcessing.Fix("<b>a<i>b"));
        Assert.Equal("<c>a</d>", TagProcessing.Process("<c>a</d>").StringWithoutLinkTags);
        // The link tag is taken out before the comparison, which then covers the 2 letters in
        // front and the 17 of the colour tag. A colour given without alpha is written with ff.
        Assert.Equal("a <color=#ff0000ff>", UIUtils.ColorizeHrefs("a <a x>b</a>", _ => new Color(1, 0, 0))!.Replace("<a x>", "")[..19]);
    }

    [Theory]
    [InlineData("<size=90>A</size>")]
    [InlineData("<b><i>A</i></b>")]
    [InlineData("<a href=\"file:///etc/passwd\">A</a>")]
    [InlineData("<quad name=A/>")]
    public void Tags_from_outside_are_shown_as_letters(string foreign)
    {
        // Escaped and shown as rich text, the string must take exactly the room that the raw one
        // takes as plain text. A tag that still worked would change the size or leave a link
        // behind.
        var letters = TagProcessing.ToLetters(foreign);
        var plain = Make(foreign, 16, it => it.RichText = false);
        var rich = Make(letters, 16, it => it.RichText = true);
        Assert.Equal((plain.RealTextWidth, plain.RealTextHeight), (rich.RealTextWidth, rich.RealTextHeight));
        Assert.Empty(TagProcessing.Process(letters).Hrefs);
    }

    /// <summary>At 14 it is too long, at 12 it fits; in half the room it is cut at the smallest size.</summary>
    [Fact]
    public void A_long_text_shrinks_first_and_then_ends_in_dots()
    {
        const string Words = "Great Observatories";
        var text = Make(Words, 14, it => it.MinCharacterSize = 10);
        var widthAt12 = TextLayout.Of(Words, new TextStyle(Font.Find("main"), 12)).Size.X;
        // One point more than the width at 12, so rounding can't push the text down to 11.
        text.SetExpectedWidth(widthAt12 + 1);
        Assert.Equal((12, Words), (text.RealCharacterSize, text.DisplayString));
        text.SetExpectedWidth(widthAt12 / 2);
        Assert.Equal(10, text.RealCharacterSize);
        Assert.EndsWith("...", text.DisplayString);
        // The lower bound catches a cut that throws away more than it must.
        Assert.InRange(text.RealTextWidth, widthAt12 / 4, widthAt12 / 2);
    }

    /// <summary>The room is as wide as the second text at the third size.</summary>
    [Theory]
    [InlineData("Andromeda galaxy", "Andromeda", 20, 20, "Andromeda\ngalaxy")]
    [InlineData("Andromedagalaxie", "Andromedagalaxie", 14, 14, "Andromedagalaxie")]
    [InlineData("73P/Schwassmann-Wachmann", "Schwassmann-", 16, 16, "73P/\nSchwassmann-\nWachmann")]
    [InlineData("Sonnenwendeabend", "Sonnenwe", 20, 20, "Sonnenwe\nndeabend")]
    public void A_text_shrinks_before_a_word_breaks(string words, string widest, int at, int size, string shown)
    {
        var width = TextLayout.Of(widest, new TextStyle(Font.Find("main"), at)).Size.X;
        var text = Make(words, 20, it => (it.Multiline, it.MinCharacterSize) = (true, 12));
        text.SetExpectedWidthAndHeight(width, 100);
        Assert.Equal((size, shown), (text.RealCharacterSize, text.DisplayString));
    }

    /// <summary>The third is hidden, as is the bold name of a tab that isn't chosen.</summary>
    [Fact]
    public void Labels_of_a_row_have_the_size_of_the_longest()
    {
        var texts = new[] { "Events", "Visibility", "Meteor showers" }.Select(words => Make(words, 16, it => it.MinCharacterSize = 10)).ToArray();
        // Only "Meteor showers" needs to go down to 13 for this room. The two shorter labels would
        // fit at 16, so their 13 can come from nothing but the row.
        var room = TextLayout.Of("Meteor showers", new TextStyle(Font.Find("main"), 13)).Size.X;
        foreach (var text in texts)
            text.DesignSize = new(room, 20);
        // Hidden, the label must still count for the common size.
        texts[2].SceneObject.Active = false;
        var row = new TextRow();
        Array.ForEach(texts, row.Add);
        _stage.Step(2);
        Assert.Equal([13, 13], texts.Take(2).Select(static it => it.RealCharacterSize));
        // An empty label asks for nothing, so the first one now decides. It is longer than the
        // text that fitted at 13, and ends between 10 and 12.
        texts[2].Text = "";
        texts[0].Text = "Meteor showers 2027";
        _stage.Step(2);
        Assert.Equal(texts[0].RealCharacterSize, texts[1].RealCharacterSize);
        Assert.InRange(texts[1].RealCharacterSize, 10, 12);
        // With the long text gone the row must grow back to 16, not stay at the smallest size it
        // has had.
        texts[0].Text = "Events";
        _stage.Step(2);
        Assert.Equal([16, 16], texts.Take(2).Select(static it => it.RealCharacterSize));
    }

    /// <summary>A server may send it. Laid out as a whole it would hold up the program for seconds.</summary>
    [Fact]
    public void Of_an_endless_title_only_what_may_be_seen_is_laid_out()
    {
        var text = Make(new string('w', 2_000_000), 14, it => it.MinCharacterSize = 10);
        text.SetExpectedWidth(300);
        Assert.EndsWith("w...", text.DisplayString);
        // The lower bound shows that the cut uses the room instead of stopping early.
        Assert.InRange(text.RealTextWidth, 250, 300);
    }

    /// <summary>Its width is rounded: by less than anybody sees, also down.</summary>
    [Fact]
    public void A_text_fits_into_its_own_width()
    {
        foreach (var words in (string[])["Прямое восхождение", "Rektaszension", "Ascension droite", "Великое противостояние", "Most of the night"])
            for (var size = 11; size < 30; size++)
            {
                var text = Make(words, size, it => it.Multiline = true);
                // The text gets exactly its measured width. Were that rounded down too far, the
                // last word would wrap and DisplayString would hold a line break.
                text.SetExpectedWidth(text.GetTextSizeSimple(words).X);
                // The size stands on both sides so that a failure names it.
                Assert.Equal((size, words), (size, text.DisplayString));
            }
    }

    [Fact]
    public void A_paragraph_wraps_inside_its_width_and_height_and_keeps_its_tags()
    {
        var text = Make("The <b>planets wander among the fixed stars</b> along the ecliptic, night after night, as seen from the Earth.", 16, it =>
            (it.Multiline, it.RichText) = (true, true));
        // A height of 60 holds three lines at 16; the rest of the sentence is cut and replaced by
        // dots.
        text.SetExpectedWidthAndHeight(200, 60);
        Assert.Equal(3, text.DisplayString.Split('\n').Length);
        Assert.EndsWith("...", text.DisplayString);
        Assert.InRange(text.RealTextWidth, 100, 200);
        text.Text = "<b>Mars</b> comes into opposition every 26 <i>months</i>, and then it stands up all night";
        text.SetExpectedWidthAndHeight(200, 200);
        // Breaks may take the place of spaces, so both are removed before comparing. What remains
        // must be the whole text with its tags.
        Assert.Equal(text.Text.Replace(" ", ""), text.DisplayString.Replace("\n", "").Replace(" ", ""));
        // Without spaces the line has to break between characters.
        text.Text = "惑星は恒星の間をさまよい、黄道に沿って毎晩少しずつ動いていきます。";
        text.SetExpectedWidthAndHeight(201, 200);
        Assert.True(text.DisplayString.Contains('\n'));
        Assert.InRange(text.RealTextWidth, 100, 201);
    }

    /// <summary>
    /// Every sentence must wrap into 3 to 8 lines at a width of 180, with or without spaces between
    /// its words.
    /// </summary>
    [Theory]
    [InlineData("en", "The planets wander among the fixed stars, always close to the path that the Sun takes in a year.")]
    [InlineData("de", "Die Planeten wandern zwischen den Fixsternen, immer nahe der Bahn, die die Sonne in einem Jahr durchläuft.")]
    [InlineData("es", "Los planetas vagan entre las estrellas fijas, siempre cerca del camino que recorre el Sol en un año.")]
    [InlineData("fr", "Les planètes errent parmi les étoiles fixes, toujours près du chemin que le Soleil parcourt en un an.")]
    [InlineData("it", "I pianeti vagano tra le stelle fisse, sempre vicino alla via che il Sole percorre in un anno.")]
    [InlineData("ja", "惑星は恒星の間をさまよい、いつも太陽が一年をかけて通る道の近くにあります。")]
    [InlineData("ko", "행성은 항성 사이를 떠돌며 언제나 태양이 일 년 동안 지나는 길 가까이에 있습니다.")]
    [InlineData("nl", "De planeten dwalen tussen de vaste sterren, altijd dicht bij de weg die de zon in een jaar aflegt.")]
    [InlineData("ru", "Планеты блуждают среди неподвижных звёзд, всегда близко к пути, который Солнце проходит за год.")]
    [InlineData("zh_CN", "行星在恒星之间漫游,总是靠近太阳一年中所走的路径。")]
    [InlineData("zh_TW", "行星在恆星之間漫遊,總是靠近太陽一年中所走的路徑。")]
    [InlineData("pt", "Os planetas vagueiam entre as estrelas fixas, sempre perto do caminho que o Sol percorre num ano.")]
    public void A_paragraph_wraps_in_every_language(string language, string words)
    {
        Font.Language = language;
        // Without a vertical limit no line is dropped, which the comparison with the whole text
        // below depends on.
        var text = Make(words, 16, it => (it.Multiline, it.HasVerticalLimit) = (true, false));
        text.SetExpectedWidth(180);
        Assert.InRange(text.RealTextWidth, 90, 180);
        Assert.InRange(text.DisplayString.Split('\n').Length, 3, 8);
        // Nothing but the spaces at the breaks is lost.
        Assert.Equal(words.Replace(" ", ""), text.DisplayString.Replace("\n", "").Replace(" ", ""));
    }

    [Fact]
    public void A_link_over_two_lines_answers_on_both_and_a_long_press_chooses_it()
    {
        var text = Make("see <a href=\"mars\">this page</a>", 20, it => (it.Multiline, it.RichText) = (true, true), links: true);
        var analyzer = text.SceneObject.Get<HrefAnalyzer>()!;
        // So narrow that the link breaks between its two words. It stays one link with a frame for
        // each line, and the second frame begins at the left edge.
        text.SetExpectedWidthAndHeight(75, 100);
        _stage.Step(2);
        var link = Assert.Single(analyzer.Hrefs);
        Assert.Equal(2, link.Frames.Count);
        Assert.Equal(0, link.Frames[1].X, 0.5f);

        var (opened, pressed) = (new List<string>(), new List<string>());
        text.OpenHref += (_, args) => opened.Add(args.Href);
        text.PressHref += (_, args) => pressed.Add(args.Href);
        foreach (var button in Buttons(text))
        {
            // PixelPosition counts from the middle of the 1280 by 800 stage, while clicks count
            // from its corner.
            var place = button.PixelPosition + new Vector2(640, 400);
            _stage.Click(place.X, place.Y);
            _stage.Step(3);
        }
        Assert.Equal(["mars", "mars"], opened);

        var first = Buttons(text)[0].PixelPosition + new Vector2(640, 400);
        _stage.Point(first.X, first.Y);
        _stage.Touch(1, first);
        // The finger rests for 100 frames, which makes it a long press. Lifting it afterwards must
        // not count as a click too, so opened stays at 2.
        _stage.Step(100);
        _stage.Lift(1);
        _stage.Step(3);
        Assert.Equal((1, 2, true), (pressed.Count, opened.Count, link.IsSelected));
    }

    [Fact]
    public void A_long_press_may_write_another_text()
    {
        var text = Make("<a href=\"mars\">Mars</a>", 20, it => it.RichText = true, links: true);
        _stage.Step(2);
        text.PressHref += (_, _) =>
        {
            // The handler replaces the very text whose link is being pressed, and asks for the new
            // width before it returns. So the layout has to be renewed in the middle of the event.
            text.Text = "An hour later than before";
            Assert.True(text.RealTextWidth > 0);
        };
        var place = Assert.Single(Buttons(text)).PixelPosition + new Vector2(640, 400);
        _stage.Point(place.X, place.Y);
        _stage.Touch(1, place);
        _stage.Step(100);
        Assert.Equal("An hour later than before", text.DisplayString);
        // The finger goes up when the link it pressed no longer exists.
        _stage.Lift(1);
    }

    [Fact]
    public void A_link_without_a_target_takes_nothing_from_the_next_one()
    {
        var text = Make("<a name=\"top\">long words</a> <a href=\"mars\">Mars</a>", 20, it => it.RichText = true, links: true);
        _stage.Step(2);
        // The anchor with only a name yields no entry. The one frame left must begin behind "long
        // words", or the second link would have been given the place of the first.
        var frame = Assert.Single(Assert.Single(text.SceneObject.Get<HrefAnalyzer>()!.Hrefs).Frames);
        Assert.InRange(frame.X, text.GetTextSizeSimple("long words").X, text.RealTextWidth);
        // Equal first and last places mean that no second colour tag was written for the anchor.
        Assert.Equal(text.DisplayString.IndexOf("#X", StringComparison.Ordinal), text.DisplayString.LastIndexOf("#X", StringComparison.Ordinal));
    }

    [Fact]
    public void A_text_can_be_measured_at_another_size_and_be_made_like_another()
    {
        var text = Make("Great Observatories", 14, it => (it.MinCharacterSize, it.LineSpacing) = (10, 1.5f));
        var width = text.GetTextWidth("Great");
        // Twice the size gives twice the width, give or take 2 for rounding. The next line checks
        // that measuring didn't change the text's own size.
        Assert.Equal(2 * width, text.GetTextWidthForCharacterSize("Great", 28), 2f);
        Assert.Equal((14, width), (text.RealCharacterSize, text.GetTextWidth("Great")));

        var other = Make("", 30, _ => { });
        // The target starts empty at size 30, so everything compared below must come from the
        // copy.
        other.Copy(text);
        Assert.Equal((text.DisplayString, 14, text.RealTextWidth, text.RealTextHeight),
            (other.DisplayString, other.RealCharacterSize, other.RealTextWidth, other.RealTextHeight));
    }

    private static List<HrefButton> Buttons(SpriteText text)
    {
        var buttons = new List<HrefButton>();
        text.SceneObject.All(buttons);
        return buttons;
    }

    /// <summary>
    /// Later texts of a test share the root that the first one made. The analyzer is added before
    /// the text, so it is already on the object when the text is set up. setUp runs last and can
    /// override the defaults, such as the 600 by 300 room.
    /// </summary>
    private SpriteText Make(string words, float size, Action<SpriteText> setUp, bool links = false)
    {
        var root = SceneObject.FindAny<BaseInterface>()?.SceneObject ?? new SceneObject("Interface").Add<BaseInterface>().SceneObject;
        var owner = new SceneObject("Text", root);
        if (links)
            owner.Add<HrefAnalyzer>();
        return owner.Add<SpriteText>(it =>
        {
            (it.Font, it.BaseCharacterSize, it.DesignSize, it.Text) = (InterfaceFonts.Regular, size, new(600, 300), words);
            setUp(it);
        });
    }
}
