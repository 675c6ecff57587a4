namespace Ostrel;

/// <summary>For an angle in degrees, minutes and seconds. What is left out counts as zero, but not all of it.</summary>
public class CoordinateValidatorDMS : CoordinateValidator
{
    /// <summary>The largest angle, in degrees.</summary>
    public float MaxValue { get; set; } = 180;

    public override bool IsEmpty => Array.TrueForAll(Fields, part => part.IsEmpty);
    public override bool IsValid => Array.TrueForAll(Fields, part => part.IsValid) && ParseResult <= MaxValue;

    public override double? ParseResult
    {
        get
        {
            double? sum = null;
            foreach (var part in Fields)
                if (part.ParseResult is { } value)
                    sum = (sum ?? 0) + (value / part.Type switch { CoordinateType.Minutes => 60, CoordinateType.Seconds => 3600, _ => 1 });
            return sum;
        }
    }

    protected override void ValidAndEmptyCheck()
    {
        if (IsValid)
            return;
        foreach (var field in Fields)
            Colorize(field, isValid: false, isEmpty: false);
    }
}
