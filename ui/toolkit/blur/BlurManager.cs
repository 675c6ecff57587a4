using System.Numerics;

namespace Ostrel;

/// <summary>Blurs parts of a screen picture in what its camera has drawn: frosted glass behind panels.</summary>
/// <remarks>Rectangles are in pixels of that picture, from its top left corner. As long as they stay the same, what was blurred once is shown again.</remarks>
public sealed class BlurManager : Component
{
    private static readonly PropertyId Parameter = "_Parameter";
    private static readonly PropertyId Tint = "_Color";
    private static readonly PropertyId Picture = "_MainTex";
    private static readonly Vector2[] Taps = [new(-1, -1), new(-1, 1), new(1, 1), new(1, -1)];

    // One for each rectangle.
    private readonly List<RenderTarget> _buffers = [];
    private BluredRect[]? _lastBluredRects;
    private bool _needRedraw = true;
    private Material? _blurMaterial;
    private Material? _screenMaterial;
    private Camera? _camera;

    public event Action<BlurManager>? onBeginBlur;
    public event Action<BlurManager>? onEndBlur;

    public enum BlurType
    {
        StandardGauss,

        /// <summary>Fewer samples.</summary>
        SgxGauss,
        SimpleBlur,
    }

    public Shader? blurShader { get; set; } = Shader.Find("blur");
    public Shader? screenShader { get; set; } = Shader.Find("sprite");
    public BlurType blurType { get; set; } = BlurType.SgxGauss;
    public int blurIterations { get; set; } = 3;

    /// <summary>Pixels of the picture for one of the blurred part, along each side.</summary>
    public int downsample { get; set; } = 2;

    /// <summary>In pixels of the picture.</summary>
    public float blurSize { get; set; } = 3;

    /// <summary>Growth of the simple blur with each round.</summary>
    public float blurSpread { get; set; } = 0.6f;

    public Texture? screenTexture { get; set; }

    /// <summary>Whoever listens to <see cref="onBeginBlur"/> and <see cref="onEndBlur"/> switches it at the right moment.</summary>
    public bool begin { get; set; }

    public BluredRect[]? bluredRects
    {
        get;
        set
        {
            field = value;
            var isWanted = value is { Length: > 0 };
            if (isWanted == begin)
                return;
            if ((isWanted ? onBeginBlur : onEndBlur) is { } listeners)
                listeners(this);
            else
                begin = isWanted;
        }
    }

    public Material blurMaterial => _blurMaterial ??= new Material(blurShader);
    public Material screenMaterial => _screenMaterial ??= new Material(screenShader);

    protected override void OnDrawn(Camera camera)
    {
        if (camera != (_camera ??= SceneObject.Get<Camera>()))
            return;
        if (!begin)
        {
            Release();
            return;
        }

        if (bluredRects is not { Length: > 0 } rects || screenTexture is not { } source)
            return;
        var isNew = _needRedraw || _lastBluredRects == null || !rects.AsSpan().SequenceEqual(_lastBluredRects);
        if (isNew)
            Release();
        Gpu.Copy(source, camera.Target);
        for (var i = 0; i < rects.Length; i++)
        {
            var place = GLExt.RoundToInt(rects[i]);
            if (isNew)
                _buffers.Add(Blur(source, place));
            Show(_buffers[i], source, camera.Target, place, rects[i].intensity);
        }

        if (isNew)
            (_lastBluredRects, _needRedraw) = ([.. rects], false);
    }

    protected override void OnDisable() => Release();

    protected override void OnDestroy()
    {
        _blurMaterial?.Dispose();
        _screenMaterial?.Dispose();
    }

    // What surrounds the rectangle shines into it, so a margin is blurred with it.
    private float Pad => 2 * blurSize;

    private RenderTarget Blur(Texture source, Rect place)
    {
        var width = (int)MathF.Ceiling((place.Width + (2 * Pad)) / downsample);
        var height = (int)MathF.Ceiling((place.Height + (2 * Pad)) / downsample);
        var buffer = RenderTarget.Take(Math.Max(1, width), Math.Max(1, height), 0);
        var (w, h) = (place.Width + (2 * Pad), place.Height + (2 * Pad));
        ActiveRenderTexture.Set(buffer);
        blurMaterial.Set(Picture, source);
        GLExt.DrawQuad(new((place.X - Pad) / source.Width, (source.Height - place.Y - place.Height - Pad) / source.Height, w / source.Width, h / source.Height),
            new(0, 0, buffer.Width, buffer.Height), blurMaterial);
        ActiveRenderTexture.Reset();
        blurMaterial.SetScale(Picture, Vector2.One);
        blurMaterial.SetOffset(Picture, Vector2.Zero);
        for (var i = 0; i < blurIterations; i++)
        {
            var step = (blurSize / downsample) + i;
            blurMaterial.Set(Parameter, new Vector4(step, -step, 0, 0));
            if (blurType == BlurType.SimpleBlur)
            {
                buffer = Replace(buffer, (from, to) => FourTapCone(from, to, i));
                continue;
            }

            var pass = blurType == BlurType.StandardGauss ? 1 : 3;
            buffer = Replace(buffer, (from, to) => Gpu.Copy(from, to, blurMaterial, pass));
            buffer = Replace(buffer, (from, to) => Gpu.Copy(from, to, blurMaterial, pass + 1));
        }

        return buffer;
    }

    private static RenderTarget Replace(RenderTarget old, Action<RenderTarget, RenderTarget> draw)
    {
        var next = RenderTarget.Take(old.Width, old.Height, 0);
        draw(old, next);
        old.Return();
        return next;
    }

    /// <summary>The mean of four copies, each moved towards a corner.</summary>
    private void FourTapCone(RenderTarget source, RenderTarget dest, int iteration)
    {
        var way = (blurSpread * iteration) + 0.5f;
        ActiveRenderTexture.Set(dest);
        screenMaterial.Set(Picture, source);
        for (var i = 0; i < Taps.Length; i++)
        {
            // Over those before it, each one counts as much as they do.
            screenMaterial.Set(Tint, new Color(1, 1, 1, 1f / (i + 1)));
            GLExt.DrawQuad(new(Taps[i].X * way / source.Width, Taps[i].Y * way / source.Height, 1, 1), new(0, 0, dest.Width, dest.Height), screenMaterial);
        }

        ActiveRenderTexture.Reset();
    }

    private void Show(RenderTarget buffer, Texture source, RenderTarget? destination, Rect place, float intensity)
    {
        var margin = Pad / downsample;
        ActiveRenderTexture.Set(destination);
        screenMaterial.Set(Picture, buffer);
        screenMaterial.Set(Tint, new Color(1, 1, 1, intensity));
        GLExt.DrawQuad(new(margin / buffer.Width, margin / buffer.Height, 1 - (2 * margin / buffer.Width), 1 - (2 * margin / buffer.Height)),
            new(place.X, source.Height - place.Y - place.Height, place.Width, place.Height), screenMaterial);
        ActiveRenderTexture.Reset();
    }

    private void Release()
    {
        foreach (var buffer in _buffers)
            buffer.Return();
        _buffers.Clear();
        (_lastBluredRects, _needRedraw) = (null, true);
    }

    /// <param name="x">From the left, in pixels.</param>
    /// <param name="y">From the top, in pixels.</param>
    /// <param name="intensity">0 leaves the picture sharp.</param>
    public readonly record struct BluredRect(float x, float y, float width, float height, float intensity = 1)
    {
        public static implicit operator Rect(BluredRect rect) => new(rect.x, rect.y, rect.width, rect.height);
    }
}
