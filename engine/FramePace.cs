using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Ostrel;

/// <summary>Begins frames at an even pace, whatever the display does.</summary>
internal sealed partial class FramePace
{
    // The system sleeps a little longer than asked; the rest is waited for in short naps.
    private const double Oversleep = 0.0006;

    // How far a frame may be late before the ones after it stop catching up.
    private const double Forgiven = 0.05;

    // A display that sets the beat is never this much too early: then it doesn't set it.
    private const double BeatSlack = 0.004;

    private const int MonotonicClock = 1;
    private const int ClockWithSleep = 7;

    private readonly long _start = Stopwatch.GetTimestamp();
    private double _due;
    private double _last;
    private double _slept = SleptSinceBoot();

    /// <summary>How long the machine itself slept before this frame.</summary>
    public double SleptSeconds { get; private set; }

    private double Now => Stopwatch.GetElapsedTime(_start).TotalSeconds;

    /// <summary>Returns when the next frame begins, with the seconds since the last one.</summary>
    /// <param name="followsDisplay">Showing the last picture has waited for the display already.</param>
    public double Wait(int rate, bool followsDisplay)
    {
        var length = 1.0 / rate;
        _due += length;
        var early = _due - Now;
        if (followsDisplay && rate == 60 && early < BeatSlack)
            _due = Now;
        else if (early < -Forgiven)
            _due = Now;
        else
            SleepUntil(_due);

        var now = Now;
        var slept = SleptSinceBoot();
        SleptSeconds = slept - _slept;
        var seconds = now - _last + SleptSeconds;
        (_last, _slept) = (now, slept);
        return seconds;
    }

    private void SleepUntil(double time)
    {
        while (time - Now is var left and > 0)
            SDL.SDL3.SDL_DelayNS((ulong)(Math.Max(left - Oversleep, 0.00002) * 1e9));
    }

    private static double SleptSinceBoot() => OperatingSystem.IsLinux() ? Seconds(ClockWithSleep) - Seconds(MonotonicClock) : 0;

    private static double Seconds(int clock) => clock_gettime(clock, out var time) == 0 ? time.Seconds + (time.Nanoseconds / 1e9) : 0;

    [LibraryImport("libc")]
    private static partial int clock_gettime(int clock, out TimeSpec time);

    [StructLayout(LayoutKind.Sequential)]
    private readonly struct TimeSpec
    {
        public readonly nint Seconds;
        public readonly nint Nanoseconds;
    }
}
