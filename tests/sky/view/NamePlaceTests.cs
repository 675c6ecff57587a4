using System.Numerics;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>Moments in which a beginner would easily take one object for another. The measurement "NamesBench" looks at thousands.</summary>
public sealed class NamePlaceTests : IClassFixture<SharedSky>, IDisposable
{
    private const int Moon = 31, Venus = 2, Mars = 4, Jupiter = 5, Saturn = 6, Orion = 6, Pleiades = 45;
    private const int Alcyone = 17702, Aldebaran = 21421, Rigel = 24436, Betelgeuse = 27989, Sirius = 32349, Adhara = 33579, Pollux = 37826, Spica = 65474,
        Hadar = 68702, AlphaCentauri = 71683;

    private readonly RunningSky _sky;

    public NamePlaceTests(SharedSky shared) => _sky = shared.Begin(2461041.5, draw: true);

    public void Dispose() => _sky.End();

    /// <summary>Figures that people know, whose stars stand close together, in the fields in which one sees all of them.</summary>
    [Theory]
    [InlineData("Belt of Orion", 40, 2461041.4, 5.603, -1.2, 26311, 26727)]
    [InlineData("Big Dipper", 40, 2461141.4, 12.2, 55, 54061, 62956)]
    [InlineData("Cassiopeia", 50, 2461041.3, 1.0, 60.5, 3179, 4427)]
    [InlineData("Scorpius", -20, 2461220.4, 16.7, -33, 80763)]
    [InlineData("Southern Cross", -34, 2461165.4, 12.45, -60, 60718, 62434, 61084)]
    [InlineData("Gemini", 40, 2461080.3, 7.1, 23, 36850, 37826, 31681)]
    [InlineData("Lyra", 40, 2461230.4, 18.85, 36.5, 91262)]
    public void Known_figures_teach_the_right_names(string what, double latitude, double jd, float hours, float declination, params int[] stars)
    {
        _sky.Core.LocationProvider.CurrentLocation = new(latitude, 0, 10, "UTC", Location.Type.User);
        _sky.Core.TimeProvider.Jd = jd;
        _sky.Stage.Step(12);
        var (reader, names) = (new NameFaults(_sky), new List<SkyObjectCaption>());
        foreach (var field in (float[])[30, 60, 90])
        {
            for (var i = 0; i < 10; i++)
            {
                _sky.Viewer.UniversalFieldOfView = field;
                _sky.Viewer.LookAt(SkyUtils.RaDecToWorld(hours, declination));
                _sky.Stage.Step(1, 0.25);
            }
            _sky.Save($"{what} {field}");
            Assert.Empty(reader.AtRest());
            names.Clear();
            SceneObject.FindAll(names);
            foreach (var star in field == 30 ? stars : [])
                Assert.True(names.Exists(name => name is { CaptionedObject: Star, BaseAlpha: 1 } && name.CaptionedObject.Id == star), $"{star} at {field}");
        }
    }

    /// <summary>Universal time. In the southern summer the names of bright stars surround the first figure that a newcomer sees.</summary>
    [Theory]
    [InlineData("Sydney", -33.87, 151.21, 2461416)]
    [InlineData("Buenos Aires", -34.6, -58.4, 2461421.52)]
    [InlineData("Cape Town", -33.9, 18.4, 2461406.4)]
    public void A_drawn_figure_always_has_its_name(string what, double latitude, double longitude, double jd)
    {
        _sky.Core.LocationProvider.CurrentLocation = new(latitude, longitude, 10, "UTC", Location.Type.User);
        _sky.Core.TimeProvider.Jd = jd;
        _sky.Stage.Step(12);
        new InitialCoordinatesHelper().SetInitialCoordinates();
        _sky.Stage.Step(20, 0.25);
        _sky.Save(what);
        Assert.Empty(new NameFaults(_sky).AtRest());
        Assert.Contains(Names(), static name => name is { Text: "ORION", BaseAlpha: 1 });
    }

    /// <summary>In dusk, while Aldebaran is outside the picture and most of the twins is down; and by night, at the edge.</summary>
    [Theory]
    [InlineData("New York", 40.71, -74, 2461421.4375, "TAURUS")]
    [InlineData("Cape Town", -33.92, 18.42, 2461588.1806, "GEMINI")]
    [InlineData("Tokyo", 35.68, 139.77, 2461627.9792, "CORONA AUSTRALIS")]
    public void A_first_view_has_no_stray_names(string what, double latitude, double longitude, double jd, string stray)
    {
        _sky.Core.LocationProvider.CurrentLocation = new(latitude, longitude, 10, "UTC", Location.Type.User);
        _sky.Core.TimeProvider.Jd = jd;
        _sky.Stage.Resize(1280, 800);
        _sky.Stage.Step(12);
        new InitialCoordinatesHelper().SetInitialCoordinates();
        _sky.Stage.Step(20, 0.25);
        _sky.Save(what);
        Assert.DoesNotContain(Names(), name => name.Text == stray && name.BaseAlpha * name.ScreenPosAlphaMultiplier > 0);
    }

    /// <summary>Taurus is the one that is drawn there. Round the usual place of its neighbour's name stand the stars of the belt.</summary>
    [Fact]
    public void A_constellation_that_is_seen_whole_has_its_name()
    {
        _sky.Core.LocationProvider.CurrentLocation = new(48.14, 11.58, 520, "Europe/Berlin", Location.Type.User);
        _sky.Core.TimeProvider.Jd = 2461405.432;
        _sky.Stage.Resize(1280, 800);
        _sky.Stage.Step(12);
        for (var i = 0; i < 20; i++)
        {
            _sky.Viewer.UniversalFieldOfView = 90;
            _sky.Viewer.LookAt(SkyUtils.RaDecToWorld(4.2f, 10));
            _sky.Stage.Step(1, 0.25);
        }
        _sky.Save("Orion beside Taurus");
        Assert.Contains(Names(), static name => name is { Text: "ORION", BaseAlpha: 1 });
    }

    /// <summary>One turns slowly until it has left the picture. It has many places, and each of them comes to the edge.</summary>
    [Fact]
    public void The_name_of_a_constellation_goes_along_with_the_sky()
    {
        _sky.Core.LocationProvider.CurrentLocation = new(-34, 0, 10, "UTC", Location.Type.User);
        _sky.Core.TimeProvider.Jd = 2461100.4;
        const int Rest = 20;
        var (way, places) = (SkyUtils.RaDecToWorld(12.4f, -18), new List<Vector2>());
        var across = Vector3D.Cross(way, new(0, 0, 1)).Normalized;
        for (var frame = 0; frame < Rest + 240; frame++)
        {
            _sky.Viewer.UniversalFieldOfView = 60;
            _sky.Viewer.LookAt((way + (across * (0.005 * Math.Max(frame - Rest, 0)))).Normalized);
            _sky.Stage.Step(1, frame < Rest ? 0.25 : 0.05);
            if (frame >= Rest && Names().Find(static name => name is { Text: "CORVUS", BaseAlpha: 1 }) is { } name)
                places.Add(name.Room.Middle - (Vector2)_sky.OnScreen(name.CaptionedObject));
        }
        Assert.NotEmpty(places);
        Assert.InRange(places.Zip(places.Skip(1), Vector2.Distance).Count(static jump => jump > 10), 0, 1);
    }

    /// <summary>Half a degree north of it stands a smaller one.</summary>
    [Theory]
    [InlineData(10)]
    [InlineData(5)]
    [InlineData(3)]
    [InlineData(2)]
    public void The_name_of_the_Orion_Nebula_stands_at_its_picture(float field)
    {
        var (nebula, other) = (Nebula("Orion Nebula"), Nebula("Running Man Nebula"));
        for (var i = 0; i < 20; i++)
        {
            _sky.Viewer.UniversalFieldOfView = field;
            _sky.Viewer.LookAt(nebula.Direction);
            _sky.Stage.Step(1, 0.25);
        }
        _sky.Save($"nebula {field}");
        var (middle, half) = Assert.Single(Names(), name => name.CaptionedObject == nebula).Room;
        Assert.True(Gap(nebula) < Gap(other), $"{Gap(nebula)} from it, {Gap(other)} from the other");

        DeepSpaceObject Nebula(string name) => _sky.Objects.SkyObjects<DeepSpaceObject>(SkyObjectType.DeepSpace).First(it => it.Name == name);
        float Gap(SkyObject obj) => Vector2.Max(Vector2.Abs((Vector2)_sky.OnScreen(obj) - middle) - half, default).Length();
    }

    /// <summary>On 14 October 2024 a comet stood over the western horizon, its tail upright, among stars as bright as its head.</summary>
    [Fact]
    public void The_name_of_a_comet_leaves_its_tail_free()
    {
        const double Jd = 2460598.2674;
        _sky.Core.LocationProvider.CurrentLocation = new(35, 0, 10, "UTC", Location.Type.User);
        _sky.Core.TimeProvider.Jd = Jd;
        var comet = _sky.Objects.SolarObjects().First(static it => it.Name?.StartsWith("C/2023 A3", StringComparison.Ordinal) == true);
        foreach (var field in (float[])[60, 30, 15])
        {
            for (var i = 0; i < 20; i++)
            {
                _sky.Viewer.UniversalFieldOfView = field;
                _sky.Viewer.LookAt(comet.GetDirection(_sky.Viewer, Jd, _sky.Core.Navigator));
                _sky.Stage.Step(1, 0.25);
            }
            _sky.Save($"comet {field}");
            var (middle, half) = Assert.Single(Names(), name => name.CaptionedObject == comet).Room;
            var place = (Vector2)_sky.OnScreen(comet);
            Assert.True(middle.Y + half.Y < place.Y || Math.Abs(middle.X - place.X) > half.X, $"{middle - place} at {field}");
        }
    }

    /// <summary>
    /// One looks at an object and then zooms, or doesn't. No name misleads, covers a bright light, changes sides without need or flickers, and these are there.
    /// </summary>
    [Theory]
    [InlineData("Moon and Spica", -34, 151, 2461515.95833, SkyObjectType.Planet, Moon, 60, 60, new[] { Spica }, new[] { Moon })]
    [InlineData("Moon and Aldebaran", 51, 0, 2463937.61667, SkyObjectType.Planet, Moon, 60, 100, new[] { Aldebaran }, new[] { Moon })]
    [InlineData("Venus and Jupiter", -13, -10, 2463268.7354, SkyObjectType.Planet, Venus, 100, 20, new int[0], new[] { Venus, Jupiter })]
    [InlineData("Moon before Venus", 26, 53, 2461298.1344, SkyObjectType.Planet, Moon, 54, 54, new int[0], new[] { Moon, Venus })]
    [InlineData("Moon over Mars", 3, -5, 2462029.7143, SkyObjectType.Planet, Mars, 50, 100, new int[0], new[] { Moon, Mars, Venus })]
    [InlineData("Large Moon", 37, 24, 2462493.6407, SkyObjectType.Planet, Moon, 2, 0.95f, new int[0], new[] { Moon })]
    [InlineData("Jupiter's moons", 33, 0, 2461569.925, SkyObjectType.Planet, Jupiter, 4, 0.4f, new int[0], new[] { Jupiter })]
    [InlineData("Saturn's moons", 1, 0, 2464509.3389, SkyObjectType.Planet, Saturn, 8, 0.5f, new int[0], new[] { Saturn })]
    [InlineData("Pleiades", 40, 0, 2461041.4, SkyObjectType.DeepSpace, Pleiades, 20, 4, new[] { Alcyone }, new int[0])]
    [InlineData("Pleiades, chosen", 40, 0, 2461041.4, SkyObjectType.DeepSpace, Pleiades, 20, 4, new[] { Alcyone }, new int[0], true)]
    [InlineData("Pleiades close by, chosen", 40, 0, 2461041.4, SkyObjectType.DeepSpace, Pleiades, 8, 2, new[] { Alcyone }, new int[0], true)]
    [InlineData("Alpha Centauri", -34, 151, 2461200, SkyObjectType.Star, AlphaCentauri, 60, 10, new[] { AlphaCentauri }, new int[0])]
    [InlineData("Southern pointers", -34, 151, 2461200, SkyObjectType.Star, Hadar, 100, 100, new[] { AlphaCentauri, Hadar }, new int[0])]
    [InlineData("Winter sky", 40, 0, 2461041.4, SkyObjectType.Star, Betelgeuse, 100, 100, new[] { Aldebaran, Rigel, Betelgeuse, Sirius, Pollux }, new int[0])]
    [InlineData("Great Dog", 40, 0, 2461041.5, SkyObjectType.Star, Sirius, 100, 60, new[] { Rigel, Sirius, Adhara }, new int[0])]
    [InlineData("Orion, chosen", 40, 0, 2461041.4, SkyObjectType.Constellation, Orion, 100, 30, new[] { Betelgeuse, Rigel }, new int[0], true)]
    public void Each_name_stands_by_its_own(string what, double latitude, double longitude, double jd, SkyObjectType type, int id, float from, float to,
        int[] stars, int[] planets, bool isChosen = false)
    {
        const int Frames = 60;
        _sky.Core.LocationProvider.CurrentLocation = new(latitude, longitude, 10, "UTC", Location.Type.User);
        _sky.Core.TimeProvider.Jd = jd;
        var (target, reader, faults) = (_sky.Objects.SkyObject(type, id)!, new NameFaults(_sky), new HashSet<(string, string)>());
        _sky.Selected = isChosen ? target : null;
        Rest(from);
        for (var i = 1; i <= Frames; i++)
        {
            Show(from * MathF.Pow(to / from, (float)i / Frames), 1 / 30.0);
            faults.UnionWith(reader.Moving());
        }
        Rest(to);
        Assert.Empty(faults);
        var names = Names();
        foreach (var (kind, wanted) in new[] { (SkyObjectType.Star, stars), (SkyObjectType.Planet, planets) })
            foreach (var one in wanted)
                Assert.Contains(names, name => (name.CaptionedObject.Type, name.CaptionedObject.Id, name.BaseAlpha) == (kind, one, 1));

        void Rest(float field)
        {
            for (var i = 0; i < 10; i++)
                Show(field, 0.25);
            faults.UnionWith(reader.AtRest());
            _sky.Save($"{what} {field}");
        }

        void Show(float field, double seconds)
        {
            _sky.Viewer.UniversalFieldOfView = field;
            _sky.Viewer.LookAt(target.GetDirection(_sky.Viewer, jd, _sky.Core.Navigator));
            _sky.Stage.Step(1, seconds);
        }
    }

    private static List<SkyObjectCaption> Names()
    {
        var names = new List<SkyObjectCaption>();
        SceneObject.FindAll(names);
        return names;
    }
}
