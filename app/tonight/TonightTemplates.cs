using static Ostrel.AnchorRule;

namespace Ostrel.NoctovaPro;

/// <summary>Tonight's list with its head: date, sheet, conditions and sorting tabs.</summary>
internal static class TonightTemplates
{
    private const float Margin = 20, SummaryHeight = 24, HandleHeight = 24, Target = 40, EmptyWidth = 320;

    [Resource("Templates/Panels/VisibleTonightView")]
    private static void Panel(SceneObject root)
    {
        var (time, places) = (root.Add<Sky.TimeProvider>(), root.Add<LocationPickHelper>());
        var controller = root.Add<VisibleTonightController>(its => its.LocationPickHelper = places);
        var columns = new SceneObject("columns", root);
        var (head, headRoom) = AddColumn(columns, "head");
        var (body, bodyRoom) = AddColumn(columns, "body");

        // In a narrow window the head reaches down behind it.
        body.SceneObject.LocalPosition = new(0, 0, -1);
        var edge = new SceneObject("edge", columns) { LocalPosition = body.SceneObject.LocalPosition }.Add<Sprite>(line =>
        {
            line.ShowPlain();
            (line.Anchor, line.DesignSize, line.ColorTag, line.RoundPixel) = ([MIN_SIDE, BOTH_SIDE], new(1, 0), "SeparatorColor", true);
        });

        var sheet = AddSettingsControl(headRoom.SceneObject, out var title);
        var conditions = headRoom.SceneObject.AddConditions();
        var list = bodyRoom.SceneObject.AddSortedList<VisibleTonightList>(its => its.BorderMax = default);
        list.SortingTab!.SceneObject.SetParent(headRoom.SceneObject);
        var disk = AddDisk(bodyRoom.SceneObject);
        var why = new SceneObject("why", bodyRoom.SceneObject).Add<Control>(its => its.DesignSize = new(EmptyWidth, 140));
        why.SceneObject.AddIcon("icon", "telescope", "SecondaryTextColor", before: icon => icon.Anchor = [CENTER, MAX_SIDE]);
        var reason = why.SceneObject.AddText("text", "", "SecondaryTextColor", before: text =>
        {
            text.Anchor = [BOTH_SIDE, MAX_SIDE];
            text.DesignSize = new(0, 100);
            text.BorderMax = new(0, 36);
            text.Multiline = true;
            text.HorizontalAlignment = HorizontalAlignment.Center;
        });
        list.SceneObject.Active = why.SceneObject.Active = false;
        columns.Add<TonightColumns>(its =>
        {
            // It keeps touches from the sky: in a narrow window the head reaches under the list, and would take them from its rows.
            (its.Anchor, its.MouseControl) = ([BOTH_SIDE, BOTH_SIDE], true);
            its.Head = head;
            its.Body = body;
            its.HeadRoom = headRoom;
            its.BodyRoom = bodyRoom;
            its.Edge = edge;
            its.BodySurface = body.SceneObject.Find("background")!.Get<Control>()!;
            (its.Sheet, its.Conditions, its.Tabs, its.List) = (sheet, conditions, list.SortingTab!, list);
        });
        root.Add<VisibleTonightView>(panel =>
        {
            (panel.Anchor, panel.TimeProvider, panel.Title) = ([BOTH_SIDE, BOTH_SIDE], time, title);
            (panel.VisibleTonightController, panel.SettingsControl) = (controller, sheet);
            (panel.VisibleTonightList, panel.TickDisk, panel.Stargazing) = (list, disk, conditions);
            (panel.EmptyBlock, panel.EmptyText) = (why, reason);
        });
    }

    private static (Control Column, Control Room) AddColumn(SceneObject parent, string name)
    {
        var column = parent.AddFilling<Control>(name);
        column.SceneObject.AddFilling<Sprite>("background", background =>
        {
            background.ShowPlain();
            background.ColorTag = "PanelColor";
        });
        return (column, column.SceneObject.AddFilling<Control>("room"));
    }

    private static TickDiskControl AddDisk(SceneObject room)
    {
        var home = new SceneObject("disk", room);
        var icon = home.AddIcon("icon", "wait", "AccentColor");
        return home.Add<TickDiskControl>(its => (its.DesignSize, its.DiskIcon, its.TicksPerSecond) = (new(24), icon, 4));
    }

    private static SettingsControl AddSettingsControl(SceneObject room, out SpriteText title)
    {
        var home = new SceneObject("settings", room);
        var name = title = home.AddText("title", "", sizeTag: "TitleSize", before: text =>
        {
            text.Font = InterfaceFonts.Bold;
            text.Anchor = [BOTH_SIDE, MAX_SIDE];
            text.DesignSize = new(0, PanelParts.TitleRow);
            text.BorderMin = new(Margin, 0);
            text.BorderMax = default;
            text.MinCharacterSize = 12;
        });
        var date = Resources.Load<Template>("Templates/Tonight/DateBar")!.Create(home).Get<DateBar>()!;
        (date.Anchor, date.BorderMax) = ([MAX_SIDE, MAX_SIDE], new(Target + 12, (PanelParts.TitleRow - Target) / 2));

        // Under the line and the sheet, which take their own touches.
        var handle = new SceneObject("handle", home);
        handle.AddFilling<Control>("normal");
        handle.AddFilling<Control>("pressed");
        var close = handle.AddIcon("close", "chevron-up", "SecondaryTextColor", 20);
        var handleButton = handle.Add<ButtonMove>(its => (its.Anchor, its.DesignSize, its.MouseControl) = ([BOTH_SIDE, MIN_SIDE], new(0, HandleHeight), true));

        var clip = new SceneObject("clip", home);
        var summary = new SceneObject("summary", clip);
        var line = summary.AddText("text", "", "SecondaryTextColor", "CaptionSize",
            text => (text.BorderMin, text.BorderMax) = (new(Margin, 0), new(Margin, 0)));
        var bar = summary.Add<DateBarParams>(its => (its.Anchor, its.DesignSize, its.Summary) = ([BOTH_SIDE, MAX_SIDE], new(0, SummaryHeight), line));
        var sheet = TonightSheet.Add(clip);
        var clipping = clip.Add<ClippingPanel>(its => (its.Anchor, its.DesignSize, its.BorderMax, its.LayerName) =
            ([BOTH_SIDE, MAX_SIDE], new(0, SummaryHeight), new(0, PanelParts.TitleRow), "TonightSheet"));
        return home.Add<SettingsControl>(its =>
        {
            (its.Anchor, its.DesignSize) = ([BOTH_SIDE, MAX_SIDE], new(0, PanelParts.TitleRow + SummaryHeight));
            its.Title = name;
            its.DateBar = date;
            its.DateBarParams = bar;
            its.Settings = sheet;
            its.AnimationClipping = clipping;
            (its.ChangeViewButton, its.CloseIcon) = (handleButton, close);
        });
    }
}
