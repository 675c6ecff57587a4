using System.Numerics;

namespace Ostrel;

/// <summary>Blurs parts of a screen picture in what its camera has drawn: frosted glass behind panels.</summary>
/// <remarks>Rectangles are in pixels of that picture, from its top left corner. As long as they stay the same, what was blurred once is shown again.</remarks>
public sealed class BlurManager : Component
{
    private static readonly PropertyId _parameter = "_Parameter";
    private static readonly PropertyId _tint = "_Color";
    private static readonly PropertyId _picture = "_MainTex";
    private static readonly Vector2[] _taps = [new(-1, -1), new(-1, 1), new(1, 1), new(1, -1)];

    // One for each rectangle.
    private readonly List<RenderTarget> _buffers = [];
    private BluredRect[]? _lastBluredRects;
    private bool _needRedraw = true;
    private Material? _blurMaterial;
    private Material? _screenMaterial;
    private Camera? _camera;

    public event Action<BlurManager>? OnBeginBlur;
    public event Action<BlurManager>? OnEndBlur;

    public enum BlurType
    {
        StandardGauss,

        /// <summary>Fewer samples.</summary>
        SgxGauss,
        SimpleBlur,
    }

    public Shader? BlurShader { get; set; } = Shader.Find("blur");
    public Shader? ScreenShader { get; set; } = Shader.Find("sprite");
    public BlurType Method { get; set; } = BlurType.SgxGauss;
    public int BlurIterations { get; set; } = 3;

    /// <summary>Pixels of the picture for one of the blurred part, along each side.</summary>
    public int Downsample { get; set; } = 2;

    /// <summary>In pixels of the picture.</summary>
    public float BlurSize { get; set; } = 3;

    /// <summary>Growth of the simple blur with each round.</summary>
    public float BlurSpread { get; set; } = 0.6f;

    public Texture? ScreenTexture { get; set; }

    /// <summary>Whoever listens to <see cref="OnBeginBlur"/> and <see cref="OnEndBlur"/> switches it at the right moment.</summary>
    public bool Begin { get; set; }

    public BluredRect[]? BluredRects
    {
        get;
        set
        {
            field = value;
            var isWanted = value is { Length: > 0 };
            if (isWanted == Begin)
                return;
            if ((isWanted ? OnBeginBlur : OnEndBlur) is { } listeners)
                listeners(this);
            else
                Begin = isWanted;
        }
    }

    public Material BlurMaterial => _blurMaterial ??= new Material(BlurShader);
    public Material ScreenMaterial => _screenMaterial ??= new Material(ScreenShader);

    protected override void OnDrawn(Camera camera)
    {
        if (camera != (_camera ??= SceneObject.Get<Camera>()))
            return;
        if (!Begin)
        {
            Release();
            return;
        }

        if (BluredRects is not { Length: > 0 } rects || ScreenTexture is not { } source)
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
            Show(_buffers[i], source, camera.Target, place, rects[i].Intensity);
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
    private float Pad => 2 * BlurSize;

    private RenderTarget Blur(Texture source, Rect place)
    {
        var width = (int)MathF.Ceiling((place.Width + (2 * Pad)) / Downsample);
        var height = (int)MathF.Ceiling((place.Height + (2 * Pad)) / Downsample);
        var buffer = RenderTarget.Take(Math.Max(1, width), Math.Max(1, height), 0);
        var (w, h) = (place.Width + (2 * Pad), place.Height + (2 * Pad));
        ActiveRenderTexture.Set(buffer);
        BlurMaterial.Set(_picture, source);
        GLExt.DrawQuad(new((place.X - Pad) / source.Width, (source.Height - place.Y - place.Height - Pad) / source.Height, w / source.Width, h / source.Height),
            new(0, 0, buffer.Width, buffer.Height), BlurMaterial);
        ActiveRenderTexture.Reset();
        BlurMaterial.SetScale(_picture, Vector2.One);
        BlurMaterial.SetOffset(_picture, Vector2.Zero);
        for (var i = 0; i < BlurIterations; i++)
        {
            var step = (BlurSize / Downsample) + i;
            BlurMaterial.Set(_parameter, new Vector4(step, -step, 0, 0));
            if (Method == BlurType.SimpleBlur)
            {
                buffer = Replace(buffer, (from, to) => FourTapCone(from, to, i));
                continue;
            }

            var pass = Method == BlurType.StandardGauss ? 1 : 3;
            buffer = Replace(buffer, (from, to) => Gpu.Copy(from, to, BlurMaterial, pass));
            buffer = Replace(buffer, (from, to) => Gpu.Copy(from, to, BlurMaterial, pass + 1));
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
        var way = (BlurSpread * iteration) + 0.5f;
        ActiveRenderTexture.Set(dest);
        ScreenMaterial.Set(_picture, source);
        for (var i = 0; i < _taps.Length; i++)
        {
            // Over those before it, each one counts as much as they do.
            ScreenMaterial.Set(_tint, new Color(1, 1, 1, 1f / (i + 1)));
            GLExt.DrawQuad(new(_taps[i].X * way / source.Width, _taps[i].Y * way / source.Height, 1, 1), new(0, 0, dest.Width, dest.Height), ScreenMaterial);
        }

        ActiveRenderTexture.Reset();
    }

    private void Show(RenderTarget buffer, Texture source, RenderTarget? destination, Rect place, float intensity)
    {
        var margin = Pad / Downsample;
        ActiveRenderTexture.Set(destination);
        ScreenMaterial.Set(_picture, buffer);
        ScreenMaterial.Set(_tint, new Color(1, 1, 1, intensity));
        GLExt.DrawQuad(new(margin / buffer.Width, margin / buffer.Height, 1 - (2 * margin / buffer.Width), 1 - (2 * margin / buffer.Height)),
            new(place.X, source.Height - place.Y - place.Height, place.Width, place.Height), ScreenMaterial);
        ActiveRenderTexture.Reset();
    }

    private void Release()
    {
        foreach (var buffer in _buffers)
            buffer.Return();
        _buffers.Clear();
        (_lastBluredRects, _needRedraw) = (null, true);
    }

    /// <param name="X">From the left, in pixels.</param>
    /// <param name="Y">From the top, in pixels.</param>
    /// <param name="Intensity">0 leaves the picture sharp.</param>
    public readonly record struct BluredRect(float X, float Y, float Width, float Height, float Intensity = 1)
    {
        public static implicit operator Rect(BluredRect rect) => new(rect.X, rect.Y, rect.Width, rect.Height);
    }
}
