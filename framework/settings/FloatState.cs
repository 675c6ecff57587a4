namespace Ostrel;

/// <summary>A number; steps of at most 0.00001 change it in memory only.</summary>
public sealed class FloatState(float defaultValue, string key, string prefix) : State<float>(defaultValue, key, prefix)
{
    private const float SmallestStep = 0.00001f;

    protected override float Read(string prefsKey, float defaultValue) => PreferencesEx.GetFloat(prefsKey, defaultValue);
    protected override void Write(string prefsKey, float value) => PreferencesEx.SetFloat(prefsKey, value);

    // Written so that a NaN on either side counts as the same.
    protected override bool Same(float old, float value) => !(MathF.Abs(old - value) > SmallestStep);
}
