/*
 * Stands between the data provider and those who show news, and owns the list of unread ids. The
 * list is loaded from its file at the start, grows in OnDataUpdated by the ids of an update, and
 * shrinks when articles are read or vanish. TellCount writes the file and raises
 * NewItemCountChanged. Updates are started by the constructor, the update manager's events and a
 * change of the app list.
 */
namespace Ostrel.Service.NewsFeed;

/// <summary>The articles for all who show them. It keeps which ones are unread in a small file, and asks for newer ones each hour.</summary>
public sealed class NewsProvider : INewsFeedProvider, IDisposable
{
    /// <summary>
    /// Despite the constant's name, the file holds the ids not yet read.
    /// </summary>
    private const string ReadItemIdsFileName = "NewsFeedUnreadItems";

    private readonly INewsFeedDataProvider? _newsFeedDataProvider = ServiceInitializer.Instance<INewsFeedDataProvider>();
    private readonly IUpdateManager? _updateManager = ServiceInitializer.Instance<IUpdateManager>();
    private readonly List<string> _unreadItemIds;

    public NewsProvider()
    {
        _unreadItemIds = LoadUnreadItems();
        // Subscribed before the update begins, so that its end can't be missed, and after the
        // unread list is loaded, which the handler changes.
        _newsFeedDataProvider?.NewsFeedDataUpdated += OnDataUpdated;
        _newsFeedDataProvider?.Update();
        DropUnknown();
        _updateManager?.HourPassed += Update;
        _updateManager?.NetworkAvailable += Update;
        AppIds.Instance.AppListUpdated += Update;
    }

    public event NewsFeedItemsUpdatedHandler? NewsFeedItemsUpdated;
    public event NewItemCountChangedHandler? NewItemCountChanged;

    public IReadOnlyList<NewsFeedItem>? NewsFeedItems => _newsFeedDataProvider?.GetNewsFeedItems();
    public bool IsUpdating => _newsFeedDataProvider?.IsUpdating == true;
    public int NewItemCount => _unreadItemIds.Count;
    public bool IsAnyUnread => _unreadItemIds.Count != 0;

    /// <summary>One unread id a line.</summary>
    public static string UnreadItemsFilePath => Path.Combine(Paths.TemporaryCachePath, ReadItemIdsFileName);

    public NewsFeedItem? NewsFeedItem(string id) => _newsFeedDataProvider?.GetNewsFeedItem(id);
    /// <summary>
    /// An id that isn't in the list counts as read, even one that no article has.
    /// </summary>
    public bool IsItemRead(string itemId) => !_unreadItemIds.Contains(itemId);
    public IReadOnlyList<NewsFeedAction>? GetNewsFeedActions(NewsFeedItem newsItem) => NewsFeedActions.OfThisProgram.Of(newsItem);

    public void MarkAsRead(string itemId)
    {
        if (_unreadItemIds.Remove(itemId))
            TellCount();
    }

    public void MarkAllAsRead()
    {
        _unreadItemIds.Clear();
        TellCount();
    }

    public void Dispose()
    {
        _newsFeedDataProvider?.NewsFeedDataUpdated -= OnDataUpdated;
        _updateManager?.HourPassed -= Update;
        _updateManager?.NetworkAvailable -= Update;
        AppIds.Instance.AppListUpdated -= Update;
    }

    private static List<string> LoadUnreadItems()
    {
        try
        {
            return File.Exists(UnreadItemsFilePath) ? [.. File.ReadAllLines(UnreadItemsFilePath).Distinct()] : [];
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error("NewsProvider.LoadUnreadItems: can't load ReadItems: " + e.Message);
            return [];
        }
    }

    private void Update() => _newsFeedDataProvider?.Update();

    private void OnDataUpdated(bool saved, bool notModified, bool firstDownload, IReadOnlyList<string> changedNews)
    {
        // What came before a failure is there too.
        if (notModified)
            return;
        // On a first download the whole feed would otherwise show up as unread.
        if (firstDownload)
            MarkAllAsRead();
        else
        {
            // Except also drops duplicates: with a and b unread, the changes b, c and c add just
            // one c.
            _unreadItemIds.AddRange(changedNews.Except(_unreadItemIds).ToList());
            // Ids of removed articles are among the changed ones too, and go out again here.
            DropUnknown();
            TellCount();
        }
        NewsFeedItemsUpdated?.Invoke(changedNews);
    }

    /// <summary>Nobody could open them, and they would count for ever.</summary>
    private void DropUnknown()
    {
        // The count is tested first, because asking for the articles may have to wait for their
        // first reading.
        if (_unreadItemIds.Count > 0 && NewsFeedItems != null)
            _unreadItemIds.RemoveAll(id => NewsFeedItem(id) == null);
    }

    private void TellCount()
    {
        try
        {
            AtomicFile.Write(UnreadItemsFilePath, string.Join('\n', _unreadItemIds));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error("NewsProvider.SaveUnreadItems: can't save ReadItems: " + e.Message);
        }
        // Raised even when the file couldn't be written, since the count comes from memory.
        NewItemCountChanged?.Invoke();
    }
}
