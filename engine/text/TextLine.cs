namespace Ostrel;

/// <summary>
/// One line of a text as set: its units from <paramref name="Start"/> to before <paramref name="End"/>,
/// and where its words begin and end, in pixels.
/// </summary>
public readonly record struct TextLine(int Start, int End, float Left, float Right, float Top, float Height);
