namespace Ostrel.Sky;

/// <summary>Names the objects of a graph, each behind its colour, in one line or two.</summary>
public sealed class LegendControl : Control
{
    public void Init(SkyObject[]? objects)
    {
    }
}
