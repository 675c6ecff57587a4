using System.Globalization;
using Ostrel.Astronomy;
using Xunit;

namespace Ostrel.Tests;

public sealed class MagneticFieldTests
{
    [Fact]
    public void The_needle_points_where_the_published_table_says()
    {
        var field = MagneticField.Read(ReferenceData.ReadShipped("catalogs/magnetic_field.txt"));
        foreach (var line in ReferenceData.ReadLines("magnetism/wmm-2025.csv").Where(static line => line[0] != '#'))
        {
            var row = Array.ConvertAll(line.Split(','), static word => double.Parse(word, CultureInfo.InvariantCulture));
            var off = Math.Abs(Math.IEEERemainder(field.Declination(row[3], row[2], row[1], row[0]) - row[4], 360));
            Assert.True(off < 0.011, $"{line}: {off} off");
        }
    }
}
