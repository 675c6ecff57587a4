/*
 * Puts a slider into a menu row and adds a button for each set of vertex values. A click hands its
 * set to the slider, and ShowValue then writes the slider's value on all the buttons, as it does
 * when the slider is moved.
 */
using System.Collections;
using System.Globalization;

namespace Ostrel;

/// <summary>A slider whose track is divided by four points; each button gives them other values, and shows the slider's own.</summary>
internal static class MagnitudeSample
{
    private const float Margin = 16;

    /// <summary>
    /// Each row becomes one button; the first is also what the slider starts with.
    /// </summary>
    private static readonly float[][] _values = [[40, 20, 0, 101], [-50, 100, 0, 1]];

    [Scene("Magnitude", "The slider for the faintest stars")]
    private static IEnumerator Build(Scene scene) => SampleRoom.Build("Magnitude", Fill);

    private static void Fill(SampleRoom room)
    {
        var row = TemplateParts.Create<ListItem>("Templates/Interface/ListItems/Menu/ListItemMagnitude", room.Middle, it =>
            (it.BorderMin, it.BorderMax) = (new(Margin, 0), new(Margin, 0)))!;
        var slider = row.GetChildRecursively<SegmentedSlider>("MagnitudeSlider")!;
        row.Title = "Magnitude";
        // Empty at first, so that ShowValue has an array to go through even before the buttons
        // exist.
        ButtonDisabled[] buttons = [];
        buttons = Array.ConvertAll(_values, values => room.AddButton("", () =>
        {
            slider.SetVertexValues(values);
            ShowValue();
        }));
        slider.ValueChanged = (_, _, _) => ShowValue();
        slider.SetVertexValues(_values[0]);
        // The buttons were made without titles, so this gives them their first.
        ShowValue();

        void ShowValue() => Array.ForEach(buttons, button => button.SetTitle(slider.Value.ToString("F1", CultureInfo.CurrentCulture)));
    }
}
