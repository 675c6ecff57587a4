/*
 * Checks that FormatHeading rounds to whole degrees and lifts negative headings by a turn, so −0.4
 * becomes 360° and not 0°.
 */
using Ostrel.NoctovaPro;
using Xunit;

namespace Ostrel.Tests;

public class CalibrationTests
{
    [Theory]
    [InlineData(0, "0°")]
    [InlineData(89.6, "90°")]
    [InlineData(-90, "270°")]
    [InlineData(-0.4, "360°")]
    public void Headings_count_from_north_through_east(double heading, string written) => Assert.Equal(written, CalibrationView.FormatHeading(heading));
}
