/*
 * Lists the provider's articles in the provider's order and reports a clicked one through
 * OnSelectItem. Changed news or a turned screen rebuild the rows, whereas a change in the number
 * of new items only switches the dots of the visible ones. Each row's object is named after its
 * article's id, and that name is how a dot is matched with its article later.
 */
using Ostrel.Interface.Media;
using Ostrel.Service.Media;
using Ostrel.Service.NewsFeed;

namespace Ostrel.Interface.NewsFeed;

/// <summary>Articles as plain rows, each with a dot until it is read.</summary>
public sealed class NewsFeedList : ListControl
{
    private readonly INewsFeedProvider? _newsFeedProvider = ServiceInitializer.Instance<INewsFeedProvider>();

    // From the template.
    public float ItemHeight { get; set; } = 64;
    public Template ItemTemplate { get; set; } = null!;
    public Template PictureTemplate { get; set; } = null!;
    public Template DotTemplate { get; set; } = null!;

    public Action<NewsFeedItem>? OnSelectItem { get; set; }

    public void UpdateItems() => ResetContent();
    public void FreeResources() => ResetContent();

    /// <summary>
    /// Without a provider or its list there are 0 rows, which is why CreateItem can do without null
    /// checks.
    /// </summary>
    public override int ItemCount(int section) => _newsFeedProvider?.NewsFeedItems?.Count ?? 0;
    public override float GetItemSpace(int section, int index) => ItemHeight;
    public override Control? CreateItem(int section, int index) => CreateNewsItem(_newsFeedProvider!.NewsFeedItems![index]);

    protected override void OnCreate()
    {
        base.OnCreate();
        _newsFeedProvider?.NewsFeedItemsUpdated += OnItemsUpdated;
        _newsFeedProvider?.NewItemCountChanged += OnReadItems;
        Orientation.Instance?.OrientationChanged += OrientationChanged;
        OrientationChanged();
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        _newsFeedProvider?.NewsFeedItemsUpdated -= OnItemsUpdated;
        _newsFeedProvider?.NewItemCountChanged -= OnReadItems;
        Orientation.Instance?.OrientationChanged -= OrientationChanged;
    }

    /// <summary>Empty for an article without one.</summary>
    public static string DateOf(NewsFeedItem article) =>
        article.FormatDate(DateTimeFormatterStyle.Medium);

    /// <summary>
    /// Valid only once CreateNewsItem has filled the right slot of the row.
    /// </summary>
    private static Control Dot(ListItem row) => row.Right!;

    private ListItem CreateNewsItem(NewsFeedItem article)
    {
        var row = ItemTemplate.Create(SceneObject).Get<ListItem>()!;
        (row.Title, row.Comment) = (article.Name, DateOf(article));
        row.Right = DotTemplate.Create(row.SceneObject).Get<Control>();
        // Compared with false on purpose: without a provider the answer is null, and the dot stays
        // off.
        Dot(row).SceneObject.Active = _newsFeedProvider?.IsItemRead(article.ID) == false;
        row.Left = PictureTemplate.Create(row.SceneObject).Get<Control>();
        // Without image content or a media service the slot is kept, but its picture is never
        // initialized.
        if (article.Image?.Content != null && ServiceInitializer.Instance<IMediaDataProvider>() is { } media)
            row.Left!.SceneObject.Find("view")?.Get<MediaPicture>()?.Initialize(article.Image, media);
        row.UpdateBottomSeparator(SeparatorState.Bordered);
        row.UpdateHeight(ItemHeight);
        UIUtils.ChangeStyleRecursively(row.SceneObject, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
        // OnReadItems takes the id from this name, so nothing else may be written here.
        row.SceneObject.Name = article.ID;
        row.OnButtonClick = _ => OnListItemClicked(row, article);
        return row;
    }

    private void OnListItemClicked(ListItem row, NewsFeedItem article)
    {
        _newsFeedProvider?.MarkAsRead(article.ID);
        Dot(row).SceneObject.Active = false;
        OnSelectItem?.Invoke(article);
    }

    private void OnItemsUpdated(IReadOnlyList<string> changedNews) => ResetContent();

    private void OnReadItems() => UpdateVisibleItems((row, _) =>
        Dot((ListItem)row).SceneObject.Active = _newsFeedProvider?.IsItemRead(row.SceneObject.Name) == false);

    private void OrientationChanged()
    {
        // Pixels become points: an inset of 102 pixels at a scale of 3 gives 34.
        MaxInset = SafeZones.GetInterfaceSafeZoneInsets().Bottom / PixelScale;
        ResetContent();
    }
}
