/*
 * Checks that the double and float ranges intersect alike and that equality of double ranges has
 * no tolerance.
 */
using Xunit;

namespace Ostrel.Tests;

public class RangeTests
{
    [Theory]
    [InlineData(5, 15, true, 5, 10)]
    [InlineData(10, 11, true, 10, 10)]
    [InlineData(11, 12, false, 0, 0)]
    [InlineData(-5, 20, true, 0, 10)]
    [InlineData(5, 2, false, 0, 0)]
    public void Ranges_meet_also_in_a_single_point(double low, double high, bool meet, double commonLow, double commonHigh)
    {
        // Touching at 10 counts as meeting and gives the range from 10 to 10. Bounds in reverse
        // order, such as 5 and 2, meet nothing, and without a meeting the result is 0 to 0.
        Assert.Equal(meet, new DoubleRange(0, 10).Intersect(DoubleRange.CreateFromBounds(low, high), out var common));
        Assert.Equal(DoubleRange.CreateFromBounds(commonLow, commonHigh), common);
        Assert.Equal(meet, new FloatRange(0, 10).Intersect(FloatRange.CreateFromBounds((float)low, (float)high), out var single));
        Assert.Equal(FloatRange.CreateFromBounds((float)commonLow, (float)commonHigh), single);
    }

    [Fact]
    public void Equality_is_exact()
    {
        // BitIncrement gives the very next double above 1.
        Assert.False(new DoubleRange(0, 1) == new DoubleRange(0, Math.BitIncrement(1)));
        Assert.Equal("(2 ; 5)", DoubleRange.CreateFromBounds(2, 5).ToString());
    }
}
