using System.Numerics;

namespace Ostrel.Sky;

/// <summary>The sky camera, as whatever is drawn sees it.</summary>
/// <remarks>
/// Fields of view are in degrees; the universal one reaches across the longer side of the screen.
/// Positions on the screen are pixels from its centre, y up, with
/// z = 1 before the camera and (0, 0, -1) behind it. With a fixed camera the scene is turned instead of the camera.
/// </remarks>
public interface IViewer
{
    Vector3D Position { get; }

    /// <summary>The centre of the home body now.</summary>
    Vector3D ZeroPoint { get; }
    QuaternionD Rotation { get; }
    Vector3D Forward { get; }
    Vector3D Up { get; }
    float UniversalFieldOfView { get; }

    /// <summary>Vertical.</summary>
    float FieldOfView { get; }

    /// <summary>0 is a universal field of 90 degrees; each 1/28 halves the tangent of its half.</summary>
    float Scale { get; }
    float MaxFOV { get; }

    /// <summary>Of half the universal field of view.</summary>
    double UniversalTan { get; }

    /// <summary>Of half the vertical field of view.</summary>
    double Tan { get; }
    double UniversalCos { get; }
    double Near { get; }
    double Far { get; }
    double FarMNear { get; }

    /// <summary>Pixels.</summary>
    float Height { get; }

    /// <summary>Pixels of the longer side.</summary>
    float UniversalHeight { get; }
    Vector3D WorldToScreenCenteredPoint(Vector3D world);

    /// <summary>This frame is drawn for a picture of the sky, which has no controls before it.</summary>
    bool ScreenCapturing => false;

    /// <summary>The sky is covered, and hardly anything has changed since it was last arranged: what only draws it needn't look what is in view.</summary>
    bool IsResting => false;

    /// <summary>What the view follows.</summary>
    SkyObject? TrackedObject { get; }

    /// <summary>Whether to keep what the object is drawn with.</summary>
    bool IsNeeded(SkyObject obj);
    bool IsVisible(SkyObject obj, double jd);

    /// <summary>Diameter on the screen, as the eye takes it: of a disc, or of the light that stands for it.</summary>
    float PixelSize(SkyObject obj, double jd);

    /// <summary>The diameter of its globe or model. While that is too small to be shown, about the smallest size at which it is.</summary>
    float GlobeSize(SkyObject obj, double jd) => PixelSize(obj, jd);

    /// <summary>The radius that the body is drawn with.</summary>
    double SurfaceRadius(SkyObject obj, double jd);

    /// <summary>The field that frames the object when it is chosen.</summary>
    double TargetFov(SkyObject obj);
    int LODNumber(SolarObject solarObject, double jd);
    float LODCoef(SolarObject solarObject, double jd, int minLOD, int maxLOD);
    bool UseFakeDistance(SolarObject solarObject);
    float TrajectoryAlpha(ITrajectoryObject trajectoryObject);
    Vector3 AstroToScene(Vector3D astroPos, bool fixedCameraMode = true, bool ignoreViewerPosition = false);
    Vector3 AstroToScene(Vector3D astroPos, double jd, bool fixedCameraMode = true, bool ignoreViewerPosition = false);
    Quaternion AstroToScene(QuaternionD astroRot, bool fixedCameraMode = true);
    Quaternion AstroToScene(QuaternionD astroRot, double jd, bool fixedCameraMode = true);
    Vector3D SceneToAstro(Vector3 scenePos, bool fixedCameraMode = true, bool ignoreViewerPosition = false);
    QuaternionD SceneToAstro(Quaternion sceneRot, bool fixedCameraMode = true);
}
