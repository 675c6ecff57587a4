namespace Ostrel;

/// <summary>For a coordinate in one field.</summary>
public sealed class CoordinateValidatorDDD : CoordinateValidator
{
    public override bool IsValid => Fields[0].IsValid;
    public override bool IsEmpty => Fields[0].IsEmpty;
    public override double? ParseResult => Fields[0].ParseResult;
}
