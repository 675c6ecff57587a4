/*
 * Builds the objects behind the menu panels and their special rows, each method registered under
 * the resource path in its attribute. The menu panels share Add, which sets up title bar and
 * content and leaves the rows to MenuBase, while calibration has a layout of its own. Magnitude
 * and Brightness share AddTitled and AddSlider. The names given to children matter, because the
 * menu items look up their parts by them.
 */
using System.Numerics;
using static Ostrel.AnchorRule;

namespace Ostrel.NoctovaPro;

/// <summary>The menus as panels, and the rows that only they have.</summary>
internal static class MenuPanelTemplates
{
    /// <summary>
    /// The panel paths end in nameof of the class, so renaming a menu class also changes the path
    /// it is loaded by.
    /// </summary>
    private const string Panels = "Templates/Panels/";
    private const string Rows = "Templates/Interface/ListItems/Menu/";

    // A page's rows begin 44 below its top, and are to begin right below the title.
    private const float AboveRows = PanelParts.ContentTop + PanelParts.TitleRow - 44;

    /// <summary>
    /// Two paths lead to the same panel.
    /// </summary>
    [Resource(Panels + nameof(MainMenu))]
    [Resource("Templates/Interface/Menu/MenuView")]
    private static void First(SceneObject root) => Add<MainMenu>(root);

    [Resource(Panels + nameof(GeneralMenu))]
    private static void General(SceneObject root) => Add<GeneralMenu>(root);

    [Resource(Panels + nameof(LanguageMenu))]
    private static void Languages(SceneObject root) => Add<LanguageMenu>(root);

    [Resource(Panels + nameof(SettingsMenu))]
    private static void Settings(SceneObject root) => Add<SettingsMenu>(root);

    [Resource(Panels + nameof(SkyMenu))]
    private static void Sky(SceneObject root) => Add<SkyMenu>(root);

    [Resource(Panels + nameof(ToolsMenu))]
    private static void Tools(SceneObject root) => Add<ToolsMenu>(root);

    [Resource(Panels + nameof(CreditsMenu))]
    private static void Credits(SceneObject root) => Add<CreditsMenu>(root);

    [Resource(Panels + nameof(HelpMenu))]
    private static void Help(SceneObject root) => Add<HelpMenu>(root);

    [Resource(Panels + nameof(HelpPage))]
    private static void HelpList(SceneObject root) => Add<HelpPage>(root);

    /// <summary>
    /// This panel shows a view instead of a list, so it doesn't go through Add. The view begins
    /// right below the title, without the 44 that AboveRows takes off for a page of rows.
    /// </summary>
    [Resource(Panels + nameof(CalibrationPanel))]
    private static void Calibration(SceneObject root)
    {
        var room = root.AddPanelColumn();
        var bar = room.AddTitle();
        room.AddFilling<CalibrationView>("calibration", view => view.BorderMax = new(0, PanelParts.ContentTop + PanelParts.TitleRow));
        root.Add<CalibrationPanel>(panel => (panel.Anchor, panel.MenuBar) = ([BOTH_SIDE, BOTH_SIDE], bar));
    }

    /// <summary>
    /// The choices get their lines from MenuNestedList.
    /// </summary>
    [Resource(Rows + "ListItemNested")]
    private static void Nested(SceneObject root) => MenuTemplates.AddChoices<MenuNestedList>(root);

    [Resource(Rows + "ListItemExperience")]
    private static void Experience(SceneObject root) => root.AddMenuRow<MenuRow>();

    [Resource(Rows + "ListItemBrightness")]
    private static void Brightness(SceneObject root)
    {
        AddTitled(root);
        // With its lower border of 10 the slider reaches up to 50, inside the lower half of 54
        // that the title leaves free.
        AddSlider(root, 40);
    }

    /// <summary>Its marks stand at thirds of the track.</summary>
    [Resource(Rows + "ListItemMagnitude")]
    private static void Magnitude(SceneObject root)
    {
        const float Inset = 14;
        var row = AddTitled(root);
        // MagnitudeMenuItem finds this text by the name "Value". The width of 60 holds only until
        // its Update fits the box to the figure.
        row.CellContainer!.SceneObject.AddText("Value", "", "SecondaryTextColor",
            before: text => (text.Anchor, text.DesignSize, text.HasVerticalLimit) = ([MAX_SIDE, MAX_SIDE], new(60, 54), true));
        var home = new SceneObject("MagnitudeSlider", root);
        // Also found by its name. It is 60 high: the marks take the lower 20 and the slider the 40
        // above them, which is why the slider's own borders are replaced by a lower one of 20.
        var slider = AddSlider(home, 40);
        (slider.BorderMin, slider.BorderMax) = (new(0, 20), default);
        // The home's side border is Side less 14, and this inset adds the 14 again, so the marks
        // run from Side to Side.
        var marks = home.AddFilling<Control>("vertices",
            control => (control.BorderMin, control.BorderMax, control.InitialSize) = (new(Inset, 0), new(Inset, 0), new(300, 20)));
        var vertices = new Control[4];
        for (var i = 0; i < vertices.Length; i++)
        {
            var mark = new SceneObject($"vertex{i}", marks.SceneObject);

            // The first and the last keep within the track.
            var side = i == 0 ? HorizontalAlignment.Left : i == vertices.Length - 1 ? HorizontalAlignment.Right : HorizontalAlignment.Center;
            mark.AddText("Text", "", "SecondaryTextColor", "CaptionSize", text => text.HorizontalAlignment = side);
            // Measured against the initial width of 300: 0, 100, 200 and 300 stand for none, one
            // third, two thirds and all of it. On a track 450 wide the second mark is at 150.
            var place = 100 * i;
            vertices[i] = mark.Add<Control>(control => (control.Anchor, control.DesignSize, control.BorderMin) =
                ([RATIO, MIN_SIDE], new(0, 20), new(place, 0)));
        }

        // Comes last, since it is handed the slider, the marks' container and the marks made
        // above. The number of marks must match the four values that MagnitudeMenuItem sets.
        home.Add<SegmentedSlider>(control =>
        {
            (control.Anchor, control.DesignSize) = ([BOTH_SIDE, MIN_SIDE], new(0, 60));
            (control.BorderMin, control.BorderMax) = (new(MenuTemplates.Side - Inset, 0), new(MenuTemplates.Side - Inset, 0));
            (control.Slider, control.VerticesContainer, control.Vertices) = (slider, marks, vertices);
        });
    }

    /// <summary>A figure with its layers, as the switches below show and hide them.</summary>
    [Resource(Rows + "ListItemConstellationPreview")]
    private static void ConstellationPreview(SceneObject root)
    {
        // The card keeps 8 free above and below, which leaves 176 of the row's 192, just the
        // height of a layer.
        var card = root.AddShape("card", "round-16", "CardColor",
            shape => (shape.BorderMin, shape.BorderMax) = (new(MenuTemplates.Side, 8), new(MenuTemplates.Side, 8))).SceneObject;

        // One below the other in their picture.
        var (size, top) = (new Vector2(440, 176), 0f);
        // The order is that of the strips in the picture: top runs through 0, 176, 352, 528 and
        // 704, and the last strip ends at 880, five times 176. Another layer needs another strip
        // and a larger factor in UvSize.
        foreach (var (child, color) in new[]
        {
            ("Image", "SecondaryTextColor"), ("Contour", "SecondaryTextColor"), ("Lines", "TextColor"), ("Stars", "TextColor"), ("MagnifyStars", "TextColor"),
        })
        {
            // The layers share size, place and picture, so they lie exactly over each other; only
            // the strip and the colour tag differ.
            new SceneObject(child, card).Add<Sprite>(layer =>
            {
                (layer.Material, layer.TextureFolder, layer.TextureName) =
                    (Resources.Load<Material>("Materials/Interface/picture"), "Textures/Interface", "constellation-preview");
                (layer.UvTop, layer.UvWidth, layer.UvHeight, layer.UvSize) = (top, size.X, size.Y, size with { Y = 5 * size.Y });
                (layer.DesignSize, layer.ColorTag, layer.RoundPixel) = (size, color, true);
            });
            top += size.Y;
        }

        root.Add<ListItem>(row => (row.Anchor, row.DesignSize) = ([BOTH_SIDE, MAX_SIDE], new(0, 192)));
    }

    /// <summary>
    /// Bar and content are made before the menu because it is given both: it writes its title into
    /// the one and puts its page into the other.
    /// </summary>
    private static void Add<T>(SceneObject root) where T : MenuBase, new()
    {
        var room = root.AddPanelColumn();
        var content = room.AddFilling<Control>("content", control => control.BorderMax = new(0, AboveRows));
        var bar = room.AddTitle();
        root.Add<T>(menu => (menu.Anchor, menu.MenuBar, menu.Content, menu.FloatingHeader) = ([BOTH_SIDE, BOTH_SIDE], bar, content, false));
    }

    /// <summary>A row of double height whose title stands in the upper half.</summary>
    private static MenuRow AddTitled(SceneObject root) => root.AddMenuRow<MenuRow>(row =>
    {
        (row.IgnoreVerticalLayout, row.FloatingItemHeight, row.MouseControl, row.DesignSize) = (true, false, false, new(0, 108));
        (row.TitleText!.Anchor, row.TitleText.DesignSize) = ([BOTH_SIDE, MAX_SIDE], new(0, 54));
    });

    /// <summary>
    /// Needs the slider template to be there and to carry a Slider. The side borders are 14 less
    /// than Side, so the control reaches 14 further out on both sides; Magnitude replaces them
    /// afterwards.
    /// </summary>
    private static Slider AddSlider(SceneObject parent, float height)
    {
        var made = Resources.Load<Template>("Templates/Interface/Slider")!.Create(parent);
        made.Name = "Slider";
        var slider = made.Get<Slider>()!;
        (slider.Anchor, slider.DesignSize, slider.BorderMin, slider.BorderMax) =
            ([BOTH_SIDE, MIN_SIDE], new(0, height), new(MenuTemplates.Side - 14, 10), new(MenuTemplates.Side - 14, 0));
        return slider;
    }
}
