/*
 * Builds in code the scene objects of two cards: Build makes the object card with its three tabs,
 * BuildSpace the full view of a body in space. Both add a clock to the root, make the parts from
 * the inside out, and add the card component last, when the parts it is given exist. The Add
 * methods each make one part under the scene object they receive and return the control that the
 * caller wires up. AddMachine, AddStar and the other small helpers only place and dress things;
 * what is shown when is decided later by the cards and their tabs.
 */
using static Ostrel.AnchorRule;

namespace Ostrel.NoctovaPro;

/// <summary>The card of an object, and the view of it in space.</summary>
internal static class ObjectInfoCardTemplate
{
    /// <summary>
    /// FootHeight has to hold the buttons of AddFoot, which are 40 high and start 8 above the lower
    /// edge: 8 + 40 = 48, so 12 remain above them.
    /// </summary>
    private const float Margin = CardParts.Margin, Star = 40, SecondRow = 36, FootHeight = 60, MessageHeight = 68;

    /// <summary>
    /// Both template names lead to this one builder, so a change here reaches both.
    /// </summary>
    [Resource("Templates/Panels/ObjectInfoCard")]
    [Resource("Templates/Interface/Menu/ObjectInfoCard")]
    private static void Build(SceneObject root)
    {
        // The card's own clock, handed over below as its TimeProvider; the state is bound to it in
        // ObjectInfoCard.Init.
        var clock = root.Add<Sky.TimeProvider>();
        var card = new CardFrame(root, "Templates/TimeMachine/Card");
        var star = AddStar(card.Header.SceneObject);
        var picture = AddPicture(card.Header);

        // Stands in the card's layout next to the lists, for two columns. The banner tab gets a
        // second list for one column, and ObjectInfoCard.UpdateTagList chooses between them.
        var tags = Rows("TagList").Create(card.Layout).Get<TagList>()!;
        (tags.BorderMin, tags.BorderMax, tags.MoreTagPrecence) = (new(12, 0), new(12, 0), MoreTagPrecence.Auto);
        // The row and the strip in it are both kept: the card shows and hides the row, and reads
        // and sets the selection on the strip.
        var figureTabsRow = card.AddRow("figure-tabs", SecondRow);
        var figureTabs = figureTabsRow.SceneObject.AddWordTabs("tabs", tabs => (tabs.BorderMin, tabs.BorderMax) = (new(Margin, 0), new(Margin, 0)));

        // The three tabs share this room and lie over one another, so ObjectInfoCard.SelectTab
        // must leave just one of them active.
        var lists = card.Layout.AddFilling<Control>("lists");
        var banner = AddBannerTab(lists.SceneObject);
        // Figures and events get the same time machine as the card, so all three work with one
        // moment. The banner needs none.
        var figures = AddFiguresTab(lists.SceneObject, card.TimeMachine);
        var events = AddEventsTab(lists.SceneObject, card.TimeMachine);
        root.Add<ObjectInfoCard>(its =>
        {
            (its.Anchor, its.MouseControl, its.TimeProvider) = ([BOTH_SIDE, BOTH_SIDE], true, clock);
            (its.Header, its.Picture, its.TabControl, its.FavoritesCheckBox) = (card.Header, picture, card.Tabs, star);
            (its.TimeMachine, its.TimeMachineSpace) = (card.TimeMachine, card.TimeMachineRow);
            (its.BannerTab, its.FiguresTab, its.EventsTab) = (banner, figures, events);
            (its.TagList, its.FigureTabs, its.FigureTabsContainer) = (tags, figureTabs, figureTabsRow);
            // The tags and the figure tabs are passed apart from the lists, and CustomActivation
            // is what runs when a control has changed its column. A control added here that has to
            // be refreshed after a move needs a branch there too.
            its.DinamicControl = card.Complete([tags, figureTabsRow], lists, its.CustomActivation);
        });
    }

    [Resource("Templates/Panels/SpaceInfoCard")]
    private static void BuildSpace(SceneObject root)
    {
        var clock = root.Add<Sky.TimeProvider>();
        root.AddFilling<Sprite>("background", background =>
        {
            background.ShowPlain();
            background.ColorTag = "BackgroundColor";
        });
        var space = Resources.Load<Template>("Templates/Space/View")!.Create(root).Get<SpaceViewControl>()!;
        // The room is 112 high and stretches from side to side, so its design width is 0. Its
        // depth of -20 brings it before the space view, which fills the card behind it.
        var row = new SceneObject("machine", root) { LocalPosition = new(0, 0, -20) }.Add<CardRow>(its =>
            (its.Anchor, its.DesignSize, its.BorderMax) = ([BOTH_SIDE, MAX_SIDE], new(0, 112), new(0, PanelParts.ContentTop)));
        var machine = AddMachine(row.SceneObject, "Templates/TimeMachine/Card");

        // The Milky Way shines through the time machine's own surface.
        machine.SceneObject.Parent!.AddShape("surface", "round-16", "PanelColor").SceneObject.LocalPosition = new(0, 0, 8);
        root.Add<SpaceInfoCard>(card =>
        {
            card.Anchor = [BOTH_SIDE, BOTH_SIDE];
            card.MouseControl = true;
            card.Space = space;
            card.TimeProvider = clock;
            card.TimeMachine = machine;
        });
    }

    /// <summary>It always shows its full view, at the upper edge of its room.</summary>
    internal static TimeMachine AddMachine(SceneObject room, string template)
    {
        // This inner room carries the side margins. BuildSpace also relies on it, as it reaches it
        // through the machine's Parent.
        var inner = room.AddFilling<Control>("room", its => (its.BorderMin, its.BorderMax) = (new(Margin, 0), new(Margin, 0)));
        var machine = Resources.Load<Template>(template)!.Create(inner.SceneObject).Get<TimeMachine>()!;
        machine.Anchor = [CENTER, MAX_SIDE];
        return machine;
    }

    internal static CheckBox AddStar(SceneObject header)
    {
        var home = new SceneObject("star", header);
        // The CheckBox is handed neither look, so they are told apart only by their child names
        // "off" and "on"; keep these.
        foreach (var (look, icon, color) in new[] { ("off", "star", "IconColor"), ("on", "star-on", "AccentColor") })
            home.AddFilling<Control>(look).SceneObject.AddIcon("icon", icon, color);
        // The border on the right is 12 + 40 = 52, which leaves a place as wide as a star free
        // beside it, with 12 to the edge.
        return home.Add<CheckBox>(box => (box.Anchor, box.DesignSize, box.BorderMax) = ([MAX_SIDE, MAX_SIDE], new(Star), new(12 + Star, 12)));
    }

    private static ObjectPicture AddPicture(InfoCardHeader header)
    {
        var home = new SceneObject("picture", header.SceneObject);
        // The picture copies the size and the left border of the icon's container and so lies
        // exactly over its place. The container itself goes along as the substitute.
        var place = header.IconContainer!;
        var sprite = home.Add<Sprite>(its =>
        {
            its.Anchor = [MIN_SIDE, CENTER];
            its.DesignSize = place.DesignSize;
            its.BorderMin = place.BorderMin;
            its.ColorTag = "PictureColor";
            its.RoundPixel = true;
        });
        return home.Add<ObjectPicture>(picture => (picture.Sprite, picture.Substitute) = (sprite, place));
    }

    private static ObjectBannerTab AddBannerTab(SceneObject lists)
    {
        var home = new SceneObject("about", lists);
        var pictures = home.AddPictures();
        var (texts, hints) = (home.AddTextBlocks("texts"), home.AddTextBlocks("hints"));
        var (container, link) = home.AddWideButton("encyclopaedia");
        var tagsRoom = new SceneObject("tags", home).Add<Control>(room => room.Anchor = [BOTH_SIDE, MAX_SIDE]);
        // The borders belong to the list while the room around it has none. The tab gets both, and
        // the same goes for the table below.
        var tags = Rows("TagList").Create(tagsRoom.SceneObject).Get<TagList>()!;
        (tags.BorderMin, tags.BorderMax, tags.MoreTagPrecence) = (new(12, 0), new(12, 4), MoreTagPrecence.Auto);
        // Hidden at first; ObjectInfoCard.UpdateTagList sets HasTagList when the card has one
        // column.
        tags.SceneObject.Active = false;
        var tableRoom = new SceneObject("table", home).Add<Control>(room => room.Anchor = [BOTH_SIDE, MAX_SIDE]);
        var table = Rows("InfoFigureDataControl").Create(tableRoom.SceneObject).Get<InfoFigureDataControl>()!;
        (table.BorderMin, table.BorderMax) = (new(Margin, 0), new(Margin, 20));
        return home.Add<ObjectBannerTab>(tab =>
        {
            tab.Anchor = [BOTH_SIDE, BOTH_SIDE];
            (tab.MediaPictures, tab.DescriptionBlocksController, tab.HintBlocksController) = (pictures, texts, hints);
            (tab.WikiButtonContainer, tab.WikiButton) = (container, link);
            (tab.TagListContainer, tab.TagList, tab.InfoFigureItem, tab.InfoFigure) = (tagsRoom, tags, tableRoom, table);
        });
    }

    private static ObjectFiguresTab AddFiguresTab(SceneObject lists, TimeMachine machine)
    {
        var home = new SceneObject("figures", lists);
        var (titleRoom, title) = home.AddHeading("title");
        (title.Multiline, title.MinCharacterSize) = (true, 12);
        var tabsRoom = new SceneObject("tabs", home).Add<Control>(room => room.Anchor = [BOTH_SIDE, MAX_SIDE]);
        // The strip for one column. Build makes its twin for two, and
        // ObjectInfoCard.UpdateFigureTabs sees to it that they don't show together.
        var tabs = tabsRoom.SceneObject.AddWordTabs("tabs", its => (its.BorderMin, its.BorderMax) = (new(Margin, 4), new(Margin, 0)));
        var tables = home.AddFigures();

        var content = new SceneObject("content", home);
        // Tied to the card's time machine, unlike the space view below, which is given no machine
        // here.
        var graph = Rows("GraphContainer").Create(content).Get<GraphContainer>()!;
        (graph.BorderMin, graph.BorderMax, graph.TimeMachine) = (new(Margin, 0), new(Margin, 20), machine);
        var space = Resources.Load<Template>("Templates/Space/View")!.Create(content).Get<SpaceViewControl>()!;
        (space.BorderMin, space.BorderMax, space.IsInList) = (new(Margin, 0), new(Margin, 20), true);
        // The depth of -10 keeps the button before the space view that it lies on.
        var open = new SceneObject("open", content) { LocalPosition = new(0, 0, -10) };
        open.AddShape("surface", "round-8", "PanelColor");
        open.AddIconLooks("zoom-in");
        // The button sits 12 inside the upper right corner of the space view: Margin + 12 against
        // Margin at the side, 32 against 20 above. Change these borders together with those of the
        // view.
        var button = open.Add<ButtonDisabled>(its =>
            (its.Anchor, its.DesignSize, its.BorderMax, its.MouseControl) = ([MAX_SIDE, MAX_SIDE], new(40), new(Margin + 12, 32), true));
        // The space view and its button belong together, so both start hidden and leave the place
        // to the graph.
        space.SceneObject.Active = open.Active = false;
        var shown = content.Add<FigureTabContentContainer>(its =>
            (its.Anchor, its.GraphContainer, its.Space, its.OpenSpaceButton) = ([BOTH_SIDE, MAX_SIDE], graph, space, button));
        return home.Add<ObjectFiguresTab>(tab =>
        {
            (tab.Anchor, tab.TabBorderMax) = ([BOTH_SIDE, BOTH_SIDE], new(4, 8));
            (tab.TitleContainer, tab.Title, tab.TabContainer, tab.Tab) = (titleRoom, title, tabsRoom, tabs);
            (tab.FigureTabContentContainer, tab.FiguresController) = (shown, tables);
        });
    }

    private static ObjectEventsTab AddEventsTab(SceneObject lists, TimeMachine machine)
    {
        var home = new SceneObject("events", lists);
        var (passesTitleRoom, passesTitle) = home.AddHeading("passes-title");
        var (eventsTitleRoom, eventsTitle) = home.AddHeading("events-title");

        var passesRoom = new SceneObject("passes", home);
        var passesList = Rows("PassesList").Create(passesRoom).Get<PassesList>()!;
        (passesList.Anchor, passesList.BorderMin, passesList.BorderMax) = ([BOTH_SIDE, MAX_SIDE], new(Margin, 0), new(Margin, 0));
        (passesList.MessageText!.BorderMin, passesList.MessageText.BorderMax, passesList.MessageText.DesignSize) = (default, default, new(0, MessageHeight));
        var (allPasses, bell) = AddFoot(passesRoom);
        var passes = passesRoom.Add<PassesListContainer>(its =>
        {
            (its.Anchor, its.PassesList, its.ViewAllPassesButton, its.PassesReminderButton) = ([BOTH_SIDE, MAX_SIDE], passesList, allPasses, bell);
            (its.MessageHeight, its.ButtonHeight) = (MessageHeight, FootHeight);
        });

        var eventsRoom = new SceneObject("events", home);
        var eventList = Rows("InfoEventList").Create(eventsRoom).Get<InfoEventList>()!;
        eventList.Anchor = [BOTH_SIDE, MAX_SIDE];
        var message = eventsRoom.AddText("message", "", "SecondaryTextColor", before: text =>
        {
            text.Anchor = [BOTH_SIDE, MAX_SIDE];
            text.DesignSize = new(0, MessageHeight);
            text.BorderMin = new(Margin, 0);
            text.BorderMax = new(Margin, 0);
            text.Multiline = true;
        });
        var (allEvents, noBell) = AddFoot(eventsRoom);
        // AddFoot brings a bell with it, but the container of events takes only the button to the
        // whole list, so the bell is switched off here.
        noBell.SceneObject.Active = false;
        var events = eventsRoom.Add<InfoEventListContainer>(its =>
        {
            (its.Anchor, its.EventList, its.EventMessageText, its.ViewAllEventsButton) = ([BOTH_SIDE, MAX_SIDE], eventList, message, allEvents);
            its.ButtonHeight = FootHeight;
        });
        return home.Add<ObjectEventsTab>(tab =>
        {
            (tab.Anchor, tab.TimeMachine) = ([BOTH_SIDE, BOTH_SIDE], machine);
            (tab.PassesTitleContainer, tab.PassesTitle, tab.Passes) = (passesTitleRoom, passesTitle, passes);
            (tab.EventsTitleContainer, tab.EventsTitle, tab.Events) = (eventsTitleRoom, eventsTitle, events);
        });
    }

    /// <summary>The way to the whole list, and a bell.</summary>
    private static (Button All, Button Bell) AddFoot(SceneObject room)
    {
        var all = Resources.Load<Template>("Templates/Interface/QuietButton")!.Create(room).Get<Button>()!;
        (all.Anchor, all.DesignSize, all.BorderMin) = ([MIN_SIDE, MIN_SIDE], new(160, 40), new(Margin, 8));
        var home = new SceneObject("bell", room);
        home.AddIconLooks("bell");
        // The bell starts at Margin + 168, which is the width of the button beside it, 160, and a
        // gap of 8. A wider button needs the bell moved as well.
        var bell = home.Add<ButtonDisabled>(its =>
            (its.Anchor, its.DesignSize, its.BorderMin, its.MouseControl) = ([MIN_SIDE, MIN_SIDE], new(40), new(Margin + 168, 8), true));
        return (all, bell);
    }

    /// <summary>
    /// The exclamation mark only quiets the compiler: a wrong name is not reported here, and the
    /// null goes on to the Create that follows.
    /// </summary>
    private static Template Rows(string name) => Resources.Load<Template>("Templates/Rows/" + name)!;
}
