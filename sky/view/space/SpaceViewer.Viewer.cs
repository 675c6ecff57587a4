/*
 * Answers the drawn objects' questions about place, turn and size from the rotation and position
 * that UpdateCamera last worked out. The camera stays at the origin, so AstroToScene moves and
 * turns the world around it instead. Around each drawing, OnBeforeCull replaces three global
 * shader values and OnDrawn puts the earlier ones back, so that the change does not reach the
 * other cameras.
 */
using System.Numerics;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

// What the drawn objects ask of their camera. Stars and names read values that follow the observer's sky; here it is always night.
public sealed partial class SpaceViewer : IViewer
{
    // Points of big elements.
    private const float SelectedSize = 10;
    private const float OrdinarySize = 6;

    /// <summary>
    /// SpaceStars counts its quads by this same limit, so the number of stars drawn agrees with
    /// what the shader is told.
    /// </summary>
    internal const float FaintestStar = 6;

    private static readonly PropertyId _limitMagnitudeId = "_LimitMagnitude", _daylightId = "_Daylight", _starDimmingId = "_StarDimming";

    /// <summary>
    /// These three hold the values found by OnBeforeCull, and mean something only until OnDrawn has
    /// put them back.
    /// </summary>
    private float _skyLimitMagnitude;
    private float _skyDaylight;
    private float _skyDimming;

    public Vector3D Position => _observerCameraPosition;
    public Vector3D ZeroPoint => _skyCore?.Navigator.Center(Jd) ?? default;
    public QuaternionD Rotation => _rotation;
    public Vector3D Up => _rotation * Vector3D.Up;
    public float UniversalFieldOfView { get; private set; }
    public double UniversalTan => _objectViewer.Tan;
    public double Tan => _objectViewer.Tan;
    public double Near => ObserverCamera.Near;
    public double Far => ObserverCamera.Far;
    public double FarMNear => Far - Near;
    public float Height => ObserverCamera.PixelHeight;
    public float UniversalHeight => Math.Max(ObserverCamera.PixelWidth, ObserverCamera.PixelHeight);
    public SkyObject? TrackedObject => _sun;

    // Nobody asks for these here.
    public float FieldOfView => 0;
    public float Scale => 0;
    public float MaxFOV => 0;
    public double UniversalCos => 0;

    /// <summary>
    /// Setting it replaces the rotation, its inverse and the direction together but leaves the
    /// position alone. The next full UpdateCamera overwrites them all.
    /// </summary>
    public Vector3D Forward
    {
        get => _observerDirection;
        set => (_rotation, _inversedRotation, _observerDirection) =
            (QuaternionD.LookRotation(value, Vector3D.Up), QuaternionD.Conjugate(QuaternionD.LookRotation(value, Vector3D.Up)), value.Normalized);
    }

    /// <summary>
    /// Without a clock this is 0, because the TimeData setter then puts 0 into _initialJd.
    /// </summary>
    private double Jd => _timeData?.Jd ?? _initialJd;

    public bool IsNeeded(SkyObject obj) => true;
    public bool IsVisible(SkyObject obj, double jd) => true;
    public float PixelSize(SkyObject obj, double jd) => (obj == _selectedObject ? SelectedSize : OrdinarySize) * Utils.NotRoundedPixelScale(1);
    public double SurfaceRadius(SkyObject obj, double jd) => 0.001;
    public int LODNumber(SolarObject solarObject, double jd) => 0;
    public float LODCoef(SolarObject solarObject, double jd, int minLOD, int maxLOD) => 1;
    public float TrajectoryAlpha(ITrajectoryObject trajectoryObject) => 1;

    /// <summary>
    /// The difference is taken and turned before it is narrowed to float. At the first distance of
    /// 2,000,000 a float moves in steps of 0.125, so narrowing the positions first would make near
    /// things jump.
    /// </summary>
    public Vector3 AstroToScene(Vector3D astroPos, bool fixedCameraMode = true, bool ignoreViewerPosition = false)
    {
        var v = ignoreViewerPosition ? astroPos : astroPos - _observerCameraPosition;
        return (Vector3)(fixedCameraMode ? _inversedRotation * v : v);
    }

    /// <summary>
    /// The date plays no part for a position, which is always taken from where the camera is now.
    /// The overload for rotations does use it.
    /// </summary>
    public Vector3 AstroToScene(Vector3D astroPos, double jd, bool fixedCameraMode = true, bool ignoreViewerPosition = false) =>
        AstroToScene(astroPos, fixedCameraMode, ignoreViewerPosition);

    public Quaternion AstroToScene(QuaternionD astroRot, bool fixedCameraMode = true) =>
        (Quaternion)(fixedCameraMode ? _inversedRotation * astroRot : astroRot);

    public Quaternion AstroToScene(QuaternionD astroRot, double jd, bool fixedCameraMode = true) =>
        (Quaternion)(fixedCameraMode ? InversedRotation(jd) * astroRot : astroRot);

    /// <summary>The view carried along with the observer's frame to another date, and inverted.</summary>
    public QuaternionD InversedRotation(double jd)
    {
        if (_skyCore?.Navigator is not { } navigator)
            return _inversedRotation;
        // Conjugating the frame of the current date leaves the view relative to the observer, and
        // the frame of the other date then carries it there. If both dates are equal the two
        // frames cancel and _rotation remains, before its vertical is set.
        var carried = navigator.LookRotation(jd) * (QuaternionD.Conjugate(navigator.LookRotation(Jd)) * _rotation);
        // A conjugate is the inverse only for a quaternion of length 1, hence the normalizing
        // first.
        return QuaternionD.Conjugate(QuaternionD.SetVertical(carried, Vector3D.Up).Normalized);
    }

    public Vector3D WorldToScreenCenteredPoint(Vector3D world) => throw new NotImplementedException();
    public double TargetFov(SkyObject obj) => throw new NotImplementedException();
    public bool UseFakeDistance(SolarObject solarObject) => throw new NotImplementedException();
    public Vector3D SceneToAstro(Vector3 scenePos, bool fixedCameraMode = true, bool ignoreViewerPosition = false) => throw new NotImplementedException();
    public QuaternionD SceneToAstro(Quaternion sceneRot, bool fixedCameraMode = true) => throw new NotImplementedException();

    protected override void OnBeforeCull(Camera own)
    {
        var globals = Shader.Globals;
        (_skyLimitMagnitude, _skyDaylight, _skyDimming) = (globals.Float(_limitMagnitudeId), globals.Float(_daylightId), globals.Float(_starDimmingId));
        globals.Set(_limitMagnitudeId, FaintestStar);
        globals.Set(_daylightId, 0f);
        globals.Set(_starDimmingId, 0f);
    }

    protected override void OnDrawn(Camera camera)
    {
        // The saved values belong to this camera's drawing. Writing them back after another
        // camera's could put old values over newer ones.
        if (camera != ObserverCamera)
            return;
        Shader.Globals.Set(_limitMagnitudeId, _skyLimitMagnitude);
        Shader.Globals.Set(_daylightId, _skyDaylight);
        Shader.Globals.Set(_starDimmingId, _skyDimming);
    }
}
