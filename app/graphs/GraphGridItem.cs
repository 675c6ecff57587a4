namespace Ostrel.NoctovaPro;

/// <summary>A line of a graph's grid, with its label.</summary>
public sealed class GraphGridItem : Control
{
    public Sprite Line { get; set; } = null!;
    public SpriteText Label { get; set; } = null!;

    /// <summary>Of a line that stands for a moment.</summary>
    public double Jd { get; set; }
}
