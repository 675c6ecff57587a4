using Ostrel.NoctovaPro;
using Xunit;

namespace Ostrel.Tests;

public sealed class OwnSatelliteTests
{
    private const string Elements = """
        MY LITTLE MOON
        1 99901U 26001A   26364.50000000  .00001000  00000+0  50000-4 0  9996
        2 99901  51.6000 120.0000 0005000  80.0000 280.0000 15.50000000    19
        """;

    /// <summary>They are read after the start, when the search has its items already.</summary>
    [Theory]
    [InlineData("99901", "99901")]
    [InlineData("A0001", "100001")]
    public void A_satellite_of_the_users_own_list_is_found_by_its_name_and_number(string written, string number)
    {
        using var search = new SearchStage(before: () =>
            File.WriteAllText(Path.Combine(Folders.PersistentOfUser, "satellites.tle"), WithChecksums(Elements.Replace("99901", written))));
        Assert.True(search.Stage.StepUntil(() =>
        {
            search.Provider.UpdateIndex();
            return search.Find("my little moon") is ["MY LITTLE MOON", ..];
        }));
        Assert.Equal("MY LITTLE MOON", search.Find($"norad {number}")[0]);
    }

    // The last figure of a line is the sum of all before it; a minus counts as one.
    private static string WithChecksums(string list) => string.Join('\n', list.Split('\n').Select(static line => line is ['1' or '2', ' ', ..]
        ? line[..68] + (line[..68].Sum(static sign => char.IsAsciiDigit(sign) ? sign - '0' : sign == '-' ? 1 : 0) % 10) : line));
}
