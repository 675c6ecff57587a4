namespace Ostrel.NoctovaPro;

/// <summary>Lays a picture of the sky over another one where no mask hides it. Masks hold for one call.</summary>
public sealed class SkyMask : Component
{
    private static readonly PropertyId _first = "_MaskTex";
    private static readonly PropertyId _second = "_MaskTex2";

    private Material? _singleBlend;
    private Material? _doubleBlend;

    public Texture? FirstMaskTexture { get; set; }
    public Texture? SecondMaskTexture { get; set; }

    /// <summary>Without a first mask nothing is drawn.</summary>
    public void ApplyMasks(Texture? source, RenderTarget? destination)
    {
        if (source == null)
            return;
        if (FirstMaskTexture != null)
        {
            var material = SecondMaskTexture == null
                ? _singleBlend ??= new(Shader.Find("mask-blend"))
                : _doubleBlend ??= new(Shader.Find("mask-blend")) { Keywords = ["TWO"] };
            material.Set(_first, FirstMaskTexture);
            if (SecondMaskTexture != null)
                material.Set(_second, SecondMaskTexture);
            Gpu.Copy(source, destination, material);
            // A mask may be a target that goes back to the pool.
            material.Set(_first, (Texture?)null);
            material.Set(_second, (Texture?)null);
        }
        (FirstMaskTexture, SecondMaskTexture) = (null, null);
    }

    protected override void OnDestroy()
    {
        _singleBlend?.Dispose();
        _doubleBlend?.Dispose();
    }
}
