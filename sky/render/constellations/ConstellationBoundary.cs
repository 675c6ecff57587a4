namespace Ostrel.Sky;

/// <summary>All border lines between the same constellations. It switches itself off once it has faded.</summary>
[Order(-200)]
public sealed class ConstellationBoundary : Component
{
    private const float MuteCoefficient = 0.3f;
    private const float SlowestFrame = 0.025f;

    private static readonly PropertyId _alphaId = "_Alpha", _widthId = "_Width", _colorId = "_Color";

    private float _alpha;
    private float _muteAlpha = 1;
    private Mesh? _mesh;

    /// <summary>In points.</summary>
    public float LineWidth { get; set; } = 2;

    /// <summary>Set in every frame by the controller.</summary>
    public bool TargetVisibility { get; set; }

    /// <summary>The constellations that the lines separate, in upper case.</summary>
    public string Parents { get; set; } = "";
    public List<ConstellationBoundaryCollection.Path> Paths { get; } = [];
    private MeshRenderer Renderer => field ??= SceneObject.Get<MeshRenderer>() ?? SceneObject.Add<MeshRenderer>();

    /// <summary>A quad for each piece: it stands at its start, and the normal is its end.</summary>
    public void CreateMesh()
    {
        var quads = new QuadData();
        foreach (var path in Paths)
            for (var k = 1; k < path.Points.Count; k++)
            {
                var from = (System.Numerics.Vector3)SkyUtils.RaDecToWorld(path.Points[k - 1].X, path.Points[k - 1].Y);
                var to = (System.Numerics.Vector3)SkyUtils.RaDecToWorld(path.Points[k].X, path.Points[k].Y);
                foreach (var corner in QuadData.Corners)
                    quads.Add(from, to, default, corner);
            }
        _mesh?.Dispose();
        Renderer.Mesh = _mesh = quads.ToMesh(Parents);
    }

    public void UpdateParameters(Color color, bool force)
    {
        if (!TargetVisibility && _alpha <= 0 && !SceneObject.Active)
            return;
        var mute = SkyCoreBase.SelectedObject is Constellation { IsAsterism: true } ? MuteCoefficient : 1;
        var step = force ? 1 : Math.Max(Clock.Delta, SlowestFrame);
        MathEx.GoTo(ref _alpha, TargetVisibility ? 1 : 0, step);
        MathEx.GoTo(ref _muteAlpha, mute, step);
        if (_alpha > 0 && Renderer.Material is { } lines)
        {
            lines.Set(_alphaId, _muteAlpha * _alpha);
            lines.Set(_widthId, LineWidth * Utils.PixelScale(1));
            lines.Set(_colorId, color);
        }
        if (SceneObject.Active != _alpha > 0)
            SceneObject.Active = _alpha > 0;
    }

    // Most borders are never shown.
    protected override void OnCreate() => CreateMesh();
    protected override void OnEnable() => Follow();
    protected override void OnUpdate() => Follow();
    protected override void OnDisable() => _alpha = 0;
    protected override void OnDestroy() => _mesh?.Dispose();

    private void Follow()
    {
        if (SkyCoreBase.Viewer is { } viewer)
            SceneObject.Rotation = viewer.AstroToScene(QuaternionD.Identity);
    }
}
