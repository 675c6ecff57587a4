using System.Numerics;
using Ostrel.Interface.Media;

namespace Ostrel.Interface.NewsFeed;

/// <summary>Pictures one after the other, with a blurred copy of the front one behind them that appears as the view opens.</summary>
public sealed class BlurredSequentialView : SequentialView
{
    private const float Zoom = 1.1f, ZoomOpened = 0.1f;

    private static readonly PropertyId Parameter = "_Parameter", MainTex = "_MainTex";

    private Material? _blurMaterial;
    private RenderTarget? _blurTexture;

    /// <summary>Behind the pictures.</summary>
    public Sprite? blurImageSprite { get; set; }

    /// <summary>Its passes 1 and 2 blur across and upwards.</summary>
    public Shader? blurShader { get; set; } = Shader.Find("blur");

    /// <summary>Pixels of the picture for one of the copy.</summary>
    public int downsample { get; set; } = 6;
    public int blurIterations { get; set; } = 2;

    /// <summary>Of the copy's length.</summary>
    public float blurSize { get; set; } = 0.01f;

    public override void ShowInFront(Material? material, Texture texture)
    {
        base.ShowInFront(material, texture);
        _blurTexture?.Return();
        _blurTexture = UpdateBlur(texture);
        if (blurImageSprite == null)
            return;
        blurImageSprite.SetMaterial(material, sync: true);
        blurImageSprite.SetTexture(_blurTexture, sync: true);
    }

    protected override void Scale(SpriteBase sprite, Vector2 textureSize)
    {
        ScalerHelper.Fill(sprite, textureSize, size, Zoom - (ZoomOpened * ModeProgress), PixelScale);
        if (sprite != Front || blurImageSprite is not { } blurred)
            return;
        blurred.CopyUV(sprite);
        (blurred.Anchor, blurred.DesignSize, blurred.alpha) = ([AnchorRule.CENTER, AnchorRule.CENTER], sprite.DesignSize, ModeProgress);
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
        _blurMaterial ??= new(blurShader);
        var (width, height) = (Math.Max(1, texture.Width / downsample), Math.Max(1, texture.Height / downsample));
        var (blurred, between) = (RenderTarget.Take(width, height, 0), RenderTarget.Take(width, height, 0));
        if (Gpu.IsOpen)
        {
            Gpu.Copy(texture, blurred);
            for (var i = 0; i < blurIterations; i++)
            {
                _blurMaterial.Set(Parameter, new Vector4((blurSize * width) + i, (blurSize * height) + i, 0, 1));
                Gpu.Copy(blurred, between, _blurMaterial, 1);
                Gpu.Copy(between, blurred, _blurMaterial, 2);
            }
            _blurMaterial.Set(MainTex, null);
        }
        between.Return();
        return blurred;
    }
}
