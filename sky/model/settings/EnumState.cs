namespace Ostrel.NoctovaPro.Settings;

/// <summary>A setting that is one of a few, stored by number. A number that names none is handed out as it is.</summary>
public sealed class EnumState<T>(T defaultValue, string key, string prefix) : State<T>(defaultValue, key, prefix) where T : struct, Enum
{
    protected override T Read(string prefsKey, T defaultValue) => (T)Enum.ToObject(typeof(T), PreferencesEx.GetInt(prefsKey, Convert.ToInt32(defaultValue)));
    protected override void Write(string prefsKey, T value) => PreferencesEx.SetInt(prefsKey, Convert.ToInt32(value));
}
