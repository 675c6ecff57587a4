using static Ostrel.AnchorRule;

namespace Ostrel.NoctovaPro;

/// <summary>The search panel with its four layouts, and the rows below the results.</summary>
internal static class SearchTemplates
{
    private const string Rows = "Templates/Rows/";

    // Points.
    private const float Margin = 20, TitleHeight = 52, FieldHeight = 44, CancelSize = 40, CancelMargin = 8, TabHeight = 36, RowHeight = 54;

    /// <summary>More than any question or title. A whole book, pasted by mistake, would take gigabytes to be laid out.</summary>
    internal const int MostLetters = 200;

    // The words bring 8 more above their first row and below the last.
    private const float BarHeight = FieldHeight + 4;
    private const float TabsTop = TitleHeight + FieldHeight + 12, ResultsTop = TabsTop + TabHeight + 8;

    [Resource("Templates/Panels/" + nameof(SearchPanel))]
    [Resource("Templates/Interface/Search/SearchPanel")]
    private static void Panel(SceneObject root)
    {
        var time = root.Add<Sky.TimeProvider>();
        var control = AddTabControl(new SceneObject("search", root.AddColumnBelowTabs()));
        root.Add<SearchPanel>(panel => (panel.Anchor, panel.TimeProvider, panel.SearchTabMain) = ([BOTH_SIDE, BOTH_SIDE], time, control));
    }

    [Resource(Rows + "FindMore")]
    private static void FindMore(SceneObject root)
    {
        var home = new SceneObject("button", root);
        AddLooks(home, "search");
        var wheel = Resources.Load<Template>("Templates/Interface/WaitWheel")!.Create(home).Get<Control>()!;
        (wheel.Anchor, wheel.BorderMax) = ([MAX_SIDE, CENTER], new(Margin, 0));
        var button = home.Add<Button>(it => (it.Anchor, it.MouseControl) = ([BOTH_SIDE, BOTH_SIDE], true));
        root.Add<FindMoreRow>(row => (row.Anchor, row.DesignSize, row.Button, row.Wheel) = ([BOTH_SIDE, MAX_SIDE], new(0, RowHeight), button, wheel));
    }

    [Resource(Rows + "Tonight")]
    private static void Tonight(SceneObject root)
    {
        AddLooks(root, "telescope");
        root.Add<Button>(row => (row.Anchor, row.DesignSize, row.MouseControl) = ([BOTH_SIDE, MAX_SIDE], new(0, RowHeight), true));
    }

    [Resource(Rows + "NoMore")]
    private static void NoMore(SceneObject root)
    {
        root.AddText("title", "", "SecondaryTextColor", "CaptionSize",
            text => (text.BorderMin, text.BorderMax, text.HorizontalAlignment, text.Multiline) =
                (new(Margin, 0), new(Margin, 0), HorizontalAlignment.Center, true));
        root.Add<Control>(row => (row.Anchor, row.DesignSize) = ([BOTH_SIDE, MAX_SIDE], new(0, RowHeight)));
    }

    private static void AddLooks(SceneObject button, string icon)
    {
        button.AddFilling<Control>("normal");
        button.AddFilling<Sprite>("pressed", look =>
        {
            look.ShowPlain();
            look.ColorTag = "ButtonPressedColor";
        });
        button.AddText("title", "", "AccentColor", before: text => (text.BorderMin, text.BorderMax) = (new(60, 0), new(Margin, 0)));
        button.AddIcon("icon", icon, "AccentColor", before: it => (it.Anchor, it.BorderMin) = ([MIN_SIDE, CENTER], new(Margin, 0)));
    }

    private static SearchTabControl AddTabControl(SceneObject home)
    {
        var title = home.AddText("title", "", "TextColor", "TitleSize", text =>
        {
            text.Font = InterfaceFonts.Bold;
            text.Anchor = [BOTH_SIDE, MAX_SIDE];
            text.DesignSize = new(0, TitleHeight);
            text.BorderMin = new(Margin, 0);
            text.BorderMax = new(Margin, 0);
        });
        var bar = new SceneObject("bar", home)
            .Add<Control>(it => (it.Anchor, it.DesignSize, it.BorderMax) = ([BOTH_SIDE, MAX_SIDE], new(0, BarHeight), new(0, TitleHeight)));
        var (field, cancel) = AddField(bar.SceneObject);
        var words = Resources.Load<Template>(Rows + "TagList")!.Create(home).Get<TagList>()!;
        (words.BorderMin, words.BorderMax, words.MaxHeight) = (new(Margin - 8, 0), new(Margin - 8, TitleHeight + BarHeight), 170);
        var tabs = home.AddTabs("sorting", it => (it.BorderMin, it.BorderMax) = (new(Margin, 0), new(Margin, TabsTop)));
        var list = home.AddFilling<NxProSearchList>("list", it =>
        {
            (it.BorderMax, it.FloatingHeader, it.MaxInset) = (new(0, ResultsTop), false, InterfaceScript.ListInset);
            (it.ObjectCellTemplate, it.EventCellTemplate, it.NewsCellTemplate) = (Load("ObjectCell"), Load("EventCell"), Load("NewsCell"));
            (it.HeaderTemplate, it.TonightCellTemplate) = (Load("SectionHeader"), Load("Tonight"));
            (it.FindMoreCellTemplate, it.NoMoreCellTemplate) = (Load("FindMore"), Load("NoMore"));
        });
        var comment = AddComment(home);

        var animation = new SceneObject("layouts", home).Add<SearchTabAnimation>(it => it.Controls =
        [
            new(new SearchAnimationParamAlpha(title).Set(1, 0, 1, portrait: true).Set(1, 1, 1, portrait: false)),
            new(new SearchAnimationParamBorderMaxY(bar).Set(TitleHeight, 0, TitleHeight, portrait: true)
                .Set(TitleHeight, TitleHeight, TitleHeight, portrait: false)),
            new(new SearchAnimationParamBorderMaxX(field).Set(Margin, CancelMargin + CancelSize + 4, CancelMargin + CancelSize + 4)),
            new(new SearchAnimationParamAlpha(cancel).Set(0, 1, 1)),
            new(new SearchAnimationParamAlpha(words).Set(1, 1, 0),
                new SearchAnimationParamBorderMaxY(words).Set(TitleHeight + BarHeight, BarHeight, TitleHeight + BarHeight, portrait: true)
                    .Set(TitleHeight + BarHeight, TitleHeight + BarHeight, TitleHeight + BarHeight, portrait: false)),
            new(new SearchAnimationParamAlpha(tabs).Set(0, 0, 1)),
            new(new SearchAnimationParamBorderMaxY(list, (title, bar, words)).Set(ResultsTop, ResultsTop, ResultsTop),
            new SearchAnimationParamListMaxInset(list)
                .Set(InterfaceScript.ListInset, InterfaceScript.ListInset, InterfaceScript.ListInset),
                new SearchAnimationParamListScroll(list)),
        ]);
        return home.Add<SearchTabControl>(it =>
        {
            (it.Anchor, it.MouseControl) = ([BOTH_SIDE, BOTH_SIDE], true);
            it.Title = title;
            it.EditText = field;
            it.Cancel = cancel;
            it.TagList = words;
            it.SortingTab = tabs;
            (it.SearchList, it.CommentText, it.SearchTabAnimation) = (list, comment, animation);
        });

        static Template? Load(string row) => Resources.Load<Template>(Rows + row);
    }

    private static (EditText, Button) AddField(SceneObject bar)
    {
        const float TextLeft = 44;
        var made = Resources.Load<Template>("Templates/Interface/TextField")!.Create(bar);
        made.Find("ClearButton")?.Destroy();
        made.AddIcon("icon", "search", "SecondaryTextColor", before: icon => (icon.Anchor, icon.BorderMin) = ([MIN_SIDE, CENTER], new(12, 0)));
        foreach (var part in new[] { "PlaceHolder", "text" })
            if (made.Find(part)?.Get<Control>() is { } line)
                (line.BorderMin, line.BorderMax) = (new(TextLeft, 0), new(12, 0));
        var field = made.Get<EditText>()!;
        (field.Anchor, field.DesignSize, field.BorderMin, field.BorderMax) = ([BOTH_SIDE, MAX_SIDE], new(0, FieldHeight), new(Margin, 0), new(Margin, 0));
        field.MaxCharacters = MostLetters;

        var home = new SceneObject("cancel", bar);
        home.AddIconLooks("close");
        var cancel = home.Add<Button>(it =>
            (it.Anchor, it.DesignSize, it.BorderMax, it.MouseControl) =
                ([MAX_SIDE, MAX_SIDE], new(CancelSize), new(CancelMargin, (FieldHeight - CancelSize) / 2), true));
        return (field, cancel);
    }

    /// <summary>In place of everything, when there is neither a network nor anything kept.</summary>
    private static SpriteText AddComment(SceneObject home)
    {
        var room = home.AddFilling<Control>("comment", it => (it.Anchor, it.DesignSize) = ([CENTER, CENTER], new(240, 100))).SceneObject;
        room.AddIcon("icon", "offline", "SecondaryTextColor", before: icon => icon.Anchor = [CENTER, MAX_SIDE]);
        return room.AddText("text", "", "SecondaryTextColor", "CaptionSize", text =>
        {
            text.Multiline = true;
            text.HorizontalAlignment = HorizontalAlignment.Center;
            text.Anchor = [BOTH_SIDE, MAX_SIDE];
            text.DesignSize = new(0, 64);
            text.BorderMax = new(0, 36);
        });
    }
}
