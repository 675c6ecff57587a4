using System.Collections;
using Ostrel.NoctovaPro.Core;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

// The sky with a curve, without what only guides the eye on the screen.
public sealed partial class ScreenSharing
{
    private void ShareSky(ICaptureScreenshotManager manager, IPanelState screen)
    {
        if (ServiceInitializer.Instance<ISelector>()?.Selection?.SelectedObject is not { } chosen || ServiceInitializer.Instance<ISkyCore>() is not { } sky)
            return;
        _isBusy = true;
        var restore = HideMarks();
        Run(CaptureAfterThisFrame());

        IEnumerator CaptureAfterThisFrame()
        {
            yield return Wait.EndOfFrame;
            Capture(manager, screen, new SharingSkyCurveState(sky.SkyParamsProvider().Current, chosen), restore);
        }
    }

    /// <returns>Brings them back.</returns>
    private static Action HideMarks()
    {
        var (captions, selection, viewer) = (SceneObject.FindAny<CaptionsScript>(), SceneObject.FindAny<SelectionScript>(), SkyCoreBase.Viewer as SkyViewer);
        var (isHidden, alpha) = (captions?.IsSelectedObjectCaptionHidden == true, selection?.MarkAlpha ?? 1);
        captions?.SetIsSelectedObjectCaptionHidden(true, true);
        selection?.SetMarkAlpha(0, true);
        viewer?.ScreenCapturing = true;
        return () =>
        {
            if (captions.IsAlive())
                captions!.SetIsSelectedObjectCaptionHidden(isHidden, true);
            if (selection.IsAlive())
                selection!.SetMarkAlpha(alpha, true);
            viewer?.ScreenCapturing = false;
        };
    }
}
