namespace Ostrel;

/// <summary>The scene "Widgets": every control of the toolkit on one screen, to look at and to try, day and night.</summary>
/// <remarks>Each kind has a builder of its own for that scene and puts its controls on a card.</remarks>
public static class Showcase
{
    public const string Name = "Widgets";

    private const float Margin = 16;
    private const float TitleHeight = 40;

    /// <summary>A new card; what it returns is the room on it, under the title.</summary>
    /// <param name="height">Of that room, in points.</param>
    public static SceneObject AddCard(Scene scene, string title, float height)
    {
        var card = Grid(scene).SceneObject.AddShape(title, "round-12", "PanelColor", shape =>
            (shape.Anchor, shape.DesignSize) = ([AnchorRule.MIN_SIDE, AnchorRule.MAX_SIDE], new(0, height + TitleHeight + Margin))).SceneObject;
        card.AddShape("frame", "frame-12", "FrameColor");
        card.AddText("title", title, "SecondaryTextColor", "CaptionSize", text =>
            (text.Anchor, text.DesignSize, text.BorderMin, text.Font) =
                ([AnchorRule.BOTH_SIDE, AnchorRule.MAX_SIDE], new(0, TitleHeight), new(Margin, 0), InterfaceFonts.Bold));
        return card.AddFilling<Control>("content", room => (room.BorderMin, room.BorderMax) = (new(Margin), new(Margin, TitleHeight))).SceneObject;
    }

    private static CardGrid Grid(Scene scene)
    {
        foreach (var root in scene.Roots)
            if (root.Find("cards")?.Get<CardGrid>() is { } grid)
                return grid;

        // The whole program has these two from its start.
        Dispatcher.Instance?.Ensure();
        _ = Orientation.Instance;
        var home = BaseInterface.Create<BaseInterface>().SceneObject;
        home.AddFilling<Sprite>("background", background =>
        {
            background.ShowPlain();
            background.ColorTag = "BackgroundColor";
        });
        return home.AddFilling<CardGrid>("cards", cards => cards.MouseControl = true);
    }
}
