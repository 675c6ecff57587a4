/*
 * Keeps named numbers and texts in Preferences through one instance, made at its first use.
 * Doubles are stored as text and parsed when read, while integers and strings go straight through.
 * Writing raises no event: OnValueChanged fires only when UpdateValueForKey is called.
 */
using System.Globalization;

namespace Ostrel;

/// <summary>Values that would follow the user to other devices. There is no such store here: they stay in the settings.</summary>
public sealed class CloudManager
{
    private static CloudManager? _instance;

    /// <summary>
    /// A reset drops the instance together with its subscribers, so whoever listens to
    /// OnValueChanged has to subscribe again on the new one.
    /// </summary>
    static CloudManager() => Engine.OnReset(() => _instance = null);

    private CloudManager() => Log.Info("CloudManager configured");

    /// <summary>The value of this key has changed elsewhere.</summary>
    public event Action<string>? OnValueChanged;

    public static CloudManager Instance => _instance ??= new();

#pragma warning disable CA1822 // They are asked of the instance
    public void Finish() { }
    public void CleanPrefs() { }

    public void WriteDoubleValue(string keyString, double doubleValue) => Preferences.Set(keyString, Text(doubleValue));
    public void WriteIntegerValue(string keyString, int intValue) => Preferences.Set(keyString, intValue);
    public void WriteStringValue(string keyString, string stringValue) => Preferences.Set(keyString, stringValue);

    /// <summary>
    /// A missing and an empty text both give the default silently; only other text reaches Parse
    /// and its warning.
    /// </summary>
    public double ReadLocalKeyDoubleValue(string keyString, double defaultValue) =>
        Preferences.String(keyString) is not { Length: > 0 } text ? defaultValue : Parse(text, defaultValue);

    /// <summary>
    /// Unlike the local read, an empty stored text goes to Parse here, which warns before it gives
    /// the default.
    /// </summary>
    public double ReadCloudKeyDoubleValue(string keyString, double defaultValue) => Parse(Preferences.String(keyString) ?? Text(defaultValue), defaultValue);

    public int ReadLocalKeyIntegerValue(string keyString, int defaultValue) => Preferences.Int(keyString) ?? defaultValue;
    public int ReadCloudKeyIntegerValue(string keyString, int defaultValue) => defaultValue;

    public string ReadLocalKeyStringValue(string keyString, string defaultValue) => Preferences.String(keyString) ?? defaultValue;
    public string ReadCloudKeyStringValue(string keyString, string defaultValue) => Preferences.String(keyString) ?? defaultValue;
#pragma warning restore CA1822

    public void UpdateValueForKey(string key)
    {
        Log.Info("CloudManager.UpdateValueForKey(string) " + key);
        OnValueChanged?.Invoke(key);
    }

    // Read back to the last digit, in any language.
    private static string Text(double value) => value.ToString("R", CultureInfo.InvariantCulture);

    /// <summary>
    /// "1.5" gives 1.5 in any language; "1,5" fails, since this style allows no group separators,
    /// and the default comes back.
    /// </summary>
    private static double Parse(string text, double defaultValue)
    {
        if (double.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var value))
            return value;
        Log.Warning($"CloudManager: \"{text}\" is no number");
        return defaultValue;
    }
}
