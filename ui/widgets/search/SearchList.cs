/*
 * Builds the headers and rows of a search page and passes clicks on. CreateItem gets a row from
 * TakeRow and its item from FindItem, then fills the row with what SearchProvider says, while
 * ShowIcon sets the picture. Rows that go out of view pass through WillItemDestroy into a static
 * cache, from which TakeRow serves first, so a row may still carry the state of another item. A
 * click chooses the item through the provider or opens its child page in SearchView.
 */
namespace Ostrel;

/// <summary>The rows of one page. What goes out of view serves again, in any list.</summary>
public class SearchList : ListControl
{
    /// <summary>
    /// WillItemDestroy adds at the end and TakeRow takes from the front. Being static, it can
    /// outlast the list that filled it, which is why OnCreate looks for dead rows.
    /// </summary>
    private static readonly List<SceneObject> _cacheItems = [];

    static SearchList() => Engine.OnReset(_cacheItems.Clear);

    // From the template.
    public Template? ItemTemplate { get; set; }
    public Template? HeaderTemplate { get; set; }
    public Template? GroupTemplate { get; set; }
    public Template? IconTemplate { get; set; }

    public SearchTab? Tab { get; set; }
    public ISearchProvider? SearchProvider { get; set; }
    public int TabIndex { get; set; }
    public SearchView? SearchView { get; set; }

    private bool IsBusy => SearchView is { IsClosing: true } or { IsSwitchingTabs: true };

    /// <summary>
    /// Zero without a page, so whoever goes by this count doesn't reach the members below that take
    /// Tab for granted.
    /// </summary>
    public override int SectionCount() => Tab?.NumSections ?? 0;
    public override int ItemCount(int section) => Tab![section].NumItems;
    public override float GetHeaderSpace(int section) => SearchProvider!.GetSectionSpace(Tab![section], Tab);
    public override float GetItemSpace(int section, int index) => SearchProvider!.GetItemSpace(Tab![section][index], Tab);

    public override Control? CreateHeader(int section)
    {
        if (Tab == null || section >= Tab.NumSections || HeaderTemplate?.Create(SceneObject) is not { } header)
            return null;
        header.Get<Control>()?.GetChildRecursively<SpriteText>("title")?.Text = Tab[section].Title;
        UIUtils.ChangeStyleRecursively(header, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
        return header.Get<Control>();
    }

    public override Control? CreateItem(int section, int index)
    {
        var row = TakeRow();
        if (row == null || FindItem(section, index) is not { } item || SearchProvider is not { } provider)
            return row;
        var colours = provider.GetColorTags(item, Tab!);
        (row.Title, row.Comment) = (item.DisplayName ?? "", item.Comment ?? "");
        // Assigned, not added, so a reused row loses the handler of its former place. It holds the
        // place, not the item, which is looked up in Tab at the click.
        row.OnButtonClick = _ => OnItemClick(section, index);
        if (row.Right is ListItemDetails details)
            (details.CurrentType, details.OnDetailClick) = (provider.GetItemDetailType(item, Tab!), _ => OnItemDetailButtonClick(section, index));
        // The row gets its new tags only further down, so the comment colour it is about to have
        // is worked out here already.
        provider.SetSearchInfo(row, item, colours.CommentColorTag ?? row.CommentColorTag, true);
        var icon = ShowIcon(row, item, provider);

        (row.TextColorTag, row.CommentColorTag, row.NormalColorTag) = (colours.TitleColorTag ?? row.TextColorTag,
            colours.CommentColorTag ?? row.CommentColorTag, colours.BackgroundColorTag ?? row.NormalColorTag);
        if (colours.IconColorTag != null)
            icon?.ColorTag = colours.IconColorTag;
        UIUtils.ChangeStyleRecursively(row.SceneObject, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
        row.MouseControl = item.IsAccessible;
        var isLast = IsLastItemInSection(section, index);
        // The last row of a section keeps its line if the next section has no header space, as the
        // rows then run on. With sections of 3 and 2 rows and no space between them, index 2 of
        // the first has a line and index 1 of the second has none.
        row.UpdateBottomSeparator(!isLast || (section + 1 < SectionCount() && GetHeaderSpace(section + 1) == 0)
            ? SeparatorState.LeftBorder : SeparatorState.None);
        row.UpdateHeight(provider.GetItemSpace(null, null));
        return row;
    }

    public override bool WillItemDestroy(Control ctrl, int section, int index)
    {
        _cacheItems.Add(ctrl.SceneObject);
        return false;
    }

    public override void OnItemClick(int section, int index)
    {
        if (IsBusy || SearchProvider is not { } provider)
            return;
        if (provider.GetPlayClickOnItemAudio(TabIndex, section, index))
            PlayClick();
        var item = Tab![section][index];
        if (provider.ShouldOpenGroup(item))
            OnItemDetailButtonClick(section, index);
        else
            provider.SelectItem(item);
    }

    public virtual void OnItemDetailButtonClick(int section, int index)
    {
        if (IsBusy || SearchProvider is not { } provider)
            return;
        if (provider.GetPlayClickOnGroupAudio(TabIndex, section, index))
            PlayClick();
        var item = Tab![section][index];
        if (item.Children is { } group)
            SearchView?.OpenTab(group, moveLeft: true);
        else
            provider.DetailClick(item);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        // One dead row is enough to give up the whole cache, since TakeRow hands out the first
        // without a test.
        if (!_cacheItems.Exists(static row => !row.IsAlive()))
            return;
        _cacheItems.Clear();
        Log.Info("Cache cleared!");
    }

    protected override void OnStart() => SearchView ??= SceneObject.FindAny<SearchView>();

    protected override void OnUpdate()
    {
        base.OnUpdate();
        SearchProvider?.SetSearchInfo(VisibleItems, Tab, false);
    }

    internal static void PlayClick() => ServiceInitializer.Instance<IAudio>()?.PlayClick();

    private ListItem? TakeRow()
    {
        if (_cacheItems is [var kept, ..])
        {
            _cacheItems.RemoveAt(0);
            return kept.Get<ListItem>();
        }
        var row = ItemTemplate?.Create(SceneObject).Get<ListItem>();
        // Made once, with a new row: it stays on the row through the cache, and CreateItem only
        // renews its type and handler.
        if (row != null && GroupTemplate?.Create(row.SceneObject).Get<ListItemDetails>() is { } details)
        {
            row.Right = details;
            details.Anchor = [AnchorRule.MAX_SIDE, AnchorRule.CENTER];
        }
        return row;
    }

    /// <summary>Null, reported, for a row that the page doesn't have.</summary>
    private SearchItem? FindItem(int section, int index)
    {
        // Decides which argument is blamed and whether the section may be read. With 2 sections,
        // section 2 is reported as "section"; section 1 with index 5 of 5 rows is reported as
        // "index", with numItems 5.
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
        var picture = item.ItemImage;
        // A reused row may bring the icon of its former item. It stays only if it is exactly a
        // Sprite, not a subclass, and the new item has a picture to put into it.
        if (row.Left != null && (picture == null || row.Left.GetType() != typeof(Sprite)))
        {
            row.Left.SceneObject.Destroy();
            row.Left = null;
        }
        if (picture == null)
            return null;
        if (row.Left is not Sprite && IconTemplate?.Create(row.SceneObject) is { } made)
            row.Left = made.Get<Sprite>() ?? made.Get<Control>()?.GetChildRecursively<Sprite>("Icon");
        // The area is set each time because a kept sprite may still have the size of its former
        // picture: one of 64 by 32 gives 0, 0, 64, 32.
        if (row.Left is Sprite sprite)
        {
            (sprite.UvLeft, sprite.UvTop, sprite.UvWidth, sprite.UvHeight) = (0, 0, picture.Width, picture.Height);
            sprite.SetTexture(picture);
        }
        return row.Left as Sprite;
    }
}
