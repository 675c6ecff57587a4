namespace Ostrel;

/// <summary>The one entry to stored settings. With a container's name they go to a file of their own, which another program may read.</summary>
/// <remarks>Usable from any thread. What is set without a container reaches the disk within a second or two, or with <see cref="Save"/> at once.</remarks>
public static class PreferencesEx
{
    public static bool GetBool(string key, bool defaultValue = false, string? containerName = null) =>
        string.IsNullOrEmpty(containerName)
            ? GetInt(key, defaultValue ? 1 : 0) == 1
            : Preferences.Named(containerName).Bool(key) ?? defaultValue;

    public static void SetBool(string key, bool value, string? containerName = null)
    {
        if (string.IsNullOrEmpty(containerName))
            Preferences.Set(key, value ? 1 : 0);
        else
            Preferences.Named(containerName).Set(key, value);
    }

    public static int GetInt(string key, int defaultValue = 0, string? containerName = null) =>
        (string.IsNullOrEmpty(containerName) ? Preferences.Int(key) : Preferences.Named(containerName).Int(key)) ?? defaultValue;

    public static void SetInt(string key, int value, string? containerName = null)
    {
        if (string.IsNullOrEmpty(containerName))
            Preferences.Set(key, value);
        else
            Preferences.Named(containerName).Set(key, value);
    }

    public static float GetFloat(string key, float defaultValue = 0, string? containerName = null) =>
        (string.IsNullOrEmpty(containerName) ? Preferences.Float(key) : Preferences.Named(containerName).Float(key)) ?? defaultValue;

    public static void SetFloat(string key, float value, string? containerName = null)
    {
        if (string.IsNullOrEmpty(containerName))
            Preferences.Set(key, value);
        else
            Preferences.Named(containerName).Set(key, value);
    }

    public static string GetString(string key, string defaultValue = "", string? containerName = null) =>
        (string.IsNullOrEmpty(containerName) ? Preferences.String(key) : Preferences.Named(containerName).String(key)) ?? defaultValue;

    public static void SetString(string key, string value, string? containerName = null)
    {
        if (string.IsNullOrEmpty(containerName))
            Preferences.Set(key, value);
        else
            Preferences.Named(containerName).Set(key, value);
    }

    public static bool HasKey(string key, string? containerName = null) =>
        string.IsNullOrEmpty(containerName) ? Preferences.Has(key) : Preferences.Named(containerName).Has(key);

    public static void DeleteKey(string key, string? containerName = null)
    {
        if (string.IsNullOrEmpty(containerName))
            Preferences.Delete(key);
        else
            Preferences.Named(containerName).Delete(key);
    }

    public static void DeleteAll(string? containerName = null)
    {
        if (string.IsNullOrEmpty(containerName))
            Preferences.DeleteAll();
        else
            Preferences.Named(containerName).DeleteAll();
    }

    /// <summary>Writes what has changed and returns when it is on the disk, which takes some milliseconds: not for every frame.</summary>
    public static void Save(string? containerName = null)
    {
        if (string.IsNullOrEmpty(containerName))
            Preferences.Save();
        else
            Preferences.Named(containerName).Save();
    }

    /// <summary>The same on a worker, for what a user does with the sky in view.</summary>
    public static void SaveBeside() => Preferences.SaveBeside();
}
