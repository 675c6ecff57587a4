namespace Ostrel;

/// <summary>The rows of one page. What goes out of view serves again, in any list.</summary>
public class SearchList : ListControl
{
    private static readonly List<SceneObject> cacheItems = [];

    static SearchList() => Engine.OnReset(cacheItems.Clear);

    // From the template.
    public Template? _itemTemplate { get; set; }
    public Template? _headerTemplate { get; set; }
    public Template? _groupTemplate { get; set; }
    public Template? _iconTemplate { get; set; }

    public SearchTab? Tab { get; set; }
    public ISearchProvider? searchProvider { get; set; }
    public int tabIndex { get; set; }
    public SearchView? searchView { get; set; }

    private bool IsBusy => searchView is { IsClosing: true } or { IsSwitchingTabs: true };

    public override int SectionCount() => Tab?.NumSections ?? 0;
    public override int ItemCount(int section) => Tab![section].NumItems;
    public override float GetHeaderSpace(int section) => searchProvider!.GetSectionSpace(Tab![section], Tab);
    public override float GetItemSpace(int section, int index) => searchProvider!.GetItemSpace(Tab![section][index], Tab);

    public override Control? CreateHeader(int section)
    {
        if (Tab == null || section >= Tab.NumSections || _headerTemplate?.Create(SceneObject) is not { } header)
            return null;
        header.Get<Control>()?.GetChildRecursively<SpriteText>("title")?.Text = Tab[section].Title;
        UIUtils.ChangeStyleRecursively(header, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
        return header.Get<Control>();
    }

    public override Control? CreateItem(int section, int index)
    {
        var row = TakeRow();
        if (row == null || FindItem(section, index) is not { } item || searchProvider is not { } provider)
            return row;
        var colours = provider.GetColorTags(item, Tab!);
        (row.Title, row.Comment) = (item.displayName ?? "", item.comment ?? "");
        row.OnButtonClick = _ => OnItemClick(section, index);
        if (row.Right is ListItemDetails details)
            (details.CurrentType, details.OnDetailClick) = (provider.GetItemDetailType(item, Tab!), _ => OnItemDetailButtonClick(section, index));
        provider.SetSearchInfo(row, item, colours.CommentColorTag ?? row.CommentColorTag, true);
        var icon = ShowIcon(row, item, provider);

        (row.TextColorTag, row.CommentColorTag, row.NormalColorTag) = (colours.TitleColorTag ?? row.TextColorTag,
            colours.CommentColorTag ?? row.CommentColorTag, colours.BackgroundColorTag ?? row.NormalColorTag);
        if (colours.IconColorTag != null)
            icon?.colorTag = colours.IconColorTag;
        UIUtils.ChangeStyleRecursively(row.SceneObject, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
        row.MouseControl = item.isAccessible;
        var isLast = IsLastItemInSection(section, index);
        row.UpdateBottomSeparator(!isLast || (section + 1 < SectionCount() && GetHeaderSpace(section + 1) == 0)
            ? SeparatorState.LeftBorder : SeparatorState.None);
        row.UpdateHeight(provider.GetItemSpace(null, null));
        return row;
    }

    public override bool WillItemDestroy(Control ctrl, int section, int index)
    {
        cacheItems.Add(ctrl.SceneObject);
        return false;
    }

    public override void OnItemClick(int section, int index)
    {
        if (IsBusy || searchProvider is not { } provider)
            return;
        if (provider.GetPlayClickOnItemAudio(tabIndex, section, index))
            PlayClick();
        var item = Tab![section][index];
        if (provider.ShouldOpenGroup(item))
            OnItemDetailButtonClick(section, index);
        else
            provider.SelectItem(item);
    }

    public virtual void OnItemDetailButtonClick(int section, int index)
    {
        if (IsBusy || searchProvider is not { } provider)
            return;
        if (provider.GetPlayClickOnGroupAudio(tabIndex, section, index))
            PlayClick();
        var item = Tab![section][index];
        if (item.Children is { } group)
            searchView?.OpenTab(group, moveLeft: true);
        else
            provider.DetailClick(item);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        if (!cacheItems.Exists(static row => !row.IsAlive()))
            return;
        cacheItems.Clear();
        Log.Info("Cache cleared!");
    }

    protected override void OnStart() => searchView ??= SceneObject.FindAny<SearchView>();

    protected override void OnUpdate()
    {
        base.OnUpdate();
        searchProvider?.SetSearchInfo(VisibleItems, Tab, false);
    }

    internal static void PlayClick() => ServiceInitializer.Instance<IAudio>()?.PlayClick();

    private ListItem? TakeRow()
    {
        if (cacheItems is [var kept, ..])
        {
            cacheItems.RemoveAt(0);
            return kept.Get<ListItem>();
        }
        var row = _itemTemplate?.Create(SceneObject).Get<ListItem>();
        if (row != null && _groupTemplate?.Create(row.SceneObject).Get<ListItemDetails>() is { } details)
        {
            row.Right = details;
            details.Anchor = [AnchorRule.MAX_SIDE, AnchorRule.CENTER];
        }
        return row;
    }

    /// <summary>Null, reported, for a row that the page doesn't have.</summary>
    private SearchItem? FindItem(int section, int index)
    {
        var hasSection = Tab != null && section >= 0 && section < Tab.NumSections;
        if (hasSection && index >= 0 && index < Tab![section].NumItems)
            return Tab[section][index];
        CrashReporterHelper.LogException(new ArgumentOutOfRangeException(hasSection ? nameof(index) : nameof(section),
            $"tab: {Tab?.Title}, loaded: {Tab?.HasLoaded}, section: {section}, index: {index}, numSections:{Tab?.NumSections}"
                + (hasSection ? $", numItems: {Tab![section].NumItems}" : "")));
        return null;
    }

    private Sprite? ShowIcon(ListItem row, SearchItem item, ISearchProvider provider)
    {
        if (provider.GetCustomIcon(item) is { } custom)
        {
            row.Left?.SceneObject.Destroy();
            row.Left = custom;
            return custom.GetChildRecursively<Sprite>("Icon");
        }
        var picture = item.itemImage;
        if (row.Left != null && (picture == null || row.Left.GetType() != typeof(Sprite)))
        {
            row.Left.SceneObject.Destroy();
            row.Left = null;
        }
        if (picture == null)
            return null;
        if (row.Left is not Sprite && _iconTemplate?.Create(row.SceneObject) is { } made)
            row.Left = made.Get<Sprite>() ?? made.Get<Control>()?.GetChildRecursively<Sprite>("Icon");
        if (row.Left is Sprite sprite)
        {
            (sprite.uv_left, sprite.uv_top, sprite.uv_width, sprite.uv_height) = (0, 0, picture.Width, picture.Height);
            sprite.SetTexture(picture);
        }
        return row.Left as Sprite;
    }
}
