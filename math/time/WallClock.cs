namespace Ostrel;

/// <summary>Every "now" of the application. It follows the computer's clock until a test sets it; from then on it stands still until it is set again.</summary>
public static class WallClock
{
    private static DateTime? _held;

    public static DateTime Utc
    {
        get => _held ?? DateTime.UtcNow;
        set => _held = DateTime.SpecifyKind(value, DateTimeKind.Utc);
    }

    /// <summary>A test has set it.</summary>
    public static bool IsHeld => _held != null;

    /// <summary>Follows the computer's clock again.</summary>
    public static void Release() => _held = null;
}
