using System.Numerics;

namespace Ostrel.NoctovaPro;

/// <summary>Takes pictures of panels, with the lists in them and without what lies behind. Whoever gets a target returns it.</summary>
/// <remarks>Stands so far behind the interface that it sees nothing but what is moved there.</remarks>
public sealed class PanelCamera : Component
{
    private const float Place = 40_000;
    private const float Depth = 10_000;

    private readonly List<Camera> _cameras = [];
    private Camera _camera = null!;

    /// <summary>The panel at its full size, wherever it stands now.</summary>
    public RenderTarget? Capture(Control? panel)
    {
        if (panel == null)
            return null;
        var (borderMin, borderMax, z) = (panel.BorderMin, panel.BorderMax, panel.SceneObject.LocalPosition.Z);
        try
        {
            // A list draws what its own camera sees: it has to stand there too.
            (panel.BorderMin, panel.BorderMax) = (Vector2.Zero, Vector2.Zero);
            panel.SceneObject.Position = panel.SceneObject.Position with { Z = Place };
            panel.Layout(panel.Parent);
            return Render(panel);
        }
        finally
        {
            (panel.BorderMin, panel.BorderMax) = (borderMin, borderMax);
            panel.SceneObject.LocalPosition = panel.SceneObject.LocalPosition with { Z = z };

            // The next frame asks what was touched before it lays out. Until then it would take the second click of a double click, unseen.
            panel.Layout(panel.Parent);
        }
    }

    protected override void OnCreate()
    {
        SceneObject.Position = new(0, 0, Place);
        _camera = SceneObject.Add<Camera>(camera =>
        {
            (camera.Orthographic, camera.Enabled, camera.Near, camera.Far) = (true, false, -Depth, Depth);
            (camera.Clear, camera.Background) = (Clear.Color, new Color(0, 0, 0, 0));
        });
    }

    private RenderTarget? Render(Control panel)
    {
        var (width, height) = ((int)panel.PixelSize.X, (int)panel.PixelSize.Y);
        if (width <= 0 || height <= 0)
            return null;
        _camera.HalfHeight = height / 2f;
        _camera.Layers.Clear();
        _camera.Layers.Add(panel.SceneObject.Layer);
        panel.SceneObject.All(_cameras, inactive: false);
        _cameras.Add(_camera);
        _cameras.Sort((a, b) => a.Order.CompareTo(b.Order));
        var target = RenderTarget.Take(width, height, depthBits: 0);
        for (var i = 0; Gpu.IsOpen && i < _cameras.Count; i++)
        {
            var camera = _cameras[i];
            if (camera != _camera && !camera.IsRunning)
                continue;
            var before = camera.Target;
            camera.Target = target;
            camera.Render();
            camera.Target = before;
        }

        _cameras.Clear();
        return target;
    }
}
