/*
 * Builds the looks of three slider templates, then adds the control that drives them. The controls
 * find their looks by child name in OnCreate, so the names must match; "back" is not looked up and
 * stays as built here.
 */
using static Ostrel.AnchorRule;

namespace Ostrel;

/// <summary>Sliders with one thumb and with two.</summary>
internal static class SliderTemplates
{
    private const float Thumb = 20;
    private const float PressedThumb = 28;
    private const float LineHeight = 4;

    [Resource("Templates/Interface/Slider")]
    private static void Slider(SceneObject root) => AddSlider<Slider>(root);

    [Resource("Templates/Interface/NoticeSlider")]
    private static void NoticeSlider(SceneObject root) => AddSlider<NoticeSlider>(root);

    [Resource("Templates/Interface/RangeSlider")]
    private static void RangeSlider(SceneObject root)
    {
        AddLine(root, "back", "TrackColor", line => line.Anchor = [BOTH_SIDE, CENTER]);
        // Anchored at the start only, since RangeSlider sets offset and length: 0.25 to 0.75 of
        // 200 points starts at 50 and is 100 long.
        AddLine(root, "track", "AccentColor", line => line.Anchor = [MIN_SIDE, CENTER]);
        foreach (var end in new[] { "Low", "High" })
        {
            AddThumb(root, "normal" + end, Thumb);
            AddThumb(root, "pressed" + end, PressedThumb);
        }

        root.Add<RangeSlider>(slider => slider.DesignSize = new(200, 40));
    }

    private static void AddSlider<T>(SceneObject root) where T : Slider, new()
    {
        const float Inset = PressedThumb / 2;
        AddLine(root, "back", "TrackColor", line => (line.Anchor, line.BorderMin, line.BorderMax) = ([BOTH_SIDE, CENTER], new(Inset, 0), new(Inset, 0)));
        // Slider takes both insets from this line as limits of the thumb's way: 200 - 14 - 14
        // leaves 172 points, and the pressed disc stays within the ends.
        AddLine(root, "track", "AccentColor", line => (line.Anchor, line.BorderMin, line.BorderMax) = ([MIN_SIDE, CENTER], new(Inset, 0), new(Inset, 0)));
        AddThumb(root, "normal", Thumb);
        AddThumb(root, "pressed", PressedThumb);
        root.Add<T>(slider => slider.DesignSize = new(200, 40));
    }

    private static void AddLine(SceneObject root, string name, string color, Action<Control> before) => root.AddShape(name, "round-2", color, line =>
    {
        line.DesignSize = new(0, LineHeight);
        before(line);
    });

    /// <summary>
    /// The size is also part of the icon's name: 20 asks for disc-20.
    /// </summary>
    private static void AddThumb(SceneObject root, string name, float size) => root.AddIcon(name, $"disc-{size}", "ThumbColor", size);
}
