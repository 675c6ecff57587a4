namespace Ostrel.NoctovaPro;

/// <summary>Keeps an orthographic camera at one unit a pixel of the sky's picture.</summary>
internal sealed class PixelCamera : Component
{
    protected override void OnEnable()
    {
        SkyScreen.Changed += Fit;
        Fit();
    }

    protected override void OnDisable() => SkyScreen.Changed -= Fit;

    private void Fit()
    {
        if (SceneObject.Get<Camera>() is { } camera)
            (camera.HalfHeight, camera.Near, camera.Far) = (SkyScreen.Height / 2f, -10000, 10000);
    }
}
