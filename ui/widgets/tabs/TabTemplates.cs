/*
 * Builds the row of tabs with its sliding highlight, a single tab and a separator, each as a
 * template under its own resource path. The row loads the other two by path and hands them to
 * AnimatedTabControl, whose Init makes cells from them. That control finds the two titles by the
 * names "on" and "off", so a rename here must be made there too.
 */
using static Ostrel.AnchorRule;

namespace Ostrel;

/// <summary>A row of tabs in which a highlight slides, and what it is made of.</summary>
internal static class TabTemplates
{
    /// <summary>Give it its titles with <see cref="AnimatedTabControl.Init(IReadOnlyList{string})"/>.</summary>
    [Resource("Templates/Interface/Tabs")]
    private static void Tabs(SceneObject root)
    {
        root.AddShape("back", "round-8", "CardColor");
        var container = root.AddFilling<Control>("tabs");

        // Touched before the tabs, drawn behind them.
        var slider = new SceneObject("slider", container.SceneObject) { LocalPosition = new(0, 0, -1) };
        // The 1 cancels the slider's -1, so the look lies at the container's own depth.
        slider.AddShape("look", "round-8", "ButtonColor").SceneObject.LocalPosition = new(0, 0, 1);
        root.Add<AnimatedTabControl>(tabs =>
        {
            tabs.DesignSize = new(260, 36);
            (tabs.AnimationTime, tabs.SeparatorsOn) = (0.2f, false);
            tabs.CheckBoxContainer = container;
            tabs.CheckBoxTemplate = Resources.Load<Template>("Templates/Interface/Tab");
            tabs.SeparatorTemplate = Resources.Load<Template>("Templates/Interface/TabSeparator");
            // Its width of 1 is one tab, because Init sets the container's design width to the
            // number of tabs.
            tabs.Slider = slider.Add<BridgeControl>(bridge =>
                (bridge.Anchor, bridge.DesignSize, bridge.MouseControl, bridge.Destination) = ([RATIO, BOTH_SIDE], new(1, 0), true, tabs));
        });
    }

    [Resource("Templates/Interface/Tab")]
    private static void Tab(SceneObject root)
    {
        foreach (var (look, color) in new[] { ("off", "SecondaryTextColor"), ("on", "TextColor") })
        {
            root.AddText(look, "", color, before: text =>
            {
                (text.HorizontalAlignment, text.MinCharacterSize, text.BorderMin, text.BorderMax) = (HorizontalAlignment.Center, 11, new(4, 0), new(4, 0));
                text.Font = look == "on" ? InterfaceFonts.Bold : InterfaceFonts.Regular;
            });
        }

        root.Add<CheckBox>(tab => tab.Anchor = [RATIO, BOTH_SIDE]);
    }

    [Resource("Templates/Interface/TabSeparator")]
    private static void TabSeparator(SceneObject root)
    {
        new SceneObject("line", root).Add<Sprite>(line =>
        {
            line.ShowPlain();
            (line.Anchor, line.DesignSize, line.BorderMin, line.BorderMax) = ([MAX_SIDE, BOTH_SIDE], new(1, 0), new(0, 8), new(0, 8));
            (line.ColorTag, line.RoundPixel) = ("SeparatorColor", true);
        });
        // MakeCell sets the width to 1 and the left border to the index, so neither is given here.
        root.Add<Control>(cell => cell.Anchor = [RATIO, BOTH_SIDE]);
    }
}
