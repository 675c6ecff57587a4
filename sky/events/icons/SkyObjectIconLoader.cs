namespace Ostrel.Sky;

/// <summary>Finds the picture of any object of the sky.</summary>
public class SkyObjectIconLoader : BaseSkyObjectIconLoader
{
    /// <summary>A picture that was still on its way has arrived.</summary>
    public event Action<SkyObject, Texture>? IconLoaded;

    /// <summary>Every holder of a picture hands it back here, once.</summary>
    public void UnloadTexture(Texture? texture) { }

    protected void RaiseIconLoaded(SkyObject skyObject, Texture texture) => IconLoaded?.Invoke(skyObject, texture);
}
