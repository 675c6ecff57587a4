using System.Numerics;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>In which order the stars of a figure light up, and how they stand in its space.</summary>
public sealed class StarGraphTests
{
    [Theory]
    // A chain whose second star is the middle; a star with twenty rays; two chains that nothing joins.
    [InlineData(4, "0-1 1-2 2-3", 1, "1 0 2 3")]
    [InlineData(21, "0-1 0-2 0-3 0-4 0-5 0-6 0-7 0-8 0-9 0-10 0-11 0-12 0-13 0-14 0-15 0-16 0-17 0-18 0-19 0-20",
        0, "0 1 1 1 1 2 2 2 3 3 4 4 4 5 5 6 6 6 7 7 8")]
    [InlineData(4, "0-1 2-3", 0, "0 1 2 3")]
    public void Light_runs_from_the_middle(int count, string lines, int middle, string steps)
    {
        var stars = Enumerable.Range(0, count).Select(i => new Star { Id = i, Distance = 10 + i, Magnitude = i }).ToList();
        var arcs = lines.Split(' ').Select(line => line.Split('-')).Select(ends => (stars[int.Parse(ends[0])], stars[int.Parse(ends[1])])).ToList();
        var directions = stars.ConvertAll(star => Vector3.Normalize(new Vector3((star.Id - middle) * 0.01f, 0, 1)));
        var layout = new StarGraphLayout(new Graph<Star>(stars, arcs), directions, Vector3.UnitZ, 2, 1.5f, 0.15f);
        Assert.Equal(steps, string.Join(' ', stars.Select(star => layout.Steps[star])));
        Assert.Equal(Math.Min(0.15f, 1.5f / (layout.Depth + 1)), layout.StepTime);

        // The picture's scale 2 makes the space 80 units deep, half of it before the star in the middle of the list.
        Assert.Equal([60, 100, 140],
            new[] { layout.MinDistance, layout.MedianDistance, layout.MaxDistance }.Select(it => (int)Math.Round(layout.FakeDistance(it))));
    }
}
