/*
 * Measures pixels round the Sun in drawn pictures: its halo, flares, glare, colour and grain. Open
 * starts a sky of its own for each test and waits until the Sun is fully drawn; the test disposes
 * of it. Look then puts the Sun at a chosen distance from the middle, a step draws that, and At
 * reads a pixel counted from where the Sun stands now. Look works from the present time and field,
 * so tests set these and step before they call it.
 */
using System.Globalization;
using System.Numerics;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>What the Sun's light does in the picture while the view turns, time goes on and colours change.</summary>
public sealed class SunLightTests
{
    // 15 June 2025 over Greenwich.
    private const double Afternoon = 2460842.125, Night = 2460842.45;

    /// <summary>Turned by 40 pixels a frame: light that lags behind would lie beside the Sun.</summary>
    [Fact]
    public void The_light_stays_on_the_Sun_and_turns_red_with_it()
    {
        using var sky = Open(Afternoon, 4);
        var before = Ring(sky);
        // Two dark rings would be alike too, so there must be light before they are compared.
        Assert.True(before.Average() > 60, "no light round the disc");
        // One frame for each turn, with no time to settle. The last one puts the Sun 480 pixels
        // left of the middle, which the check below allows ten pixels either way.
        for (var i = 1; i <= 12; i++)
        {
            Look(sky, i * 40, i * 10);
            sky.Stage.Step();
        }
        Assert.InRange(sky.OnScreen(sky.Planet(0)).X, -490, -470);
        var after = Ring(sky);

        // The ecliptic crosses some of the places.
        Assert.True(before.Zip(after).Count(pair => Math.Abs(pair.Second - pair.First) <= 12) >= 9,
            $"{string.Join(' ', before)} became {string.Join(' ', after)}");

        sky.Settings.NightMode.Value = true;
        // A single step: colours must have changed in the next picture.
        sky.Stage.Step();
        using var picture = sky.Stage.Picture();
        Assert.True(At(picture, sky, default, 0) > 150, "the Sun is gone");
        // Green has to be low in the whole square round the Sun, in the disc as in its halo, while
        // red stays high in the middle.
        for (var y = -80; y <= 80; y += 4)
            for (var x = -80; x <= 80; x += 4)
                Assert.InRange(At(picture, sky, new(x, y), 1), 0, 60);
    }

    [Fact]
    public void Flares_fade_beyond_the_edge_and_there_are_none_below_the_horizon()
    {
        using var sky = Open(Afternoon, 60);
        // Flares fade from picture to picture.
        sky.Stage.SkipsPictures = false;
        Look(sky, 600, 0);
        sky.Stage.Step(30);
        var full = Opacity();
        Assert.Equal(0.3f, full, 0.01f);

        // The Sun itself is gone at once.
        Look(sky, 900, 0);
        // After 8 frames 30 to 70 percent of the full opacity must be left, about 0.09 to 0.21 of
        // 0.3. After 17 frames it must be exactly zero.
        sky.Stage.Step(8);
        Assert.False(SceneObject.FindAny<SolarScript>()!.GetSolarSceneObject(0)!.SceneObject.Active);
        Assert.InRange(Opacity(), full * 0.3f, full * 0.7f);
        sky.Stage.Step(9);
        Assert.Equal(0, Opacity());

        // A new record of the Sun gets flares too.
        SceneObject.FindAny<SolarScript>()!.RefreshSolarObjects(SkyObjectType.Planet, [sky.Planet(0)]);

        sky.Core.TimeProvider.Jd = Night;
        sky.Stage.Step(2);
        // The Sun would stand well inside the window, so only the horizon can be what hides flares
        // and glare.
        Look(sky, 100, 0);
        sky.Stage.Step(30);
        // Opacity also gives 0 when there are no flares at all. This makes sure that the next
        // check reads real ones.
        Assert.NotNull(SceneObject.FindAny<NoctovaPro.NxProFlares>());
        Assert.Equal(0, Opacity());
        Assert.False(SceneObject.FindAny<SunGlare>()!.SceneObject.Get<MeshRenderer>()!.Enabled);

        static float Opacity() => SceneObject.FindAny<NoctovaPro.NxProFlares>()?.SceneObject.Get<MeshRenderer>()!.SharedMaterial!.Float("_Opacity") ?? 0;
    }

    /// <summary>22 July 2028 over Sydney, from the first bite until it is total: for the naked eye the Sun blinds to the last seconds.</summary>
    [Fact]
    public void Its_glare_shrinks_while_the_Moon_covers_it()
    {
        using var sky = Open(2461974.6, 60);
        sky.Core.LocationProvider.CurrentLocation = new Location(-33.87, 151.21, 0, "Australia/Sydney", Location.Type.User);
        // Captions and the line of the ecliptic could be counted as white pixels.
        sky.Settings.ObjectCaptions.Value = sky.Settings.Ecliptic.Value = false;
        foreach (var field in (float[])[60, 20])
        {
            // Starts anew for each field, so the first moment has no upper limit.
            var before = int.MaxValue;
            foreach (var (time, magnitude) in new (string, double)[] { ("02:45", -26.7), ("03:00", -26.6), ("03:30", -25.9), ("03:50", -24.4), ("03:57", -22.5),
                ("03:59", -20), ("03:59:24", -18), ("03:59:40", double.PositiveInfinity) })
            {
                const DateTimeStyles Utc = DateTimeStyles.AssumeUniversal | DateTimeStyles.AdjustToUniversal;
                // The text is read as Universal Time and kept so, whatever zone the machine is in.
                sky.Core.TimeProvider.Jd = AstroDate.Convert(DateTime.Parse("2028-07-22 " + time, CultureInfo.InvariantCulture, Utc))!.Value.Jd;
                sky.Viewer.UniversalFieldOfView = field;
                // Look needs the new time and field, so a step goes before it, and another after
                // it draws the new direction.
                sky.Stage.Step(2);
                Look(sky, 0, 0);
                sky.Stage.Step(2);
                // Larger magnitudes are fainter. Infinity stands for no sunlight at all, and no
                // finite value comes within the tolerance of it.
                Assert.Equal(magnitude, SkyBehind.Atmosphere!.SunMagnitude, 0.25);
                sky.Save($"blinding-{field}-{time.Replace(":", "")}");
                using var picture = sky.Stage.Picture();
                var white = 0;
                // Counts nearly white pixels among the 14400 of a square round the Sun.
                for (var y = -60; y < 60; y++)
                    for (var x = -60; x < 60; x++)
                        white += At(picture, sky, new(x, y), 0) > 250 ? 1 : 0;
                // Each moment may have at most 5 percent more white than the one before: after
                // 1000, up to 1050. Some must be left even in totality.
                Assert.InRange(white, time == "03:59:40" ? 50 : 250, before * 1.05);
                before = white;
            }
        }
    }

    /// <summary>24 December 2026 over Greenwich, twelve minutes before sunset.</summary>
    [Fact]
    public void A_setting_Sun_is_red_at_every_field_and_outshines_its_sky()
    {
        using var sky = Open(2461399.158, 60);
        sky.Settings.ObjectCaptions.Value = sky.Settings.Ecliptic.Value = false;
        // The wide view comes first, as the measure for the sky in the closer ones.
        var wide = Colours(60);
        foreach (var field in (float[])[15, 5])
        {
            var (disc, air) = Colours(field);

            // The closer one looks, the darker is the sky, in the same tone.
            Assert.True(air.X > air.Y && air.Y > air.Z && air.X < wide.Air.X + 5, $"{air} at {field}, {wide.Air} in a wide one");
            // The disc must be more than red: its red has to exceed its green by more than in the
            // air beside it.
            Assert.True(disc is { X: > 230, Y: < 170, Z: < 90 } && disc.X - disc.Y > air.X - air.Y, $"{disc} in {air} at {field}");
        }

        (Vector3 Disc, Vector3 Air) Colours(float field)
        {
            sky.Viewer.UniversalFieldOfView = field;
            sky.Stage.Step(2);
            Look(sky, 0, 0);
            sky.Stage.Step(40);
            sky.Save($"setting-{field}");
            using var picture = sky.Stage.Picture();
            // Grows with the disc, so that the place stays clear of it at every field: a disc 20
            // pixels wide gives (10 + 8) * 3 = 54 pixels.
            var beside = new Vector2(((sky.Viewer.PixelSize(sky.Planet(0), sky.Time.Jd) / 2) + 8) * 3, 5);
            return (Colour(new(2, 2)), Colour(beside));

            Vector3 Colour(Vector2 place) => new(At(picture, sky, place, 0), At(picture, sky, place, 1), At(picture, sky, place, 2));
        }
    }

    [Fact]
    public void Its_grain_moves()
    {
        using var sky = Open(Afternoon, 0.65f);
        using var before = sky.Stage.Picture();
        sky.Stage.Step(90);
        using var after = sky.Stage.Picture();
        // Change adds up the differences without their sign, light with it. Grain that only moves
        // gives much of the first and little of the second.
        var (change, light) = (0, 0);
        // 100 by 100 places, hence the division by 10000. The limit of 3000 is an average of 0.3
        // levels for each place.
        for (var y = -150; y < 150; y += 3)
        {
            for (var x = -150; x < 150; x += 3)
            {
                change += Math.Abs(At(after, sky, new(x, y), 1) - At(before, sky, new(x, y), 1));
                light += At(after, sky, new(x, y), 1) - At(before, sky, new(x, y), 1);
            }
        }
        // It is fine and weak; a still one wouldn't change at all.
        Assert.True(change >= 3000, $"changed by {change / 10000f}");
        Assert.InRange(light / 10000f, -3, 3);
    }

    /// <summary>Green, five pixels outside the disc, all round.</summary>
    private static int[] Ring(RunningSky sky)
    {
        using var picture = sky.Stage.Picture();
        var radius = (sky.Viewer.PixelSize(sky.Planet(0), sky.Time.Jd) / 2) + 5;
        // Twelve places 30 degrees apart, in a fixed order, so that two rings can be compared
        // place by place.
        return [.. Enumerable.Range(0, 12)
            .Select(i => At(picture, sky, radius * new Vector2(MathF.Cos(i * MathF.Tau / 12), MathF.Sin(i * MathF.Tau / 12)), 1))];
    }

    /// <summary>
    /// OnScreen counts from the middle of the window, so half the picture is added. With the Sun at
    /// (-480, 0) in 1280 by 800 this is column 160 of row 400, and its four bytes begin at (400 *
    /// 1280 + 160) * 4 = 2048640. The place must lie inside the picture, for a column beyond the
    /// edge would give a pixel of another row.
    /// </summary>
    private static int At(Texture picture, RunningSky sky, Vector2 fromSun, int channel)
    {
        var sun = sky.OnScreen(sky.Planet(0));
        var (x, y) = ((int)(sun.X + fromSun.X + (picture.Width / 2f)), (int)(sun.Y + fromSun.Y + (picture.Height / 2f)));
        return picture.Pixels()[(((y * picture.Width) + x) * 4) + channel];
    }

    /// <summary>The Sun stands so many pixels left of the middle and below it.</summary>
    private static void Look(RunningSky sky, float right, float up)
    {
        var sun = sky.Planet(0).GetDirection(sky.Viewer, sky.Time.Jd, sky.Core.Navigator);
        var zenith = sky.Core.Navigator.LookRotation(sky.Time.Jd) * new Vector3D(0, 1, 0);
        var aside = Vector3D.Cross(zenith, sun).Normalized;
        // One pixel as a tangent. With Tan 0.5 and a height of 800 it is 0.00125, so 480 pixels
        // add 0.6 of the unit vector towards the Sun, at right angles to it.
        var pixel = sky.Viewer.Tan / (sky.Stage.Picture().Height / 2);
        sky.Viewer.LookAt((sun + (aside * (right * pixel)) + (Vector3D.Cross(sun, aside) * (up * pixel))).Normalized);
    }

    /// <summary>
    /// The caller owns the sky and has to dispose of it.
    /// </summary>
    private static RunningSky Open(double jd, float field)
    {
        NoctovaPro.PathManagerTune.Init();
        var sky = new RunningSky(jd, draw: true);
        var body = SceneObject.FindAny<SolarScript>()!.GetSolarSceneObject(0)!;
        // Field and direction are set again before each look at the body, so that the Sun stays in
        // view until it is ready and has faded in. The 40 steps after that let the rest settle.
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
