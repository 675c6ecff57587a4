using System.Buffers.Text;
using System.Globalization;
using System.Numerics;

namespace Ostrel;

/// <summary>One sensor of three axes, whose files stay open.</summary>
internal sealed class KernelSensor : IDisposable
{
    private readonly Axis[] _axes;
    private readonly Matrix4x4 _mount;

    private KernelSensor(Axis[] axes, Matrix4x4 mount) => (_axes, _mount) = (axes, mount);

    /// <param name="folder">Of the device.</param>
    /// <param name="kind">"accel", "anglvel" or "magn".</param>
    public static KernelSensor? Open(string folder, string kind)
    {
        var axes = new List<Axis>();
        try
        {
            foreach (var name in (ReadOnlySpan<string>)["x", "y", "z"])
            {
                var path = Path.Combine(folder, $"in_{kind}_{name}_raw");
                if (!File.Exists(path))
                    break;
                axes.Add(new(File.OpenRead(path),
                    Number(folder, $"in_{kind}_{name}_offset", $"in_{kind}_offset") ?? 0, Number(folder, $"in_{kind}_{name}_scale", $"in_{kind}_scale") ?? 1));
            }
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"{folder}: {e.Message}");
        }

        if (axes.Count == 3)
            return new([.. axes], Mount(folder, $"in_{kind}_mount_matrix", "in_mount_matrix"));
        axes.ForEach(static axis => axis.File.Dispose());
        return null;
    }

    /// <summary>In m/s², radians a second or gauss. None if a file is empty, gone or makes no sense.</summary>
    public Vector3? Read()
    {
        Span<float> values = stackalloc float[3];
        for (var i = 0; i < 3; i++)
            if (!_axes[i].TryRead(out values[i]))
                return null;
        return Vector3.TransformNormal(new(values), _mount);
    }

    public void Dispose()
    {
        foreach (var axis in _axes)
            axis.File.Dispose();
    }

    private static string? Text(string folder, params ReadOnlySpan<string> names)
    {
        foreach (var name in names)
            if (Path.Combine(folder, name) is var path && File.Exists(path))
                return File.ReadAllText(path);
        return null;
    }

    private static float? Number(string folder, params ReadOnlySpan<string> names) =>
        float.TryParse(Text(folder, names), CultureInfo.InvariantCulture, out var number) ? number : null;

    // "1, 0, 0; 0, 1, 0; 0, 0, 1": how the sensor sits in the machine, row by row.
    private static Matrix4x4 Mount(string folder, params ReadOnlySpan<string> names)
    {
        var numbers = (Text(folder, names) ?? "").Split([',', ';'], StringSplitOptions.TrimEntries);
        var m = new float[9];
        if (numbers.Length != 9)
            return Matrix4x4.Identity;
        for (var i = 0; i < 9; i++)
            if (!float.TryParse(numbers[i], CultureInfo.InvariantCulture, out m[i]))
                return Matrix4x4.Identity;

        // The platform's matrices have row vectors.
        return new(m[0], m[3], m[6], 0, m[1], m[4], m[7], 0, m[2], m[5], m[8], 0, 0, 0, 0, 1);
    }

    private sealed record Axis(FileStream File, float Offset, float Scale)
    {
        public bool TryRead(out float value)
        {
            value = 0;
            Span<byte> text = stackalloc byte[32];
            try
            {
                var length = RandomAccess.Read(File.SafeFileHandle, text, 0);
                if (!Utf8Parser.TryParse(text[..length], out float raw, out _) || !float.IsFinite(raw))
                    return false;
                value = (raw + Offset) * Scale;
                return true;
            }
            catch (Exception e) when (e is IOException or ObjectDisposedException)
            {
                return false;
            }
        }
    }
}
