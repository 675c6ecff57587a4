using Ostrel.Orvid;
using Xunit;

namespace Ostrel.Tests;

/// <summary>The view follows how a device is held, and comes back to the hand.</summary>
public sealed class GyroTests : IDisposable
{
    private readonly Held _compass = new();
    private readonly RunningSky _sky;
    private OrvidSwitcher _switcher = null!;

    public GyroTests() => _sky = new(2460697.291666667, services: () =>
    {
        ServiceInitializer.RegisterInstance<IGyroCompass>(_compass);
        ServiceInitializer.RegisterInstance(_switcher = new SceneObject("Switch").Add<OrvidSwitcher>());
    });

    public void Dispose() => _sky.Dispose();

    [Fact]
    public void Switched_on_the_view_turns_with_the_device_and_afterwards_the_horizon_comes_level()
    {
        var before = _sky.Viewer.Rotation;
        _switcher.On = true;
        _sky.Stage.Step();
        Assert.InRange(QuaternionD.Angle(before, _sky.Viewer.Rotation), 0, 0.05);
        _sky.Stage.Step(70);
        Assert.InRange(QuaternionD.Angle(_sky.Core.Navigator.LookRotation(_sky.Time.Jd) * _compass.OutputRotation, _sky.Viewer.Rotation), 0, 1e-6);

        _switcher.On = false;
        var forward = _sky.Viewer.Forward;
        _sky.Stage.Step(70);
        Assert.False(_sky.Viewer.GyroScopeControlling);
        Assert.Equal(0, Vector3D.Dot(_sky.Viewer.Rotation * Vector3D.Right, _sky.Core.Navigator.Up(_sky.Time.Jd)), 6);
        Assert.InRange(Vector3D.Angle(forward, _sky.Viewer.Forward), 0, 0.001);
    }

    /// <summary>The view is on its way to where the device points, and the hand takes it back.</summary>
    [Fact]
    public void Switched_off_at_once_it_leaves_nothing_to_come_back_to()
    {
        _switcher.On = true;
        _sky.Stage.Step(20);
        _switcher.On = false;
        _sky.Stage.Step(70);
        _sky.Look(200, 20);
        _sky.Stage.Step();
        var forward = _sky.Viewer.Forward;
        _sky.Stage.Pause(true);
        _sky.Stage.Step(5);
        Assert.InRange(Vector3D.Angle(forward, _sky.Viewer.Forward), 0, 0.001);
    }

    /// <summary>A machine without sensors: even a switch that was forced leaves the sky to the hand.</summary>
    [Fact]
    public void Without_readings_the_hand_keeps_the_view()
    {
        _compass.IsReady = false;
        var errors = new List<OrvidError>();
        _switcher.ErrorOccurred += errors.Add;
        _switcher.SetOnWithChecks(true);
        _sky.Stage.Step(10);
        Assert.Equal([OrvidError.NoSensors], errors);
        _switcher.On = true;
        var before = _sky.Viewer.Forward;
        _sky.Viewer.TouchBegin(new(640, 400));
        _sky.Viewer.TouchMove(new(740, 400), new(100, 0));
        _sky.Stage.Step(60);
        Assert.InRange(Vector3D.Angle(before, _sky.Viewer.Forward), 0.05, 0.2);
    }

    // Leaning, thirty degrees above the horizon in the east.
    private sealed class Held : IGyroCompass
    {
        public bool IsReady { get; set; } = true;
        public QuaternionD OutputRotation =>
            QuaternionD.LookRotation(new Vector3D(0.866, 0.5, 0).Normalized, Vector3D.Up) * QuaternionD.AngleAxis(0.3, Vector3D.Forward);
        public double? UserCalibrationDelta => null;
        public int Accuracy => 3;
        public float RotationRate => 0;
        public bool IsCalibrating => false;
        public Action<bool>? CompassRequest { get; set; }
        public void Start() { }
        public void Stop() { }
        public void Resume() { }
        public void RestoreUserCalibration() { }
        public void Update(double longitude, double latitude, double altitude, bool isOn, bool hasPicture, float fieldOfView) { }
        public void CheckCompass() { }
        public void CalibrationOnMove(double degrees) { }
        public void CalibrationOnEnd() { }
    }
}
