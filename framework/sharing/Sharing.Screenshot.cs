using System.Collections;

namespace Ostrel;

// Pictures of what certain cameras see.
public sealed partial class Sharing
{
    /// <summary>What <see cref="CaptureScreenshot"/> pictures, in their order; the whole window when there are none.</summary>
    public static IReadOnlyList<Camera> ScreenshotCameras { get; set; } = [];

    /// <summary>No picture is being taken.</summary>
    public static bool IsScreenshotReady { get; private set; } = true;

    /// <summary>Pictures the cameras at the end of the frame, and ends when the file is written.</summary>
    /// <param name="filename">"screenshot.png" in the cache folder when empty.</param>
    /// <param name="screenshotWidth">Pixels; 0 for the window's.</param>
    public IEnumerator CaptureScreenshot(Action<Camera>? beforeCameraRendering, Action<Camera>? afterCameraRendering,
        string? filename, int screenshotWidth, int screenshotHeight)
    {
        IsScreenshotReady = false;
        yield return Wait.EndOfFrame;
        var path = string.IsNullOrEmpty(filename) ? Path.Combine(Paths.TemporaryCachePath, "screenshot.png") : filename;
        Log.Info("CaptureScreenshot: " + path);
        using (var picture = Take(beforeCameraRendering, afterCameraRendering,
            screenshotWidth > 0 ? screenshotWidth : Screen.Width, screenshotHeight > 0 ? screenshotHeight : Screen.Height))
            Utils.WriteAllBytesSafe(path, picture.Encode(PictureFormat.Png));
        IsScreenshotReady = true;
    }

    private static Texture Take(Action<Camera>? before, Action<Camera>? after, int width, int height)
    {
        if (ScreenshotCameras.Count == 0)
            return Gpu.ReadScreen();
        var target = RenderTarget.Take(width, height);
        try
        {
            foreach (var camera in ScreenshotCameras)
            {
                var own = camera.Target;
                camera.Target = target;
                before?.Invoke(camera);
                camera.Render();
                after?.Invoke(camera);
                camera.Target = own;
            }

            return target.Read(PixelFormat.Rgb8);
        }
        finally
        {
            target.Return();
        }
    }
}
