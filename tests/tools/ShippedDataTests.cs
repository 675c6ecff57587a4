using System.Globalization;
using Ostrel.Content;
using Ostrel.Network;
using Ostrel.Sky;
using Ostrel.SQLite;
using Xunit;

namespace Ostrel.Tests;

/// <summary>Reads what the maker has made, without the program's own readers.</summary>
public sealed class ShippedDataTests
{
    private sealed class City
    {
        public int Id { get; set; }
        public string? Name { get; set; }
        public string? Country { get; set; }
        public string? TimeZone { get; set; }
    }

    private sealed class MainStar
    {
        public int Id { get; set; }
        public double Ra { get; set; }
        public double Dec { get; set; }
    }

    /// <summary>Some end like a word for "town" or have signs of which Japan once had older forms, as Taiwan did.</summary>
    [Theory]
    [InlineData("es", "Irun", "Irún")]
    [InlineData("ko", "Varanasi", "바라나시")]
    [InlineData("ko", "Suwon", "수원")]
    [InlineData("ja", "Suwon", "水原")]
    [InlineData("ja", "Yokkaichi", "四日市")]
    [InlineData("zh_CN", "Cologne", "科隆")]
    [InlineData("zh_CN", "Antwerp", "安特卫普")]
    [InlineData("zh_TW", "Mooka", "真岡")]
    public void Cities_are_called_as_there(string language, string city, string name)
    {
        using var db = Open("locations");
        Assert.Equal(name, db.ExecuteScalar<string>($"SELECT t.{language} FROM Location l JOIN LocationTranslations t ON t.id = l.id WHERE l.Name = ?", city));
    }

    /// <summary>Two galaxies are called Spindle. Pictures and texts are kept by these tags.</summary>
    [Fact]
    public void Namesakes_in_different_parts_of_the_sky_have_tags_of_their_own()
    {
        using var db = Open("sky_objects");
        Assert.Empty(db.Query<City>(
            "SELECT l10nTag AS Name FROM deepSpace GROUP BY l10nTag HAVING l10nTag IS NOT NULL AND COUNT(DISTINCT constellationId) > 1"));
        Assert.Equal(2, db.ExecuteScalar<int>("SELECT COUNT(DISTINCT l10nTag) FROM deepSpace WHERE name = 'Spindle Galaxy'"));
    }

    /// <summary>The ground model has the sea where some of them are.</summary>
    [Theory]
    [InlineData("Tromsø", 0)]
    [InlineData("Safi", -366)]
    public void Cities_on_a_shore_stand_at_its_height(string city, double metres)
    {
        using var db = Open("locations");
        Assert.Equal(metres, db.ExecuteScalar<double>("SELECT MIN(Altitude) FROM Location WHERE Name = ?", city));
    }

    [Theory]
    [InlineData("en", "London")]
    [InlineData("de", "London")]
    [InlineData("es", "Londres")]
    [InlineData("fr", "Londres")]
    [InlineData("it", "Londra")]
    [InlineData("ja", "ロンドン")]
    [InlineData("ko", "런던")]
    [InlineData("nl", "Londen")]
    [InlineData("pt", "Londres")]
    [InlineData("ru", "Лондон")]
    [InlineData("zh_CN", "伦敦")]
    [InlineData("zh_TW", "倫敦")]
    public void Cities_stand_in_the_order_of_each_language(string language, string london)
    {
        using var db = Open("locations");
        var cities = db.Query<City>(language == "en"
            ? "SELECT id, Search AS Name, Country, TimeZone FROM Location ORDER BY Search"
            : $"SELECT l.id, t.{language} AS Name, Country, TimeZone FROM Location l "
                + $"JOIN LocationTranslations t ON t.id = l.id JOIN LocationTranslationsSortIds s ON s.id = l.id ORDER BY s.{language}");
        Assert.Equal((51_730, 245), (cities.Count, cities.Select(city => city.Country).Distinct().Count()));
        Assert.DoesNotContain(cities, city => string.IsNullOrWhiteSpace(city.Name));
        Assert.Equal((london, "GB", "Europe/London"),
            cities.Single(city => city.Id == 2643743) is var city ? (language == "en" ? "London" : city.Name, city.Country, city.TimeZone) : default);

        if (language == "en")
            return;
        var order = CultureInfo.GetCultureInfo(language.Replace('_', '-')).CompareInfo;
        // The system's rules change with its versions, for single letters: the cities may have been sorted by those before.
        Assert.InRange(cities.Zip(cities.Skip(1)).Count(pair => order.Compare(Letters(pair.First), Letters(pair.Second)) > 0), 0, cities.Count / 100);

        // An apostrophe before a name doesn't count.
        static string Letters(City city) => city.Name!.TrimStart([.. "'‘’ʻʼ`"]);
    }

    [Fact]
    public void Every_event_has_its_own_picture_and_all_pictures_are_there()
    {
        const long MostBytes = 100_000_000;
        using var pictures = new SQLiteMediaDB(Path.Combine(Folders.BuiltContent, "catalogs", "media.sqlite"));
        using var calendar = new SQLiteCalendarEventsDB(Path.Combine(Folders.BuiltContent, "catalogs", "calendar_events.sqlite"));
        var bytes = 0L;
        foreach (var media in calendar.GetEvents().Select(e => pictures.GetMedia(e.Id!, "de")!)
            .Append(pictures.GetMedia((SkyObjectType.Planet, 4), "en")!.ToDictionary(static it => (CalendarEventMediaType)it.Key, static it => it.Value)))
        {
            var own = Assert.Single(media[CalendarEventMediaType.InfoCard]).Content!;
            Assert.Equal([320, 640, 1280], own.Thumbnails!.Select(static file => file.Width));
            foreach (var file in own.Thumbnails!)
            {
                var path = new Uri(own.SourceUrl + file.FileName).AbsolutePath.TrimStart('/');
                Assert.Equal(file.Etag, ShippedFiles.Etag(File.ReadAllBytes(Folders.Locate(path)!)));
            }
        }
        foreach (var folder in new[] { "media", "event-maps", "map-tiles" }.Select(static name => new DirectoryInfo(Path.Combine(Folders.BuiltContent, name))))
            bytes += folder.Exists ? folder.EnumerateFiles("*", SearchOption.AllDirectories).Sum(static file => file.Length) : 0;
        Assert.InRange(bytes, 1_000_000, MostBytes);
    }

    /// <summary>
    /// Of the Moon 7 percent are in the shadow then, and later 39 in the north; of the Sun 84 are covered. East of the Sun a planet is lit from the west.
    /// </summary>
    [Theory]
    [InlineData("PartialLunarEclipse-31-2028-01-12", "event-PartialLunarEclipse-1")]
    [InlineData("PartialLunarEclipse-31-2028-07-06", "event-PartialLunarEclipse-4-North")]
    [InlineData("PartialLunarEclipse-31-2028-07-06", "scheme-LunarEclipse-4-North")]
    [InlineData("PartialSolarEclipse-0-2029-01-14", "event-PartialSolarEclipse-8")]
    [InlineData("Elongation-1-2027-02-03", "event-Elongation-Mercury-East")]
    [InlineData("Elongation-2-2027-01-03", "event-Elongation-Venus-West")]
    [InlineData("InferiorSolarConjunction-1-2027-02-18", "event-InferiorSolarConjunction-Mercury")]
    [InlineData("CloseApproach-4-5-2027-03-31", "scheme-Conjunction-Outside")]
    [InlineData("Conjunction-1-2-2027-07-01", "scheme-Conjunction-Inside")]
    [InlineData("Conjunction-2-6-2027-05-07", "scheme-Conjunction")]
    public void Pictures_show_how_an_event_looks(string id, string picture)
    {
        using var pictures = new SQLiteMediaDB(Path.Combine(Folders.BuiltContent, "catalogs", "media.sqlite"));
        Assert.Contains(picture, pictures.GetMedia(id, "en")!.Values.SelectMany(static media => media).Select(static media => media.Id));
    }

    [Fact]
    public void Proxima_is_red_though_no_table_has_its_type()
    {
        using var pictures = new SQLiteMediaDB(Path.Combine(Folders.BuiltContent, "catalogs", "media.sqlite"));
        Assert.Equal("Stars-MV", Assert.Single(pictures.GetMedia((SkyObjectType.Star, 70890), "en")![SkyObjectMediaType.InfoCard]).Id);
    }

    /// <summary>They stand half a degree from each other: in the picture of both there is a gap between them.</summary>
    [Fact]
    public void The_Double_Cluster_is_two()
    {
        using var picture = Texture.Decode(File.ReadAllBytes(Path.Combine(Folders.BuiltContent, "media", "deep-sky-DoubleCluster-320.jpg")))!;
        Assert.True(Light(120) > 2 * Light(160) && Light(197) > 2 * Light(160));

        float Light(int x) => Enumerable.Range(0, 1600).Sum(i => picture.Sample(new((x - 20 + (i % 40)) / 320f, (70 + (i / 40)) / 180f)).G);
    }

    /// <summary>North of a star its constellation is left and entered again, and left for good unless it holds the pole.</summary>
    [Fact]
    public void Border_lines_part_the_stars_as_the_star_table_does()
    {
        var borders = File.ReadLines(Folders.Locate("catalogs/constellation_boundaries.dat")!).Select(line => line.Split(' ')).Select(parts => (
            Points: parts[1..^2].Select(number => double.Parse(number, CultureInfo.InvariantCulture)).Chunk(2).ToList(), Names: parts[^2..])).ToList();
        var constellations = new StarTable(Folders.Locate("tables/stars.tsv")!).Stars.ToDictionary(star => star.Id, star => star.Row["constellation"]);
        using var db = Open("sky_objects");
        Assert.All(db.Query<MainStar>("SELECT id, ra, dec FROM main_star"), star => Assert.True(IsInside(star, constellations[star.Id]), $"{star.Id}"));

        bool IsInside(MainStar star, string constellation)
        {
            var crossings = borders.Where(border => border.Names.Contains(constellation))
                .Sum(border => border.Points.Zip(border.Points.Skip(1)).Count(side => IsNorthOf(star, side.First, side.Second)));
            return crossings % 2 == (constellation == "UMi" ? 0 : 1);
        }
    }

    /// <summary>Components of a double star share a number. Two stars far apart share one only where a constellation is wrong.</summary>
    [Fact]
    public void No_two_stars_far_apart_have_the_same_number()
    {
        const float SameStar = 0.9998f; // The cosine of a degree.
        var numbered = new StarTable(Folders.Locate("tables/stars.tsv")!).Stars.Where(star => star.Row.Text("flamsteed") != null)
            .ToLookup(star => star.Row["flamsteed"] is var number && number.Contains(' ') ? number : $"{number} {star.Row["constellation"]}");
        Assert.True(numbered.Count > 2500);
        Assert.All(numbered, stars => Assert.All(stars, star =>
            Assert.True(System.Numerics.Vector3.Dot(star.Direction, stars.First().Direction) > SameStar, $"{stars.Key}: {star.Id}")));
    }

    [Fact]
    public void Every_tag_has_its_name_in_every_language()
    {
        using var db = Open("sky_objects");
        var tags = db.Query<City>("""
            SELECT l10nTag AS Name FROM star WHERE l10nTag IS NOT NULL UNION SELECT l10nTag FROM deepSpace WHERE l10nTag IS NOT NULL
            UNION SELECT l10nTag FROM constellation UNION SELECT l10nTag || '_star' FROM constellation WHERE constellationType = 0
            UNION SELECT l10nTag FROM planet UNION SELECT l10nTag FROM meteor
            """).ConvertAll(row => "name_" + row.Name);
        Assert.True(tags.Count > 900);
        foreach (var (language, andromeda, sirius) in ((string, string, string)[])[("en", "Andromeda Galaxy", "Sirius"),
            ("de", "Andromedagalaxie", "Sirius"), ("es", "Galaxia de Andrómeda", "Sirio"),
            ("fr", "Galaxie d’Andromède", "Sirius"), ("it", "Galassia di Andromeda", "Sirio"),
            ("ja", "アンドロメダ銀河", "シリウス"), ("ko", "안드로메다은하", "시리우스"), ("nl", "Andromedanevel", "Sirius"),
            ("pt", "Galáxia de Andrômeda", "Sírio"), ("ru", "Туманность Андромеды", "Сириус"), ("zh", "仙女座星系", "天狼星"), ("zh_CN", "仙女座星系", "天狼星")])
        {
            var names = Names(language);
            Assert.All(tags, tag => Assert.True(names.Contains(tag), $"{language} lacks {tag}"));
            Assert.Equal((andromeda, sirius, true), (names["name_AndromedaGalaxy"], names["name_Sirius"], names.Contains("Alpha")));
        }
    }

    /// <summary>An empty name: the program shows the designation.</summary>
    [Theory]
    [InlineData("Sheratan", "Sheratan", "Шератан", "シェラタン", "셰라탄", "娄宿一", "婁宿一")]
    [InlineData("Naos", "Naos", "Наос", "ナオス", "나오스", "弧矢增二十二", "弧矢增二十二")]
    [InlineData("Regulus", "Regulus", "Регул", "レグルス", "레굴루스", "轩辕十四", "軒轅十四")]
    [InlineData("Vega", "Wega", "Вега", "ベガ", "베가", "织女星", "織女星")]
    [InlineData("Garafsa", "Garafsa", "", "", "", "天江三", "天江三")]
    [InlineData("BesselsStar", "", "", "", "", "", "")]
    [InlineData("Ari_star", "Arietis", "Овна", "おひつじ座", "양자리", "白羊座", "白羊座")]
    public void Stars_are_called_as_there(string tag, string german, string russian, string japanese, string korean, string chinese, string taiwanese) =>
        Assert.Equal([german, russian, japanese, korean, chinese, taiwanese],
            ((string[])["de", "ru", "ja", "ko", "zh_CN", "zh"]).Select(language => Names(language)["name_" + tag]));

    [Theory]
    [InlineData("ru")]
    [InlineData("ja")]
    [InlineData("ko")]
    [InlineData("zh_CN")]
    [InlineData("zh")]
    public void No_star_has_foreign_letters_and_every_bright_one_has_a_name(string language)
    {
        const char LastOfLatin = '\u024F';
        using var db = Open("sky_objects");
        var names = Names(language);
        Assert.All(db.Query<City>("SELECT l10nTag AS Name FROM star WHERE l10nTag IS NOT NULL").Select(star => names["name_" + star.Name]),
            name => Assert.True(name.Length == 0 || name.Any(letter => letter > LastOfLatin), name));
        Assert.All(db.Query<City>("SELECT l10nTag AS Name FROM star WHERE l10nTag IS NOT NULL AND magnitude < 3"),
            star => Assert.True(names["name_" + star.Name].Length > 0, star.Name));
    }

    /// <summary>Whether the naked eye sees them is told by their brightness, of which some surveys measured only the middle.</summary>
    [Theory]
    [InlineData("NGC", 5139, 3.7)]
    [InlineData("NGC", 6752, 5.4)]
    [InlineData("NGC", 6723, 7)]
    [InlineData("M", 14, 7.6)]
    [InlineData("M", 71, 8.2)]
    [InlineData("NGC", 253, 7.2)]
    [InlineData("NGC", 4945, 8.6)]
    [InlineData("NGC", 7000, 4)]
    public void Showpieces_are_as_bright_as_in_the_sky(string catalogue, int number, double magnitude)
    {
        using var db = Open("sky_objects");
        Assert.Equal(magnitude, db.ExecuteScalar<double>(
            $"SELECT magnitude FROM deepSpace WHERE json_extract(deepSpaceCatalogs, '$.{catalogue}') = ?", number), 0.2);
    }

    /// <summary>The one is a nova of the nineteenth century, the other had the brightness of the star that lights it.</summary>
    [Theory]
    [InlineData(4816)]
    [InlineData(4592)]
    public void What_no_eye_can_see_has_no_magnitude(int number)
    {
        using var db = Open("sky_objects");
        Assert.Equal(99, db.ExecuteScalar<double>("SELECT magnitude FROM deepSpace WHERE json_extract(deepSpaceCatalogs, '$.IC') = ?", number));
    }

    /// <summary>Of β Phoenicis and ρ Leonis the parallax is mostly its error; P Cygni and the Trapezium have been measured otherwise.</summary>
    /// <remarks>The Sun's neighbours belong together.</remarks>
    [Fact]
    public void Stars_are_as_far_as_they_can_be()
    {
        using var db = Open("sky_objects");
        double? Parsecs(int hip) => db.ExecuteScalar<double?>("SELECT distance FROM star WHERE id = ?", hip);
        Assert.Equal((null, null), (Parsecs(5165), Parsecs(51624)));
        Assert.Equal(1700, Parsecs(100044)!.Value, 100.0);
        Assert.Equal(414, Parsecs(26221)!.Value, 7.0);
        Assert.Equal(1.33, Parsecs(71683)!.Value, 0.01);
        Assert.Equal(Parsecs(71683), Parsecs(71681));
        Assert.InRange(db.ExecuteScalar<double>("SELECT MAX(distance) FROM star WHERE magnitude < 6"), 1000, 3000);
    }

    /// <summary>What the program writes there replaces the old rows only by these keys.</summary>
    [Fact]
    public void Databases_that_the_program_fills_keep_one_row_for_each_key()
    {
        using var media = Open("media");
        Assert.Equal(["id,langCode", "eventId,mediaType,mediaId", "objectType,objectId,mediaType,mediaId"],
            ((string[])["image", "event_media", "object_media"]).Select(table => media.ExecuteScalar<string>(
            $"SELECT group_concat(c.name) FROM pragma_index_list('{table}') i, pragma_index_info(i.name) c WHERE i.[unique]")));
        using var calendar = Open("calendar_events");
        using var sky = Open("sky_objects");
        Assert.Equal(("events", "sky_objects"),
            (calendar.ExecuteScalar<string>("SELECT name FROM feed_cursors"), sky.ExecuteScalar<string>("SELECT name FROM feed_cursors")));
        // The Earth is nearest to the Sun once a year.
        Assert.Equal(4, calendar.ExecuteScalar<int>("SELECT count(*) FROM events WHERE type = 19 AND startDate BETWEEN 2460676.5 AND 2462137.5"));
    }

    private static StringList Names(string language) => StringList.Read(File.ReadAllText(Folders.Locate($"Localization/{language}_name.strings")!));
    private static SQLiteConnection Open(string name) => new(Folders.Locate($"catalogs/{name}.sqlite")!, readOnly: true);

    private static bool IsNorthOf(MainStar star, double[] from, double[] to)
    {
        var (hours, along) = (Math.IEEERemainder(to[0] - from[0], 24), Math.IEEERemainder(star.Ra - from[0], 24));
        return along / hours is >= 0 and < 1 && from[1] + ((to[1] - from[1]) * along / hours) > star.Dec;
    }
}
