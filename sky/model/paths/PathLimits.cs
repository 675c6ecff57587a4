namespace Ostrel.Sky;

/// <summary>Longer and wider orbits are drawn as if they were of this size.</summary>
public static class PathLimits
{
    /// <summary>Days.</summary>
    public const double MaxPeriod = 1e7;

    /// <summary>Earth radii.</summary>
    public const double MaxSize = 1e8;
}
