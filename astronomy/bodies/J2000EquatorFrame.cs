namespace Ostrel.Astronomy;

/// <summary>The mean equator and equinox of J2000.</summary>
public sealed class J2000EquatorFrame : ReferenceFrame
{
    /// <summary>The obliquity of J2000, 23.4392911 degrees.</summary>
    private static readonly QuaternionD _j2000EquatorFrameRotation = QuaternionD.XRotation(0.4090928022894658);

    public QuaternionD GetOrientation(double tjd) => _j2000EquatorFrameRotation;
}
