/*
 * Fills a tag list with one of two sets of words and reports clicks on it. Swap changes the set,
 * while ShowHeight runs beside it and watches the list's height, so the button's title follows the
 * layout without Swap having to know when that is done. Both meet in the local height, which holds
 * the last one shown.
 */
using System.Collections;
using System.Globalization;
using static Ostrel.AnchorRule;

namespace Ostrel;

/// <summary>Words that flow into rows. The button swaps two sets of them, and shows how high the list is.</summary>
internal static class TagListSample
{
    private static readonly string[] _few = ["Moon", "Total lunar eclipse", "Pleiades", "Occultation", "M 45", "Taurus",
        "A tag that is much too long for its place and has to end in dots"];

    private static readonly string[] _many = ["Mercury", "Venus", "Mars", "Jupiter", "Saturn", "Uranus", "Neptune", "The four large moons of Jupiter", "Io",
        "Rings that are seen from their edge once in fifteen years", "Opposition", "Elongation"];

    [Scene("TagList", "Words as buttons that flow into rows")]
    private static IEnumerator Build(Scene scene) => SampleRoom.Build("TagList", Fill);

    private static void Fill(SampleRoom room)
    {
        // A height of -1 means that none has been shown yet.
        var (isMany, height) = (false, -1f);
        ButtonDisabled? swap = null;
        var list = TemplateParts.Create<TagList>("Templates/Rows/TagList", room.Middle, it =>
            (it.Anchor, it.MaxHeight, it.MoreTagPrecence) = ([BOTH_SIDE, MAX_SIDE], 140, MoreTagPrecence.Auto))!;
        list.TagClicked += (_, index, tag) => room.Say($"{index}: {tag}");
        list.MoreClicked += _ => room.Say("TAGLIST_MORE_CLICK");
        swap = room.AddButton("Swap", Swap);
        // Forgets the shown height when the room is placed, so the next look writes the title
        // again.
        room.AddPlacing((_, _) => height = -1);
        // Turns the flag over before it chooses, so the longer set comes first.
        Swap();
        room.Run(ShowHeight());

        void Swap()
        {
            isMany = !isMany;
            list.Init(isMany ? _many : _few);
        }

        IEnumerator ShowHeight()
        {
            while (true)
            {
                // The title is written only after a change, not on each pass.
                if (height != list.Height)
                {
                    height = list.Height;
                    swap.SetTitle(string.Create(CultureInfo.InvariantCulture, $"Swap ({height:0})"));
                }

                // Gives control back between two looks; without it the loop would never return.
                yield return null;
            }
        }
    }
}
