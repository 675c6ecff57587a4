/*
 * Holds the article list in one Cache that is swapped as a whole. The constructor starts the first
 * reading on a worker thread, and whoever needs its result first waits for it through
 * EndFirstReading. Update lets the downloader write into the database, then reads a new cache on a
 * work queue and raises NewsFeedDataUpdated from End. Both asking and updating go through
 * SettleLanguage when needed, which refills the database if its language is not the reader's.
 */
using Microsoft.Data.Sqlite;
using Ostrel.Service.Core;

namespace Ostrel.Service.NewsFeed;

/// <summary>Keeps all articles in memory, always in the reader's language. Without a server they are those that the program brings.</summary>
public sealed class NewsFeedDataProvider : INewsFeedDataProvider, IDisposable
{
    private readonly IBaseServiceStates? _states = ServiceInitializer.Instance<IBaseServiceStates>();
    private readonly BackgroundWorkQueue _reading = new();
    private NewsFeedDataDownloader? _newsFeedDataDownloader;
    private Cache? _newsFeedCache;

    // They are read while the program starts, which needs them only later.
    private Task<Cache?>? _firstReading;

    public NewsFeedDataProvider()
    {
        // Taken here and not in the task, so that the cache bears the language of this moment; if
        // it changes meanwhile, Articles sees the difference and reads again.
        var language = Localization.ActiveLanguage;
        _firstReading = Task.Run(() =>
        {
            SettleLanguage();
            return Cache.Read(language);
        });
    }

    public event NewsFeedDataUpdatedHandler? NewsFeedDataUpdated;

    public bool IsUpdating { get; private set; }

    private static INewsFeedDB Database => NewsFeedDB.Instance;

    private Cache? Articles
    {
        get
        {
            // Without this wait the field could still be null, and the same articles would be read
            // twice.
            EndFirstReading();
            if (_newsFeedCache is { } cache && cache.Language == Localization.ActiveLanguage)
                return cache;
            SettleLanguage();
            return _newsFeedCache = Cache.Read(Localization.ActiveLanguage);
        }
    }

    public void Update()
    {
        if (IsUpdating || _states?.HasServer(RequestType.Main) != true)
            return;
        IsUpdating = true;
        EndFirstReading();
        SettleLanguage();
        _newsFeedDataDownloader ??= new(_states, Database);
        _newsFeedDataDownloader.DownloadAndSaveNewsChangesFeed((saved, notModified, firstDownload, changedNews) =>
        {
            if (notModified)
                End(_newsFeedCache);
            else
            {
                // A thousand articles cost more than a frame.
                var language = Localization.ActiveLanguage;
                _reading.EnqueueWork(() =>
                {
                    var cache = Cache.Read(language);
                    // The new cache is put in place through the dispatcher and not on the queue;
                    // until then IsUpdating stays true and a further Update returns at once.
                    Dispatcher.Add(() => End(cache));
                });
            }

            void End(Cache? cache)
            {
                _newsFeedCache = cache;
                IsUpdating = false;
                NewsFeedDataUpdated?.Invoke(saved, notModified, firstDownload, changedNews);
            }
        });
    }

    /// <summary>
    /// Null tells that there is no database, but while an update runs an empty list stands in for
    /// it.
    /// </summary>
    public IReadOnlyList<NewsFeedItem>? GetNewsFeedItems() => Articles?.Items ?? (IsUpdating ? [] : null);
    public NewsFeedItem? GetNewsFeedItem(string id) => Articles?.ById.GetValueOrDefault(id);

    public void Dispose() => EndFirstReading();

    private void EndFirstReading()
    {
        if (_firstReading is not { } reading)
            return;
        // Cleared before the wait, so that a failed reading throws only once and the next caller
        // reads anew.
        _firstReading = null;
        _newsFeedCache = reading.GetAwaiter().GetResult();
    }

    /// <summary>Before anybody reads, the articles of the reader's language are there.</summary>
    private void SettleLanguage()
    {
        try
        {
            if (_states?.Language is not { } language || Database.GetNewsFeedLanguage() is not { } stored || stored == language)
                return;
            Database.UpdateNewsFeedLanguage(language);

            // The server has never been asked for this one.
            _newsFeedDataDownloader = null;
        }
        catch (Exception e) when (e is SqliteException or IOException or UnauthorizedAccessException)
        {
            Log.Error("The articles stay in another language", e);
        }
    }

    private sealed record Cache(string? Language, IReadOnlyList<NewsFeedItem> Items, Dictionary<string, NewsFeedItem> ById)
    {
        /// <summary>Newest first. Null when there is no database; empty, after a line, when it can't be read.</summary>
        public static Cache? Read(string? language)
        {
            List<NewsFeedItem>? items = [];
            try
            {
                items = Database.GetNewsFeedItems();
            }
            catch (Exception e) when (e is SqliteException or IOException or UnauthorizedAccessException)
            {
                Log.Error("The articles can't be read", e);
            }
            // Articles without a date hold the default one and so come last. Ids must differ, as
            // ToDictionary throws on a second one; the primary key of the row sees to that.
            return items == null ? null : new(language, [.. items.OrderByDescending(static item => item.Date)], items.ToDictionary(static item => item.ID));
        }
    }
}
