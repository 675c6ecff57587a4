/*
 * Stores a setting without a container as the number 1 or 0; other stored numbers read as false.
 */
namespace Ostrel;

public class BoolState(bool defaultValue, string key, string prefix) : State<bool>(defaultValue, key, prefix)
{
    protected override bool Read(string prefsKey, bool defaultValue) => PreferencesEx.GetBool(prefsKey, defaultValue);
    protected override void Write(string prefsKey, bool value) => PreferencesEx.SetBool(prefsKey, value);
}
