using Ostrel.Astronomy.Satellites;
using Xunit;

namespace Ostrel.Tests;

/// <summary>Lists of elements come from servers and from hands.</summary>
public sealed class ElementListTests
{
    private const string One1 = "1 25544U 98067A   26327.20353680  .00007096  00000+0  13418-3 0  9998",
        One2 = "2 25544  51.6320 233.1644 0007425  56.0849 304.0845 15.49560282596402",
        Two1 = "1 20580U 90037B   26327.00639607  .00004292  00000+0  12600-3 0  9993",
        Two2 = "2 20580  28.4727  73.7669 0002533 112.8756 247.2108 15.32397842812940";

    [Theory]
    [InlineData($"ISS\n{One1}\n{One2}\nHST\n{Two1}\n{Two2}\n", "ISS HST", 0)]
    [InlineData($"0 ISS  \r\n{One1}\r\n{One2}\r\n\r\n0 HST\r\n{Two1}\r\n{Two2}", "ISS HST", 0)]
    [InlineData($"{One1}\n{One2}\n{Two1}\n{Two2}\n", " ", 0)]
    [InlineData($"ISS\n{One1}\nHST\n{Two1}\n{Two2}\n", "HST", 1)]
    [InlineData($"ISS\n{One2}\nHST\n{Two1}\n{Two2}\n", "HST", 1)]
    [InlineData($"ISS\n{One1}7\n{One2}\nHST\n{Two1}\n{Two2}\n", "HST", 1)]
    [InlineData($"HST\n{Two1}\n{Two2}\nISS\n{One1}", "HST", 1)]
    [InlineData("<html><body>1 moment, please</body></html>", "", 0)]
    public void Good_sets_count_and_the_others_are_counted(string text, string names, int faulty)
    {
        var sets = ElementList.Parse(text, out var found);
        Assert.Equal(names.Length == 0 ? [] : names.Split(' '), sets.Select(one => one.Name));
        Assert.Equal(faulty, found);
    }

    /// <summary>The space station, two telescopes, and a satellite that stands over its place.</summary>
    [Theory]
    [InlineData(15.4956, 0.0007, 10)]
    [InlineData(15, 0.0002, 14)]
    [InlineData(14.2, 0.001, 40)]
    [InlineData(1.0027, 0.0001, 30)]
    public void The_lower_a_satellite_flies_the_sooner_it_is_lost(double revolutions, double eccentricity, double days)
    {
        Assert.True(ElementSet.TryParse("", One1, One2, out var elements, out _));
        Assert.Equal(days, (elements with { RevolutionsPerDay = revolutions, Eccentricity = eccentricity }).TrustedDays);
    }
}
