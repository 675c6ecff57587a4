namespace Ostrel.Sky;

/// <summary>
/// The ground before what has set: one sees that as through dark glass, and doesn't go out to look for it. By day and in dusk it has the colour of the ground
/// that the air shows, which so looks the same as without it.
/// </summary>
public sealed class GroundGlass : Component
{
    /// <summary>After all that shines, before lines and marks.</summary>
    internal const int Queue = 2590;

    // What it takes of a light.
    private const float Takes = 0.6f;

    private static readonly PropertyId _glassId = "_Glass", _brightnessScaleId = "brightnessScale";

    private ITimeData? _timeData;
    private MeshRenderer _renderer = null!;
    private Camera? _starCamera;

    internal StAtmosphere Atmosphere { get; set; } = null!;

    /// <summary>As <see cref="SkyDomeGrid"/> has them.</summary>
    internal Mesh?[] Grids { get; set; } = [];

    protected override void OnCreate() => (_timeData, _renderer) = (ServiceInitializer.Instance<ITimeData>(), SceneObject.Get<MeshRenderer>()!);

    protected override void OnLateUpdate()
    {
        if (_timeData is not { Jd: var jd } || SkyCoreBase.Navigator is not { } navigator || SkyCoreBase.Viewer is not { } viewer
            || _renderer.Material is not { } material)
            return;

        var toScene = navigator.LookRotation(jd);
        _renderer.Enabled = Atmosphere.Hides > 0 && IsInView(toScene.Inverse() * viewer.Rotation, viewer);
        if (!_renderer.Enabled)
            return;
        SceneObject.Rotation = viewer.AstroToScene(toScene);
        var model = Atmosphere.Model;
        _renderer.Mesh = Grids[model.Ground > 0 ? SkyDomeGrid.For((float)viewer.UniversalFieldOfView, isEven: false) : 0];
        SkyDomeLight.Write(model, material);
        material.Set(_brightnessScaleId, model.BrightnessScale);
    }

    protected override void OnBeforeDraw(Camera camera)
    {
        // The picture of a camera, also of one that took a photo long ago, has a ground of its own.
        if (!_starCamera.IsAlive())
            _starCamera = SceneObject.FindAny("StarCamera")?.Get<Camera>();
        _renderer.Material?.Set(_glassId, _starCamera is { Clear: Clear.Depth } ? 0 : Takes * Atmosphere.Hides);
    }

    /// <summary>It reaches one of the picture's corners, if any.</summary>
    private static bool IsInView(QuaternionD toHorizon, IViewer viewer)
    {
        var perPixel = 2 * viewer.UniversalTan / Math.Max(SkyScreen.Width, SkyScreen.Height);
        var (right, top) = (perPixel * SkyScreen.Width / 2, perPixel * SkyScreen.Height / 2);
        for (var i = 0; i < 4; i++)
            if ((toHorizon * new Vector3D(i % 2 == 0 ? right : -right, i < 2 ? top : -top, 1)).Y < 0)
                return true;
        return false;
    }
}
