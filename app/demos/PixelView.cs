namespace Ostrel;

/// <summary>Keeps its camera at one unit a pixel, with the origin in the middle, at every size of the window.</summary>
internal sealed class PixelView : Component
{
    private Camera? _camera;

    protected override void OnCreate()
    {
        _camera = SceneObject.Get<Camera>()!;
        (_camera.Orthographic, _camera.Near, _camera.Far) = (true, -1000, 1000);
    }

    protected override void OnUpdate() => _camera!.HalfHeight = Screen.Height / 2f;
}
