/*
 * Colours a star's ball, slides its grain and shows a crown before it while the Sun is all but
 * covered. UpdateTransformation compares the shared SunIntensity with a threshold, starts the
 * crown's fade and places the crown through PlaceObjectBeforeCamera. UpdateMaterial moves that
 * fade on and writes the colours, so the crown needs both methods to run.
 */
using System.Numerics;

namespace Ostrel.Sky;

/// <summary>
/// A star as a ball in the colours of a gradient, over which two pictures of its grain slide in opposite directions.
/// A crown appears round it in a total eclipse.
/// </summary>
public partial class SunSurface : SolidSurface
{
    /// <summary>
    /// A thousandth of the disc or less counts as total.
    /// </summary>
    private const float NoLight = 0.001f;
    private const float CrownSeconds = 0.5f;

    private static readonly PropertyId _aaFactorId = "_AAFactor";

    private readonly AnimatedFloat _crownVisibility = new();
    private Texture? _gradientTexture;

    /// <summary>
    /// The value is static and would otherwise outlive a reset, leaving the crown on after an
    /// eclipse.
    /// </summary>
    static SunSurface() => Engine.OnReset(() => SunIntensity = 1);

    /// <summary>The part of the Sun's disc that is seen from here: 0 in a total eclipse.</summary>
    public static float SunIntensity { get; set; } = 1;

    /// <summary>Set in the template.</summary>
    public float Speed { get; set; } = 0.3f;
    public MeshRenderer? Crown { get; set; }

    public override void Init(BaseBody baseBody, ITimeData timeData, IViewer viewer, IInfoState infoState, string mainTag)
    {
        base.Init(baseBody, timeData, viewer, infoState, mainTag);
        _gradientTexture = Resources.Load<Texture>("Textures/Gradient");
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
        StarDetail.Slide(material, _gradientTexture, Speed);
        // A star other than the one whose information is shown is also dimmed by InfoFade, and so
        // is each star when none is shown.
        var share = MainColor.A * Opacity;
        if (InfoState?.SkyObject is not { } shown || !SkyObject.AreObjectsEqual(shown, SolarObject))
            share *= InfoFade;
        UpdateColors(MainColor with { A = share });
        // Without a crown or its material the argument isn't evaluated either, so the fade then
        // stands still.
        Crown?.Material?.Set(StarDetail.ColorId, MainColor with { A = share * _crownVisibility.Update(Clock.Delta) });
    }

    public override void UpdateTransformation()
    {
        base.UpdateTransformation();
        if (Crown == null)
            return;
        var target = SunIntensity <= NoLight ? 1 : 0;
        // Only a changed target starts a fade, or it would begin anew with each call. It sets out
        // from the current value, so one that turns back half-way doesn't jump.
        if (_crownVisibility.Target != target)
            _crownVisibility.StartAnimation(target, _crownVisibility.Current, Curve.NonLinear, CrownSeconds);
        if (_crownVisibility.Current <= 0)
            return;
        // Radius and positions must be in the scene's units, as the placing mixes them.
        var radius = (float)Viewer.SurfaceRadius(SolarObject, TimeData.Jd);
        var camera = Viewer.AstroToScene(Viewer.Position, TimeData.Jd, true, false);
        var place = SceneObject.Position;
        PlaceObjectBeforeCamera(0.925f * radius, 0.4f * radius, camera, Vector3.Distance(camera, place), place, Crown.SceneObject);
    }

    protected override void OnEnable()
    {
        // A star that is switched on again gets its present colours at once.
        if (BaseBody != null && IsReady)
            UpdateMaterial();
    }

    protected override void OnBeforeDraw(Camera camera)
    {
        // From 1 for a tiny star to 6 for one that fills the picture's height; at half the height
        // it is 3.5.
        if (BaseBody != null)
            LoadedMaterial?.Set(_aaFactorId, 1 + (5 * Math.Clamp(Viewer.PixelSize(SolarObject, TimeData.Jd) / camera.PixelHeight, 0, 1)));
    }
}
