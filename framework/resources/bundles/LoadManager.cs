using System.Collections;

namespace Ostrel;

/// <summary>Loads single bundle files, asked for from any thread.</summary>
public static class LoadManager
{
    /// <param name="path">A missing file is answered inside the call, all others on a later frame.</param>
    /// <param name="complete">Called once, with null when there is nothing to load. The bundle is the caller's.</param>
    public static void LoadAsset(string path, Action<AssetBundle?> complete)
    {
        if (Utils.IsFileExists(path, () => complete(null)) != false)
            Add(Utils.AddAssetBundlePrefix(path), complete);
    }

    /// <param name="path">A file address.</param>
    /// <param name="complete">As above.</param>
    public static void Add(string path, Action<AssetBundle?> complete) => Dispatcher.Add(Load(path, complete));

    private static IEnumerator Load(string path, Action<AssetBundle?> complete)
    {
        var reading = BackgroundReading.Start(() => AssetBundle.Read(path));
        yield return reading;
        BackgroundReading.Take(reading);
        complete(reading.Result);
    }
}
