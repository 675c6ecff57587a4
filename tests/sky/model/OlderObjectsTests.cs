using System.Reflection;
using Ostrel.NoctovaPro.Core;
using Ostrel.Sky;
using Ostrel.SQLite;
using Xunit;

namespace Ostrel.Tests;

/// <summary>The older catalogue as it is shipped, and the placeholder that answers the same.</summary>
public sealed class OlderObjectsTests : IDisposable
{
    private const int Orion = 6, London = 2643743, Betelgeuse = 27989;

    private readonly Stage _stage = new(draw: false);

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void The_shipped_file_answers()
    {
        var andromeda = ObjectsDB.DeepSpaceObjects.Single(one => one.Name == "Andromeda Galaxy");
        Assert.Equal((andromeda.Id, 35.0), (ObjectsDB.GetDeepSpaceObject(andromeda.Id)!.Id, andromeda.OrientationAngle));
        Assert.Equal("Sb", ObjectsDB.GetDSOGalaxyInfo(andromeda.Id)!.TypeText);
        Assert.Equal([1, 2, 2, 11], new[] { "M75", "M2", "M80", "M55" }.Select(name =>
            ObjectsDB.GetDSOGlobularInfo(ObjectsDB.DeepSpaceObjects.Single(one => one.Name == name).Id)!.ConcentrationIndex));
        Assert.Equal(5, ObjectsDB.DeepSpaceObjects.Count(one => ObjectsDB.GetDSONebulaInfo(one.Id) != null));

        var orion = ObjectsDB.ConstellationObjects.First(figure => figure.LatinName == "Orion");
        var graph = ObjectsDB.GetStarsPairs(orion)!;
        Assert.Contains(graph.Vertices, star => star.Name == "Betelgeuse");
        Assert.All(graph.Arcs, arc => Assert.True(graph.Vertices.Contains(arc.Item1) && graph.Vertices.Contains(arc.Item2)));
        Assert.True(ObjectsDB.MeteorObjects.Select(shower => shower.StartDay).SequenceEqual(ObjectsDB.MeteorObjects.Select(shower => shower.StartDay).Order()));
        Assert.Equal("Perseids", ObjectsDB.GetMeteorObject(7)!.Name);
        Assert.Contains(ObjectsDB.StarNamedObjects, star => star.Id == Betelgeuse);
        Assert.Equal(("Ori", 27989), (ObjectsDB.GetStarObject(Betelgeuse)!.ConstellationName, ObjectsDB.StarObjects("name", "betelg", 5, 0).Single().HIP));
        Assert.Empty(ObjectsDB.StarObjects("name", "betelg", 5, 1));
        Assert.Empty(ObjectsDB.StarObjects("name", "%", 5, 0));
        Assert.Equal(2, ObjectsDB.StarObjects(new Dictionary<string, string> { ["name"] = "", ["HIP"] = "" }, "27", 2, 0).Count());

        var objects = new Objects();
        objects.Initialize();
        var (moon, mars) = (objects.Moon!, objects.SkyObject<SolarObject>(SkyObjectType.Planet, 4)!);
        Assert.Equal(("Moon", 3), (ObjectsDB.GetPlanet(moon.Id)!.Name, ObjectsDB.PlanetObjects.Single(body => body.Id == moon.Id).ParentID));
        Assert.Equal([1737.4f, 1699, 480, 330, 240], ObjectsDB.GetInteriorObjectsBySolarObject(moon).Select(shell => shell.Radius));
        var apollo = ObjectsDB.LandingMissionObjectsByPlanet(moon).Single(craft => craft.Name == "Apollo 11");
        Assert.Equal((0.6737, 23.47295), (apollo.Latitude, apollo.Longitude));
        var orbiter = ObjectsDB.OrbitMissionObjectsByPlanet(mars).Single(craft => craft.Name == "Mars Odyssey");
        Assert.Equal(orbiter.Id.ToString(), ObjectsDB.MissionsTags(mars).ElementAt(ObjectsDB.LandingMissionObjectsByPlanet(mars).Count()));
        Assert.Equal("Voyager 2", ObjectsDB.PassingMissionObjectsByPlanet(objects.SkyObject<SolarObject>(SkyObjectType.Planet, 8)!).Single().Name);
        var orbits = SolarConstructor.CreateMissions(mars, new Craft(mars)).ToDictionary(craft => craft.Id, craft => craft.Orbits[0]);
        Assert.Equal(("Orbiter", null), (ObjectsDB.MissionModelTag(orbiter.Id, orbits[orbiter.Id]), ObjectsDB.MissionModelTag(apollo.Id, orbits[orbiter.Id])));

        Assert.Equal(("ISS", "ISS"), (ObjectsDB.GetSatelliteIcon(25544), ObjectsDB.GetSatellite(25544)!.ModelTag));
        Assert.Equal(("Ceres", 4.6), (ObjectsDB.GetElliptical(2000001)!.Name, Math.Round(ObjectsDB.GetElliptical(2000001)!.Period, 1)));
        Assert.Equal(500, ObjectsDB.Locations.Count());
        Assert.Equal(ObjectsDB.EllipticalObjects.Count(), ObjectsDB.EllipticalObjects.DistinctBy(body => body.Id).Count());
        Assert.Null(ObjectsDB.GetPlanet(12345));
    }

    [Theory]
    [InlineData("en_US", "London")]
    [InlineData("pt_BR", "Londres")]
    [InlineData("de", "London")]
    [InlineData("zh", "倫敦")]
    [InlineData("zh_CN", "伦敦")]
    [InlineData("id", "London")]
    [InlineData("x", "London")]
    public void Cities_have_names_in_the_languages_of_the_file(string language, string name)
    {
        Assert.Equal(name, ObjectsDB.GetLocation(London, language)!.Name);
        Assert.Equal(name, ObjectsDB.GetLocations(language)!.Single(city => city.Id == London).Name);
        Assert.Equal("London", ObjectsDB.GetLocation(London)!.Name);
    }

    [Fact]
    public void Only_its_own_columns_become_part_of_a_question()
    {
        Assert.NotEmpty(ObjectsDB.StarObjects("name", "S", 1, 0));
        Assert.Empty(ObjectsDB.StarObjects("1 = 1 OR name", "S", 1, 0));
        Assert.Empty(ObjectsDB.StarObjects(new Dictionary<string, string>(), "S", 1, 0));
    }

    [Fact]
    public void What_is_stored_is_there_at_the_next_start()
    {
        ObjectsDB.UpdateDSO(new() { Id = 999999, Name = "New", MajorSize = 2, Catalogs = new() });
        ObjectsDB.UpdateDSOClusterInfo(new(999999, 0.5f, 6));
        ObjectsDB.UpdateDSONebulaInfo(new(999999, 0.5f, 2, 30, new(0, 0, 1)));
        ObjectsDB.UpdateConstellation(new() { Id = Orion, Name = "New" });
        ObjectsDB.UpdateElliptical(new() { Id = 5, Name = "New" });
        ObjectsDB.UpdateLocation(new(7, "New", "new", "UTC", "XX", 1, 2, 3));
        ObjectsDB.UpdateLocationTranslations(new() { Id = 7, De = "Neu" });
        ObjectsDB.UpdateLocationTranslationsSortIds(new() { Id = 7, De = -1 });
        ObjectsDB.CloseDB();
        Assert.Equal(("New", 2.0), (ObjectsDB.GetDeepSpaceObject(999999)!.Name, ObjectsDB.GetDeepSpaceObject(999999)!.MajorSize));
        Assert.Equal(new(999999, 0.5f, 6), ObjectsDB.GetDSOGlobularInfo(999999));
        Assert.Equal(new(999999, 0.5f, 2, 30, new(0, 0, 1)), ObjectsDB.GetDSONebulaInfo(999999));
        Assert.Equal("New", ObjectsDB.ConstellationObjects.Single(figure => figure.Id == Orion).Name);
        Assert.Equal("New", ObjectsDB.GetElliptical(5)!.Name);
        Assert.Equal(("Neu", 7), (ObjectsDB.GetLocation(7, "de")!.Name, ObjectsDB.GetLocations("de")!.First().Id));
    }

    [Fact]
    public void A_server_takes_back_only_what_it_has_sent()
    {
        Assert.NotEmpty(ObjectsDB.EllipticalObjects);
        ObjectsDB.CloseDB();
        using (var file = new SQLiteConnection(Path.Combine(Folders.Persistent, "objects.sqlite")))
            file.Execute("UPDATE EllipticalObject SET fromServer = 1");
        ObjectsDB.UpdateEllipticalsFromServer([], null);
        Assert.Empty(ObjectsDB.EllipticalObjects);
        foreach (var id in (int[])[1, 3, 5])
            ObjectsDB.UpdateElliptical(new() { Id = id, FromServer = id == 3 });
        var told = "";
        ObjectsDB.UpdateEllipticalsFromServer([.. new[] { 6, 1, 2 }.Select(id => new EllipticalObject { Id = id, Name = "given" })],
            (inserted, updated, removed) =>
                told = string.Join(" / ", new[] { inserted, updated, removed }.Select(list => string.Join(' ', list.Select(body => body.Id)))));
        Assert.Equal("2 6 / 1 / 3", told);
        Assert.Equal(["1 given", "2 given", "5 ", "6 given"], ObjectsDB.EllipticalObjects.Select(body => $"{body.Id} {body.Name}"));
    }

    [Theory]
    [InlineData("0.0.9", "Earth")]
    [InlineData(null, "Old")]
    public void Each_version_begins_with_a_fresh_copy(string? before, string name)
    {
        var file = Path.Combine(Folders.Persistent, "objects.sqlite");
        using (var old = new SQLiteConnection(file))
            old.Execute("CREATE TABLE PlanetObject (id INTEGER, name TEXT); INSERT INTO PlanetObject VALUES (3, 'Old')");
        if (before != null)
            File.WriteAllText(file + "-journal", "what the old one had begun");
        PreferencesEx.SetString("Version", before ?? Versions.Version.ToString());
        Assert.Equal(name, ObjectsDB.GetPlanet(3)!.Name);
    }

    [Fact]
    public void The_placeholder_answers_the_same_questions_with_nothing()
    {
        var questions = typeof(IObjectsDB).GetMethods();
        Assert.Equal(39, questions.Length);
        var nothing = new FakeObjectsDB();
        foreach (var question in questions)
        {
            var answer = Ask(question);
            if (answer is Graph<Star> graph)
                Assert.Empty(graph.Vertices);
            else if (answer is System.Collections.IList list)
            {
                Assert.Empty(list);
                Assert.NotSame(list, Ask(question));
            }
            else
                Assert.Null(answer);
        }
        Assert.Null(nothing.GetLocations("de"));

        object? Ask(MethodInfo question) => question.Invoke(nothing,
            [.. question.GetParameters().Select(parameter => parameter.ParameterType == typeof(int) ? (object)1 : null)]);
    }

    private sealed class Craft(SolarObject body) : IMissionsProvider
    {
        public IEnumerable<OrbitMissionObject> OrbitMissions((SkyObjectType Type, int Id) key) => ObjectsDB.OrbitMissionObjectsByPlanet(body);
        public IEnumerable<LandingMissionObject> LandingMissions((SkyObjectType Type, int Id) key) => [];
        public IEnumerable<PassingMissionObject> PassingMissions((SkyObjectType Type, int Id) key) => [];
        public IEnumerable<string> MissionsTag((SkyObjectType Type, int Id) key) => [];
        public MissionObject? Mission(int id) => null;
    }
}
