namespace Ostrel;

/// <summary>Every "now" of the application. It follows the computer's clock until a test sets it; from then on it stands still until it is set again.</summary>
public static class WallClock
{
    /// <summary>A clock that follows the network goes back by less now and then. By more somebody has set it.</summary>
    public static readonly TimeSpan LeastSetBack = TimeSpan.FromMinutes(1);

    private static DateTime? _held;

    public static DateTime Utc
    {
        get => _held ?? DateTime.UtcNow;
        set => _held = DateTime.SpecifyKind(value, DateTimeKind.Utc);
    }

    /// <summary>A test has set it.</summary>
    public static bool IsHeld => _held != null;

    /// <summary>Whether less than a time has passed since a moment. What lies ahead, because the clock was set back since, is as good as long ago.</summary>
    public static bool IsWithin(TimeSpan time, DateTime? utc) => utc is { } moment && Utc - moment is var age && age < time && age >= -LeastSetBack;

    /// <summary>Follows the computer's clock again.</summary>
    public static void Release() => _held = null;
}
