/*
 * Checks that MomentSearch.Valleys finds the minima inside a span, whatever step it samples with,
 * using a cosine whose lowest points are known.
 */
using Xunit;

namespace Ostrel.Tests;

public class MomentSearchTests
{
    /// <summary>A valley at each whole number, its ground wherever the steps fall.</summary>
    [Theory]
    [InlineData(0.3, 3.7, "1 2 3")]
    [InlineData(0.95, 3.05, "1 2 3")]
    [InlineData(1.05, 2.95, "2")]
    [InlineData(0.7, 1.1, "1")]
    [InlineData(1.1, 1.9, "")]
    public void All_valleys_of_a_span_are_found_and_none_beside_it(double from, double to, string expected)
    {
        // With 0.95 to 3.05 the outer valleys lie nearer the ends than most steps; with 1.05 they
        // are just outside.
        foreach (var step in (ReadOnlySpan<double>)[0.05, 0.17, 0.3, 0.45])
            Assert.Equal(expected, string.Join(' ', MomentSearch.Valleys(from, to, step, static time => -Math.Cos(2 * Math.PI * time))
                .Select(static time => Math.Round(time, 4))));
    }
}
