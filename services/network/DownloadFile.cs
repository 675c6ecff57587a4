namespace Ostrel.Network;

/// <summary>Brings a file from a server into a local one.</summary>
/// <remarks>This build has no server: each download fails in a later frame, as it does without a network.</remarks>
public static class DownloadFile
{
    public enum DownloadStatus { Complete, NotModified, LoadingError, WriteError }

    public static void Load(string url, string path, Action<DownloadStatus>? complete) => Dispatcher.Add(() => complete?.Invoke(DownloadStatus.LoadingError));

    /// <summary>Leaves a file alone that is there already.</summary>
    public static void LoadWithCheck(string url, string path, Action<DownloadStatus>? complete)
    {
        if (File.Exists(path))
            Dispatcher.Add(() => complete?.Invoke(DownloadStatus.NotModified));
        else
            Load(url, path, complete);
    }
}
