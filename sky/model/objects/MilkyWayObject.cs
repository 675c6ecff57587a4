namespace Ostrel.Sky;

/// <summary>The Milky Way, placed at its centre.</summary>
public sealed class MilkyWayObject : StaticObject
{
    private const double PlaneAngle = -60.2;

    public MilkyWayObject() => (Ra, Dec) = (17.76112f, -29.007805f);

    public override SkyObjectType Type => SkyObjectType.DeepSpace;
    public override double FakeDistance => 30;

    /// <summary>Forward to the centre, up to the galactic north pole.</summary>
    public QuaternionD PlaneRotationInEclipticSystem => QuaternionD.LookRotation(
        SkyUtils.RaDecToWorld(Ra, Dec), QuaternionD.AngleAxis(double.DegreesToRadians(PlaneAngle), Vector3D.Forward) * Vector3D.Up);

    public QuaternionD PlaneRotation(double jd, INavigator navigator) => navigator.LookRotation(jd).Inverse() * PlaneRotationInEclipticSystem;
}
