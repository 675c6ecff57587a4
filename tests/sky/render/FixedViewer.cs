/*
 * Stands in for the application's viewer: its place comes from the navigator at the date that the
 * delegate gives, and its direction from Rotation, which a test sets itself or through Look. The
 * field of view is kept for the longer side of the screen, and the vertical one is derived from
 * it. The conversions between sky and scene build on Position and Rotation. Look uses the date at
 * the moment of the call, so it has to be called again after the clock has moved.
 */
using System.Numerics;
using Ostrel.Sky;

namespace Ostrel.Tests;

/// <summary>A viewer that looks where a test turns it, through a camera of its own.</summary>
internal sealed class FixedViewer(INavigator navigator, Func<double> jd) : IViewer
{
    /// <summary>
    /// The delegate is asked at each reading, so the place follows the clock although Rotation
    /// stays as it was.
    /// </summary>
    public Vector3D Position => navigator.Position(jd());
    public Vector3D ZeroPoint => navigator.Center(jd());
    public QuaternionD Rotation { get; set; } = QuaternionD.Identity;
    public Vector3D Forward => Rotation * Vector3D.Forward;
    public Vector3D Up => Rotation * Vector3D.Up;
    public float UniversalFieldOfView { get; set; } = 60;
    /// <summary>
    /// The vertical angle. On a screen of 1280 by 800 a universal field of 90 degrees has a tangent
    /// of 1, Tan is 0.625, and this gives about 64 degrees.
    /// </summary>
    public float FieldOfView => (float)double.RadiansToDegrees(2 * Math.Atan(Tan));
    /// <summary>
    /// Zero at a field of 90 degrees, growing as the field narrows, and negative for wider ones.
    /// </summary>
    public float Scale => (float)(Math.Log2(UniversalTan) / -28);
    public float MaxFOV => 150;
    public double UniversalTan => Math.Tan(double.DegreesToRadians(UniversalFieldOfView / 2));
    public double Tan => UniversalTan * SkyScreen.Height / UniversalHeight;
    public double UniversalCos => Math.Cos(double.DegreesToRadians(UniversalFieldOfView / 2));
    public double Near => 0.03;
    public double Far => 1 << 25;
    public double FarMNear => Far - Near;
    public float Height => SkyScreen.Height;
    public float UniversalHeight => Math.Max(SkyScreen.Width, SkyScreen.Height);
    public SkyObject? TrackedObject { get; set; }

    /// <summary>Looks at a place over the horizon, in degrees.</summary>
    public void Look(double azimuth, double altitude) => Rotation = navigator.LookRotation(jd())
        * QuaternionD.AngleAxis(double.DegreesToRadians(azimuth), Vector3D.Up) * QuaternionD.AngleAxis(double.DegreesToRadians(-altitude), Vector3D.Right);

    public Vector3D WorldToScreenCenteredPoint(Vector3D world)
    {
        // The argument is taken as a direction from the viewer, as Position is not subtracted.
        // Height / 2 / Tan is the number of pixels for a tangent of 1, the same along both axes; Y
        // counts upwards from the middle. What is not in front comes back with Z = -1, so callers
        // must look at Z before they use X and Y.
        var v = Rotation.Inverse() * world;
        return v.Z <= 0 ? new Vector3D(0, 0, -1) : new Vector3D(v.X / v.Z / Tan * Height / 2, v.Y / v.Z / Tan * Height / 2, 1);
    }

    /// <summary>
    /// Subtracts the viewer's place while the numbers are still doubles, and turns the result into
    /// the viewer's frame unless the camera itself is to turn.
    /// </summary>
    public Vector3 AstroToScene(Vector3D astroPos, bool fixedCameraMode = true, bool ignoreViewerPosition = false)
    {
        var v = ignoreViewerPosition ? astroPos : astroPos - Position;
        return (Vector3)(fixedCameraMode ? Rotation.Inverse() * v : v);
    }

    /// <summary>
    /// The date is ignored: the place is the one at the viewer's current date.
    /// </summary>
    public Vector3 AstroToScene(Vector3D astroPos, double date, bool fixedCameraMode = true, bool ignoreViewerPosition = false) =>
        AstroToScene(astroPos, fixedCameraMode, ignoreViewerPosition);
    public Quaternion AstroToScene(QuaternionD astroRot, bool fixedCameraMode = true) =>
        (Quaternion)(fixedCameraMode ? Rotation.Inverse() * astroRot : astroRot);
    public Quaternion AstroToScene(QuaternionD astroRot, double date, bool fixedCameraMode = true) => AstroToScene(astroRot, fixedCameraMode);
    /// <summary>
    /// Undoes AstroToScene, hence the reverse order: first the turn, then the viewer's place.
    /// </summary>
    public Vector3D SceneToAstro(Vector3 scenePos, bool fixedCameraMode = true, bool ignoreViewerPosition = false) =>
        (fixedCameraMode ? Rotation * (Vector3D)scenePos : scenePos) + (ignoreViewerPosition ? Vector3D.Zero : Position);
    public QuaternionD SceneToAstro(Quaternion sceneRot, bool fixedCameraMode = true) => fixedCameraMode ? Rotation * (QuaternionD)sceneRot : sceneRot;

    /// <summary>
    /// From here on the answers are constants that depend on neither object nor date.
    /// </summary>
    public bool IsNeeded(SkyObject obj) => false;
    public bool IsVisible(SkyObject obj, double date) => true;
    public float PixelSize(SkyObject obj, double date) => 1;
    public double SurfaceRadius(SkyObject obj, double date) => 1;
    public double TargetFov(SkyObject obj) => 1;
    public int LODNumber(SolarObject solarObject, double date) => 0;
    public float LODCoef(SolarObject solarObject, double date, int minLOD, int maxLOD) => 0;
    public bool UseFakeDistance(SolarObject solarObject) => false;
    public float TrajectoryAlpha(ITrajectoryObject trajectoryObject) => 0;
}
