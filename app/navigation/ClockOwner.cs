using System.Runtime.CompilerServices;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>A panel's clock goes from state to state. It serves one at a time: whoever takes it over frees the one before.</summary>
internal static class ClockOwner
{
    private static readonly ConditionalWeakTable<ITimeProvider, Action<double>> _listeners = [];

    public static void Take(ITimeProvider clock, Action<double> timeChanged)
    {
        Leave(clock);
        _listeners.Add(clock, timeChanged);
        clock.TimeChanged += timeChanged;
    }

    private static void Leave(ITimeProvider clock)
    {
        if (!_listeners.TryGetValue(clock, out var last))
            return;
        clock.TimeChanged -= last;
        _listeners.Remove(clock);
    }

    /// <summary>Only if it still belongs to this one.</summary>
    public static void Leave(ITimeProvider? clock, Action<double> timeChanged)
    {
        if (clock != null && _listeners.TryGetValue(clock, out var last) && last == timeChanged)
            Leave(clock);
    }
}
