using System.Numerics;

namespace Ostrel.Sky;

/// <summary>The glow of a planet's air: one quad that faces the camera, behind the globe and wider than it.</summary>
public class HaloSurface : FadingSurface
{
    // Below this share of half the picture's height a halo is drawn larger than it is.
    private const float SmallestSize = 0.015f;
    private const int FirstQueue = 1999;
    private const int QueuesPerBody = 10;
    private const string FakeDistance = "FAKE_DISTANCE";

    private static readonly PropertyId FakeDistanceId = "_FakeDistance";
    private static readonly PropertyId MainTexId = "_MainTex";
    private static readonly PropertyId ColorId = "_Color";
    private static readonly PropertyId WorldPositionId = "_WorldPosition";
    private static readonly PropertyId LightDirId = "_LightDir";
    private static readonly PropertyId FadeColorId = "_FadeColor";

    private static Mesh? planeMesh;

    private Material? planesMaterial;

    static HaloSurface() => Engine.OnReset(() =>
    {
        planeMesh?.Dispose();
        planeMesh = null;
    });

    /// <summary>Set in the template.</summary>
    public Texture? texture { get; set; }
    public Color color { get; set; } = new(1, 1, 1);

    /// <summary>Half the quad's side. The first halo decides for all.</summary>
    public float Radius { get; set; } = 2;

    public override void UpdateTransformation() { }

    public override void UpdateMaterial()
    {
        if (planesMaterial is not { } material)
            return;
        var share = Fade();
        material.Set(ColorId, new Color(color.R * share, color.G * share, color.B * share, color.A * share));
        material.Set(WorldPositionId, new Vector4(SceneObject.Position, 0));
        material.Set(LightDirId, new Vector4(Viewer.AstroToScene(-solarObject.GetPosition(timeData.Jd, Vector3D.zero).normalized, timeData.Jd, true, true), 0));
        ApplyKeywords(material);
    }

    public override void UpdateFadeColor(Color color) => planesMaterial?.Set(FadeColorId, color);

    protected override void OnEnable()
    {
        if (baseBody == null)
            return;
        baseBody.eventMainSurfaceWillRender += FaceCamera;
        baseBody.eventTransparentSort += Sort;
        if (planesMaterial == null)
        {
            planesMaterial = new Material(Shader.Find("Ostrel/Halo"));
            planesMaterial.Set(MainTexId, texture);
        }
        var renderer = meshRenderer ??= SceneObject.Add<MeshRenderer>();
        (renderer.SharedMaterial, renderer.Mesh) = (planesMaterial, planeMesh ??= Plane(Radius));
        UpdateMaterial();
    }

    protected override void OnUpdate() => UpdateMaterial();

    protected override void OnDisable()
    {
        if (baseBody == null)
            return;
        baseBody.eventMainSurfaceWillRender -= FaceCamera;
        baseBody.eventTransparentSort -= Sort;
    }

    protected override void OnDestroy() => planesMaterial?.Dispose();

    private void FaceCamera(WillRenderInfo info)
    {
        if (baseBody.bodyObject.UseFakeDistance && planesMaterial is { } material)
        {
            var isSmall = info.verticalScreenSize < SmallestSize;
            if (isSmall)
            {
                EnableKeyword(FakeDistance);
                material.Set(FakeDistanceId, SmallestSize / info.verticalScreenSize);
            }
            else
                DisableKeyword(FakeDistance);
            ApplyKeywords(material);
        }
        SceneObject.Rotation = (Quaternion)QuaternionD.LookRotation((SceneObject.Position - info.worldCameraPosition).Unit());
    }

    private void Sort(TransparentOrderInfo info)
    {
        if (planesMaterial is { } material)
            material.Queue = FirstQueue + (QueuesPerBody * info.order);
    }

    private static Mesh Plane(float radius)
    {
        var mesh = new Mesh { Name = "halo" };
        mesh.SetPositions([new Vector3(-radius, radius, 0), new Vector3(radius, radius, 0), new Vector3(-radius, -radius, 0), new Vector3(radius, -radius, 0)]);
        mesh.SetUv0([new Vector2(0, 1), new Vector2(1, 1), new Vector2(0, 0), new Vector2(1, 0)]);
        mesh.SetTriangles([0, 1, 2, 2, 1, 3]);
        return mesh;
    }
}
