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

    // A display that sets the beat is never this much too early, nor does it gain more on our own clock.
    private const double BeatSlack = 0.004;
    private const double BeatGain = 0.0001;

    // Some drivers promise to wait and don't. After such a frame we keep time ourselves for so many.
    private const int OwnFrames = 60;

    private const int MonotonicClock = 1;
    private const int ClockWithSleep = 7;

    private readonly Func<double> _now;
    private readonly Action<double> _sleepUntil;
    private double _due;
    private double _last;
    private double _slept = SleptSinceBoot();
    private int _ownFrames;

    public FramePace()
    {
        var start = Stopwatch.GetTimestamp();
        _now = () => Stopwatch.GetElapsedTime(start).TotalSeconds;
        _sleepUntil = SleepUntil;
    }

    /// <summary>With a clock that a test moves.</summary>
    public FramePace(Func<double> now, Action<double> sleepUntil) => (_now, _sleepUntil) = (now, sleepUntil);

    /// <summary>How long the machine itself slept before this frame.</summary>
    public double SleptSeconds { get; private set; }

    /// <summary>Returns when the next frame begins, with the seconds since the last one.</summary>
    /// <param name="followsDisplay">Showing the last picture has waited for the display already.</param>
    public double Wait(int rate, bool followsDisplay)
    {
        var length = 1.0 / rate;
        _due += length;
        var early = _due - _now();
        var hasBeat = followsDisplay && rate == 60 && _ownFrames == 0;
        if (early < (hasBeat ? 0 : -Forgiven))
        {
            _due = _now();
        }
        else if (hasBeat && early < BeatSlack)
        {
            _due -= Math.Min(early, BeatGain);
        }
        else
        {
            _ownFrames = hasBeat ? OwnFrames : Math.Max(0, _ownFrames - 1);
            _sleepUntil(_due);
        }

        var now = _now();
        var slept = SleptSinceBoot();
        SleptSeconds = slept - _slept;
        var seconds = now - _last + SleptSeconds;
        (_last, _slept) = (now, slept);
        return seconds;
    }

    private void SleepUntil(double time)
    {
        while (time - _now() is var left and > 0)
            SDL.SDL3.SDL_DelayNS((ulong)(Math.Max(left - Oversleep, 0.00002) * 1e9));
    }

    private static double SleptSinceBoot()
    {
        if (!OperatingSystem.IsLinux())
            return 0;
        // On a busy machine we may be held up between the two clocks: then they are read again, or that wait would pass for sleep.
        for (var attempt = 0; ; attempt++)
        {
            var before = Seconds(MonotonicClock);
            var slept = Seconds(ClockWithSleep) - before;
            if (Seconds(MonotonicClock) - before < 0.0005 || attempt == 20)
                return slept;
        }
    }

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
