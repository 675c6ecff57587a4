using System.Numerics;

namespace Ostrel.Sky;

/// <summary>
/// The boiling surface of a star. It tells the other layers of the star how each camera sees it,
/// and carries the light that an eclipse leaves round the Sun.
/// </summary>
public class NewStarSurface : BaseLoadingSurface
{
    /// <summary>A star below this share of half the picture's height is drawn larger than it is.</summary>
    public const float SmallestSize = 0.015f;
    public const string FakeDistance = "FAKE_DISTANCE";

    private const int FirstQueue = 2000, QueuesPerBody = 10;

    // Ten seconds before the Sun is gone, its last bead still outshines most of the corona.
    private const float CoronaComesLate = 5;

    private static readonly PropertyId _powerId = "_Power", _densityId = "_Density",
        _animPhaseId = "_AnimPhase", _detailColorId = "_DetailColor", _detail2ColorId = "_Detail2Color",
        _activityColorId = "_ActivityColor", _fakeDistanceId = "_FakeDistance", _colorId = "_Color", _brightnessId = "_Brightness";

    private readonly WillRenderInfo _info = new();

    /// <summary>Set in the template.</summary>
    public int RenderQueueOffset { get; set; }
    public float Power { get; set; } = 3;
    public float Density { get; set; } = 10;
    public float AnimationSpeed { get; set; } = 10;
    public MeshRenderer? EclipseGlow { get; set; }

    /// <summary>0 without an eclipse, 1 in a total one.</summary>
    public float EclipseGlowAlpha { get; set; }
    public Vector3 DetailColor { get; set; }
    public Vector3 Detail2Color { get; set; }
    public Vector3 ActivityColor { get; set; }

    public override void ConfigureLoader()
    {
        if (Loader is not LodResourceLoaderObject loader)
            return;
        (loader.NeededLOD, loader.MaterialLoaded, loader.MeshPath, loader.MeshAndMaterialAreNotSynced) =
            (LODNumber, LoadingComplete, Path.Combine("Planets", "Default"), true);
    }

    public override void LoadingComplete(int lod)
    {
        base.LoadingComplete(lod);
        if (this.IsAlive())
            UpdateColors();
    }

    public void UpdateColors()
    {
        if (LoadedMaterial is not { } material)
            return;
        material.Set(_powerId, Power);
        material.Set(_detailColorId, new Vector4(DetailColor, 0));
        material.Set(_detail2ColorId, new Vector4(Detail2Color, 0));
        material.Set(_activityColorId, new Vector4(ActivityColor, 0));
    }

    // It shines by itself: no light falls on it.
    public override void UpdateMaterial()
    {
        if (LoadedMaterial is not { } material)
            return;

        // In a total eclipse nothing of it is seen, also while the Moon still waits for its pictures.
        var seen = SunSurface.SunIntensity > 0 ? Opacity : 0;
        material.Set(_densityId, seen * Density);
        var tint = Tint();
        material.Set(_colorId, new Color(MainColor.R * tint.R, MainColor.G * tint.G, MainColor.B * tint.B, MainColor.A * seen));
        material.Set(_animPhaseId, AnimationPhase((float)Clock.Game / AnimationSpeed));
        ApplyKeywords(material);
        if (EclipseGlow?.Material is not { } glow)
            return;
        var darkness = MathF.Pow(1 - SunSurface.LastHalfMinute(SunSurface.SunIntensity), CoronaComesLate);
        EclipseGlow.Enabled = darkness > 0;
        glow.Set(_colorId, MainColor with { A = MainColor.A * Opacity * EclipseGlowAlpha });

        glow.Set(_brightnessId, CoronaLight(Viewer.PixelSize(SolarObject, TimeData.Jd)) * darkness);
    }

    /// <summary>The picture holds half of the light. A large one would be a white sheet with it all.</summary>
    /// <param name="pixels">Of the Sun's disc.</param>
    private static float CoronaLight(float pixels)
    {
        ReadOnlySpan<(float Pixels, float Light)> knots = [(16, 1.7f), (60, 1.1f), (150, 1), (700, 0.7f)];
        for (var i = 1; i < knots.Length; i++)
        {
            var (from, to) = (knots[i - 1], knots[i]);
            if (pixels < to.Pixels)
                return float.Lerp(from.Light, to.Light, Math.Clamp((pixels - from.Pixels) / (to.Pixels - from.Pixels), 0, 1));
        }
        return knots[^1].Light;
    }

    /// <summary>What the air makes of its light.</summary>
    private Color Tint()
    {
        // How much brighter than white the shader draws it from afar.
        const float Brighter = 1.7f;
        var (disc, _, blinds) = SunTone.Seen(SkyBehind.Atmosphere?.HeightThroughAir(SolarObject, TimeData.Jd) ?? 90);
        if (blinds >= 1)
            return new(1, 1, 1);

        // As the shader has it: how far one sees only that it shines. Nearer by, its surface has most of the colours of a low Sun already.
        var shines = Math.Clamp((160 / Math.Max(Viewer.PixelSize(SolarObject, TimeData.Jd), 1)) - 0.35f, 0, 1);
        var gain = float.Lerp(float.Lerp(1, 1 / Brighter, shines), 1, blinds);
        return new(disc.R * gain, float.Lerp((1 + (3 * disc.G)) / 4, disc.G, shines) * gain, float.Lerp((1 + (3 * disc.B)) / 4, disc.B, shines) * gain);
    }

    /// <summary>Two pictures of the same grain run half a cycle apart, and each is seen while the other starts anew.</summary>
    public static Vector4 AnimationPhase(float time)
    {
        var first = Math.Clamp(time - (MathF.Floor(2 * time) * 0.5f), 0, 0.5f);
        var second = first + 0.5f;
        var share = (2 * second) - (2 * MathF.Floor(second));
        return new Vector4(first, second, share >= 0 ? 1 - Math.Abs(Math.Min(share, 2) - 1) : 0, 0);
    }

    public override void UpdateTransformation()
    {
        if (EclipseGlow == null || EclipseGlowAlpha <= 0)
            return;
        var radius = (float)Viewer.SurfaceRadius(SolarObject, TimeData.Jd);
        var camera = Viewer.AstroToScene(Viewer.Position, TimeData.Jd, true, false);
        var place = SceneObject.Position;
        SunSurface.PlaceObjectBeforeCamera(0.925f * radius, 0.4f * radius, camera, Vector3.Distance(camera, place), place, EclipseGlow.SceneObject);
    }

    protected override void OnEnable()
    {
        if (BaseBody == null)
            return;
        BaseBody.EventMainSurfaceWillRender += OnMainSurfaceWillRender;
        BaseBody.EventTransparentSort += OnTransparentSorted;

        // It is drawn in this frame and updated in the next.
        UpdateMaterial();
    }

    protected override void OnDisable()
    {
        if (BaseBody == null)
            return;
        BaseBody.EventMainSurfaceWillRender -= OnMainSurfaceWillRender;
        BaseBody.EventTransparentSort -= OnTransparentSorted;
    }

    protected override void OnBeforeDraw(Camera camera)
    {
        if (BaseBody == null)
            return;
        _info.Take(camera, SceneObject);
        BaseBody.RaiseMainSurfaceWillRender(_info);
    }

    private void OnMainSurfaceWillRender(WillRenderInfo info)
    {
        if (!BaseBody.BodyObject.UseFakeDistance || LoadedMaterial is not { } material)
            return;
        EnlargeSmall(this, material, info);
    }

    /// <summary>A layer of a tiny star is drawn so large that it is still seen.</summary>
    internal static void EnlargeSmall(BaseSurface surface, Material material, WillRenderInfo info)
    {
        var isSmall = info.VerticalScreenSize < SmallestSize;
        if (isSmall)
            material.Set(_fakeDistanceId, SmallestSize / info.VerticalScreenSize);
        if (isSmall)
            surface.EnableKeyword(FakeDistance);
        else
            surface.DisableKeyword(FakeDistance);
        material.Keyword(FakeDistance, isSmall);
    }

    private void OnTransparentSorted(TransparentOrderInfo info)
    {
        if (LoadedMaterial is { } material)
            material.Queue = FirstQueue + RenderQueueOffset + (QueuesPerBody * info.Order);
    }
}
