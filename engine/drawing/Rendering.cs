namespace Ostrel;

/// <summary>The drawing part of a frame: all running cameras, by their order.</summary>
internal static class Rendering
{
    private static readonly List<Camera> _drawing = [];

    /// <summary>Those that run, in the order in which they came alive.</summary>
    public static List<Camera> Cameras { get; } = [];

    /// <summary>Draws a frame into the window, or nothing when there is none.</summary>
    public static void DrawFrame()
    {
        if (!Graphics.IsOpen)
            return;
        TreeOrder.Refresh();
        RenderTarget.Tidy();
        PixelMemory.Tidy();
        Gpu.PopTo(0);
        Gpu.Push(null);

        // Hooks switch cameras on and off; that counts from the next frame on.
        _drawing.Clear();
        foreach (var camera in Cameras)
        {
            // Insertion keeps cameras of the same order as they came, and there are few.
            var i = _drawing.Count;
            while (i > 0 && _drawing[i - 1].Order > camera.Order)
            {
                i--;
            }

            _drawing.Insert(i, camera);
        }

        if (!FirstFillsWindow())
            Gpu.Clear(Engine.Night);
        foreach (var camera in _drawing)
        {
            if (camera.IsRunning)
                camera.Render();
        }

        Gpu.Pop();
    }

    private static bool FirstFillsWindow()
    {
        foreach (var camera in _drawing)
        {
            if (camera.Target == null)
                return camera.Clear == Clear.Color && camera.Area == null;
        }

        return false;
    }
}
