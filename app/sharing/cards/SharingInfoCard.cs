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
    private bool _imageIsReady;
    private bool _contentIsReady;

    // From the template.
    public MediaPicture specificBackgroundPicture { get; set; } = null!;

    /// <summary>What the title keeps free above itself on a glass that fills the frame: the credit stands there.</summary>
    public int creditHeight { get; set; }

    protected bool ImageIsReady => _imageIsReady;

    /// <summary>Above the title, on the glass.</summary>
    protected float TitleTop => _isFullScreenGlass ? creditHeight : title.BorderMin.Y;

    /// <param name="tabName">The first tab shows the picture above the glass, the others have the whole frame as glass.</param>
    protected void SetGlass(string tabName, int glassSize)
    {
        _isFullScreenGlass = tabName != AboutTab;
        SetGlassSize(_isFullScreenGlass ? DefaultFrameSize : glassSize);
    }

    protected void ShiftGlass(int shift) => SetGlassSize(_isFullScreenGlass ? DefaultFrameSize : _glassSize + Even(shift));

    /// <summary>The picture is there.</summary>
    protected void OnImageUpdated(Texture picture)
    {
        if (_imageIsReady)
            return;
        _framed = FramedPicture.Make(picture, defaultBackground.RealTex);
        specificBackgroundPicture.SceneObject.Active = false;
        defaultBackground.SetTexture(_framed, sync: true);
        OnBackgroundReady(_framed);
    }

    protected void OnBackgroundReady(Texture? background)
    {
        _imageIsReady = true;
        glass.Show(background);
        glass.Fit(new(DefaultFrameSize, _glassSize), _isFullScreenGlass);
        CheckIsAllReady();
    }

    protected void InitializePrimaryPictures(MediaItem<ImageContent> media)
    {
        if (ServiceInitializer.Instance<IMediaDataProvider>() is not { } provider)
            return;
        specificBackgroundPicture.SceneObject.Active = true;
        specificBackgroundPicture.ImageReady = OnImageUpdated;
        specificBackgroundPicture.Initialize(media, provider);
    }

    /// <summary>The card's own background, for what has no picture or none in time.</summary>
    protected void InitializeBackupPictures()
    {
        if (_imageIsReady)
            return;
        specificBackgroundPicture.SceneObject.Active = false;
        OnBackgroundReady(defaultBackground.RealTex);
    }

    protected void OnContentReady()
    {
        _contentIsReady = true;
        CheckIsAllReady();
    }

    /// <summary>Whether what fades in has come in by now.</summary>
    protected virtual bool IsShown => true;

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

    private static int Even(int shift) => shift > 0 && shift % 2 != 0 ? shift + 1 : shift;

    private void SetGlassSize(int size)
    {
        _glassSize = size;
        glassControl.DesignSize = new(0, size);
        glass.Fit(new(DefaultFrameSize, size), _isFullScreenGlass);
    }

    private void CheckIsAllReady()
    {
        if (_imageIsReady && _contentIsReady && !IsReady)
            Run(TellWhenShown());
    }

    private IEnumerator TellWhenShown()
    {
        ScreenBlock.SetScales(this);
        do
            yield return Wait.EndOfFrame;
        while (!IsShown);
        if (!IsReady)
            OnControlIsReady();
    }
}
