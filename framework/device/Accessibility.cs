namespace Ostrel;

/// <summary>How much larger the user wants texts.</summary>
public sealed class Accessibility : Component
{
    private static float? _lastContentSizeMultiplier;

    static Accessibility() =>
        Engine.OnReset(() => (_lastContentSizeMultiplier, SystemMultiplier, PreferredContentSizeChanged) = (null, () => Platform.TextScale, null));

    public static event Action? PreferredContentSizeChanged;

    /// <summary>Where the figure comes from; tests set their own.</summary>
    public static Func<float> SystemMultiplier { get; set; } = () => Platform.TextScale;

    /// <summary>1 is the usual size. Whoever draws caps it.</summary>
    public static float PreferredContentSizeMultiplier => _lastContentSizeMultiplier ??= SystemMultiplier();

    /// <summary>Looks whether the system's text size is another one now.</summary>
    public static void Refresh()
    {
        var now = SystemMultiplier();
        if (now == PreferredContentSizeMultiplier)
            return;
        _lastContentSizeMultiplier = now;
        PreferredContentSizeChanged?.Invoke();
    }

    protected override void OnPause(bool paused)
    {
        if (!paused)
            Refresh();
    }
}
