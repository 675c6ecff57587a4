namespace Ostrel.NoctovaPro;

/// <summary>Looks at one object from outside.</summary>
public static class ObjectViewer
{
    /// <summary>A rubber band: beyond the limits the excess is pressed to less than a doubling or a halving.</summary>
    public static double ClampedTan(double tan, double min, double max)
    {
        if (min <= tan && tan <= max) return tan;
        var limit = Math.Max(Math.Min(tan, max), min);
        if (limit <= 0) return tan;
        var excess = (tan / limit) - 1;
        var pressed = Math.Abs(excess) / (Math.Abs(excess) + 1);
        return Math.Max(Math.Min(limit * (1 + (Math.Sign(excess) * pressed)), 2 * max), min / 2);
    }
}
