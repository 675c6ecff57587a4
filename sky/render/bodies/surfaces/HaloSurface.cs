/*
 * Draws the glow on a flat quad whose mesh is shared by the halos, while each halo owns its
 * material. OnEnable joins two events of the body and makes the material on first use; OnDisable
 * leaves the events again. Every update takes the fade on and writes colour, position and light,
 * whereas the turn towards the camera and the place in the drawing order come from the body's
 * events.
 */
using System.Numerics;

namespace Ostrel.Sky;

/// <summary>The glow of a planet's air: one quad that faces the camera, behind the globe and wider than it.</summary>
public class HaloSurface : FadingSurface
{
    // Below this share of half the picture's height a halo is drawn larger than it is.
    private const float SmallestSize = 0.015f;
    /// <summary>
    /// An order of 3 gives queue 1999 + 30 = 2029, which leaves ten queues between neighbouring
    /// bodies.
    /// </summary>
    private const int FirstQueue = 1999;
    private const int QueuesPerBody = 10;
    private const string FakeDistance = "FAKE_DISTANCE";

    private static readonly PropertyId _fakeDistanceId = "_FakeDistance";
    private static readonly PropertyId _mainTexId = "_MainTex";
    private static readonly PropertyId _colorId = "_Color";
    private static readonly PropertyId _worldPositionId = "_WorldPosition";
    private static readonly PropertyId _lightDirId = "_LightDir";
    private static readonly PropertyId _fadeColorId = "_FadeColor";

    /// <summary>
    /// Built by the first halo enabled, from its Radius, and kept when that halo goes; only an
    /// engine reset disposes of it, and the next OnEnable builds it anew.
    /// </summary>
    private static Mesh? _planeMesh;

    private Material? _planesMaterial;

    static HaloSurface() => Engine.OnReset(() =>
    {
        _planeMesh?.Dispose();
        _planeMesh = null;
    });

    /// <summary>Set in the template.</summary>
    public Texture? Texture { get; set; }
    public Color Color { get; set; } = new(1, 1, 1);

    /// <summary>Half the quad's side. The first halo decides for all.</summary>
    public float Radius { get; set; } = 2;

    public override void UpdateTransformation() { }

    public override void UpdateMaterial()
    {
        if (_planesMaterial is not { } material)
            return;
        // Fade moves the animation on by the frame's time, so an extra call to UpdateMaterial
        // within a frame also speeds up the fade. The share scales red, green and blue as well as
        // alpha.
        var share = Fade();
        material.Set(_colorId, new Color(Color.R * share, Color.G * share, Color.B * share, Color.A * share));
        material.Set(_worldPositionId, new Vector4(SceneObject.Position, 0));
        material.Set(_lightDirId, new Vector4(Viewer.AstroToScene(-SolarObject.GetPosition(TimeData.Jd, Vector3D.Zero).Normalized, TimeData.Jd, true, true), 0));
        ApplyKeywords(material);
    }

    public override void UpdateFadeColor(Color color) => _planesMaterial?.Set(_fadeColorId, color);

    protected override void OnEnable()
    {
        if (BaseBody == null)
            return;
        BaseBody.EventMainSurfaceWillRender += FaceCamera;
        BaseBody.EventTransparentSort += Sort;
        if (_planesMaterial == null)
        {
            // The material outlives disabling and is disposed of in OnDestroy. Texture is read
            // only here, so a picture set later doesn't reach it.
            _planesMaterial = new Material(Shader.Find("Ostrel/Halo"));
            _planesMaterial.Set(_mainTexId, Texture);
        }
        var renderer = MeshRenderer ??= SceneObject.Add<MeshRenderer>();
        (renderer.SharedMaterial, renderer.Mesh) = (_planesMaterial, _planeMesh ??= Plane(Radius));
        UpdateMaterial();
    }

    protected override void OnUpdate() => UpdateMaterial();

    protected override void OnDisable()
    {
        if (BaseBody == null)
            return;
        BaseBody.EventMainSurfaceWillRender -= FaceCamera;
        BaseBody.EventTransparentSort -= Sort;
    }

    protected override void OnDestroy() => _planesMaterial?.Dispose();

    private void FaceCamera(WillRenderInfo info)
    {
        if (BaseBody.BodyObject.UseFakeDistance && _planesMaterial is { } material)
        {
            var isSmall = info.VerticalScreenSize < SmallestSize;
            if (isSmall)
            {
                EnableKeyword(FakeDistance);
                // The factor that brings the halo up to the smallest size: at a screen size of
                // 0.005 it is 0.015 / 0.005 = 3.
                material.Set(_fakeDistanceId, SmallestSize / info.VerticalScreenSize);
            }
            else
                DisableKeyword(FakeDistance);
            ApplyKeywords(material);
        }
        // Looks along the line from the camera to the halo, so it has to be redone whenever either
        // moves.
        SceneObject.Rotation = (Quaternion)QuaternionD.LookRotation((SceneObject.Position - info.WorldCameraPosition).Unit());
    }

    private void Sort(TransparentOrderInfo info)
    {
        if (_planesMaterial is { } material)
            material.Queue = FirstQueue + (QueuesPerBody * info.Order);
    }

    private static Mesh Plane(float radius)
    {
        var mesh = new Mesh { Name = "halo" };
        // Top left, top right, bottom left, bottom right; the two triangles share the diagonal
        // from corner 1 to corner 2.
        mesh.SetPositions([new Vector3(-radius, radius, 0), new Vector3(radius, radius, 0), new Vector3(-radius, -radius, 0), new Vector3(radius, -radius, 0)]);
        mesh.SetUv0([new Vector2(0, 1), new Vector2(1, 1), new Vector2(0, 0), new Vector2(1, 0)]);
        mesh.SetTriangles([0, 1, 2, 2, 1, 3]);
        return mesh;
    }
}
