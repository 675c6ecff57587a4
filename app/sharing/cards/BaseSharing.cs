using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>What all cards for sharing have in common: background, frame, title, place, time, credit and code.</summary>
/// <remarks>A card is laid out in pixels of its picture, whatever the window. It is filled once, says when it is whole, and is laid out then.</remarks>
public abstract partial class BaseSharing : Control, ISharingControl
{
    /// <summary>Pixels, width and height of the picture.</summary>
    public const int DefaultSharingSize = 1024;

    /// <summary>Between the picture's edge and the frame.</summary>
    public const int DefaultFrameOffset = 32;
    public const int DefaultFrameSize = DefaultSharingSize - (2 * DefaultFrameOffset);

    private const string Table = "share", Code = "Textures/Sharing/qr-code-android-and-ios";

    private Texture? _ownGround;
    private SharingTypes _sharingType;
    private Insets _previewFrameInsets;
    private Insets _sharingFrameInsets;

    public event OnControlIsReadyHandler? ControlIsReady;

    // From the template.
    public Control FrameContent { get; set; } = null!;
    public Control GlassControl { get; set; } = null!;
    public SpriteText Title { get; set; } = null!;
    public Control FrameBorders { get; set; } = null!;
    public SpriteText Copyright { get; set; } = null!;
    public Sprite QR { get; set; } = null!;
    public Sprite DefaultBackground { get; set; } = null!;
    public SharingGlass Glass { get; set; } = null!;
    public Control Content { get; set; } = null!;

    /// <summary>Holds the lines of place and time.</summary>
    public Control TopBarControl { get; set; } = null!;
    public SpriteText Location { get; set; } = null!;
    public SpriteText Time { get; set; } = null!;

    /// <summary>Room for the title; one that takes half of it counts as long.</summary>
    public int ExpectedTitleHeight { get; set; }

    /// <summary>Between title, place and time, and content.</summary>
    public int Offset { get; set; }

    /// <summary>A preview that fills the window keeps out of what the screen cuts off.</summary>
    public bool UseSafeZonesInPreview { get; set; }
    public bool ConsiderCopyrightOffsetInPreview { get; set; }

    public Control RootControl => this;
    public bool IsReady { get; private set; }

    /// <summary>Height of the lines of place and time.</summary>
    public virtual float TopBarHeight => HeightOf(Location) + HeightOf(Time);

    /// <summary>The look of the preview, which differs from the shared picture for sky curves only.</summary>
    protected bool IsPreview { get; private set; }

    /// <summary>The card has to be arranged with the next layout.</summary>
    protected bool NeedLayout { get; set; }

    /// <summary>Now, for a state that names no moment.</summary>
    protected static SkyParams Filled(SkyParams param) =>
        param == default && ServiceInitializer.Instance<ISkyCore>() is { } sky ? sky.SkyParamsProvider().Now : param;

    public abstract void SetState(IPanelState panelState, bool isPreview);

    public Insets FrameInsets(bool isPreview) => isPreview ? _previewFrameInsets : _sharingFrameInsets;

    public virtual void TransformFromPreviewToSharing() => (IsReady, IsPreview) = (false, false);

    public virtual void ForcedCapture()
    {
        if (!IsReady)
            OnControlIsReady();
    }

    public virtual void SelfCleanup()
    {
        ControlIsReady = null;
        Glass.Clear();
    }

    public override void OnLayout()
    {
        base.OnLayout();
        if (!NeedLayout)
            return;
        SetFrame(DefaultFrameOffset);
        Arrange();
        NeedLayout = false;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        _ownGround = DefaultBackground.OptionalTexture;
        QR.SceneObject.Active = SetQR();
        SetScales();
    }

    /// <summary>Each kind of card has a ground of its own: together they would fill 20 MB, and for most users only once.</summary>
    protected override void OnDestroy()
    {
        base.OnDestroy();
        Resources.Release(_ownGround);
    }

    /// <summary>Puts everything at its place, once all is known.</summary>
    protected abstract void Arrange();

    /// <summary>Takes over what every card takes from its state.</summary>
    protected void Begin(ISharingState state, bool isPreview)
    {
        (_sharingType, IsPreview) = (state.SharingType, isPreview);
        Copyright.Text = ProductNameIdentifier.ReplaceAppName(Localize("SHARING_COPYRIGHT")).InCapitals();
    }

    /// <param name="text">Becomes the name of the picture as well.</param>
    protected void SetTitle(ISharingState state, string text)
    {
        state.SharingTitle = text;
        Title.Text = ToUpperStringWithGreekCharacters(text);
    }

    /// <summary>Once for each picture: what comes after a forced one is too late.</summary>
    protected void OnControlIsReady()
    {
        if (IsReady)
            return;
        IsReady = NeedLayout = true;
        ControlIsReady?.Invoke(_sharingType);
    }

    protected static string Localize(string key) => Localization.Localize(key, Table);

    private bool SetQR()
    {
        if (Resources.Load<Texture>(Code) is not { } code)
            return false;
        QR.SetTexture(code, sync: true);
        return true;
    }

    private void SetFrame(int wanted)
    {
        var safe = SafeZones.GetInterfaceSafeZoneInsets();
        var credit = IsPreview && ConsiderCopyrightOffsetInPreview ? (int)(Copyright.DesignSize.Y - Copyright.BorderMax.Y) : 0;
        var side = Math.Max(OffsetOf(safe.Left), OffsetOf(safe.Right));
        var above = Math.Max(OffsetOf(safe.Top) + credit, OffsetOf(safe.Bottom));
        FrameContent.BorderMin = FrameContent.BorderMax = new(side, above);
        var insets = new Insets(side, side, above, above);
        if (IsPreview)
            _previewFrameInsets = insets;
        else
            _sharingFrameInsets = insets;

        int OffsetOf(float inset) => IsPreview && UseSafeZonesInPreview ? (int)Math.Max(wanted, inset) : wanted;
    }
}
