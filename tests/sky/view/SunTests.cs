/*
 * Compares the Sun with known eclipses, and its light at noon and sunset with what an eye would
 * see. Open readies the shared sky for a date, a field and a place, keeps the Sun in the middle
 * until it is drawn, and lets the picture settle. Tests that need the Moon's disc also wait for
 * it, mostly through AwaitMoon, since its pictures come later. Light then reads brightness at a
 * distance from the middle, which is the Sun's own place as long as the view looks at it. Dispose
 * ends each test's use of the sky, while the fixture serves the whole class.
 */
using System.Numerics;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>The Sun as it looked at known moments.</summary>
public sealed class SunTests(SharedSky shared) : IClassFixture<SharedSky>, IDisposable
{
    /// <summary>
    /// Latitude, then longitude, which is negative to the west.
    /// </summary>
    private static readonly Location _kentucky = new(36.97, -87.67, 0);

    public void Dispose() => shared.End();

    /// <summary>The total eclipse of 21 August 2017: shortly before and after each contact.</summary>
    [Theory]
    [InlineData("16:56:00", false, false)]
    [InlineData("16:57:00", true, false)]
    [InlineData("18:24:00", true, false)]
    [InlineData("18:24:20", true, true)]
    [InlineData("18:26:40", true, true)]
    [InlineData("18:27:00", true, false)]
    public void The_Moon_covers_the_Sun_on_time(string time, bool isPartial, bool isTotal)
    {
        // Only places and sizes count here, so nothing is drawn.
        var sky = Open($"2017-08-21 {time}", 5, _kentucky, draw: false);
        var (sun, moon) = (Disc(0), Disc(31));
        var apart = SkyUtils.Angle(sun.Direction, moon.Direction);
        // The discs touch when their middles are closer than both radii together, and the Sun is
        // gone when its far edge too lies within the Moon. With radii of 0.264 and 0.272 degrees
        // these limits are 0.536 and 0.008.
        Assert.Equal((isPartial, isTotal), (apart < sun.Radius + moon.Radius, apart + sun.Radius < moon.Radius));

        (Vector3D Direction, double Radius) Disc(int id)
        {
            // Seen from where the viewer stands, not from the middle of the Earth: the Moon is
            // near enough for this to shift her against the Sun. The radius is in degrees, like
            // the angle it is compared with.
            var place = sky.Planet(id).GetPosition(sky.Time.Jd, sky.Core.Navigator) - sky.Viewer.Position;
            return (place.Normalized, double.RadiansToDegrees(Math.Asin(sky.Planet(id).Radius / place.Length)));
        }
    }

    [Fact]
    public void The_covered_Sun_is_dark_and_wears_its_corona()
    {
        var sky = Open("2017-08-21 18:25:30", 5, _kentucky);
        AwaitMoon(sky);
        sky.Save("eclipse-total");
        using var picture = sky.Stage.Picture();
        var radius = sky.Viewer.PixelSize(sky.Planet(0), sky.Time.Jd) / 2;
        // The sky far from the Sun, as the measure for both the dark disc and the corona.
        var far = Light(picture, new(0, 380));

        // Beside the ecliptic, whose line runs through the middle.
        Assert.InRange(Math.Min(Light(picture, new(0, radius * 0.5f)), Light(picture, new(radius * 0.5f, 0))), 0, Math.Min(0.05f, far));
        // A quarter of a radius outside the edge.
        Assert.True(Light(picture, new(radius * 1.25f, 0)) > far + 0.4f, "no corona");
    }

    [Theory]
    [InlineData(2)]
    [InlineData(5)]
    public void The_first_rays_after_an_eclipse_dont_darken_the_sky(float field)
    {
        var sky = Open("2017-08-21 18:26:30", field, _kentucky);
        AwaitMoon(sky);
        // Measured in totality, once the Moon is drawn, or the whole Sun would light the sky it is
        // compared with.
        var before = SkyLight();
        for (var step = 1; step <= 10; step++)
        {
            // Six seconds at a time, from 18:26:30 to 18:27:30, so the end of totality falls among
            // the ten steps.
            sky.Core.TimeProvider.Jd += 6 / 86400.0;
            sky.Stage.Step(2);
            sky.Save($"eclipse-ray-{field}-{step}");
            Assert.True(SkyLight() > before * 0.8f, $"{SkyLight()} after {before}, step {step}");
        }

        float SkyLight()
        {
            using var picture = sky.Stage.Picture();
            // Far from the Sun, where only the sky itself gives light.
            return Light(picture, new(-500, 300));
        }
    }

    /// <summary>The Moon's pictures come some frames later, and it fades in.</summary>
    [Fact]
    public void A_jump_into_totality_shows_no_whole_Sun()
    {
        var sky = Open("2017-08-21 12:00", 5, _kentucky);
        // 18:25:29 on the same day, in the middle of totality. AwaitMoon isn't called, because the
        // frames before the Moon is ready are the ones in question.
        sky.Core.TimeProvider.Jd = 2457987.2677;
        sky.Stage.Step();
        for (var frame = 0; frame < 40; frame += 4)
        {
            // The Sun has moved with the jump, so the view has to be turned to it again.
            sky.Viewer.LookAt(sky.Planet(0).GetDirection(sky.Viewer, sky.Time.Jd, sky.Core.Navigator));
            sky.Stage.Step(frame == 0 ? 1 : 4);
            using var picture = sky.Stage.Picture();
            Assert.True(Light(picture, new(0, 20)) < 0.4f, $"the Sun shines in frame {frame}");
        }
    }

    /// <summary>The other ball that a star can be made of.</summary>
    [Theory]
    [InlineData("18:20", false)]
    [InlineData("18:25:30", true)]
    public void A_ball_of_sliding_grain_has_its_crown_in_a_total_eclipse(string time, bool hasCrown)
    {
        var sky = Open($"2017-08-21 {time}", 5, _kentucky, surface: "Templates/Solar/Surface/SunSurface");
        var ball = SceneObject.FindAny<SunSurface>()!;
        // Set by hand before the steps that make the ball ready.
        ball.MainColor = new(1, 1, 1);
        sky.Stage.Step(40);
        sky.Save("sun-ball " + time.Replace(':', '-'));
        Assert.True(ball.IsReady);
        // The crown's alpha tells whether it shows: 0 a few minutes before totality, 1 within it.
        Assert.Equal(hasCrown ? 1 : 0, ball.Crown!.Material!.Color("_Color").A, 0.01f);
    }

    [Fact]
    public void The_Moon_bites_a_clean_piece_out_of_the_Sun()
    {
        var sky = Open("2017-08-21 17:24", 5, _kentucky);
        AwaitMoon(sky);
        sky.Save("eclipse-partial");
        using var picture = sky.Stage.Picture();
        var radius = sky.Viewer.PixelSize(sky.Planet(0), sky.Time.Jd) / 2;
        var moon = sky.OnScreen(sky.Planet(31));
        // The Sun is in the middle, so the way to the Moon's place on the screen is also the way
        // from the Sun to her. Positive multiples lie on the covered side, negative ones on the
        // free side.
        var side = Vector2.Normalize(new((float)moon.X, (float)moon.Y));
        Assert.True(Light(picture, side * radius * -0.8f) > 0.9f, "the Sun doesn't shine");
        Assert.True(Light(picture, side * radius * 0.85f) < 0.4f, "the Moon doesn't cover it");
    }

    /// <summary>A third is covered, and nobody sees it without dark glasses.</summary>
    [Fact]
    public void In_the_wide_view_it_blinds_whatever_the_Moon_leaves()
    {
        var sky = Open("2017-08-21 17:24", 60, _kentucky);
        var body = SceneObject.FindAny<SolarScript>()!.GetSolarSceneObject(31)!;
        Assert.True(sky.Stage.StepUntil(() => body.BodyObject is { IsReady: true, Opacity: 1 }));
        sky.Save("eclipse-wide");
        using var picture = sky.Stage.Picture();
        var radius = sky.Viewer.PixelSize(sky.Planet(0), sky.Time.Jd) / 2;
        var moon = sky.OnScreen(sky.Planet(31));
        var side = Vector2.Normalize(new((float)moon.X, (float)moon.Y)) * radius;
        // In the narrow field the covered side is dark. Here both sides must be nearly white,
        // since the glare spreads over what the Moon covers.
        Assert.True(Math.Min(Light(picture, side * -0.6f), Light(picture, side * 0.8f)) > 0.95f);
    }

    /// <summary>Thinner than a pixel, and yet seen all round; in narrower fields its light stands where it is.</summary>
    [Theory]
    [InlineData(60)]
    [InlineData(15)]
    public void The_Moon_leaves_one_bright_ring_of_the_Sun(float field)
    {
        var sky = Open("2031-05-21 07:16", field, new(8.9, 71.7, 0));
        AwaitMoon(sky);
        sky.Stage.Step(20);
        sky.Save($"eclipse-ring-{field}");
        using var picture = sky.Stage.Picture();
        var radius = sky.Viewer.PixelSize(sky.Planet(0), sky.Time.Jd) / 2;
        // The Moon's dark disc, which everything inside the ring is compared with.
        var middle = Light(picture, Vector2.Zero);
        for (var turn = 0f; turn < MathF.Tau; turn += 0.2f)
        {
            var way = new Vector2(MathF.Cos(turn), MathF.Sin(turn));
            // Range takes a start and a count, so i runs from -5 to 4 and the search from 2.5
            // pixels inside the edge to 2 outside. The brightest of these places counts, as so
            // thin a ring may lie between pixels.
            Assert.True(Enumerable.Range(-5, 10).Max(i => Light(picture, way * (radius + (i / 2f)))) > 0.95f, $"no ring at {turn}");
            // Stops four pixels short of the edge to keep clear of the ring. With a radius of four
            // pixels or less there is nothing to check.
            for (var r = 0f; r < radius - 4; r++)
                Assert.InRange(Light(picture, way * r) - middle, -0.1f, 0.1f);
        }
    }

    [Theory]
    [InlineData("2025-06-15 12:00", 0.9f)]
    [InlineData("2025-06-15 16:00", 60f)]
    public void The_Sun_is_brightest(string date, float field)
    {
        var sky = Open(date, field);
        sky.Save($"sun-{field}");
        using var picture = sky.Stage.Picture();
        Assert.True(Light(picture, default) > 0.9f);
    }

    /// <summary>The air takes its light by and by: at four degrees it outshines its sky by far, and no minute brings a leap.</summary>
    [Theory]
    [InlineData(60)]
    [InlineData(20)]
    public void A_sinking_Sun_glares_less_and_less(float field)
    {
        var sky = Open("2027-09-22 17:22", field, new(40, 0, 0));
        var before = (Disc: 1f, Rim: 1f);
        for (var minute = 0; minute < 24; minute++)
        {
            // The Sun sinks from minute to minute, and the view has to follow for the middle to
            // remain its disc.
            sky.Viewer.LookAt(sky.Planet(0).GetDirection(sky.Viewer, sky.Time.Jd, sky.Core.Navigator));
            sky.Stage.Step(2);
            using var picture = sky.Stage.Picture();
            var (disc, rim, air) = (Grey(picture, default), Grey(picture, new(25, 0)), Grey(picture, new(150, 0)));
            if (sky.Planet(0).GetAltitude(sky.Time.Jd, sky.Core.Navigator) > 4)
                Assert.True(disc > air + 0.15f, $"{disc} in {air}, minute {minute}");
            // The first minute has none before it. Only a loss of light is limited, to less than
            // 0.06 a minute; a gain would pass.
            if (minute > 0)
                Assert.True(Math.Max(before.Disc - disc, before.Rim - rim) < 0.06f, $"{disc} and {rim} after {before}, minute {minute}");
            before = (disc, rim);
            // A day has 1440 minutes.
            sky.Core.TimeProvider.Jd += 1 / 1440.0;
        }

        // Sample takes places from 0 to 1, so pixels are divided by the size: 150 of 1280 to the
        // right gives 0.617. The weights add up to 1, so that white gives 1.
        static float Grey(Texture picture, Vector2 fromMiddle)
        {
            var colour = picture.Sample(new Vector2(0.5f) + (fromMiddle / new Vector2(picture.Width, picture.Height)));
            return (0.3f * colour.R) + (0.59f * colour.G) + (0.11f * colour.B);
        }
    }

    /// <summary>Neither its flares nor the fading sky tint it. Gold is for who looks at the disc alone.</summary>
    [Theory]
    [InlineData(60, 1, 1)]
    [InlineData(11, 1, 1)]
    [InlineData(6, 1, 1)]
    [InlineData(2, 0.2f, 0.7f)]
    public void The_noon_Sun_is_white_until_one_comes_close(float field, float leastBlue, float mostBlue)
    {
        var sky = Open("2027-06-21 12:00", field);
        sky.Stage.Step(30);
        sky.Save($"sun-noon-{field}");
        using var picture = sky.Stage.Picture();
        // Blue tells white from gold: white has it in full, gold lacks it. In the closest field it
        // has to be between 0.18 and 0.7.
        Assert.InRange(picture.Sample(new(0.5f)).B, leastBlue - 0.02f, mostBlue);
    }

    [Fact]
    public void Flares_follow_the_field_of_view()
    {
        var flares = new NoctovaPro.NxProFlares();
        // The comparison adds both differences, so opacity and size share one tolerance.
        Assert.Equal((0.18f, 0.2318f), Flares.GetOpacityAndSizeByParam(flares.VisibilityInfoArray, 30),
            (a, b) => Math.Abs(a.Item1 - b.Item1) + Math.Abs(a.Item2 - b.Item2) < 1e-4);
        Assert.Equal((0, 0.3f), Flares.GetOpacityAndSizeByParam(flares.VisibilityInfoArray, 0));
    }

    [Fact]
    public void Flares_stand_opposite_to_a_Sun_beside_the_middle()
    {
        var sky = Open("2025-06-15 16:00", 60f);
        var sun = sky.Planet(0).GetDirection(sky.Viewer, sky.Time.Jd, sky.Core.Navigator);
        // The same direction each time. The frames are needed because flares fade in from picture
        // to picture.
        for (var i = 0; i < 40; i++)
        {
            sky.Viewer.LookAt((sun + new Vector3D(0.22, 0.1, 0.12)).Normalized);
            sky.Stage.Step();
        }
        sky.Save("sun-flares");
        using var picture = sky.Stage.Picture();
        var at = sky.OnScreen(sky.Planet(0));
        // Through the middle to the other side: a Sun at (-300, 200) gives (180, -120). The place
        // 60 pixels beside it shows how bright the sky is without a flare.
        var spot = new Vector2((float)at.X, (float)at.Y) * -0.6f;
        Assert.True(Light(picture, spot) > Light(picture, spot + new Vector2(60, 0)) + 0.01f, "no spot of light");
    }

    /// <summary>
    /// Red alone, from 0 to 1, which serves for brightness where the light is nearly white. The
    /// place is counted from the middle and must lie inside the picture.
    /// </summary>
    private static float Light(Texture picture, Vector2 fromMiddle) =>
        picture.Pixels()[(((int)(fromMiddle.Y + (picture.Height / 2f)) * picture.Width) + (int)(fromMiddle.X + (picture.Width / 2f))) * 4] / 255f;

    /// <summary>Its pictures come when they come.</summary>
    private static void AwaitMoon(RunningSky sky)
    {
        var body = SceneObject.FindAny<SolarScript>()!.GetSolarSceneObject(31)!;
        Assert.True(sky.Stage.StepUntil(() => body.BodyObject is { IsReady: true, Opacity: 1 }));

        // It is drawn a frame later.
        sky.Stage.Step(2);
    }

    /// <summary>
    /// Without drawing, it returns before field is used and before the view is turned to the Sun.
    /// </summary>
    private RunningSky Open(string date, float field, Location? place = null, bool draw = true, string? surface = null)
    {
        NoctovaPro.PathManagerTune.Init();
        // Kept so that the replacement below can pass on all names but one. It must call this
        // copy: through the property it would call itself without end.
        var path = PathManager.SurfacePath!;
        if (surface != null)
        {
            // The sky is given up before the path changes, and Begin comes after it, so the Sun is
            // built with the other surface.
            shared.Dispose();
            PathManager.SurfacePath = name => name == "Sun2" ? surface : path(name);
        }
        var sky = shared.Begin(AstroDate.Convert(DateTime.Parse(date, System.Globalization.CultureInfo.InvariantCulture,
            System.Globalization.DateTimeStyles.AssumeUniversal | System.Globalization.DateTimeStyles.AdjustToUniversal))!.Value.Jd, draw: draw);
        if (place != null)
            sky.Core.LocationProvider.CurrentLocation = place;
        if (!draw)
        {
            sky.Stage.Step(10);
            return sky;
        }
        var body = SceneObject.FindAny<SolarScript>()!.GetSolarSceneObject(0)!;
        // Aimed anew in each round, since the place may just have changed and the Sun must stay in
        // view to become ready.
        Assert.True(sky.Stage.StepUntil(() =>
        {
            sky.Viewer.UniversalFieldOfView = field;
            sky.Viewer.LookAt(sky.Planet(0).GetDirection(sky.Viewer, sky.Time.Jd, sky.Core.Navigator));
            return body.BodyObject is { IsReady: true, Opacity: 1 };
        }));
        sky.Stage.Step(40);
        return sky;
    }
}
