namespace Ostrel.NoctovaPro;

/// <summary>Takes the sky as the user sees it, without the interface, into a picture of the screen's size.</summary>
public sealed class SkyCapture : Component
{
    private Effects? _effects;

    /// <summary>In the order in which they draw. Both set in the scene.</summary>
    public IReadOnlyList<Camera> SkyCameras { get; set; } = [];
    public CameraEffects CameraEffects { get; set; } = null!;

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
