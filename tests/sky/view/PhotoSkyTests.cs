/*
 * Checks that a PhotoSky, opened from the metadata of a photo, brings back the sky of that photo,
 * and that disposing it gives the user's own sky back. The tests arrange a sky, take its metadata
 * with MetadataConstructor and often a picture with Capture, then move on to something else. They
 * open a PhotoSky in a using block, compare inside it, and often compare again behind it.
 * Stage.Step and StepUntil drive the frames, so most changes get some steps before they are looked
 * at. xUnit builds a new instance for each test case, so _sky and _plane are not shared between
 * cases.
 */
using System.Numerics;
using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.PhotoEditor.Metadata;
using Ostrel.NoctovaPro.Settings;
using Ostrel.NoctovaPro.SkyCurves;
using Ostrel.Orvid;
using Ostrel.Sky;
using Ostrel.Sky.HiRes;
using Xunit;

namespace Ostrel.Tests;

/// <summary>The winter sky over Greenwich, photographed, and seen again from Sydney.</summary>
public sealed class PhotoSkyTests : IDisposable
{
    /// <summary>
    /// 12 January 2025, 20:20 UTC, as a Julian date.
    /// </summary>
    private const double Evening = 2460688.347222;
    /// <summary>
    /// 14 July 2027, 09:36 UTC, two and a half years after the evening of the photo.
    /// </summary>
    private const double Later = 2461600.9;
    private const int Mars = 4;

    private readonly RunningSky _sky;
    /// <summary>
    /// Assigned by the services callback in the constructor, so it is null until RunningSky has run
    /// that callback. The camera tests open their feeds on it.
    /// </summary>
    private RealityPlane _plane = null!;

    public PhotoSkyTests() => _sky = new(Evening, draw: true, services: () =>
    {
        Dispatcher.Instance!.Ensure();
        ServiceInitializer.RegisterInstance(new Effects());
        ServiceInitializer.RegisterInstance(_plane = new SceneObject("RealityPlane").Add<RealityPlane>());
        ServiceInitializer.RegisterInstance(new RealityPlaneState());
    });

    public void Dispose() => _sky.Dispose();

    [Fact]
    public void A_photo_shows_its_own_sky_again_and_leaves_the_users()
    {
        _sky.Viewer.LookAt(_sky.Planet(Mars).GetDirection(_sky.Viewer, Evening, _sky.Core.Navigator));
        _sky.Stage.Step(150);
        using var taken = Capture("photo-taken");
        var photo = MetadataConstructor.CreateMetadata();
        // The view was aimed at Mars, so the centre that the metadata holds must be the place of
        // Mars on that evening: about 8 hours of right ascension and 24.9 degrees of declination.
        Assert.Equal(8, photo.General.RaDec.X, 0.1f);
        Assert.Equal(24.9, photo.General.RaDec.Y, 0.1f);

        // Another place, time, view and window, and other settings.
        _sky.Stage.Resize(500, 900);
        _sky.Core.LocationProvider.CurrentLocation = new(-33.87, 151.21, 20, "Australia/Sydney", Location.Type.User);
        _sky.Core.TimeProvider.Jd = Later;
        (_sky.Settings.GridVisible.Value, _sky.Settings.Ecliptic.Value, _sky.Settings.OrreryScale) = (GridVisibility.Azimuth, false, 0.3f);
        (_sky.Settings.ConsiderLightPollution.Value, _sky.Settings.LightPollution.Value) = (true, 0.9f);
        _sky.Stage.Step(2);
        _sky.Viewer.LookAt(_sky.Planet(31).GetDirection(_sky.Viewer, Later, _sky.Core.Navigator));
        _sky.Viewer.UniversalFieldOfView = 5;
        _sky.Stage.Step(60);
        // The user's state is kept as text and as a rotation before the photo opens. Both are
        // compared again once it is closed.
        var before = Text(MetadataConstructor.CreateMetadata());
        var rotation = _sky.Viewer.Rotation;

        // The photo gets the size of the picture taken, not that of the 500 by 900 window. Leaving
        // the block restores the user's sky.
        using (new PhotoSky(photo, taken.Width, taken.Height))
        {
            _sky.Stage.Step(3);
            using var again = Capture("photo-again");
            Assert.Equal((taken.Width, taken.Height), (again.Width, again.Height));
            Assert.InRange(Different(taken, again), 0, 500);
        }

        // No step lies between the end of the block and these checks, so Dispose itself must have
        // put everything back, not some later frame.
        Assert.Equal(before, Text(MetadataConstructor.CreateMetadata()));
        Assert.InRange(QuaternionD.Angle(rotation, _sky.Viewer.Rotation), 0, 1e-7);
        Assert.Equal((500, 900), (SkyScreen.Width, SkyScreen.Height));
        Assert.Null(_sky.Viewer.CustomRotation);

        // Nothing of the photo has come to the disk.
        Assert.Equal((GridVisibility.Azimuth, false), (new AppSettings().GridVisible.Value, new AppSettings().Ecliptic.Value));
    }

    /// <summary>Each one that changes the picture of the sky: whoever adds one gives it to photos too, or names it here.</summary>
    [Fact]
    public void A_photo_keeps_all_settings_of_its_sky()
    {
        string[] others =
        [
            // What moves is in no photo.
            nameof(ISkySettings.StarTwinkling), nameof(ISkySettings.MeteorShowerAnimation), nameof(ISkySettings.TemporarilyDisableEffects),

            // Nobody can change these.
            nameof(ISkySettings.AsterismLinesVisible), nameof(ISkySettings.MirrorSkyWhenUsingTelescope), nameof(ISkySettings.PostEffects),
            nameof(ISkySettings.SunAndMoonScale),
        ];
        // GetProperties on an interface lists only what that interface declares, so both are
        // asked. A setting counts if its type has a Value property; a plain float or bool has none
        // and drops out.
        var settings = typeof(ISkySettings).GetProperties().Concat(typeof(ISkyCurveSettings).GetProperties())
            .Where(setting => setting.PropertyType.GetProperty("Value") != null && !others.Contains(setting.Name)).ToArray();
        var usual = Values();
        // Gives each setting a value that differs from its usual one. A bool flips, a float grows
        // by 0.25, and the rest is taken for an enum whose values run from 0 without gaps: with
        // three values, 2 becomes (2 + 1) % 3 = 0. A setting of another type, such as int, would
        // throw here and needs a case of its own.
        Set([.. usual.Select(static it => (it.Name, it.Value switch
        {
            bool isOn => !isOn,
            float number => number + 0.25f,
            _ => Enum.ToObject(it.Value.GetType(), (Convert.ToInt32(it.Value) + 1) % Enum.GetValues(it.Value.GetType()).Length),
        }))]);
        // The values are read back instead of reusing the computed ones, so the photo is compared
        // with what the settings really took.
        var (changed, photo) = (Values(), MetadataConstructor.CreateMetadata());
        // The usual values return before the photo opens. Otherwise the changed ones would still
        // be standing, and the comparison inside the block would pass even if the photo set
        // nothing.
        Set(usual);
        (photo.Constellations, photo.Sky) = (Stored(photo.Constellations), Stored(photo.Sky));
        (photo.Tools, photo.Timelapse) = (Stored(photo.Tools), Stored(photo.Timelapse));
        using (new PhotoSky(photo, 100, 100))
            Assert.Equal(changed, Values());
        Assert.Equal(usual, Values());

        (string Name, object Value)[] Values() => [.. settings.Select(it => (it.Name, ((dynamic)it.GetValue(_sky.Settings)!).Value))];

        // Pairs values with settings by position, not by name, so the array must have the order of
        // settings, as the one from Values has.
        void Set((string Name, object Value)[] values)
        {
            foreach (var ((_, value), setting) in values.Zip(settings))
                setting.PropertyType.GetProperty("Value")!.SetValue(setting.GetValue(_sky.Settings), value);
        }

        // Sends a record through its JSON and into an empty one. A field that is missing in ToJson
        // or in FillFromJson comes back as its default, and the comparison of the settings then
        // shows it.
        static T Stored<T>(T record) where T : struct, IMetadata<T>
        {
            var read = default(T);
            read.FillFromJson(record.ToJson());
            return read;
        }
    }

    /// <summary>That of a constellation has several places, and stays in the one that it has found while the sky turns.</summary>
    [Fact]
    public void A_photo_keeps_the_places_of_its_names()
    {
        // Filled anew by each call of Places, which clears it first.
        var all = new List<SkyObjectCaption>();
        // Eighteen directions, from 0 to 340 degrees.
        for (var azimuth = 0; azimuth < 360; azimuth += 20)
        {
            _sky.Viewer.UniversalFieldOfView = 90;
            Look(azimuth);
            // The second look, 15 degrees on, lets a name carry along the place it found in the
            // first. A sky built afresh from the final view alone might choose another one.
            Look(azimuth + 15);
            // The flag stands for the one frame from which metadata and places are read, and is
            // dropped before the view moves on.
            _sky.Viewer.ScreenCapturing = true;
            _sky.Stage.Step();
            var (photo, places) = (MetadataConstructor.CreateMetadata(), Places());
            _sky.Viewer.ScreenCapturing = false;
            // The view turns to the opposite side first, so the captions have to find their places
            // again from the photo and not from what was last on the screen.
            Look(azimuth + 180);
            using (new PhotoSky(photo, 1280, 800))
            {
                _sky.Stage.Step(4);
                Assert.Equal(places, Places());
            }
        }

        void Look(double azimuth)
        {
            _sky.Look(azimuth, 30);
            _sky.Stage.Step(30, 0.1);
        }

        // Takes the active captions of constellations as name and centre, rounded to whole
        // numbers, so tiny shifts do not count. Sorting makes the result independent of the order
        // in which FindAll meets them.
        string[] Places()
        {
            all.Clear();
            SceneObject.FindAll(all);
            return [.. all.Where(static name => name is { SceneObject.Active: true, CaptionedObject: Constellation })
                .Select(static name => $"{name.Text} {name.Center.X:0} {name.Center.Y:0}").Order()];
        }
    }

    /// <summary>On the screen its name says what is chosen.</summary>
    [Fact]
    public void A_photo_without_names_has_not_even_that_of_the_chosen_object()
    {
        var mars = _sky.Planet(Mars);
        SceneObject.FindAny<SelectionScript>()!.SelectedObject = _sky.Selected = mars;
        _sky.Settings.ObjectCaptions.Value = false;
        _sky.Viewer.LookAt(mars.GetDirection(_sky.Viewer, Evening, _sky.Core.Navigator));
        _sky.Stage.Step(60);
        var (names, photo) = (SceneObject.FindAny<CaptionsScript>()!, MetadataConstructor.CreateMetadata());
        // With captions switched off the chosen object still has its room here. Without this check
        // the null inside the photo would prove nothing.
        Assert.NotNull(names.RoomOfChosen);
        using (new PhotoSky(photo, 400, 300))
        {
            _sky.Stage.Step(2);
            Assert.Null(names.RoomOfChosen);
        }
        // After closing, the captions get two frames before the room of the chosen object is
        // expected again.
        _sky.Stage.Step(2);
        Assert.NotNull(names.RoomOfChosen);
    }

    /// <summary>A month on, its elements are those of then. So is the path of the chosen one, and afterwards it has that of now again.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_photo_keeps_its_satellites(bool hasDates)
    {
        var station = _sky.Objects.SkyObject<Satellite>(SkyObjectType.Satellite, 25544)!;
        // One day after the epoch of the orbital elements.
        var moment = station.EpochJd + 1;
        GoTo(moment);
        Assert.True(station.IsPlaceKnown(_sky.Time));
        SceneObject.FindAny<SelectionScript>()!.SelectedObject = _sky.Selected = station;
        var (photo, place) = (MetadataConstructor.CreateMetadata(), station.GetPosition(moment, Vector3D.Zero));
        // The satellite and its elements are put into the photo by hand. Without dates the
        // interval is null at both ends, and the photo must place the satellite all the same.
        photo.VisibleObjects = new()
        {
            VisibleSatelliteIds = [station.Id],
            VisibleSatelliteTles = [new(station.Tle1, station.Tle2, hasDates ? station.MinJd : null, hasDates ? station.MaxJd : null)],
        };

        GoTo(moment + 28);
        // The same elements now count from 20 to 40 days after the photo. The present, at 28 days,
        // lies inside that interval and the moment of the photo outside, so only the photo's own
        // record can place the satellite there.
        station.UpdateData(station.Name, station.Tle1, station.Tle2, _sky.Objects.Earth!, moment + 20, moment + 40);
        var now = station.ValidInterval(_sky.Time.NowJd);
        // Guards the comparison behind the block, which would also hold between two nulls.
        Assert.NotNull(now);
        _sky.Stage.Step(2);
        Assert.True(HasPath());
        using (new PhotoSky(photo, 100, 100))
        {
            _sky.Stage.Step(2);
            Assert.True(station.IsPlaceKnown(_sky.Time));
            Assert.True(HasPath());
            // The position must be the one noted before the update, to within a millionth.
            Assert.InRange((station.GetPosition(moment, Vector3D.Zero) - place).Length, 0, 1e-6);
        }

        Assert.Equal(now, station.ValidInterval(_sky.Time.NowJd));
        // Once the photo is closed its elements must be gone again, so its moment has no place any
        // more.
        Assert.False(station.IsPlacedAt(moment));
        _sky.Stage.Step(2);
        Assert.True(HasPath());

        bool HasPath() => _sky.Paths.GetTrajectoryObjects(_sky.Viewer).Contains(station.TrajectoryObject);

        // Moves the wall clock and the time of the sky together, since the test also asks for the
        // interval at NowJd, then gives the change two frames.
        void GoTo(double jd)
        {
            (WallClock.Utc, _sky.Core.TimeProvider.Jd) = (AstroDate.Convert(new AstroDate(jd, AstronomyTimeZoneInfo.Utc))!.Value, jd);
            _sky.Stage.Step(2);
        }
    }

    /// <summary>Its tiles are read long after all else stands there.</summary>
    [Fact]
    public void A_photo_of_the_Moon_from_near_awaits_its_fine_surface()
    {
        var (moon, bodies) = (_sky.Planet(31), SceneObject.FindAny<SolarScript>()!);
        _sky.Selected = moon;
        _sky.Viewer.LookAt(moon.GetDirection(_sky.Viewer, Evening, _sky.Core.Navigator));
        _sky.Viewer.UniversalFieldOfView = 0.15f;
        _sky.Stage.Step(30);
        var photo = MetadataConstructor.CreateMetadata();
        // Leaves the Moon, looks the other way in a wide field and lets thirty frames pass, so the
        // photo does not start from the close view that was just on the screen.
        _sky.Selected = null;
        _sky.Viewer.LookAt(-_sky.Viewer.Forward);
        _sky.Viewer.UniversalFieldOfView = 60;
        _sky.Stage.Step(30);
        _sky.Selected = moon;
        using (new PhotoSky(photo, 1280, 800))
        {
            // Once its pictures are there, the globe needs some frames to ask for tiles.
            var frames = 0;
            // Counts checks in a row at which no globe is awaited, and starts again at 0 whenever
            // one is. The wait ends at 13.
            Assert.True(_sky.Stage.StepUntil(() => (frames = bodies.AwaitsGlobes ? 0 : frames + 1) > 12));
            var tiles = (HDSurface)bodies.GetSolarSceneObject(31)!.BodyObject!.GetSurface("HD")!;
            Assert.Equal((true, true), (tiles.IsShown, tiles.IsWhole));
        }
    }

    /// <summary>Each has its own phase, and must stand there after the few frames that a photo's sky has.</summary>
    /// <remarks>They keep their places while one looks closer.</remarks>
    [Theory]
    [InlineData(SkyCurveType.MoonSCurve)]
    [InlineData(SkyCurveType.DayPass)]
    public void A_photo_of_the_Moons_way_has_all_its_Moons_again(SkyCurveType way)
    {
        PathManagerTune.Init();
        // Add hands the new component to RegisterInstance, so it is registered as a service before
        // the curve is drawn.
        var studio = new SceneObject("photo").Add<CalendarMoonPhoto>(ServiceInitializer.RegisterInstance);
        var curves = ServiceInitializer.Instance<ISkyCurveManager>()!;
        var moon = _sky.Planet(31);
        (_sky.Selected, _sky.Settings.CurveType) = (moon, way);
        _sky.Viewer.LookAt(moon.GetDirection(_sky.Viewer, Evening, _sky.Core.Navigator));
        _sky.Viewer.UniversalFieldOfView = 70;
        _sky.Settings.TrajectoryVisible.Value = TrajectoryVisibility.Off;
        curves.Draw(way, moon);
        Assert.True(_sky.Stage.StepUntil(() => studio.IsReady));
        // The curve was drawn at 70 degrees and is photographed at 50. The photo must therefore
        // keep the Moons where the wider field had put them.
        _sky.Viewer.UniversalFieldOfView = 50;
        _sky.Stage.Step(90);
        using var taken = Capture("moons-taken");
        var photo = MetadataConstructor.CreateMetadata();
        // Takes the curve away, so the Moons in the second picture must come from the photo.
        curves.ResetCurve();
        _sky.Stage.Step(2);
        using (new PhotoSky(photo, taken.Width, taken.Height))
        {
            // One frame goes by before the wait, because readiness left over from the first
            // drawing could otherwise end it at once.
            _sky.Stage.Step();
            Assert.True(_sky.Stage.StepUntil(() => studio.IsReady));
            _sky.Stage.Step(5);
            using var again = Capture("moons-again");
            Assert.InRange(Different(taken, again), 0, 500);
        }
    }

    /// <summary>A camera that sees nothing but green, at night with red light.</summary>
    [Fact]
    public void A_cameras_picture_is_kept_as_it_is_and_the_sky_drawn_over_it_again()
    {
        var feed = new FakeCameraFeed { Texture = new(64, 36, PixelFormat.Rgba8), DidUpdateThisFrame = true };
        // Sets green and alpha of each four-byte pixel to 255.
        for (var i = 0; i < feed.Texture.Pixels().Length; i += 4)
            (feed.Texture.Pixels()[i + 1], feed.Texture.Pixels()[i + 3]) = (255, 255);
        _plane.Open(feed);
        _sky.Settings.NightMode.Value = true;
        _sky.Stage.Step(10);
        var photo = MetadataConstructor.CreateMetadata();
        Assert.Equal((PhotoType.AR, true), (photo.General.Type, photo.Ar.ARMode));
        var (taken, _, camera) = SceneObject.FindAny<SkyCapture>()!.Capture(false, captureAR: true, null);
        Assert.Equal((1280, 800), (camera!.Width, camera.Height));
        // Red light leaves no green in the picture of the sky, while the camera's picture keeps
        // its full green. So the two are stored apart, and the filter is not baked into the
        // camera's one.
        Assert.Equal((0, 1), (Middle(taken!), Middle(camera)));

        // The live camera is closed and the photo's red light switched off. Green in the new
        // picture can then come only from the stored camera picture.
        _plane.Opened = false;
        (photo.Ar.ARMode, photo.Sky.NightMode) = (true, false);
        using (new PhotoSky(photo, camera.Width, camera.Height))
        {
            _sky.Stage.Step(3);
            var again = SceneObject.FindAny<SkyCapture>()!.Capture(false, false, camera);
            // Capture returns the very texture it was given, so the block disposes only the sky,
            // and the camera's picture is released once at the end.
            Assert.Same(camera, again.Reality);
            Assert.InRange(Middle(again.Sky!), 0.9f, 1);
            again.Sky!.Dispose();
        }

        Array.ForEach([taken!, camera, feed.Texture], one => one.Dispose());

        // How much green there is beside the stars.
        static float Middle(Texture picture) => picture.Sample(new(0.53f, 0.47f)).G;
    }

    /// <summary>The second of August 2027 in Egypt. A camera sees the day only, here as black.</summary>
    [Fact]
    public void Over_a_cameras_picture_a_total_eclipse_has_its_corona()
    {
        var moment = new AstroDate(2027, 8, 2, 10, 7, 0, AstronomyTimeZoneInfo.Utc).Jd;
        _sky.Core.LocationProvider.CurrentLocation = new(25.5, 33.2, 300, "Africa/Cairo", Location.Type.User);
        _sky.Core.TimeProvider.Jd = moment;
        _sky.Stage.Step(2);
        _sky.Viewer.LookAt(_sky.Objects.Sun!.GetDirection(_sky.Viewer, moment, _sky.Core.Navigator));
        _sky.Viewer.UniversalFieldOfView = 4;
        var feed = new FakeCameraFeed { Texture = new(64, 36, PixelFormat.Rgba8), DidUpdateThisFrame = true };
        _plane.Open(feed);
        _sky.Stage.Step(90);
        using var taken = Capture("eclipse-camera");
        // Half the angular size, turned from radians to degrees and divided by the field of 4
        // degrees. A half-width of 0.26 degrees gives 0.065, so the second sample lies at about x
        // = 0.585.
        var radius = (float)(_sky.Objects.Sun.AngularSize(moment, _sky.Core.Navigator) / 2 * 180 / Math.PI / 4);
        // The middle is the dark Moon. The feed is black, so the light at the second place has to
        // come from the corona that is drawn.
        Assert.InRange(taken.Sample(new(0.5f, 0.5f)).G, 0, 0.1f);
        Assert.InRange(taken.Sample(new(0.5f + (1.3f * radius), 0.5f)).G, 0.2f, 1);
        feed.Texture.Dispose();
    }

    /// <summary>On a screen of the other shape the picture stands on its right side.</summary>
    [Fact]
    public void A_wide_photo_is_turned_by_a_quarter_on_an_upright_screen()
    {
        var general = new GeneralMetadata { Rotation = Quaternion.CreateFromYawPitchRoll(1, 0.5f, 0.2f), ZAngleForCaptions = 7 };
        Assert.Equal((general.Rotation, 7, false), MetadataConstructor.Turned(general, isPortrait: false));
        var (rotation, angle, isLandscape) = MetadataConstructor.Turned(general, isPortrait: true);
        // A quarter turn adds 90 to the caption angle: 7 becomes 97.
        Assert.Equal((97, true), (angle, isLandscape));
        var right = Vector3.Transform(Vector3.UnitX, general.Rotation);
        // What pointed right in the photo must point straight down, to minus Y, in the turned
        // view.
        Assert.Equal(-1, Vector3.Transform(right, Quaternion.Inverse(rotation)).Y, 1e-5f);
    }

    /// <summary>
    /// Puts six of the records into one string, so a single comparison covers them and a failure
    /// shows where they part. Ar and VisibleObjects are not among them.
    /// </summary>
    private static string Text(FullMetadata all) => string.Join('\n', all.General.ToJson().ToJsonString(), all.Constellations.ToJson().ToJsonString(),
        all.Sky.ToJson().ToJsonString(), all.Tools.ToJson().ToJsonString(), all.Timelapse.ToJson().ToJsonString(), all.Other.ToJson().ToJsonString());

    /// <summary>It has had no frame of its own: its stars stood beside the real ones, and were white in red light.</summary>
    [Fact]
    public void A_figure_that_comes_with_the_picture_stands_in_its_place()
    {
        (_sky.Settings.StarTwinkling.Value, _sky.Settings.ConstellationVisible.Value) = (false, ConstellationVisibility.Selected);
        _sky.Look(150, 30);
        _sky.Stage.Step(300);
        _sky.Settings.ConstellationVisible.Value = ConstellationVisibility.All;
        // Capture makes just one step, so this is the first frame after the figures were switched
        // on. They must already stand where they stand 300 frames later.
        using var early = Capture("figures-early");
        _sky.Stage.Step(300);
        using var late = Capture("figures-late");
        Assert.InRange(Different(early, late), 0, 50);
    }

    /// <summary>Pixels that anybody would see.</summary>
    private static int Different(Texture a, Texture b)
    {
        // Looks at every third byte and counts differences of more than 60 out of 255. The loop
        // follows the length of a, so b must be at least as long; callers compare pictures of
        // equal size.
        var first = a.Pixels();
        var second = b.Pixels();
        var count = 0;
        for (var i = 0; i < first.Length; i += 3)
            if (Math.Abs(first[i] - second[i]) > 60)
                count++;
        return count;
    }

    /// <summary>
    /// Hides the mark, draws one frame with the capture flags on, takes the picture and shows the
    /// mark again. The flags end as false, whatever they were before. The caller owns the texture
    /// and disposes it.
    /// </summary>
    private Texture Capture(string name)
    {
        // As the program does, the frame that is taken is drawn for it, without the mark of what is chosen.
        var (mark, alpha) = (SceneObject.FindAny<SelectionScript>()!, SceneObject.FindAny<SelectionScript>()!.MarkAlpha);
        mark.SetMarkAlpha(0, applyImmediately: true);
        _sky.Viewer.ScreenCapturing = _sky.Settings.TemporarilyDisableEffects.Value = true;
        _sky.Stage.Step();
        var picture = SceneObject.FindAny<SkyCapture>()!.Capture(false, false, null).Sky!;
        _sky.Viewer.ScreenCapturing = _sky.Settings.TemporarilyDisableEffects.Value = false;
        mark.SetMarkAlpha(alpha, applyImmediately: true);
        // Pictures are written as PNG files only if the variable PICTURES names a folder.
        if (Environment.GetEnvironmentVariable("PICTURES") is { } folder)
            File.WriteAllBytes(Path.Combine(folder, name + ".png"), picture.Encode(PictureFormat.Png));
        return picture;
    }
}
