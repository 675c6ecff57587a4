namespace Ostrel.Sky;

/// <summary>Colours and effects of the sky, as the program that shows it sets them up.</summary>
public static class VisualState
{
    static VisualState() => Engine.OnReset(() =>
    {
        GetColorByKey = null;
        OnStyleChanged = null;
        SupportStarTwinkle = null;
        SupportStarTrails = null;
        SupportSunEffect = null;
        SupportPreloadSelectedObject = null;
    });

    /// <summary>The colour of a style key, or of the second key where the first has none.</summary>
    public static Func<string, string?, Color>? GetColorByKey { get; set; }

    /// <summary>After the colours changed, for the night for instance.</summary>
    public static Action? OnStyleChanged { get; set; }
    public static Func<bool>? SupportStarTwinkle { get; set; }
    public static Func<bool>? SupportStarTrails { get; set; }
    public static Func<bool>? SupportSunEffect { get; set; }
    public static Func<bool>? SupportPreloadSelectedObject { get; set; }

    public static void StyleChanged() => OnStyleChanged?.Invoke();
}
