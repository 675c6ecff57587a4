/*
 * Builds the control trees behind the paths that BlockProvider puts together from a place and a
 * block type. Each builder carries the Resource paths it answers to, adds the child controls under
 * the root first and the block component last, handing it references to them. Text blocks,
 * headings and list entries share one Add and differ in size key, weight and indent; the separator
 * and the picture wrap their content in a container that holds the side margins. The texts start
 * empty, and ReadingList calls Init on the finished block with its content.
 */
using Ostrel.Interface.Media;
using static Ostrel.AnchorRule;

namespace Ostrel.Interface.Blocks;

/// <summary>The blocks of news and of info cards.</summary>
internal static class BlockTemplates
{
    /// <summary>
    /// Must equal BlockProvider.TemplatePrefix for the place plus a slash, because the lookup joins
    /// prefix, slash and block name; otherwise the template isn't found under that path.
    /// </summary>
    private const string News = "Templates/Interface/NewsFeed/Blocks/";
    private const string Card = "Templates/Interface/InfoCard/Blocks/";
    private const float Margin = 20;
    /// <summary>
    /// Both the width of a mark and the extra indent of its text, so the two meet at 20 + 22 = 42
    /// points from the left.
    /// </summary>
    private const float EntryIndent = 22;

    // 20 points for letters of 16.
    private const float LineSpacing = 1.03f;

    [Resource(News + "TextBlock")]
    [Resource(Card + "TextBlock")]
    private static void Text(SceneObject root) => Add<TextBlock>(root, "TextSize");

    /// <summary>
    /// The level is part of the name, so a level 2 heading asks for HeaderBlock2; levels 3 to 6
    /// differ from these only in the size key.
    /// </summary>
    [Resource(News + "HeaderBlock1")]
    [Resource(News + "HeaderBlock2")]
    [Resource(Card + "HeaderBlock1")]
    [Resource(Card + "HeaderBlock2")]
    private static void LargeHeader(SceneObject root) => Add<HeaderBlock>(root, "TitleSize", isBold: true);

    [Resource(News + "HeaderBlock3")]
    [Resource(News + "HeaderBlock4")]
    [Resource(News + "HeaderBlock5")]
    [Resource(News + "HeaderBlock6")]
    [Resource(Card + "HeaderBlock3")]
    [Resource(Card + "HeaderBlock4")]
    [Resource(Card + "HeaderBlock5")]
    [Resource(Card + "HeaderBlock6")]
    private static void SmallHeader(SceneObject root) => Add<HeaderBlock>(root, "TextSize", isBold: true);

    /// <summary>
    /// The mark is made while the block is being set up; its "1." stands only until Init writes the
    /// entry's own number.
    /// </summary>
    [Resource(News + "OrderedListBlock")]
    [Resource(Card + "OrderedListBlock")]
    private static void OrderedEntry(SceneObject root) => Add<OrderedListBlock>(root, "TextSize", indent: EntryIndent, before: block =>
        block.Number = AddMark(root, "1."));

    [Resource(News + "UnorderedListBlock")]
    [Resource(Card + "UnorderedListBlock")]
    private static void UnorderedEntry(SceneObject root) => Add<UnorderedListBlock>(root, "TextSize", indent: EntryIndent, before: block =>
        block.Marker = AddMark(root, "•"));

    [Resource(News + "SeparatorBlock")]
    [Resource(Card + "SeparatorBlock")]
    private static void Separator(SceneObject root)
    {
        var container = new SceneObject("container", root).Add<Control>(its =>
            (its.Anchor, its.DesignSize, its.BorderMin, its.BorderMax) = ([BOTH_SIDE, MAX_SIDE], new(0, 1), new(Margin, 0), new(Margin, 0)));
        container.SceneObject.AddLine("line");
        root.Add<SeparatorBlock>(block => (block.Anchor, block.ContentContainer) = ([BOTH_SIDE, MAX_SIDE], container));
    }

    [Resource(News + "TextImageBlock")]
    [Resource(Card + "TextImageBlock")]
    private static void Image(SceneObject root)
    {
        var container = new SceneObject("container", root).Add<Control>(its =>
            (its.Anchor, its.BorderMin, its.BorderMax) = ([BOTH_SIDE, MAX_SIDE], new(Margin, 0), new(Margin, 0)));
        var place = new SceneObject("picture", container.SceneObject).Add<Control>(its => its.Anchor = [CENTER, MAX_SIDE]);
        var picture = place.SceneObject.AddMediaPicture("view");
        // No margin of its own, since the container already keeps 20 points at each side.
        var caption = AddText(container.SceneObject, "text", "CaptionSize", 0, isBold: false, "SecondaryTextColor");
        root.Add<TextImageBlock>(block =>
        {
            (block.Anchor, block.ContentContainer, block.MediaPictureContainer) = ([BOTH_SIDE, MAX_SIDE], container, place);
            (block.MediaPicture, block.Picture, block.Text, block.SpaceBeforeText) = (picture, picture.SceneObject.Get<Scaler>(), caption, 8);
        });
    }

    private static void Add<T>(SceneObject root, string size, bool isBold = false, float indent = 0, Action<T>? before = null) where T : TextInfoBlock, new()
    {
        var text = AddText(root, "text", size, Margin, isBold, "TextColor");
        // Only the left border grows by the indent; the right one stays at Margin.
        text.BorderMin = text.BorderMin with { X = Margin + indent };
        root.Add<T>(block =>
        {
            (block.Anchor, block.Text) = ([BOTH_SIDE, MAX_SIDE], text);
            before?.Invoke(block);
        });
    }

    private static SpriteText AddText(SceneObject parent, string name, string size, float margin, bool isBold, string color)
    {
        var text = parent.AddText(name, "", color, size, its =>
        {
            (its.Anchor, its.BorderMin, its.BorderMax) = ([BOTH_SIDE, MAX_SIDE], new(margin, 0), new(margin, 0));
            (its.Multiline, its.HasVerticalLimit, its.RichText, its.LineSpacing) = (true, false, true, LineSpacing);
            its.Font = isBold ? InterfaceFonts.Bold : InterfaceFonts.Regular;
        });
        text.SceneObject.Add<HrefAnalyzer>();
        return text;
    }

    private static SpriteText AddMark(SceneObject root, string mark) => root.AddText("mark", mark, "SecondaryTextColor", "TextSize", its =>
        (its.Anchor, its.DesignSize, its.BorderMin) = ([MIN_SIDE, MAX_SIDE], new(EntryIndent, 20), new(Margin, 0)));
}
