using System.Globalization;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>Asks the catalogue that ships.</summary>
public sealed class ShippedCatalogueTests : IDisposable
{
    private readonly Stage _stage = new(draw: false);
    private readonly ISkyObjectsDB _db = SkyObjectsDB.Instance;

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void It_holds_every_kind()
    {
        Assert.Equal(118_315, _db.GetStars().Count);
        Assert.InRange(_db.GetMainStars().Count, 5_600, 5_700);
        var figures = _db.GetConstellations()!;
        Assert.Equal(89, figures.Count(figure => figure.ConstellationType == ConstellationType.Regular));
        Assert.InRange(figures.Count(figure => figure.ConstellationType == ConstellationType.Asterism), 45, 55);
        var deepSky = _db.GetDeepSpaceObjects();
        Assert.InRange(deepSky.Count, 12_500, 12_700);

        // Of Caldwell's 109 one is a double cluster, and both halves have its number too.
        Assert.Equal((110, 111), (deepSky.Count(one => one.Catalogs.M != null), deepSky.Count(one => one.Catalogs.C != null)));
        Assert.Equal((38, 36, 106, 1217, 160), (_db.GetMeteorShowers().Count, _db.GetPlanets()!.Count, _db.GetAsteroids(true).Count + _db.GetDwarfs(true).Count,
            _db.GetComets(true).Count, _db.GetSatellites(true).Count));
    }

    [Fact]
    public void Known_objects_come_back_as_they_are()
    {
        var sirius = _db.GetStar(32349)!;
        Assert.Equal(("Sirius", "α", "2491", "48915", -1.44), (sirius.L10nTag, sirius.Name, sirius.Hr, sirius.Hd, sirius.Magnitude));
        Assert.Equal((6.7521, -16.726, 2.64), (Math.Round(sirius.Ra, 4), Math.Round(sirius.Dec, 3), Math.Round(sirius.Distance!.Value, 2)));
        Assert.Contains("CMa", sirius.ConstellationIds!.Select(id => _db.GetConstellation(id)!.Name));

        var andromeda = _db.GetDeepSpaceObjects().Single(one => one.Catalogs.M == 31);
        Assert.Equal((224, 2557, 0.7123, 41.269, 177.83, 69.66, 35),
            (andromeda.Catalogs.NGC, andromeda.Catalogs.PGC, Math.Round(andromeda.Ra, 4), Math.Round(andromeda.Dec, 3),
            andromeda.MajorSize, andromeda.MinorSize, andromeda.OrientationAngle));
        Assert.Equal("And", _db.GetConstellation(andromeda.ConstellationId!.Value)!.Name);

        var orion = _db.GetConstellations()!.Single(figure => figure.Name == "Ori");
        Assert.Equal((24, 23), (orion.StarPairs!.Count, orion.StarIds!.Count));
        Assert.All(orion.StarIds, id => Assert.Contains(orion.Id, _db.GetStar(id)!.ConstellationIds!));

        var halley = _db.GetComets(true).Single(comet => comet.Name == "1P/Halley").Ephemeris!.Value;
        Assert.Equal((0.5742, 0.9678), (Math.Round(halley.QR, 4), Math.Round(halley.EC, 4)));

        var moon = _db.GetPlanet(31)!;
        Assert.Equal((3, 1737.4), (moon.ParentId, moon.Radius));

        var station = _db.GetSatellite(25544, true)!.Tle!.Value;
        Assert.Equal(20, station.MaxJd - station.MinJd);
    }

    /// <summary>
    /// Places of 2027.0 along the axes of J2000, from those and the motions that Gaia DR3 and Hipparcos published; α Centauri with the orbit of
    /// Akeson et al. 2021.
    /// </summary>
    [Theory]
    [InlineData("61 Cygni", 104214, 316.764808, 38.773782)]
    [InlineData("Barnard's Star", 87937, 269.446044, 4.771083)]
    [InlineData("Arcturus", 69673, 213.906619, 19.167409)]
    [InlineData("α Centauri", 71683, 219.842711, -60.831372)]
    public void A_fast_star_stands_where_it_is_now(string name, int id, double ra, double dec)
    {
        const double Arcsecond = 1 / 3600.0;
        var star = _db.GetStar(id)!;
        var east = (star.Ra * 15 - ra) * Math.Cos(double.DegreesToRadians(dec));
        Assert.True(double.Hypot(east, star.Dec - dec) < Arcsecond, $"{name}: {east / Arcsecond:0.0}, {(star.Dec - dec) / Arcsecond:0.0}");
    }

    /// <summary>Their ids are in favourites and links.</summary>
    [Theory]
    [InlineData("8140-6534-1", "γ1")]
    [InlineData("4766-2444-1", null)]
    [InlineData("8745-250-1", null)]
    public void Bright_stars_without_a_Hipparcos_number_have_that_of_Tycho(string number, string? letter)
    {
        var star = _db.GetStar(Sky.Data.TychoNumber.Read(number)!.Value.Id)!;
        Assert.Equal((number, null, letter), (star.Tycho2, star.Hip, star.Name));
    }

    /// <summary>Blue dust in the light of stars, no red gas.</summary>
    [Theory]
    [InlineData(1333)]
    [InlineData(1432)]
    [InlineData(1435)]
    [InlineData(1999)]
    [InlineData(2068)]
    [InlineData(7023)]
    public void Famous_reflection_nebulae_are_called_so(int ngc) =>
        Assert.Equal(DeepSpaceType.ReflectionNebula, _db.GetDeepSpaceObjects().Single(one => one.Catalogs.NGC == ngc).DeepSpaceType);

    /// <summary>Messier's 40th object is a pair of stars, his 73rd is four. What was a nova a hundred years ago is a star again.</summary>
    [Theory]
    [InlineData("NGC 6859", DeepSpaceType.Unknown)]
    [InlineData("M73", DeepSpaceType.StellarAssociation)]
    [InlineData("Winnecke 4", DeepSpaceType.Star)]
    [InlineData("IC 4544", DeepSpaceType.Star)]
    [InlineData("IC 4816", DeepSpaceType.Star)]
    [InlineData("IC 4850", DeepSpaceType.Star)]
    public void A_few_stars_side_by_side_are_no_cloud_or_cluster(string name, DeepSpaceType type) =>
        Assert.Equal(type, _db.GetDeepSpaceObjects().Single(one => one.Name == name).DeepSpaceType);

    [Fact]
    public void Stars_are_found_by_the_beginning_of_their_number()
    {
        Assert.Equal((10, 1), (_db.GetStars("hip", "3234", 10, 0).Count, _db.GetStars("hip", "3234", 10, 10).Count));
        Assert.Empty(_db.GetStars(["hr", "hd"], "'; DROP TABLE star", 10, 0));
        Assert.Empty(_db.GetStars("hip", "%2_4", 10, 0));
        Assert.Throws<ArgumentException>(() => _db.GetStars("1=1 --", "", 1, 0));
    }

    [Fact]
    public void Every_city_has_a_name_and_a_place_in_each_language()
    {
        var cities = LocationsDB.Instance;
        var ids = cities.GetLocations().Select(city => city.Id).ToHashSet();
        Assert.InRange(ids.Count, 50_000, 52_000);
        Assert.Equal(245, cities.GetLocations().Select(city => city.Country).Distinct().Count());
        Assert.Equal(11, cities.GetLanguages().Count);
        foreach (var language in cities.GetLanguages().Prepend("en"))
        {
            var list = cities.GetLocations(language);
            Assert.True(ids.SetEquals(list.Select(city => city.Id)), language);
            Assert.All(list, city => Assert.False(string.IsNullOrWhiteSpace(city.Name), $"{city.Id} in {language}"));
            // The English list goes by what a search compares.
            if (language == "en")
                continue;
            var order = CultureInfo.GetCultureInfo(language.Replace('_', '-')).CompareInfo;
            // The system's rules change with its versions, for single letters: the cities may have been sorted by those before.
            Assert.InRange(list.Zip(list.Skip(1)).Count(pair => order.Compare(Letters(pair.First), Letters(pair.Second)) > 0), 0, list.Count / 100);
        }

        var london = cities.GetLocation(2643743, "ja")!;
        Assert.Equal(("ロンドン", "GB", "Europe/London"), (london.Name, london.Country, london.TimeZone));

        // An apostrophe before a name doesn't count.
        static string Letters(Location city) => city.Name!.TrimStart([.. "'‘’ʻʼ`"]);
    }
}
