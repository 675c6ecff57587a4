namespace Ostrel;

/// <summary>Spreads and adds what is bright. It never runs by itself: who wants it calls <see cref="Apply"/>.</summary>
public sealed class Bloom : Component
{
    // Blurring costs by the pixel, and nobody sees the edges of a blurred picture.
    private const int Smaller = 4;

    private static readonly PropertyId _strength = "_Intensity";
    private static readonly PropertyId _glowTexture = "_GlowTex";

    private static Material? _bloom;
    private static Material? _blur;

    // Frames.
    private const int Lasts = 4;

    // Light that serves for some frames, and the tiles in which it can be seen.
    private RenderTarget? _glow, _tiles;
    private (int Width, int Height, int Frame) _made;

    public float Intensity { get; set; } = 1;

    /// <summary>The picture is nearly that of the frame before: its light serves for some frames, since making it costs as much as drawing stars.</summary>
    public bool IsSteady { get; set; }

    /// <summary>The source may be a target, but not the one that is written.</summary>
    public void Apply(Texture source, RenderTarget? target) => Add(source, target, null);

    /// <param name="through">A variant of "tone-map" that adds the glow; without it nothing else happens to the colours.</param>
    internal void Add(Texture source, RenderTarget? target, Material? through)
    {
        var made = (source.Width, source.Height, Clock.Frame);
        if (!IsSteady || _glow == null || (_made.Width, _made.Height) != (source.Width, source.Height) || made.Frame - _made.Frame is < 0 or >= Lasts)
        {
            Forget();
            (var bright, _glow) = Spread(source);
            _tiles = through == null ? null : GlowTiles.Find(source, bright, _glow);
            bright.Return();
            _made = made;
        }

        var material = through ?? _bloom!;
        material.Set(_strength, Intensity);
        material.Set(_glowTexture, _glow);

        // Here pixel meets pixel, and mixing four equal ones takes a software renderer long.
        var filter = source.Filter;
        source.Filter = Filter.Nearest;
        if (through == null)
            Gpu.Copy(source, target, material, 1);
        else
            GlowTiles.Draw(source, target, through, _tiles);
        source.Filter = filter;
        material.Set(_glowTexture, (Texture?)null);
        if (!IsSteady)
            Forget();
    }

    /// <summary>Gives back what it keeps for the next frame.</summary>
    public void Forget()
    {
        _glow?.Return();
        _tiles?.Return();
        (_glow, _tiles) = (null, null);
    }

    protected override void OnDisable() => Forget();

    /// <summary>What is bright, smaller, and the same blurred.</summary>
    private static (RenderTarget Bright, RenderTarget Glow) Spread(Texture source)
    {
        _bloom ??= Material.ForEngine("bloom");
        _blur ??= Material.ForEngine("blur");
        var (width, height) = (Math.Max(1, source.Width / Smaller), Math.Max(1, source.Height / Smaller));
        var format = source.Format == PixelFormat.Half ? PixelFormat.Half : PixelFormat.Rgba8;
        var bright = RenderTarget.Take(width, height, 0, format);
        var across = RenderTarget.Take(width, height, 0, format);
        var glow = RenderTarget.Take(width, height, 0, format);

        // The blur reads whole pixels: mixing each with neighbours that don't count would double its time.
        (bright.Filter, across.Filter) = (Filter.Nearest, Filter.Nearest);
        Gpu.Copy(source, bright, _bloom, 0);
        Gpu.Copy(bright, across, _blur, 1);
        Gpu.Copy(across, glow, _blur, 2);
        across.Return();
        return (bright, glow);
    }
}
