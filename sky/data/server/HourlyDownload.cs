namespace Ostrel.Sky.Data;

/// <summary>A download that many may ask for: one runs at a time and answers all who wait, and for an hour after a success there is nothing new.</summary>
/// <remarks>Belongs to the main thread.</remarks>
internal sealed class HourlyDownload<T>(Action begin) where T : class
{
    private static readonly TimeSpan _nextDownloadDelay = TimeSpan.FromHours(1);

    // Null while none runs.
    private List<DownloadAndSaveCallback<T>>? _waiting;
    private DateTime? _lastSuccessUtc;

    public void Ask(DownloadAndSaveCallback<T>? completion)
    {
        if (WallClock.IsWithin(_nextDownloadDelay, _lastSuccessUtc))
        {
            completion?.Invoke(saved: true, notModified: true, null);
            return;
        }
        var isRunning = _waiting != null;
        _waiting ??= [];
        if (completion != null)
            _waiting.Add(completion);
        if (!isRunning)
            Go(begin);
    }

    /// <summary>Runs a part of the download. Whatever it throws ends the run as a failure, or those who wait would do so for ever.</summary>
    public void Go(Action part)
    {
        try
        {
            part();
        }
        catch (Exception e)
        {
            Log.Error("A download ended", e);
            End(saved: false, notModified: false, null);
        }
    }

    public void End(bool saved, bool notModified, T? data)
    {
        if (saved)
            _lastSuccessUtc = WallClock.Utc;
        var waiting = _waiting ?? [];
        // Before they are called: one of them may begin the next run.
        _waiting = null;
        foreach (var completion in waiting)
        {
            try
            {
                completion(saved, notModified, data);
            }
            catch (Exception e)
            {
                Log.Error("Who waited for a download failed", e);
            }
        }
    }
}
