using System.Numerics;

namespace Ostrel;

/// <summary>A text field for a number, with its looks and what it accepts.</summary>
public sealed class CoordinateField(EditText editText, CoordinateType type, Vector2 range)
{
    public EditText EditText { get; } = editText;
    public CoordinateType Type { get; } = type;

    /// <summary>Coloured by whether the number can be used.</summary>
    public Colored? Substrate { get; init; }

    /// <summary>Stands round a field that wants a number.</summary>
    public Colored? EdgingField { get; init; }
    public SpriteText? Placeholder { get; init; }

    /// <summary>None for a text that is no number.</summary>
    public double? ParseResult { get; set; }
    public bool IsEmpty { get; set; } = true;

    /// <summary>Both ends of the range belong to it, and nothing at all is no error.</summary>
    public bool IsValid => IsEmpty || (ParseResult is { } value && value >= range.X && value <= range.Y);
}
