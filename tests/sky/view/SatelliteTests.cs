/*
 * Checks how the space station and other satellites move, are drawn and are followed, in a sky
 * over Greenwich that the tests share. The constructor runs before each test and sets the clock to
 * 16:52:22, when the station stands highest. A test then changes the time, the field of view or
 * the choice and steps the stage, because the scene objects and the picture follow with the
 * frames. At turns times of that day into Julian dates, and Passes lists the station's passes of
 * the same day.
 */
using Ostrel.Astronomy;
using Ostrel.Astronomy.Satellites;
using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.Settings;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>The space station over Greenwich on 24 November 2026.</summary>
public sealed class SatelliteTests : IClassFixture<SharedSky>, IDisposable
{
    /// <summary>
    /// Julian days change at noon, so a midnight ends in .5.
    /// </summary>
    private const double Midnight = 2461368.5;
    /// <summary>
    /// In days, the unit of the Julian dates that it is added to and compared with.
    /// </summary>
    private const double TwoSeconds = 2.0 / 86400;
    private const int SpaceStation = 25544;

    private readonly RunningSky _sky;

    private Satellite SpaceStationItself => _sky.Objects.SkyObject<Satellite>(SkyObjectType.Satellite, SpaceStation)!;

    /// <summary>
    /// xUnit makes a new instance for each test, so the clock and these settings are laid down
    /// again each time; a test that needs another mode sets it itself.
    /// </summary>
    public SatelliteTests(SharedSky shared)
    {
        _sky = shared.Begin(At(16, 52, 22), draw: true, now: new(2026, 11, 24, 12, 0, 0, DateTimeKind.Utc));
        // Figures and lines of constellations would add light to the pictures that the tests
        // sample.
        _sky.Settings.ConstellationImageVisible.Value = _sky.Settings.ConstellationGraphVisible.Value = false;
        _sky.Settings.ArtificialSatellites.Value = SatelliteModeType.Orrery;
    }

    /// <summary>
    /// The sky comes from the fixture, so the test is ended here and the sky isn't disposed of.
    /// </summary>
    public void Dispose() => _sky.End();

    [Theory]
    [InlineData(13, 39, 19, 17.4)]
    [InlineData(15, 15, 37, 59.8)]
    [InlineData(16, 52, 22, 85.1)]
    [InlineData(18, 29, 6, 55.0)]
    public void The_station_culminates_where_its_elements_say(int hour, int minute, int second, double altitude)
    {
        var jd = At(hour, minute, second);
        var up = _sky.Core.Navigator.Up(jd);
        // The observer's place has to be subtracted: the station flies so low that its direction
        // from the centre of the Earth is quite another. An angle of 4.9 degrees from the zenith
        // then gives an altitude of 85.1.
        var sight = SpaceStationItself.GetPosition(jd, _sky.Core.Navigator) - _sky.Core.Navigator.Position(jd);
        Assert.Equal(altitude, 90 - (Vector3D.Angle(up, sight) * 180 / Math.PI), 0.06);
    }

    [Fact]
    public void The_station_is_a_point_that_fades_where_its_elements_end()
    {
        _sky.Viewer.LookAt(SpaceStationItself.GetDirection(_sky.Viewer, _sky.Time.Jd, _sky.Core.Navigator));
        _sky.Viewer.UniversalFieldOfView = 40;
        _sky.Stage.Step(90);
        _sky.Save("station");
        var drawn = SceneObject.FindAny<SatellitesScript>()!.GetSceneObject(SpaceStation)!;
        Assert.True(drawn.SceneObject.Active && drawn.Point.SceneObject.Active);
        Assert.True(_sky.Stage.Picture().Sample(new(0.5f, 0.5f)).G > 0.5f);

        // 9.1 days after Midnight, past the end of the station's elements; 30 frames must be
        // enough for it to vanish.
        _sky.Core.TimeProvider.Jd = 2461377.6;
        _sky.Stage.Step(30);
        Assert.False(drawn.SceneObject.Active);
    }

    /// <summary>23 November 2026, 09:27:24 UTC, in Angola.</summary>
    [Fact]
    public void Before_the_Sun_the_station_is_black()
    {
        _sky.Core.LocationProvider.CurrentLocation = new Location(-12.52067, 16.33364, 0, "Africa/Luanda", Location.Type.User);
        // Midnight - 1 is the day before, and 9:27:24 makes 34044 seconds, 0.39403 of a day.
        _sky.Core.TimeProvider.Jd = Midnight - 1 + (((((9 * 60) + 27) * 60) + 24) / 86400.0);
        _sky.Selected = SpaceStationItself;
        for (var i = 0; i < 80; i++)
        {
            // Field and direction are set anew before each frame, so that the station is in the
            // middle whatever the last frame did to the view.
            _sky.Viewer.UniversalFieldOfView = 0.8f;
            _sky.Viewer.LookAt(SpaceStationItself.GetDirection(_sky.Viewer, _sky.Time.Jd, _sky.Core.Navigator));
            _sky.Stage.Step();
        }
        _sky.Save("station-before-sun");
        using var picture = _sky.Stage.Picture();
        // 100 by 60 points around the middle, about one for each pixel at 1280 by 800. The Sun
        // gives the bright ones and the station the dark ones; more than 500 of the 6000 must be
        // dark, so a few stray pixels don't pass for a body.
        var lights = Enumerable.Range(0, 100 * 60).Select(i => picture.Sample(new(0.46f + (i % 100 * 0.0008f), 0.46f + (i / 100 * 0.00133f))).R).ToList();
        Assert.True(lights.Max() > 0.7f && lights.Count(static light => light < 0.1f) > 500, $"{lights.Max()} {lights.Count(static light => light < 0.1f)}");
    }

    /// <summary>
    /// The change lies between 14.2 and 13.4 degrees, and on either side of it exactly one of model
    /// and point is active.
    /// </summary>
    [Theory]
    [InlineData(14.2f, false)]
    [InlineData(13.4f, true)]
    [InlineData(1, true)]
    public void From_near_the_station_has_a_body(float fov, bool isModel)
    {
        _sky.Selected = SpaceStationItself;
        _sky.Viewer.LookAt(SpaceStationItself.GetDirection(_sky.Viewer, _sky.Time.Jd, _sky.Core.Navigator));
        _sky.Viewer.UniversalFieldOfView = fov;
        _sky.Stage.Step(20);
        _sky.Save($"station-{fov}");
        var drawn = SceneObject.FindAny<SatellitesScript>()!.GetSceneObject(SpaceStation)!;
        Assert.Equal((isModel, !isModel), (drawn.Model!.SceneObject.Active, drawn.Point.SceneObject.Active));
    }

    /// <summary>In the shadow of the Earth full sunlight from 10 degrees on, and a fifth of it at one degree; outside of it always all.</summary>
    [Theory]
    [InlineData(true, 5.5f, 0.6f)]
    [InlineData(true, 1, 0.2f)]
    [InlineData(false, 1, 1)]
    public void The_station_darkens_in_the_shadow_as_one_comes_near(bool isInShadow, float fov, float light)
    {
        var jd = _sky.Time.Jd;
        // Goes on in steps of two seconds to the first moment of the wanted kind. The clock is
        // then set 30 * 2 = 60 seconds later, to leave the edge of the shadow behind.
        while (SpaceStationItself.CheckInEarthShadow(jd) != isInShadow)
            jd += TwoSeconds;
        _sky.Core.TimeProvider.Jd = jd + (30 * TwoSeconds);
        _sky.Selected = SpaceStationItself;
        // The ratio cancels what both lights share. Between 1 and 10 degrees the light fits a
        // straight line: 0.2 + 0.8 * (5.5 - 1) / 9 = 0.6.
        Assert.Equal(light, Light(fov) / Light(10), 0.02f);

        float Light(float field)
        {
            _sky.Viewer.LookAt(SpaceStationItself.GetDirection(_sky.Viewer, _sky.Time.Jd, _sky.Core.Navigator));
            _sky.Viewer.UniversalFieldOfView = field;
            _sky.Stage.Step(2);
            // The frames may have changed the field, and the colour depends on it, so it is set
            // again before UpdateColor.
            _sky.Viewer.UniversalFieldOfView = field;
            var model = SceneObject.FindAny<SatellitesScript>()!.GetSceneObject(SpaceStation)!.Model!;
            model.Load();
            model.UpdateColor(new(1, 1, 1));
            var parts = new List<MeshRenderer>();
            model.SceneObject.All(parts);
            // The brightest part counts; one without a material counts as black.
            return parts.Max(static part => part.Material?.Color("_Color").R ?? 0);
        }
    }

    /// <summary>It isn't shown, and the view stays over the same place of the horizon instead of drifting after it.</summary>
    [Fact]
    public void The_view_goes_along_with_no_station_whose_elements_have_ended()
    {
        _sky.Core.TimeProvider.Jd = 2461377.6;
        _sky.Stage.Step(2);
        _sky.Selected = SpaceStationItself;
        _sky.Viewer.LookAt(SpaceStationItself.GetDirection(_sky.Viewer, _sky.Time.Jd, _sky.Core.Navigator));
        _sky.Stage.Step(2);
        var before = OverHorizon();
        // 20 seconds. The sky turns by 0.08 degrees meanwhile, which moves a direction by up to
        // 0.0015, so a view that stuck to the stars would break the limit of 1e-6.
        _sky.Core.TimeProvider.Jd += 10 * TwoSeconds;
        _sky.Stage.Step(2);
        Assert.InRange((OverHorizon() - before).Length, 0, 1e-6);

        // Undoing the rotation of the horizon gives the view's direction as seen from the ground,
        // where standing still means no change.
        Vector3D OverHorizon() => _sky.Core.Navigator.LookRotation(_sky.Time.Jd).Inverse() * _sky.Viewer.Forward;
    }

    /// <summary>Nobody has chosen anything: the wheel reaches the station all the same, and the view stays with it.</summary>
    [Fact]
    public void Who_zooms_in_on_the_station_goes_along_with_it()
    {
        _sky.Viewer.LookAt(SpaceStationItself.GetDirection(_sky.Viewer, _sky.Time.Jd, _sky.Core.Navigator));
        _sky.Viewer.UniversalFieldOfView = 20;
        _sky.Stage.Step(60);
        // Each notch gets 60 frames to settle; together the five must bring the field from 20
        // degrees to 2 or less.
        for (var notch = 0; notch < 5; notch++)
        {
            _sky.Viewer.TouchWheel(1);
            _sky.Stage.Step(60);
        }
        Assert.InRange(_sky.Viewer.UniversalFieldOfView, 0, 2);
        Assert.Same(SpaceStationItself, _sky.Viewer.TrackedObject);
        var pixel = _sky.OnScreen(SpaceStationItself);
        // 60 frames of 1/30 second each, two seconds of the sky's clock. So near the zenith the
        // station moves about one degree a second, so without tracking it would leave this narrow
        // view.
        for (var frame = 0; frame < 60; frame++)
        {
            _sky.Core.TimeProvider.Jd += TwoSeconds / 60;
            _sky.Stage.Step();
        }
        Assert.InRange(Vector3D.Distance(_sky.OnScreen(SpaceStationItself), pixel), 0, 1);
    }

    [Fact]
    public void The_station_grows_dark_in_the_shadow_of_the_Earth()
    {
        _sky.Selected = SpaceStationItself;
        var lit = LightOfTheStation("station-lit");
        // Keeps the comparison below from passing on two black pictures.
        Assert.True(lit > 0.5f);
        _sky.Core.TimeProvider.Jd = At(18, 29, 6);
        Assert.True(SpaceStationItself.CheckInEarthShadow(At(18, 29, 6)));
        Assert.InRange(LightOfTheStation("station-dark"), 0, 0.6f * lit);

        float LightOfTheStation(string name)
        {
            // Comes nearer in two strides and turns to the station again before each.
            foreach (var field in (float[])[10, 1])
            {
                _sky.Viewer.LookAt(SpaceStationItself.GetDirection(_sky.Viewer, _sky.Time.Jd, _sky.Core.Navigator));
                _sky.Viewer.UniversalFieldOfView = field;
                _sky.Stage.Step(20);
            }
            _sky.Save(name);
            using var picture = _sky.Stage.Picture();
            var brightest = 0f;
            // 20 by 20 points, from 0.4 to 0.59 of the picture both ways.
            for (var i = 0; i < 400; i++)
                brightest = Math.Max(brightest, picture.Sample(new(0.4f + (0.01f * (i % 20)), 0.4f + (0.01f * (i / 20)))).G);
            return brightest;
        }
    }

    /// <summary>Magnitude -3 in sunlight, also for those who want small points.</summary>
    [Fact]
    public void The_station_outshines_all_stars_until_it_dives_into_the_shadow()
    {
        _sky.Settings.ArtificialSatellites.Value = SatelliteModeType.Normal;
        // Letters would count as bright pixels, and twinkling would change the count from frame to
        // frame.
        _sky.Settings.ObjectCaptions.Value = _sky.Settings.StarTwinkling.Value = false;
        // Still in sunlight: the shadow begins between 18:28:40 and 18:28:50. The dark count is
        // taken at 18:29:30, after that.
        _sky.Core.TimeProvider.Jd = At(18, 28, 0);
        var vega = BrightPixels(_sky.Objects.SkyObject(SkyObjectType.Star, 91262)!, "vega");
        Assert.True(BrightPixels(SpaceStationItself, "station-60") is var lit && lit > 1.2f * vega, $"{lit} pixels, Vega has {vega}");
        _sky.Core.TimeProvider.Jd = At(18, 29, 30);
        Assert.InRange(BrightPixels(SpaceStationItself, "station-60-dark"), 0, 4);

        // Counts pixels with green above 100 of 255 in a square of 40 by 40, the middle of a
        // picture of 1280 by 800. A pixel has four bytes and green is the second, so x = 620, y =
        // 380 is read at 4 * (380 * 1280 + 620) + 1 = 1948081.
        int BrightPixels(SkyObject body, string name)
        {
            _sky.Viewer.UniversalFieldOfView = 60;
            _sky.Stage.Step(70);
            _sky.Viewer.LookAt(body.GetDirection(_sky.Viewer, _sky.Time.Jd, _sky.Core.Navigator));
            _sky.Stage.Step(70);
            _sky.Save(name);
            using var picture = _sky.Stage.Picture();
            var count = 0;
            for (var y = 380; y < 420; y++)
                for (var x = 620; x < 660; x++)
                    count += picture.Pixels()[(4 * ((y * picture.Width) + x)) + 1] > 100 ? 1 : 0;
            return count;
        }
    }

    [Fact]
    public void All_members_of_a_chosen_group_grow()
    {
        _sky.Settings.ArtificialSatellites.Value = SatelliteModeType.Normal;
        _sky.Viewer.LookAt(SpaceStationItself.GetDirection(_sky.Viewer, _sky.Time.Jd, _sky.Core.Navigator));
        _sky.Viewer.UniversalFieldOfView = 60;
        _sky.Stage.Step(60);
        var before = Size();
        // Single also demands that exactly one group holds the station.
        _sky.Selected = _sky.Objects.SkyObjects<SatelliteGroup>(SkyObjectType.SatelliteGroup).Single(group => group.SatelliteIds.Contains(SpaceStation));
        _sky.Stage.Step(2);
        Assert.All(((SatelliteGroup)_sky.Selected).SatelliteIds, id =>
            Assert.True(((NxProSatellitePointSurface)SceneObject.FindAny<SatellitesScript>()!.GetSceneObject(id)!.Point).IsSelected));
        Assert.True(before == 0 && Size() > 0, "they are stars among stars, and points when they are chosen");

        float Size() => SceneObject.FindAny<SatellitesScript>()!.GetSceneObject(SpaceStation)!.Point.SceneObject.Get<MeshRenderer>()!.Material!.Float("_Disc");
    }

    [Theory]
    [InlineData("../../x", "Default")]
    [InlineData("ISS", "ISS")]
    [InlineData("", "Default")]
    public void Only_plain_names_become_part_of_a_path(string id, string tag)
    {
        // An id that would climb out of its folder, or an empty one, gives the default. The tag
        // follows an id that is set after the scene object was made.
        SpaceStationItself.ModelId = id;
        Assert.Equal(tag, SceneObject.FindAny<SatellitesScript>()!.GetSceneObject(SpaceStation)!.Model!.ModelTag);
    }

    [Fact]
    public void What_the_server_counts_among_the_brightest_appears_and_the_known_stay()
    {
        var (loader, shown) = ((NxProSatelliteLoader)_sky.Objects.SatellitesLoader!, SceneObject.FindAny<SatellitesScript>()!);
        var (station, before) = (SpaceStationItself, shown.GetSceneObject(SpaceStation));
        var page = new Ostrel.Sky.Satellites.Category(NxProSatelliteLoader.BrightestCategoryIdentifier, totalCount: 2);
        // The page holds the station as a new object with the same elements, and the unknown
        // 90001. Merging must keep the old satellite and its scene object for the first and add
        // the second.
        foreach (var id in (int[])[SpaceStation, 90001])
            page.AddOrReplace((Satellite)SatelliteFactory.Create(new()
            {
                Id = id,
                Name = "S",
                Tle = new(station.Tle1, station.Tle2, station.MinJd, station.MaxJd)
            }, _sky.Planet(3))!);
        loader.MergeCategory(page, loader.BrightestCategory, clean: true);
        Assert.Same(before, shown.GetSceneObject(SpaceStation));
        Assert.Same(station, shown.GetSatellite(SpaceStation));
        Assert.Null(shown.GetSceneObject(90001)!.Model);
    }

    [Fact]
    public void A_model_that_is_missing_leaves_a_point_and_one_line_in_the_log()
    {
        var lines = new List<string>();
        Log.Written += Listen;
        // No model is found under this prefix, though at 5 degrees one would be due.
        PathManager.SatelliteModelPathPrefix = () => "Nothing";
        _sky.Selected = SpaceStationItself;
        _sky.Viewer.LookAt(SpaceStationItself.GetDirection(_sky.Viewer, _sky.Time.Jd, _sky.Core.Navigator));
        _sky.Viewer.UniversalFieldOfView = 5;
        _sky.Stage.Step(60);
        // Taken off before the checks, so that a failed one doesn't leave the listener on the
        // static event.
        Log.Written -= Listen;
        Assert.True(SceneObject.FindAny<SatellitesScript>()!.GetSceneObject(SpaceStation)!.Point.SceneObject.Active);
        // One line for 60 frames: the failure isn't reported again with each.
        Assert.Single(lines);

        void Listen(LogLevel level, string line, string stack)
        {
            if (line.StartsWith("Satellite 25544", StringComparison.Ordinal))
                lines.Add(line);
        }
    }

    /// <summary>The program's own draw none.</summary>
    [Fact]
    public void A_satellite_with_a_tail_draws_it_while_the_clock_runs()
    {
        var root = new SceneObject("Plain", SceneObject.FindAny<SatellitesScript>()!.SceneObject);
        var point = new SceneObject("Point", root).Add<MeshRenderer>();
        (point.Mesh, point.SharedMaterial) = (Resources.Load<Mesh>("Meshes/SkyPoint"), Resources.Load<Material>("Materials/SkyPoint"));
        var tail = new SceneObject("Tail", root).Add<PlainLineMesh>(it => it.Material = Resources.Load<Material>("Materials/Path"));
        var plain = root.Add<SatelliteSceneObject>(it => (it.Point, it.Tail) = (point.SceneObject.Add<SatellitePointSurface>(), tail));
        plain.Create(SpaceStationItself, _sky.Time, _sky.Viewer, null);
        plain.UpdateColors(new(1, 1, 1), new(0, 1, 0), new(1, 1, 1));
        _sky.Viewer.LookAt(SpaceStationItself.GetDirection(_sky.Viewer, _sky.Time.Jd, _sky.Core.Navigator));
        _sky.Viewer.UniversalFieldOfView = 60;

        for (var i = 0; i < 60; i++)
        {
            _sky.Core.TimeProvider.Jd += 0.6 / 86400;
            _sky.Stage.Step();
            plain.UpdateVisibility();
        }
        // Steps once more without UpdateVisibility, which would hide the tail now that the clock
        // stands.
        _sky.Stage.Step();
        _sky.Save("tail");
        Assert.True(tail.SceneObject.Active);
        var length = tail.SceneObject.Get<MeshRenderer>()!.Mesh!.Positions[0].Length();
        // Seven frames of 0.6 seconds at 7.66 km/s make 32.2 km; divided by the Earth's radius of
        // 6371 km that is 0.00505.
        Assert.Equal(7 * 0.6 * 7.66 / 6371, length, 0.0002);

        // The clock hasn't moved since the last call, so the tail goes.
        plain.UpdateVisibility();
        Assert.False(tail.SceneObject.Active);
    }

    [Fact]
    public void The_station_dives_into_the_Earths_shadow_and_is_lost_where_the_clock_runs_too_fast()
    {
        Assert.Equal((false, true), (SpaceStationItself.CheckInEarthShadow(At(18, 28, 40)), SpaceStationItself.CheckInEarthShadow(At(18, 28, 50))));
        // Times 86400 turns days into seconds. Being chosen raises the limit 25 times, from 111 to
        // 2775.
        Assert.Equal(111, SpaceStationItself.TopSpeed(_sky.Time, null) * 86400, 0.9);
        Assert.Equal(25 * 111, SpaceStationItself.TopSpeed(_sky.Time, SpaceStationItself) * 86400, 25.0);
    }

    [Fact]
    public void The_list_of_passes_tells_the_second()
    {
        (double Rise, double Max, double Set, double Altitude)[] expected =
        [
            (At(12, 2, 28), At(12, 3, 43), At(12, 4, 58), 0.5), (At(13, 34, 30), At(13, 39, 19), At(13, 44, 10), 17.4),
            (At(15, 10, 15), At(15, 15, 37), At(15, 21, 2), 59.8),
            (At(16, 46, 57), At(16, 52, 22), At(16, 57, 49), 85.1),
            (At(18, 23, 43), At(18, 29, 6), At(18, 34, 30), 55.0), (At(20, 0, 37), At(20, 5, 22), At(20, 10, 6), 15.5),
        ];
        var found = Passes(0, 0);
        Assert.Equal(expected.Length, found.Count);
        foreach (var (pass, (rise, max, set, _)) in found.Zip(expected))
        {
            Assert.Equal(rise, pass.Rise, TwoSeconds);
            Assert.Equal(max, pass.Max, TwoSeconds);
            Assert.Equal(set, pass.Set, TwoSeconds);
        }
        // The filter drops passes by their greatest altitude: of the six, 59.8, 85.1 and 55.0
        // exceed 30.
        Assert.Equal(3, Passes(30, 0).Count);

        var high = Passes(0, 20);
        Assert.Equal(3, high.Count);
        // A minimum altitude also moves the ends of a pass: the station reaches 20 degrees 3:15
        // minutes after its rise at 16:46:57 and sinks below it 3:15 before its set.
        Assert.Equal(At(16, 50, 12), high[1].Rise, TwoSeconds);
        Assert.Equal(At(16, 54, 34), high[1].Set, TwoSeconds);
    }

    /// <summary>Low, eccentric, half-day and stationary ones.</summary>
    [Fact]
    public void No_complete_pass_of_any_satellite_is_missed()
    {
        var place = new Station(51.48, 0, 0.05, EarthModel.Wgs84);
        var compared = 0;
        foreach (var satellite in _sky.Objects.SkyObjects<Satellite>(SkyObjectType.Satellite))
        {
            var orbit = new SatelliteOrbit(((SatelliteBodyMath)satellite.Orbits[0].BodyMath).Orbit(Midnight).Elements, EarthModel.Wgs84);
            double Altitude(double minutes) => place.Elevation(orbit.PositionAfter(minutes));
            // Both searches use the same Altitude over the same 1440 minutes, so a difference
            // comes from the search and not from the orbit.
            var passes = Track.CalcPassData(Altitude, orbit, 0, 1440, single: false, out var lost);
            if (lost != null)
                continue;

            // A plain look every quarter of a minute.
            double? rise = null;
            var before = Altitude(0);
            for (var t = 0.25; t <= 1440; t += 0.25)
            {
                var now = Altitude(t);
                // A straight line between two looks: from -1 to 3 at t = 10 gives 10 - 0.25 * 3 /
                // 4 = 9.8125.
                if (before < 0 && now >= 0)
                    rise = t - (0.25 * now / (now - before));
                // A pass counts when its rise and its set were both seen; one that is up at the
                // start leaves rise null. Its partner must begin within two seconds and have an
                // end too.
                if (before >= 0 && now < 0 && rise is { } start)
                {
                    Assert.True(passes.Exists(pass => pass is { Aos: { } aos, Los: not null } && Math.Abs(aos.Minutes - start) < 2 / 60.0),
                        $"{satellite.Name} at {start}");
                    compared++;
                    rise = null;
                }
                before = now;
            }
        }
        // Without the lower bound the test would also pass if nothing had been compared.
        Assert.InRange(compared, 300, 3000);
    }

    /// <summary>
    /// Covers one day from Midnight on. The filter sorts out whole passes, while minAltitude is the
    /// line that serves as the horizon.
    /// </summary>
    private List<Appearance> Passes(double filter, double minAltitude) =>
        SkyObjectCalculator.GetAppearances(SpaceStationItself,
            new PlanetNavigator(((Navigator)_sky.Core.Navigator).GetObserver), 100, Midnight, Midnight + 1, filter, minAltitude);

    /// <summary>
    /// 16:52:22 makes 60742 seconds, 0.70303 of a day, so the result is 2461369.20303.
    /// </summary>
    private static double At(int hour, int minute, int second) => Midnight + (((((hour * 60) + minute) * 60) + second) / 86400.0);
}
