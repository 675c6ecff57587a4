/*
 * Drives the Globes scene on a Stage and checks which names, surfaces and craft the globes show.
 * The constructor loads the scene, looks up its view and its solar script and lets the first
 * flight end, so a test starts at rest. A test then asks for something through ShowBody, ShowMode
 * or Pixels, steps frames until it has come, and reads the answer from the active surfaces, the
 * shown names or the pixels of a picture. xUnit makes a new instance for each test, so no test
 * sees the stage of another.
 */
using Ostrel.Sky;
using Ostrel.Sky.HiRes;
using Xunit;

namespace Ostrel.Tests;

/// <summary>The scene of the globes, looked at as by a person.</summary>
public sealed class GlobesTests : IDisposable
{
    /// <summary>
    /// Two sets of numbers share this line: modes for ShowMode, and places in the list that
    /// ShowBody takes. The latter aren't the ids that Body wants: the Moon is 0 here and 31 there,
    /// Mars 1 and 4.
    /// </summary>
    private const int Plain = 0, Names = 1, Inside = 2, CraftMode = 3, Moon = 0, Mars = 1, Venus = 2;

    private readonly Stage _stage = new() { SkipsPictures = true };
    private readonly GlobesView _view;
    private readonly SolarScript _solar;

    public GlobesTests()
    {
        var load = Scenes.Load("Globes");
        Assert.True(_stage.StepUntil(() => load.IsDone, 30));
        _stage.Step(2);
        (_view, _solar) = (SceneObject.FindAny<GlobesView>()!, SceneObject.FindAny<SolarScript>()!);
        Arrive();
    }

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void Names_come_and_go_with_the_size_of_the_Moon()
    {
        // The names depend on the size of the disc, so the lists below hold only for a Moon of
        // 1024 pixels.
        Assert.Equal(1024, SkyCoreBase.Viewer!.PixelSize(Body(31).SolarObject, Jd), 3);
        var shown = Shown(31);
        foreach (var name in (string[])["Mare Frigoris", "Mare Imbrium", "Mare Serenitatis", "Mare Tranquillitatis", "Mare Nubium", "Montes Apenninus"])
            Assert.Contains(name, shown);
        Assert.DoesNotContain("Mare Nectaris", shown);
        Assert.DoesNotContain("Copernicus", shown);
        Save("moon-names");

        // Four times as large, the Moon has room for smaller craters, but still not for
        // Copernicus. That one comes with the narrow window below, with Pixels left as it is.
        _view.Pixels = 4096;
        shown = Shown(31);
        foreach (var name in (string[])["Clavius", "Langrenus", "Grimaldi"])
            Assert.Contains(name, shown);
        Assert.DoesNotContain("Copernicus", shown);
        Assert.DoesNotContain("Oceanus Procellarum", shown);
        Save("moon-names-near");

        _stage.Resize(500, 900);
        shown = Shown(31);
        Assert.Contains("Copernicus", shown);
        Assert.Contains("Tycho", shown);
        Save("moon-names-narrow");
        Styles.Instance.CurrentModeTag = "night_landscape";
        _stage.Step(5);
        Save("moon-names-night");
    }

    [Fact]
    public void Each_body_wears_its_own_names()
    {
        Assert.Contains("Mare Imbrium", Shown(31));
        Fly(Mars);
        Assert.Contains("Valles Marineris", Shown(4));
        Fly(Moon);
        Assert.Contains("Mare Imbrium", Shown(31));
        Assert.DoesNotContain("Valles Marineris", Shown(31));
    }

    [Fact]
    public void Mars_opens_and_leaves_no_trace()
    {
        // The pictures are compared later, so both closed ones have to be taken in this mode.
        _view.ShowMode(Plain);
        Fly(Mars);

        // The finest ground is read in the background, before and after.
        var finest = (HDSurface)Body(4).BodyObject!.GetSurface("HD")!;
        Assert.True(_stage.StepUntil(() => finest is { IsShown: true, IsWhole: true }));
        using var before = Picture("mars-closed");
        _view.ShowMode(Inside);
        // A function and not a surface, since the interior is looked up anew at each call: it is
        // missing again once the globe has closed.
        var interior = Interior(4);
        Assert.True(_stage.StepUntil(() => interior()?.O2.LocalRotation.Y > 0.76f, 3));
        _stage.Step(30);
        using var open = Picture("mars-open");

        // Straight up from the centre both cuts meet. The core ends there at 0.49 of the radius of 320 pixels, seen from 20 degrees north.
        var edge = Enumerable.Range(0, 320).First(up => open.Pixels()[PixelAt(open, 640, 400 + up) + 1] < 0.5f * open.Pixels()[PixelAt(open, 640, 400 + up)]);
        // 0.938 is about the cosine of 20 degrees, by which the view shortens the upright radius
        // to 300 pixels. A core of 0.49 then ends at 147, and 142 to 153 pass.
        Assert.InRange(edge / (320 * 0.938f), 0.47f, 0.51f);
        _view.ShowMode(Plain);
        Assert.True(_stage.StepUntil(() => interior() == null, 10));

        Assert.True(_stage.StepUntil(() => finest is { IsShown: true, IsWhole: true }));
        using var after = Picture("mars-closed-again");
        Assert.InRange(Difference(before, after), 0, 2);
        // Shows that the measure notices an open globe, without which the small difference above
        // would prove nothing.
        Assert.True(Difference(before, open) > 10);
    }

    [Fact]
    public void However_fast_the_modes_are_pressed_the_last_one_stays()
    {
        // The fixed seed gives the same presses in each run, so a failure can be repeated.
        var random = new Random(3);
        foreach (var body in (int[])[Moon, Venus])
        {
            Fly(body);
            for (var round = 0; round < 8; round++)
            {
                // Eight rounds make each of the four modes the last one twice for each body.
                var last = round % 4;
                for (var press = 0; press < 6; press++)
                {
                    _view.ShowMode(random.Next(4));
                    // From 0 to 11 frames, so some presses follow each other within the same
                    // frame.
                    _stage.Step(random.Next(12));
                }
                _view.ShowMode(last);

                // What is read in the background takes its time, and what was pressed before may still come then.
                var isThere = _stage.StepUntil(() => IsShown(body, last), 30);
                // The wait tells whether the right state came, the second look after 240 frames
                // whether it lasted.
                _stage.Step(4 * 60);
                Assert.True(isThere && IsShown(body, last), $"Body {body}, round {round}, mode {last}: {string.Join(", ", Surfaces(body))}");
            }
        }

        HashSet<string> Surfaces(int body) =>
            Body(body == Moon ? 31 : 2).BodyObject!.Surfaces.Where(it => it.Value.SceneObject.Active).Select(it => it.Key).ToHashSet();

        bool IsShown(int body, int mode)
        {
            // Only the Moon gives up its own ground when it opens. Venus shows "Interior" and
            // "NewSolid" together.
            var (surfaces, opens) = (Surfaces(body), mode == Inside && body == Moon);
            return surfaces.Contains("Atlas") == (mode == Names) && surfaces.Contains("Interior") == (mode == Inside)
                && surfaces.Contains("Missions") == (mode == CraftMode) && surfaces.Contains(body == Moon ? "Moon" : "NewSolid") == !opens;
        }
    }

    [Fact]
    public void The_lander_stands_where_it_came_down()
    {
        _view.ShowMode(CraftMode);
        Assert.True(_stage.StepUntil(() => _view.Craft.Any()));
        var craft = _view.Craft.Single(it => it.Name == "Apollo 11");
        var (moon, navigator) = (Body(31).SolarObject, SkyCoreBase.Navigator!);
        // In 5.3 days the Moon turns by about 70 degrees, so a craft that didn't turn with the
        // ground would be found elsewhere on the second date.
        foreach (var jd in (double[])[Jd, Jd + 5.3])
        {
            // The way from the Moon's centre to the craft, turned back by the Moon's own rotation,
            // is a place on its ground.
            var place = moon.LocalRotation(jd).Inverse()
                * (craft.HeliocentricEclipticPosition(craft.CalculationTime(jd)) - moon.HeliocentricEclipticPosition(moon.CalculationTime(jd)));
            MathEx.DecartToLonLatDeg(place, out var longitude, out var latitude);
            Assert.Equal((0.6737, 23.473), (Math.Round(latitude, 4), Math.Round(longitude, 3)));
        }

        _view.ShowCraft(_view.Craft.ToList().IndexOf(craft));
        Arrive();
        _stage.Step(60);
        using var there = Picture("lander");
    }

    private double Jd => ServiceInitializer.Require<ITimeData>().Jd;

    private SolarSceneObject Body(int id) => _solar.GetSolarSceneObject(id)!;

    private Func<InteriorSurface?> Interior(int id) => () => Body(id).BodyObject!.GetSurface("Interior") as InteriorSurface;

    private void Fly(int index)
    {
        _view.ShowBody(index);
        Arrive();
    }

    /// <summary>
    /// Ends at once where no flight is under way, so the flight has to be asked for first.
    /// </summary>
    private void Arrive()
    {
        Assert.True(_stage.StepUntil(() => !_view.IsFlying, 10));
        _stage.Step(30);
    }

    private string[] Shown(int id)
    {
        // They wait for the ground, which is read in the background.
        var atlas = (AtlasSurface)Body(id).BodyObject!.GetSurface("Atlas")!;
        // Fails in a mode that keeps the names hidden. The frames after it let the names follow a
        // new size or body.
        Assert.True(_stage.StepUntil(() => atlas.SceneObject.Active));
        _stage.Step(150);
        return [.. atlas.ShownFeatures.Select(it => it.Name)];
    }

    private Texture Picture(string name)
    {
        // Frames are drawn only for this moment, as pictures cost time. The caller has to dispose
        // of what it gets.
        _stage.SkipsPictures = false;
        _stage.Step(2);
        var picture = _stage.Picture();
        _stage.SkipsPictures = true;
        if (Environment.GetEnvironmentVariable("PICTURES") is { } folder)
            File.WriteAllBytes(Path.Combine(folder, name + ".png"), picture.Encode(PictureFormat.Png));
        return picture;
    }

    private void Save(string name)
    {
        if (Environment.GetEnvironmentVariable("PICTURES") != null)
            Picture(name).Dispose();
    }

    /// <summary>Mean difference of the colours in the middle, of 255.</summary>
    private static double Difference(Texture a, Texture b)
    {
        var (sum, count) = (0.0, 0);
        for (var y = 150; y < 600; y++)
            for (var x = 400; x < 880; x++, count++)
                for (var c = 0; c < 3; c++)
                    sum += Math.Abs(a.Pixels()[PixelAt(a, x, y) + c] - b.Pixels()[PixelAt(b, x, y) + c]);
        // The three channels are added but only pixels are counted: two pictures that differ by 1
        // in each channel give 3.
        return sum / count;
    }

    /// <summary>
    /// Four bytes for each pixel, row after row: (640, 400) in a picture 1280 wide starts at
    /// 2050560.
    /// </summary>
    private static int PixelAt(Texture picture, int x, int y) => ((y * picture.Width) + x) * 4;
}
