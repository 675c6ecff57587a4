namespace Ostrel;

/// <summary>Spreads and adds what is bright. It never runs by itself: who wants it calls <see cref="Apply"/>.</summary>
public sealed class Bloom : Component
{
    // Blurring costs by the pixel, and nobody sees the edges of a blurred picture.
    private const int Smaller = 4;

    private static readonly PropertyId Strength = "_Intensity";
    private static readonly PropertyId GlowTexture = "_GlowTex";

    private static Material? _bloom;
    private static Material? _blur;

    public float Intensity { get; set; } = 1;

    /// <summary>The source may be a target, but not the one that is written.</summary>
    public void Apply(Texture source, RenderTarget? target)
    {
        _bloom ??= Material.ForEngine("bloom");
        Add(source, target, _bloom, 1);
    }

    /// <summary>Draws the source with a material that adds the glow.</summary>
    internal void Add(Texture source, RenderTarget? target, Material through, int pass)
    {
        var glow = Spread(source);
        through.Set(Strength, Intensity);
        through.Set(GlowTexture, glow);
        // Here pixel meets pixel, and mixing four equal ones takes a software renderer long.
        var filter = source.Filter;
        source.Filter = Filter.Nearest;
        Gpu.Copy(source, target, through, pass);
        source.Filter = filter;
        through.Set(GlowTexture, (Texture?)null);
        glow.Return();
    }

    private static RenderTarget Spread(Texture source)
    {
        _bloom ??= Material.ForEngine("bloom");
        _blur ??= Material.ForEngine("blur");
        var (width, height) = (Math.Max(1, source.Width / Smaller), Math.Max(1, source.Height / Smaller));
        var format = source.Format == PixelFormat.Half ? PixelFormat.Half : PixelFormat.Rgba8;
        var glow = RenderTarget.Take(width, height, 0, format);
        var other = RenderTarget.Take(width, height, 0, format);

        // The blur reads whole pixels: mixing each with neighbours that don't count would double its time.
        (glow.Filter, other.Filter) = (Filter.Nearest, Filter.Nearest);
        Gpu.Copy(source, glow, _bloom, 0);
        Gpu.Copy(glow, other, _blur, 1);
        Gpu.Copy(other, glow, _blur, 2);
        other.Return();
        glow.Filter = Filter.Linear;
        return glow;
    }
}
