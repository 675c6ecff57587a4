namespace Ostrel.Astronomy.Planets.Theories;

/// <summary>How the orbit plane lies in the reference frame.</summary>
public sealed partial class EllipticalOrbit
{
    private static readonly Vector3D _towardsApocentre = new(-1, 0, 0);

    /// <summary>The centre of the ellipse, in kilometres from the primary.</summary>
    public Vector3D EllipseCenter => ToReference(-Eccentricity * PericenterDistance / (1 - Eccentricity), 0);

    /// <summary>The rotation for three angles in degrees; the argument of pericentre acts first.</summary>
    public static QuaternionD PlaneRotation(double inclination, double ascendingNode, double argOfPeriapsis) =>
        QuaternionD.ZRotation(ascendingNode * RadiansPerDegree)
        * QuaternionD.XRotation(inclination * RadiansPerDegree)
        * QuaternionD.ZRotation(argOfPeriapsis * RadiansPerDegree);

    /// <summary>The rotation for a direction of the major axis and a turn about it in radians.</summary>
    public static QuaternionD PlaneRotation(Vector3D ellipseAxis, double tilt) =>
        QuaternionD.AngleAxis(Math.PI / 2, _towardsApocentre)
        * QuaternionD.AngleAxis(tilt, ellipseAxis)
        * QuaternionD.FromToRotation(_towardsApocentre, ellipseAxis);

    /// <summary>The rotation for a direction of the major axis and the side that is up.</summary>
    public static QuaternionD PlaneRotation(Vector3D ellipseAxis, Vector3D ellipseUp)
    {
        QuaternionD alongAxis = QuaternionD.FromToRotation(_towardsApocentre, ellipseAxis);
        return QuaternionD.AngleAxis(Math.PI / 2, _towardsApocentre)
            * QuaternionD.FromToRotation(alongAxis * Vector3D.Forward, ellipseUp)
            * alongAxis;
    }

    /// <summary>Takes over changed angles.</summary>
    public void RefreshPlaneRotation() => OrbitPlaneRotation = PlaneRotation(Inclination, AscendingNode, ArgOfPeriapsis);

    public void SetPlaneRotation(Vector3D ellipseAxis, double tilt) => OrbitPlaneRotation = PlaneRotation(ellipseAxis, tilt);

    public void SetPlaneRotation(Vector3D ellipseAxis, Vector3D ellipseUp) =>
        OrbitPlaneRotation = PlaneRotation(ellipseAxis, ellipseUp);
}
