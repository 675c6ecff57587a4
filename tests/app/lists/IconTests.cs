using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.Core;
using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;
using Xunit;

namespace Ostrel.Tests;

public sealed class IconTests : IDisposable
{
    private readonly Stage _stage = new(draw: false);
    private readonly LogLines _log = new();

    public void Dispose()
    {
        _log.Dispose();
        _stage.Dispose();
    }

    [Theory]
    [InlineData("K0III", "KIII KV")]
    [InlineData("B1Ia+", "BIa+ BI BV")]
    [InlineData("sdB5", "BV")]
    [InlineData("dM4", "MV")]
    [InlineData("gK3", "KV")]
    [InlineData("N5", "CV")]
    [InlineData("s", "")]
    [InlineData("", "")]
    public void Stars_look_like_their_type(string type, string files) =>
        Assert.Equal(files.Split(' ', StringSplitOptions.RemoveEmptyEntries).Append("GV"), SkyObjectIconLoader.StarFiles(type, 0.65f));

    /// <summary>Popper's Star, van Maanen's, Macondo and Kapteyn's.</summary>
    [Theory]
    [InlineData(-0.09f, "BV")]
    [InlineData(0.55f, "FV")]
    [InlineData(0.95f, "KV")]
    [InlineData(1.54f, "MV")]
    public void Stars_of_unknown_type_look_like_their_colour(float bv, string file) =>
        Assert.Equal([file], SkyObjectIconLoader.StarFiles(null, bv));

    [Theory]
    [InlineData("COSMOS 2251 DEB", 14, "DEB_03")]
    [InlineData("STARLINK-1234", 3, "Starlink")]
    [InlineData("OBJECT A", 19, "fallback_10")]
    public void Satellites_look_like_their_name(string title, int id, string file) =>
        Assert.Equal(file, SkyObjectIconLoader.SatelliteFiles(null, 99999, title, id).First(name => Folders.Locate($"Search/Satellites/{name}.png") != null));

    [Fact]
    public void Every_object_has_a_picture()
    {
        var (objects, loader) = (Registry(), new SkyObjectIconLoader());
        var late = new HashSet<SkyObject>();
        loader.IconLoaded += (obj, _) => late.Remove(obj);
        var withoutPicture = new List<string>();
        foreach (var obj in Enum.GetValues<SkyObjectType>().SelectMany(type => objects.SkyObjects(type)))
        {
            if (loader.Icon(obj) is { } picture)
                loader.UnloadTexture(picture);
            else if (obj is DeepSpaceObject)
                late.Add(obj);
            else
                withoutPicture.Add($"{obj.Type} {obj.Id} {obj.Name}");
        }
        Assert.Empty(withoutPicture);
        Assert.NotEmpty(late);
        Assert.True(_stage.StepUntil(() => late.Count == 0, 1000), $"{late.Count} pictures never came");
        Assert.Equal("Asteroid_04", loader.Icon(objects.SkyObject(SkyObjectType.Asteroid, 7))?.Name);

        // Their own pictures are for the sky, and nearly black in a list.
        const int StarCloud = 24;
        foreach (var cluster in new[] { objects.SkyObjects(SkyObjectType.DeepSpace).First(static it => it.Name == "Coathanger"),
            objects.SkyObject(SkyObjectType.DeepSpace, StarCloud) })
            Assert.Equal("default_StellarAssociation", loader.Icon(cluster)?.Name);
    }

    /// <summary>What leaves the view makes room in the frame in which another one comes into it.</summary>
    [Fact]
    public void A_picture_that_was_asked_for_is_not_put_away_before_it_comes()
    {
        string[] paths = [.. Resources.Names("Search/DSO").Take(30).Select(static name => "Search/DSO/" + name)];
        var pictures = Array.ConvertAll(paths, SharedPictures.Take);
        SharedPictures.GiveBack(pictures[0]);
        Texture? came = null;
        SharedPictures.Request(paths[0], picture => (came = picture) != null);
        foreach (var other in pictures[1..])
            SharedPictures.GiveBack(other);
        Assert.True(_stage.StepUntil(() => came != null));
        Assert.Same(Resources.Load<Texture>(paths[0]), came);
    }

    /// <summary>A covered list makes such rows and ends them. Whoever else waits for the same picture gets it.</summary>
    [Fact]
    public void A_row_that_never_came_alive_waits_for_no_picture()
    {
        var (objects, loader) = (Registry(), new SkyObjectIconLoader());
        ServiceInitializer.RegisterInstance<ISkyObjectIconLoader>(loader);
        var nebula = objects.SkyObjects<DeepSpaceObject>(SkyObjectType.DeepSpace).First(it => loader.Icon(it) == null);
        var now = new SkyParams(2461399, new Location(), AstronomyTimeZoneInfo.Utc);
        var covered = new SceneObject("list") { Active = false };
        Sprite Picture() => new SceneObject("picture", covered).Add<Sprite>();
        covered.Add<ObjectCell>(row => row.SkyObjectIcon = Picture()).Init(nebula, new Navigator(new Observer(objects.Earth!, now.Location!)), now, now,
            objects, ServiceInitializer.Require<ISkyObjectsInfoProvider>(), null, null);
        covered.Add<ObjectPicture>(it => it.Sprite = Picture()).Show(nebula);
        covered.Add<CompositeIcon>(it => it.ComponentTemplate = new("part", static part => part.Add<Sprite>()))
            .Init(new(10, 10, [new(10, 10, CompositeIcon.REPLACEABLE_PATH, 0, 0)]) { SavedObject = nebula });
        covered.Destroy();
        var hasCome = false;
        loader.IconLoaded += (_, _) => hasCome = true;
        Assert.True(_stage.StepUntil(() => hasCome || _stage.Failures.Count > 0));
        Assert.Empty(_stage.Failures);
    }

    [Fact]
    public void Every_event_of_the_calendar_has_an_icon()
    {
        var (objects, provider) = (Registry(), new IconInfoProvider());
        using var calendar = new SQLiteCalendarEventsDB(Folders.Locate("catalogs/calendar_events.sqlite"));
        var events = calendar.GetEvents();
        Assert.NotEmpty(events);
        var missing = new SortedSet<string>();
        foreach (var one in events)
        {
            if (provider.GetIconInfo(one, objects) is not { NumberOfImages: > 0 } icon)
                missing.Add($"{one.Type} {string.Join('+', one.Objects ?? [])}");
            else
                missing.UnionWith(icon.Images!.Where(part => part.Href != CompositeIcon.REPLACEABLE_PATH && Folders.Locate("Search/" + part.Href) == null)
                    .Select(part => part.Href));
        }
        Assert.Empty(missing);

        // Three days after the full Moon of 24 December 2026.
        Assert.Equal("Events/Moon10.png", provider.GetIconInfo(events.First(it => it.Type == CalendarEventType.MoonCloseToPlanet
            && it.Id!.EndsWith("2026-12-27", StringComparison.Ordinal)), objects)!.Images![^1].Href);

        Assert.Equal("Icons/MeteorShowerC3_peak", Path(CalendarEventType.MeteorShowerPeak,
            new CalendarEventObject(SkyObjectType.MeteorShower, objects.SkyObjects<Meteor>(SkyObjectType.MeteorShower).First(it => it.Rating == 2).Id)));
        Assert.Equal("Icons/ClosestApproachEarthAsteroid", Path(CalendarEventType.FarthestApproach, new CalendarEventObject(SkyObjectType.Asteroid, 4)));
        Assert.Equal("Icons/ConjunctionMoonStar", Path(CalendarEventType.Conjunction, new(SkyObjectType.Star, 32349), CalendarEventObject.Moon));
        Assert.Null(Path(CalendarEventType.Conjunction, CalendarEventObject.Moon, new(SkyObjectType.Star, -5)));

        string? Path(CalendarEventType type, params CalendarEventObject[] its) => provider.PathToSVG(new CalendarEvent(type, 0, 0, [.. its]), objects, out _);
    }

    /// <summary>As it is seen there: the first quarter on its day, and the greatest share of an eclipse.</summary>
    [Theory]
    [InlineData(51.5, -0.13, "Europe/London", 0, "PartialSolarEclipse10")]
    [InlineData(42.34, -3.7, "Europe/Madrid", 0, "TotalSolarEclipse")]
    [InlineData(-33.87, 151.21, "Australia/Sydney", 180, "TotalSolarEclipse")]
    [InlineData(-0.18, -78.47, "America/Guayaquil", 180, "TotalSolarEclipse")]
    [InlineData(5.6, -0.19, "Africa/Accra", 180, "TotalSolarEclipse")]
    public void Pictures_of_events_show_what_is_seen_here(double latitude, double longitude, string zone, double northDegrees, string eclipse)
    {
        var (objects, provider) = (Registry(), new IconInfoProvider());
        using var calendar = new SQLiteCalendarEventsDB(Folders.Locate("catalogs/calendar_events.sqlite"));
        var events = calendar.GetEvents();
        var place = new SkyParams(2461265, new(latitude, longitude, 10, zone, Location.Type.User), AstronomyTimeZoneInfo.FindSystemTimeZoneById(zone));
        var quarter = Assert.Single(Picture(CalendarEventType.FirstQuarterMoon, "2026-05-23").Images!);
        Assert.Equal("Events/Moon04.png", quarter.Href);
        Assert.InRange(Math.Cos(quarter.Turn - double.DegreesToRadians(northDegrees)), 0.85, 1);
        Assert.Equal($"Events/{eclipse}.png", Assert.Single(Picture(CalendarEventType.TotalSolarEclipse, "2026-08-12").Images!).Href);

        IconInfo Picture(CalendarEventType type, string day) =>
            provider.GetIconInfo(events.First(it => it.Type == type && it.Id!.EndsWith(day, StringComparison.Ordinal)), objects, place)!;
    }

    /// <summary>The Moon's place beside the Sun, by height and azimuth.</summary>
    [Theory]
    [InlineData(51.5, -0.13, "2026-08-12")]
    [InlineData(40.42, -3.7, "2027-08-02")]
    [InlineData(-37.81, 144.96, "2028-07-22")]
    [InlineData(-0.18, -78.47, "2028-01-26")]
    public void The_Sun_is_bitten_where_the_Moon_stands(double latitude, double longitude, string day)
    {
        var (objects, location) = (Registry(), new Location(latitude, longitude, 10));
        var (eclipse, place) = (Eclipse(day), new SkyParams(2461265, location, AstronomyTimeZoneInfo.Utc));
        var navigator = new PlanetNavigator(objects.Earth!, location);
        var jd = EventsHere.Of(eclipse, place, navigator).CoveredAt!.Value;
        var across = Math.IEEERemainder(objects.Moon!.GetAzimuth(jd, navigator) - objects.Sun!.GetAzimuth(jd, navigator), 360)
            * Math.Cos(double.DegreesToRadians(objects.Sun.GetAltitude(jd, navigator)));
        var up = objects.Moon.GetAltitude(jd, navigator) - objects.Sun.GetAltitude(jd, navigator);
        var bitten = Assert.Single(new IconInfoProvider().GetIconInfo(eclipse, objects, place)!.Images!);
        Assert.InRange(Math.Cos(bitten.Turn - Math.Atan2(-across, up)), 0.99, 1);
    }

    /// <summary>The almanac says on which side of the shadow the Moon passes: north of it, its south is bitten.</summary>
    [Theory]
    [InlineData(51.5, -0.13, "2026-08-28", -1)]
    [InlineData(-0.18, -78.47, "2026-08-28", -1)]
    [InlineData(-33.87, 151.21, "2028-07-06", 1)]
    public void The_Moon_is_bitten_by_the_shadow_and_leans_by_itself(double latitude, double longitude, string day, int north)
    {
        var objects = Registry();
        var images = new IconInfoProvider().GetIconInfo(Eclipse(day), objects,
            new SkyParams(2461265, new(latitude, longitude, 10), AstronomyTimeZoneInfo.Utc))!.Images!;
        Assert.Equal(["Events/Moon08.png", "Events/PartialLunarEclipse"], images.Select(static image => image.Href.Split("Eclipse") is [var start, _]
            ? start + "Eclipse" : image.Href));
        Assert.InRange(north * Math.Cos(images[1].Turn - images[0].Turn), 0.9, 1);
    }

    /// <summary>Whoever adds a kind hears here what it lacks.</summary>
    [Fact]
    public void Every_kind_of_event_has_its_row_and_its_pictures()
    {
        var (objects, provider) = (Registry(), new IconInfoProvider());
        Assert.Equal(Enum.GetValues<CalendarEventType>(), EventKinds.All.Select(static kind => kind.Type).Order());
        var icons = File.ReadLines(Folders.Locate("interface/atlas.tsv")!).Select(static line => line.Split('\t')[0]).ToHashSet();
        Assert.DoesNotContain(EventKinds.All, kind => !icons.Contains(kind.Icon));
        Assert.Empty(EventKinds.All.Where(kind => kind.Type < CalendarEventType.Rise && !IsDrawn(kind.Type)).Select(static kind => kind.Type));

        bool IsDrawn(CalendarEventType type)
        {
            var one = type.IsOfMeteors() ? objects.SkyObjects(SkyObjectType.MeteorShower).First().ToCalendarEventObject()!
                : type == CalendarEventType.DSOWellPlaced ? new(SkyObjectType.DeepSpace, 31) : CalendarEventObject.Mars;
            return provider.GetIconInfo(new(type, 0, 0, [one]), objects) is { NumberOfImages: > 0 } icon
                && icon.Images!.TrueForAll(static part => part.Href == CompositeIcon.REPLACEABLE_PATH || Folders.Locate("Search/" + part.Href) != null);
        }
    }

    [Theory]
    [InlineData("Icons/CutShort")]
    [InlineData("Icons/OutsideEntity")]
    [InlineData("Icons/WithoutSize")]
    public void A_damaged_layout_is_told_once_and_shows_nothing(string path)
    {
        var provider = new IconInfoProvider();
        Assert.Null(provider.LoadSVG(path) is { } layout ? provider.ParseSVG(layout) : null);
        Assert.Single(_log.Errors);
    }

    [Fact]
    public void A_name_that_leads_elsewhere_is_no_picture()
    {
        Registry();
        Assert.Null(new SkyObjectIconLoader().Icon(new Santa { Name = "../../x" }));
        Assert.Contains("../../x", Assert.Single(_log.Errors, line => line.Contains("picture", StringComparison.Ordinal)), StringComparison.Ordinal);
    }

    [Fact]
    public void Parts_of_an_icon_stand_on_whole_points()
    {
        var (width, left) = (0f, 0f);
        CompositeIcon.SetParameter(ref width, 12.5f, 2);
        CompositeIcon.SetParameter(ref left, 7, 2);
        Assert.Equal((26, 14), (width, left));
    }

    private static CalendarEvent Eclipse(string day)
    {
        using var calendar = new SQLiteCalendarEventsDB(Folders.Locate("catalogs/calendar_events.sqlite"));
        return calendar.GetEvents().First(it => it.Type.IsEclipse() && it.Id!.EndsWith(day, StringComparison.Ordinal));
    }

    private static Objects Registry()
    {
        Assert.SkipUnless(Folders.Locate("catalogs/sky_objects.sqlite") != null && Folders.Locate("Search/Planets/Mars.png") != null,
            "The content isn't built yet.");
        ServiceInitializer.RegisterInstance(new SkyObjectsDataProvider());
        ServiceInitializer.RegisterInstance<ISkyObjectsInfoProvider>(new SkyObjectsInfoProvider());
        var objects = new Objects();
        ServiceInitializer.RegisterInstance<IObjects>(objects);
        objects.Initialize();
        return objects;
    }
}
