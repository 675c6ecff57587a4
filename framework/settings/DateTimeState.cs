using System.Globalization;

namespace Ostrel;

/// <summary>A moment, stored as its count of 100 ns since the year 1. What is read back has no time zone.</summary>
public sealed class DateTimeState(DateTime defaultValue, string key, string prefix) : State<DateTime>(defaultValue, key, prefix)
{
    protected override DateTime Read(string prefsKey, DateTime defaultValue)
    {
        if (!PreferencesEx.HasKey(prefsKey))
            return new DateTime(defaultValue.Ticks);
        var text = PreferencesEx.GetString(prefsKey);
        if (long.TryParse(text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var ticks)
            && ticks >= DateTime.MinValue.Ticks && ticks <= DateTime.MaxValue.Ticks)
            return new DateTime(ticks);
        Log.Warning($"The setting {prefsKey} holds no date: \"{text}\"");
        return new DateTime(defaultValue.Ticks);
    }

    protected override void Write(string prefsKey, DateTime value) => PreferencesEx.SetString(prefsKey, value.Ticks.ToString(CultureInfo.InvariantCulture));
}
