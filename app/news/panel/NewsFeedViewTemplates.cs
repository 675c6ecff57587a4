/*
 * Builds in code the object trees that the news panel is made of. Each method marked with Resource
 * fills the root of the template at its path: View puts the whole panel together, and the smaller
 * templates are fetched by name through Load. In View and AddDetail the children come first and
 * the control that refers to them last, so that its properties can be filled in one go. Several
 * object names are looked up by the controls at run time and must not be changed on one side only.
 */
using Ostrel.Interface.Media;
using Ostrel.NoctovaPro;
using static Ostrel.AnchorRule;

namespace Ostrel.Interface.NewsFeed;

/// <summary>The panel with its bars, its rows and its article.</summary>
internal static class NewsFeedViewTemplates
{
    /// <summary>
    /// Shared by the Resource paths and by Load, so the two agree: Load("Dot") asks for
    /// Templates/Interface/NewsFeed/Dot.
    /// </summary>
    private const string Folder = "Templates/Interface/NewsFeed/";
    /// <summary>
    /// BarHeight serves both sides of the seam: the bars are 52 high, and the list and the article
    /// leave 52 free at the top.
    /// </summary>
    private const float BarHeight = 52, Margin = 20;

    [Resource(Folder + "NewsFeedView")]
    private static void View(SceneObject root)
    {
        root.AddFilling<Sprite>("ground", ground =>
        {
            ground.ShowPlain();
            ground.ColorTag = "HeaderColor";
        });
        var list = root.AddFilling<NewsFeedList>("list", it =>
        {
            it.BorderMax = new(0, BarHeight);
            (it.ItemTemplate, it.PictureTemplate, it.DotTemplate) = (Resources.Load<Template>("Templates/Interface/ListRow")!, Load("RowPicture"), Load("Dot"));
        });
        // The last argument names the template for the right end. NewsFeedView looks for
        // MarkReadButton in this bar, and NewsFeedDetailView for DetailNavigationRight in the
        // other.
        var bar = AddBar(root, "bar", "MarkReadButton");
        var detailBar = AddBar(root, "detail-bar", "DetailNavigationRight");
        // Being a child of the article's bar, the ground slides along with it. NewsFeedView shows
        // it only in a window wider than it is high.
        var barGround = detailBar.SceneObject.AddFilling<Sprite>("background", ground =>
        {
            ground.ShowPlain();
            ground.ColorTag = "CardColor";
        });
        var detail = AddDetail(root, detailBar);
        var wheel = Resources.Load<Template>("Templates/Interface/WaitWheel")!.Create(root).Get<Control>()!;
        // Starts without text; NewsFeedView.OnCreate puts in the localized message.
        var error = root.AddText("error", "", "SecondaryTextColor", before: text =>
            (text.HorizontalAlignment, text.Multiline, text.BorderMin, text.BorderMax) = (HorizontalAlignment.Center, true, new(Margin, 0), new(Margin, 0)));
        // An Anchor gives the horizontal rule first and the vertical one second, so the panel
        // keeps to one side and fills the height.
        root.Add<NewsFeedView>(view =>
        {
            (view.Anchor, view.MouseControl, view.List, view.Bar) = ([MAX_SIDE, BOTH_SIDE], true, list, bar);
            (view.Detail, view.DetailBar, view.DetailBarBackground) = (detail, detailBar, barGround);
            (view.Wheel, view.ErrorMessage) = (wheel, error);
        });
    }

    [Resource(Folder + "BackButton")]
    private static void BackButton(SceneObject root) => AddIconButton(root, "back", MIN_SIDE);

    /// <summary>
    /// Has no text of its own: NewsFeedView.OnCreate finds it by name in both bars and fills it in.
    /// </summary>
    [Resource(Folder + "Title")]
    private static void Title(SceneObject root) => root.Add<SpriteText>(title =>
    {
        (title.Anchor, title.Font, title.ColorTag, title.CharacterSizeTag) = ([BOTH_SIDE, BOTH_SIDE], InterfaceFonts.Bold, "TextColor", "TitleSize");
        (title.HorizontalAlignment, title.MinCharacterSize) = (HorizontalAlignment.Center, 14);
    });

    [Resource(Folder + "MarkReadButton")]
    private static void MarkReadButton(SceneObject root) => AddIconButton(root, "check", MAX_SIDE);

    [Resource(Folder + "DetailNavigationRight")]
    private static void DetailNavigationRight(SceneObject root)
    {
        // The button gets an object of its own inside the root, because NewsFeedDetailView
        // searches for DetailNavigationRight first and for ShareButton within it. Hiding the
        // button thus leaves the root in place.
        AddIconButton(new SceneObject("ShareButton", root), "share", CENTER);
        root.Add<Control>(it => (it.Anchor, it.DesignSize, it.BorderMax) = ([MAX_SIDE, CENTER], new(40), new(6, 0)));
    }

    /// <summary>
    /// Goes into the right slot of a row, where NewsFeedList switches the whole object on for an
    /// unread article and off for a read one.
    /// </summary>
    [Resource(Folder + "Dot")]
    private static void Dot(SceneObject root) => root.Add<Sprite>(dot =>
    {
        dot.ShowIcon("disc-20");
        (dot.Anchor, dot.DesignSize, dot.ColorTag) = ([MAX_SIDE, CENTER], new(8), "AccentColor");
    });

    [Resource(Folder + "RowPicture")]
    private static void RowPicture(SceneObject root)
    {
        root.AddShape("ground", "round-8", "CardColor");
        // NewsFeedList finds this child by the name "view" to give it the article's image. The
        // ground above is separate, and so is there for an article without a picture too.
        root.AddRoundMediaPicture("view", 8);
        root.Add<Control>(picture => (picture.Anchor, picture.DesignSize) = ([MIN_SIDE, CENTER], new(64, 48)));
    }

    [Resource(Folder + "Credits")]
    private static void Credits(SceneObject root)
    {
        AddLines(root, "text", "CaptionSize", "SecondaryTextColor", 0).RichText = true;
        // The analyzer belongs on the very object that holds the text, which is found again here
        // by the name given above.
        root.Find("text")!.Add<HrefAnalyzer>();
        root.Add<Control>(row => row.Anchor = [BOTH_SIDE, MAX_SIDE]);
    }

    /// <summary>
    /// The tree is detail, then article, then head and picture; head holds the texts and the two
    /// buttons. NewsFeedDetailInfo sits on article and NewsFeedDetailView on detail. The bar is not
    /// part of this tree but stands beside it, which is why NewsFeedView moves and switches the two
    /// as a pair.
    /// </summary>
    private static NewsFeedDetailView AddDetail(SceneObject root, NavigationBar bar)
    {
        var home = new SceneObject("detail", root);
        var list = new SceneObject("article", home);
        var head = AddRow(list, "head");
        var texts = AddRow(head.SceneObject, "texts");
        var title = AddLines(texts.SceneObject, "title", "TitleSize", "TextColor", 16);
        title.Font = InterfaceFonts.Bold;
        var date = AddLines(texts.SceneObject, "date", "CaptionSize", "SecondaryTextColor", 0);
        // AddLines sets only the space above, so the 12 points below the date are added here; the
        // side margin of 20 is kept.
        date.BorderMin = date.BorderMin with { Y = 12 };
        var buttons = new SceneObject("buttons", head.SceneObject);
        var (first, second) = (AddButton(buttons, "first"), AddButton(buttons, "second"));
        var pair = buttons.Add<TwoButtonsContainer>(it =>
        {
            (it.Anchor, it.DesignSize, it.BorderMin, it.BorderMax) = ([CENTER, MAX_SIDE], new(0, 40), new(12, 0), new(12, 0));
            (it.FirstButton, it.FirstText, it.SecondButton, it.SecondText) = (first.Button, first.Text, second.Button, second.Text);
        });
        // The picture has a row around it because NewsFeedDetailInfo is given both, the row as
        // PictureControl and the picture itself as MediaPicture.
        var place = AddRow(list, "picture");
        var picture = place.SceneObject.AddMediaPicture("view", static (view, _) => view.Anchor = [CENTER, MAX_SIDE]).WaitForScreens();
        var info = list.Add<NewsFeedDetailInfo>(it =>
        {
            it.Anchor = [BOTH_SIDE, BOTH_SIDE];
            it.ViewItemControl = head;
            it.TextControl = texts;
            it.Title = title;
            it.Date = date;
            it.ButtonsContainer = pair;
            (it.PictureControl, it.Picture, it.MediaPicture) = (place, picture.SceneObject.Get<Scaler>()!, picture);
            (it.CopyrightItemTemplate, it.Icons) = (Load("Credits"), ArticleTemplates.IconTemplates(static icon =>
                (icon.Anchor, icon.BorderMin, icon.BorderMax, icon.ColorTag) = ([MIN_SIDE, CENTER], new(12, 0), new(8, 0), "IconColor")));
            it.IntroSizeTag = "newsfeedInfoBlockPreviewTextSize";
            it.Spacing = new(AroundList: 16, InList: 12, BetweenHeaderAndText: 8, BeforeH2: 24, BeforeH3: 16, AroundPictures: true);
        });
        return home.Add<NewsFeedDetailView>(it => (it.Anchor, it.BorderMax, it.InfoControl, it.Bar) = ([BOTH_SIDE, BOTH_SIDE], new(0, BarHeight), info, bar));
    }

    /// <summary>
    /// The bars differ only in their right end. The bar is given templates here and not objects, so
    /// whoever looks for its children calls ForceInit first.
    /// </summary>
    private static NavigationBar AddBar(SceneObject root, string name, string right) => new SceneObject(name, root).Add<NavigationBar>(bar =>
    {
        (bar.Anchor, bar.DesignSize, bar.LeftSpace, bar.RightSpace) = ([BOTH_SIDE, MAX_SIDE], new(0, BarHeight), 8, 8);
        (bar.LeftObject, bar.CenterObject, bar.RightObject) = (Load("BackButton"), Load("Title"), Load(right));
    });

    /// <summary>
    /// Both looks use the same icon and differ in colour alone. With 6 points free on either side,
    /// the button of 40 takes up 52 across.
    /// </summary>
    private static void AddIconButton(SceneObject root, string icon, AnchorRule side)
    {
        root.AddIcon("normal", icon);
        root.AddIcon("pressed", icon, "AccentColor");
        root.Add<Button>(button =>
        {
            button.Anchor = [side, CENTER];
            button.DesignSize = new(40);
            button.BorderMin = new(6, 0);
            button.BorderMax = new(6, 0);
            button.MouseControl = true;
        });
    }

    private static (Button Button, SpriteText Text) AddButton(SceneObject parent, string name)
    {
        var home = new SceneObject(name, parent);
        foreach (var (look, color) in new[] { ("normal", "ButtonColor"), ("pressed", "ButtonPressedColor") })
            home.AddShape(look, "round-8", color);
        var text = home.AddText("text", "", before: it => (it.BorderMin, it.BorderMax, it.MinCharacterSize) = (new(14, 0), new(14, 0), 13));
        // Sets the text off from the shapes in depth, so that they do not lie in one plane.
        text.SceneObject.LocalPosition = new(0, 0, -1);
        return (home.Add<Button>(button => (button.Anchor, button.DesignSize, button.MouseControl) = ([MIN_SIDE, BOTH_SIDE], new(0, 0), true)), text);
    }

    /// <summary>
    /// Stretches across its parent and hangs from the top; no height is set here.
    /// </summary>
    private static Control AddRow(SceneObject parent, string name) => new SceneObject(name, parent).Add<Control>(row => row.Anchor = [BOTH_SIDE, MAX_SIDE]);

    /// <summary>
    /// The text may run over as many lines as it needs, as it has no vertical limit. The last
    /// argument is the space above it: 16 for the title, 0 for the date.
    /// </summary>
    private static SpriteText AddLines(SceneObject parent, string name, string size, string color, float top) =>
        new SceneObject(name, parent).Add<SpriteText>(text =>
        {
            (text.Font, text.CharacterSizeTag, text.ColorTag) = (InterfaceFonts.Regular, size, color);
            (text.Anchor, text.Multiline, text.HasVerticalLimit) = ([BOTH_SIDE, MAX_SIDE], true, false);
            (text.BorderMin, text.BorderMax) = (new(Margin, 0), new(Margin, top));
        });

    /// <summary>
    /// Only for templates under Folder; ListRow and WaitWheel lie elsewhere and are loaded by their
    /// full paths.
    /// </summary>
    private static Template Load(string name) => Resources.Load<Template>(Folder + name)!;
}
