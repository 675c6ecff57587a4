using static Ostrel.AnchorRule;

namespace Ostrel.NoctovaPro;

/// <summary>What panels above the sky are built of.</summary>
public static class PanelParts
{
    // The tabs that lead back hang above it.
    public const float ContentTop = 44;
    public const float TitleRow = 52;

    private const float HintWidth = 240;

    /// <summary>A column for a panel that needs only one. What it returns is the room in it.</summary>
    public static SceneObject AddPanelColumn(this SceneObject root)
    {
        var column = new SceneObject("column", root);
        column.AddFilling<Sprite>("background", background =>
        {
            background.ShowPlain();
            background.ColorTag = "PanelColor";
        });
        var room = column.AddFilling<Control>("room");
        var edge = new SceneObject("edge", column).Add<Sprite>(line =>
        {
            line.ShowPlain();
            (line.Anchor, line.DesignSize, line.ColorTag, line.RoundPixel) = ([MIN_SIDE, BOTH_SIDE], new(1, 0), "SeparatorColor", true);
        });

        // Takes the touches that nothing in it takes.
        column.Add<PanelColumn>(control => (control.Anchor, control.MouseControl, control.Room, control.Edge) = ([BOTH_SIDE, BOTH_SIDE], true, room, edge));
        root.AddFilling<DefaultLandscapeContent>("free");
        return room.SceneObject;
    }

    /// <summary>The same, for contents that begin right below the tabs.</summary>
    public static SceneObject AddColumnBelowTabs(this SceneObject root) =>
        root.AddPanelColumn().AddFilling<Control>("content", content => content.BorderMax = new(0, ContentTop)).SceneObject;

    /// <summary>The row with the title, at the top of a column.</summary>
    public static MenuBar AddTitle(this SceneObject room)
    {
        var home = new SceneObject("bar", room);
        var title = home.AddText("title", "", sizeTag: "TitleSize", before: text =>
            (text.Font, text.BorderMin, text.BorderMax, text.MinCharacterSize) =
                (InterfaceFonts.Bold, new(MenuTemplates.Side, 0), new(MenuTemplates.Side, 0), 16));
        return home.Add<MenuBar>(bar =>
            (bar.Anchor, bar.DesignSize, bar.BorderMax, bar.TitleText) = ([BOTH_SIDE, MAX_SIDE], new(0, TitleRow), new(0, ContentTop), title));
    }

    /// <summary>What an empty list shows in place of its rows: the title says that there are none, the text how to get some.</summary>
    public static (Control Hint, SpriteText Text) AddHint(this SceneObject room, string icon, string title)
    {
        var hint = room.AddFilling<Control>("hint", it => (it.Anchor, it.DesignSize) = ([CENTER, CENTER], new(HintWidth, 120)));
        var home = hint.SceneObject;
        home.AddIcon("icon", icon, "SecondaryTextColor", before: its => its.Anchor = [CENTER, MAX_SIDE]);
        home.AddText("title", title, "TextColor", "TextSize", text =>
        {
            text.Font = InterfaceFonts.Bold;
            text.HorizontalAlignment = HorizontalAlignment.Center;
            text.Anchor = [BOTH_SIDE, MAX_SIDE];
            text.DesignSize = new(0, 20);
            text.BorderMax = new(0, 32);
            text.MinCharacterSize = 13;
        });
        return (hint, home.AddText("Description", "", "SecondaryTextColor", "CaptionSize", text =>
        {
            text.Multiline = true;
            text.HasVerticalLimit = false;
            text.HorizontalAlignment = HorizontalAlignment.Center;
            text.Anchor = [BOTH_SIDE, MAX_SIDE];
            text.BorderMax = new(0, 60);
        }));
    }
}
