using System.Numerics;
using System.Runtime.CompilerServices;
using Ostrel.NoctovaPro.PhotoEditor.Providers;
using Ostrel.NoctovaPro.Settings;

namespace Ostrel.NoctovaPro;

// Whoever holds the button on the sky takes a photo of it. A slow click stays a click until the ring is full.
public sealed partial class InterfaceScript
{
    private const float PhotoHoldDelay = 0.25f;

    // When and where the button went down; none when this press can't become a photo.
    private (double Time, Vector2 Place)? _hold;
    private bool _hasTakenPhoto;

    /// <summary>Set in the scene.</summary>
    public PhotoAnimationsController PhotoAnimations { get; set; } = null!;

    /// <summary>Whoever closes the window keeps his photos, also the one that he is changing.</summary>
    protected override void OnQuit()
    {
        base.OnQuit();
        (_navigation?.TopPanel as PhotoView)?.KeepChanges();
        ServiceInitializer.Instance<IDataProvider>()?.Finish();

        // With the number of cards that were opened.
        AlertManager.RateCenter.Save();
    }

    private bool IsPhotoFinished() => (_navigation?.TopPanel as PhotoView)?.Finish() != false;

    private void BeginHold(Vector2 pos)
    {
        _hasTakenPhoto = false;
        _hold = _isTouching && (Input.Button(0) || Input.Touches.Count == 1) && !PhotoAnimations.IsWheelOrPreviewScaleAnimating
            && Viewer?.TrajectoryHitTest(pos) != true ? (Clock.Game, pos) : null;
    }

    private void EndHold([CallerMemberName] string reason = "")
    {
        _hold = null;
        PhotoAnimations.StopAnimation(reason);
    }

    /// <summary>Whoever turns the wheel with the button down wants no photo, unless the ring is there already.</summary>
    private void ForgetHold()
    {
        if (!PhotoAnimations.Wheel.IsAnimating)
            _hold = null;
    }

    /// <summary>A hand is never quite still.</summary>
    private void EndHoldWhenAway(Vector2 pos, [CallerMemberName] string reason = "")
    {
        if (_hold is { } hold && Vector2.Distance(hold.Place, pos) >= StrayPoints * PixelScale)
            EndHold(reason);
    }

    private void UpdateHold()
    {
        if (_hold is not { } hold || _isDirectionBeingSelected || PhotoAnimations.Wheel.IsAnimating || _hasTakenPhoto
            || Clock.Game - hold.Time <= PhotoHoldDelay)
            return;
        PhotoAnimations.StartAnimation(hold.Place);
    }

    private void ConnectPhotos()
    {
        Engine.Finishing += IsPhotoFinished;
        PhotoAnimations.Wheel.EndWheelAnimation += () => (_hold, _hasTakenPhoto) = (null, true);
        ExternalActivity.Instance?.Subscribe(ExternalActivity.Type.TakeScreenshot, OnTakeScreenshotActivity);
    }

    private void DisconnectPhotos()
    {
        Engine.Finishing -= IsPhotoFinished;
        if (ExternalActivity.HasInstance)
            ExternalActivity.Instance?.Unsubscribe(ExternalActivity.Type.TakeScreenshot, OnTakeScreenshotActivity);
    }

    /// <summary>Whoever takes a picture of the whole screen may not know that there is a better way.</summary>
    private void OnTakeScreenshotActivity(string info)
    {
        if (!IsMainScreenInteractive)
            return;
        FeedbackController.Feedback(FeedbackSources.SystemScreenshot);
        ServiceInitializer.Instance<IInfoNoticeController>()?.Show(InfoNoticeType.MainScreen, Localization.Localize("PHOTO_VIEW_SCREENSHOT_HINT"),
            MainScreenControls.TimeMachine, needRefresh: false, null);
    }
}
