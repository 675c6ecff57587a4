using Ostrel.NoctovaPro.Settings;
using Ostrel.Orvid;
using Xunit;

namespace Ostrel.Tests;

/// <summary>A device's camera sees nothing but green.</summary>
public sealed class LivePictureTests
{
    [Fact]
    public void It_stands_behind_the_sky_also_while_effects_run()
    {
        var plane = new Plane();
        using var sky = new RunningSky(2460697.2, 320, 200, draw: true, services: () =>
        {
            ServiceInitializer.RegisterInstance<IRealityPlane>(plane);
            ServiceInitializer.RegisterInstance<IRealityPlaneState>(plane);
            plane.Cameras = [new SceneObject("Live").Add<Camera>(it => (it.Order, it.Clear, it.Background) = (-20, Clear.Color, new(0, 1, 0)))];
        });
        var targets = RenderTarget.InUse;
        Assert.Equal(0, Green(sky));
        plane.Opened = true;
        Assert.InRange(Green(sky), 0.9, 1);
        sky.Viewer.CameraEffects!.FreezeNeeded = true;
        Assert.InRange(Green(sky), 0.9, 1);
        Assert.NotNull(plane.Cameras[0].Target);

        sky.Viewer.CameraEffects.FreezeNeeded = false;
        plane.Opened = false;
        Assert.Equal(0, Green(sky));
        Assert.Null(plane.Cameras[0].Target);
        Assert.Equal(targets, RenderTarget.InUse);
    }

    private static double Green(RunningSky sky)
    {
        sky.Stage.Step(3);
        using var picture = sky.Stage.Picture();
        var pixels = picture.Pixels();
        var count = 0;
        for (var i = 0; i < pixels.Length; i += 4)
            if (pixels[i + 1] > 200 && pixels[i] < 100)
                count++;
        return count / (pixels.Length / 4.0);
    }

    private sealed class Plane : IRealityPlane, IRealityPlaneState
    {
        public event Action<bool>? RealityChanged;

        public bool Opened
        {
            get;
            set
            {
                field = value;
                RealityChanged?.Invoke(value);
            }
        }

        public float FieldOfView => 70;
        public IReadOnlyList<Camera> Cameras { get; set; } = [];
    }
}
