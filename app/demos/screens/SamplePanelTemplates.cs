/*
 * Builds the templates for PanelA and PanelB, which differ only in class and title. Add lays out a
 * column from the top down: title and drag handle share a row, then come the state text and seven
 * buttons, and a running offset keeps them apart. The panel component is added last, and its
 * initializer makes the buttons and hands all the parts over.
 */
using Ostrel.NoctovaPro;
using static Ostrel.AnchorRule;

namespace Ostrel;

/// <summary>How the two sample screens look.</summary>
internal static class SamplePanelTemplates
{
    private const float Side = 20, ButtonHeight = 40, Gap = 8;

    [Resource("Templates/Panels/" + nameof(PanelA))]
    private static void A(SceneObject root) => Add<PanelA>(root, "Panel A");

    [Resource("Templates/Panels/" + nameof(PanelB))]
    private static void B(SceneObject root) => Add<PanelB>(root, "Panel B");

    /// <summary>
    /// The title here is only the heading; the name sent to other panels comes from the class's own
    /// Title, so change both together.
    /// </summary>
    private static void Add<T>(SceneObject root, string title) where T : SamplePanel, new()
    {
        var room = root.AddPanelColumn();
        room.AddText("title", title, sizeTag: "TitleSize", before: text =>
        {
            text.Anchor = [BOTH_SIDE, MAX_SIDE];
            text.DesignSize = new(0, PanelParts.TitleRow);
            text.BorderMin = new(Side, 0);
            text.BorderMax = new(Side, PanelParts.ContentTop);
            text.Font = InterfaceFonts.Bold;
        });

        // A minimized panel is seen that far down.
        var handle = room.AddText("drag", "Pull me up, or click", "AccentColor", "CaptionSize", text =>
        {
            text.Anchor = [BOTH_SIDE, MAX_SIDE];
            text.DesignSize = new(0, PanelParts.TitleRow);
            text.BorderMin = new(Side, 0);
            text.BorderMax = new(Side, PanelParts.ContentTop);
            text.HorizontalAlignment = HorizontalAlignment.Right;
        });
        // The running distance from the top of the column to the next part, here just below the
        // title row.
        var top = PanelParts.ContentTop + PanelParts.TitleRow;
        var state = room.AddText("state", "", "SecondaryTextColor", before: text =>
        {
            text.Anchor = [BOTH_SIDE, MAX_SIDE];
            text.DesignSize = new(0, 48);
            text.BorderMin = new(Side, 0);
            text.BorderMax = new(Side, top);
            text.Multiline = true;
        });
        // Past the 48 of the state text and a gap of 8, so the first button starts 56 below the
        // title row.
        top += 48 + Gap;
        // The parts are assigned in the initializer because SamplePanel.OnCreate subscribes to the
        // buttons. The order of the AddButton calls is the order on the screen, from "Open A" down
        // to "Maximize".
        root.Add<T>(panel =>
        {
            (panel.Anchor, panel.StateText, panel.DragControl) = ([BOTH_SIDE, BOTH_SIDE], state, handle);
            (panel.OpenAButton, panel.OpenBButton) = (AddButton("Open A"), AddButton("Open B"));
            (panel.BackToMainScreenButton, panel.BackButton, panel.Back2StepsButton) =
                (AddButton("Back to main screen"), AddButton("Back"), AddButton("Back 2"));
            (panel.MinimizeButton, panel.MaximizeButton) = (AddButton("Minimize"), AddButton("Maximize"));
        });

        Button AddButton(string name)
        {
            // Made with an empty action, since the panel attaches the real one in OnCreate.
            var button = SampleRoom.AddButton(room, name, static () => { });
            (button.Anchor, button.DesignSize, button.BorderMin, button.BorderMax) = ([MIN_SIDE, MAX_SIDE], new(220, ButtonHeight), new(Side, 0), new(0, top));
            // Each button moves the offset by 40 + 8 = 48, so the second starts 104 below the
            // title row and the seventh 344.
            top += ButtonHeight + Gap;
            return button;
        }
    }
}
