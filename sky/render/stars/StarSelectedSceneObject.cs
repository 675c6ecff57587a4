using System.Numerics;
using Ostrel.NoctovaPro.Settings;

namespace Ostrel.Sky;

/// <summary>Draws the chosen star once more, a fifth larger, and lets it swell at the moment of choice.</summary>
/// <remarks>Its vertices stay at zero; the object itself moves to the star, so that a narrow field shows it without trembling.</remarks>
public sealed class StarSelectedSceneObject : Component
{
    private const float Growth = 1.2f;

    // A picture taken at once shows the star at rest.
    private const double LongAgo = 10;

    private static readonly PropertyId _alphaId = "_Alpha", _scaleId = "_Scale", _colorId = "_Color", _animationTimeId = "_AnimationTime", _mainTexId = "_MainTex";
    private static readonly Vector2[] _corners = [new(-1, -1), new(-1, 1), new(1, -1), new(1, 1)];

    private readonly Mesh _mesh = new() { Name = "chosen star", NeverCull = true };
    private MeshRenderer? _renderer;
    private ISkySettings? _settings;
    private double _selectionTime;

    public IInfoState? InfoState { get; set; }
    public Star? CurrentStar { get; private set; }

    /// <summary>Shows a star or none. The same star again goes on as it is.</summary>
    /// <param name="star">The star.</param>
    /// <param name="radius">How large the field draws it, in pixels.</param>
    /// <param name="pictures">Of stars in all colours.</param>
    public void Show(Star? star, float radius, Texture? pictures)
    {
        if (_renderer == null)
            return;
        if (!SkyObject.AreObjectsEqual(star, CurrentStar))
            Change(star, pictures);
        if (star != null)
            _renderer.Material?.Set(_scaleId, radius * Growth);
    }

    protected override void OnCreate()
    {
        _settings = ServiceInitializer.Instance<ISkySettings>();
        _renderer = SceneObject.Get<MeshRenderer>();
        if (_renderer != null)
            (_renderer.Mesh, _renderer.Enabled) = (_mesh, false);
    }

    protected override void OnLateUpdate()
    {
        if (CurrentStar is not { } star || _renderer?.Material is not { } material || SkyCoreBase.Viewer is not { } viewer)
            return;
        SceneObject.Position = viewer.AstroToScene(SkyUtils.RaDecToWorld(star.Ra, star.Dec), fixedCameraMode: true, ignoreViewerPosition: true);
        material.Set(_alphaId, InfoState?.FadeOf(star) ?? 1);
        if (VisualState.GetColorByKey is { } color)
            material.Set(_colorId, color("object", null));
        if (_settings is { TemporarilyDisableEffects.Value: true })
            _selectionTime = Clock.Real - LongAgo;
        material.Set(_animationTimeId, (float)(Clock.Real - _selectionTime));
    }

    protected override void OnDestroy() => _mesh.Dispose();

    private void Change(Star? star, Texture? pictures)
    {
        CurrentStar = star;
        _selectionTime = Clock.Real;
        _renderer!.Enabled = star != null;
        if (star == null)
            return;
        Span<Vector2> uvs = stackalloc Vector2[4];
        for (var i = 0; i < 4; i++)
            uvs[i] = StarQuads.ColorCell(star.Bv, (_corners[i] + Vector2.One) / 2);
        _mesh.SetPositions([default, default, default, default]);
        _mesh.SetUv0(uvs);
        _mesh.SetUv1(_corners);
        _mesh.SetTriangles([0, 1, 2, 2, 1, 3]);
        _renderer.Material?.Set(_mainTexId, pictures);
    }
}
