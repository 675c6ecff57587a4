using System.Collections;
using Ostrel.Orvid;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

// The sky over a camera picture of full size. The camera needs some frames for it: meanwhile the screen stands still.
public sealed partial class SkyCapture
{
    /// <param name="captureSkyIfCameraIsOff">Without a live picture take the sky alone.</param>
    /// <param name="completion">The camera is back at its usual work.</param>
    /// <param name="justCaptured">Both pictures are there. They belong to the caller.</param>
    public void CaptureSkyWithHighResolutionCameraImage(bool captureSkyIfCameraIsOff,
        Action<Texture?, Texture?>? completion, Action<Texture?, Texture?>? justCaptured)
    {
        if (RealityPlane is not RealityPlane { Opened: true } plane)
        {
            var alone = captureSkyIfCameraIsOff ? ConvertTexture(CaptureSky(), false) : null;
            if (captureSkyIfCameraIsOff)
                justCaptured?.Invoke(alone, null);
            completion?.Invoke(alone, null);
            return;
        }

        CameraEffects.FreezeNeeded = true;
        Dispatcher.Add(Take());

        IEnumerator Take()
        {
            yield return null;
            Texture? sky = null;
            var viewer = SkyCoreBase.Viewer as SkyViewer;
            viewer?.LockDefaultFov(null);
            plane.CaptureImage(useHighestResolutionCameraConfiguration: true, onScreenContent: true, camera =>
            {
                CameraEffects.FreezeNeeded = false;
                viewer?.UnlockDefaultFov();
                completion?.Invoke(sky, camera);
            }, camera =>
            {
                sky = ConvertTexture(CaptureSky(false, false, camera).Sky, false);
                justCaptured?.Invoke(sky, camera);
            });
        }
    }
}
