using System.Numerics;
using Ostrel.NoctovaPro.Settings;

namespace Ostrel.Sky;

/// <summary>An arc of the ecliptic, drawn as dashes, for one range of the field of view.</summary>
public sealed class EclipticLine : ColorizedLineMesh
{
    /// <summary>So many of them cover all ranges.</summary>
    internal const int Levels = 16;

    /// <summary>Dashes of the whole circle at the first level. Each further level halves them, and the arc as well.</summary>
    private const int N = 500;
    private const float FadeSeconds = 0.3f;

    /// <summary>The names that may interrupt it.</summary>
    private static readonly PropertyId[] _names = [.. Enumerable.Range(0, 8).Select(i => (PropertyId)$"_Name{i}")];
    private static readonly PropertyId _nameUp = "_NameUp";
    private static readonly Vector4 _noName = new(0, 0, -9999, -9999);

    private CaptionsScript? _captions;
    private ISkySettings? _settings;
    private float _alpha;

    public int FovLevel { get; set; }

    /// <summary>Points.</summary>
    public float LineWidth { get; set; } = 1;

    /// <summary>Whether an arc is the one to show at a universal field of view, in degrees.</summary>
    public static bool Serves(int level, float fov)
    {
        var share = MathF.Pow(2, level);
        return (level == 0 || fov < 90 / share) && (level == Levels - 1 || fov >= 45 / share);
    }

    protected override void OnCreate() => MeshRenderer.Enabled = false;

    protected override void OnStart()
    {
        _settings = ServiceInitializer.Instance<ISkySettings>();
        _captions = SceneObject.FindAny<CaptionsScript>();
        Styles.Instance.OnModeChanged += UpdateColor;
        SkyScreen.Changed += UpdateWidth;
        UpdateColor();
        UpdateWidth();
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        Styles.Instance.OnModeChanged -= UpdateColor;
        SkyScreen.Changed -= UpdateWidth;
    }

    // After the viewer has moved.
    protected override void OnLateUpdate()
    {
        if (_settings == null || SkyCoreBase.Viewer is not { } viewer)
            return;
        var target = _settings.Ecliptic.Value && Serves(FovLevel, viewer.UniversalFieldOfView) ? 1 : 0;
        if (!MathEx.GoTo(ref _alpha, target, _settings.TemporarilyDisableEffects.Value ? 1 : Clock.Delta / FadeSeconds))
            SetAlpha(_alpha);
        MeshRenderer.Enabled = _alpha > 0;
        MeshRenderer.Quads = GreatCircle.IsInView(viewer, Vector3D.Up) ? -1 : 0;
        if (_alpha <= 0 || MeshRenderer.Quads == 0)
            return;
        if (MeshRenderer.Mesh == null)
            MakeArc();

        // It follows the view in whole dashes, so that they stand still.
        var forward = viewer.Forward;
        var longitude = Math.Atan2(forward.X, forward.Z);
        longitude -= MathEx.Remainder(longitude, Math.Tau / Segments);
        SceneObject.LocalScale = new((float)((viewer.Near + viewer.Far) / 2));
        SceneObject.Rotation = viewer.AstroToScene(QuaternionD.AngleAxis(longitude, Vector3D.Up), true);
        MakeRoomForNames(viewer);
    }

    /// <summary>When it is first seen: most levels never are.</summary>
    private void MakeArc()
    {
        var step = Math.Tau / Segments;
        Expect(N + 1);
        for (var i = -N / 2; i <= N / 2; i++)
            AddQuad(At(i * step), At((i - 0.5) * step), At((i + 0.5) * step), 0);
        FinishMesh();

        static Vector3 At(double angle) => new((float)Math.Sin(angle), 0, (float)Math.Cos(angle));
    }

    private void MakeRoomForNames(IViewer viewer)
    {
        if (MeshRenderer.Material is not { } material)
            return;
        Span<Vector4> rooms = stackalloc Vector4[_names.Length];
        var count = _captions?.NamesOn(Vector3D.Up, viewer, rooms) ?? 0;
        for (var i = 0; i < _names.Length; i++)
            material.Set(_names[i], i < count ? rooms[i] : _noName);
        material.Set(_nameUp, new Vector4(SkyObjectCaption.Axis, 0, 0));
    }

    private double Segments => N * Math.Pow(2, FovLevel);
    private void UpdateColor() => SetColor(Styles.Instance.ColorByKey("ecliptic"));
    private void UpdateWidth() => SetLineWidth(LineWidth * Utils.PixelScale(0));
}
