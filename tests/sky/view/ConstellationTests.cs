using System.Globalization;
using System.Numerics;
using Ostrel.NoctovaPro.Settings;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>Figures, lines and borders over Greenwich on a winter evening, when Orion stands in the south-east.</summary>
public sealed class ConstellationTests : IClassFixture<SharedSky>, IDisposable
{
    private const double Evening = 2460688.347222;
    private const int Betelgeuse = 27989, Bellatrix = 25336, Alnitak = 26727, Saiph = 27366;
    private const int Sirius = 32349, Mirzam = 30324;
    private const float Seen = 0.08f;

    private readonly RunningSky _sky;

    public ConstellationTests(SharedSky shared)
    {
        _sky = shared.Begin(Evening, draw: true);
        _sky.Settings.ConstellationImageVisible.Value = false;
        _sky.Look(150, 30);
    }

    public void Dispose() => _sky.End();

    [Fact]
    public void The_nearest_figure_appears_when_the_view_rests()
    {
        _sky.Stage.Step(15);
        Assert.InRange(Line(Betelgeuse, Bellatrix), -Seen / 4, Seen / 4);
        Rest();
        Assert.InRange(Line(Betelgeuse, Bellatrix), Seen, 1);
        Assert.InRange(Line(Sirius, Mirzam), -Seen / 4, Seen / 4);

        _sky.Settings.ConstellationVisible.Value = ConstellationVisibility.All;
        Rest();
        _sky.Save("all");
        Assert.InRange(Line(Sirius, Mirzam), Seen, 1);
        _sky.Settings.ConstellationGraphVisible.Value = false;
        _sky.Stage.Step(60);
        Assert.InRange(Line(Betelgeuse, Bellatrix), -Seen / 4, Seen / 4);
    }

    /// <summary>What somebody holds already comes at once, and nobody calls.</summary>
    [Fact]
    public void Two_figures_share_a_mesh()
    {
        ConstellationSceneObject[] figures = [Figure(), Figure()];
        foreach (var figure in figures)
            Assert.True(_sky.Stage.StepUntil(() =>
            {
                figure.UpdateParameters(targetVisible: true, new(1, 1, 1));
                return figure.IsLodLoaded;
            }, 1));
        foreach (var figure in figures)
            figure.SceneObject.Destroy();

        ConstellationSceneObject Figure()
        {
            var figure = new SceneObject("Figure").Add<ConstellationSceneObject>();
            figure.Create(new() { Name = "Probe", Model = "Probe" }, null, _sky.Viewer, null);
            return figure;
        }
    }

    /// <summary>Hours before the evening: by day, soon after sunset, and when Deneb has come out. Achernar stays down.</summary>
    [Theory]
    [InlineData("Cyg", 8, true)]
    [InlineData("Cyg", 3.7, false)]
    [InlineData("Cyg", 3.2, true)]
    [InlineData("Eri", 3.2, false)]
    public void In_dusk_a_figure_comes_out_with_its_stars(string name, double hours, bool isOut)
    {
        _sky.Settings.ConstellationImageVisible.Value = true;
        _sky.Core.TimeProvider.Jd = Evening - (hours / 24);
        _sky.Stage.Step(2);
        var figure = _sky.Objects.SkyObjects<Constellation>(SkyObjectType.Constellation).First(it => it.Name == name);
        _sky.Viewer.LookAt(figure.Direction);
        Rest();
        _sky.Save($"{name} {hours}");
        var figures = SceneObject.FindAny<ConstellationsScript>()!;
        var names = new List<SkyObjectCaption>();
        SceneObject.FindAll(names);
        Assert.Equal((isOut, isOut), (figures.Shown.Contains(figure), names.Exists(it => it.CaptionedObject == figure && it.BaseAlpha == 1)));

        // Whoever asks for it sees it at any time.
        _sky.Selected = figure;
        Rest();
        Assert.Contains(figure, figures.Shown);
    }

    [Fact]
    public void A_chosen_figure_lights_up_from_the_middle()
    {
        Rest();
        var usual = Line(Betelgeuse, Bellatrix);
        var played = new List<string>();
        var audio = new SceneObject("Audio").Add<Audio>(it => it.SkipSound = name =>
        {
            played.Add(name);
            return false;
        });
        ServiceInitializer.RegisterInstance<IAudio>(audio);
        _sky.Selected = _sky.Objects.SkyObjects<Constellation>(SkyObjectType.Constellation).First(it => it.Name == "Ori");
        _sky.Stage.Step(20);
        _sky.Save("chosen-early");
        Assert.InRange(Line(Betelgeuse, Bellatrix), usual + 0.1f, 1);
        Assert.InRange(Line(Alnitak, Saiph), 0, usual + 0.05f);
        _sky.Stage.Step(120);
        _sky.Save("chosen");
        Assert.InRange(Line(Alnitak, Saiph), usual + 0.1f, 1);

        // One sound a step, all within two seconds.
        var steps = SceneObject.FindAny<ConstellationsScript>()!.StarGraphs.Single(graph => graph.Key == _sky.Selected).Value.Layout!.Depth + 1;
        Assert.Equal(steps, played.Count(name => name.StartsWith("Stars/", StringComparison.Ordinal)));
    }

    [Fact]
    public void The_stars_of_a_chosen_figure_are_enlarged_by_a_setting()
    {
        _sky.Settings.StarTwinkling.Value = false;
        _sky.Selected = _sky.Objects.SkyObjects<Constellation>(SkyObjectType.Constellation).First(it => it.Name == "Ori");
        Rest();
        var enlarged = Light();
        _sky.Settings.MagnifyStarsWhenConstellationSelected.Value = false;
        _sky.Stage.Step();
        Assert.InRange(Light(), 0, 0.8f * enlarged);

        float Light()
        {
            var picture = _sky.Stage.Picture();
            return Enumerable.Range(0, 25).Sum(i => Mean(picture, Pixel(Bellatrix) + new Vector2(5 * ((i % 5) - 2), 5 * ((i / 5) - 2))));
        }
    }

    [Fact]
    public void A_chosen_asterism_stands_out()
    {
        _sky.Settings.ConstellationVisible.Value = ConstellationVisibility.All;
        Rest();
        var usual = Line(Alnitak, Saiph);
        _sky.Selected = _sky.Objects.SkyObjects<Constellation>(SkyObjectType.Constellation)
            .First(it => it.IsAsterism && it.StarIds!.Contains(Sirius) && it.StarIds.Contains(Betelgeuse));
        Rest();
        _sky.Save("asterism");
        Assert.InRange(Line(Sirius, Betelgeuse), usual + 0.1f, 1);
        Assert.InRange(Line(Alnitak, Saiph), usual * 0.3f, usual * 0.7f);
        _sky.Settings.AsterismLinesVisible.Value = false;
        _sky.Stage.Step(60);
        Assert.InRange(Line(Sirius, Betelgeuse), -1, Seen / 4);
    }

    [Theory]
    [InlineData("Belt")]
    [InlineData("The Kids")]
    public void Whoever_goes_to_a_small_asterism_sees_it(string name)
    {
        var figure = _sky.Objects.SkyObjects<Constellation>(SkyObjectType.Constellation).First(it => it.Name == name);
        _sky.Selected = figure;
        for (var i = 0; i < 120; i++)
        {
            _sky.Viewer.UniversalFieldOfView = (float)figure.FramingFov;
            _sky.Viewer.LookAt(figure.Direction);
            _sky.Stage.Step();
        }
        _sky.Save(name);
        var names = new List<SkyObjectCaption>();
        SceneObject.FindAll(names);
        var (middle, half) = names.Single(it => it.CaptionedObject == figure).Room;
        var stars = figure.StarIds!.ConvertAll(id => (Vector3)_sky.OnScreen(_sky.Objects.SkyObject(SkyObjectType.Star, id)!));
        Assert.InRange(stars.Max(static star => star.X) - stars.Min(static star => star.X), 0.1f * SkyScreen.Width, 0.8f * SkyScreen.Width);
        Assert.All(stars, star => Assert.False(Math.Abs(star.X - middle.X) < half.X && Math.Abs(star.Y - middle.Y) < half.Y));
    }

    /// <summary>The form that one can fly round, which the program's own sky doesn't show.</summary>
    [Fact]
    public void A_plain_figure_has_whole_lines_and_stars_behind_it()
    {
        _sky.Settings.ConstellationGraphVisible.Value = false;
        var graph =
            Resources.Load<Template>("Templates/Constellations/PlainGraph")!.Create(SceneObject.FindAny<ConstellationsScript>()!.SceneObject).Get<StarGraph>()!;
        graph.GetStar = id => _sky.Objects.SkyObject<Star>(SkyObjectType.Star, id);
        var info = (InfoState)ServiceInitializer.Instance<IInfoState>()!;
        graph.Set(_sky.Objects.SkyObjects<Constellation>(SkyObjectType.Constellation).First(it => it.Name == "Ori"), _sky.Time, _sky.Viewer, info);
        graph.UpdateParameters(targetVisible: true, imageVisible: false, magnitude: 0.5f, force: true);
        _sky.Stage.Step(2);
        Assert.InRange(Line(Betelgeuse, Bellatrix), Seen, 1);

        (info.Fade, info.SkyObject) = (0, graph.Constellation);
        _sky.Stage.Step(2);
        _sky.Save("plain");
        var behind = graph.SceneObject.Find("FakeStars")!.Get<MeshRenderer>()!.Mesh!;
        var places = Enumerable.Range(0, behind.VertexCount / 4).Select(i => _sky.Viewer.WorldToScreenCenteredPoint((Vector3D)behind.Positions[4 * i]))
            .Where(it => it.Z > 0 && Math.Abs(it.X) < 600 && Math.Abs(it.Y) < 380);
        var picture = _sky.Stage.Picture();
        Assert.All(places, it => Assert.InRange(Brightest(picture, (Vector2)it + new Vector2(640, 400), 2), Seen, 1));
    }

    [Fact]
    public void A_picture_taken_at_once_has_all_lines_and_borders()
    {
        _sky.Settings.ConstellationVisible.Value = ConstellationVisibility.All;
        _sky.Settings.ConstellationBoundaryVisible.Value = true;
        _sky.Stage.Step(8);
        _sky.Settings.TemporarilyDisableEffects.Value = true;
        _sky.Stage.Step(2);
        _sky.Save("at-once");
        Assert.InRange(Line(Betelgeuse, Bellatrix), Seen, 1);
        // Between Orion and Eridanus, a little to the right of Rigel.
        Assert.InRange(Brightest(_sky.Stage.Picture(), new Vector2(754, 800 - 424), 4), Seen, 1);
    }

    [Fact]
    public void Figures_lie_over_their_stars_and_go_with_their_setting()
    {
        _sky.Settings.ConstellationVisible.Value = ConstellationVisibility.All;
        _sky.Settings.ConstellationGraphVisible.Value = false;
        _sky.Settings.TemporarilyDisableEffects.Value = true;
        _sky.Stage.Step(2);
        var without = _sky.Stage.Picture();
        _sky.Settings.ConstellationImageVisible.Value = true;
        _sky.Stage.Step(2);
        var with = _sky.Stage.Picture();

        // Both feet and the belt of Orion, and the hare's head; but not the sky on the other side of the foot, where a mirrored hunter would stand.
        foreach (var star in (int[])[Saiph, Alnitak, 24436, 24305])
            Assert.InRange(Glow(Pixel(star) + new Vector2(3, 3)), 0.02f, 1);
        Assert.InRange(Glow(Pixel(Saiph) + new Vector2(60, -30)), 0, 0.01f);

        float Glow(Vector2 place) => Mean(with, place) - Mean(without, place);
    }

    [Fact]
    public void What_a_catalogue_gets_wrong_is_left_out_and_told_once()
    {
        var orion = _sky.Objects.SkyObjects<Constellation>(SkyObjectType.Constellation).First(it => it.Name == "Ori");
        orion.Model = "../../x";
        orion.StarPairs!.Insert(0, (Betelgeuse, 999_999_999));
        var told = new List<string>();
        void Listen(LogLevel level, string text, string stack) => told.Add(text);
        Log.Written += Listen;
        _sky.Settings.ConstellationImageVisible.Value = true;
        _sky.Settings.ConstellationVisible.Value = ConstellationVisibility.All;
        Rest();
        Log.Written -= Listen;
        Assert.Single(told, text => text.Contains("../../x"));
        Assert.Single(told, text => text.Contains("999999999"));
        Assert.InRange(Line(Betelgeuse, Bellatrix), Seen, 1);
    }

    /// <summary>Long enough for all figures that shall be seen to be there; their lines are built on other threads, which may be busy.</summary>
    private void Rest()
    {
        _sky.Stage.Step(150);
        Assert.True(_sky.Stage.StepUntil(() => SceneObject.FindAny<ConstellationsScript>()!.StarGraphs.Values.All(graph => graph.Layout != null)));
        _sky.Stage.Step(60);
    }

    /// <summary>How much brighter than the sky beside it the way from star to star is.</summary>
    private float Line(int from, int to)
    {
        var picture = _sky.Stage.Picture();
        var (a, b) = (Pixel(from), Pixel(to));
        var across = Vector2.Normalize(new Vector2(a.Y - b.Y, b.X - a.X));
        var sum = 0f;
        const int Samples = 20;
        for (var i = 0; i < Samples; i++)
        {
            var place = Vector2.Lerp(a, b, 0.3f + (0.4f * i / Samples));
            sum += Brightest(picture, place, 2) - Math.Min(Brightest(picture, place + (7 * across), 2), Brightest(picture, place - (7 * across), 2));
        }
        return sum / Samples;
    }

    private Vector2 Pixel(int star) => (Vector2)_sky.OnScreen(_sky.Objects.SkyObject<Star>(SkyObjectType.Star, star)!) + new Vector2(640, 400);

    private static float Mean(Texture picture, Vector2 place)
    {
        var sum = 0f;
        for (var i = 0; i < 25; i++)
            sum += picture.Sample((place + new Vector2((i % 5) - 2, (i / 5) - 2)) / new Vector2(1280, 800)).G / 25;
        return sum;
    }

    private static float Brightest(Texture picture, Vector2 place, int reach)
    {
        var best = 0f;
        for (var y = -reach; y <= reach; y++)
            for (var x = -reach; x <= reach; x++)
                best = Math.Max(best, picture.Sample((place + new Vector2(x, y)) / new Vector2(1280, 800)).G);
        return best;
    }
}
