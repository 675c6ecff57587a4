namespace Ostrel.Sky;

public delegate void OnControlIsReadyHandler(SharingTypes sharingType);

/// <summary>A card that is pictured for sharing.</summary>
public interface ISharingControl
{
    event OnControlIsReadyHandler ControlIsReady;

    Control RootControl { get; }

    bool IsReady { get; }

    void SetState(IPanelState panelState, bool isPreview);

    /// <summary>Of the frame in the preview or in the picture that is shared.</summary>
    Insets FrameInsets(bool isPreview);

    void TransformFromPreviewToSharing();

    /// <summary>Makes a card that isn't ready fit for its picture.</summary>
    void ForcedCapture();

    /// <summary>Frees what the card owns, before it is destroyed.</summary>
    void SelfCleanup();
}
