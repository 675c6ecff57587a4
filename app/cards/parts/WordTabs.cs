/*
 * Builds a strip of word tabs and spaces it by the length of its words. AddWordTabs makes the
 * control and hands it the template that WordTab describes. Once the titles are set, Fit measures
 * them and places the tabs one after another; changed titles or hidden tabs need another call.
 */
using static Ostrel.AnchorRule;

namespace Ostrel.NoctovaPro;

/// <summary>Tabs of second rank: plain words, the chosen one underlined.</summary>
public static class WordTabs
{
    private const float Gap = 24, Line = 2;

    public static AnimatedTabControl AddWordTabs(this SceneObject parent, string name, Action<AnimatedTabControl> before)
    {
        var home = new SceneObject(name, parent);
        var words = new SceneObject("words", home).Add<Control>(room => room.Anchor = [MIN_SIDE, BOTH_SIDE]);
        return home.Add<AnimatedTabControl>(tabs =>
        {
            (tabs.Anchor, tabs.DesignSize, tabs.SeparatorsOn, tabs.AnimationTime) = ([BOTH_SIDE, MAX_SIDE], new(0, 36), false, 0);
            (tabs.CheckBoxContainer, tabs.CheckBoxTemplate) = (words, Resources.Load<Template>("Templates/Cards/WordTab"));
            // Runs after the defaults above, so a caller can replace them.
            before(tabs);
        });
    }

    /// <summary>Gives each word the width that it needs. Comes after the titles.</summary>
    public static void Fit(AnimatedTabControl tabs)
    {
        if (tabs.CheckBoxContainer is not { } room)
            return;
        var offset = 0f;
        foreach (var (_, element) in tabs.Elements)
        {
            // Hidden tabs take no room. The bold "on" text is measured even for tabs not chosen,
            // so choosing one shifts nothing.
            if (!element.SceneObject.Active || element.GetChildRecursively<SpriteText>("on") is not { } text)
                continue;
            var width = room.WholePixel(text.GetTextSizeSimple(text.Text).X + 1);
            (element.DesignSize, element.BorderMin) = (element.DesignSize with { X = width }, element.BorderMin with { X = offset });
            // Widths of 50 and 30 give offsets 0 and 74, and a room of 128 with the last gap.
            offset += width + Gap;
        }

        (room.DesignSize, room.InitialSize) = (new(offset, 0), new(offset, 0));
    }

    [Resource("Templates/Cards/WordTab")]
    private static void WordTab(SceneObject root)
    {
        // Fit finds "on" by this name; renamed here alone, tabs would be skipped.
        foreach (var (look, color) in new[] { ("off", "SecondaryTextColor"), ("on", "TextColor") })
            root.AddText(look, "", color, before: text => text.Font = look == "on" ? InterfaceFonts.Bold : InterfaceFonts.Regular);
        // As a child of "on", the underline shows only with it.
        var line = root.Find("on")!.AddLine("line", MIN_SIDE);
        (line.DesignSize, line.ColorTag) = (new(0, Line), "AccentColor");
        root.Add<CheckBox>(tab => tab.Anchor = [RATIO, BOTH_SIDE]);
    }
}
