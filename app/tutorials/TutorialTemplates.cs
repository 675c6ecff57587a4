/*
 * Builds the scene objects for the two tutorial panels, for their rows and for the guide's card,
 * each under the resource path by which others load it. A method makes the children first and adds
 * the main control last, handing it the parts that its class expects from the template. The
 * Instruction row serves twice: InstructionsList makes one for each step, and the guide's card
 * holds a single one.
 */
using static Ostrel.AnchorRule;

namespace Ostrel.NoctovaPro;

/// <summary>The list of tutorials, the page of one, and their rows.</summary>
internal static class TutorialTemplates
{
    private const string Panels = "Templates/Panels/";
    private const string Rows = "Templates/Tutorials/";
    /// <summary>
    /// Both lists begin this far down, which leaves the title its place.
    /// </summary>
    private const float Top = PanelParts.ContentTop + PanelParts.TitleRow;

    /// <summary>
    /// The path contains the name of the class, so renaming the panel moves its template.
    /// </summary>
    [Resource(Panels + nameof(TutorialsPanel))]
    private static void Tutorials(SceneObject root)
    {
        var room = root.AddPanelColumn();
        var title = room.AddTitle();
        var list = room.AddFilling<TutorialsList>("tutorials", it =>
        {
            (it.BorderMax, it.MaxInset, it.FloatingHeader) = (new(0, Top), InterfaceScript.ListInset, false);
            (it.ListItemTemplate, it.DotTemplate) = (Resources.Load<Template>(Rows + "Row")!, Resources.Load<Template>(Rows + "Dot")!);
            it.CheckMarkTemplate = Resources.Load<Template>("Templates/Interface/Menu/Icons/CheckMark")!;
        });
        root.Add<TutorialsPanel>(panel => (panel.Anchor, panel.Title, panel.TutorialsList) = ([BOTH_SIDE, BOTH_SIDE], title, list));
    }

    [Resource(Panels + nameof(InstructionsPanel))]
    private static void Instructions(SceneObject root)
    {
        var room = root.AddPanelColumn();
        var title = room.AddTitle();
        var list = room.AddFilling<InstructionsList>("instructions", it =>
        {
            (it.BorderMax, it.MaxInset, it.FloatingHeader) = (new(0, Top), InterfaceScript.ListInset, false);
            // InstructionsList uses it unchecked in Init, so it must be set before a state
            // arrives.
            it.InstructionTemplate = Resources.Load<Template>(Rows + "Instruction")!;
        });
        // InstructionsPanel.OnCreate subscribes to the list that it gets here.
        root.Add<InstructionsPanel>(panel => (panel.Anchor, panel.Title, panel.InstructionsList) = ([BOTH_SIDE, BOTH_SIDE], title, list));
    }

    [Resource(Rows + "Row")]
    private static void Row(SceneObject root) => root.AddMenuRow<MenuRow>();

    /// <summary>In the room of an icon, so that the titles stand where those of menus do.</summary>
    [Resource(Rows + "Dot")]
    private static void Dot(SceneObject root)
    {
        // A dot of 8 at the left of a room of 24.
        root.AddShape("dot", "round-4", "AccentColor", dot => (dot.Anchor, dot.DesignSize) = ([MIN_SIDE, CENTER], new(8)));
        root.Add<Control>(room => (room.Anchor, room.DesignSize) = ([MIN_SIDE, CENTER], new(24)));
    }

    /// <summary>The step that somebody follows, as a card with a button for the next one and one that ends it.</summary>
    [Resource(Rows + "Guide")]
    private static void Guide(SceneObject root)
    {
        // Inside is the space above the step. TutorialGuide adds its own Inside of 10 below, so a
        // change here needs the same there to keep the card even.
        const float Inside = 10, Target = 40;
        var home = new SceneObject("card", root);
        home.AddFloatingSurface(12);
        var step = Resources.Load<Template>(Rows + "Instruction")!.Create(home).Get<InstructionsListItem>()!;
        (step.ContentBorder, step.RightBorder) = (Inside, 2 * Target);
        // From the right edge, close takes 2 to 42 and next 42 to 82, so the two touch without
        // overlapping. The step's RightBorder of 80 keeps the text beside them.
        var (next, close) = (AddButton("next", "chevron-right", Target), AddButton("close", "close", 0));
        var card = home.Add<Control>(its => (its.Anchor, its.MouseControl) = ([MIN_SIDE, MIN_SIDE], true));
        // The guide sits on the root and only the card is switched off, so hiding the card leaves
        // the guide's own object active. MainScreen isn't set here: whoever creates the guide must
        // do that before a step is placed.
        root.Add<TutorialGuide>(guide => (guide.Anchor, guide.Card, guide.Step, guide.NextButton) = ([BOTH_SIDE, BOTH_SIDE], card, step, next));
        // Two parents up from the button: the card, then the root with the guide. With another
        // level between them the lookup would find no guide and the click would do nothing.
        close.OnButtonClick = who => who.SceneObject.Parent?.Parent?.Get<TutorialGuide>()?.Hide();

        ButtonDisabled AddButton(string name, string icon, float right)
        {
            var button = new SceneObject(name, home) { LocalPosition = new(0, 0, -1) };
            button.AddIconLooks(icon, name == "next" ? "AccentColor" : "SecondaryTextColor", 20);
            return button.Add<ButtonDisabled>(its =>
                (its.Anchor, its.DesignSize, its.BorderMax, its.MouseControl) = ([MAX_SIDE, MAX_SIDE], new(Target), new(right + 2, 2), true));
        }
    }

    [Resource(Rows + "Instruction")]
    private static void Instruction(SceneObject root)
    {
        const float Disc = 24;
        // Disc and number share an object of their own, so that Init can hide both at once for a
        // row that is no step.
        var home = new SceneObject("number", root);
        home.AddShape("disc", "round-12", "CardColor");
        var index = home.AddText("text", "", "TextColor", "CaptionSize", text =>
            (text.Font, text.HorizontalAlignment) = (InterfaceFonts.Bold, HorizontalAlignment.Center));
        // GetHeight later changes only the upper border of the disc; this distance from the left
        // stays.
        var number = home.Add<Control>(disc => (disc.Anchor, disc.DesignSize, disc.BorderMin) = ([MIN_SIDE, MAX_SIDE], new(Disc), new(MenuTemplates.Side, 0)));
        // Without a vertical limit the text grows with its lines, and GetHeight takes the row's
        // height from that.
        var description = root.AddText("description", "", before: text =>
            (text.Anchor, text.Multiline, text.HasVerticalLimit) = ([BOTH_SIDE, MAX_SIDE], true, false));
        root.Add<InstructionsListItem>(row =>
            (row.Anchor, row.IndexContainer, row.Index, row.Description) = ([BOTH_SIDE, MAX_SIDE], number, index, description));
    }
}
