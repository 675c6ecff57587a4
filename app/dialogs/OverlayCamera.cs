namespace Ostrel.NoctovaPro;

/// <summary>Draws what stands over everything else, also over lists, which have cameras of their own.</summary>
internal sealed class OverlayCamera : Component
{
    public const string LayerName = "Overlay";
    private const int Order = 500;
    private const float Depth = 10_000;

    private Camera? _camera;

    protected override void OnCreate() => _camera = new SceneObject("OverlayCamera", SceneObject).Add<Camera>(camera =>
    {
        (camera.Orthographic, camera.Clear, camera.Order, camera.Near, camera.Far) = (true, Clear.Depth, Order, -Depth, Depth);
        camera.Layers.Add(Layer.Named(LayerName));
    });

    protected override void OnUpdate() => _camera!.HalfHeight = Screen.Height / 2f;
}
