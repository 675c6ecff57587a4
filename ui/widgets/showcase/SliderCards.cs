/*
 * Shows a slider with one handle and one with two, each with its value as a percentage at the
 * right. The text is made first, so that the slider's OnChanged handler can capture it and rewrite
 * it through Write.
 */
using System.Collections;
using System.Globalization;
using static Ostrel.AnchorRule;

namespace Ostrel;

/// <summary>Sliders that write their value beside themselves.</summary>
internal static class SliderCards
{
    [Scene(Showcase.Name)]
    private static IEnumerator Build(Scene scene)
    {
        var room = Showcase.AddCard(scene, "Sliders", 96);
        // This text stands until the first OnChanged, so it has to fit the position the template
        // starts with.
        var value = AddValue(room, 0, "50");
        TemplateParts.Create<Slider>("Templates/Interface/Slider", room, slider =>
        {
            (slider.Anchor, slider.BorderMax) = ([BOTH_SIDE, MAX_SIDE], new(64, 0));
            slider.OnChanged = (_, progress, _) => value.Text = Write(progress);
        });

        var range = AddValue(room, 48, "25-75");
        // The right border of 78 is the 64 of the slider above plus the same 14 that is left free
        // on the left.
        TemplateParts.Create<RangeSlider>("Templates/Interface/RangeSlider", room, slider =>
        {
            (slider.Anchor, slider.BorderMin, slider.BorderMax) = ([BOTH_SIDE, MAX_SIDE], new(14, 0), new(78, 48));
            slider.OnChanged = (_, progress, _) => range.Text = $"{Write(progress.Low)}-{Write(progress.High)}";
        });
        yield break;
    }

    private static SpriteText AddValue(SceneObject room, float top, string start) => room.AddText("value", start, "SecondaryTextColor", "CaptionSize", text =>
    {
        (text.Anchor, text.DesignSize, text.BorderMax) = ([MAX_SIDE, MAX_SIDE], new(56, 40), new(0, top));
        text.HorizontalAlignment = HorizontalAlignment.Right;
    });

    /// <summary>
    /// Takes a share from 0 to 1 and rounds to a whole percentage: 0.256 becomes "26".
    /// </summary>
    private static string Write(double share) => (100 * share).ToString("0", CultureInfo.InvariantCulture);
}
