namespace Ostrel.Sky;

/// <summary>
/// The exact axes of the galaxy, J2000: what is drawn of it must meet its own stars, which the <see cref="MilkyWayObject"/> only nearly does.
/// </summary>
public static class GalacticAxes
{
    /// <summary>Forward to the centre, up to the galactic north pole, in the axes of the ecliptic.</summary>
    public static QuaternionD Rotation { get; } =
        QuaternionD.LookRotation(SkyUtils.RaDecToWorld(17.760333, -28.93617), SkyUtils.RaDecToWorld(192.85948 / 15, 27.12825));
}
