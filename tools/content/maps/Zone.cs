namespace Ostrel.Content;

/// <summary>An area of a map, or some lines.</summary>
/// <param name="Color">The key of the style sheet.</param>
/// <param name="Look">How it is drawn.</param>
/// <param name="HoldsNext">The next zone lies within this one.</param>
internal sealed record Zone(string Color, ZoneLook Look, List<List<(double X, double Y)>> Lines, bool HoldsNext = false);

internal enum ZoneLook { Area, Line, Dashes }
