namespace Ostrel;

/// <summary>A range of numbers; animations use it as their part of a longer way.</summary>
public record struct MinMax(float Min, float Max)
{
    public readonly float RandomValue => RandomSource.Range(Min, Max);
    public readonly float Clamp(float value) => value < Min ? Min : value > Max ? Max : value;
}
