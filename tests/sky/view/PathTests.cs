/*
 * Checks the path drawn for the selected object: where it runs, which hours are marked on it, what
 * it leaves uncovered and how it answers a finger. Most tests select a body, aim the view, step
 * the stage until the picture has settled, and then ask the path, the TimePoint marks or the
 * rendered pixels. The constructor begins the shared sky at the same evening for each case and
 * Dispose ends it, so the cases start from one state. Screen points are pixels of a 1280 by 800
 * window with its middle at (640, 400).
 */
using System.Numerics;
using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.Settings;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>Paths of the chosen object on a winter evening over Greenwich.</summary>
public sealed class PathTests : IClassFixture<SharedSky>, IDisposable
{
    private const double Evening = 2460688.347222;
    private const double Midnight = 2460688.5;

    private readonly RunningSky _sky;

    public PathTests(SharedSky shared)
    {
        _sky = shared.Begin(Evening, draw: true);
        _sky.Settings.ConstellationImageVisible.Value = _sky.Settings.ConstellationGraphVisible.Value = false;
    }

    public void Dispose() => _sky.End();

    [Theory]
    [InlineData(TrajectoryVisibility.RelativeToObserver, 60)]
    [InlineData(TrajectoryVisibility.RelativeToObserver, 10)]
    [InlineData(TrajectoryVisibility.Classic, 60)]
    public void The_chosen_planet_shows_its_path(TrajectoryVisibility way, float fov)
    {
        _sky.Settings.TrajectoryVisible.Value = way;
        var mars = _sky.Planet(4);
        // The selection script and the running sky each hold the choice, so both are set together.
        SceneObject.FindAny<SelectionScript>()!.SelectedObject = _sky.Selected = mars;
        _sky.Viewer.LookAt(mars.GetDirection(_sky.Viewer, Evening, _sky.Core.Navigator));
        _sky.Viewer.UniversalFieldOfView = fov;
        _sky.Stage.Step(60);
        _sky.Save($"path-{way}-{fov}");
        var path = _sky.Paths.GetTrajectory(mars.TrajectoryObject, _sky.Viewer);
        // The finger is two pixels beside the middle, where Mars stands, so a hit within three
        // pixels is expected.
        Assert.True(path!.HitTest(new(642, 400), out var jd, out var distance) && distance < 3);
        // The classic path may miss the time by two days, the one relative to the observer by 0.02
        // days, about 29 minutes.
        Assert.Equal(Evening, jd, way == TrajectoryVisibility.Classic ? 2 : 0.02);
    }

    [Theory]
    [InlineData(60, "23:00", "22:50")]
    [InlineData(20, "23:00", "22:55")]
    [InlineData(10, "22:55", "22:56")]
    public void Hours_are_marked_along_the_path(float fov, string marked, string unmarked)
    {
        SceneObject.FindAny<SelectionScript>()!.SelectedObject = _sky.Selected = _sky.Planet(4);
        // Mars stands here at 23:00, not at the starting time of 20:20, so that hour's mark has to
        // lie in the middle of the view.
        _sky.Look(138.24, 58.17);
        _sky.Viewer.UniversalFieldOfView = fov;
        _sky.Stage.Step(60);
        _sky.Save($"marks-{fov}");
        var marks = new List<TimePoint>();
        SceneObject.FindAll(marks);
        var mark = Assert.Single(marks, it => it.SceneObject.Name == marked);
        // The marks grow denser as the field narrows: at 20 degrees 22:55 is still missing, at 10
        // it is there and 22:56 is not.
        Assert.DoesNotContain(marks, it => it.SceneObject.Name == unmarked);
        // ScreenPos counts from the middle, and the squared distance of 1.5 allows about 1.2
        // units. The mark of 22:55 lies elsewhere on the path and is not measured.
        if (marked == "23:00")
            Assert.InRange(mark.ScreenPos.X * mark.ScreenPos.X + mark.ScreenPos.Y * mark.ScreenPos.Y, 0, 1.5);
    }

    /// <summary>A window may grow, and move to a finer screen.</summary>
    [Fact]
    public void Ticks_have_the_scale_of_the_window()
    {
        // From one entry to the next either the size or the scale changes, not both, so a value
        // that follows only one of them is caught. The last entry ends at 1280 by 800, the size
        // the other tests' screen points rely on.
        foreach (var (width, height, scale) in ((int, int, float)[])[(1280, 800, 2), (2560, 1600, 2), (2560, 1600, 1), (1280, 800, 1)])
        {
            _sky.Stage.Resize(width, height, scale);
            _sky.Stage.Step(30);
            Assert.Equal(Utils.PixelScale(1), Shader.Globals.Vector("_DeviceScreenParams").W);
        }
    }

    /// <summary>With the path and without it the disc of the Moon and the Crab Nebula are the same picture; beside them the line begins at once.</summary>
    [Theory]
    [InlineData(0, 2)]
    [InlineData(1, 1.2f)]
    public void A_path_passes_behind_its_object(int messier, float field)
    {
        // Zero stands for the Moon, body 31; other numbers are looked up in the Messier catalogue,
        // and Single throws unless exactly one object matches.
        SkyObject chosen = messier == 0 ? _sky.Planet(31)
            : _sky.Objects.SkyObjects<DeepSpaceObject>(SkyObjectType.DeepSpace).Single(one => one.Catalogs.M == messier);
        _sky.Settings.TemporarilyDisableEffects.Value = true;
        SceneObject.FindAny<SelectionScript>()!.SelectedObject = _sky.Selected = chosen;
        _sky.Viewer.LookAt(chosen.GetDirection(_sky.Viewer, Evening, _sky.Core.Navigator));
        _sky.Viewer.UniversalFieldOfView = field;
        _sky.Stage.Step(200);
        using var with = _sky.Stage.Picture();
        _sky.Save($"behind-{messier}");
        // Only the path is switched off between the two pictures, so a pixel that differs is taken
        // as part of its line.
        _sky.Settings.TrajectoryVisible.Value = TrajectoryVisibility.Off;
        _sky.Stage.Step(60);
        using var without = _sky.Stage.Picture();

        var radius = (chosen is SolarObject body ? _sky.Viewer.GlobeSize(body, Evening) : _sky.Viewer.PixelSize(chosen, Evening)) / 2;
        // The upper bound also keeps the rings inside the scanned square: 1.1 times 300 is 330,
        // and the loops reach 350.
        Assert.InRange(radius, 40, 300);
        Assert.Equal(0, Changed(0, 0.97f));
        // Just outside the disc some pixels must change, which shows that the line is there, but
        // no more than a thin line fills. The strip from 0.97 to 1.03 is left out, as the edge
        // itself belongs to neither side.
        Assert.InRange(Changed(1.03f, 1.1f), 10, 300);

        // Counts the pixels whose distance from the middle, in radii, lies from the first bound up
        // to but not including the second, and whose light differs by more than 0.2 between the
        // pictures.
        int Changed(float from, float to)
        {
            var count = 0;
            for (var y = -350; y <= 350; y++)
                for (var x = -350; x <= 350; x++)
                    if (MathF.Sqrt((x * x) + (y * y)) / radius is var away && away >= from && away < to
                        && Math.Abs(Light(with, x, y) - Light(without, x, y)) > 0.2f)
                        count++;
            return count;
        }
    }

    /// <summary>
    /// Takes x and y in pixels from the middle. The added half meets the centre of a pixel: x = 0
    /// in a width of 1280 gives 640.5 / 1280. The result is the sum of three channels, not their
    /// mean.
    /// </summary>
    private static float Light(Texture picture, int x, int y) =>
        picture.Sample(new((x + 0.5f) / picture.Width + 0.5f, (y + 0.5f) / picture.Height + 0.5f)) is var color ? color.R + color.G + color.B : 0;

    [Fact]
    public void Another_time_zone_renames_the_hours()
    {
        SceneObject.FindAny<SelectionScript>()!.SelectedObject = _sky.Selected = _sky.Planet(4);
        _sky.Look(138.24, 58.17);
        _sky.Viewer.UniversalFieldOfView = 60;
        _sky.Stage.Step(60);
        var before = Hours();
        var place = _sky.Core.LocationProvider;
        // Latitude and longitude stay, so only the clock of the labels changes.
        place.CurrentLocation = new(place.CurrentLocation.Latitude, place.CurrentLocation.Longitude, 0, "Europe/Vienna", Location.Type.User);
        _sky.Stage.Step(60);
        Assert.NotEmpty(before);
        // Vienna is one hour ahead of Greenwich in winter. 23 becomes 0 and moves to the front,
        // hence the sorting on both sides.
        Assert.Equal(before.Select(hour => (hour + 1) % 24).Order(), Hours());

        // India is five and a half hours ahead, so marks left at the full hours of Greenwich would
        // read :30. They have to move along the path, not just be renamed.
        place.CurrentLocation = new(place.CurrentLocation.Latitude, place.CurrentLocation.Longitude, 0, "Asia/Kolkata", Location.Type.User);
        _sky.Stage.Step(60);
        var full = new List<TimePoint>();
        SceneObject.FindAll(full);
        Assert.All(full.Where(mark => mark.Visibility), mark => Assert.EndsWith(":00", mark.SceneObject.Name));

        static List<int> Hours()
        {
            var marks = new List<TimePoint>();
            SceneObject.FindAll(marks);
            return [.. marks.Where(mark => mark.Visibility).Select(mark => mark.Time.Hour).Order()];
        }
    }

    /// <summary>
    /// Shortly before one o'clock its mark passes by Mars. At Christmas 2026 marks on the path of Triton pass by Saturn and Cetus,
    /// and one of Saturn by Neptune.
    /// </summary>
    [Theory]
    [InlineData(4, SkyObjectType.Planet, 4, Midnight + (36 / 1440.0))]
    [InlineData(81, SkyObjectType.Planet, 6, 2461399.43)]
    [InlineData(81, SkyObjectType.Constellation, 2, 2461399.45)]
    [InlineData(6, SkyObjectType.Planet, 8, 2461399.39)]
    public void No_hour_stands_in_a_name(int chosen, SkyObjectType type, int named, double begin)
    {
        var (body, marks, names, passed) = (_sky.Planet(chosen), new List<TimePoint>(), new List<SkyObjectCaption>(), 0);
        var rooms = new List<(Vector2 Middle, Vector2 Half)>();
        SceneObject.FindAny<SelectionScript>()!.SelectedObject = _sky.Selected = body;
        _sky.Viewer.UniversalFieldOfView = 60;
        // Six moments over twenty minutes; for Mars they run from 00:36 to 00:56.
        for (var minute = 0; minute < 24; minute += 4)
        {
            _sky.Core.TimeProvider.Jd = begin + (minute / 1440.0);
            // Two frames pass before _sky.Time.Jd is read, so that the view is aimed for the new
            // time. The hundred after it let the marks fade.
            _sky.Stage.Step(2);
            _sky.Viewer.LookAt(body.GetDirection(_sky.Viewer, _sky.Time.Jd, _sky.Core.Navigator));
            _sky.Stage.Step(100);
            _sky.Save($"name-{type}-{named}-{minute}");
            SceneObject.FindAll(names);
            SceneObject.FindAny<CaptionsScript>()!.FindRoomsToLeaveFree(rooms);
            // The lists are reused in each round. Single would throw if captions of an earlier
            // round were still in them, so this relies on FindAll starting afresh.
            var name = names.Single(name => name.CaptionedObject.Type == type && name.CaptionedObject.Id == named);
            var (middle, half) = rooms.Single(room => room.Middle == name.Room.Middle);
            SceneObject.FindAll(marks);
            foreach (var mark in marks.Where(mark => mark.Visibility && mark.Covers(middle, half)))
            {
                passed++;
                // A covered mark keeps its Visibility and is hidden by its alpha alone, which is
                // why the filter above still finds it.
                Assert.Equal(0, mark.VisibilityAlpha);
            }
        }
        // Without a single meeting of mark and name the loop would have checked nothing, so that
        // counts as a failure.
        Assert.NotEqual(0, passed);
    }

    /// <summary>At the end of January 2027 Mars has passed Regulus, which lies beside its hours.</summary>
    [Fact]
    public void No_hour_covers_a_bright_star()
    {
        var (marks, passed) = (new List<TimePoint>(), 0);
        // Smaller magnitudes are brighter, so this keeps only the brightest stars.
        var (mars, stars) = (_sky.Planet(4), _sky.Objects.SkyObjects<Star>(SkyObjectType.Star).Where(static one => one.Magnitude < 1.5f).ToList());
        SceneObject.FindAny<SelectionScript>()!.SelectedObject = _sky.Selected = mars;
        _sky.Viewer.UniversalFieldOfView = 60;
        for (var minute = 0; minute < 60; minute += 6)
        {
            _sky.Core.TimeProvider.Jd = 2461437.33 + (minute / 1440.0);
            _sky.Stage.Step(2);
            _sky.Viewer.LookAt(mars.GetDirection(_sky.Viewer, _sky.Time.Jd, _sky.Core.Navigator));
            _sky.Stage.Step(90);
            SceneObject.FindAll(marks);
            // The default size is zero, so a star counts as a point and is covered only when its
            // centre lies under the mark.
            foreach (var mark in marks.Where(mark => mark.Visibility && stars.Exists(star => mark.Covers((Vector2)_sky.OnScreen(star), default))))
            {
                passed++;
                Assert.Equal(0, mark.VisibilityAlpha);
            }
        }
        Assert.NotEqual(0, passed);
    }

    /// <summary>
    /// Nothing up to half a second, full light at 0.55 and 0.28 left after one second. The next
    /// test looks at frames 28, 32 and 59 because at 60 frames a second they end at 0.48, 0.55 and
    /// 1 second.
    /// </summary>
    [Theory]
    [InlineData(0.5, 0)]
    [InlineData(0.55, 1)]
    [InlineData(1, 0.28)]
    public void A_held_path_flashes_once(double seconds, double light) => Assert.Equal(light, NxProLineMesh.Highlight(seconds), 0.005);

    [Fact]
    public void Held_a_path_flashes_once_and_brings_the_hour_and_dragged_it_carries_the_clock_along()
    {
        const double Hour = 1 / 24.0;
        SceneObject.FindAny<SelectionScript>()!.SelectedObject = _sky.Selected = _sky.Planet(4);
        _sky.Look(138.24, 58.17);
        _sky.Viewer.UniversalFieldOfView = 60;
        _sky.Settings.TimeMarks.Value = false;
        _sky.Stage.Step(60);
        var path = (Trajectory)_sky.Paths.GetTrajectory(_sky.Planet(4).TrajectoryObject, _sky.Viewer)!;
        var (before, color) = (path.LineMesh!.LineColor, new List<Color>());

        // The finger goes down one hour ahead of the clock, so holding it there has to bring the
        // clock forward by that hour.
        var start = At(Evening + Hour);
        _sky.Viewer.TouchBegin(start);
        for (var frame = 0; frame < 60; frame++)
        {
            _sky.Stage.Step();
            color.Add(path.LineMesh.LineColor);
        }
        Assert.Equal(before, color[28]);
        Assert.Equal(Styles.Instance.ColorByKey("lineHighlightedColor").R, color[32].R, 0.02);
        Assert.Equal(before.R, color[59].R, 0.3 * Math.Abs(color[32].R - before.R));
        // One minute of tolerance.
        Assert.Equal(Evening + Hour, _sky.Time.Jd, Hour / 60);

        // Two hours in two thirds of a second.
        for (var step = 1; step <= 40; step++)
        {
            // Both ends are worked out anew in each step, since the path's place on the screen
            // depends on the clock that the drag is moving. A step is three minutes, and forty
            // make two hours.
            var (from, to) = (At(Evening + Hour + ((step - 1) * Hour / 20)), At(Evening + Hour + (step * Hour / 20)));
            _sky.Viewer.TouchMove(to, to - from);
            _sky.Stage.Step();
        }
        _sky.Stage.Step(60);
        // One hour from holding and two from dragging, within three minutes.
        Assert.Equal(Evening + (3 * Hour), _sky.Time.Jd, Hour / 20);
        _sky.Viewer.TouchEnd();

        // Gives the pixel where the path shows the body's place at jd, with the path turned and
        // placed as it is at the present clock time. The projection counts from the middle of the
        // window, so half its size is added.
        Vector2 At(double jd)
        {
            var (source, now) = (path.TrajectoryObject!, _sky.Time.Jd);
            var place = (source.TrajectoryRotation(now) * source.TrajectoryPosition(jd, true)) + source.TrajectoryFocus(now, _sky.Viewer, true);
            var seen = _sky.Viewer.WorldToScreenCenteredPoint(place - _sky.Viewer.Position);
            return new((float)seen.X + 640, (float)seen.Y + 400);
        }
    }

    [Fact]
    public void Full_hours_are_written_as_full_hours()
    {
        var zone = _sky.Core.TimeProvider.TimeZone;
        // Most 24ths of a day have no exact binary form. A time a hair under the hour must still
        // be written as 23:00, not 22:59, so all 24 hours are tried.
        for (var hour = 0; hour < 24; hour++)
            Assert.Equal($"{hour}:00", TimeSteps.FormatDateAndTime(new(TimeSteps.JDBySecond((9143L * TimeSteps.Day) + (hour * 3600)), zone), 3600));
    }

    [Fact]
    public void A_finger_on_the_path_finds_the_hour()
    {
        // Counted from noon, eleven hours lead to 23:00 UT, the time at which Mars stands in the
        // direction looked at below.
        const double Eleven = 2460688 + (11.0 / 24);
        SceneObject.FindAny<SelectionScript>()!.SelectedObject = _sky.Selected = _sky.Planet(4);
        _sky.Look(138.24, 58.17);
        _sky.Viewer.UniversalFieldOfView = 20;
        _sky.Stage.Step(60);
        Assert.True(_sky.Paths.HitTest(new(640, 400), 10, out var jd, out _));
        // The tolerance is about five seconds, far finer than the marks, so the time has to come
        // from the path itself.
        Assert.Equal(Eleven, jd, 0.02 / 360);

        // Without a choice there is no path.
        SceneObject.FindAny<SelectionScript>()!.SelectedObject = null;
        // The path may take some frames to go after the selection is cleared.
        _sky.Stage.Step(60);
        Assert.Empty(_sky.Paths.GetTrajectoryObjects(_sky.Viewer));
    }
}
