/*
 * Compares what SkyObjectsInfoProvider says of stars, planets, moons, comets, showers, satellites
 * and deep-sky objects with fixed values. The constructor sets clock, language and light speed,
 * registers the services, initializes the objects and places a navigator at Greenwich. Most
 * figures are read by Value, or by Values for several at once, which give the provider the object,
 * the moment, the Sun and that navigator; Angle turns a printed angle back into a number. Some
 * tests merge records, move the observer or change static settings before they ask.
 */
using System.Globalization;
using Ostrel.NoctovaPro.Core;
using Ostrel.Service;
using Ostrel.Sky;
using Ostrel.Sky.Calendar;
using Xunit;

namespace Ostrel.Tests;

/// <summary>What the program says of the objects over Greenwich, against published figures.</summary>
public sealed class ObjectFactsTests : IDisposable
{
    /// <summary>
    /// Both are UTC, as Date reads them. Pass is the moment at which the space station is checked,
    /// and the constructor sets the clock to it.
    /// </summary>
    private const string Evening = "2025-01-12 20:20", Pass = "2026-11-24 16:52:22";

    /// <summary>
    /// An Id is unique just within its type. Moons are filed under Planet together with the
    /// planets, hence the 31 for ours.
    /// </summary>
    private static readonly (SkyObjectType, int) _sirius = (SkyObjectType.Star, 32349), _mars = (SkyObjectType.Planet, 4),
        _moon = (SkyObjectType.Planet, 31), _station = (SkyObjectType.Satellite, 25544);

    private readonly Stage _stage = new(draw: false);
    private readonly SkyObjectsDataProvider _catalogue = new();
    private readonly SkyObjectsInfoProvider _facts;
    private readonly Objects _objects = new();
    private readonly Navigator _navigator;

    public ObjectFactsTests()
    {
        Dispatcher.Instance!.Ensure();
        // On it depends which elements of satellites hold.
        WallClock.Utc = Date(Pass);
        Localization.SetCustomLanguageAndRegion("en", null);
        ServiceInitializer.RegisterInstance<ILanguages>(new Languages());
        ServiceInitializer.RegisterInstance(_catalogue);
        ServiceInitializer.RegisterInstance<IObjects>(_objects);
        // A static switch: with it on, places are computed with the time that light takes.
        SkyCoreBase.GetSimulateLightSpeed = static () => true;
        _facts = new();
        _objects.Initialize();
        // The observer stands on the Earth object, which is looked up after Initialize has run.
        _navigator = new(new Observer(_objects.Earth!, new(51.48, 0, 50)));
    }

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void A_star_has_its_names_and_figures()
    {
        // Without a choice the comment of a star is its catalogue numbers, the same as
        // StarCommentType.Default gives below.
        Assert.Equal(("Sirius", "HIP 32349, HR 2491, HD 48915", "HIP 32349"),
            (_facts.GetTitle(_sirius), _facts.GetComment(_sirius), _facts.GetCatalogName(_sirius)));
        // StarComment is static and stays as the last round leaves it. Default therefore stands at
        // the end, so that later questions get the usual comment again.
        foreach (var (type, comment) in (ReadOnlySpan<(StarCommentType, string)>)[(StarCommentType.Distance, "Distance: 2.64 pc"),
            (StarCommentType.Radius, "Radius: 1.59 x Sun"), (StarCommentType.Brightness, "Magnitude: −1.44"),
            (StarCommentType.Default, "HIP 32349, HR 2491, HD 48915")])
        {
            SkyObjectsInfoProvider.StarComment = type;
            Assert.Equal(comment, _facts.GetComment(_sirius));
        }

        Assert.Equal(["Sirius", "Alpha Canis Majoris", "Alpha CMa"], _facts.GetAlternativeNames(_sirius)!);
        // "Alpha Ori" is what "Alpha Orionis" begins with.
        Assert.Equal(["Betelgeuse", "Alpha Orionis"], _facts.GetAlternativeNames((SkyObjectType.Star, 27989))!);
        // Corners of two figures, named by one.
        Assert.Equal(["Alpheratz", "Alpha Andromedae"], _facts.GetAlternativeNames((SkyObjectType.Star, 677))!);
        Assert.Equal(["Elnath", "Beta Tauri"], _facts.GetAlternativeNames((SkyObjectType.Star, 25428))!);
        Assert.Equal(["HIP32349", "HR2491", "HD48915"], _facts.GetSpecialNames(_sirius)!);
        // The figures agree with each other: 2.64 pc times 3.26 is 8.6 light years, and magnitude
        // −1.44 at that distance gives −1.44 − 5 · log10(2.64 / 10) = 1.45. The card rounds the
        // magnitude to one place, where the comment has two. The minus is the typographic sign,
        // not a hyphen.
        Assert.Equal(["2.64 pc / 8.6 ly", "−1.4", "1.45", "A0m", "Canis Major"],
            Values(_sirius, Evening, "DISTANCE_FROM_SUN", "VISUAL_MAGNITUDE", "ABSOLUTE_MAGNITUDE", "SPECTRAL_CLASS", "CONSTELLATION"));
        // The tolerance is in degrees, a little over one minute of arc.
        Assert.Equal(11.75, Angle(Value(_sirius, Evening, "ALT")), 0.02);
        Assert.Equal(137.20, Angle(Value(_sirius, Evening, "AZM")), 0.02);
    }

    /// <summary>Washington Double Star Catalog; γ Virginis is on its orbit. A companion with a card tells of the brighter star.</summary>
    [Theory]
    [InlineData(9640, "Almach", "0° 00' 09.6\"", "5.0")]
    [InlineData(61941, "Porrima", "0° 00' 03.5\"", "3.5")]
    [InlineData(95947, "Albireo", "0° 00' 34.5\"", "5.1")]
    [InlineData(1386096177, "TYC 4766-2444-1", "0° 00' 52.4\"", "2.3")]
    [InlineData(112948, "γ Piscis Austrini", "0° 00' 04.1\"", "8.2")]
    [InlineData(103569, "ε Equulei", "0° 00' 10.3\"", "7.1")]
    [InlineData(69673, "Arcturus", null, null)]
    [InlineData(100044, "P Cygni", null, null)]
    public void A_double_star_tells_of_its_companion(int id, string title, string? separation, string? magnitude) =>
        Assert.Equal([title, separation, magnitude],
            [_facts.GetTitle((SkyObjectType.Star, id)), .. Values((SkyObjectType.Star, id), Evening, "COMPANION_SEPARATION", "COMPANION_MAGNITUDE")]);

    /// <summary>Gas pushes it from its way, and its elements are of 2025.</summary>
    [Fact]
    public void A_comet_says_when_its_place_is_uncertain()
    {
        // The comet is found by its name, and Single fails if the catalogue has none or two of
        // that name.
        var encke = (SkyObjectType.Comet, _objects.SkyObjects(SkyObjectType.Comet).Single(static it => it.Name == "2P/Encke").Id);
        // While the place is good there is no such row, and the right ascension goes down to
        // hundredths of a second.
        Assert.Null(Value(encke, "2026-12-25 20:20", "PLACE"));
        Assert.Matches(@"^\d+h \d\dm \d\d\.\d\ds$", Value(encke, "2026-12-25 20:20", "RA"));
        // Eight years later the row appears, and the other figures lose the digits that nobody
        // could vouch for: right ascension stops at minutes, altitude at whole degrees, and
        // distances keep one decimal where they had two.
        Assert.Equal("Uncertain", Value(encke, "2034-12-03 20:20", "PLACE"));
        Assert.Matches(@"^\d+h \d\dm$", Value(encke, "2034-12-03 20:20", "RA"));
        // Either minus sign will do, as the altitude may be below the horizon.
        Assert.Matches("^[−-]?\\d+°$", Value(encke, "2034-12-03 20:20", "ALT"));
        Assert.Matches(@"^\d\.\d\d au$", Value(encke, "2026-12-25 20:20", "DISTANCE_FROM_EARTH"));
        Assert.Matches(@"^\d\.\d au$", Value(encke, "2034-12-03 20:20", "DISTANCE_FROM_EARTH"));
        Assert.Matches(@"^\d\.\d au$", Value(encke, "2034-12-03 20:20", "DISTANCE_FROM_SUN"));
    }

    /// <summary>No row, or a dash that makes none on the card, stands for what nobody has measured or seen.</summary>
    [Theory]
    [InlineData(SkyObjectType.Asteroid, 24, "RADIUS", "-")]
    [InlineData(SkyObjectType.Asteroid, 24, "APPARENT_DIAMETER", "-")]
    [InlineData(SkyObjectType.Asteroid, 4, "RADIUS", "262.70 km")]
    [InlineData(SkyObjectType.DeepSpace, -40, "DIMENSION", "-")]
    [InlineData(SkyObjectType.Planet, 3, "VISUAL_MAGNITUDE", null)]
    [InlineData(SkyObjectType.Planet, 3, "APPARENT_DIAMETER", null)]
    [InlineData(SkyObjectType.Planet, 3, "DISTANCE_FROM_EARTH", null)]
    [InlineData(SkyObjectType.Planet, 3, "DISTANCE_FROM_EARTH_IMP", null)]
    [InlineData(SkyObjectType.Planet, 3, "ELONGATION", null)]
    [InlineData(SkyObjectType.Planet, 3, "DISTANCE_FROM_SUN", "0.98 au")]
    // At opposition, from pole to pole 43.6.
    [InlineData(SkyObjectType.Planet, 5, "APPARENT_DIAMETER", "0° 00' 46.6\"")]
    public void No_figure_is_invented(SkyObjectType type, int id, string key, string? expected)
    {
        // A negative number in a row is a Messier number, so -40 means M40 and is exchanged for
        // the Id that the catalogue gives it.
        if (id < 0)
            id = _catalogue.Get<Ostrel.Sky.Data.DeepSpace>(type).Single(it => it.Catalogs.M == -id).Id;
        // Null means that there is no row, a dash that the figure is unknown. The two are kept
        // apart, so a row that turns from one into the other fails.
        Assert.Equal(expected, Value((type, id), "2026-01-10 22:00", key));
    }

    [Fact]
    public void Showers_of_changing_strength_say_so()
    {
        // A rate above zero is printed as it is; zero or less stands for a shower whose strength
        // changes from year to year.
        foreach (var shower in _catalogue.Get<Ostrel.Sky.Data.MeteorShower>(SkyObjectType.MeteorShower))
            Assert.Equal(shower.Zhr > 0 ? shower.Zhr.ToString(CultureInfo.InvariantCulture) : "variable",
                Value((SkyObjectType.MeteorShower, shower.Id), Evening, "METEOR_ZHR"));
    }

    /// <summary>The Perseids come at 13 August 2027, 8 h, and at 12 August 2028, 15 h, by the International Meteor Organization. The night that is nearest
    /// is not the same everywhere, and the calendar, which ends in 2030, says the same as the catalogue.</summary>
    [Theory]
    [InlineData("2027-03-01", "Europe/London", "Aug 12")]
    [InlineData("2027-03-01", "Asia/Tokyo", "Aug 13")]
    [InlineData("2028-03-01", "Europe/London", "Aug 12")]
    [InlineData("2028-03-01", "America/New_York", "Aug 11")]
    public void A_shower_has_its_nights_in_each_year_and_place(string date, string zone, string peak)
    {
        var here = AstronomyTimeZoneInfo.FindSystemTimeZoneById(zone);
        // The first round runs without a calendar and the second with one, both against the same
        // dates. The order matters: once registered, the calendar isn't taken away again here.
        foreach (var calendar in (ICalendarDataProvider?[])[null, new CalendarDataProvider(null) { TimeZone = here }])
        {
            if (calendar != null)
                ServiceInitializer.RegisterInstance(calendar);
            WallClock.Utc = Date(date);
            // The peak of 2028 at 15 h UTC is 11:00 in New York: the midnight after 11 August is
            // 11 hours back, the next one 13 ahead, so the night is Aug 11. In Tokyo the peak of
            // 2027 falls at 17:00, nearer to the night that follows.
            Assert.Equal(["Jul 17", peak, "Aug 24"], Nights());

            // Looked at from another year, they name theirs.
            WallClock.Utc = Date("2026-12-25");
            // The clock now stands in 2026 and the question in 2027 or 2028, so the peak carries
            // its year, as in "Aug 12, 2027".
            Assert.Equal($"{peak}, {date[..4]}", Nights()[1]);
        }

        // Passes the same instant as Value would, but in the zone of the place, which decides what
        // night it is there. No sky object is given; the figures of a shower have to do without
        // it.
        string?[] Nights() => Array.ConvertAll(["METEOR_BEGIN", "METEOR_PEAK", "METEOR_END"], string? (string figure) => _facts.GetValueForKey(
            (SkyObjectType.MeteorShower, 7), figure, new AstroDate(AstroDate.Convert(Date(date))!.Value.Jd, here), null!, _objects.Sun, _navigator));
    }

    /// <summary>Full at 24 December 2026, 1:28 UTC.</summary>
    [Theory]
    [InlineData("2026-12-23 12:00", "Waxing gibbous")]
    [InlineData("2026-12-24 00:30", "Full Moon")]
    [InlineData("2026-12-24 23:30", "Full Moon")]
    [InlineData("2026-12-25 00:30", "Waning gibbous")]
    public void The_Moon_has_one_phase_all_day(string date, string phase) => Assert.Equal(phase, Value(_moon, date, "PHASE_NAME"));

    /// <summary>In all of the catalogue no two kinds look for their texts under one name.</summary>
    [Fact]
    public void Namesakes_keep_their_texts_apart()
    {
        // Remembers for each tag the type that used it first. Objects of one type may share a tag,
        // but a second type under it is a fault.
        var kinds = new Dictionary<string, SkyObjectType>();
        var count = 0;
        foreach (var type in Enum.GetValues<SkyObjectType>())
            foreach (var record in _catalogue.Get<Ostrel.Sky.Data.SkyObject>(type))
                foreach (var tag in _facts.GetTextTags((type, record.Id)) ?? [])
                {
                    Assert.True(kinds.TryAdd(tag, type) || kinds[tag] == type, $"{tag}: {kinds[tag]} and {type}");
                    // Counts the tags that are set apart by the name of their type, such as those
                    // beginning with "Asteroid_".
                    count += tag.StartsWith(type + "_", StringComparison.Ordinal) ? 1 : 0;
                }
        // Some namesakes must have been set apart, or the check above proves little; many more
        // would mean that the prefix is put where no one needs it.
        Assert.InRange(count, 5, 20);

        // Two bodies called Europa. If the asteroid read the moon's texts, it would show the
        // moon's radius, and a mass where it should have none.
        var (moon, asteroid) = ((SkyObjectType.Planet, 53), (SkyObjectType.Asteroid, 52));
        Assert.Equal(("Europa", "Europa"), (_facts.GetTitle(moon), _facts.GetTitle(asteroid)));
        Assert.Equal("1,560.8 km", Value(moon, Evening, "RADIUS"));
        Assert.NotEqual("1,560.8 km", Value(asteroid, Evening, "RADIUS"));
        Assert.Null(Value(asteroid, Evening, "MASS"));
    }

    /// <summary>Two thirds of the bright stars are no corner of a figure: only the borders tell their constellation.</summary>
    [Theory]
    [InlineData(66657, "ε Centauri", "ケンタウルス座ε星")]
    [InlineData(729, "87 Pegasi", "ペガスス座87番星")]
    [InlineData(93026, "η Scuti", "たて座η星")]
    [InlineData(57439, "HIP 57439", "HIP 57439")]
    // They stand in other constellations now: the Dolphin and the Lynx.
    [InlineData(99742, "ρ Aquilae", "わし座ρ星")]
    [InlineData(44248, "10 Ursae Majoris", "おおぐま座10番星")]
    // Corners of the figures next to their own.
    [InlineData(12770, "π Ceti", "くじら座π星")]
    [InlineData(88404, "τ Ophiuchi", "へびつかい座τ星")]
    // In old lists it is called "Men", as Mensa is for short.
    [InlineData(71860, "α Lupi", "おおかみ座α星")]
    public void A_star_without_a_name_is_called_by_its_constellation_or_its_number(int id, string english, string japanese)
    {
        Assert.Equal(english, _facts.GetTitle((SkyObjectType.Star, id)));
        // The same provider is asked again, so the constellation and the order of the words must
        // follow the language: "87 Pegasi" has its number first, the Japanese name has it after
        // the constellation.
        Localization.SetCustomLanguageAndRegion("ja", null);
        Assert.Equal(japanese, _facts.GetTitle((SkyObjectType.Star, id)));
    }

    /// <summary>Catalogues give stars letters and numbers; a server may give them names that no text has.</summary>
    [Theory]
    [InlineData("Happy Home", "Happy Home")]
    [InlineData("Happy", "Happy")]
    [InlineData("RR Lyr", "RR Lyrae")]
    [InlineData("z2", "z2 Piscium")]
    public void A_star_has_the_name_that_its_server_gives(string name, string title)
    {
        // The merged record gives star 1 a new name. An abbreviation at its end is written out,
        // Lyr as Lyrae; a lone designation such as z2 gets its constellation added; other words
        // stay as they came.
        _catalogue.Merge([new Ostrel.Sky.Data.Star { Id = 1, Name = name, Hip = "1" }]);
        Assert.Equal(title, _facts.GetTitle((SkyObjectType.Star, 1)));
        // A name without a text must not come out as its key. No list of other names at all is
        // fine.
        Assert.DoesNotContain(_facts.GetAlternativeNames((SkyObjectType.Star, 1)) ?? [], static other => other.Contains("name_", StringComparison.Ordinal));
    }

    [Fact]
    public void What_no_catalogue_has_is_nothing()
    {
        // Three ways to ask for nothing: a type whose object isn't there, no type at all, and a
        // number that no star has.
        foreach (var key in ((SkyObjectType, int)[])[(SkyObjectType.Mission, 1), (SkyObjectType.None, 0), (SkyObjectType.Star, -1)])
        {
            Assert.Null(_facts.GetTitle(key));
            Assert.Null(_facts.GetTags(key));
            Assert.False(_facts.GetAtlasAvailability(key) || _facts.GetIsMoon(key));
        }
        // The cast picks the overload for objects, since a bare null doesn't say which one is
        // meant.
        Assert.Null(_facts.GetTitle((SkyObject?)null));
        Assert.Null(_facts.GetGlobalDeepSpaceObjectType(-1));
        // Mars and Sirius are known, but the one has no catalogue name and the other no full name;
        // that is null as well, not an empty text.
        Assert.Null(_facts.GetCatalogName(_mars));
        Assert.Null(_facts.GetFullName(_sirius));
    }

    [Fact]
    public void A_planet_has_its_place_size_and_distance()
    {
        // Both sides are turned from hours into degrees, 15 to the hour, so that the tolerance is
        // 5 seconds of arc, as for the declination below.
        Assert.Equal((8 + (29 / 3600.0)) * 15, Angle(Value(_mars, Evening, "RA")) * 15, 5 / 3600.0);
        Assert.Equal(24 + (52 / 60.0) + (44 / 3600.0), Angle(Value(_mars, Evening, "DEC")), 5 / 3600.0);
        Assert.Equal(["0.64 au", "1.62 au", "0° 00' 14.6\"", "−1.4", "100%"],
            Values(_mars, Evening, "DISTANCE_FROM_EARTH", "DISTANCE_FROM_SUN", "APPARENT_DIAMETER", "VISUAL_MAGNITUDE", "ILLUMINATION"));
    }

    /// <summary>1,595 kilometres across at 50 times the Sun's distance; nobody has measured the nucleus of every comet.</summary>
    [Theory]
    [InlineData(SkyObjectType.Dwarf, "Haumea", "0.04\"")]
    [InlineData(SkyObjectType.Comet, "141P-G/Machholz", "-")]
    public void A_tiny_disc_has_hundredths_of_a_second_or_no_size(SkyObjectType type, string name, string size) =>
        Assert.Equal(size, Value((type, _objects.SkyObjects(type).First(it => it.Name == name).Id), "2026-11-24 18:00", "APPARENT_DIAMETER"));

    /// <summary>Worked out by hand from the published theories. In its longitude the Moon of 2035 is a day behind its age.</summary>
    [Theory]
    [InlineData(Evening, "98%", "12.91 days", 14.529)]
    [InlineData("2035-11-12 15:10", "89%", "12.51 days", 38.827)]
    public void The_Moon_has_its_phase(string date, string lit, string age, double phaseAngle)
    {
        // The lit part follows from the phase angle: (1 + cos 14.529°) / 2 is 0.984, hence 98%,
        // and 38.827° gives 0.89. The age is checked beside it because it is counted in time and
        // not from the angle.
        Assert.Equal([lit, age, "Waxing gibbous"], Values(_moon, date, "ILLUMINATION", "MOON_AGE", "PHASE_NAME"));
        Assert.Equal(phaseAngle, Angle(Value(_moon, date, "PHASE_ANGLE")), 0.02);
    }

    /// <summary>Its nearest and farthest by Jean Meeus and other almanacs: they count from the Earth's centre, wherever one stands.</summary>
    [Theory]
    [InlineData("1912-01-04 13:33", 356375)]
    [InlineData("1984-03-02 11:00", 406712)]
    [InlineData("2016-11-14 11:23", 356509)]
    [InlineData("2026-12-24 08:28", 356650)]
    public void The_Moon_is_as_far_as_almanacs_say(string date, double kilometres) =>
        Assert.Equal(kilometres, double.Parse(Value(_moon, date, "DISTANCE_FROM_EARTH")!.Split(' ')[0], CultureInfo.InvariantCulture), 3.0);

    /// <summary>Behind Jupiter it is as bright as ever, and in its shadow nothing is left.</summary>
    [Theory]
    [InlineData("2026-12-27 23:40", "5.0")]
    [InlineData("2027-01-03 23:10", "-")]
    public void A_moon_has_no_magnitude_in_the_shadow_of_its_planet(string date, string magnitude) =>
        Assert.Equal(magnitude, Value((SkyObjectType.Planet, 52), date, "VISUAL_MAGNITUDE"));

    [Fact]
    public void The_space_station_is_over_a_place()
    {
        // The point below the station may be off by one minute of arc. Angle drops the letter of
        // the hemisphere, so the longitude is compared by its size alone.
        Assert.Equal(51 + (47 / 60.0), Angle(Value(_station, Pass, "LAT")), 1 / 60.0);
        Assert.Equal(1 / 60.0, Angle(Value(_station, Pass, "LON")), 1 / 60.0);
        // The text ends with a unit, so the number before the first space is read; it may differ
        // by 1.
        Assert.Equal(419.6, double.Parse(Value(_station, Pass, "ELEV")!.Split(' ')[0], CultureInfo.InvariantCulture), 1.0);
        Assert.Equal(["1.55 h", "25544", "1998-067A"], Values(_station, Pass, "PERIOD", "NORAD_ID", "COSPAR_ID"));
        Assert.Equal(("ISS", "International Space Station"), (_facts.GetTitle(_station), _facts.GetFullName(_station)));
    }

    [Fact]
    public void A_galaxy_has_numbers_in_many_catalogues()
    {
        // Looked up by its Messier number, so the test doesn't depend on the Id.
        var andromeda = (SkyObjectType.DeepSpace, _objects.SkyObjects<DeepSpaceObject>(SkyObjectType.DeepSpace).First(static it => it.Catalogs.M == 31).Id);
        Assert.Equal("M31, NGC 224, PGC 2557, UGC 454", _facts.GetOtherCatalog(andromeda));
        Assert.Equal(["M31", "NGC224", "PGC2557", "UGC454"], _facts.GetSpecialNames(andromeda)!);
        // Spaces are taken out before comparing. The name stands at both ends of the list, and the
        // repetition is expected.
        Assert.Equal(["AndromedaGalaxy", "M31", "NGC224", "AndromedaGalaxy"], _facts.GetTags(andromeda)!.Select(static tag => tag.Replace(" ", "")));
    }

    [Fact]
    public void What_a_record_lacks_is_left_out()
    {
        // Records with gaps: a star without distance or magnitude and with an Hd that is no
        // number, a round nebula with magnitude 99, and an oblong one without any magnitude.
        _catalogue.Merge([
            new Ostrel.Sky.Data.Star { Id = 1, Hr = "10000", Hd = "none", L10nTag = "New" },
            new Ostrel.Sky.Data.DeepSpace { Id = 1, Name = "A", Magnitude = 99, MajorSize = 10, MinorSize = 10 },
            new Ostrel.Sky.Data.DeepSpace { Id = 2, Name = "B", MajorSize = 10, MinorSize = 5 },
        ]);
        var (star, round, oblong) = ((SkyObjectType.Star, 1), (SkyObjectType.DeepSpace, 1), (SkyObjectType.DeepSpace, 2));
        // The text tag comes first, then the HR number in small letters. The Hd "none" leaves no
        // tag, and the list of catalogue names is empty rather than null.
        Assert.Equal(["New", "hr10000"], _facts.GetTags(star)!);
        Assert.Empty(_facts.GetCatalogNames(star)!);
        // An unknown distance is a dash, but a list of other catalogues with nothing in it is an
        // empty text.
        Assert.Equal(["-", "-", ""], Values(star, Evening, "DISTANCE_FROM_SUN", "ABSOLUTE_MAGNITUDE", "OTHER_CATALOG"));
        // Equal axes are written once, unequal ones as a product, and a size of 10 reads as ten
        // minutes of arc. Magnitude 99 counts as unknown. The distance from the Sun has no row for
        // such an object.
        Assert.Equal(["10'00\"", "-", null], Values(round, Evening, "DIMENSION", "VISUAL_MAGNITUDE", "DISTANCE_FROM_SUN"));
        Assert.Equal("10'00\" x 5'00\"", Value(oblong, Evening, "DIMENSION"));
        Assert.Equal(["A"], _facts.GetSpecialNames(round)!);

        // The live comet has a usual size.
        Assert.Equal(["-", "-"], Values((SkyObjectType.Comet, 5), Evening, "RADIUS", "ALBEDO"));
        // A missing row is turned into a dash first, so for the mass either of the two will pass.
        Assert.Equal(["3.4", "-"], Values((SkyObjectType.Dwarf, 1), Evening, "ABSOLUTE_MAGNITUDE", "MASS")!.Select(static text => text ?? "-"));
    }

    [Fact]
    public void What_is_written_down_goes_before_what_is_computed()
    {
        // These come from the written figures of Mars, each unit as a row of its own: the metric
        // one under the plain key, the other with _IMP or, for temperatures, _F.
        Assert.Equal(["3,389.5 km", "2,106.1 mi", "6.42 × 10²³ kg", "1.41 × 10²⁴ lb", "−65 °C", "−85 °F", "2"],
            Values(_mars, Evening, "RADIUS", "RADIUS_IMP", "MASS", "MASS_IMP", "TEMPERATURE_AVG_C", "TEMPERATURE_AVG_F", "SATELLITES"));
        // Written text can hold what a number can't, such as "More than 100".
        Assert.Equal(["More than 100", "Almost 300"], new[] { 5, 6 }.Select(planet => Value((SkyObjectType.Planet, planet), Evening, "SATELLITES")));
        // A satellite's place changes all the time: there it is the other way round.
        Assert.Equal(["November 20, 1998", "420,000 kg"], Values(_station, Pass, "MISSION_LAUNCH_DATE", "MISSION_MASS_METRIC"));
        // Pluto is filed under Planet, yet its type reads as dwarf planet, while its figures are
        // still those of the planet kind.
        var pluto = (SkyObjectType.Planet, 91);
        Assert.Equal((false, "Dwarf planets", "planet"), (_facts.GetIsMoon(pluto), _facts.GetLocalizedTypes(pluto)![0], _facts.GetFiguresKind(pluto)));
    }

    /// <summary>At the pole the Sun stays down all January.</summary>
    [Fact]
    public void Who_does_not_rise_has_no_time_for_it()
    {
        // Moves the observer of the shared navigator, so the next questions are answered for a
        // place near the pole.
        _navigator.GetObserver.CurrentLocation = new(89.9, 0, 0);
        Assert.Equal(["-", "-"], Values((SkyObjectType.Planet, 0), Evening, "RISE", "SET"));
        // Back at Greenwich the same navigator must give times again, so the dashes can't have
        // stuck to it.
        _navigator.GetObserver.CurrentLocation = new(51.48, 0, 0);
        var hours = Values((SkyObjectType.Planet, 0), Evening, "RISE", "SET")
            .Select(static text => TimeSpan.Parse(text!, CultureInfo.InvariantCulture).TotalMinutes).ToArray();
        // 8:01 and 16:16 UTC, compared in minutes since midnight, with one minute to spare.
        Assert.Equal((8 * 60) + 1, hours[0], 1.0);
        Assert.Equal((16 * 60) + 16, hours[1], 1.0);
    }

    /// <summary>
    /// Asks for each figure separately and keeps the nulls, so the answers stand in the order of
    /// the keys and can be compared one by one.
    /// </summary>
    private string?[] Values((SkyObjectType, int) key, string date, params string[] figures) => [.. figures.Select(figure => Value(key, date, figure))];

    /// <summary>
    /// Looks the object up anew for each question and hands it over with key and moment, since some
    /// figures come from the record and others from where the object stands then.
    /// </summary>
    private string? Value((SkyObjectType Type, int Id) key, string date, string figure) =>
        _facts.GetValueForKey(key, figure, AstroDate.Convert(Date(date))!.Value, _objects.SkyObject(key.Type, key.Id), _objects.Sun, _navigator);

    /// <summary>
    /// Reads the text as UTC and keeps it so. Without AdjustToUniversal the result would be turned
    /// into the local time of the machine, and the tests would depend on its zone.
    /// </summary>
    private static DateTime Date(string text) =>
        DateTime.Parse(text, CultureInfo.InvariantCulture, DateTimeStyles.AssumeUniversal | DateTimeStyles.AdjustToUniversal);

    /// <summary>Of "+24° 52' 44.3"" or "8h 00m 29.33s"; the hemisphere's letter doesn't count.</summary>
    private static double Angle(string? text)
    {
        // Cuts at the unit signs and drops empty pieces, so "8h 00m 29.33s" becomes 8, 0 and
        // 29.33.
        var parts = text!.Split([' ', '°', '\'', '"', 'h', 'm', 's', 'N', 'W', 'E'], StringSplitOptions.RemoveEmptyEntries)
            .Select(part => double.Parse(part, CultureInfo.InvariantCulture)).ToArray();
        // The result is in the unit of the first part, hours or degrees: 8 + 0 / 60 + 29.33 / 3600
        // is 8.00815. All three parts must be there; a text that stops at minutes throws.
        return parts[0] + (parts[1] / 60) + (parts[2] / 3600);
    }
}
