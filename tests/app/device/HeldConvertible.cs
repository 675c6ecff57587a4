using System.Globalization;
using System.Numerics;

namespace Ostrel.Tests;

/// <summary>A convertible that isn't there: its sensors are a folder of files, as the kernel lays them out.</summary>
internal sealed class HeldConvertible : IDisposable
{
    private const float Scale = 1e-5f;

    private readonly string _root = Directory.CreateTempSubdirectory("tavoro-iio").FullName;
    private readonly Dictionary<string, FileStream[]> _files = [];
    private readonly HeldDevice _held = new();

    public HeldConvertible(bool hasCompass = true)
    {
        foreach (var (number, kind) in (hasCompass ? new[] { "accel", "anglvel", "magn" } : ["accel", "anglvel"]).Index())
        {
            var folder = Directory.CreateDirectory(Path.Combine(_root, $"iio:device{number}")).FullName;
            File.WriteAllText(Path.Combine(folder, $"in_{kind}_scale"), Scale.ToString(CultureInfo.InvariantCulture) + "\n");
            _files[kind] = [.. "xyz".Select(axis =>
                new FileStream(Path.Combine(folder, $"in_{kind}_{axis}_raw"), FileMode.Create, FileAccess.Write, FileShare.ReadWrite))];
        }

        KernelMotion.Root = _root;
        _held.Hold(0, -90, 1);
        Write();
    }

    /// <summary>One frame, in which the program has read how it is held now.</summary>
    /// <param name="azimuth">Degrees from magnetic north.</param>
    /// <param name="altitude">Degrees; -90 is on a table, display up.</param>
    public void Hold(Stage stage, double azimuth, double altitude, int frames = 1)
    {
        for (var i = 0; i < frames; i++)
        {
            _held.Hold(azimuth, altitude, 1 / 60.0);
            Write();
            var before = Platform.Sensors.Time;
            if (!SpinWait.SpinUntil(() => Platform.Sensors.Time > before && IsRead(), Stage.Patience))
                throw new TimeoutException();
            stage.Step();
        }
    }

    public void Dispose()
    {
        foreach (var file in _files.Values.SelectMany(files => files))
            file.Dispose();
        Directory.Delete(_root, recursive: true);
    }

    private bool IsRead() => IsNear(Platform.Sensors.Gravity, _held.Felt) && IsNear(Platform.Sensors.TurnRate, _held.TurnRate)
        && (!_files.ContainsKey("magn") || IsNear(Platform.Sensors.Field, _held.Magnetic));

    private static bool IsNear(Vector3 one, Vector3 other) => Vector3.Distance(one, other) < 4 * Scale;

    private void Write()
    {
        Write("accel", _held.Felt);
        Write("anglvel", _held.TurnRate);
        if (_files.ContainsKey("magn"))
            Write("magn", _held.Magnetic);
    }

    // In place and always as long, so that nobody reads half a number.
    private void Write(string kind, Vector3 values)
    {
        for (var i = 0; i < 3; i++)
            RandomAccess.Write(_files[kind][i].SafeFileHandle,
                System.Text.Encoding.ASCII.GetBytes($"{(int)MathF.Round(values[i] / Scale):+00000000;-00000000}\n"), 0);
    }
}
