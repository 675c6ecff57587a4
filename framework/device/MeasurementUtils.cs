namespace Ostrel;

/// <summary>The units of the user's region.</summary>
public static class MeasurementUtils
{
    public static bool IsImperial => SystemCulture.Region is { IsMetric: false };
    public static bool IsFahrenheit => IsImperial;
}
