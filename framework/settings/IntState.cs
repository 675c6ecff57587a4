/*
 * Keeps a whole number; while the store has none, the default is returned but not written.
 */
namespace Ostrel;

public sealed class IntState(int defaultValue, string key, string prefix) : State<int>(defaultValue, key, prefix)
{
    protected override int Read(string prefsKey, int defaultValue) => PreferencesEx.GetInt(prefsKey, defaultValue);
    protected override void Write(string prefsKey, int value) => PreferencesEx.SetInt(prefsKey, value);
}
