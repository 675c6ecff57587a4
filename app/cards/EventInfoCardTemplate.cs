using Ostrel.Sky;
using static Ostrel.AnchorRule;

namespace Ostrel.NoctovaPro;

/// <summary>The card of an event.</summary>
internal static class EventInfoCardTemplate
{
    private const float Margin = CardParts.Margin;

    // 20 points for letters of 16.
    private const float LineSpacing = 1.03f;

    [Resource("Templates/Panels/EventInfoCard")]
    [Resource("Templates/Interface/Menu/EventInfoCard")]
    private static void Build(SceneObject root)
    {
        var clock = root.Add<Sky.TimeProvider>();
        var card = new CardFrame(root, "Templates/TimeMachine/EventCard");
        var star = ObjectInfoCardTemplate.AddStar(card.Header.SceneObject);
        var icon = AddIcon(card.Header);
        var topBlock = AddTopBlock(card.Layout);

        var lists = card.Layout.AddFilling<Control>("lists");
        var banner = AddBannerTab(lists.SceneObject);
        var figures = AddFiguresTab(lists.SceneObject, card.TimeMachine);
        root.Add<EventInfoCard>(its =>
        {
            (its.Anchor, its.TimeProvider) = ([BOTH_SIDE, BOTH_SIDE], clock);
            (its.Header, its.Icon, its.TabControl, its.FavoritesCheckBox) = (card.Header, icon, card.Tabs, star);
            (its.TabsSpace, its.TimeMachine, its.TimeMachineSpace) = (card.TabsRow, card.TimeMachine, card.TimeMachineRow);
            (its.BannerTab, its.FiguresTab, its.TopBlock) = (banner, figures, topBlock);
            its.OpenMapButton = banner.MediaPictures.Banner?.OpenMapButton;
            its.DinamicControl = card.Complete([topBlock], lists, its.CustomActivation);
        });
    }

    private static CompositeIcon AddIcon(InfoCardHeader header)
    {
        var (icon, place) = (Rows("CompositeIcon").Create(header.SceneObject).Get<CompositeIcon>()!, header.IconContainer!);
        (icon.Anchor, icon.DesignSize, icon.BorderMin) = ([MIN_SIDE, CENTER], place.DesignSize, place.BorderMin);
        return icon;
    }

    private static EventBannerTopBlock AddTopBlock(SceneObject parent)
    {
        var home = new SceneObject("top-block", parent);
        var tagsRoom = new SceneObject("tags", home).Add<Control>(room => room.Anchor = [BOTH_SIDE, MAX_SIDE]);
        var tags = Rows("TagList").Create(tagsRoom.SceneObject).Get<TagList>()!;
        (tags.BorderMin, tags.BorderMax, tags.MoreTagPrecence) = (new(12, 0), new(12, 0), MoreTagPrecence.Auto);
        var timesRoom = new SceneObject("times", home);
        var (first, second) = (AddLine(timesRoom, "first"), AddLine(timesRoom, "second"));
        var times = timesRoom.Add<AppearanceControl>(its => (its.Anchor, its.TimeText1, its.TimeText2) = ([BOTH_SIDE, MAX_SIDE], first, second));
        var promotion = Resources.Load<Template>("Templates/Cards/EclipsePromotion")!.Create(home).Get<PromoButtonControl>()!;
        return home.Add<EventBannerTopBlock>(block =>
        {
            (block.Anchor, block.BottomSpace) = ([BOTH_SIDE, MAX_SIDE], 4);
            (block.TagListItem, block.TagList, block.AppearanceTimeItem, block.AdButton) = (tagsRoom, tags, times, promotion);
        });
    }

    private static IndexedHrefText AddLine(SceneObject parent, string name)
    {
        var line = parent.AddFilling<IndexedHrefText>(name, text =>
        {
            (text.Font, text.ColorTag, text.CharacterSizeTag) = (InterfaceFonts.Regular, "TextColor", "TextSize");
            (text.Anchor, text.BorderMin, text.BorderMax) = ([BOTH_SIDE, MAX_SIDE], new(Margin, 8), new(Margin, 0));
            (text.Multiline, text.HasVerticalLimit, text.RichText, text.LineSpacing) = (true, false, true, LineSpacing);
        });
        line.SceneObject.Add<HrefAnalyzer>();
        return line;
    }

    private static EventBannerTab AddBannerTab(SceneObject lists)
    {
        var home = new SceneObject("about", lists);
        var pictures = home.AddPictures();
        var topBlock = AddTopBlock(home);
        var (texts, hints) = (home.AddTextBlocks("texts"), home.AddTextBlocks("hints"));
        var (container, link) = home.AddWideButton("encyclopaedia");
        return home.Add<EventBannerTab>(tab =>
        {
            (tab.Anchor, tab.MediaPictures, tab.TopBlock) = ([BOTH_SIDE, BOTH_SIDE], pictures, topBlock);
            (tab.DescriptionBlocksController, tab.HintBlocksController) = (texts, hints);
            (tab.WikiButtonContainer, tab.WikiButton) = (container, link);
        });
    }

    private static EventFiguresTab AddFiguresTab(SceneObject lists, TimeMachine machine)
    {
        var home = new SceneObject("figures", lists);
        var (titleRoom, title) = home.AddHeading("title");
        var tables = home.AddFigures();
        var graph = Rows("GraphContainer").Create(home).Get<GraphContainer>()!;
        (graph.BorderMin, graph.BorderMax, graph.TimeMachine) = (new(Margin, 0), new(Margin, 20), machine);
        return home.Add<EventFiguresTab>(tab =>
        {
            (tab.Anchor, tab.PositionTextContainer, tab.PositionText) = ([BOTH_SIDE, BOTH_SIDE], titleRoom, title);
            (tab.GraphContainer, tab.FiguresController) = (graph, tables);
        });
    }

    private static Template Rows(string name) => Resources.Load<Template>("Templates/Rows/" + name)!;
}
