/*
 * Follows the Sun, planets, moons and small bodies from a point of light to a loaded globe and
 * back, and checks their renderers when objects are renewed or pictures are missing. Each test
 * begins a sky in the shared fixture at a chosen date, points the viewer with Direction, then
 * steps the stage, because loading, fading and waking happen over frames. Tests that read pixels
 * ask for drawing; the others look at the state of the renderers that SolarScript holds or that
 * they create themselves.
 */
using Ostrel.NoctovaPro.Settings;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>The solar system as a user sees it, over Greenwich.</summary>
public sealed class SolarSystemTests(SharedSky shared) : IClassFixture<SharedSky>, IDisposable
{
    /// <summary>
    /// xUnit calls this after each test, while the fixture lives on for the whole class. Ending the
    /// sky here brings up what its hooks threw and clears it for the next test.
    /// </summary>
    public void Dispose() => shared.End();

    [Fact]
    public void Planets_shine_as_points_in_their_places()
    {
        var sky = shared.Begin(2460697.291666667, draw: true);
        sky.Viewer.LookAt(Direction(sky, 5));
        sky.Stage.Step(40);
        using var picture = sky.Stage.Picture();
        foreach (var planet in (ReadOnlySpan<int>)[5, 7])
        {
            var place = sky.OnScreen(sky.Planet(planet));
            // OnScreen counts from the middle of the window and the picture from its corner, so
            // (0, 0) becomes (640, 400).
            var (x, y) = ((float)place.X + 640, (float)place.Y + 400);
            Assert.True(Light(picture, x, y) > 0.5f, $"planet {planet} at {x}, {y}");
            // Fifteen pixels to the side it must be dark already, or the planet would be a blob
            // and not a point.
            Assert.InRange(Light(picture, x + 15, y), 0, 0.2f);
        }
    }

    [Fact]
    public void Only_what_is_in_view_is_awake_and_the_Earth_never()
    {
        var sky = shared.Begin(2460697.291666667);
        var driver = SceneObject.FindAny<SolarScript>()!;
        sky.Viewer.LookAt(Direction(sky, 5));
        // Waking follows the view, so the steps have to come between turning the viewer and asking
        // who is active.
        sky.Stage.Step(2);
        Assert.True(driver.GetSolarSceneObject(5)!.SceneObject.Active);
        Assert.False(driver.GetSolarSceneObject(2)!.SceneObject.Active);
        Assert.False(driver.GetSolarSceneObject(3)!.SceneObject.Active);
    }

    [Fact]
    public void Jupiter_grows_from_a_point_into_a_globe_without_a_gap()
    {
        // 7 December 2024, 20:00 UTC.
        var sky = shared.Begin(2460652.3333333335, draw: true);
        var jupiter = SceneObject.FindAny<SolarScript>()!.GetSolarSceneObject(5)!;
        // At 1.5 degrees Jupiter is still a point; the 1.3 degrees used further down are enough
        // for the globe.
        Look(1.5f);
        sky.Stage.Step(40);
        Assert.True(jupiter.IsPoint);

        // Whoever selects the point soon wants to see the globe.
        sky.Selected = sky.Planet(5);
        Assert.True(sky.Stage.StepUntil(() => jupiter.BodyObject!.IsReady));
        // Selecting loads the globe ahead of time, but it stays inactive while the point is shown.
        Assert.False(jupiter.BodyObject!.SceneObject.Active);
        for (var frame = 0; frame < 40; frame++)
        {
            Look(1.3f);
            sky.Stage.Step();
            // A picture is taken in every frame of the change, because a gap between the fading
            // point and the rising globe could last for a single frame.
            using var picture = sky.Stage.Picture();
            var place = sky.OnScreen(sky.Planet(5));
            var light = Light(picture, (float)place.X + 640, (float)place.Y + 400);
            Assert.True(light > 0.4f, $"frame {frame}: {light} at {place}");
        }
        // After 40 frames the change must be complete: no point any more, and a globe at full
        // opacity.
        Assert.Equal((false, 1), (jupiter.IsPoint, jupiter.BodyObject.Opacity));

        void Look(float field)
        {
            sky.Viewer.UniversalFieldOfView = field;
            sky.Viewer.LookAt(Direction(sky, 5));
        }
    }

    [Fact]
    public void A_planet_out_of_sight_gives_its_pictures_back()
    {
        var sky = shared.Begin(2460652.3333333335, draw: true);
        var jupiter = SceneObject.FindAny<SolarScript>()!.GetSolarSceneObject(5)!;
        // The second visit shows that pictures once given back can be loaded again.
        for (var visit = 0; visit < 2; visit++)
        {
            sky.Viewer.UniversalFieldOfView = 0.1f;
            sky.Viewer.LookAt(Direction(sky, 5));
            Assert.True(sky.Stage.StepUntil(() => jupiter.BodyObject is { IsReady: true, Opacity: 1 }));

            // Close up, the camera would follow the planet.
            sky.Viewer.UniversalFieldOfView = 60;
            sky.Stage.Step();
            // The negated direction is the opposite point of the sky, as far out of view as
            // possible.
            sky.Viewer.LookAt(-Direction(sky, 5));
            Assert.True(sky.Stage.StepUntil(() => !jupiter.BodyObject!.IsReady));
        }
    }

    /// <summary>A clock that runs fast takes it away while its globe is coming up.</summary>
    [Fact]
    public void A_moon_that_left_the_view_half_way_is_a_point_again()
    {
        var sky = shared.Begin(2460652.3333333335, draw: true);
        // The largest moon of Jupiter is taken. The parent is asked for at the current date
        // because ParentName depends on it.
        var moon = SceneObject.FindAny<SolarScript>()!.SceneObjects.FindAll(one => one.IsPlanetMoon
            && one.SolarObject.ParentName(sky.Core.TimeProvider.Jd) == "Jupiter").MaxBy(static one => one.SolarObject.Radius)!;
        for (var frame = 0; frame < 60; frame++)
            Look(0.6f, 1);
        sky.Selected = moon.SolarObject;
        // Zooms in until the globe is switched on, which is the start of its fade. The limit of
        // 600 frames lets a failure end in the assertion below and not in an endless loop.
        for (var frame = 0; frame < 600 && !moon.BodyObject!.SceneObject.Active; frame++)
            Look(0.03f, 1);
        Assert.True(moon.BodyObject!.SceneObject.Active);
        // One more frame puts the fade under way without letting it finish; the moon is then left
        // in this state.
        Look(0.03f, 1);
        sky.Selected = null;
        sky.Viewer.UniversalFieldOfView = 60;
        sky.Stage.Step();
        // Looks to the opposite side until the pictures are given back, for 600 frames at most.
        for (var frame = 0; frame < 600 && moon.BodyObject.IsReady; frame++)
            Look(60, -1);
        for (var frame = 0; frame < 90; frame++)
            Look(0.6f, 1);
        var bodies = new List<BaseBody>();
        // Only active bodies are gathered. Exactly one may be left, the point at full opacity, so
        // nothing of the interrupted fade remains.
        moon.SceneObject.All(bodies, inactive: false);
        Assert.Equal((true, 1), (moon.IsPoint, Assert.Single(bodies).Opacity));

        void Look(float field, int side)
        {
            sky.Viewer.UniversalFieldOfView = field;
            sky.Viewer.LookAt(side * moon.SolarObject.GetDirection(sky.Viewer, sky.Core.TimeProvider.Jd, sky.Core.Navigator));
            sky.Stage.Step();
        }
    }

    /// <summary>Comets are read anew every hour.</summary>
    [Fact]
    public void Renewed_objects_get_new_renderers_and_the_chosen_one_stays_chosen()
    {
        var sky = shared.Begin(2460652.3333333335);
        sky.Settings.TrajectoryVisible.Value = TrajectoryVisibility.Classic;
        var (driver, selection, told) = (SceneObject.FindAny<SolarScript>()!, SceneObject.FindAny<SelectionScript>()!, new List<SkyObject?>());
        var comet = sky.Objects.SkyObjects<CometSolarObject>(SkyObjectType.Comet).First();
        selection.SelectedObject = comet;
        // Listening starts after the comet has been chosen, so the list holds only what the
        // renewal itself tells.
        selection.SelectionChanged += told.Add;
        var (count, before) = (driver.SceneObjects.Count, driver.SceneObjects.Single(one => one.SolarObject == comet));
        sky.Objects.TakeIn(null);
        var renewed = sky.Objects.SkyObject(SkyObjectType.Comet, comet.Id);
        Assert.NotSame(comet, renewed);
        // The same count together with a dead former renderer shows that it was replaced, not
        // joined by a second one.
        Assert.Equal((count, false), (driver.SceneObjects.Count, before.IsAlive()));
        // One message with the new comet is expected, without a null in between that would look
        // like a deselection.
        Assert.Equal([renewed], told);
        Assert.Same(renewed, selection.SelectedObject);
        sky.Stage.Step(100);
        // The one trajectory on show must belong to the renewed comet; that of the old instance
        // may not linger.
        Assert.Same(renewed!.TrajectoryObject, Assert.Single(sky.Paths.GetTrajectoryObjects(sky.Viewer)));

        // Stars have no renderer here.
        driver.OnObjectsUpdated(SkyObjectType.Star, [sky.Objects.SkyObject(SkyObjectType.Star, 32349)!]);
        Assert.Equal(count, driver.SceneObjects.Count);
    }

    [Fact]
    public void A_renewed_Sun_has_flares_again()
    {
        // At noon.
        var sky = shared.Begin(2460652);
        sky.Viewer.LookAt(Direction(sky, 0));
        sky.Stage.Step(3);
        var before = SceneObject.FindAny<Flares>()!;
        var driver = SceneObject.FindAny<SolarScript>()!;
        // Handing in the very same Sun is enough for its renderer to be made anew. The steps that
        // follow let the new one build its body and flares.
        driver.OnObjectsUpdated(SkyObjectType.Planet, [sky.Planet(0)]);
        sky.Stage.Step(3);
        Assert.False(before.IsAlive());
        // Finding flares is not enough: they must sit on the body of the new renderer.
        Assert.Equal(driver.GetSolarSceneObject(0)!.BodyObject, SceneObject.FindAny<Flares>()!.BaseBody);
    }

    /// <summary>One line in the log says what is missing, not one in each frame.</summary>
    [Fact]
    public void What_is_missing_is_said_once_and_the_rest_is_drawn()
    {
        var sky = shared.Begin(2460652.3333333335);
        var lines = new List<string>();
        Log.Written += Note;
        // One of the two surface names has no match. It must be logged and left out, while Solid
        // still arrives in Surfaces. The names are set before Init, which uses them.
        var body = new SceneObject("Mercury").Add<SolarBody>(it => it.SurfaceNames = ["Nothing", "Solid"]);
        body.Init(sky.Planet(1), sky.Time, sky.Viewer, new SkyInfoState(), "Mercury");

        var unknown = new SceneObject("Unknown").Add<SolarSceneObject>(it => it.IsAlwaysVisible = true);
        unknown.Create(sky.Planet(1), sky.Time, sky.Viewer, new SkyInfoState(), "Unknown", ["PlanetBody"]);
        // Held in a variable, the globe can be checked at the end whatever BodyObject refers to by
        // then.
        var globe = unknown.BodyObject!;
        sky.Viewer.UniversalFieldOfView = 0.01f;
        sky.Viewer.LookAt(Direction(sky, 1));
        sky.Stage.StepUntil(() => lines.Count > 1);
        // Both messages may have come by now; twenty further frames give a repeated one the chance
        // to show up.
        sky.Stage.Step(20);
        // The event is static and outlives the test, so the listener is removed before the checks,
        // which may throw.
        Log.Written -= Note;
        Assert.Equal("Solid", Assert.Single(body.Surfaces).Key);
        Assert.Single(lines, "NULL is Nothing");
        Assert.Single(lines, line => line.StartsWith("Unknown has no pictures", StringComparison.Ordinal));
        // Without pictures the object has left the state of a point, yet its globe is not switched
        // on.
        Assert.Equal((false, false), (unknown.IsPoint, globe.SceneObject.Active));

        void Note(LogLevel level, string line, string details) => lines.Add(line);
    }

    /// <summary>Europa is a moon too.</summary>
    [Fact]
    public void An_asteroid_has_a_body_of_its_kind_whatever_it_is_called()
    {
        var sky = shared.Begin(2460652.3333333335);
        // Single throws unless exactly one asteroid bears the name, so the test cannot pick a
        // wrong one unnoticed.
        var europa = sky.Objects.SkyObjects<SolarObject>(SkyObjectType.Asteroid).Single(static it => it.Name == "Europa");
        var drawn = new SceneObject("Asteroid").Add<SolarSceneObject>(it => it.IsAlwaysVisible = true);
        drawn.Create(europa, sky.Time, sky.Viewer, new SkyInfoState(), "Europa", ["Europa"]);
        // Although the template name Europa is handed in, the type of the object decides, and the
        // asteroid gets the surface for small bodies.
        Assert.Equal(["Small"], drawn.BodyObject!.SurfaceNames);
    }

    /// <summary>True discs of half a degree would be lost in a wide view.</summary>
    [Fact]
    public void Sun_and_Moon_are_enlarged_in_a_wide_view()
    {
        var sky = shared.Begin(2460688.3472222222);
        foreach (var id in (ReadOnlySpan<int>)[0, 31])
        {
            // Across 1280 pixels, half a degree is about 10 pixels in a field of 60 degrees, so 17
            // means enlarged. In a field of 16 degrees it is about 40, so the 42 expected there
            // are close to the true size.
            foreach (var (field, pixels) in (ReadOnlySpan<(float, float)>)[(60, 17), (16, 42)])
            {
                sky.Viewer.UniversalFieldOfView = field;
                sky.Stage.Step(2);
                Assert.Equal(pixels, sky.Viewer.PixelSize(sky.Planet(id), sky.Time.Jd), 2.5f);
            }
        }
    }

    [Fact]
    public void Small_bodies_have_shapes()
    {
        NoctovaPro.PathManagerTune.Init();
        var sky = shared.Begin(2460652.3333333335);
        foreach (var type in (ReadOnlySpan<SkyObjectType>)[SkyObjectType.Asteroid, SkyObjectType.Dwarf, SkyObjectType.Comet])
        {
            var one = SceneObject.FindAny<SolarScript>()!.SceneObjects.First(one => one.SolarObject.Type == type);
            // Loading is asked for directly, so the body need be neither in view nor selected.
            one.BodyObject!.LoadResources();
            Assert.True(sky.Stage.StepUntil(() => one.BodyObject.IsReady), $"{type} has no model");
        }
    }

    [Fact]
    public void Without_effects_a_loaded_globe_stands_at_once()
    {
        var sky = shared.Begin(2460652.3333333335);
        var jupiter = new SceneObject("Jupiter").Add<SolarSceneObject>();
        jupiter.Create(sky.Planet(5), sky.Time, sky.Viewer, new SkyInfoState(), "Jupiter", ["Jupiter"]);
        sky.Selected = sky.Planet(5);
        jupiter.BodyObject!.LoadResources();
        // The globe is loaded while the object is not yet shown, so that only the fade could delay
        // it later.
        Assert.True(sky.Stage.StepUntil(() => jupiter.BodyObject.IsReady));
        sky.Settings.TemporarilyDisableEffects.Value = true;
        jupiter.IsAlwaysVisible = true;
        sky.Viewer.UniversalFieldOfView = 0.1f;
        sky.Viewer.LookAt(Direction(sky, 5));
        // Three frames are enough only if the globe appears without a fade.
        sky.Stage.Step(3);
        Assert.Equal((false, 1), (jupiter.IsPoint, jupiter.BodyObject.Opacity));
    }

    /// <summary>
    /// The names climb to a parent folder, start at the root, or lead into a subfolder. Each must
    /// give null, not a body and not an exception.
    /// </summary>
    [Theory]
    [InlineData("../Jupiter")]
    [InlineData("/etc/passwd")]
    [InlineData("Surface/PointSurface")]
    public void A_name_that_leads_elsewhere_is_no_template(string name)
    {
        var sky = shared.Begin(2460652.3333333335);
        Assert.Null(SceneObject.FindAny<SolarScript>()!.GetSolarSceneObject(5)!.CreateBody<BaseBody>(name));
    }

    /// <summary>
    /// Reads the clock of the sky at each call, so it has to be called again once time has moved
    /// on.
    /// </summary>
    private static Vector3D Direction(RunningSky sky, int planet) => sky.Planet(planet).GetDirection(sky.Viewer, sky.Time.Jd, sky.Core.Navigator);

    /// <summary>
    /// Takes the brightest channel, so that a coloured planet counts like a white one. Sample
    /// expects fractions of the picture: (640, 400) in 1280 by 800 becomes (0.5, 0.5).
    /// </summary>
    private static float Light(Texture picture, float x, float y)
    {
        var color = picture.Sample(new(x / picture.Width, y / picture.Height));
        return Math.Max(color.R, Math.Max(color.G, color.B));
    }
}
