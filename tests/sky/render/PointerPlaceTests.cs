/*
 * Pins down where PointerPlace.AtEdge puts the lower left corner of a 40 pixel arrow on a screen
 * of 1000 by 600 with margins of 10.
 */
using System.Numerics;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

public sealed class PointerPlaceTests
{
    /// <summary>
    /// From the middle (480, 280) the corner can move 470 sideways and 270 up or down. The way (1,
    /// 0.25) meets the side first: 280 + 470 * 0.25 = 397.5. No way at all counts as down.
    /// </summary>
    [Theory]
    [InlineData(1, 0, 950, 280)]
    [InlineData(0, 1, 480, 550)]
    [InlineData(-1, 0, 10, 280)]
    [InlineData(0, -1, 480, 10)]
    [InlineData(0, 0, 480, 10)]
    [InlineData(1, 0.25f, 950, 397.5f)]
    [InlineData(-1, -1, 210, 10)]
    public void The_arrow_stands_where_the_way_leaves_the_screen(float x, float y, float left, float bottom) =>
        Assert.Equal(new Vector2(left, bottom), PointerPlace.AtEdge(new(x, y), new(1000, 600), new(40, 40), new(10, 10, 10, 10)));
}
