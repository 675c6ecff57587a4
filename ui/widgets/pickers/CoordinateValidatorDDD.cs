namespace Ostrel;

/// <summary>For a coordinate in one field.</summary>
public sealed class CoordinateValidatorDDD : CoordinateValidator
{
    /// <summary>Null for a height, which is only a number.</summary>
    public bool? IsLongitude { get; set; }

    public override bool IsValid => Fields[0].IsValid;
    public override bool IsEmpty => Fields[0].IsEmpty;
    public override double? ParseResult => Fields[0].ParseResult;

    protected override void Read(CoordinateField field, string text)
    {
        base.Read(field, text);
        if (IsLongitude is { } isLongitude && text.Length > 0)
            field.ParseResult = CoordinateText.Read(text, isLongitude);
    }
}
