using System.Numerics;

namespace Ostrel;

/// <summary>Blurs, fills, scales and reads pictures on the graphics device. Whoever gets a target returns it.</summary>
public sealed class Effects : Component
{
    private static readonly PropertyId _parameter = "_Parameter";
    private static readonly PropertyId _keepsHoles = "_KeepsHoles";

    private Material? _blurMaterial;
    private Material? _fillAlphaOneMaterial;

    public BlurType BlurType { get; set; }

    /// <summary>A blurred copy, none without a picture.</summary>
    /// <param name="isTempResult">Targets all come from one pool here; kept for callers that say how long they need theirs.</param>
    /// <param name="downsample">Pixels of the picture for one of the copy, along each side.</param>
    /// <param name="blurSize">A share of the copy's smaller side.</param>
    /// <param name="respectAlpha">Holes in the picture stay holes.</param>
    /// <param name="isFine">With finer steps than the screen has: of a small copy that is stretched, each step would be a square.</param>
    public RenderTarget? Blur(Texture? tex, bool isTempResult, float downsample, int blurIterations, float blurSize, bool respectAlpha, bool isFine = false)
    {
        if (tex == null || GetBlurMaterial(respectAlpha) is not { } material)
            return null;
        var (width, height) = (Math.Max(1, (int)(tex.Width / downsample)), Math.Max(1, (int)(tex.Height / downsample)));
        var format = isFine && Gpu.Supports(PixelFormat.Half) ? PixelFormat.Half : PixelFormat.Rgba8;
        var result = RenderTarget.Take(width, height, 0, format);
        if (MathF.Abs(blurSize) <= float.Epsilon)
        {
            Copy(tex, result);
            return result;
        }

        Copy(tex, result, material);
        var between = RenderTarget.Take(width, height, 0, format);
        var (offset, pass) = (blurSize * Math.Min(width, height), BlurType == BlurType.StandardGauss ? 1 : 3);
        for (var i = 0; i < blurIterations; i++)
        {
            material.Set(_parameter, new Vector4(offset + i, 0, 0, 1));
            Copy(result, between, material, pass);
            Copy(between, result, material, pass + 1);
        }

        between.Return();
        return result;
    }

    public Material? GetBlurMaterial(bool respectAlpha)
    {
        _blurMaterial ??= Made("blur");
        _blurMaterial?.Set(_keepsHoles, respectAlpha ? 1f : 0f);
        return _blurMaterial;
    }

    /// <summary>The same picture without holes.</summary>
    public RenderTarget? OneAlpha(Texture? tex, bool isTempResult, RenderTarget? destinationRt)
    {
        if (tex == null || (_fillAlphaOneMaterial ??= Made("copy+OPAQUE")) is not { } material)
            return null;
        var result = destinationRt ?? RenderTarget.Take(tex.Width, tex.Height, 0);
        Copy(tex, result, material);
        return result;
    }

    /// <summary>The pixels as plain data.</summary>
    public Texture? ToTexture2D(RenderTarget? rt, PixelFormat texFormat) => rt?.Read(texFormat);

    /// <summary>A scaled copy as plain data, in the same format.</summary>
    public Texture? Resize(Texture? tex2d, (int Width, int Height) size)
    {
        if (tex2d == null || size.Width < 1 || size.Height < 1)
            return null;
        var scaled = RenderTarget.Take(size.Width, size.Height, 0);
        Copy(tex2d, scaled);
        var result = ToTexture2D(scaled, tex2d.Format);
        scaled.Return();
        return result;
    }

    protected override void OnDestroy()
    {
        _blurMaterial?.Dispose();
        _fillAlphaOneMaterial?.Dispose();
    }

    // Without a window there are targets, but nothing to draw with.
    private static void Copy(Texture source, RenderTarget target, Material? through = null, int pass = 0)
    {
        if (Gpu.IsOpen)
            Gpu.Copy(source, target, through, pass);
    }

    private static Material? Made(string shader) => Shader.Find(shader) is { } found ? new Material(found) : null;
}
