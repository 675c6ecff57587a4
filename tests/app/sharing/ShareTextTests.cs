using Ostrel.NoctovaPro;
using Xunit;

namespace Ostrel.Tests;

/// <summary>A text that is missing would be posted as its key.</summary>
public sealed class ShareTextTests : IDisposable
{
    private readonly Stage _stage = new(draw: false);

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void Every_card_and_every_figure_has_its_words()
    {
        string[] prefixes = ["SKY", "CALENDAR", "VISIBLE_TONIGHT", "NEWSFEED", "NEWS", "EVENT", "OBJECT", "GALLERY"];
        string[] endings = ["MESSAGE", "SUBJECT", "GOOGLE_URL", "TAG"];
        string[] others =
        [
            "ALL_PASSES", "ALTITUDE", "AZIMUTH", "CALENDAR_EVENTS_TITLE", "CALENDAR_METEORS_TITLE", "CALENDAR_MOON_AGE_TAG_NAME",
            "CALENDAR_MOON_ALWAYS_ABOVE_HORIZON", "CALENDAR_MOON_ALWAYS_BELOW_HORIZON", "CALENDAR_MOON_MAGNITUDE_SHORT", "CALENDAR_MOON_SIZE",
            "CALENDAR_MOON_TITLE", "CALENDAR_VISIBILITY_TITLE", "COPYRIGHT", "EVENTS", "EVENT_NOT_VISIBLE_IN_CURRENT_LOCATION", "EVENT_TIME_VISIBILITY",
            "GLOBAL_TIME", "INDEX", "LOCAL_TIME", "LOCAL_TIME_PARTIAL", "NO_EVENTS_DAYS", "NO_VISIBLE_EVENTS_DAYS", "OBJECTS", "OBJECT_ALTITUDE",
            "OBJECT_MAGNITUDE", "OBJECT_SPACE", "VISIBLE_EVENTS", "VISIBLE_PASSES", "VISIBLE_TONIGHT_TITLE", "VISUAL_MAGNITUDE",
        ];
        var lists = Directory.GetFiles(Path.Combine(Folders.Content, "Data", "Info"), "*Sharing.txt").Select(File.ReadAllLines).ToList();
        Assert.All(lists, static list => Assert.InRange(list.Count(static line => line.Length > 0), 1, 6));

        var keys = prefixes.SelectMany(prefix => endings.Select(ending => $"{prefix}_{ending}")).Concat(others).Concat(lists.SelectMany(static list => list));
        Assert.DoesNotContain(keys.Where(static key => key.Length > 0).Select(static key => "SHARING_" + key),
            static key => Localization.Localize(key, "share", "en") == key);
    }

    /// <summary>Our own page is in no edition yet: no link, no code, and no gap for them.</summary>
    [Fact]
    public void Without_a_page_there_is_neither_link_nor_code()
    {
        Assert.Equal("", SharingManager.Url(null));
        Assert.Null(Resources.Load<Texture>("Textures/Sharing/qr-code-android-and-ios"));
    }

    [Fact]
    public void The_page_of_an_edition_stands_in_links_and_in_the_code()
    {
        File.WriteAllText(Path.Combine(Folders.Persistent, "edition.json"), """{ "shareURL": "https://example.org/sky" }""");
        Assert.Equal("https://example.org/sky", SharingManager.Url(null));
        var code = Resources.Load<Texture>("Textures/Sharing/qr-code-android-and-ios")!;

        // Its pale border, and the dark corner of the upper left finder.
        Assert.Equal((128, 1f, 0f), (code.Width, code.Sample(new(0.01f, 0.99f)).R, code.Sample(new(0.125f, 0.875f)).R));
    }
}
