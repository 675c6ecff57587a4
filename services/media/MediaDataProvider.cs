/*
 * LoadTexture puts a request into _waiting, and StartNext takes the oldest one out while places
 * are free. Read tries the disk; if that gives nothing and the request isn't local, Download
 * fetches the file and reads it from there. Requests for the same path share one entry in
 * _downloads, which EndDownload answers together. Each started request must reach End, which frees
 * its place and sets the queue going again.
 */
using Ostrel.Network;

namespace Ostrel.Service.Media;

/// <summary>
/// Loads pictures ten at a time in the order of the requests, from the disk where the copy has the right tag, else from the server.
/// What was downloaded goes to all who wait for it.
/// </summary>
/// <remarks>Belongs to the main thread.</remarks>
public class MediaDataProvider : IMediaDataProvider
{
    public const string DataFolderName = "Media";

    private readonly List<QueueElement> _waiting = [];

    // By the local file, who waits for it.
    private readonly Dictionary<string, List<QueueElement>> _downloads = [];
    /// <summary>
    /// Requests between StartNext and End, including those that only wait for another's download.
    /// </summary>
    private int _loading;

    public MediaDataProvider()
    {
        ClearOldData();
        Directory.CreateDirectory(DataFolderPath);
    }

    public int ExpiredDaysLimit => 30;
    public string DataFolderPath => Path.Combine(Paths.TemporaryCachePath, DataFolderName);
    public virtual int SimultaneousLoadsCount => 10;

    private sealed record QueueElement(MediaFile Media, bool Local, string SourceUrl, LoadingArgs Args);

    public void ClearOldData()
    {
        if (!Directory.Exists(DataFolderPath))
            return;
        var now = WallClock.Utc;
        foreach (var file in Directory.EnumerateFiles(DataFolderPath))
        {
            try
            {
                // Days counts whole days: a file read 29 days and 23 hours ago stays, one read 30
                // days ago goes.
                if ((now - File.GetLastAccessTimeUtc(file)).Days >= ExpiredDaysLimit)
                    File.Delete(file);
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                Log.Error($"MediaDataProvider.ClearOldData: can't delete file {file} exception: {e.Message}");
            }
        }
    }

    public void LoadTexture(MediaFile media, string sourceUrl, LoadingArgs loadingArgs) => LoadTexture(media, sourceUrl, local: false, loadingArgs);

    public void LoadTexture(MediaFile media, string sourceUrl, bool local, LoadingArgs loadingArgs)
    {
        var request = new QueueElement(media, local, sourceUrl, loadingArgs);
        // Records compare by value but LoadingArgs by reference, so only a repeat with the same
        // LoadingArgs object is dropped. Requests already started aren't looked at.
        if (!_waiting.Contains(request))
            _waiting.Add(request);
        StartNext();
    }

    public void Unload(Texture? texture) => texture?.Dispose();

    public bool CanFastLoad(MediaFile media, string sourceUrl) => false;

    private string PathOf(MediaFile media) => Path.Combine(DataFolderPath, $"{CacheName.Of(media.Id)}_{CacheName.Of(media.FileName)}");

    /// <summary>
    /// Starts one request at most. With a limit of ten, 25 requests in a row start ten and leave
    /// 15, and each End then calls for one more.
    /// </summary>
    private void StartNext()
    {
        if (_loading >= SimultaneousLoadsCount || _waiting.Count == 0)
            return;
        var next = _waiting[0];
        _waiting.RemoveAt(0);
        // Without an Assurance the comparison is null == false, which is false, and the load goes
        // on. A withdrawn request takes no place and its Completion isn't called, so the next one
        // has to be started from here.
        if (next.Args.Assurance?.Invoke(next.Media) == false)
        {
            Dispatcher.Add(StartNext);
            return;
        }
        _loading++;
        next.Args.LoadingStarted?.Invoke(next.Media);
        Read(next.Media, texture =>
        {
            if (texture == null && !next.Local)
                Download(next);
            else
                End(next, texture);
        });
    }

    private void End(QueueElement request, Texture? texture)
    {
        // The place is freed and the next start posted before the callback, so a LoadTexture
        // called within Completion already finds room.
        _loading--;
        Dispatcher.Add(StartNext);
        request.Args.Completion?.Invoke(request.Media, texture);
    }

    private void Read(MediaFile media, Action<Texture?> complete)
    {
        var path = PathOf(media);
        // A copy with another tag counts as none. This holds right after a download too: if the
        // stored tag isn't the one media names, the request ends with null.
        if (DownloadFile.LoadEtagFromFile(path) != media.Etag)
        {
            complete(null);
            return;
        }
        TextureLoader.LoadTextureDirect("file://" + path, texture =>
        {
            if (texture == null)
            {
                Log.Error($"MediaDataProvider: {media.FileName} of {media.Id} is no picture");
                Utils.DeleteFileSafe(path);
            }
            else
                NoteReading(path);
            complete(texture);
        });
    }

    /// <summary>Many disks don't note it themselves, and then the pictures in daily use would be the first to go.</summary>
    private static void NoteReading(string path)
    {
        try
        {
            File.SetLastAccessTimeUtc(path, WallClock.Utc);
            // ClearOldData judges each file by its own time; a tag file left unmarked would be
            // deleted before its picture, which would then no longer match.
            File.SetLastAccessTimeUtc(DownloadFile.EtagPath(path), WallClock.Utc);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Info($"MediaDataProvider: {path} was read, but that can't be noted: {e.Message}");
        }
    }

    private void Download(QueueElement request)
    {
        var path = PathOf(request.Media);
        if (_downloads.TryGetValue(path, out var others))
        {
            // The request keeps its place in _loading until EndDownload passes it to End.
            others.Add(request);
            return;
        }
        _downloads.Add(path, [request]);
        DownloadFile.Load(request.SourceUrl + request.Media.FileName, path, new DownloadFile.Params { ContentType = request.Media.ContentType }, status =>
        {
            if (status == DownloadFile.DownloadStatus.Complete)
                Read(request.Media, texture => EndDownload(path, request.Media, texture));
            else
                EndDownload(path, request.Media, null);
        });
    }

    private void EndDownload(string path, MediaFile media, Texture? texture)
    {
        // Requests still waiting for an equal file are answered at once, whatever the outcome.
        // They never took a place, so they get Completion directly and not End, which would lower
        // _loading too far. They are collected before any callback runs, since a callback may add
        // requests.
        var others = _waiting.FindAll(other => other.Media == media);
        _waiting.RemoveAll(others.Contains);
        if (_downloads.Remove(path, out var requests))
            foreach (var request in requests)
                End(request, texture);
        foreach (var other in others)
            other.Args.Completion?.Invoke(other.Media, texture);
    }
}
