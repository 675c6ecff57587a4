using Ostrel.Interface.Blocks;
using Ostrel.Interface.Media;
using static Ostrel.AnchorRule;

namespace Ostrel.NoctovaPro;

/// <summary>What the cards of objects and events have in common. All of it is an item of a tab's list, or makes items for one.</summary>
internal static class CardParts
{
    public const float Margin = 20;
    private const int MostTags = 24;
    private const float ButtonHeight = 40, HeadingHeight = 44, DotSize = 8, Target = 40;

    /// <summary>Shows the first of them and a way to the rest. Some constellations have a thousand, of which a dozen fit.</summary>
    public static void ShowFirst(this TagList tags, string[] titles) => tags.Init(titles.Length > MostTags ? titles[..MostTags] : titles);

    /// <summary>The strip of pictures at the top of a tab, and the extra picture among its texts.</summary>
    public static MediaPicturesController AddPictures(this SceneObject tab)
    {
        var (banner, extra) = (Make<BannerPicture>(tab, "Banner"), Make<MediaPictureContainer>(tab, "Picture"));
        (extra.BorderMin, extra.BorderMax, extra.TopSpace) = (new(Margin, 0), new(Margin, 0), Margin);
        return new SceneObject("pictures", tab).Add<MediaPicturesController>(pictures => (pictures.Banner, pictures.ExtraPicture) = (banner, extra));
    }

    /// <summary>The tables of facts.</summary>
    public static InfoFiguresDataController AddFigures(this SceneObject tab) =>
        new SceneObject("figures", tab).Add<InfoFiguresDataController>(figures => figures.ItemTemplate = Load("FigureTable"));

    public static TextBlocksController AddTextBlocks(this SceneObject tab, string name) => new SceneObject(name, tab).Add<TextBlocksController>(texts =>
    {
        texts.TitleTemplate = Resources.Load<Template>(BlockProvider.TemplatePrefix(BlockProvider.TemplateType.InfoCard) + "/HeaderBlock2");
        (texts.SpaceAboveTitle, texts.SpaceWithTitle, texts.SpaceWithoutTitle, texts.SpaceBetween) = (28, 8, Margin, 12);
    });

    /// <summary>A button as wide as its words, with room above and below.</summary>
    public static (Control Container, Button Button) AddWideButton(this SceneObject tab, string name)
    {
        var container = new SceneObject(name, tab).Add<Control>(room => (room.Anchor, room.DesignSize) = ([BOTH_SIDE, MAX_SIDE], new(0, ButtonHeight + 24)));
        var button = Resources.Load<Template>("Templates/Interface/QuietButton")!.Create(container.SceneObject).Get<Button>()!;
        (button.Anchor, button.DesignSize, button.BorderMin, button.BorderMax) =
            ([BOTH_SIDE, CENTER], new(0, ButtonHeight), new(Margin, 0), new(Margin, 0));
        return (container, button);
    }

    /// <summary>A line above other items.</summary>
    public static (Control Container, SpriteText Text) AddHeading(this SceneObject tab, string name)
    {
        var container = new SceneObject(name, tab).Add<Control>(room => (room.Anchor, room.DesignSize) = ([BOTH_SIDE, MAX_SIDE], new(0, HeadingHeight)));
        var text = container.SceneObject.AddText("text", "", before: it =>
        {
            it.Anchor = [BOTH_SIDE, MAX_SIDE];
            it.DesignSize = new(0, 20);
            it.BorderMin = new(Margin, 8);
            it.BorderMax = new(Margin, 16);
            it.Font = InterfaceFonts.Bold;
        });
        return (container, text);
    }

    [Resource("Templates/Cards/Banner")]
    private static void Banner(SceneObject root)
    {
        var places = new MediaPictureContainer[3];
        for (var i = 0; i < places.Length; i++)
        {
            places[i] = Make<MediaPictureContainer>(root, "Picture");
            (places[i].Anchor, places[i].SceneObject.Active) = ([MIN_SIDE, MAX_SIDE], i == 1);
        }

        var dots = new SceneObject("dots", root).Add<ProgressControl>(row =>
            (row.Anchor, row.PointTemplate, row.Offset) = ([CENTER, MAX_SIDE], Load("Dot"), (int)DotSize));
        var (toMap, openMap) = (AddCorner("to-map", "globe"), AddCorner("open-map", "zoom-in"));
        root.Add<BannerPicture>(banner =>
        {
            (banner.Anchor, banner.MouseControl) = ([BOTH_SIDE, MAX_SIDE], true);
            (banner.PreviousPicture, banner.CurrentPicture, banner.NextPicture) = (places[0], places[1], places[2]);
            (banner.Progress, banner.ProgressUpperOffset, banner.TopRightButton, banner.OpenMapButton) = (dots, 12, toMap, openMap);
        });

        Button AddCorner(string name, string icon)
        {
            var home = new SceneObject(name, root) { LocalPosition = new(0, 0, -2) };
            home.AddShape("surface", "round-8", "PanelColor");
            home.AddIconLooks(icon);
            home.Active = false;
            return home.Add<ButtonDisabled>(button =>
                (button.Anchor, button.DesignSize, button.BorderMax, button.MouseControl) = ([MAX_SIDE, MAX_SIDE], new(Target), new(12), true));
        }
    }

    [Resource("Templates/Cards/Picture")]
    private static void Picture(SceneObject root)
    {
        var picture = root.AddMediaPicture("picture").WaitForScreens();
        root.Add<MediaPictureContainer>(place => (place.Anchor, place.Picture) = ([BOTH_SIDE, MAX_SIDE], picture));
    }

    [Resource("Templates/Cards/Dot")]
    private static void Dot(SceneObject root)
    {
        var (lit, dark) = (AddDisc("active", "TextColor"), AddDisc("disabled", "DisabledColor"));
        root.Add<Point>(dot => (dot.Anchor, dot.DesignSize, dot.Active, dot.Disabled) = ([MIN_SIDE, CENTER], new(DotSize), lit, dark));

        Sprite AddDisc(string name, string color) => root.AddFilling<Sprite>(name, disc =>
        {
            disc.ShowIcon("disc-20");
            disc.ColorTag = color;
        });
    }

    [Resource("Templates/Cards/FigureTable")]
    private static void FigureTable(SceneObject root)
    {
        var title = root.AddText("title", "", before: text =>
        {
            text.Anchor = [BOTH_SIDE, MAX_SIDE];
            text.DesignSize = new(0, 20);
            text.BorderMin = new(Margin, 0);
            text.BorderMax = new(Margin, 20);
            text.Font = InterfaceFonts.Bold;
        });
        var table = Resources.Load<Template>("Templates/Rows/InfoFigureDataControl")!.Create(root).Get<InfoFigureDataControl>()!;
        (table.BorderMin, table.BorderMax) = (new(Margin, 0), new(Margin, 48));
        root.Add<InfoFigureDataListItem>(item =>
            (item.Anchor, item.Title, item.Figure, item.OffsetInsteadOfTitle) = ([BOTH_SIDE, MAX_SIDE], title, table, 20));
    }

    private static T Make<T>(SceneObject parent, string template) where T : Control => Load(template).Create(parent).Get<T>()!;
    private static Template Load(string name) => Resources.Load<Template>("Templates/Cards/" + name)!;
}
