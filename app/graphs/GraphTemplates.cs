namespace Ostrel.NoctovaPro;

/// <summary>What stands on the axes of graphs.</summary>
internal static class GraphTemplates
{
    private const float LineHeight = 6, LabelHeight = 16;

    /// <summary>A moment with its hour below a thin line.</summary>
    [Resource("Templates/Graphs/EventTimeItem")]
    private static void EventTimeItem(SceneObject root)
    {
        var line = new SceneObject("line", root).Add<Sprite>(static sprite =>
        {
            sprite.ShowPlain();
            (sprite.Anchor, sprite.DesignSize, sprite.colorTag, sprite.roundPixel) = ([AnchorRule.CENTER, AnchorRule.MAX_SIDE], new(1, LineHeight), "SeparatorColor", true);
        });
        var label = new SceneObject("label", root);
        label.Add<HrefAnalyzer>();
        var text = label.Add<SpriteText>(static text =>
        {
            (text.Anchor, text.DesignSize) = ([AnchorRule.CENTER, AnchorRule.MIN_SIDE], new(60, LabelHeight));
            (text.font, text.colorTag, text.characterSizeTag) = (InterfaceFonts.Regular, "SecondaryTextColor", "CaptionSize");
            (text.RichText, text.IsSimple, text.horizontalAlignment) = (true, true, HorizontalAlignment.Center);
        });
        root.Add<EventTimeItem>(item => (item.Anchor, item.DesignSize, item.Label, item.ThinLineV) =
            ([AnchorRule.MIN_SIDE, AnchorRule.MIN_SIDE], new(0, LineHeight + LabelHeight), text, line));
    }
}
