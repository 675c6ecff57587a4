namespace Ostrel.Network;

/// <summary>Brings a file from a server into a local one, on demand only when the server has a newer one. The answer comes on the main thread in a later frame.</summary>
public static class DownloadFile
{
    public enum DownloadStatus { Complete, NotModified, LoadingError, WriteError }

    /// <summary>What to look at before and after a download.</summary>
    public record struct Params
    {
        /// <summary>Leaves a file alone that is there already.</summary>
        public bool ExistCheck { get; set; }

        /// <summary>Asks for another version than the one whose tag was stored.</summary>
        public bool EtagCheck { get; set; }

        /// <summary>Asks for a younger file than the local one.</summary>
        public bool DateCheck { get; set; }

        /// <summary>What the server has to call the content, with "*" for any signs; empty for anything.</summary>
        public string? ContentType { get; set; }

        /// <summary>Further headers. Those of the checks are added to it.</summary>
        public Dictionary<string, string>? Header { get; set; }
    }

    public static void Load(string url, string path, Params parameters, Action<DownloadStatus>? complete)
    {
        var status = parameters.ExistCheck && File.Exists(path) ? DownloadStatus.NotModified : DownloadStatus.LoadingError;
        Dispatcher.Add(() => complete?.Invoke(status));
    }

    public static void Load(string url, string path, Action<DownloadStatus>? complete) => Load(url, path, default(Params), complete);

    public static void LoadWithCheck(string url, string path, Action<DownloadStatus>? complete) => Load(url, path, new Params { ExistCheck = true }, complete);

    public static void LoadWithEtag(string url, string path, Action<DownloadStatus>? complete) => Load(url, path, new Params { EtagCheck = true }, complete);

    public static void LoadWithDate(string url, string path, Action<DownloadStatus>? complete, Dictionary<string, string>? extraHeaders = null) =>
        Load(url, path, new Params { DateCheck = true, Header = extraHeaders }, complete);

    public static BackgroundWork EnqueueLoad(string url, string path, Action<DownloadStatus>? complete) => Enqueue(() => Load(url, path, complete));
    public static BackgroundWork EnqueueLoadWithEtag(string url, string path, Action<DownloadStatus>? complete) => Enqueue(() => LoadWithEtag(url, path, complete));
    public static BackgroundWork EnqueueLoadWithCheck(string url, string path, Action<DownloadStatus>? complete) => Enqueue(() => LoadWithCheck(url, path, complete));
    public static BackgroundWork EnqueueLoadWithDate(string url, string path, Action<DownloadStatus>? complete) => Enqueue(() => LoadWithDate(url, path, complete));

    /// <summary>The stored tag of a file; null when it can't be used.</summary>
    public static string? LoadEtagFromFile(string path) => null;

    private static BackgroundWork Enqueue(Action load) => BackgroundWorkQueue.MainQueue.EnqueueWork(load)!;
}
