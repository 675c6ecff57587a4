using System.Numerics;

namespace Ostrel.Orvid;

/// <summary>
/// Whether the attitude of the device turns the sky. It checks the sensors first,
/// and switches on by itself when the device is lifted towards the sky.
/// </summary>
public sealed class OrvidSwitcher : Component
{
    private const double CheckSeconds = 2;
    private const double RestAfterSwing = 0.05;
    private const float LiftThreshold = 45;
    private const float BadRotationRate = 15;
    private const int LongestHistory = 120;

    private readonly List<(Quaternion Attitude, double Time)> _history = [];
    private IGyroCompass? _compass;
    private double _swingTime = double.NegativeInfinity;
    private bool _on;
    private bool _wasOn;

    /// <summary>Carries the new state, before and after the sensors follow it.</summary>
    public event Action<bool>? OrvidWillChange;
    public event Action<bool>? OrvidDidChange;
    public event Action<OrvidError>? ErrorOccurred;

    /// <summary>Asked before it switches on; told whether a lift asks for it.</summary>
    public Func<bool, bool>? IsAllowedToOn { get; set; }

    /// <summary>Runs in place of the usual switching on after a lift.</summary>
    public Action? SetOnManuallyWhenDeviceLifted { get; set; }

    /// <summary>Watches for a lift.</summary>
    public bool Active { get; set; } = true;

    public bool EnoughSensors => _compass != null && Platform.Sensors.IsPresent;
    public bool IsCompassAvailable => Platform.Sensors.HasField;
    public bool IsAvailable => !Device.IsInSplitMode && EnoughSensors;

    /// <summary>Writing it skips the checks.</summary>
    public bool On
    {
        get => _on;
        set
        {
            if (value == _on || (value && IsAllowedToOn?.Invoke(false) == false))
                return;
            _on = value;
            Log.Info($"OrvidSwitcher.On = {value}");
            Screen.KeepAwake = value;
            OrvidWillChange?.Invoke(value);
            if (value)
            {
                _compass?.CheckCompass();
                CheckGyroCompassAccuracy();
            }
            Analytics.LogEvent("Settings", new Dictionary<string, string?> { ["Id"] = "Orvid", ["Status"] = value ? "On" : "Off" });
            OrvidDidChange?.Invoke(value);
        }
    }

    /// <summary>The usual way: a check that fails is told and changes nothing.</summary>
    public void SetOnWithChecks(bool value)
    {
        OrvidError? error = !value ? null
            : Device.IsInSplitMode ? OrvidError.SplitModeEnabled
            : !EnoughSensors ? OrvidError.NoSensors
            : !IsCompassAvailable && _compass!.UserCalibrationDelta == null ? OrvidError.NoCompass : null;
        if (error is { } reason)
            ErrorOccurred?.Invoke(reason);
        else
            On = value;
    }

    /// <summary>The next return to the program restores the present state.</summary>
    public void ResetPause() => _wasOn = On;

    public void CheckGyroCompassAccuracy()
    {
        if (IsCompassAvailable && _compass is { UserCalibrationDelta: null, Accuracy: 0 or 1 })
            ErrorOccurred?.Invoke(OrvidError.LowAccuracy);
    }

    /// <summary>One reading: keeps it, and switches on when the device rose far enough within the last two seconds.</summary>
    public void Watch(Quaternion attitude, double time, float rotationRate, bool screenFacesDown)
    {
        if (rotationRate > BadRotationRate)
            _swingTime = time;
        if (screenFacesDown && MaxLift(Math.Max(_swingTime + RestAfterSwing, time - CheckSeconds), attitude) > LiftThreshold
            && IsAllowedToOn?.Invoke(true) != false)
        {
            if (SetOnManuallyWhenDeviceLifted is { } custom)
                custom();
            else
                SetOnWithChecks(true);
        }
        _history.Add((attitude, time));
        if (_history.Count > LongestHistory)
            _history.RemoveAt(0);
    }

    /// <summary>Degrees by which the device rose since a time; minus infinity without readings.</summary>
    public float MaxLift(double fromTime, Quaternion toAttitude)
    {
        var (inverse, highest) = (Quaternion.Conjugate(toAttitude), float.NegativeInfinity);
        for (var i = _history.Count - 1; i >= 0 && _history[i].Time > fromTime; i--)
        {
            var way = inverse * _history[i].Attitude;
            highest = Math.Max(highest, float.RadiansToDegrees(MathF.Asin(Math.Clamp(2 * ((way.W * way.X) - (way.Y * way.Z)), -1, 1))));
        }
        return highest;
    }

    protected override void OnCreate() => _compass = ServiceInitializer.Instance<IGyroCompass>();

    protected override void OnUpdate()
    {
        if (Active && !On && IsAvailable && !Platform.Sensors.IsController && _compass!.IsReady)
            Watch((Quaternion)_compass.OutputRotation, Clock.Real, _compass.RotationRate, InputWrapper.Acceleration.Z > 0);
    }

    protected override void OnPause(bool paused)
    {
        if (paused)
            (_wasOn, On) = (On, false);
        else if (_wasOn && !Device.IsInSplitMode)
            SetOnWithChecks(true);
    }
}
