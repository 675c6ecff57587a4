namespace Ostrel.NoctovaPro;

/// <summary>Takes the sky as the user sees it, without the interface, into a picture of the screen's size.</summary>
public sealed class SkyCapture : Component
{
    private Effects? _effects;

    /// <summary>In the order in which they draw. Both set in the scene.</summary>
    public IReadOnlyList<Camera> SkyCameras { get; set; } = [];
    public CameraEffects CameraEffects { get; set; } = null!;

    /// <summary>Something opaque stands before all of the sky: it isn't drawn. Pictures of it can still be taken.</summary>
    public bool IsCovered
    {
        get;
        set
        {
            field = value;

            // While effects run, their camera draws for the others.
            var effects = CameraEffects.IsRunning;
            if (CameraEffects.SceneObject.Get<Camera>() is { } camera)
                camera.Enabled = !value;
            foreach (var sky in SkyCameras)
                sky.Enabled = !value && !effects;
        }
    }

    /// <summary>The caller returns the target.</summary>
    public RenderTarget? CaptureSky()
    {
        if (SkyCameras.Count == 0 || (_effects ??= ServiceInitializer.Instance<Effects>()) is not { } effects)
            return null;
        var drawn = RenderTarget.Take(SkyScreen.Width, SkyScreen.Height);
        if (CameraEffects.IsRunning)
        {
            CameraEffects.Render(drawn, null, null);
        }
        else
        {
            foreach (var camera in SkyCameras)
            {
                var before = camera.Target;
                camera.Target = drawn;
                camera.Render();
                camera.Target = before;
            }
        }

        var sky = effects.OneAlpha(drawn, isTempResult: true, null);
        drawn.Return();
        return sky;
    }
}
