namespace Ostrel.Sky;

/// <summary>The colours of figures, lines and borders: those of the style sheet, or soft blues while there is none.</summary>
public static class ConstellationColors
{
    public static Color Image => Of("objectConstellationImage", new(0.62f, 0.76f, 1, 0.55f));
    public static Color Boundary => Of("objectConstellationBoundary", new(0.45f, 0.56f, 0.78f, 0.55f));
    public static Color Lines => Of("objectConstellationLines", new(0.5f, 0.68f, 1, 0.6f));
    public static Color LinesSelected => Of("objectConstellationLinesSelected", new(0.8f, 0.9f, 1, 1));
    public static Color Stars => Of("objectConstellationStars", new(1, 1, 1, 0.8f));

    private static Color Of(string key, Color usual) => VisualState.GetColorByKey?.Invoke(key, null) ?? usual;
}
