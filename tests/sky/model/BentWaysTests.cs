using System.Globalization;
using Ostrel.NoctovaPro.Core;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>The shipped asteroids, dwarf planets and comets far from the date of their elements, where others have calculated or seen them.</summary>
public sealed class BentWaysTests(BentWaysTests.BentSky sky) : IClassFixture<BentWaysTests.BentSky>
{
    [Theory]
    [InlineData("Ceres", "1950-01-01 12:00", 15.644, -13.57, 2)]
    [InlineData("Pallas", "2000-01-01 12:00", 8.142, -29.71, 2)]
    [InlineData("Iris", "1900-01-01 12:00", 1.635, 13.38, 5)]
    [InlineData("Vesta", "2050-01-01 12:00", 11.295, 11.22, 2)]
    [InlineData("Eros", "2000-01-01 12:00", 15.463, -26.83, 2)]
    [InlineData("1P/Halley", "1986-04-16 00:00", 13.07, -40.55, 2)]
    public void They_stand_where_others_place_them(string name, string date, double ra, double dec, double minutesOfArc)
    {
        var (body, jd) = (sky.Body(name), Jd(date));
        var across = 15 * (body.GetRa(jd, sky.Navigator, false) - ra) * Math.Cos(double.DegreesToRadians(dec));
        Assert.InRange(double.Hypot(across, body.GetDec(jd, sky.Navigator, false) - dec) * 60, 0, minutesOfArc);
    }

    [Fact]
    public void Apophis_passes_the_Earth_closer_than_some_satellites()
    {
        var (apophis, jd) = (sky.Body("Apophis"), Jd("2029-04-13 21:46"));
        Assert.Equal(38000, apophis.GetPosition(jd, sky.Navigator).Length / AstroConstants.KAU, 1500.0);
        var canaries = new Navigator(new Observer(sky.Objects.Earth!, new Location(28.1, -15.4, 0)));
        var brightest = Enumerable.Range(0, 20).Min(i => apophis.GetMagnitude(sky.Objects.Sun!, jd - (i * 0.01), canaries));
        Assert.Equal(3.1, brightest, 0.4);
    }

    [Theory]
    [InlineData("1P/Halley", "1910-04-20")]
    [InlineData("1P/Halley", "1986-02-09")]
    [InlineData("1P/Halley", "2061-07-28")]
    [InlineData("2P/Encke", "2013-11-21")]
    [InlineData("2P/Encke", "2017-03-10")]
    [InlineData("2P/Encke", "2020-06-25")]
    [InlineData("2P/Encke", "2023-10-22")]
    // Up to seven years from their elements, those that have met Jupiter too.
    [InlineData("6P/d'Arrest", "2021-09-17")]
    [InlineData("9P/Tempel", "2022-03-04")]
    [InlineData("21P/Giacobini-Zinner", "2018-09-10")]
    [InlineData("C/2018 Y1 (Iwamoto)", "2019-02-07")]
    [InlineData("C/2020 F3 (NEOWISE)", "2020-07-03")]
    [InlineData("12P/Pons-Brooks", "1954-05-22")]
    [InlineData("12P/Pons-Brooks", "2024-04-21")]
    // Jupiter has thrown him nearer to the Sun in April 2026.
    [InlineData("22P/Kopff", "2028-06-28")]
    [InlineData("46P/Wirtanen", "2018-12-12")]
    [InlineData("55P/Tempel-Tuttle", "1998-02-28")]
    [InlineData("67P/Churyumov-Gerasimenko", "2015-08-13")]
    [InlineData("67P/Churyumov-Gerasimenko", "2021-11-02")]
    [InlineData("109P/Swift-Tuttle", "1992-12-12")]
    public void Comets_pass_the_Sun_on_the_published_day(string name, string day)
    {
        var (comet, begin) = (sky.Body(name), Jd(day + " 00:00"));
        var nearest = Enumerable.Range(-500, 1100).Select(i => begin + (i * 0.1)).MinBy(jd => comet.GetPosition(jd, Vector3D.Zero).Length);
        Assert.InRange(nearest, begin - 0.1, begin + 1.1);
    }

    /// <summary>As observers reported them round their greatest brightness, those without a telescope first of all.</summary>
    [Theory]
    [InlineData("1P/Halley", "1985-11-08", 7.6)]
    [InlineData("1P/Halley", "1986-01-01", 5.4)]
    [InlineData("1P/Halley", "1986-03-10", 3.2)]
    [InlineData("1P/Halley", "1986-04-11", 2.3)]
    [InlineData("C/1983 H1 (IRAS-Araki-Alcock)", "1983-05-11", 2)]
    [InlineData("109P/Swift-Tuttle", "1992-11-20", 4.9)]
    [InlineData("122P/de Vico", "1995-10-08", 5.4)]
    [InlineData("C/1996 B2 (Hyakutake)", "1996-03-25", 0.1)]
    [InlineData("C/1996 B2 (Hyakutake)", "1996-04-15", 2.3)]
    [InlineData("C/1995 O1 (Hale-Bopp)", "1996-08-01", 5.6)]
    [InlineData("C/1995 O1 (Hale-Bopp)", "1997-04-01", -0.8)]
    [InlineData("153P/Ikeya-Zhang", "2002-03-20", 3.4)]
    [InlineData("C/2001 Q4 (NEAT)", "2004-05-07", 2.8)]
    [InlineData("C/2004 Q2 (Machholz)", "2005-01-06", 3.7)]
    [InlineData("C/2006 P1 (McNaught)", "2007-01-14", -5.5)]
    [InlineData("C/2007 N3 (Lulin)", "2009-02-24", 5)]
    [InlineData("C/2011 L4 (PANSTARRS)", "2013-03-10", 1)]
    [InlineData("C/2013 R1 (Lovejoy)", "2013-12-05", 4.6)]
    [InlineData("C/2014 Q2 (Lovejoy)", "2015-01-08", 4)]
    [InlineData("46P/Wirtanen", "2018-12-01", 5.2)]
    [InlineData("46P/Wirtanen", "2018-12-16", 4.2)]
    [InlineData("46P/Wirtanen", "2019-01-01", 5.2)]
    [InlineData("2P/Encke", "2017-03-01", 7.8)]
    [InlineData("2P/Encke", "2017-03-23", 7.5)]
    // Foretold from his last returns: he stands between the Earth and the Sun, where dust would shine.
    [InlineData("2P/Encke", "2027-02-05", 6.5)]
    // Nearer to the Sun than at any return that was seen: all of his ice sends out gas already, and can't grow as steeply as from afar.
    [InlineData("22P/Kopff", "2028-07-07", 5.2)]
    // Foretold from what was seen up to 2022: too faint for the naked eye, though it comes nearer to the Earth than then.
    [InlineData("19P/Borrelly", "2028-12-08", 6.6)]
    [InlineData("88P/Howell", "2020-10-01", 9)]
    // It had fallen to pieces.
    [InlineData("C/2019 Y4 (ATLAS)", "2020-05-14", 8.5)]
    [InlineData("C/2020 F8 (SWAN)", "2020-05-10", 5.6)]
    [InlineData("C/2020 F3 (NEOWISE)", "2020-07-04", 0.9)]
    [InlineData("C/2020 F3 (NEOWISE)", "2020-07-15", 2)]
    [InlineData("C/2020 F3 (NEOWISE)", "2020-07-22", 3.4)]
    [InlineData("C/2021 A1 (Leonard)", "2021-12-12", 4.3)]
    [InlineData("C/2021 A1 (Leonard)", "2021-12-25", 4)]
    [InlineData("C/2022 E3 (ZTF)", "2023-02-01", 4.8)]
    [InlineData("C/2022 E3 (ZTF)", "2023-02-15", 6.3)]
    [InlineData("C/2023 P1 (Nishimura)", "2023-09-08", 4.9)]
    [InlineData("C/2023 P1 (Nishimura)", "2023-09-17", 2.3)]
    [InlineData("12P/Pons-Brooks", "2024-03-15", 5.3)]
    [InlineData("12P/Pons-Brooks", "2024-04-21", 4.4)]
    [InlineData("13P/Olbers", "2024-07-15", 6.8)]
    [InlineData("C/2023 A3 (Tsuchinshan-ATLAS)", "2024-10-14", 0.6)]
    [InlineData("C/2023 A3 (Tsuchinshan-ATLAS)", "2024-10-20", 2.7)]
    [InlineData("C/2023 A3 (Tsuchinshan-ATLAS)", "2024-11-01", 5.3)]
    [InlineData("C/2024 G3 (ATLAS)", "2025-01-13", -3.5)]
    [InlineData("C/2024 G3 (ATLAS)", "2025-01-20", 1)]
    [InlineData("C/2025 A6 (Lemmon)", "2025-10-10", 5.3)]
    [InlineData("C/2025 A6 (Lemmon)", "2025-10-21", 4.2)]
    [InlineData("C/2025 A6 (Lemmon)", "2025-11-01", 4.2)]
    public void Comets_are_as_bright_as_they_were(string name, string day, double magnitude) =>
        Assert.Equal(magnitude, sky.Body(name).GetMagnitude(sky.Objects.Sun!, Jd(day + " 00:00"), sky.Navigator), 0.55);

    /// <summary>Passages that were seen, as published: the day, and how near he came to the Earth around it. Between them he is as far away as ever.</summary>
    [Theory]
    [InlineData(1661838.07, 0.11)]
    [InlineData(1857707.84, 0.088)]
    [InlineData(1942837.98, 0.090)]
    [InlineData(2026830.77, 0.033)]
    [InlineData(2110493.43, 0.104)]
    [InlineData(2253022.13, 0.45)]
    [InlineData(2363592.56, 0.122)]
    [InlineData(2391598.94, 0.187)]
    public void Halley_passed_the_Sun_on_the_days_that_history_tells(double passage, double nearestToEarth)
    {
        const double Revolution = 76 * 365.25;
        var halley = sky.Body("1P/Halley");
        double FromSun(double jd) => halley.GetPosition(jd, Vector3D.Zero).Length / AstroConstants.AU;
        Assert.InRange(Enumerable.Range(-1500, 3000).Select(i => passage + (i * 0.1)).MinBy(FromSun), passage - 0.2, passage + 0.2);
        Assert.Equal(nearestToEarth, Enumerable.Range(-700, 1400).Min(i => halley.GetPosition(passage + (i * 0.1), sky.Navigator).Length)
            / AstroConstants.AU, 0.006);
        Assert.InRange(FromSun(passage + (Revolution / 2)), 33, 37);
        Assert.Equal(Known.Roughly, halley.PlaceKnown(passage));
    }

    [Theory]
    [InlineData("1P/Halley", "2061-07-28", false)]
    [InlineData("1P/Halley", "1910-05-20", false)]
    [InlineData("1P/Halley", "1899-12-01", true)]
    [InlineData("2P/Encke", "2026-12-25", false)]
    [InlineData("2P/Encke", "2033-06-01", true)]
    [InlineData("22P/Kopff", "2032-06-01", false)]
    [InlineData("C/2020 A2 (Iwamoto)", "2020-01-08", false)]
    [InlineData("C/2020 A2 (Iwamoto)", "2018-06-01", true)]
    // Seen at one visit, and on a way that the planets don't bend here.
    [InlineData("P/2021 Q5 (ATLAS)", "2028-06-01", false)]
    [InlineData("P/2021 Q5 (ATLAS)", "2028-09-01", true)]
    [InlineData("C/2020 F8 (SWAN)", "2020-05-27", true)]
    // Beyond the years for which they are calculated, and thrown off by the Earth.
    [InlineData("Pallas", "1850-01-01", true)]
    [InlineData("Pallas", "1901-01-01", false)]
    [InlineData("Eris", "2500-01-01", true)]
    [InlineData("Apophis", "2029-04-13", false)]
    [InlineData("Apophis", "2029-04-15", true)]
    public void Where_nobody_knows_a_place_it_is_uncertain(string name, string day, bool isUncertain) =>
        Assert.Equal(isUncertain ? Known.Roughly : Known.Well, sky.Body(name).PlaceKnown(Jd(day + " 00:00")));

    /// <summary>A clock that stands asks for the same moment again.</summary>
    [Fact]
    public void The_new_ways_hold_at_once_and_for_every_new_object()
    {
        var jd = Jd("1900-01-01 12:00");
        Assert.Equal((Known.Roughly, Known.Well), (sky.HalleyBefore, sky.Body("1P/Halley").PlaceKnown(Jd("1910-05-20 00:00"))));
        Assert.True(Vector3D.Distance(sky.IrisBefore, sky.Body("Iris").GetPosition(jd, sky.Navigator)) > 0.01 * AstroConstants.AU);
        Assert.Equal((106, 1107), (sky.Told.Count(static one => one is not CometSolarObject), sky.Told.Count(static one => one is CometSolarObject)));

        var detached = SolarConstructor.Detached.CreateAsteroid(sky.Body("Iris").Id)!;
        Assert.Equal(0, Vector3D.Distance(detached.GetPosition(jd, sky.Navigator), sky.Body("Iris").GetPosition(jd, sky.Navigator)), 1e-3);
        Assert.Empty(sky.Objects.RenewWays());
    }

    /// <summary>A photo brings the elements of its day, and afterwards the sky's own come back.</summary>
    [Fact]
    public void Its_own_elements_lead_a_body_back_to_its_bent_way()
    {
        var (iris, jd) = (sky.Body("Iris"), Jd("1950-01-01 12:00"));
        var elements = SkyObjectsDB.Instance.GetAsteroid(iris.Id, true)!.Ephemeris!.Value;
        var bent = iris.GetPosition(jd, sky.Navigator);
        Assert.True(sky.Objects.UpdateSmallSolarObject(SkyObjectType.Asteroid, iris.Id, elements with { MA = elements.MA + 1 }));
        Assert.NotEqual(bent, iris.GetPosition(jd, sky.Navigator));
        Assert.True(sky.Objects.UpdateSmallSolarObject(SkyObjectType.Asteroid, iris.Id, elements));
        Assert.Equal(bent, iris.GetPosition(jd, sky.Navigator));
    }

    private static double Jd(string date) =>
        AstroDate.Convert(DateTime.Parse(date, CultureInfo.InvariantCulture, DateTimeStyles.AssumeUniversal | DateTimeStyles.AdjustToUniversal))!.Value.Jd;

    /// <summary>The catalogue, once for all these tests: the ways take some seconds.</summary>
    public sealed class BentSky : IDisposable
    {
        private readonly Stage _stage = new(draw: false);

        public BentSky()
        {
            SkyCoreBase.GetSimulateLightSpeed = static () => true;
            Dispatcher.Instance!.Ensure();
            ServiceInitializer.RegisterInstance(new SkyObjectsDataProvider());
            Objects = new();
            Objects.Initialize();
            Navigator = new(new Observer(Objects.Earth!, new Location(51.48, 0, 0)));
            SkyCoreBase.GetNavigator = () => Navigator;
            var (iris, jd) = (Body("Iris"), Jd("1900-01-01 12:00"));
            iris.UpdatePositions(jd, Navigator, null);
            IrisBefore = iris.GetPosition(jd, Navigator);
            HalleyBefore = Body("1P/Halley").PlaceKnown(Jd("1910-05-20 00:00"));
            Objects.ObjectsUpdated += (_, objects) => Told.AddRange(objects!);
            Objects.TakeWays(Objects.RenewWays());
        }

        public Objects Objects { get; }
        public Navigator Navigator { get; }
        public Vector3D IrisBefore { get; }
        public Known HalleyBefore { get; }
        public List<SkyObject> Told { get; } = [];
        public SolarObject Body(string name) => Objects.SolarObjects().First(body => body.Name == name);
        public void Dispose() => _stage.Dispose();
    }
}
