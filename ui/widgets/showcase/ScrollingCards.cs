/*
 * Puts two titles with equal settings on one card, so that only the length of the words decides
 * whether a title has to scroll.
 */
using System.Collections;
using static Ostrel.AnchorRule;

namespace Ostrel;

/// <summary>Two titles: one has room, the other runs through it.</summary>
internal static class ScrollingCards
{
    [Scene(Showcase.Name)]
    private static IEnumerator Build(Scene scene)
    {
        var room = Showcase.AddCard(scene, "Scrolling titles", 56);
        AddTitle(room, 32, "Mars at opposition");
        AddTitle(room, 0, "The Moon passes in front of the Pleiades, low in the west, an hour after midnight");
        yield break;
    }

    /// <summary>
    /// Bottom counts up from the lower edge. With a height of 24, the title at 32 ends at 56,
    /// exactly the height of the room, and leaves a gap of 8 above the other.
    /// </summary>
    private static void AddTitle(SceneObject room, float bottom, string words) => new SceneObject("title", room).Add<ScrollingText>(title =>
    {
        (title.Font, title.Text, title.CharacterSizeTag, title.ColorTag) = (InterfaceFonts.Bold, words, "TextSize", "TextColor");
        (title.Anchor, title.DesignSize, title.BorderMin) = ([BOTH_SIDE, MIN_SIDE], new(0, 24), new(0, bottom));
        title.LeftFadeBorder = 24;
        title.RightFadeBorder = 24;
        title.Spaces = 8;
        title.ScrollSpeed = 40;
        title.WaitTime = 2;
    });
}
