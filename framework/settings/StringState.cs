/*
 * Keeps text where null means no entry: setting null deletes the key, and the next read, not
 * cached, finds the default again.
 */
namespace Ostrel;

public sealed class StringState(string? defaultValue, string key, string prefix) : State<string?>(defaultValue, key, prefix)
{
    protected override string? Read(string prefsKey, string? defaultValue) => PreferencesEx.HasKey(prefsKey) ? PreferencesEx.GetString(prefsKey) : defaultValue;

    protected override void Write(string prefsKey, string? value)
    {
        if (value is null)
            PreferencesEx.DeleteKey(prefsKey);
        else
            PreferencesEx.SetString(prefsKey, value);
    }
}
