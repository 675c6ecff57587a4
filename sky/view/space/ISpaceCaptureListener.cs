namespace Ostrel.NoctovaPro;

/// <summary>Shows the picture of the solar system.</summary>
public interface ISpaceCaptureListener
{
    /// <param name="texture">The new picture; null when there is none any more.</param>
    void TextureChanged(RenderTarget? texture);
}
