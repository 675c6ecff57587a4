using System.Collections;

namespace Ostrel;

// Pictures of what certain cameras see.
public sealed partial class Sharing
{
    private const string Screenshot = "screenshot.png";

    /// <summary>What <see cref="CaptureScreenshot"/> pictures, in their order; the whole window when there are none.</summary>
    public static IReadOnlyList<Camera> ScreenshotCameras { get; set; } = [];

    /// <summary>No picture is being taken.</summary>
    public static bool IsScreenshotReady { get; private set; } = true;

    /// <summary>Pictures the cameras at the end of the frame. The routine ends when the file is written, or isn't: then no file is there.</summary>
    /// <param name="filename">"screenshot.png" in the cache folder when empty.</param>
    /// <param name="screenshotWidth">Pixels; 0 for the window's.</param>
    public IEnumerator CaptureScreenshot(Action<Camera>? beforeCameraRendering, Action<Camera>? afterCameraRendering,
        string? filename, int screenshotWidth, int screenshotHeight)
    {
        IsScreenshotReady = false;
        yield return Wait.EndOfFrame;
        var path = string.IsNullOrEmpty(filename) ? Path.Combine(Paths.TemporaryCachePath, Screenshot) : filename;
        Log.Info("CaptureScreenshot: " + path);
        var picture = Take(beforeCameraRendering, afterCameraRendering,
            screenshotWidth > 0 ? screenshotWidth : Screen.Width, screenshotHeight > 0 ? screenshotHeight : Screen.Height);
        yield return WriteAndFree(picture, path);
    }

    /// <summary>Goes on to its end also when whoever wanted the picture has gone.</summary>
    private static async Task WriteAndFree(Texture picture, string path)
    {
        try
        {
            await Task.Run(() => Write(picture, path));
        }
        finally
        {
            picture.Dispose();
            IsScreenshotReady = true;
        }
    }

    /// <summary>Waits for a picture that is being taken, and goes on with it once the user lets files be read.</summary>
    /// <param name="screenshotPath">"screenshot.png" in the cache folder when null.</param>
    public static IEnumerator ActionWithScreenshot(Action action, string? screenshotPath)
    {
        while (!IsScreenshotReady)
            yield return null;
        if (AndroidPermissions.HasPermissions(AndroidPermissions.STORAGE))
        {
            GoOn();
            yield break;
        }

        AndroidPermissions.OnPermissionResult += Answer;
        AndroidPermissions.RequestPermissions(AndroidPermissions.STORAGE, AndroidPermissions.RequestCode.STORAGE);

        void Answer(AndroidPermissions.RequestCode code, AndroidPermissions.Result result)
        {
            AndroidPermissions.OnPermissionResult -= Answer;
            if (result != AndroidPermissions.Result.UserCancelled)
                GoOn();
        }

        void GoOn()
        {
            if (File.Exists(screenshotPath ?? Path.Combine(Paths.TemporaryCachePath, Screenshot)))
                action();
            else
                Log.Error("FAIL!");
        }
    }

    private static void Write(Texture picture, string path)
    {
        // One from before must never be taken for this one.
        if (!Utils.DeleteFileSafe(path) || !Utils.WriteAllBytesSafe(path, picture.Encode(PictureFormat.Png)))
            Log.Error($"{path} can't be written");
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
