namespace Ostrel.Content;

/// <summary>A summit with even slopes.</summary>
internal sealed class MountainProfile : LandformProfile
{
    /// <summary>In radii. The outline strays from a circle, and may not stray beyond the reach.</summary>
    public const float Foot = 1.6f;

    // In radii, how round its top is.
    private const float Round = 0.15f;

    /// <param name="height">In km; a valley has less than nothing.</param>
    public MountainProfile(float height)
    {
        var top = MathF.Sqrt((Foot * Foot) + (Round * Round));
        for (var i = 0; i < Heights.Length; i++)
            Heights[i] = height * Math.Max(0, (top - MathF.Sqrt(MathEx.Square(i * Reach / Samples) + (Round * Round))) / (top - Round));
    }
}
