using System.Numerics;
using Xunit;

namespace Ostrel.Tests;

/// <summary>A convertible's sensors, as the kernel lays them out in files.</summary>
public sealed class KernelMotionTests : IDisposable
{
    private readonly string _root = Directory.CreateTempSubdirectory("tavoro-iio").FullName;

    public KernelMotionTests() => KernelMotion.Root = _root;

    public void Dispose()
    {
        KernelMotion.Root = KernelMotion.UsualRoot;
        Directory.Delete(_root, recursive: true);
    }

    [Fact]
    public void Raw_numbers_become_the_machines_own_axes()
    {
        Write(0, "accel", "100", "0", "-1000", scale: "0.00981");
        File.WriteAllText(Path.Combine(_root, "iio:device0", "in_accel_offset"), "0\n");
        File.WriteAllText(Path.Combine(_root, "iio:device0", "in_mount_matrix"), "0, 1, 0; -1, 0, 0; 0, 0, -1\n");
        Write(1, "magn", "1", "2", "3", scale: "0.1");
        using var motion = KernelMotion.Find();
        Assert.Equal((false, true, true), (motion!.HasTurnRate, motion.HasField, motion.IsAlive));
        Assert.Equal(0, Vector3.Distance(new(0, -0.981f, 9.81f), motion.Gravity), 1e-4f);
        Assert.Equal(0, Vector3.Distance(new(0.1f, 0.2f, 0.3f), motion.Field), 1e-4f);
    }

    [Theory]
    [InlineData("")]
    [InlineData("nan")]
    [InlineData("off")]
    public void Files_that_make_no_sense_are_no_sensor(string value)
    {
        Write(0, "accel", "0", value, "1", scale: "1");
        Write(0, "anglvel", "0", "0", "0", scale: "1");
        Assert.Null(KernelMotion.Find());
    }

    /// <summary>A reading may fail once. When all do, the last attitude stands, and one line tells of it.</summary>
    [Fact]
    public void A_sensor_that_stops_making_sense_is_given_up_quietly()
    {
        Write(0, "accel", "0", "0", "1", scale: "9.81");
        Write(0, "anglvel", "0", "0", "0", scale: "1");
        var told = 0;
        void Count(LogLevel level, string text, string stack) => Interlocked.Increment(ref told);
        Log.Written += Count;
        using (var motion = KernelMotion.Find()!)
        {
            Write(0, "accel", "0", "nan", "1", scale: "9.81");
            Assert.True(SpinWait.SpinUntil(() => !motion.IsAlive, Stage.Patience));
            Assert.Equal(new(0, 0, 9.81f), motion.Gravity);
        }

        Log.Written -= Count;
        Assert.Equal(1, told);
    }

    [Fact]
    public void What_is_up_alone_tells_no_attitude()
    {
        Write(0, "accel", "0", "0", "1", scale: "9.81");
        Assert.Null(KernelMotion.Find());
    }

    private void Write(int device, string kind, string x, string y, string z, string scale)
    {
        var folder = Directory.CreateDirectory(Path.Combine(_root, $"iio:device{device}")).FullName;
        foreach (var (axis, value) in new[] { ("x", x), ("y", y), ("z", z) })
            File.WriteAllText(Path.Combine(folder, $"in_{kind}_{axis}_raw"), value + "\n");
        File.WriteAllText(Path.Combine(folder, $"in_{kind}_scale"), scale + "\n");
    }
}
