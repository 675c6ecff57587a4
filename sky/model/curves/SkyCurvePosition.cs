namespace Ostrel.NoctovaPro.SkyCurves;

/// <summary>One moment of a curve, shared by all that is drawn there.</summary>
/// <param name="jd">The moment.</param>
/// <param name="fixedPosition">In the frame of the curve; the horizon's axes are right, up and north.</param>
public sealed class SkyCurvePosition(double jd, Vector3D fixedPosition)
{
    public double Jd => jd;
    public Vector3D FixedPosition => fixedPosition;

    /// <summary>Where it is drawn now, from the centre of the home body.</summary>
    public Vector3D Position { get; private set; }

    public void UpdatePosition(in CurveFrame now) => Position = now.ToSky(fixedPosition);
}
