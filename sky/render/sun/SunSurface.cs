using System.Numerics;

namespace Ostrel.Sky;

/// <summary>
/// A star as a ball in the colours of a gradient, over which two pictures of its grain slide in opposite directions.
/// A crown appears round it in a total eclipse.
/// </summary>
public partial class SunSurface : SolidSurface
{
    private const float NoLight = 0.001f;
    private const float CrownSeconds = 0.5f;

    private static readonly PropertyId AAFactorId = "_AAFactor";

    private readonly AnimatedFloat crownVisibility = new();
    private Texture? gradientTexture;

    static SunSurface() => Engine.OnReset(() => sunIntensity = 1);

    /// <summary>The part of the Sun's disc that is seen from here: 0 in a total eclipse.</summary>
    public static float sunIntensity { get; set; } = 1;

    /// <summary>Set in the template.</summary>
    public float Speed { get; set; } = 0.3f;
    public MeshRenderer? Crown { get; set; }

    public override void Init(BaseBody baseBody, ITimeData timeData, IViewer viewer, IInfoState infoState, string mainTag)
    {
        base.Init(baseBody, timeData, viewer, infoState, mainTag);
        gradientTexture = Resources.Load<Texture>("Textures/Gradient");
    }

    public override void ConfigureLoader()
    {
        base.ConfigureLoader();
        if (LodLoader is { } loader)
            loader.MaterialTextureNameParams = StarDetail.Pictures;
    }

    public override void UpdateMaterial()
    {
        if (LoadedMaterial is not { } material)
            return;
        StarDetail.Slide(material, gradientTexture, Speed);
        var share = mainColor.A * opacity;
        if (InfoState?.SkyObject is not { } shown || !SkyObject.AreObjectsEqual(shown, solarObject))
            share *= infoFade;
        UpdateColors(mainColor with { A = share });
        Crown?.Material?.Set(StarDetail.ColorId, mainColor with { A = share * crownVisibility.Update(Clock.Delta) });
    }

    public override void UpdateTransformation()
    {
        base.UpdateTransformation();
        if (Crown == null)
            return;
        var target = sunIntensity <= NoLight ? 1 : 0;
        if (crownVisibility.target != target)
            crownVisibility.StartAnimation(target, crownVisibility.Current, Curve.NonLinear, CrownSeconds);
        if (crownVisibility.Current <= 0)
            return;
        var radius = (float)Viewer.SurfaceRadius(solarObject, timeData.Jd);
        var camera = Viewer.AstroToScene(Viewer.Position, timeData.Jd, true, false);
        var place = SceneObject.Position;
        PlaceObjectBeforeCamera(0.925f * radius, 0.4f * radius, camera, Vector3.Distance(camera, place), place, Crown.SceneObject);
    }

    protected override void OnEnable()
    {
        if (baseBody != null && IsReady)
            UpdateMaterial();
    }

    protected override void OnBeforeDraw(Camera camera)
    {
        if (baseBody != null)
            LoadedMaterial?.Set(AAFactorId, 1 + (5 * Math.Clamp(Viewer.PixelSize(solarObject, timeData.Jd) / camera.PixelHeight, 0, 1)));
    }
}
