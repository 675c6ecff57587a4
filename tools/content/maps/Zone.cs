namespace Ostrel.Content;

/// <summary>An area of a map, or some lines.</summary>
/// <param name="Color">The key of the style sheet.</param>
/// <param name="Look">How it is drawn.</param>
internal sealed record Zone(string Color, ZoneLook Look, List<List<(double X, double Y)>> Lines);

internal enum ZoneLook { Area, Line, Dashes }
