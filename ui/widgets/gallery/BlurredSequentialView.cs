using System.Numerics;
using Ostrel.Interface.Media;

namespace Ostrel.Interface.NewsFeed;

/// <summary>Pictures one after the other, with a blurred copy of the front one behind them that appears as the view opens.</summary>
public sealed class BlurredSequentialView : SequentialView
{
    private const float Zoom = 1.1f, ZoomOpened = 0.1f;

    private static readonly PropertyId _parameter = "_Parameter", _mainTex = "_MainTex";

    private Material? _blurMaterial;
    private RenderTarget? _blurTexture;

    /// <summary>Behind the pictures.</summary>
    public Sprite? BlurImageSprite { get; set; }

    /// <summary>Its passes 1 and 2 blur across and upwards.</summary>
    public Shader? BlurShader { get; set; } = Shader.Find("blur");

    /// <summary>Pixels of the picture for one of the copy.</summary>
    public int Downsample { get; set; } = 6;
    public int BlurIterations { get; set; } = 2;

    /// <summary>Of the copy's length.</summary>
    public float BlurSize { get; set; } = 0.01f;

    public override void ShowInFront(Material? material, Texture texture)
    {
        base.ShowInFront(material, texture);
        _blurTexture?.Return();
        _blurTexture = UpdateBlur(texture);
        if (BlurImageSprite == null)
            return;
        BlurImageSprite.SetMaterial(material, sync: true);
        BlurImageSprite.SetTexture(_blurTexture, sync: true);
    }

    protected override void Scale(SpriteBase sprite, Vector2 textureSize)
    {
        ScalerHelper.Fill(sprite, textureSize, PixelSize, Zoom - (ZoomOpened * ModeProgress), PixelScale);
        if (sprite != Front || BlurImageSprite is not { } blurred)
            return;
        blurred.CopyUV(sprite);
        (blurred.Anchor, blurred.DesignSize, blurred.Alpha) = ([AnchorRule.CENTER, AnchorRule.CENTER], sprite.DesignSize, ModeProgress);
        blurred.SceneObject.Active = ModeProgress > 0;
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        _blurTexture?.Return();
        _blurMaterial?.Dispose();
    }

    private RenderTarget UpdateBlur(Texture texture)
    {
        _blurMaterial ??= new(BlurShader);
        var (width, height) = (Math.Max(1, texture.Width / Downsample), Math.Max(1, texture.Height / Downsample));
        var (blurred, between) = (RenderTarget.Take(width, height, 0), RenderTarget.Take(width, height, 0));
        if (Gpu.IsOpen)
        {
            Gpu.Copy(texture, blurred);
            for (var i = 0; i < BlurIterations; i++)
            {
                _blurMaterial.Set(_parameter, new Vector4((BlurSize * width) + i, (BlurSize * height) + i, 0, 1));
                Gpu.Copy(blurred, between, _blurMaterial, 1);
                Gpu.Copy(between, blurred, _blurMaterial, 2);
            }
            _blurMaterial.Set(_mainTex, null);
        }
        between.Return();
        return blurred;
    }
}
