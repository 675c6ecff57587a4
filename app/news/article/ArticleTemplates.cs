/*
 * Builds the object trees of the article page and of its small repeated parts, which carry
 * resource paths. Card joins a NewsFrame with the text, the contents list and the related block,
 * and hands their controls to NewsInfoCard. AddContents and AddRelated fetch the templates for
 * headings, actions and credits through Load, by the paths on the methods further down. AddRow,
 * AddLine and SetLine give the parts common anchors and text settings, and callers then override
 * what differs.
 */
using Ostrel.Interface.Media;
using static Ostrel.AnchorRule;

namespace Ostrel.NoctovaPro;

/// <summary>The page of an article.</summary>
internal static class ArticleTemplates
{
    private const float Margin = 20, HeadingHeight = 40, Indent = 20, ActionHeight = 40, LabelHeight = 18;

    // 20 points for letters of 16.
    private const float LineSpacing = 1.03f;

    // The names that articles use, and our icons.
    private static readonly (string Name, string Icon)[] _icons = [("Web", "globe"), ("Video", "video"), ("Quiz", "help"), ("Infographics", "infographics"),
        ("AppGallery", "download"), ("AppStore", "download"), ("GooglePlay", "download"), ("Noctova2", "download"), ("Kelvane2", "download")];

    [Resource("Templates/Panels/NewsInfoCard")]
    private static void Card(SceneObject root)
    {
        // The frame has to exist before the parts, because its Layout is their parent and its
        // title row takes the button.
        var frame = new NewsFrame(root);
        var viewAll = NewsFrame.AddTextButton(frame.TitleRow, "view-all", 180);
        var related = AddRelated(frame.Layout);
        var (text, contents) = (AddText(frame.Layout), AddContents(frame.Layout));
        // In a narrow window the text alone is listed below the title; in a wide one the contents
        // list goes there and the text takes the other column. The related block is in none of
        // these lists: the card gets it as NewsRoot.
        frame.Complete([text], contents, text);
        root.Add<NewsInfoCard>(card =>
        {
            (card.Anchor, card.Title, card.ViewAll) = ([BOTH_SIDE, BOTH_SIDE], frame.Title, viewAll);
            (card.NewsBannerTab, card.ContentsList, card.NewsRoot) = (text, contents, related);
        });
    }

    private static NewsBannerTab AddText(SceneObject parent)
    {
        // Picture, head and date are rows side by side under this object, but the reading time is
        // a child of head. Whatever moves or hides the head takes the time along with it.
        var home = new SceneObject("article", parent);
        var place = AddRow<Control>(home, "picture");
        place.SceneObject.AddFilling<Sprite>("ground", ground =>
        {
            ground.ShowPlain();
            ground.ColorTag = "CardColor";
        });
        var picture = place.SceneObject.AddMediaPicture("view").WaitForScreens();
        var head = AddRow<Control>(home, "head");
        var title = AddLine(head.SceneObject, "title", "HeadlineSize", "TextColor", isBold: true);
        (title.BorderMin, title.BorderMax) = (new(Margin, 0), new(Margin, Margin));
        var time = AddRow<Control>(head.SceneObject, "time");
        time.DesignSize = new(0, 18);
        time.SceneObject.AddIcon("clock", "clock", "SecondaryTextColor", 18, icon => (icon.Anchor, icon.BorderMin) = ([MIN_SIDE, CENTER], new(Margin, 0)));
        // The icon begins at 20 and is 18 wide, so it ends at 38; words that begin at 20 + 24 = 44
        // leave 6 points between them.
        var minutes = time.SceneObject.AddText("minutes", "", "SecondaryTextColor", "CaptionSize", text => text.BorderMin = new(Margin + 24, 0));
        // SetLine has made the text multiline, so this has to be switched off after AddLine
        // returns.
        var date = AddLine(home, "date", "CaptionSize", "SecondaryTextColor", isBold: false);
        (date.Multiline, date.BorderMin) = (false, new(Margin, 0));
        return home.Add<NewsBannerTab>(tab =>
        {
            (tab.Anchor, tab.RoomBelow) = ([BOTH_SIDE, BOTH_SIDE], new(InterfaceScript.ListInset, Margin));
            (tab.PictureControl, tab.NewsFeedPicture, tab.TitleControl, tab.Title) = (place, picture, head, title);
            (tab.ReadingTimeControl, tab.ReadingTime, tab.Date) = (time, minutes, date);
            (tab.SpaceTitle, tab.SpaceAfterText, tab.SpaceBetween, tab.DateHeight) = (4, 16, 12, 24);
            tab.IntroSizeTag = "NewsFeedBlockPreviewTextSize";
            tab.Spacing = new(AroundList: 16, InList: 8, BetweenHeaderAndText: 8, BeforeH2: 24, BeforeH3: 16, AroundPictures: false);
        });
    }

    private static NewsContentsList AddContents(SceneObject parent)
    {
        var home = new SceneObject("contents", parent);
        var title = AddLine(home, "title", "SectionSize", "SecondaryTextColor", isBold: true);
        (title.Multiline, title.BorderMin) = (false, new(Margin, 0));
        // Headings of the second level begin at 20 and those of the third at 40, which is the only
        // difference between the two templates.
        return home.Add<NewsContentsList>(list =>
        {
            (list.Anchor, list.Title) = ([BOTH_SIDE, BOTH_SIDE], title);
            (list.ItemH2Template, list.ItemH3Template) = (Load("Heading"), Load("SmallHeading"));
            (list.TitleHeight, list.SpaceItem, list.SpaceAfterContents) = (32, 8, 12);
        });
    }

    private static NewsRootControl AddRelated(SceneObject parent)
    {
        var home = new SceneObject("related", parent);
        var (actions, links) = (AddRow<Control>(home, "actions"), AddRow<Control>(home, "links"));
        (links.BorderMin, links.BorderMax) = (new(Margin, 0), new(Margin, 0));
        var (topics, events, objects) = (AddTags(home, "topics"), AddTags(home, "events"), AddTags(home, "objects"));
        // AddTags has set Auto for all three rows; topics are changed afterwards, so this line
        // must stay behind the call. Tags is filled there too, hence no null here.
        topics.Tags!.MoreTagPrecence = MoreTagPrecence.Never;
        return home.Add<NewsRootControl>(related =>
        {
            (related.Anchor, related.ActionTemplate, related.LinkTemplate) = ([BOTH_SIDE, MAX_SIDE], Load("Action"), Load("Credit"));
            (related.ActionsControl, related.LinksControl) = (actions, links);
            (related.TopicTagsControl, related.EventTagsControl, related.ObjectTagsControl) = (topics, events, objects);
            (related.SpaceAfterLinks, related.SpaceAfterTags) = (8, 4);
        });
    }

    private static NewsTagsControl AddTags(SceneObject parent, string name)
    {
        // Smaller than Margin, so the list of tags begins 8 points to the left of its label. Its
        // upper border is LabelHeight, which keeps the 18 points of the label free above the tags.
        const float TagMargin = 12;
        var home = new SceneObject(name, parent);
        var label = AddLine(home, "label", "SectionSize", "SecondaryTextColor", isBold: true);
        (label.Multiline, label.DesignSize, label.BorderMin) = (false, new(0, LabelHeight), new(Margin, 0));
        var tags = Resources.Load<Template>("Templates/Rows/TagList")!.Create(home).Get<TagList>()!;
        (tags.BorderMin, tags.BorderMax, tags.MoreTagPrecence) = (new(TagMargin, 0), new(TagMargin, LabelHeight), MoreTagPrecence.Auto);
        return home.Add<NewsTagsControl>(row => (row.Anchor, row.Text, row.Tags) = ([BOTH_SIDE, MAX_SIDE], label, tags));
    }

    [Resource("Templates/News/Action")]
    private static void Action(SceneObject root)
    {
        var home = new SceneObject("button", root);
        // Both looks are siblings of the same size under the button's object, and the text is a
        // third sibling, shared by them.
        foreach (var (look, color) in new[] { ("normal", "ButtonColor"), ("pressed", "ButtonPressedColor") })
            home.AddShape(look, "round-8", color);
        var text = home.AddText("text", "", before: it => (it.BorderMax, it.MinCharacterSize, it.TruncateMode) = (new(12, 0), 13, TruncateMode.Truncate));
        // Moves the text off the plane of the two shapes, which otherwise lie at the same depth.
        text.SceneObject.LocalPosition = new(0, 0, -1);
        var button = home.Add<Button>(it => (it.Anchor, it.DesignSize, it.MouseControl) = ([MIN_SIDE, MAX_SIDE], new(0, ActionHeight), true));
        // The row is 40 + 8 = 48 high and the button of 40 hangs from its upper edge, so 8 points
        // stay free below it before the next row.
        root.Add<NewsAction>(action =>
        {
            (action.Anchor, action.DesignSize, action.BorderMin, action.BorderMax) =
                ([BOTH_SIDE, MAX_SIDE], new(0, ActionHeight + 8), new(Margin, 0), new(Margin, 0));
            (action.Text, action.Button, action.Space) = (text, button, 12);
            // Made anew for each action, without a callback, so the icons keep the look that
            // IconTemplates gives them.
            action.Icons = IconTemplates();
        });
    }

    /// <summary>The icons of buttons, by their names in articles.</summary>
    public static Dictionary<string, Template> IconTemplates(Action<Sprite>? before = null) =>
        _icons.ToDictionary(static it => it.Name, it => new Template(it.Icon, icon => icon.Add<Sprite>(sprite =>
        {
            sprite.ShowIcon(it.Icon);
            (sprite.DesignSize, sprite.RoundPixel) = (new(24), true);
            // Runs last in spite of its name, each time an icon is created from the template, so a
            // caller can replace the size and the rounding set just above.
            before?.Invoke(sprite);
        })));

    [Resource("Templates/News/Credit")]
    private static void Credit(SceneObject root) => root.Add<SpriteText>(text =>
    {
        // The text is the root itself and not a child, so SetLine is called directly and AddLine
        // isn't used.
        SetLine(text, "CaptionSize", "SecondaryTextColor", isBold: false);
        text.RichText = true;
        root.Add<HrefAnalyzer>();
    });

    [Resource("Templates/News/Heading")]
    private static void Heading(SceneObject root) => AddHeading(root, Margin);

    /// <summary>
    /// 20 + 20 = 40 points from the left, one step further in than a heading of the second level.
    /// </summary>
    [Resource("Templates/News/SmallHeading")]
    private static void SmallHeading(SceneObject root) => AddHeading(root, Margin + Indent);

    private static void AddHeading(SceneObject root, float left)
    {
        // (40 - 20) / 2 = 10 points above and below. One line of 20 points thus makes a row of
        // HeadingHeight, and each further line adds its own height, since the text has no vertical
        // limit.
        const float Around = (HeadingHeight - 20) / 2;
        var text = AddLine(root, "text", "TextSize", "TextColor", isBold: false);
        (text.RichText, text.BorderMin, text.BorderMax) = (true, new(left, Around), new(Margin, Around));
        text.SceneObject.Add<HrefAnalyzer>();
        root.Add<Control>(row => row.Anchor = [BOTH_SIDE, MAX_SIDE]);
    }

    /// <summary>
    /// Spans the width of its parent and hangs from the upper edge. No height is set here: a caller
    /// gives one, as for the reading time, or leaves it to the control that lays out the rows.
    /// </summary>
    private static T AddRow<T>(SceneObject parent, string name) where T : Control, new() =>
        new SceneObject(name, parent).Add<T>(row => row.Anchor = [BOTH_SIDE, MAX_SIDE]);

    /// <summary>
    /// The settings are made while the text is being added, so whatever a caller sets on the
    /// returned text wins over them.
    /// </summary>
    private static SpriteText AddLine(SceneObject parent, string name, string size, string color, bool isBold) =>
        new SceneObject(name, parent).Add<SpriteText>(text => SetLine(text, size, color, isBold));

    // As high as its lines.
    private static void SetLine(SpriteText text, string size, string color, bool isBold)
    {
        (text.Font, text.CharacterSizeTag, text.ColorTag) = (isBold ? InterfaceFonts.Bold : InterfaceFonts.Regular, size, color);
        (text.Anchor, text.Multiline, text.HasVerticalLimit, text.LineSpacing) = ([BOTH_SIDE, MAX_SIDE], true, false, LineSpacing);
    }

    /// <summary>
    /// The name must be the end of a path in a Resource attribute, such as Heading for
    /// Templates/News/Heading. Renaming one without the other leaves a null that shows itself only
    /// where the template is used.
    /// </summary>
    private static Template Load(string name) => Resources.Load<Template>("Templates/News/" + name)!;
}
