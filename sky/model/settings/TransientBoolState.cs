namespace Ostrel.NoctovaPro.Settings;

/// <summary>A switch that no start remembers.</summary>
public sealed class TransientBoolState() : BoolState(false, "", "")
{
    protected override bool Read(string prefsKey, bool defaultValue) => defaultValue;
    protected override void Write(string prefsKey, bool value) { }
}
