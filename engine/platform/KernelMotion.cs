using System.Diagnostics;
using System.Numerics;

namespace Ostrel;

/// <summary>The sensors of a convertible, as the Linux kernel lays them out in files. They are read on a thread of their own.</summary>
internal sealed class KernelMotion : MotionSource
{
    // Slower sensors would make the sky stutter.
    private const double SlowestRate = 20;
    private const int PauseMilliseconds = 8;
    private const int TriedReadings = 5;

    // A reading may fail once; so long without any, and the sensors are gone.
    private const int PatienceMilliseconds = 1000;

    private readonly KernelSensor _gravity;
    private readonly KernelSensor? _turnRate;
    private readonly KernelSensor? _field;
    private readonly Lock _gate = new();
    private readonly Thread _reader;
    private (Vector3 Gravity, Vector3 TurnRate, Vector3 Field, double Time) _latest;
    private volatile bool _isAlive = true;

    private KernelMotion(KernelSensor gravity, KernelSensor? turnRate, KernelSensor? field)
    {
        (_gravity, _turnRate, _field) = (gravity, turnRate, field);
        Read();
        _reader = new(Follow) { IsBackground = true, Name = "motion" };
        _reader.Start();
    }

    /// <summary>Where the kernel tells of them. Tests set their own folder.</summary>
    internal static string Root { get; set; } = UsualRoot;
    internal const string UsualRoot = "/sys/bus/iio/devices";

    public override bool HasTurnRate => _turnRate != null;
    public override bool HasField => _field != null;
    public override bool IsAlive => _isAlive;
    public override Vector3 Gravity => Latest.Gravity;
    public override Vector3 TurnRate => Latest.TurnRate;
    public override Vector3 Field => Latest.Field;
    public override double Time => Latest.Time;

    private (Vector3 Gravity, Vector3 TurnRate, Vector3 Field, double Time) Latest
    {
        get
        {
            lock (_gate)
                return _latest;
        }
    }

    /// <summary>None where the sensors don't suffice to tell what is up and where it turns, or are too slow.</summary>
    public static KernelMotion? Find()
    {
        if (!Directory.Exists(Root))
            return null;
        KernelSensor? gravity = null, turnRate = null, field = null;
        foreach (var device in Directory.EnumerateDirectories(Root, "iio:device*").Order(StringComparer.Ordinal))
        {
            gravity ??= KernelSensor.Open(device, "accel");
            turnRate ??= KernelSensor.Open(device, "anglvel");
            field ??= KernelSensor.Open(device, "magn");
        }

        if (gravity != null && (turnRate ?? field) != null)
        {
            if (IsFast(gravity))
                return new(gravity, turnRate, field);
            Log.Info($"The motion sensors in {Root} answer too slowly, or not at all");
        }

        gravity?.Dispose();
        turnRate?.Dispose();
        field?.Dispose();
        return null;
    }

    public override void Dispose()
    {
        _isAlive = false;
        _reader.Join();
        _gravity.Dispose();
        _turnRate?.Dispose();
        _field?.Dispose();
    }

    /// <summary>The best reading counts: a slow sensor holds up all of them, a busy machine only some.</summary>
    private static bool IsFast(KernelSensor sensor)
    {
        var least = double.PositiveInfinity;
        for (var i = 0; i < TriedReadings; i++)
        {
            var start = Stopwatch.GetTimestamp();
            if (sensor.Read() == null)
                return false;
            least = Math.Min(least, Stopwatch.GetElapsedTime(start).TotalSeconds);
        }

        return least < 1 / SlowestRate;
    }

    private void Follow()
    {
        var last = Environment.TickCount64;
        while (_isAlive)
        {
            if (Read())
                last = Environment.TickCount64;
            else if (Environment.TickCount64 - last > PatienceMilliseconds)
                GiveUp();
            Thread.Sleep(PauseMilliseconds);
        }
    }

    private void GiveUp()
    {
        _isAlive = false;
        Log.Warning($"The motion sensors in {Root} don't answer any more");
        Engine.MainThread.Post(_ => Platform.Sensors.Lose(this), null);
    }

    private bool Read()
    {
        var (gravity, turnRate, field) = (_gravity.Read(), _turnRate?.Read(), _field?.Read());
        if (gravity == null || (_turnRate != null && turnRate == null) || (_field != null && field == null))
            return false;
        lock (_gate)
            _latest = (gravity.Value, turnRate ?? default, field ?? default, _latest.Time + (PauseMilliseconds / 1000.0));
        return true;
    }
}
