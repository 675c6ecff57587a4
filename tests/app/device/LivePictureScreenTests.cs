/*
 * Runs the whole program with a made camera feed and checks how the live picture opens behind the
 * sky, sets the field of view, and starts and stops the camera. The constructor paints a white
 * picture, loads the usual start and looks north, but the program learns of the camera only
 * through PlugIn, which each test calls before its first click. From there the tests click the
 * floating button and wait for the plane to open and the shutter to rest. What they check is the
 * state of the feed, the viewer, the button and the navigation, and in two tests the pixels.
 */
using System.Numerics;
using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.Core;
using Ostrel.NoctovaPro.Settings;
using Ostrel.Orvid;
using Ostrel.Service.Links;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>A webcam's picture behind the sky of the running program, on a machine without sensors.</summary>
public sealed class LivePictureScreenTests : IDisposable
{
    /// <summary>
    /// Null unless the variable is set, and then Show does nothing.
    /// </summary>
    private static readonly string? _pictures = Environment.GetEnvironmentVariable("PICTURES");

    private readonly Stage _stage = new(1280, 800) { SkipsPictures = true };
    private readonly Texture _scene = new(1280, 720, PixelFormat.Rgba8);
    /// <summary>
    /// The feed claims a new frame all the time, so the picture is ready at once unless a test says
    /// otherwise.
    /// </summary>
    private readonly FakeCameraFeed _feed = new() { DidUpdateThisFrame = true };

    public LivePictureScreenTests()
    {
        Paint(_scene, static (_, _) => new(1, 1, 1));
        _feed.Texture = _scene;
        UsualStart.Load();
        Assert.True(_stage.StepUntil(() => Scenes.Loaded.Count == 2 && SkyCoreBase.Viewer != null, 20));
        UsualStart.LookNorth();
        _stage.Step(30);
    }

    /// <summary>
    /// These are looked up at each use, as screens and dialogs come and go during a test.
    /// </summary>
    private static RealityPlane Plane => ServiceInitializer.Instance<RealityPlane>()!;
    private static MainScreenControlsRoot Home => SceneObject.FindAny<MainScreenControlsRoot>()!;
    private static SkyViewer Viewer => (SkyViewer)SkyCoreBase.Viewer!;
    private static ARShutter Shutter => SceneObject.FindAny<InterfaceScript>()!.ArShutter!;
    private static Alert? Dialog => SceneObject.FindAny<Alert>();

    public void Dispose()
    {
        _stage.Dispose();
        _scene.Dispose();
    }

    [Fact]
    public void The_sky_fits_it_then_belongs_to_the_hand_which_is_remembered()
    {
        Assert.Null(Home.SkyFloatingButtonState);
        PlugIn();
        Click(Home.FloatingButton);
        // Catches the opening half way: the plane is already open while the shutter still moves.
        Assert.True(_stage.StepUntil(() => Shutter.IsAnimating && Plane.Opened));
        _stage.Step(12);
        Show("growing");
        Assert.True(_stage.StepUntil(() => !Shutter.IsAnimating));
        Assert.Equal(FLBState.Sky, Home.SkyFloatingButtonState);
        // The picture is wider than the window, so its sides are cut and its whole height of 36
        // degrees is seen. Over a window 1.6 times as wide as high that makes 2 * atan(1.6 * tan
        // 18°), or 54.9 degrees across.
        Assert.Equal(54.9f, Viewer.UniversalFieldOfView, 0.1f);

        // A drag leaves it open, and the wheel zooms.
        _stage.Drag(new(500, 400), new(620, 420), 0.3);
        _stage.Wheel(1);
        _stage.Step(60);
        Assert.True(Plane.Opened);
        var fitted = Viewer.UniversalFieldOfView;
        // The hand must have moved it away from the fitted value, or the last check couldn't tell
        // a remembered field from a fitted one.
        Assert.NotEqual(54.9f, fitted, 1f);

        _stage.Press(Key.Escape);
        Assert.True(_stage.StepUntil(() => !Plane.Opened && !Shutter.IsAnimating));
        Assert.False(_feed.IsPlaying);
        _stage.Step(30);
        Assert.Equal(FLBState.AR, Home.SkyFloatingButtonState);
        // Zooms the sky while the picture is closed, so that the remembered field has to be
        // brought back and isn't just still there.
        _stage.Wheel(-2);
        _stage.Step(60);
        Click(Home.FloatingButton);
        Assert.True(_stage.StepUntil(() => Plane.Opened && !Shutter.IsAnimating));
        Assert.Equal(fitted, Viewer.UniversalFieldOfView, 0.1f);
    }

    /// <summary>Each change of that kind was once taken for the hand's, and remembered for all times.</summary>
    [Fact]
    public void The_sky_still_fits_it_in_another_window_and_after_a_flight()
    {
        PlugIn();
        Click(Home.FloatingButton);
        Assert.True(_stage.StepUntil(() => Plane.Opened && !Shutter.IsAnimating));
        _stage.Resize(700, 900);
        _stage.Step(5);
        // This window is higher than wide, so the field is now measured along the height, which is
        // 36 degrees.
        Assert.Equal(36, Viewer.UniversalFieldOfView, 0.1f);

        ServiceInitializer.Require<ISelector>().Select(ServiceInitializer.Require<IObjects>().Moon);
        // The flight widens the field on its way. Without waiting for that, the next line could be
        // true before the flight has begun.
        Assert.True(_stage.StepUntil(() => Viewer.UniversalFieldOfView > 50));
        Assert.True(_stage.StepUntil(() => !Viewer.IsAnimating && Viewer.UniversalFieldOfView < 37));

        Click(Home.FloatingButton);
        Assert.True(_stage.StepUntil(() => !Plane.Opened && !Shutter.IsAnimating));
        _stage.Resize(1280, 800);
        _stage.Step(30);
        Click(Home.FloatingButton);
        Assert.True(_stage.StepUntil(() => Plane.Opened && !Shutter.IsAnimating));
        // Neither the 36 degrees of the other window nor a field from the flight may have been
        // kept.
        Assert.Equal(54.9f, Viewer.UniversalFieldOfView, 0.1f);
    }

    [Fact]
    public void It_runs_only_while_it_is_seen()
    {
        PlugIn();
        Assert.False(_feed.IsPlaying);
        Click(Home.FloatingButton);
        Assert.True(_stage.StepUntil(() => Plane.Opened && !Shutter.IsAnimating));
        // A paused program has to let go of the camera, and take it up again by itself afterwards.
        _stage.Pause(true);
        _stage.Step(2);
        Assert.False(_feed.IsPlaying);
        _stage.Pause(false);
        _stage.Step(2);
        Assert.True(_feed.IsPlaying);

        var navigation = ServiceInitializer.Instance<NavigationManager>()!;
        navigation.Open(new SettingsMenuState(NavigationSource.Menu, 0));
        // The settings cover the sky, so the feed stops although the plane hasn't been closed.
        Assert.True(_stage.StepUntil(() => !_feed.IsPlaying && !navigation.IsTransitInProgress));
        navigation.Back();
        Assert.True(_stage.StepUntil(() => _feed.IsPlaying));

        // Also when a link has led from that screen to another one.
        navigation.Open(new SettingsMenuState(NavigationSource.Menu, 0));
        Assert.True(_stage.StepUntil(() => !navigation.IsTransitInProgress));
        OpenURLManager.OnOpenedNativeByURL("noctovapro://show/search", null);
        Assert.True(_stage.StepUntil(() => navigation is { TopPanel: SearchPanel, IsTransitInProgress: false }));
        Assert.False(_feed.IsPlaying);
        // One step back is enough to see the sky again, though both the settings and the search
        // had been opened.
        navigation.Back();
        Assert.True(_stage.StepUntil(() => _feed.IsPlaying));
    }

    [Fact]
    public void Over_a_minimized_screen_the_button_that_opened_it_closes_it()
    {
        PlugIn();
        var (navigation, button) = (ServiceInitializer.Instance<NavigationManager>()!, Home.FloatingButton);
        navigation.Open(new SettingsMenuState(NavigationSource.Menu, 0));
        Assert.True(_stage.StepUntil(() => !navigation.IsTransitInProgress));
        _stage.Step(30);
        // The first click only minimizes the screen. The camera opens with the next one, as the
        // loop below expects.
        Click(button);
        Assert.True(_stage.StepUntil(() => navigation is { TopPanel.IsMinimized: true, IsTransitInProgress: false }));
        _stage.Step(60);
        foreach (var isOpen in new[] { true, false })
        {
            Click(button);
            Assert.True(_stage.StepUntil(() => Plane.Opened == isOpen && !Shutter.IsAnimating));
            _stage.Step(60);
        }

        Assert.True(navigation.TopPanel is { IsMinimized: true });
    }

    [Fact]
    public void A_click_while_a_screen_comes_in_starts_no_camera_behind_it()
    {
        PlugIn();
        var navigation = ServiceInitializer.Instance<NavigationManager>()!;
        navigation.Open(new SettingsMenuState(NavigationSource.Menu, 0));
        // Few enough frames that the screen is still coming in when the click falls.
        _stage.Step(4);
        Click(Home.FloatingButton);
        Assert.True(_stage.StepUntil(() => !navigation.IsTransitInProgress));
        _stage.Step(30);
        Assert.False(_feed.IsPlaying);
    }

    [Fact]
    public void A_camera_that_another_program_holds_is_told_and_works_later()
    {
        PlugIn();
        // The camera is still offered by the button, but refuses to start.
        _feed.CanPlay = false;
        Click(Home.FloatingButton);
        Assert.True(_stage.StepUntil(() => Dialog is { IsOpened: true }));
        Show("held");
        Click(Dialog!.OkButton!);
        // True for a dialog that has closed as well as for one that is gone.
        Assert.True(_stage.StepUntil(() => Dialog is not { IsClosed: false }));
        Assert.False(Shutter.IsAnimating || Plane.Opened);

        // It is free now, but takes its time.
        (_feed.CanPlay, _feed.DidUpdateThisFrame) = (true, false);
        Click(Home.FloatingButton);
        Assert.True(_stage.StepUntil(() => Home.FloatingButton.IsWaiting));
        Show("waiting");
        _feed.DidUpdateThisFrame = true;
        Assert.True(_stage.StepUntil(() => Plane.Opened && !Shutter.IsAnimating));
        Assert.False(Home.FloatingButton.IsWaiting);
    }

    [Fact]
    public void A_picture_that_comes_in_another_size_fills_the_window_too()
    {
        PlugIn();
        Click(Home.FloatingButton);
        Assert.True(_stage.StepUntil(() => Plane.Opened && !Shutter.IsAnimating));
        using var small = new Texture(640, 480, PixelFormat.Rgba8);
        Paint(small, static (_, _) => new(0, 1, 0));
        _feed.Texture = small;
        // The picture shown until now goes away before the next frame, so whoever still held on to
        // it would be found out. Dispose calls this a second time at the end.
        _scene.Dispose();
        _stage.Step(30);
        Show("small");
        using var picture = _stage.Picture();
        // A picture of 4 to 3 that was only fitted into this window would leave bars of about 8
        // percent at the left and right, where three of these points lie.
        foreach (var corner in new Vector2[] { new(0.02f, 0.1f), new(0.98f, 0.3f), new(0.02f, 0.9f), new(0.6f, 0.97f) })
            Assert.InRange(picture.Sample(corner).G, 0.5f, 1);
        Assert.True(Plane.Opened);
        Assert.Empty(_stage.Failures);
    }

    /// <summary>To look at: names and lines over a white wall, over houses at dusk and over a night sky.</summary>
    [Fact]
    public void It_fills_a_window_of_any_shape_in_its_own_proportions()
    {
        PlugIn();
        Click(Home.FloatingButton);
        Assert.True(_stage.StepUntil(() => Plane.Opened && !Shutter.IsAnimating));
        // The order matters: the checks after the loops need the dusk and the narrow window to
        // come last.
        foreach (var (name, paint) in new (string, Func<float, float, Color>)[] { ("wall", (_, _) => new(1, 1, 1)),
            ("night", (_, _) => new(0.02f, 0.02f, 0.04f)), ("dusk", Dusk) })
        {
            Paint(_scene, paint);
            foreach (var (width, height) in new[] { (1280, 800), (500, 900) })
            {
                _stage.Resize(width, height);
                _stage.Step(30);
                Show($"{name}-{width}");
            }
        }

        // The Moon of the made picture stands in the middle and is round: 40 of its 720 pixels are 50 here.
        using (var picture = _stage.Picture())
            foreach (var way in new Vector2[] { new(1, 0), new(-1, 0), new(0, 1), new(0, -1) })
                Assert.Equal((true, false), (IsWhite(picture, way * 45), IsWhite(picture, way * 55)));

        // The point looked at below is 45 pixels from the middle and so inside the white Moon,
        // whose green has to be gone.
        ServiceInitializer.Instance<ISkySettings>()!.NightMode.Value = true;
        _stage.Step(60);
        Show("red");
        using (var picture = _stage.Picture())
            Assert.InRange(picture.Sample(new(0.5f, 0.55f)).G, 0, 0.05f);

        // Takes pixels of the 500 by 900 window and turns them into shares of it. Sky and roofs
        // stay at a red of 0.6 or less, so 0.9 picks out the Moon.
        static bool IsWhite(Texture picture, Vector2 way) => picture.Sample(new(0.5f + (way.X / 500), 0.5f + (way.Y / 900))).R > 0.9f;
    }

    private static void Paint(Texture texture, Func<float, float, Color> color)
    {
        var pixels = texture.Pixels();
        for (var y = 0; y < texture.Height; y++)
            for (var x = 0; x < texture.Width; x++)
            {
                // The colour is asked for by the distance from the middle in pixels, with y
                // growing upwards, as the roofs in Dusk lie below zero.
                var its = color(x - (texture.Width / 2f), y - (texture.Height / 2f));
                var at = ((y * texture.Width) + x) * 4;
                (pixels[at], pixels[at + 1], pixels[at + 2], pixels[at + 3]) = ((byte)(its.R * 255), (byte)(its.G * 255), (byte)(its.B * 255), 255);
            }

        // The new pixels are only in memory until they are uploaded. The feed keeps the same
        // texture, so nothing else has to be told.
        texture.Upload();
    }

    // Pixels from the middle: a full moon over roofs.
    private static Color Dusk(float x, float y) => (x * x) + (y * y) < 40 * 40 ? new(1, 1, 0.95f)
        : y < -150 + Math.Abs((x % 240) / 2) ? new(0.12f, 0.1f, 0.1f)
        : new(0.5f - (y / 1500), 0.45f - (y / 1500), 0.5f);

    private void PlugIn()
    {
        CameraFeedFactory.StandIn = _feed;
        // The button takes its face from the cameras found when it is refreshed, so the feed has
        // to be in place before.
        Home.RefreshSkyFace();
        _stage.Step();
        Assert.Equal(FLBState.AR, Home.SkyFloatingButtonState);
    }

    private void Click(Control control)
    {
        // A button may have just moved or come, so its middle is read after two frames.
        _stage.Step(2);
        var middle = control.ScreenMiddle;
        _stage.Click(middle.X, middle.Y);
    }

    private void Show(string name)
    {
        // Returns before any frame is stepped, so no test may count on the frames below.
        if (_pictures == null)
            return;
        _stage.Step(2);
        using var picture = _stage.Picture();
        File.WriteAllBytes(Path.Combine(_pictures, name + ".png"), picture.Encode(PictureFormat.Png));
    }
}
