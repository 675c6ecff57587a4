/*
 * Builds one showcase card: an article with two links hangs from the top, and two lines stand at
 * the foot. The link handlers write the Href into the lowest line, which therefore has to exist
 * before the article is set up.
 */
using System.Collections;
using static Ostrel.AnchorRule;

namespace Ostrel;

/// <summary>A paragraph with bold words and links, and texts that are too long for their room.</summary>
internal static class TextCards
{
    private const string Article =
        "<b>Mars</b> comes <a href=\"opposition\">into opposition</a> every 26 months. "
            + "Then it stands up all night, near the place where <a href=\"ecliptic\">the path of the Sun</a> runs highest.";

    [Scene(Showcase.Name)]
    private static IEnumerator Build(Scene scene)
    {
        var room = Showcase.AddCard(scene, "Texts and links", 172);
        var article = new SceneObject("article", room);
        article.Add<HrefAnalyzer>();
        var answer = AddLine(room, "answer", 0, "Tap a link");
        article.Add<SpriteText>(text =>
        {
            text.Font = InterfaceFonts.Regular;
            text.Text = Article;
            text.RichText = true;
            text.Multiline = true;
            text.HasVerticalLimit = false;
            (text.Anchor, text.CharacterSizeTag, text.ColorTag) = ([BOTH_SIDE, MAX_SIDE], "TextSize", "TextColor");
            // Both handlers write to the same line, so the latest event replaces the one before,
            // and the prompt doesn't come back.
            text.OpenHref += (_, link) => answer.Text = $"Opened: {link.Href}";
            text.PressHref += (_, link) => answer.Text = $"Held: {link.Href}";
        });
        // The answer line takes 0 to 20 points, so 22 leaves a gap of 2.
        AddLine(room, "long", 22, "This line is longer than its card and ends before its end").MinCharacterSize = 11;
        // Makes the method an iterator: nothing above runs until the first MoveNext.
        yield break;
    }

    private static SpriteText AddLine(SceneObject room, string name, float bottom, string words) => new SceneObject(name, room).Add<SpriteText>(text =>
    {
        (text.Font, text.Text, text.CharacterSizeTag, text.ColorTag) = (InterfaceFonts.Regular, words, "CaptionSize", "SecondaryTextColor");
        (text.Anchor, text.DesignSize, text.BorderMin) = ([BOTH_SIDE, MIN_SIDE], new(0, 20), new(0, bottom));
    });
}
