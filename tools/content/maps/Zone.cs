namespace Ostrel.Content;

/// <summary>An area of a map, or some lines.</summary>
/// <param name="Color">The key of the style sheet.</param>
/// <param name="Look">How it is drawn.</param>
/// <param name="HoldsNext">The next zone lies within this one.</param>
internal sealed record Zone(string Color, ZoneLook Look, List<List<(double X, double Y)>> Lines, bool HoldsNext = false)
{
    /// <summary>Another one that lies within it.</summary>
    public Zone? Inner { get; init; }

    /// <summary>Of an area; its limit is drawn at full strength.</summary>
    public double Opacity { get; init; } = 0.6;
}

internal enum ZoneLook { Area, Line, Dashes }
