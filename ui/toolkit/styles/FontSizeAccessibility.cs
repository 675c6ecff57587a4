namespace Ostrel;

/// <summary>Texts follow the system's text size, up to a limit that the layouts can bear.</summary>
public static class FontSizeAccessibility
{
    public const float MaxMultiplier = 1.25f;

    private const string PictureKeys = "Sharing";

    public static int Modifier(int size) => (int)MathF.Round(Math.Min(Accessibility.PreferredContentSizeMultiplier, MaxMultiplier) * size);

    /// <summary>The form in which the style sheet takes it. Pictures that are shared are for others: their letters stay as they are.</summary>
    public static int Modifier(string key, int size) => key.StartsWith(PictureKeys, StringComparison.Ordinal) ? size : Modifier(size);
}
