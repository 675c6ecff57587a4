using System.Collections;
using Ostrel.Interface.Media;
using Ostrel.Service.Media;

namespace Ostrel.NoctovaPro;

/// <summary>A card over the picture of an object or event, whose texts stand on glass at its lower edge. It is whole when the picture has come too.</summary>
public abstract class SharingInfoCard : BaseSharing
{
    protected const string AboutTab = "0";

    private RenderTarget? _framed;
    private int _glassSize;
    private bool _isFullScreenGlass;
    private bool _contentIsReady;

    // From the template.
    public MediaPicture SpecificBackgroundPicture { get; set; } = null!;

    /// <summary>What the title keeps free above itself on a glass that fills the frame: the credit stands there. A code needs more.</summary>
    public int CreditHeight { get; set; }

    /// <summary>Pixels of the card that the picture takes, down from below the credit.</summary>
    protected virtual float PictureHeight => FramedPicture.UsualHeight;

    /// <summary>The background is there, be it the picture or what stands in for it.</summary>
    protected bool ImageIsReady { get; private set; }

    /// <summary>Gives the glass its size. Shown above it is the picture, but for tabs that have the whole frame as glass.</summary>
    protected void SetGlass(string tabName, int glassSize)
    {
        _isFullScreenGlass = tabName != AboutTab;
        SetGlassSize(_isFullScreenGlass ? DefaultFrameSize : glassSize);
    }

    /// <param name="shift">Points that it grows, an even number of them.</param>
    protected void ShiftGlass(int shift) =>
        SetGlassSize(_isFullScreenGlass ? DefaultFrameSize : _glassSize + (shift > 0 && shift % 2 != 0 ? shift + 1 : shift));

    /// <summary>Sets the picture into the card's own sky.</summary>
    protected void OnImageUpdated(Texture picture)
    {
        if (ImageIsReady)
            return;
        _framed = Frame(picture, DefaultBackground.RealTex);
        SpecificBackgroundPicture.SceneObject.Active = false;

        // On a glass that fills the frame only its light is seen.
        if (!_isFullScreenGlass)
            DefaultBackground.SetTexture(_framed, sync: true);
        OnBackgroundReady(_framed);
    }

    protected virtual RenderTarget Frame(Texture picture, Texture? sky) => FramedPicture.Make(picture, sky, PictureHeight);

    protected void OnBackgroundReady(Texture? background)
    {
        ImageIsReady = true;
        Glass.Show(background, _isFullScreenGlass);
        SetGlassSize(_glassSize);
        CheckIsAllReady();
    }

    protected void InitializePrimaryPictures(MediaItem<ImageContent> media)
    {
        if (ServiceInitializer.Instance<IMediaDataProvider>() is not { } provider)
            return;
        SpecificBackgroundPicture.SceneObject.Active = true;
        SpecificBackgroundPicture.ImageReady = OnImageUpdated;
        SpecificBackgroundPicture.Initialize(media, provider);
    }

    /// <summary>The card's own background, for what has no picture or none in time.</summary>
    protected void InitializeBackupPictures()
    {
        if (ImageIsReady)
            return;
        SpecificBackgroundPicture.SceneObject.Active = false;
        OnBackgroundReady(DefaultBackground.RealTex);
    }

    /// <summary>Nobody has a picture: there is none to wait for, unless one is on its way.</summary>
    protected void OnNoPicture()
    {
        if (this.IsAlive() && !SpecificBackgroundPicture.SceneObject.Active)
            InitializeBackupPictures();
    }

    protected void OnContentReady()
    {
        _contentIsReady = true;
        CheckIsAllReady();
    }

    public override void ForcedCapture()
    {
        if (!IsReady)
            InitializeBackupPictures();
    }

    public override void SelfCleanup()
    {
        base.SelfCleanup();
        _framed?.Return();
        _framed = null;
    }

    /// <summary>Wraps the title and gives it room.</summary>
    /// <returns>Where the next line begins.</returns>
    protected float ArrangeTitle()
    {
        AdjustTitle(Title, DefaultFrameSize, ExpectedTitleHeight);
        var height = (int)Title.DesignSize.Y;
        if (IsLongText(Title, ExpectedTitleHeight / 2f))
            ShiftGlass(height / 2);
        var top = !_isFullScreenGlass ? Title.BorderMin.Y : QR.IsRunning ? QR.DesignSize.Y + (2 * QR.BorderMax.Y) : CreditHeight;
        Title.BorderMax = Title.BorderMax with { Y = top };
        return top + height;
    }

    private void SetGlassSize(int size)
    {
        _glassSize = size;
        GlassControl.DesignSize = new(0, size);
        Glass.Fit(new(DefaultFrameSize, size), _isFullScreenGlass);
    }

    private void CheckIsAllReady()
    {
        if (ImageIsReady && _contentIsReady && !IsReady)
            Run(TellWhenShown());
    }

    private IEnumerator TellWhenShown()
    {
        // What lists and graphs make in one layout finds its place in the next.
        yield return Wait.EndOfFrame;
        yield return Wait.EndOfFrame;
        if (!IsReady)
            OnControlIsReady();
    }
}
