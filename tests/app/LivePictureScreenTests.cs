using Ostrel.NoctovaPro;
using Ostrel.Orvid;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>A camera's picture behind the sky of the running program, on a machine without sensors.</summary>
public sealed class LivePictureScreenTests : IDisposable
{
    private readonly Stage _stage = new(1280, 800) { SkipsPictures = true };
    private readonly Texture _wall = new(1280, 720, PixelFormat.Rgba8);
    private readonly FakeCameraFeed _feed = new();

    public LivePictureScreenTests()
    {
        _wall.Pixels().Fill(255);
        _wall.Upload();
        (_feed.Texture, _feed.DidUpdateThisFrame) = (_wall, true);
        UsualStart.Load();
        Assert.True(_stage.StepUntil(() => Scenes.Loaded.Count == 2 && SkyCoreBase.Viewer != null, 20));
        _stage.Step(30);
    }

    private static RealityPlane Plane => ServiceInitializer.Instance<RealityPlane>()!;
    private static MainScreenControlsRoot Home => SceneObject.FindAny<MainScreenControlsRoot>()!;
    private static SkyViewer Viewer => (SkyViewer)SkyCoreBase.Viewer!;

    public void Dispose()
    {
        _stage.Dispose();
        _wall.Dispose();
    }

    [Fact]
    public void The_sky_fits_it_then_belongs_to_the_hand_and_Escape_takes_it_away()
    {
        Assert.Null(Home.SkyFloatingButtonState);

        Plane.Open(_feed);
        _stage.Step(5);
        Assert.Equal(FLBState.Sky, Home.SkyFloatingButtonState);
        Assert.Equal(54.9f, Viewer.UniversalFieldOfView, 0.1f);

        // A drag leaves it open, and the wheel zooms.
        _stage.Drag(new(500, 400), new(620, 420), 0.3);
        _stage.Wheel(1);
        _stage.Step(60);
        Assert.True(Plane.Opened);
        Assert.NotEqual(54.9f, Viewer.UniversalFieldOfView, 1f);

        _stage.Press(Key.Escape);
        Assert.True(_stage.StepUntil(() => !Plane.Opened));
        Assert.False(_feed.IsPlaying);
        _stage.Step(60);
        Assert.Null(Home.SkyFloatingButtonState);
    }

    [Fact]
    public void It_runs_only_while_it_is_seen()
    {
        Plane.Open(_feed);
        _stage.Step(5);
        ServiceInitializer.Instance<NavigationManager>()!.Open(new SettingsMenuState(NavigationSource.Menu, 0));
        Assert.True(_stage.StepUntil(() => !_feed.IsPlaying));
    }
}
