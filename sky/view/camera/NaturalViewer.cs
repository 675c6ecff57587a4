/*
 * Answers the questions of IViewer from a plain camera, without the sky's own projection. Position
 * and zero point can be replaced by delegates; rotation, field and picture size come from the
 * camera at each call, so nothing here needs updating. Scene and astronomical coordinates are the
 * same, so the conversions only change precision. "Universal" values refer to the larger side of
 * the picture, the others to its height.
 */
using System.Numerics;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>
/// A plain camera as a viewer, for small views beside the sky: the scene keeps astronomical axes, and every object is shown at its natural size.
/// </summary>
public sealed class NaturalViewer(Camera mainCamera, ITimeData timeData) : IViewer
{
    /// <summary>
    /// Looked up once, at construction. If the objects are not registered by then, it stays null,
    /// and ZeroPoint falls back to the origin unless a delegate is set.
    /// </summary>
    private readonly SolarObject? _earth = ServiceInitializer.Instance<IObjects>()?.Earth;

    /// <summary>Takes the place of the camera's own.</summary>
    public Func<Vector3D>? GetPosition { get; set; }

    /// <summary>Takes the place of the Earth's.</summary>
    public Func<Vector3D>? GetZeroPoint { get; set; }

    public Vector3D Position => GetPosition?.Invoke() ?? mainCamera.SceneObject.Position;
    public Vector3D ZeroPoint => GetZeroPoint?.Invoke() ?? _earth?.GetPosition(timeData.Jd, Vector3D.Zero) ?? default;
    public QuaternionD Rotation => mainCamera.SceneObject.Rotation;
    public Vector3D Forward => Rotation * Vector3D.Forward;
    public Vector3D Up => Rotation * Vector3D.Up;
    /// <summary>
    /// Only a picture wider than high is converted. A vertical field of 60 degrees at a
    /// height-to-width ratio of 0.5 gives tan 30° / 0.5 = 1.155, so about 98.2 degrees across the
    /// width.
    /// </summary>
    public double UniversalFOV => UniversalFovByCamera(mainCamera.FieldOfView, (double)mainCamera.PixelHeight / mainCamera.PixelWidth);
    public float UniversalFieldOfView => (float)UniversalFOV;
    public float FieldOfView => mainCamera.FieldOfView;
    public float Scale => SkyViewer.ScaleByFov(UniversalFieldOfView);
    public float MaxFOV => 90;
    public double UniversalTan => HalfTan(UniversalFieldOfView);
    public double Tan => HalfTan(FieldOfView);

    /// <summary>Of the camera's own field.</summary>
    public double UniversalCos => Math.Cos(double.DegreesToRadians(FieldOfView / 2));
    public double Near => mainCamera.Near;
    public double Far => mainCamera.Far;
    public double FarMNear => Far - Near;
    public float Height => mainCamera.PixelHeight;
    public float UniversalHeight => Math.Max(mainCamera.PixelWidth, mainCamera.PixelHeight);
    public SkyObject? TrackedObject => null;

    /// <param name="cameraFov">Degrees of the vertical field.</param>
    /// <param name="heightToWidth">Of the picture.</param>
    public static double UniversalFovByCamera(double cameraFov, double heightToWidth) =>
        heightToWidth < 1 ? double.RadiansToDegrees(2 * Math.Atan(HalfTan(cameraFov) / heightToWidth)) : cameraFov;
    /// <summary>
    /// The inverse of the method above: 98.2 degrees at a ratio of 0.5 lead back to 60. Both must
    /// treat the same ratios as upright, or a round trip would change the zoom.
    /// </summary>
    public static double CameraFovByUniversal(double universalFov, double heightToWidth) =>
        heightToWidth < 1 ? double.RadiansToDegrees(2 * Math.Atan(HalfTan(universalFov) * heightToWidth)) : universalFov;

    public Vector3D WorldToScreenCenteredPoint(Vector3D world) => MathEx.WorldToScreenCenteredPoint(world, Rotation, Tan);
    public bool IsNeeded(SkyObject obj) => true;
    public bool IsVisible(SkyObject obj, double jd) => true;
    /// <summary>
    /// Anything but a solar object gets a small fixed radius, so that PixelSize has something to
    /// work with.
    /// </summary>
    public double SurfaceRadius(SkyObject obj, double jd) => obj is SolarObject body ? body.SurfaceRadiusAtMaximalZoom : 0.001;
    /// <summary>
    /// Without a navigator the present field is returned, which leaves the zoom as it is.
    /// </summary>
    public double TargetFov(SkyObject obj) => SkyCoreBase.Navigator is { } navigator ? obj.TargetFov(Position, timeData.Jd, navigator) : FieldOfView;
    /// <summary>
    /// Levels are fixed by kind and do not depend on distance or date: 2 for satellites and
    /// missions, 5 for the Earth, 1 for the rest.
    /// </summary>
    public int LODNumber(SolarObject solarObject, double jd) =>
        solarObject is Satellite or MissionSolarObject ? 2 : solarObject is { Type: SkyObjectType.Planet, Id: BodyId.Earth } ? 5 : 1;
    public float LODCoef(SolarObject solarObject, double jd, int minLOD, int maxLOD) => 1;
    public bool UseFakeDistance(SolarObject solarObject) => false;
    public float TrajectoryAlpha(ITrajectoryObject trajectoryObject) => 1;

    public float PixelSize(SkyObject obj, double jd)
    {
        var distance = Vector3D.Distance(obj.GetPosition(jd, SkyCoreBase.Navigator), Position);
        // The size follows from radius, distance and field, but does not drop below the object's
        // own minimum, so a distant body stays visible.
        return Math.Max(SkyUtils.PixelSizeByRadius(Height, Tan, SurfaceRadius(obj, jd), distance), (obj as SolarObject).MinAllowablePixelSize());
    }

    /// <summary>
    /// The flags and the date have no effect in these conversions. Going to the scene cuts doubles
    /// to floats, so a round trip does not restore every digit.
    /// </summary>
    public Vector3 AstroToScene(Vector3D astroPos, bool fixedCameraMode = true, bool ignoreViewerPosition = false) => (Vector3)astroPos;
    public Vector3 AstroToScene(Vector3D astroPos, double jd, bool fixedCameraMode = true, bool ignoreViewerPosition = false) => (Vector3)astroPos;
    public Quaternion AstroToScene(QuaternionD astroRot, bool fixedCameraMode = true) => (Quaternion)astroRot;
    public Quaternion AstroToScene(QuaternionD astroRot, double jd, bool fixedCameraMode = true) => (Quaternion)astroRot;
    public Vector3D SceneToAstro(Vector3 scenePos, bool fixedCameraMode = true, bool ignoreViewerPosition = false) => scenePos;
    public QuaternionD SceneToAstro(Quaternion sceneRot, bool fixedCameraMode = true) => sceneRot;

    /// <summary>
    /// Takes the whole field and halves it here: 90 degrees give 1.
    /// </summary>
    private static double HalfTan(double degrees) => Math.Tan(double.DegreesToRadians(degrees / 2));
}
