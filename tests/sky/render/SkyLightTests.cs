/*
 * Tests how the light of the sky is drawn and which stars it leaves visible, by day, in dusk, over
 * a town and in a total eclipse. Each test builds a SkyStage for a date, turns the view, lets some
 * frames pass, and then reads pixels or asks Faintest for the magnitude of the last star drawn.
 * Changes of clock, view or settings show only after such frames; Picture steps them itself, while
 * Faintest needs a Step before it.
 */
using System.Numerics;
using Ostrel.NoctovaPro;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

public sealed class SkyLightTests
{
    /// <summary>Without a Moon.</summary>
    [Theory]
    [InlineData("2025-06-25 12:00")]
    [InlineData("2025-06-25 21:30")]
    [InlineData("2025-12-20 22:00")]
    public void Each_pixel_has_the_colour_that_the_model_gives(string date)
    {
        using var sky = new SkyStage(date);
        // Stars and Milky Way would add light that the model of the atmosphere does not contain.
        SceneObject.FindAny("StarField")!.Active = SceneObject.FindAny("MilkyWay")!.Active = false;
        sky.Look(300, 30, 90);
        using var picture = sky.Picture();
        var atmosphere = SceneObject.FindAny<StAtmosphere>()!;
        // Leads from the viewer's frame to that of the horizon, in which the atmosphere is asked
        // for its colour.
        var toHorizon = sky.Navigator.LookRotation(sky.Jd).Inverse() * sky.Viewer.Rotation;
        for (var y = 20; y < 800; y += 95)
            for (var x = 20; x < 1280; x += 155)
            {
                // The ray through the middle of the pixel. The 640 is half the width divided by
                // the tangent of 45 degrees, so it holds only for the field of 90 set above. Rows
                // count downwards, hence 400 - y.
                var direction = toHorizon * new Vector3D((x + 0.5 - 640) / 640, (400 - y - 0.5) / 640, 1);
                var (found, expected) = (picture.At(x, y), atmosphere.ColorAsDrawn(direction));
                Assert.InRange(Vector3.Distance(found, new Vector3(expected.R, expected.G, expected.B)), 0, 0.015);
            }
    }

    /// <summary>Three pixels over the horizon and three below it, away from its letters: by day and dusk there is ground, by night and without a horizon
    /// sky.</summary>
    [Theory]
    [InlineData("2025-06-25 12:00", true, true)]
    [InlineData("2025-12-20 16:20", true, true)]
    [InlineData("2025-12-20 16:20", false, false)]
    [InlineData("2025-12-20 22:00", true, false)]
    public void The_ground_begins_with_a_sharp_edge(string date, bool hasHorizon, bool hasGround)
    {
        using var sky = new SkyStage(date);
        SceneObject.FindAny("StarField")!.Active = SceneObject.FindAny("MilkyWay")!.Active = false;
        sky.Settings.Horizon.Value = hasHorizon;
        // At altitude 0 the horizon runs through the middle of the picture, between rows 399 and
        // 400.
        sky.Look(200, 0, 60);
        using var picture = sky.Picture($"ground-{date[..10]}-{hasHorizon}");
        foreach (var x in (int[])[40, 700, 1240])
        {
            var (above, below) = (picture.At(x, 396), picture.At(x, 403));
            // The 0.02 keeps the quotient steady at night, when both pixels are nearly black and
            // noise would decide.
            Assert.InRange((below.Y + 0.02f) / (above.Y + 0.02f), hasGround ? 0.5f : 0.85f, hasGround ? 0.75f : 1.2f);
        }
    }

    /// <summary>By how deep the Sun stands, without a Moon: each within half a magnitude.</summary>
    [Theory]
    [InlineData(-10, -9)]
    [InlineData(5, 0)]
    [InlineData(6, 1)]
    [InlineData(7, 1.9)]
    [InlineData(8, 2.7)]
    [InlineData(9, 3.4)]
    [InlineData(10, 4.1)]
    [InlineData(12, 5.3)]
    [InlineData(14, 6)]
    [InlineData(16, 6.4)]
    public void Stars_come_out_one_after_another(double depth, double faintest)
    {
        using var sky = new SkyStage("2025-01-28 12:00");
        // Goes on from noon in steps of half a minute until the Sun is low enough. A depth of -10
        // thus means a Sun 10 degrees up, where no star is expected.
        while (sky.Objects.Sun!.GetAltitude(sky.Jd, sky.Navigator) > -depth)
            sky.Jd += 1 / 2880.0;
        sky.Look(240, 40);
        sky.Step(2);
        Assert.Equal(faintest, Faintest(), 0.5);

        sky.Settings.AtmosphereVisible.Value = false;
        sky.Step(2);
        // Without the atmosphere the limit is the same at any depth of the Sun.
        Assert.Equal(6, Faintest(), 0.25);
    }

    /// <summary>By the height of the Sun, far from it: by day those that the eye alone has in dusk. Beside the Sun there are none.</summary>
    [Theory]
    [InlineData("2025-06-25 12:00", 1.5, 3.5)]
    [InlineData("2025-06-25 19:00", 1.5, 3.5)]
    [InlineData("2025-06-25 20:30", 3.5, 6)]
    [InlineData("2025-06-25 21:20", 7, 11)]
    public void By_day_a_telescope_shows_the_brightest_stars(string date, double least, double most)
    {
        using var sky = new SkyStage(date);
        sky.Look(0, 40, 2);
        sky.Step(2);
        Assert.InRange(Faintest(), least, most);
        var sun = sky.Objects.Sun!;
        // With the Sun below 5 degrees the dark sky far from it is all there is to test.
        if (sun.GetAltitude(sky.Jd, sky.Navigator) is var height && height < 5)
            return;
        sky.Look(sun.GetAzimuth(sky.Jd, sky.Navigator), height, 2);
        sky.Step(2);
        Assert.Equal(-9, Faintest());
    }

    [Fact]
    public void The_lights_of_a_town_take_the_faint_stars_and_leave_the_bright()
    {
        using var sky = new SkyStage("2025-01-12 20:20");
        sky.Look(150, 30);
        sky.Step(2);
        var stars = SceneObject.FindAny<NxProStarsScript>()!;
        // Kept from before the town lights, for the magnitude of Sirius, to show below that its
        // shine does not change at all while the limit falls to 4.
        var sirius = stars.Shine(-1.46f);
        sky.Settings.ConsiderLightPollution.Value = true;
        sky.Settings.LightPollution.Value = 0.95f;
        sky.Step(2);
        Assert.Equal((4, sirius), (MathF.Round(Faintest()), stars.Shine(-1.46f)));
    }

    [Fact]
    public void Without_a_sound_star_index_the_sky_has_no_stars_and_all_else()
    {
        var lines = new List<string>();
        using var sky = new SkyStage("2025-01-12 20:20", beforeScene: () =>
        {
            // Spoils one byte in the loaded array itself. This has to happen before the scene
            // loads and reads the index, which is what beforeScene is for.
            Resources.Load<byte[]>("catalogs/StarsIndex")![7] = 1;
            Log.Written += (_, line, _) => lines.Add(line);
        });
        sky.Look(150, 30);
        // As around each photo.
        (sky.Settings.TemporarilyDisableEffects.Value, sky.Settings.TemporarilyDisableEffects.Value) = (true, false);
        using var picture = sky.Picture();
        // One line in all: neither the frames nor the switching of the effects may report the
        // failure again.
        Assert.Single(lines, line => line.StartsWith("No star field", StringComparison.Ordinal));
        // Betelgeuse stands at this pixel in StarFieldTests, with the same date and view. Little
        // red says that the star is missing, and some blue that the sky is still drawn.
        Assert.InRange(picture.At(459, 216).X, 0, 0.1f);
        Assert.InRange(picture.At(459, 216).Z, 0.02f, 0.2f);
    }

    [Fact]
    public void A_total_eclipse_darkens_the_day()
    {
        // A place in the path of totality, given as latitude and longitude.
        using var sky = new SkyStage("2017-08-21 17:00", new Location(36.97, -87.67, 0));
        Assert.InRange(Vector3.Distance(At("17:00", 89.9), new(0.35f, 0.51f, 0.84f)), 0, 0.03);

        // The light goes within the last half minute, and comes back as fast.
        Assert.InRange(At("18:23:50", 89.9).Z, 0.55f, 1);
        Assert.InRange(At("18:28:00", 89.9).Z, 0.55f, 1);

        // As dark as a dusk with the Sun 8 degrees down, also in a telescope.
        foreach (var field in (float[])[90, 2])
            Assert.InRange(Vector3.Distance(At("18:25:30", 89.9, field: field), new(0.1f, 0.14f, 0.27f)), 0, 0.03);

        // Behind the shadow's edge it is day, wherever one looks.
        foreach (var azimuth in (double[])[45, 135, 225, 315])
            Assert.True(At("18:25:30", 0.5, azimuth) is var low && low.X > 1.5f * low.Z, $"no sunset at {azimuth}: {low}");

        // The clock is set before the view, as Look builds its rotation for the current date.
        // Returns the colour in the middle of the picture.
        Vector3 At(string time, double altitude, double azimuth = 180, float field = 90)
        {
            sky.Set("2017-08-21 " + time);
            sky.Look(azimuth, altitude, field);
            using var picture = sky.Picture($"eclipse{time.Replace(":", "")}-{altitude:0}-{azimuth}-{field}");
            return picture.At(640, 400);
        }
    }

    /// <summary>Magnitude of the faintest star that is drawn; -9 for none.</summary>
    private static float Faintest()
    {
        // A star is a quad of four vertices, with its magnitude in the Z of their normals. Stars
        // in a mesh go from bright to faint, so the last quad drawn, for 100 quads the one at
        // vertex 396, has the faintest. Meshes that draw nothing are left out.
        var stars = SceneObject.FindAny<NxProStarsScript>()!;
        return stars.Stars.Take(stars.UsualBuffers).Where(mesh => mesh.Renderer.Quads > 0)
            .Select(mesh => mesh.SharedMesh!.Normals[4 * (mesh.Renderer.Quads - 1)].Z).DefaultIfEmpty(-9).Max();
    }
}
