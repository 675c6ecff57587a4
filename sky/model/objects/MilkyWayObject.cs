namespace Ostrel.Sky;

/// <summary>The Milky Way, placed at its centre.</summary>
public sealed class MilkyWayObject : StaticObject
{
    private const double PlaneAngle = -60.2;

    public MilkyWayObject() => (ra, dec) = (17.76112f, -29.007805f);

    public override SkyObjectType type => SkyObjectType.DeepSpace;
    public override double fakeDistance => 30;

    /// <summary>Forward to the centre, up to the galactic north pole.</summary>
    public QuaternionD PlaneRotationInEclipticSystem => QuaternionD.LookRotation(
        SkyUtils.RaDecToWorld(ra, dec), QuaternionD.AngleAxis(double.DegreesToRadians(PlaneAngle), Vector3D.forward) * Vector3D.up);

    public QuaternionD PlaneRotation(double JD, INavigator navigator) => navigator.LookRotation(JD).Inverse() * PlaneRotationInEclipticSystem;
}
