/*
 * Builds the templates for fact tables and tag rows in code, each under the resource path in its
 * attribute. A table loads its row and background, a row its value and header texts, and a tag
 * list its two kinds of tag, all by name through one loader. The table texts share a helper that
 * sets the common look first, so a template changes only what differs afterwards. Words, column
 * widths and row colours come later, from the table and row controls.
 */
using static Ostrel.AnchorRule;

namespace Ostrel.NoctovaPro;

/// <summary>Tables of facts and rows of tags.</summary>
internal static class TableTemplates
{
    /// <summary>
    /// Points around each table text: 12 at left and right, 8 above and below, so a text 20 high
    /// counts as 36 in its row's height. Side is also the gap before each column of values.
    /// </summary>
    private const float Side = 12, Above = 8;

    [Resource("Templates/Rows/InfoFigureDataControl")]
    private static void InfoFigureDataControl(SceneObject root) => root.Add<InfoFigureDataControl>(table =>
    {
        table.Anchor = [BOTH_SIDE, MAX_SIDE];
        table.InfoFigureItemTemplate = Load("FigureRow");

        // All corners are round: what isn't filled shows none.
        table.BackgroundTemplate = table.TopBackgoundTemplate = table.BottomBackgroundTemplate = table.OneItemBackgroundTemplate = Load("FigureGround");
    });

    [Resource("Templates/Rows/FigureRow")]
    private static void FigureRow(SceneObject root)
    {
        // Made before the row, which takes it as KeyText and measures the column of names from it.
        var key = AddText(root, "key", "SecondaryTextColor", MIN_SIDE);
        root.Add<InfoFigureItem>(row =>
        {
            (row.Anchor, row.KeyText, row.Indent) = ([BOTH_SIDE, MAX_SIDE], key, (int)Side);
            (row.ValueTextTemplate, row.HeaderValueTextTemplate) = (Load("FigureValue"), Load("FigureHeader"));
        });
    }

    [Resource("Templates/Rows/FigureValue")]
    private static void FigureValue(SceneObject root) => root.Add<SpriteText>(text =>
    {
        // Right alignment lasts only in a table of one object: with several, SetColumnWidth turns
        // the values to the left. The smallest size must be set after this call, which resets it
        // to 0.
        SetText(text, "TextColor", MAX_SIDE, HorizontalAlignment.Right);

        // In a narrow column it shrinks rather than wrap.
        text.MinCharacterSize = 9;
    });

    [Resource("Templates/Rows/FigureHeader")]
    private static void FigureHeader(SceneObject root) => root.Add<SpriteText>(text =>
    {
        SetText(text, "TextColor", MIN_SIDE, HorizontalAlignment.Left);
        // Must follow SetText, which sets the regular font.
        text.Font = InterfaceFonts.Bold;
    });

    [Resource("Templates/Rows/FigureGround")]
    private static void FigureGround(SceneObject root) => root.Add<Sprite9>(ground =>
    {
        // It gets no colour here, since AddBackground tags it by row index: bright for 0 and 2,
        // dark for 1 and 3.
        ground.ShowShape("round-8");
        (ground.Anchor, ground.RoundPixel) = ([BOTH_SIDE, BOTH_SIDE], true);
    });

    [Resource("Templates/Rows/TagList")]
    private static void TagList(SceneObject root) => root.Add<TagList>(tags =>
    {
        (tags.Anchor, tags.XSpace, tags.YSpace, tags.MaxTagWidth) = ([BOTH_SIDE, MAX_SIDE], 8, 8, 0);
        (tags.TagItemTemplate, tags.MoreItemTemplate) = (Load("Tag"), Load("MoreTag"));
    });

    [Resource("Templates/Rows/Tag")]
    private static void Tag(SceneObject root) => AddTag(root, "TextColor");

    [Resource("Templates/Rows/MoreTag")]
    private static void MoreTag(SceneObject root) => AddTag(root, "AccentColor");

    /// <summary>
    /// The two kinds of tag differ only in the colour of their text.
    /// </summary>
    private static void AddTag(SceneObject root, string textColor)
    {
        foreach (var (look, color) in new[] { ("normal", "ButtonColor"), ("pressed", "ButtonPressedColor") })
            root.AddShape(look, "round-16", color);
        var text = root.AddText("Text", "", textColor, before: it =>
            (it.BorderMin, it.BorderMax, it.HorizontalAlignment) = (new(14, 0), new(14, 0), HorizontalAlignment.Center));
        text.SceneObject.LocalPosition = new(0, 0, -1);
        root.Add<Button>(button => (button.Anchor, button.DesignSize, button.MouseControl) = ([MIN_SIDE, MAX_SIDE], new(0, 32), true));
    }

    private static SpriteText AddText(SceneObject parent, string name, string color, AnchorRule side) =>
        new SceneObject(name, parent).Add<SpriteText>(text => SetText(text, color, side, HorizontalAlignment.Left));

    // As high as its lines, wrapped at the width that the row gives it.
    private static void SetText(SpriteText text, string color, AnchorRule side, HorizontalAlignment alignment)
    {
        (text.Font, text.ColorTag, text.CharacterSizeTag, text.HorizontalAlignment) = (InterfaceFonts.Regular, color, "TextSize", alignment);
        (text.Anchor, text.BorderMin, text.BorderMax) = ([side, MAX_SIDE], new(Side, Above), new(Side, Above));
        (text.Multiline, text.HasVerticalLimit, text.MinCharacterSize) = (true, false, 0);
    }

    /// <summary>
    /// The name must equal the last part of a template's resource path, so rename both together.
    /// </summary>
    private static Template Load(string name) => Resources.Load<Template>("Templates/Rows/" + name)!;
}
