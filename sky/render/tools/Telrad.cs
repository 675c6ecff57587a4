/*
 * Draws three rings of 0.5, 2 and 4 degrees round the middle of the observer camera's view. The
 * mesh is built once, on a sphere of radius one, and then follows the camera's position and
 * rotation, so zooming needs no rebuild. A screen change renews only the line width. Enable sets
 * the target that Fade approaches in each late update, and Fade switches the object off once both
 * alpha and target are zero.
 */
using System.Numerics;
using Ostrel.NoctovaPro.Settings;

namespace Ostrel.Sky;

/// <summary>A finder of three rings that keep their true size in the sky at every zoom.</summary>
public sealed class Telrad : ColorizedLineMesh
{
    private const int DegreesBetweenPoints = 2;

    /// <summary>Points.</summary>
    private const float LineWidth = 2;

    private ISkyCamera? _skyViewer;
    private ISkySettings? _settings;
    private float _alpha;
    private int _targetAlpha;

    /// <summary>Degrees.</summary>
    public static IReadOnlyList<float> DiameterAngles { get; } = [0.5f, 2, 4];

    /// <summary>The sky camera in whose middle the rings stand.</summary>
    public Camera? MainCamera { get; set; }

    private ISkyCamera? SkyViewer => _skyViewer ??= SkyCoreBase.Viewer as ISkyCamera;

    /// <summary>Pixels, for one of the rings.</summary>
    public float Diameter(int i) => SkyViewer is { } viewer ? DiameterAngles[i] * viewer.Width / viewer.HorizontalFieldOfView : 0;

    /// <summary>Whether the smallest ring fits on the screen at a zoom scale.</summary>
    public static bool IsVisible(float scale)
    {
        if (SkyCoreBase.Viewer is not ISkyCamera viewer)
            return false;
        var (width, height) = ((float)SkyScreen.Width, (float)SkyScreen.Height);
        var halfTan = MathF.Tan(float.DegreesToRadians(viewer.FovByScale(scale) / 2));
        // Widens the vertical field to the horizontal one through tangents. On a square screen of
        // 1000 pixels, the diagonal is 1414: a field of 0.4 degrees gives a ring of 1250, which
        // passes, and 0.3 gives 1667, which does not.
        var horizontal = 2 * float.RadiansToDegrees(MathF.Atan(halfTan * width / height));
        return new Vector2(width, height).Length() >= DiameterAngles[0] * width / horizontal;
    }

    public void UpdateColor() => SetColor(Styles.Instance.ColorByKey("telradColor"));

    public void Enable(bool enable, bool force)
    {
        _targetAlpha = enable ? 1 : 0;
        // An inactive object gets no late update, so it must be active before it can fade in.
        if (enable)
            SceneObject.Active = true;
        if (force)
            Fade();
    }

    protected override void OnCreate()
    {
        MainCamera ??= SceneObject.FindAny("ObserverCamera")?.Get<Camera>();
        _settings = ServiceInitializer.Instance<ISkySettings>();
        foreach (var diameter in DiameterAngles)
        {
            // Sine and cosine of half the angle put each point at distance one from the camera:
            // the ring of 4 degrees has radius 0.035 at depth 0.999.
            var (radius, distance) = MathF.SinCos(float.DegreesToRadians(diameter / 2));
            AddVertices(Ring(radius, distance), default, true);
        }
        FinishMesh();
        UpdateColor();
    }

    protected override void OnEnable()
    {
        SkyScreen.Changed += UpdateWidth;
        UpdateWidth();
    }

    protected override void OnDisable() => SkyScreen.Changed -= UpdateWidth;

    protected override void OnLateUpdate()
    {
        Fade();
        if (MainCamera is { } camera)
            (SceneObject.Position, SceneObject.Rotation) = (camera.SceneObject.Position, camera.SceneObject.Rotation);
    }

    /// <summary>A circle round the z axis.</summary>
    internal static Vector3[] Ring(float radius, float distance)
    {
        // 180 points, from 0 to 358 degrees; the first is not repeated at the end. RulerMesh calls
        // this too, with a radius in pixels and no depth.
        var points = new Vector3[360 / DegreesBetweenPoints];
        for (var i = 0; i < points.Length; i++)
        {
            var (sin, cos) = MathF.SinCos(float.DegreesToRadians(i * DegreesBetweenPoints));
            points[i] = new(radius * sin, radius * cos, distance);
        }
        return points;
    }

    private void UpdateWidth() => SetLineWidth(LineWidth * Utils.PixelScale(0));

    private void Fade()
    {
        MathEx.GoTo(ref _alpha, _targetAlpha, _settings?.TemporarilyDisableEffects.Value == true ? 1 : Clock.Delta);
        SetAlpha(_alpha);
        SceneObject.Active = _alpha > 0 || _targetAlpha > 0;
    }
}
