namespace Ostrel.Astronomy.Planets.Theories;

/// <summary>How the orbit plane lies in the reference frame.</summary>
public sealed partial class EllipticalOrbit
{
    private static readonly Vector3D TowardsApocentre = new(-1, 0, 0);

    /// <summary>The centre of the ellipse, in kilometres from the primary.</summary>
    public Vector3D ellipseCenter => ToReference(-eccentricity * pericenterDistance / (1 - eccentricity), 0);

    /// <summary>The rotation for three angles in degrees; the argument of pericentre acts first.</summary>
    public static QuaternionD PlaneRotation(double inclination, double ascendingNode, double argOfPeriapsis) =>
        QuaternionD.ZRotation(ascendingNode * RadiansPerDegree)
        * QuaternionD.XRotation(inclination * RadiansPerDegree)
        * QuaternionD.ZRotation(argOfPeriapsis * RadiansPerDegree);

    /// <summary>The rotation for a direction of the major axis and a turn about it in radians.</summary>
    public static QuaternionD PlaneRotation(Vector3D ellipseAxis, double tilt) =>
        QuaternionD.AngleAxis(Math.PI / 2, TowardsApocentre)
        * QuaternionD.AngleAxis(tilt, ellipseAxis)
        * QuaternionD.FromToRotation(TowardsApocentre, ellipseAxis);

    /// <summary>The rotation for a direction of the major axis and the side that is up.</summary>
    public static QuaternionD PlaneRotation(Vector3D ellipseAxis, Vector3D ellipseUp)
    {
        QuaternionD alongAxis = QuaternionD.FromToRotation(TowardsApocentre, ellipseAxis);
        return QuaternionD.AngleAxis(Math.PI / 2, TowardsApocentre)
            * QuaternionD.FromToRotation(alongAxis * Vector3D.forward, ellipseUp)
            * alongAxis;
    }

    /// <summary>Takes over changed angles.</summary>
    public void RefreshPlaneRotation() => orbitPlaneRotation = PlaneRotation(inclination, ascendingNode, argOfPeriapsis);

    public void SetPlaneRotation(Vector3D ellipseAxis, double tilt) => orbitPlaneRotation = PlaneRotation(ellipseAxis, tilt);

    public void SetPlaneRotation(Vector3D ellipseAxis, Vector3D ellipseUp) =>
        orbitPlaneRotation = PlaneRotation(ellipseAxis, ellipseUp);
}
