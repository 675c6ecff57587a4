using System.Collections;
using System.Diagnostics;
using System.Numerics;
using Ostrel.NoctovaPro.PhotoEditor.Metadata;
using Ostrel.NoctovaPro.PhotoEditor.Providers;
using Ostrel.NoctovaPro.Settings;
using Ostrel.Orvid;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>Takes a photo of the sky when the button is held long enough: a ring fills, the picture flashes and flies into the corner.</summary>
/// <remarks>Flash and sound come when the photo is stored, so they never promise too much, and only while the sky is seen.</remarks>
public sealed class PhotoAnimationsController : Control
{
    private string? _photoId;
    private bool _isTaking;

    // Set by the template.
    public PhotoAnimationsWheel Wheel { get; set; } = null!;
    public PhotoAnimationsPreview Preview { get; set; } = null!;

    public bool IsAnimating => Wheel.IsAnimating || Preview.IsAnimating;
    public bool IsWheelOrPreviewScaleAnimating => Wheel.IsAnimating || Preview.IsScaleAnimating;

    private static IPhotoEditorAggregator? Statistics => ServiceInitializer.Instance<IPhotoEditorAggregator>();

    private static PhotoType Type => ServiceInitializer.Instance<IRealityPlane>()?.Opened == true ? PhotoType.AR
        : ServiceInitializer.Instance<OrvidSwitcher>()?.On == true ? PhotoType.Orvid : PhotoType.Sky;

    /// <param name="pos">Pixels from the window's lower left corner.</param>
    public void StartAnimation(Vector2 pos)
    {
        if (!_isTaking)
            Wheel.StartAnimation(pos);
    }

    /// <param name="reason">For the statistics.</param>
    public void StopAnimation(string reason)
    {
        if (!Wheel.IsAnimating)
            return;
        Statistics?.LogPhotoCaptureCanceled(Type, Wheel.Progress, reason);
        Wheel.StopAnimation();
    }

    /// <summary>The preview leaves.</summary>
    public void StopPreviewAnimation() => Preview.StartMoveAnimation();

    protected override void OnCreate()
    {
        base.OnCreate();
        Wheel.StartWheelAnimation += () =>
        {
            Preview.StopAnimation();
            FeedbackController.Feedback(FeedbackSources.PhotoAnimationsWheelStart);
        };
        Wheel.EndWheelAnimation += () =>
        {
            FeedbackController.Feedback(FeedbackSources.PhotoAnimationsWheelEnd);
            _isTaking = true;
            Run(CreatePhoto());
        };
        Preview.PreviewClicked += () => ServiceInitializer.Instance<NavigationManager>()?.Open(new PhotoViewState(NavigationSource.Button, "Sky", _photoId!));
    }

    private IEnumerator CreatePhoto()
    {
        Texture? picture = null, camera = null;
        try
        {
            var (viewer, set) = (SkyCoreBase.Viewer as SkyViewer, ServiceInitializer.Instance<IUISettings>());
            if (viewer == null || ServiceInitializer.Instance<ICaptureScreenshotManager>() is not { } capture
                || ServiceInitializer.Instance<IDataProvider>() is not { } store)
                yield break;

            // The frame that is taken is drawn for it, without the mark of the chosen object.
            FullMetadata metadata;
            var selection = SceneObject.FindAny<SelectionScript>();
            var markAlpha = selection?.MarkAlpha ?? 1;
            try
            {
                // The middle's coordinates go to their place in the photo first, and the names leave it free.
                set?.IgnoreTimeMachineOffset = true;
                yield return null;
                viewer.ScreenCapturing = true;
                selection?.SetMarkAlpha(0, applyImmediately: true);
                yield return Wait.EndOfFrame;
                metadata = MetadataConstructor.CreateMetadata();
                var begin = Stopwatch.GetTimestamp();
                (picture, _, camera) = capture.CaptureSky(captureSkyWithoutMask: false, captureAR: true, customARTexture: null);
                Log.Info($"PhotoAnimationsController.CreatePhoto: Capture sky time: {Stopwatch.GetElapsedTime(begin).TotalSeconds:0.000}");
            }
            finally
            {
                viewer.ScreenCapturing = false;
                if (selection.IsAlive())
                    selection!.SetMarkAlpha(markAlpha, applyImmediately: true);
                set?.IgnoreTimeMachineOffset = false;
            }

            if (picture == null)
            {
                Tell("PHOTO_NOT_TAKEN");
                yield break;
            }

            // The frame of the picture has had enough to do.
            yield return null;
            var side = PhotoGalleryList.ThumbnailPixels;
            var storing = store.CreatePhoto(picture, camera, metadata, side, side);
            yield return storing;
            if (storing.IsFaulted)
            {
                Log.Error($"A photo can't be stored: {storing.Exception.InnerException?.Message}");
                Tell(AtomicFile.IsFull(storing.Exception.InnerException) ? "PHOTO_NOT_STORED_DISK_FULL" : "PHOTO_NOT_STORED");
                yield break;
            }

            _photoId = storing.Result;
            ShowInWaitingPanel(_photoId);
            Statistics?.LogPhotoCaptured(metadata.General.Type);
            if (ServiceInitializer.Instance<NavigationManager>() is { IsTransitInProgress: true } or { TopPanel.IsMinimized: false })
                yield break;
            Preview.StartAnimation(picture);
            picture = null;
        }
        finally
        {
            _isTaking = false;
            picture?.Dispose();
            camera?.Dispose();
        }
    }

    /// <summary>Photos that wait at the lower edge begin with the new one.</summary>
    private static void ShowInWaitingPanel(string id)
    {
        if (ServiceInitializer.Instance<NavigationManager>() is not { TopPanel: PhotoView or PhotoGalleryView, OpenedStack: [.., var state] } navigation)
            return;
        (state as PhotoViewState)?.Id = id;
        navigation.RenewTopPanel();
    }

    private void Tell(string key) => ServiceInitializer.Instance<IInfoNoticeController>()?
        .Show(InfoNoticeType.MainScreen, Localization.Localize(key), this, needRefresh: true, null);
}
