using System.Numerics;
using Ostrel.Service.Gallery;

namespace Ostrel.Interface.Gallery;

/// <summary>A picture of the gallery by its id: a grey one at first, then a small one, then the whole one if it is wanted.</summary>
/// <remarks>Each texture that comes belongs to it, and is given back when another is shown, or at once when it comes too late.</remarks>
public abstract class ProvidedPicture : Control
{
    private static readonly PropertyId _mainTex = "_MainTex";

    private Texture? _texture;
    private Vector2 _fitted, _imageSize;
    private bool _isWhole;

    /// <summary>Shows it; set in the template.</summary>
    public SpriteBase? ImageSprite { get; set; }

    /// <summary>Another texture is shown.</summary>
    public event Action? ImageUpdated;

    /// <summary>Gets the id.</summary>
    public Action<string>? OnPictureClick { get; set; }
    public PictureProvider? PictureProvider { get; protected set; }

    /// <summary>Empty for none.</summary>
    public abstract string ImageId { get; set; }

    /// <summary>False also asks for the whole picture.</summary>
    public bool IsThumb
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            if (!value)
                Request(isThumb: false);
        }
    } = true;

    /// <summary>Pixels of the texture that is shown.</summary>
    public Vector2 ImageSize
    {
        get => _imageSize;
        set
        {
            if (_imageSize == value)
                return;
            _imageSize = value;
            LayoutAgain();
        }
    }

    public override void OnClick(Vector2 pos) => OnPictureClick?.Invoke(ImageId);

    public override void OnLayout()
    {
        base.OnLayout();
        if (_fitted == PixelSize)
            return;
        _fitted = PixelSize;
        if (ImageSprite != null)
            Fit(ImageSprite);
    }

    /// <summary>Shows the grey picture again.</summary>
    public void ResetToDummy()
    {
        if (ImageSprite == null || PictureProvider == null)
            return;
        DestroyTexture();
        if (DummyMaterial(IsThumb) is { } dummy && dummy.Texture(_mainTex) is { } grey)
        {
            ImageSprite.SetMaterial(dummy, sync: true);
            Show(grey);
        }
        DummyPostEffect();
        ImageUpdated?.Invoke();
    }

    /// <summary>Gives back what has come.</summary>
    public void DestroyTexture()
    {
        _texture?.Dispose();
        (_texture, _isWhole) = (null, false);
        DestroyPostEffect();
    }

    /// <summary>With the grey picture as its texture.</summary>
    public virtual Material? DummyMaterial(bool isThumb) => PictureProvider?.DummyMaterial(isThumb);

    protected abstract void Request(bool isThumb);

    /// <summary>The whole picture is on its way, or there.</summary>
    protected bool IsWholeAsked { get; set; }

    /// <summary>A small picture has come. If the whole one is wanted, it is asked for now.</summary>
    protected void TakeThumb(string mediaId, Texture? texture)
    {
        if (Take(mediaId, texture, isThumb: true) && !IsThumb && !IsWholeAsked)
            Request(isThumb: false);
    }

    /// <summary>Gives the sprite what a picture that has come is drawn with.</summary>
    protected abstract void UsePictureMaterial(bool isThumb);

    /// <summary>Places the texture in the control.</summary>
    protected abstract void Fit(SpriteBase sprite);

    // For those who decorate the picture.
    protected virtual void DummyPostEffect() { }
    protected virtual void ImagePostEffect(Texture texture) { }
    protected virtual void DestroyPostEffect() { }

    /// <returns>Whether it is shown now.</returns>
    protected bool Take(string mediaId, Texture? texture, bool isThumb)
    {
        if (texture == null)
            return false;
        if (!this.IsAlive() || mediaId != ImageId || ImageSprite == null || (isThumb && _isWhole))
        {
            texture.Dispose();
            return false;
        }
        DestroyTexture();
        (_texture, _isWhole, texture.Wrap) = (texture, !isThumb, Wrap.Clamp);
        UsePictureMaterial(isThumb);
        Show(texture);
        ImagePostEffect(texture);
        ImageUpdated?.Invoke();
        return true;
    }

    protected void LayoutAgain()
    {
        _fitted = new(float.NaN);
        Layout(Parent);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        ResetToDummy();
        Request(isThumb: true);
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        DestroyTexture();
    }

    private void Show(Texture texture)
    {
        ImageSprite!.SetTexture(texture, sync: true);
        _imageSize = new(texture.Width, texture.Height);
        LayoutAgain();
    }
}
