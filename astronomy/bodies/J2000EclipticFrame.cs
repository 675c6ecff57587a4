namespace Ostrel.Astronomy;

/// <summary>The mean ecliptic and equinox of J2000, in which all positions are kept.</summary>
public sealed class J2000EclipticFrame : ReferenceFrame
{
    public QuaternionD GetOrientation(double tjd) => QuaternionD.Identity;
}
