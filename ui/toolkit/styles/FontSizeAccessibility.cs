namespace Ostrel;

/// <summary>Texts follow the system's text size, up to a limit that the layouts can bear.</summary>
public static class FontSizeAccessibility
{
    public const float MaxMultiplier = 1.25f;

    public static int Modifier(int size) => (int)MathF.Round(Math.Min(Accessibility.PreferredContentSizeMultiplier, MaxMultiplier) * size);

    /// <summary>The form in which the style sheet takes it.</summary>
    public static int Modifier(string key, int size) => Modifier(size);
}
