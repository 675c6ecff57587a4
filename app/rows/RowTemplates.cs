/*
 * Builds the templates of list rows in code: a method marked with a resource path fills the root
 * object it is given. Object and event rows go the same way: AddSwipe makes the content, AddFrame,
 * AddMarks and AddTexts hang their parts under it, and SetRow gives the row its first height.
 * AddMarks and AddTexts also hand their parts to RowContent, which places them at layout by the
 * width of the row. News rows share the frame and the line helpers, but have no swipe and no
 * marks.
 */
using Ostrel.Interface.Media;
using Ostrel.Sky;
using static Ostrel.AnchorRule;

namespace Ostrel.NoctovaPro;

/// <summary>Rows of objects, events and articles.</summary>
internal static class RowTemplates
{
    // Points, from the edges of the row.
    private const float IconLeft = 20, IconSize = 56, StarWidth = 72, LineHeight = 16;

    /// <summary>In front of the row's own button.</summary>
    private const float Front = -1;

    [Resource("Templates/Rows/ObjectCell")]
    private static void ObjectCell(SceneObject root) => root.Add<ObjectCell>(cell =>
    {
        // Comes first, because the parts below are hung under this content.
        var (swipe, content) = AddSwipe(root);
        (cell.FavoriteCell, cell.CellFrameButton) = (swipe, AddFrame(content.SceneObject));
        cell.SkyObjectIcon = AddIconRoom<Sprite>(content.SceneObject, icon =>
        {
            icon.Material = Resources.Load<Material>("Materials/Interface/picture");
            icon.ColorTag = "PictureColor";
        });
        // Has to run before the next line, which copies the marks and the button from the content
        // to the cell.
        AddMarks(content);
        (cell.EyeIcon, cell.BinocularIcon, cell.TelescopeIcon, cell.TargetButton) = (content.Eye, content.Binoculars, content.Telescope, content.Target);
        cell.TextsControl = AddTexts<ObjectCellTextsControl>(content, texts =>
        {
            var home = texts.SceneObject;
            (texts.TypeText, texts.NameText, texts.CommentText, texts.DatePhraseText) =
                (AddSmallLine(home, "type"), AddName(home), AddSmallLine(home, "comment"), AddPhrase(home));
            texts.CommentText.RichText = true;
            (texts.FirstBorder, texts.SecondBorder, texts.ThirdBorder, texts.FourthBorder) = (new(12, 12), new(29, 29), new(50, 50), new(52, 69));
        });
        cell.Separator = AddSeparator(content.SceneObject);
        SetRow(cell);
    });

    [Resource("Templates/Rows/EventCell")]
    private static void EventCell(SceneObject root) => root.Add<EventCell>(cell =>
    {
        // AddSwipe has set swipe.Content by the time that the next line reads it.
        var (swipe, content) = AddSwipe(root);
        (cell.FavoriteCell, cell.Content, cell.CellFrameButton) = (swipe, swipe.Content, AddFrame(content.SceneObject));
        // The icon makes its parts from a template, so this path must stay the same as that of
        // IconPart below.
        cell.CalendarEventIcon = AddIconRoom<CompositeIcon>(content.SceneObject,
            icon => icon.ComponentTemplate = Resources.Load<Template>("Templates/Rows/IconPart"));
        AddMarks(content);
        (cell.EyeIcon, cell.BinocularIcon, cell.TelescopeIcon, cell.TargetButton) = (content.Eye, content.Binoculars, content.Telescope, content.Target);
        cell.TextsControl = AddTexts<EventCellTextsControl>(content, texts =>
        {
            var home = texts.SceneObject;
            (texts.NameText, texts.ObjectsText, texts.CommentText, texts.DatePhraseText) =
                (AddName(home), AddSmallLine(home, "objects"), AddSmallLine(home, "comment"), AddPhrase(home));
            (texts.FirstBorder, texts.SecondBorder, texts.ThirdBorder, texts.FourthBorder) = (new(12, 12), new(33, 33), new(52, 52), new(52, 69));
        });
        cell.Separator = AddSeparator(content.SceneObject);
        SetRow(cell);
    });

    [Resource("Templates/Rows/NewsCell")]
    private static void NewsCell(SceneObject root) => root.Add<NewsCell>(cell =>
    {
        cell.CellFrameButton = AddFrame(root);
        // In a row of 96 points the margins of 12 leave 72: the name takes 48 at the top and the
        // date 16 at the bottom, with 8 between them.
        var content = root.AddFilling<Control>("content", area => (area.BorderMin, area.BorderMax) = (new(IconLeft, 12), new(IconLeft, 12)));
        // The frame's button covers the whole row, so the content is brought in front of it.
        content.SceneObject.LocalPosition = new(0, 0, Front);
        cell.Content = content;
        cell.PictureTemplate = Resources.Load<Template>("Templates/Rows/NewsPicture");
        (cell.PictureAspect, cell.TextSpace) = (0.75f, 16);
        // AddName gives one line of 20 points at first; the settings after it make room for a name
        // of several lines.
        cell.NameText = AddName(content.SceneObject);
        (cell.NameText.Multiline, cell.NameText.DesignSize, cell.NameText.BorderMax) = (true, new(0, 48), new(0, 0));
        // AddLine hangs a line from the upper edge; the anchor set next moves the date to the
        // lower one.
        cell.DateText = AddLine<IndexedHrefText>(content.SceneObject, "date", "CaptionSize", "SecondaryTextColor", LineHeight);
        (cell.DateText.Anchor, cell.DateText.BorderMin) = ([BOTH_SIDE, MIN_SIDE], new(0, 0));
        SetRow(cell);
        // After SetRow, which would put the height back to 80.
        cell.DesignSize = new(0, 96);
    });

    [Resource("Templates/Rows/NewsPicture")]
    private static void NewsPicture(SceneObject root)
    {
        root.AddShape("ground", "round-8", "CardColor");
        root.AddRoundMediaPicture("view", 8);
        // Only the place is set, at the left edge and half way up; the size is left to whoever
        // uses the template.
        root.Add<Control>(picture => picture.Anchor = [MIN_SIDE, CENTER]);
    }

    [Resource("Templates/Rows/IconPart")]
    private static void IconPart(SceneObject root) => root.Add<Sprite>(part =>
    {
        part.Material = Resources.Load<Material>("Materials/Interface/picture");
        (part.ColorTag, part.UvWidth, part.UvHeight) = ("PictureColor", 1, 1);
    });

    /// <summary>
    /// The same icon on its own, so it needs a size here; in an event row AddIconRoom gives it the
    /// same one.
    /// </summary>
    [Resource("Templates/Rows/CompositeIcon")]
    private static void CompositeIcon(SceneObject root) => root.Add<CompositeIcon>(icon =>
        (icon.DesignSize, icon.ComponentTemplate) = (new(IconSize), Resources.Load<Template>("Templates/Rows/IconPart")));

    /// <summary>Stands above the rows of a section.</summary>
    [Resource("Templates/Rows/SectionHeader")]
    private static void SectionHeader(SceneObject root)
    {
        root.AddText("title", "", "SecondaryTextColor", "SectionSize", text =>
        {
            text.Font = InterfaceFonts.Bold;
            // At the lower edge of the header: of its 30 points, 4 stay free below the title and 8
            // above it.
            text.Anchor = [BOTH_SIDE, MIN_SIDE];
            text.DesignSize = new(0, 18);
            text.BorderMin = new(IconLeft, 4);
            text.BorderMax = new(IconLeft, 0);
        });
        root.Add<Control>(header => (header.Anchor, header.DesignSize) = ([BOTH_SIDE, MAX_SIDE], new(0, 30)));
    }

    /// <summary>
    /// Hangs the row from the upper edge at its parent's full width. The height is that for three
    /// lines; RowTexts.RowHeight tells when a row needs the tall one.
    /// </summary>
    private static void SetRow(Control row) => (row.Anchor, row.DesignSize) = ([BOTH_SIDE, MAX_SIDE], new(0, RowTexts.ShortRow));

    /// <summary>The star stands beside the row and comes in with it.</summary>
    private static (FavoriteCell Swipe, RowContent Content) AddSwipe(SceneObject root)
    {
        // The limit is the width of the star, so both change together through StarWidth.
        var swipe = root.AddFilling<FavoriteCell>("swipe", it => (it.MouseControl, it.LeftLimit) = (true, StarWidth));
        var content = swipe.SceneObject.AddFilling<RowContent>("content");
        // A child of the content, not of the swipe, so that it moves when the content does.
        var star = new SceneObject("star", content.SceneObject) { LocalPosition = new(0, 0, Front) };
        star.AddIcon("off", "star", "SecondaryTextColor");
        var lit = star.AddIcon("on", "star-on", "AccentColor");
        (swipe.Content, swipe.IconOn) = (content, lit);
        // The negative border puts the star just past the right edge: in a row 400 points wide it
        // reaches from 400 to 472.
        swipe.Button = star.Add<Button>(button =>
            (button.Anchor, button.DesignSize, button.BorderMax, button.MouseControl) = ([MAX_SIDE, BOTH_SIDE], new(StarWidth, 0), new(-StarWidth, 0), true));
        return (swipe, content);
    }

    /// <summary>Makes a button of the whole row.</summary>
    internal static Button AddFrame(SceneObject parent)
    {
        // The looks are told apart by their names, and both exist before the button is added. The
        // normal one is empty, so a row at rest shows no ground of its own.
        var frame = new SceneObject("frame", parent);
        frame.AddFilling<Control>("normal");
        frame.AddFilling<Sprite>("pressed", look =>
        {
            look.ShowPlain();
            look.ColorTag = "ButtonPressedColor";
        });
        return frame.Add<Button>(button => (button.Anchor, button.MouseControl) = ([BOTH_SIDE, BOTH_SIDE], true));
    }

    /// <summary>
    /// The room ends at 20 + 56 = 76 points, which leaves 16 before the texts at
    /// RowContent.TextLeft.
    /// </summary>
    private static T AddIconRoom<T>(SceneObject parent, Action<T> before) where T : Control, new() => new SceneObject("icon", parent).Add<T>(icon =>
    {
        (icon.Anchor, icon.DesignSize, icon.BorderMin) = ([MIN_SIDE, CENTER], new(IconSize), new(IconLeft, 0));
        // Runs after the common settings, so a caller can replace them.
        before(icon);
    });

    private static void AddMarks(RowContent content)
    {
        // In front of the frame, which otherwise lies over the same place with a button of its
        // own.
        var target = new SceneObject("target", content.SceneObject) { LocalPosition = new(0, 0, Front) };
        // The same icon twice, in another color when pressed; both looks are made before the
        // button that uses them.
        foreach (var (look, color) in new[] { ("normal", "IconColor"), ("pressed", "AccentPressedColor") })
            target.AddFilling<Control>(look).SceneObject.AddIcon("icon", "view-in-sky", color);
        (content.Eye, content.Binoculars, content.Telescope) = (Mark("eye"), Mark("binoculars"), Mark("telescope"));
        content.Target = target.Add<Button>(static button => button.MouseControl = true);

        // Marks begin in the color for "off", and VisibilityMarks.Show lights those that apply.
        // They get no place here, since RowContent.OnLayout sets it.
        Sprite Mark(string icon) => content.SceneObject.AddIcon(icon, icon, "ObjectCellIconOffColor");
    }

    private static T AddTexts<T>(RowContent content, Action<T> before) where T : Control, new()
    {
        var texts = new SceneObject("texts", content.SceneObject) { LocalPosition = new(0, 0, Front) }.Add<T>(texts =>
        {
            texts.Anchor = [BOTH_SIDE, BOTH_SIDE];
            before(texts);
        });
        // RowContent.OnLayout sets the left and right borders of this control, so it must be known
        // before the first layout.
        content.Texts = texts;
        return texts;
    }

    private static SpriteText AddName(SceneObject parent)
    {
        // Size and font come from RowTexts because IsNameWide measures names with them; with
        // others here, it would misjudge when a name needs a second line.
        var name = AddLine<SpriteText>(parent, "name", RowTexts.NameSize, "TextColor", 20);
        (name.Font, name.MinCharacterSize) = (RowTexts.NameFont, 11);
        return name;
    }

    private static SpriteText AddSmallLine(SceneObject parent, string name) =>
        AddLine<SpriteText>(parent, name, "CaptionSize", "SecondaryTextColor", LineHeight);

    /// <summary>Its links are numbers.</summary>
    private static IndexedHrefText AddPhrase(SceneObject parent)
    {
        // Rich text is needed for the links, whose numbers RowTextsControl.ShowTimes uses to look
        // up the moment that was clicked.
        var phrase = AddLine<IndexedHrefText>(parent, "phrase", "CaptionSize", "TextColor", LineHeight);
        (phrase.RichText, phrase.MinCharacterSize) = (true, 11);
        phrase.SceneObject.Add<HrefAnalyzer>();
        return phrase;
    }

    /// <summary>
    /// Lines start at the upper edge, on top of each other; in object and event rows RowTexts.PutAt
    /// can then move them down through BorderMax.
    /// </summary>
    private static T AddLine<T>(SceneObject parent, string name, string sizeTag, string colorTag, float height) where T : SpriteText, new() =>
        new SceneObject(name, parent).Add<T>(line =>
        {
            (line.Font, line.CharacterSizeTag, line.ColorTag) = (InterfaceFonts.Regular, sizeTag, colorTag);
            (line.Anchor, line.DesignSize) = ([BOTH_SIDE, MAX_SIDE], new(0, height));
        });

    /// <summary>
    /// One point high at the lower edge, beginning where the texts do and not under the icon.
    /// </summary>
    private static Sprite AddSeparator(SceneObject parent) => new SceneObject("separator", parent).Add<Sprite>(line =>
    {
        line.ShowPlain();
        (line.Anchor, line.DesignSize, line.BorderMin) = ([BOTH_SIDE, MIN_SIDE], new(0, 1), new(RowContent.TextLeft, 0));
        (line.ColorTag, line.RoundPixel) = ("SeparatorColor", true);
    });
}
