/*
 * Checks how pictures are stored for sky objects and for calendar events, and which language a
 * reader gets. The constructor creates the tables in a file, on which SQLiteMediaDB then works.
 * Update hands over the pictures of one place for Mars and returns whether anything was new, and
 * Execute changes the file behind the store's back to bring about states that the store wouldn't
 * produce itself.
 */
using Ostrel.Service.Media;
using Ostrel.Sky;
using Ostrel.SQLite;
using Xunit;

namespace Ostrel.Tests;

public sealed class MediaTests : IDisposable
{
    private static readonly (SkyObjectType, int) _mars = (SkyObjectType.Planet, 4);

    private readonly Stage _stage = new(draw: false);
    private readonly string _path;
    private readonly SQLiteMediaDB _db;

    public MediaTests()
    {
        _path = Path.Combine(Folders.Persistent, "media.sqlite");
        // A picture has one row for each language, while the tables that link it to an object or
        // event know no language.
        Execute("""
            CREATE TABLE image (id TEXT, langCode TEXT, name TEXT, description TEXT, sourceUrl TEXT,
                downloadUrl TEXT, shareUrl TEXT, copyrights TEXT, thumbnails TEXT, UNIQUE (id, langCode));
            CREATE TABLE object_media (objectType INTEGER, objectId INTEGER, mediaType INTEGER, mediaId TEXT,
                UNIQUE (objectType, objectId, mediaType, mediaId));
            CREATE TABLE event_media (eventId TEXT, mediaType INTEGER, mediaId TEXT, UNIQUE (eventId, mediaType, mediaId));
            """);
        _db = new SQLiteMediaDB(_path);
    }

    public void Dispose()
    {
        _db.Dispose();
        _stage.Dispose();
    }

    [Fact]
    public void A_picture_speaks_the_users_language_or_English()
    {
        Assert.True(Update("en", SkyObjectMediaType.Gallery, Picture("a", "en"), Picture("b", "en")));
        // The second picture comes with English content in the German answer, so it has no German
        // row to be found.
        Assert.True(Update("de", SkyObjectMediaType.Gallery, Picture("a", "de"), Picture("b", "en")));

        var german = _db.GetMedia(_mars, "de")![SkyObjectMediaType.Gallery];
        Assert.Equal(["a de", "b en"], german.Select(item => $"{item.Id} {item.Content!.LangCode}"));
        Assert.Equal((new Copyright("me", null), 640), (german[0].Content!.Copyrights![0], german[0].Content!.Thumbnails![0].Width));
        Assert.All(_db.GetMedia(_mars, "fr")![SkyObjectMediaType.Gallery], item => Assert.Equal("en", item.Content!.LangCode));
        // The number is that of Mars but the type differs. Nothing found is an empty result, not
        // null.
        Assert.Empty(_db.GetMedia((SkyObjectType.Star, 4), "en")!);
    }

    [Fact]
    public void Only_what_differs_is_written()
    {
        Assert.True(Update("en", SkyObjectMediaType.Hint, Picture("a", "en")));
        // Another share address alone doesn't count as a change, while the new width in the next
        // step does.
        Assert.False(Update("en", SkyObjectMediaType.Hint, Picture("a", "en", share: "elsewhere")));
        Assert.True(Update("en", SkyObjectMediaType.Hint, Picture("a", "en", width: 320)));
        // The picture moves from one place to another.
        Assert.True(Update("en", SkyObjectMediaType.Sky, Picture("a", "en", width: 320)));
        // What is handed over is the whole set for the object. The place Hint wasn't mentioned, so
        // it is gone.
        Assert.Equal([SkyObjectMediaType.Sky], _db.GetMedia(_mars, "en")!.Keys);
    }

    /// <summary>As on a full disk: who has asked is shown it all the same.</summary>
    [Fact]
    public void A_picture_that_can_not_be_stored_is_news()
    {
        Execute("DROP TABLE image");
        Assert.True(Update("en", SkyObjectMediaType.Hint, Picture("a", "en")));
    }

    [Fact]
    public void A_picture_without_readable_sizes_hides_no_other()
    {
        Update("en", SkyObjectMediaType.Gallery, Picture("bad", "en"), Picture("good", "en"));
        // A thumbnail without its width and height can't be read. Only the picture it belongs to
        // is dropped, and the list still comes back.
        Execute("UPDATE image SET thumbnails = '[{\"fileName\":\"x\"}]' WHERE id = 'bad'");
        Assert.Equal("good", Assert.Single(_db.GetMedia(_mars, "en")![SkyObjectMediaType.Gallery]).Id);
    }

    [Fact]
    public void Events_have_pictures_of_their_own()
    {
        var media = new Dictionary<CalendarEventMediaType, List<MediaItem<ImageContent>>?>
        {
            [CalendarEventMediaType.Map] = [Picture("m", "en")],
            [CalendarEventMediaType.Hint] = null
        };
        // The second call brings the same pictures and so no change, and an empty event id is
        // refused. A null list, as for Hint, is allowed and stands for no pictures.
        Assert.Equal((true, false, false), (_db.UpdateMedia("4", "en", media), _db.UpdateMedia("4", "en", media), _db.UpdateMedia("", "en", media)));
        Assert.Equal("m", Assert.Single(_db.GetMedia("4", "en")![CalendarEventMediaType.Map]).Id);
        // The event's id "4" has the same digits as the number of Mars, yet its pictures stay with
        // the event.
        Assert.Empty(_db.GetMedia(_mars, "en")!);
        media.Clear();
        // An empty set removes what was stored, and that counts as a change.
        Assert.True(_db.UpdateMedia("4", "en", media));
        Assert.Empty(_db.GetMedia("4", "en")!);
    }

    private bool Update(string language, SkyObjectMediaType place, params List<MediaItem<ImageContent>> items) =>
        _db.UpdateMedia(_mars, language, new Dictionary<SkyObjectMediaType, List<MediaItem<ImageContent>>?> { [place] = items });

    /// <summary>
    /// The language here is that of the content and may differ from the one passed to Update, as
    /// when English stands in for German.
    /// </summary>
    private static MediaItem<ImageContent> Picture(string id, string language, string? share = null, int width = 640) =>
        new(id, new(language, "name", null, [new("me", null)], "https://example.org/",
            [new(id, "f.jpg", "\"1\"", width, 480, 1000, "image/jpeg")], null, share));

    private void Execute(string statement)
    {
        // A connection of its own, closed on return, so it works before the store is opened as
        // well as beside it.
        using var connection = new SQLiteConnection(_path);
        connection.Execute(statement);
    }
}
