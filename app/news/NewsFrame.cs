using static Ostrel.AnchorRule;

namespace Ostrel.NoctovaPro;

/// <summary>Screens of the news with two columns: surface, title row, and the line between the columns.</summary>
internal sealed class NewsFrame
{
    private const float Margin = 20;

    private readonly Control _top, _edge, _titleRow;
    private readonly SafeZoneControl _zone;

    public NewsFrame(SceneObject root)
    {
        root.AddFilling<Sprite>("ground", ground =>
        {
            ground.ShowPlain();
            ground.ColorTag = "PanelColor";
        });
        _edge = root.AddFilling<Sprite>("edge", line =>
        {
            line.ShowPlain();
            (line.Anchor, line.DesignSize, line.ColorTag, line.RoundPixel) = ([CENTER, BOTH_SIDE], new(1, 0), "SeparatorColor", true);
        });
        _zone = root.AddFilling<SafeZoneControl>("zone", zone => zone.Automatic = true);
        Layout = new SceneObject("layout", _zone.SceneObject);
        _top = AddRow("top", PanelParts.ContentTop);
        _titleRow = AddRow("title", PanelParts.TitleRow);
        Title = _titleRow.SceneObject.AddText("text", "", sizeTag: "TitleSize", before: text =>
            (text.Font, text.BorderMin, text.BorderMax, text.MinCharacterSize) = (InterfaceFonts.Bold, new(Margin, 0), new(Margin, 0), 16));
    }

    /// <summary>Parent of all that stands in the columns.</summary>
    public SceneObject Layout { get; }
    public SceneObject TitleRow => _titleRow.SceneObject;
    public SpriteText Title { get; }

    /// <summary>Makes the columns; last, when all parts are there.</summary>
    /// <param name="narrow">Below the title in a narrow window.</param>
    /// <param name="beside">Below the title in a wide one.</param>
    /// <param name="contents">In the other column of a wide one.</param>
    public void Complete(List<Control> narrow, Control beside, Control contents) => Layout.Add<DynamicLayoutControl>(layout =>
    {
        (layout.Anchor, layout.SafeZone) = ([BOTH_SIDE, BOTH_SIDE], _zone);
        layout.VerticalControls = [_top, _titleRow, .. narrow];
        layout.NavigationHorizontalControls = [_top, _titleRow, beside];
        layout.ContentHorizontalControls = [contents];
        layout.VerticalForceDisabledControls = [_edge];
    });

    /// <summary>Words at the right end of a title row.</summary>
    public static Button AddTextButton(SceneObject row, string name, float width)
    {
        var home = new SceneObject(name, row);
        foreach (var (look, color) in new[] { ("normal", "AccentColor"), ("pressed", "AccentPressedColor") })
            home.AddFilling<Control>(look).SceneObject.AddText("title", "", color, before: text =>
                (text.HorizontalAlignment, text.MinCharacterSize) = (HorizontalAlignment.Right, 13));
        return home.Add<Button>(button =>
            (button.Anchor, button.DesignSize, button.BorderMax, button.MouseControl) = ([MAX_SIDE, CENTER], new(width, 40), new(Margin, 0), true));
    }

    /// <summary>No wider than its words, so that light and ring lie round them.</summary>
    public static void SetWords(Button button, string words)
    {
        button.SetTitle(words);
        UIUtils.ChangeStyleRecursively(button.SceneObject, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
        if (button.SceneObject.Find("normal")?.Find("title")?.Get<SpriteText>() is { } title)
            button.DesignSize = button.DesignSize with
            {
                X = Math.Min(button.EvenSize(title.GetTextWidthForCharacterSize(words, title.BaseCharacterSize)), button.DesignSize.X),
            };
    }

    private Control AddRow(string name, float height) =>
        new SceneObject(name, Layout).Add<CardRow>(row => (row.Anchor, row.DesignSize) = ([BOTH_SIDE, MAX_SIDE], new(0, height)));
}
