using Ostrel.NoctovaPro.PhotoEditor.Metadata;

namespace Ostrel.NoctovaPro.PhotoEditor;

/// <summary>One thing about a photo's sky that can be changed: a choice, or a value on a slider.</summary>
public sealed class MetadataSetting
{
    /// <summary>The place of a value in the record of a photo.</summary>
    public delegate ref T Field<T>(ref FullMetadata photo);

    public delegate void Writer(ref FullMetadata photo, double value);

    /// <summary>Ends the key of its title.</summary>
    public required string Name { get; init; }
    public required string Icon { get; init; }

    /// <summary>The number of the choice, -1 for none of them, or the place on the slider from 0 to 1.</summary>
    public required Func<FullMetadata, double> Read { get; init; }
    public required Writer Write { get; init; }

    /// <summary>Keys of their texts; none for a slider.</summary>
    public IReadOnlyList<string> Choices { get; init; } = [];

    /// <summary>Writes a place on the slider.</summary>
    public Func<double, string> Format { get; private set; } = place => FormatUtils.FormatPercent(place);

    /// <summary>Whether it changes anything in this photo.</summary>
    public Func<FullMetadata, bool> IsOpen { get; private set; } = _ => true;
    public Func<FullMetadata, int, bool> IsChoiceOpen { get; private set; } = (_, _) => true;

    /// <param name="choices">In their order on the screen.</param>
    public static MetadataSetting Choice<T>(string name, string icon, Field<T> field, params (T Value, string Text)[] choices) => new()
    {
        Name = name,
        Icon = icon,
        Read = photo =>
        {
            var value = field(ref photo);
            return Array.FindIndex(choices, choice => EqualityComparer<T>.Default.Equals(choice.Value, value));
        },
        Write = (ref photo, value) => field(ref photo) = choices[(int)value].Value,
        Choices = Array.ConvertAll(choices, choice => choice.Text),
    };

    public static MetadataSetting Switch(string name, string icon, Field<bool> field) =>
        Choice(name, icon, field, (false, "QUICK_SETTINGS_OFF"), (true, "QUICK_SETTINGS_ON"));

    /// <param name="toPlace">From the value to the place, if they aren't the same.</param>
    /// <param name="toValue">And back.</param>
    public static MetadataSetting Slider(
        string name, string icon, Field<float> field, Func<float, double>? toPlace = null, Func<double, float>? toValue = null) => new()
        {
            Name = name,
            Icon = icon,
            Read = photo => Math.Clamp(toPlace?.Invoke(field(ref photo)) ?? field(ref photo), 0, 1),
            Write = (ref photo, place) => field(ref photo) = toValue?.Invoke(place) ?? (float)place,
        };

    /// <summary>How the value is written, in place of per cents.</summary>
    public MetadataSetting Written(Func<double, string> format)
    {
        Format = format;
        return this;
    }

    /// <summary>Only for some photos.</summary>
    public MetadataSetting When(Func<FullMetadata, bool> isOpen)
    {
        IsOpen = isOpen;
        return this;
    }

    /// <summary>Some of its choices only for some photos.</summary>
    public MetadataSetting WhenChoice(Func<FullMetadata, int, bool> isOpen)
    {
        IsChoiceOpen = isOpen;
        return this;
    }
}
