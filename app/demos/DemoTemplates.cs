/*
 * Builds the scene objects of DemoPage and DemoListPanel under a given root. Each template first
 * makes its surfaces, texts and buttons or rows, and adds the panel component last, because that
 * component is handed the finished controls. The panels place the surfaces in their own OnLayout;
 * the buttons reach the screens through NavigationManager.
 */
using static Ostrel.AnchorRule;

namespace Ostrel.NoctovaPro;

/// <summary>How the two plain screens look.</summary>
internal static class DemoTemplates
{
    [Resource("Templates/Panels/DemoPage")]
    private static void Page(SceneObject root)
    {
        var side = AddSurface(root, "side");
        var content = AddSurface(root, "content");
        // The text stays empty until DemoPage.SetState writes the page number.
        var title = side.SceneObject.AddText("title", "", sizeTag: "TitleSize", before: text =>
            (text.Anchor, text.DesignSize, text.BorderMin, text.BorderMax, text.font) =
                ([BOTH_SIDE, MAX_SIDE], new(0, 52), new(20, 0), new(20, 44), InterfaceFonts.Bold));
        // A new state is made at each click with Number 0, so each page opened here gets its own
        // number.
        AddButton(side, "Another page", 120, navigation => navigation.Open(new DemoPageState(NavigationSource.Button)));
        AddButton(side, "A list", 170, navigation => navigation.Open(new DemoListPanelState(NavigationSource.Button)));
        AddButton(side, "Show the sky", 220, navigation => navigation.MinimizeTopPanel());
        content.SceneObject.AddText("text", "Everything that a screen tells.", before: text => (text.BorderMin, text.BorderMax) = (new(20, 20), new(20, 60)));
        root.Add<DemoPage>(page => (page.Side, page.Content, page.Title, page.MouseControl) = (side, content, title, true));
    }

    private static Sprite AddSurface(SceneObject root, string name) => root.AddFilling<Sprite>(name, surface =>
    {
        surface.ShowPlain();
        surface.colorTag = "PanelColor";
    });

    /// <summary>
    /// Tops of 120, 170 and 220 with a height of 40 leave gaps of 10 between the buttons.
    /// </summary>
    private static void AddButton(Control parent, string title, float top, Action<NavigationManager> click)
    {
        var button = Resources.Load<Template>("Templates/Interface/QuietButton")!.Create(parent.SceneObject).Get<ButtonDisabled>()!;
        (button.Anchor, button.DesignSize, button.BorderMin, button.BorderMax) = ([MIN_SIDE, MAX_SIDE], new(200, 40), new(20, 0), new(0, top));
        button.SetTitle(title);
        // The manager is looked up at the click, not while the template is built.
        button.OnButtonClick = _ => click(ServiceInitializer.Instance<NavigationManager>()!);
    }

    [Resource("Templates/Panels/DemoListPanel")]
    private static void ListPanel(SceneObject root)
    {
        var side = root.AddFilling<Sprite>("side", surface =>
        {
            surface.ShowPlain();
            surface.colorTag = "PanelColor";
        });
        side.SceneObject.AddText("title", "A list", sizeTag: "TitleSize", before: text =>
            (text.Anchor, text.DesignSize, text.BorderMin, text.BorderMax, text.font) =
                ([BOTH_SIDE, MAX_SIDE], new(0, 52), new(20, 0), new(20, 44), InterfaceFonts.Bold));
        // The title ends at 44 + 52 = 96, which is TitleHeight, so the rows begin right below it.
        var rows = side.SceneObject.AddFilling<DemoListPanel.DemoRows>("rows", it => it.BorderMax = new(0, DemoListPanel.TitleHeight));
        root.Add<DemoListPanel>(panel => (panel.Side, panel.Rows, panel.MouseControl) = (side, rows, true));
    }
}
