namespace Ostrel.Sky.Data;

/// <summary>Brings newer records from the content server.</summary>
/// <remarks>No server is set up in this program's configuration yet: every request fails on a later frame, as it does without a network.</remarks>
public partial class SkyObjectsDataDownloader
{
    static SkyObjectsDataDownloader() => Engine.OnReset(() => Instance = new());

    public static SkyObjectsDataDownloader Instance { get; set; } = new();

    /// <summary>All that changed since the last time. A removed object comes with no record.</summary>
    public void DownloadAndSaveAll(Action<bool, IReadOnlyDictionary<(SkyObjectType Type, int Id), SkyObject?>?> completion) => Dispatcher.Add(() => completion(false, null));

    /// <summary>Elements alone: they grow old within days.</summary>
    public void DownloadAndSaveTleAndEphemeris(Action<bool> completion) => Dispatcher.Add(() => completion(false));

    /// <summary>A page of what a text finds, and the bookmark of the next one.</summary>
    public virtual void SearchSkyObjects(string key, string? bookmark, Action<string?, IReadOnlyList<SkyObject>?> completion) => Dispatcher.Add(() => completion(null, null));
    public virtual void GetSkyObject(SkyObjectType type, int id, Action<SkyObject?> completion) => Dispatcher.Add(() => completion(null));
    public virtual void GetSkyObjects(IReadOnlyList<(SkyObjectType Type, int Id)> skyObjects, Action<IReadOnlyList<SkyObject?>?> completion) => Dispatcher.Add(() => completion(null));
}
