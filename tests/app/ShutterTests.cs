/*
 * Runs ARShutter once with a camera that opens and once with one that doesn't, and checks that
 * both ways end in the same idle state. A bare interface holds the shutter, and Pictures is
 * registered as the screenshot service before the shutter is made.
 */
using Ostrel.NoctovaPro;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

public sealed class ShutterTests
{
    [Theory]
    [InlineData(true, 0.5, true)]
    [InlineData(false, 0.02, false)]
    public void However_it_ends_it_is_ready_for_the_next_change(bool cameraOpens, double seconds, bool result)
    {
        using var stage = new Stage(400, 300);
        ServiceInitializer.RegisterInstance<ICaptureScreenshotManager>(new Pictures());
        var root = BaseInterface.Create<BaseInterface>().SceneObject;
        var shutter = root.AddFilling<ARShutter>("shutter", its => its.Sprite = its.SceneObject.AddFilling<Sprite>("picture", picture =>
            (picture.Material, picture.UvSize, picture.UvWidth, picture.UvHeight) =
                (Resources.Load<Material>("Materials/Interface/shutter"), new(1), 1, 1)));
        shutter.Sprite.SceneObject.Active = false;
        bool? told = null;
        // The camera callback answers at once with cameraOpens. told stays null until the shutter
        // reports, so a missing report can be told from a reported failure.
        shutter.Animate(true, (_, completion) => completion(cameraOpens), success => told = success);
        stage.Step(2);
        // Without a camera the animation is over within two steps; with one it is still running.
        Assert.Equal(cameraOpens, shutter.IsAnimating);
        // 0.5 gives 30 + 3 = 33 steps, and 0.02 gives 1 + 3 = 4, because the cast cuts 1.2 down to
        // 1.
        stage.Step((int)(seconds * 60) + 3);
        Assert.Equal((result, false, false), (told, shutter.IsAnimating, shutter.Sprite.SceneObject.Active));
    }

    private sealed class Pictures : ICaptureScreenshotManager
    {
        public event PrepareSkyCapturingEventHandler PrepareSkyCapturing { add { } remove { } }

        /// <summary>
        /// The size is that of the stage. The other methods throw, so a call the test doesn't
        /// expect gets no answer.
        /// </summary>
        public RenderTarget? CaptureSky() => RenderTarget.Take(400, 300);
        public void Capture(IPanelState state, ScreenshotCapturedHandler completion) => throw new NotSupportedException();
        public (Texture? Sky, Texture? WithoutMask, Texture? Reality) CaptureSky(bool captureSkyWithoutMask,
            bool captureAR, Texture? customARTexture) => throw new NotSupportedException();
        public void CaptureSkyWithHighResolutionCameraImage(bool captureSkyIfCameraIsOff, Action<Texture?, Texture?>? completion,
            Action<Texture?, Texture?>? justCaptured) => throw new NotSupportedException();
    }
}
