/*
 * Checks the layout of the hints by numbers alone: how a vertical group shares out its free
 * height, and how IntroPage.Even rounds lengths.
 */
using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.Hints;
using Xunit;

namespace Ostrel.Tests;

public sealed class HintsLayoutTests : IDisposable
{
    private readonly Stage _stage = new(draw: false);

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void Samples_spread_evenly_over_the_height()
    {
        var home = new SceneObject("group");
        var samples = Enumerable.Range(0, 3).Select(i => new SceneObject($"{i}", home).Add<Control>(it => it.DesignSize = new(0, 100))).ToArray();
        var group = home.Add<VerticalGroup>(it => (it.DesignSize, it.Controls) = (new(200, 500), samples));
        group.Layout(null);
        // The samples fill 300 of 500 points. The other 200 make about 67 between neighbours and
        // half of that, 34, before the first, so each begins 167 after the one before.
        Assert.Equal([34, 201, 368], samples.Select(sample => sample.BorderMax.Y));
    }

    /// <summary>What has an even number of points has its middle on a pixel's edge.</summary>
    [Theory]
    [InlineData(301.7f, 300)]
    [InlineData(300.2f, 300)]
    [InlineData(1.5f, 0)]
    [InlineData(-2.5f, -3)]
    public void Lengths_are_whole_and_even(float points, float even) => Assert.Equal(even, IntroPage.Even(points));
}
