namespace Ostrel;

/// <summary>Spreads and adds what is bright. It never runs by itself: who wants it calls <see cref="Apply"/>.</summary>
public sealed class Bloom : Component
{
    // Blurring costs by the pixel, and nobody sees the edges of a blurred picture.
    private const int Smaller = 4;

    private static readonly PropertyId Strength = "_Intensity";
    private static readonly PropertyId Glow = "_GlowTex";
    private static Material? _bloom;
    private static Material? _blur;

    public float Intensity { get; set; } = 1;

    /// <summary>The source may be a target, but not the one that is written.</summary>
    public void Apply(Texture source, RenderTarget? target)
    {
        _bloom ??= Material.ForEngine("bloom");
        _blur ??= Material.ForEngine("blur");
        var (width, height) = (Math.Max(1, source.Width / Smaller), Math.Max(1, source.Height / Smaller));
        var format = source.Format == PixelFormat.Half ? PixelFormat.Half : PixelFormat.Rgba8;
        var glow = RenderTarget.Take(width, height, 0, format);
        var other = RenderTarget.Take(width, height, 0, format);
        Gpu.Copy(source, glow, _bloom, 0);
        Gpu.Copy(glow, other, _blur, 1);
        Gpu.Copy(other, glow, _blur, 2);
        _bloom.Set(Strength, Intensity);
        _bloom.Set(Glow, glow);
        Gpu.Copy(source, target, _bloom, 1);
        _bloom.Set(Glow, (Texture?)null);
        other.Return();
        glow.Return();
    }
}
