using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.Settings;
using Ostrel.Orvid;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>The sky of the running program follows what is in the user's hand.</summary>
public sealed class SensorViewTests : IDisposable
{
    private readonly Stage _stage = new(1280, 800) { IsBlind = true };

    public SensorViewTests()
    {
        WallClock.Utc = new(2026, 12, 23, 21, 0, 0, DateTimeKind.Utc);
        UsualStart.Load();
        Assert.True(_stage.StepUntil(() => Scenes.Loaded.Count == 2 && SkyCoreBase.Viewer != null, 20));
        _stage.Step(30);
    }

    private static MainScreenControlsRoot Home => SceneObject.FindAny<MainScreenControlsRoot>()!;
    private static SkyViewer Viewer => (SkyViewer)SkyCoreBase.Viewer!;
    private static OrvidSwitcher Switcher => ServiceInitializer.Instance<OrvidSwitcher>()!;
    private static Alert? Dialog => SceneObject.FindAny<Alert>();

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void A_controller_is_pointed_at_the_sky_like_a_torch()
    {
        Platform.Sensors.Look();
        _stage.Step(30);
        Assert.Null(Home.SkyFloatingButtonState);

        using (var controller = new HeldController())
        {
            HeldController.Listen();
            _stage.Step();
            Assert.Equal(FLBState.Compass, Home.SkyFloatingButtonState);

            // It is picked up from the table, and that switches nothing on.
            for (var i = -90; i < 30; i++)
                controller.Hold(_stage, 0, i);
            Assert.False(Switcher.On);

            var (azimuth, altitude) = Looked();
            Click(Home.FloatingButton);
            Assert.True(_stage.StepUntil(() => Dialog is { IsOpened: true }));
            Click(Dialog!.OkButton!);
            controller.Hold(_stage, 77, altitude, 90);
            AssertLooks(azimuth, altitude);
            for (var i = 1; i <= 60; i++)
                controller.Hold(_stage, 77 + (i / 2.0), altitude - (i / 3.0));
            controller.Hold(_stage, 107, altitude - 20, 60);
            AssertLooks(azimuth + 30, altitude - 20);

            // Zeros say nothing: the sky stays.
            controller.Fail(_stage);
            AssertLooks(azimuth + 30, altitude - 20);

            // Under the right button the sky turns about the vertical, and keeps the heading, also behind a screen.
            _stage.Drag(new(400, 400), new(300, 400), 0.5, button: 1);
            controller.Hold(_stage, 107, altitude - 20, 60);
            var turned = Looked();
            Assert.InRange(turned.Azimuth - azimuth - 30, 3, 12);
            Assert.Equal(altitude - 20, turned.Altitude, 0.5);
            var navigation = ServiceInitializer.Instance<NavigationManager>()!;
            navigation.Open(new SettingsMenuState(NavigationSource.Menu, 0));
            Assert.True(_stage.StepUntil(() => !Switcher.On && !navigation.IsTransitInProgress));
            navigation.Back();
            Assert.True(_stage.StepUntil(() => Switcher.On));
            controller.Hold(_stage, 15, altitude - 20, 90);
            AssertLooks(turned.Azimuth, altitude - 20);

            // A hand that drags wants the sky itself; a click doesn't.
            _stage.Drag(new(400, 400), new(410, 400), 0.1);
            Assert.True(Switcher.On);
            _stage.Drag(new(400, 400), new(425, 400), 0.1);
            Assert.False(Switcher.On);

            Click(Home.FloatingButton);
            controller.Hold(_stage, 15, 60, 90);
            Assert.Equal(60, Looked().Altitude, 0.5);
        }

        _stage.Step(90);
        Assert.False(Switcher.On);
        Assert.Null(Home.SkyFloatingButtonState);
        Assert.Equal(0, Vector3D.Dot(Viewer.Rotation * Vector3D.Right, SkyCoreBase.Navigator!.Up(Jd)), 4);
    }

    /// <summary>It may sleep on the way, and is awake again while it is being turned.</summary>
    [Fact]
    public void When_a_controller_is_pulled_out_another_one_takes_over()
    {
        Platform.Sensors.Look();
        _stage.Step(30);
        var first = new HeldController();
        HeldController.Listen();
        _stage.Step();
        using var second = new HeldController();
        HeldController.Listen();
        _stage.Step();
        Click(Home.FloatingButton);
        Assert.True(_stage.StepUntil(() => Dialog is { IsOpened: true }));
        Click(Dialog!.OkButton!);
        first.Hold(_stage, 0, 20, 90);
        var azimuth = Looked().Azimuth;
        first.Dispose();
        second.Hold(_stage, 50, 20, 60);
        AssertLooks(azimuth, 20);
        for (var i = 1; i <= 40; i++)
            second.Hold(_stage, 50 + (i / 2.0), 20);
        second.Hold(_stage, 70, 20, 60);
        AssertLooks(azimuth + 20, 20);

        _stage.Step(120);
        second.Hold(_stage, 71, 20);
        second.Hold(_stage, 71, 20, 60);
        AssertLooks(azimuth + 21, 20);
    }

    [Fact]
    public void A_convertible_shows_the_sky_behind_it()
    {
        using var device = new HeldConvertible();
        Platform.Sensors.Look();
        Assert.True(_stage.StepUntil(() => Home.SkyFloatingButtonState == FLBState.Compass));

        // On the table, display up, it may be pushed about.
        for (var i = 0; i < 60; i++)
            device.Hold(_stage, i, -90);
        Assert.False(Switcher.On);

        ServiceInitializer.Instance<IOrvidSettings>()!.ActivateOrvidByMovement.Value = false;
        Raise(restingFrames: 1);
        Assert.False(Switcher.On);
        ServiceInitializer.Instance<IOrvidSettings>()!.ActivateOrvidByMovement.Value = true;
        Raise(restingFrames: 125);
        Assert.True(Switcher.On);

        device.Hold(_stage, 0, 0, 90);
        AssertLooks(1.3, 0);
        var last = Viewer.Forward;
        for (var altitude = 0; altitude <= 120; altitude++)
        {
            device.Hold(_stage, 0, altitude);
            Assert.InRange(double.RadiansToDegrees(Vector3D.Angle(last, last = Viewer.Forward)), 0, 2);
            if (altitude == 45)
            {
                device.Hold(_stage, 0, altitude, 60);
                AssertLooks(1.3, 45);
                last = Viewer.Forward;
            }
        }

        device.Hold(_stage, 0, 120, 60);
        AssertLooks(-178.7, 60);

        // With a camera the button goes on to its picture, whose angle the sky keeps, and back.
        var camera = new FakeCameraFeed { DidUpdateThisFrame = true };
        CameraFeedFactory.StandIn = camera;
        Home.RefreshSkyFace();
        Assert.Equal(FLBState.AR, Home.SkyFloatingButtonState);
        Click(Home.FloatingButton);
        Assert.True(_stage.StepUntil(() => camera.IsPlaying));
        _stage.Step(60);
        _stage.Wheel(3);
        _stage.Step(60);
        Assert.Equal(54.9f, Viewer.UniversalFieldOfView, 0.1f);
        Assert.Equal(FLBState.Compass, Home.SkyFloatingButtonState);
        Click(Home.FloatingButton);
        Assert.True(_stage.StepUntil(() => !camera.IsPlaying && SceneObject.FindAny<InterfaceScript>()!.ArShutter is { IsAnimating: false }));
        Assert.True(Switcher.On);

        void Raise(int restingFrames)
        {
            device.Hold(_stage, 0, -26, restingFrames);
            for (var i = 0; i <= 46; i++)
                device.Hold(_stage, 0, i - 26);
            device.Hold(_stage, 0, 20, 15);
        }
    }

    [Fact]
    public void Without_a_compass_the_live_picture_shows_where_the_sky_belongs()
    {
        using var device = new HeldConvertible(hasCompass: false);
        var camera = new FakeCameraFeed { DidUpdateThisFrame = true };
        CameraFeedFactory.StandIn = camera;
        Platform.Sensors.Look();
        Assert.True(_stage.StepUntil(() => Home.SkyFloatingButtonState == FLBState.Compass));
        device.Hold(_stage, 0, 20, 30);
        Click(Home.FloatingButton);
        Assert.True(_stage.StepUntil(() => Dialog is { IsOpened: true }));
        Assert.False(Switcher.On || camera.IsPlaying);
        Click(Dialog!.OkButton!);
        Assert.True(_stage.StepUntil(() => Switcher.On && camera.IsPlaying));

        Assert.True(_stage.StepUntil(() => Dialog is not { IsClosed: false }));

        // A drag takes both away, and the button brings them back: the picture comes and goes in its circle.
        var shutter = SceneObject.FindAny<InterfaceScript>()!.ArShutter!;
        _stage.Drag(new(400, 400), new(440, 400), 0.1);
        Assert.True(shutter.IsAnimating);
        Assert.True(_stage.StepUntil(() => !shutter.IsAnimating));
        Assert.False(Switcher.On || camera.IsPlaying);
        Assert.Equal(FLBState.AR, Home.SkyFloatingButtonState);
        Click(Home.FloatingButton);
        Assert.True(Switcher.On);
        Assert.True(_stage.StepUntil(() => shutter.IsAnimating && camera.IsPlaying));
        Assert.True(_stage.StepUntil(() => !shutter.IsAnimating));
    }

    private static double Jd => ServiceInitializer.Instance<ISkyCore>()!.TimeProvider.Jd;

    /// <summary>Azimuth and altitude of the middle of the view. Degrees.</summary>
    private static (double Azimuth, double Altitude) Looked()
    {
        var way = QuaternionD.Inverse(SkyCoreBase.Navigator!.LookRotation(Jd)) * Viewer.Forward;
        return (double.RadiansToDegrees(Math.Atan2(way.X, way.Z)), double.RadiansToDegrees(Math.Asin(way.Y)));
    }

    private static void AssertLooks(double azimuth, double altitude)
    {
        var looked = Looked();
        Assert.Equal(0, Math.IEEERemainder(looked.Azimuth - azimuth, 360), 0.5);
        Assert.Equal(altitude, looked.Altitude, 0.5);
    }

    private void Click(Control control)
    {
        _stage.Step(2);
        var middle = control.ScreenMiddle;
        _stage.Click(middle.X, middle.Y);
    }
}
