using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>What all cards for sharing have in common: frame, title, place, time, credit and code.</summary>
public abstract class BaseSharing : Control, ISharingControl
{
    public event OnControlIsReadyHandler? ControlIsReady;

    public Control RootControl => this;
    public bool IsReady { get; private set; }

    /// <summary>Of the preview, which differs from the shared picture for sky curves only.</summary>
    protected bool IsPreview { get; private set; }

    public virtual void SetState(IPanelState panelState, bool isPreview) => IsPreview = isPreview;

    public virtual Insets FrameInsets(bool isPreview) => default;

    public virtual void TransformFromPreviewToSharing() => (IsReady, IsPreview) = (false, false);

    public virtual void ForcedCapture()
    {
        if (!IsReady)
            OnControlIsReady(SharingTypes.None);
    }

    public virtual void SelfCleanup() => ControlIsReady = null;

    protected void OnControlIsReady(SharingTypes sharingType)
    {
        IsReady = true;
        ControlIsReady?.Invoke(sharingType);
    }
}
