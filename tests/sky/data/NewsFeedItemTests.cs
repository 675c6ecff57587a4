/*
 * Checks how a row of the news feed becomes an item: its short id, dates, links, topics and
 * images. Make builds the item from a row with a fixed id, and Note collects the error lines, so a
 * test can tell a missing value, which is silent, from a broken one.
 */
using Ostrel.Service.NewsFeed;
using Xunit;

namespace Ostrel.Tests;

public sealed class NewsFeedItemTests : IDisposable
{
    private readonly List<string> _errors = [];

    public NewsFeedItemTests() => Log.Written += Note;

    public void Dispose() => Log.Written -= Note;

    [Theory]
    [InlineData("news_2024_abc", "abc")]
    [InlineData("news_2024", "news_2024")]
    [InlineData("news_2024_abc_d", "abc")]
    [InlineData("", null)]
    public void The_third_part_of_an_id_is_its_short_form(string id, string? shortId) => Assert.Equal(shortId, new NewsFeedItem { ID = id }.ShortID);

    [Theory]
    [InlineData("2026-12-24T23:30:00+05:30", "2026-12-24T18:00:00", DateTimeKind.Utc)]
    [InlineData("2026-12-24T23:30:00", "2026-12-24T23:30:00", DateTimeKind.Unspecified)]
    public void A_date_with_a_zone_becomes_universal(string text, string date, DateTimeKind kind)
    {
        var read = Make(new() { Date = text }).Date;
        // Comparing two DateTime values ignores their kind, so it is checked separately.
        Assert.Equal((DateTime.Parse(date), kind), (read, read.Kind));
    }

    [Theory]
    [InlineData("America/New_York")]
    [InlineData("Pacific/Auckland")]
    public void Readers_everywhere_see_the_date_that_was_written(string zone)
    {
        var before = Environment.GetEnvironmentVariable("TZ");
        SetZone(zone);
        // Midnight UTC is still the 23rd in New York, and 23:59 is already the 25th in Auckland.
        // The spread formats both dates at once, while the zone is set.
        string[] told = [.. new[] { "00:00", "23:59" }.Select(time => Make(new() { Date = $"2026-12-24T{time}Z" }).FormatDate(DateTimeFormatterStyle.Medium))];
        // Put back before the assertion, so that a failure doesn't leave the whole process in the
        // wrong zone.
        SetZone(before);
        Assert.All(told, static date => Assert.Contains("24", date));
    }

    [Fact]
    public void What_is_missing_is_empty_and_what_is_broken_costs_a_line()
    {
        var bare = Make(new());
        Assert.Equal((0, default, null, null, false), (bare.ReadingTime, bare.Date, bare.Image, bare.TextImages, bare.CanBeShared));
        Assert.Equal(["author", "text"], Assert.Single(bare.Links).Relations);
        Assert.Empty(_errors);

        var broken = Make(new()
        {
            ReadingTime = "soon",
            Date = "tomorrow",
            Copyright = """{"author":"Ann","url":"https://a/"}""",
            Image = """{"id":"p","content":{"sourceUrl":"s","copyrights":[{"author":"Bob"}]}}""",
            TextImages = """[{"id":"q"},{}]""",
            Topics = """[{"id":"t","content":{"title":"Moons"}},7]""",
        });
        Assert.Equal(["Error parse reading time for news n", "Error parse date for news n", "error parse news topic: node is not an object!",
            "Error parse image for news n: Id is null"], _errors);
        // An image that can't be read leaves a null in its place, so the others keep their
        // positions. A broken topic likewise becomes an empty one.
        Assert.Equal(["q", null], broken.TextImages!.Select(image => image?.Id));
        Assert.Equal([new("t", "Moons"), new("", "")], broken.Topics);
        Assert.Equal([("Bob", "image"), ("Ann", "text")], broken.Links.Select(link => (link.Title, link.Relations[1])));
    }

    private static void SetZone(string? zone)
    {
        Environment.SetEnvironmentVariable("TZ", zone);
        // TimeZoneInfo remembers the local zone, so without this the new variable would have no
        // effect. A null zone removes the variable.
        TimeZoneInfo.ClearCachedData();
    }

    private static NewsFeedItem Make(NewsFeedRow row)
    {
        row.Id = "n";
        return new(row, null, null);
    }

    private void Note(LogLevel level, string line, string stack)
    {
        if (level == LogLevel.Error)
            _errors.Add(line);
    }
}
