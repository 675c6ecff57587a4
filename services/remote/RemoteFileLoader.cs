namespace Ostrel;

/// <summary>Fetches large files for whoever wants them. A transfer ends with the last of those who asked for it.</summary>
public sealed class RemoteFileLoader : Singleton<RemoteFileLoader>
{
    private readonly Dictionary<string, RemoteFile> _processingFiles = [];

    static RemoteFileLoader() => Engine.OnReset(() => RemoteFileAdded = null);

    /// <summary>Tells the local path.</summary>
    public static event Action<string>? RemoteFileAdded;

    /// <summary>The one file of a local path; the address that it was made with stays.</summary>
    public RemoteFile CreateRemoteFile(string remoteFileURL, string localFilePath)
    {
        if (_processingFiles.TryGetValue(localFilePath, out var known))
            return known;
        var file = _processingFiles[localFilePath] = new(remoteFileURL, localFilePath);
        RemoteFileAdded?.Invoke(localFilePath);
        return file;
    }

    /// <param name="requesterId">Who asks.</param>
    /// <param name="localFilePathKey">Of a file that was made before.</param>
    public void RegisterDelegates(string requesterId, string localFilePathKey, RemoteFile.ProgressDelegate? progress, RemoteFile.CompleteDelegate? complete) =>
        _processingFiles[localFilePathKey].RegisterDelegates(progress, complete);

    public void StartFileProcessing(string localFilePathKey, string requesterId)
    {
        var file = _processingFiles[localFilePathKey];
        if (!file.LoaderIDs.Contains(requesterId))
            file.LoaderIDs.Add(requesterId);
        file.Download();
    }

    public void StopFileProcessing(string localFilePathKey, string requesterId)
    {
        if (_processingFiles.TryGetValue(localFilePathKey, out var file) && file.LoaderIDs.Remove(requesterId) && file.LoaderIDs.Count == 0)
            file.StopLoading();
    }

    public bool IsLoadingAnyFile(string requesterId) => _processingFiles.Values.Any(file => file.LoaderIDs.Contains(requesterId));

    protected override void OnUpdate()
    {
        foreach (var file in _processingFiles.Values)
            file.TellProgress();
    }
}
