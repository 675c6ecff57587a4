/*
 * Builds the panel of all articles and the narrow card NewsItem as scene objects, under the paths
 * in the Resource attributes. Panel loads the card again by the path that stands above Item, so
 * the two strings must stay equal. Each builder makes the children first and adds the control that
 * owns them last, because its initializer takes them as references. Sizes left at 0 here are
 * filled in later by NewsItem.Init, NewsReadMark.Fit and NewsQuizControl.Fit, whose sums rely on
 * the borders set here.
 */
using Ostrel.Interface.Media;
using static Ostrel.AnchorRule;

namespace Ostrel.NoctovaPro;

/// <summary>The list of all articles and its cards.</summary>
internal static class NewsListTemplates
{
    /// <summary>
    /// At both sides of a card and of the quiz, and below each card. NewsQuizControl has a Margin
    /// of its own with the same 20, which it subtracts from the width, so both must change
    /// together.
    /// </summary>
    private const float Margin = 20;

    // 20 points for letters of 16.
    private const float LineSpacing = 1.03f;

    [Resource("Templates/Panels/NewsFeedPanel")]
    private static void Panel(SceneObject root)
    {
        var column = root.AddPanelColumn();
        var bar = column.AddTitle();
        var readAll = NewsFrame.AddTextButton(bar.SceneObject, "read-all", 200);
        var room = column.AddFilling<Control>("content", it => it.BorderMax = new(0, PanelParts.ContentTop + PanelParts.TitleRow)).SceneObject;
        var list = new SceneObject("list", room);
        // Made before the list, whose initializer takes it as Quiz; it hangs below the same scene
        // object as the rows.
        var quiz = AddQuiz(list);
        var rows = list.Add<NewsList>(it =>
        {
            (it.Anchor, it.MaxInset, it.Space, it.Quiz) = ([BOTH_SIDE, BOTH_SIDE], InterfaceScript.ListInset, Margin, quiz);
            (it.ItemTemplate, it.CellTemplate) = (Resources.Load<Template>("Templates/News/Item")!, Resources.Load<Template>("Templates/Rows/NewsCell")!);
        });
        // Wheel and comment are siblings of the list and not among its rows, so they don't take
        // part in its scrolling.
        var wheel = Resources.Load<Template>("Templates/Interface/WaitWheel")!.Create(room).Get<Control>()!;
        var comment = new SceneObject("comment", room);
        comment.AddIcon("icon", "news", "SecondaryTextColor", before: icon => (icon.Anchor, icon.DesignSize) = ([CENTER, MAX_SIDE], new(24)));
        var title = AddCentred(comment, "title", "TextSize", "TextColor", 32);
        title.Font = InterfaceFonts.Bold;
        // Icon, title and text start at 0, 32 and 56; the text's box of 64 ends at 56 + 64 = 120,
        // the height given to the comment below.
        var text = AddCentred(comment, "text", "CaptionSize", "SecondaryTextColor", 56);
        root.Add<NewsFeedPanel>(panel =>
        {
            (panel.Anchor, panel.Title, panel.ReadAllButton, panel.NewsList) = ([BOTH_SIDE, BOTH_SIDE], bar.TitleText!, readAll, rows);
            (panel.Wheel, panel.QuizControl) = (wheel, quiz);
            (panel.Comment, panel.CommentTitle, panel.CommentText) = (comment.Add<Control>(it => it.DesignSize = new(240, 120)), title, text);
        });
    }

    [Resource("Templates/News/Item")]
    private static void Item(SceneObject root)
    {
        // Covers the whole card, and so lies under the share button too, which also takes the
        // mouse and therefore gets a depth of its own.
        var button = new SceneObject("frame", root).Add<Button>(it => (it.Anchor, it.MouseControl) = ([BOTH_SIDE, BOTH_SIDE], true));
        var place = AddTop<Control>(root, "picture");
        place.SceneObject.AddShape("ground", "round-16", "CardColor");
        var picture = place.SceneObject.AddRoundMediaPicture("view", 16);
        var mark = AddReadMark(place.SceneObject);
        var texts = AddTop<Control>(root, "texts");
        var title = AddLines(texts.SceneObject, "title", "TextColor", 12);
        title.Font = InterfaceFonts.Bold;
        // The 0 is replaced in NewsItem.Init: a title 40 high puts the preview at 12 + 40 + 4 =
        // 56.
        var preview = AddLines(texts.SceneObject, "preview", "SecondaryTextColor", 0);
        var share = new SceneObject("share", texts.SceneObject) { LocalPosition = new(0, 0, -1) };
        share.AddIconLooks("share");
        // Its width of 40 is taken from the texts when the article can be shared: in a list of
        // 360, they get 360 - 40 - 40 = 280.
        var shareButton = share.Add<Button>(it => (it.Anchor, it.DesignSize, it.MouseControl) = ([MAX_SIDE, MAX_SIDE], new(40), true));
        root.Add<NewsItem>(item =>
        {
            (item.Anchor, item.BorderMin, item.BorderMax) = ([BOTH_SIDE, MAX_SIDE], new(Margin, 0), new(Margin, 0));
            (item.NewsButton, item.ShareButton, item.ReadMark) = (button, shareButton, mark);
            (item.PictureControl, item.Picture, item.Background) = (place, picture, texts);
            (item.Title, item.Preview, item.TextSpace) = (title, preview, 4);
        });
    }

    private static NewsReadMark AddReadMark(SceneObject parent)
    {
        // The mark is 28 high with 12 below it; 12 more above make the 52 that NewsItem keeps for
        // an article without a picture.
        var home = new SceneObject("reading-time", parent) { LocalPosition = new(0, 0, -2) };
        home.AddShape("ground", "round-8", "PanelColor");
        var dot = home.AddIcon("unread", "disc-20", "AccentColor", 8, it => (it.Anchor, it.BorderMin) = ([MIN_SIDE, CENTER], new(8, 0)));
        var clock = home.AddIcon("clock", "clock", "TextColor", 18, it => it.Anchor = [MIN_SIDE, CENTER]);
        var minutes = home.AddText("minutes", "", sizeTag: "CaptionSize");
        return home.Add<NewsReadMark>(mark =>
        {
            (mark.Anchor, mark.DesignSize, mark.BorderMin) = ([MIN_SIDE, MIN_SIDE], new(0, 28), new(12, 12));
            (mark.Unread, mark.Icon, mark.Read) = (dot, clock, minutes);
        });
    }

    private static NewsQuizControl AddQuiz(SceneObject parent)
    {
        // Inactive at first: NewsList hands it out as its header only in a wide window and once it
        // has data.
        var home = new SceneObject("quiz", parent) { Active = false };
        var card = home.AddShape("card", "round-16", "CardColor", it => (it.BorderMin, it.BorderMax) = (new(Margin, Margin), new(Margin, 0)));
        var place = AddTop<Control>(card.SceneObject, "picture");
        var picture = place.SceneObject.AddRoundMediaPicture("view", 16);
        // NewsQuizControl.Fit gives this title a box two lines high, so the free height from
        // AddLines is limited again and the text resized to fit.
        var title = AddLines(card.SceneObject, "title", "TextColor", 0);
        (title.Font, title.BorderMin, title.BorderMax) = (InterfaceFonts.Bold, new(16, 0), new(16, 0));
        (title.HasVerticalLimit, title.ShouldResizeToFit) = (true, true);
        // Fit adds its height to the card's: with 40 here, all but picture and title comes to 16 +
        // 16 + 40 + 16 + 20 = 108.
        var start = Resources.Load<Template>("Templates/Interface/Button")!.Create(card.SceneObject).Get<Button>()!;
        (start.Anchor, start.DesignSize, start.BorderMin) = ([MIN_SIDE, MIN_SIDE], new(200, 40), new(16, 16));
        return home.Add<NewsQuizControl>(quiz =>
        {
            (quiz.Anchor, quiz.PictureControl, quiz.Picture) = ([BOTH_SIDE, MAX_SIDE], place, picture);
            (quiz.Title, quiz.QuizButton) = (title, start);
        });
    }

    private static T AddTop<T>(SceneObject parent, string name) where T : Control, new() =>
        new SceneObject(name, parent).Add<T>(it => it.Anchor = [BOTH_SIDE, MAX_SIDE]);

    /// <summary>
    /// Without a vertical limit the text takes the height that its lines need, which the controls
    /// read from DesignSize after they have set the width.
    /// </summary>
    private static SpriteText AddLines(SceneObject parent, string name, string color, float top) => new SceneObject(name, parent).Add<SpriteText>(text =>
    {
        (text.Font, text.CharacterSizeTag, text.ColorTag, text.BorderMax) = (InterfaceFonts.Regular, "TextSize", color, new(0, top));
        (text.Anchor, text.Multiline, text.HasVerticalLimit, text.LineSpacing) = ([BOTH_SIDE, MAX_SIDE], true, false, LineSpacing);
    });

    private static SpriteText AddCentred(SceneObject parent, string name, string size, string color, float top) => parent.AddText(name, "", color, size, text =>
    {
        text.Anchor = [BOTH_SIDE, MAX_SIDE];
        text.DesignSize = new(0, 64);
        text.BorderMax = new(0, top);
        text.HorizontalAlignment = HorizontalAlignment.Center;
        text.Multiline = true;
    });
}
