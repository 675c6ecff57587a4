using System.Collections;
using System.Diagnostics;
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
            var begin = Stopwatch.GetTimestamp();
            Log.Info($"CaptureSkyWithHighResolutionCameraImage: Start: Device.Quality: {Device.Quality}");
            plane.CaptureImage(useHighestResolutionCameraConfiguration: true, onScreenContent: true, camera =>
            {
                Tell("Start cam capture TO completion", begin);
                CameraEffects.FreezeNeeded = false;
                viewer?.UnlockDefaultFov();
                completion?.Invoke(sky, camera);
            }, camera =>
            {
                Tell("Start cam capture TO justCaptured", begin);
                var drawing = Stopwatch.GetTimestamp();
                sky = ConvertTexture(CaptureSky(false, false, camera).Sky, false);
                Tell("render 3D sky overlay", drawing);
                justCaptured?.Invoke(sky, camera);
            });
        }

        static void Tell(string what, long begin) => Log.Info(
            $"SkyCapture.CaptureSkyWithHighResolutionCameraImage: {what} time: {Stopwatch.GetElapsedTime(begin).TotalSeconds:0.000}"
                + $" Device.Quality: {Device.Quality}");
    }
}
