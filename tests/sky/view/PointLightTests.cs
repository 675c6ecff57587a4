/*
 * Measures how planets, moons, stars and a comet look as points of light, by reading pixels of the
 * drawn sky or by asking PixelSize and StarlikePoint. Each test begins the shared sky at a fixed
 * moment and aims at a body again before each step, so that it stays in the middle, where LightOf
 * and BrightnessAt do their measuring. Dispose ends the sky after each test case, while the
 * fixture itself lives for the whole class. Tests that read no pixels begin the sky without
 * drawing.
 */
using System.Numerics;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>Planets among the stars, by the light that each adds to the picture.</summary>
public sealed class PointLightTests(SharedSky shared) : IClassFixture<SharedSky>, IDisposable
{
    public void Dispose() => shared.End();

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Planets_and_stars_follow_each_other_by_magnitude(bool inRedLight)
    {
        // 19 February 2027, 22:00 UTC.
        var sky = shared.Begin(2461456.4166666665, draw: true);
        // Captions, ecliptic, constellation images and lines would add light of their own to the
        // square that LightOf sums up, and twinkling would make it depend on the frame.
        sky.Settings.ObjectCaptions.Value = false;
        sky.Settings.Ecliptic.Value = false;
        sky.Settings.StarTwinkling.Value = false;
        sky.Settings.NightMode.Value = inRedLight;
        sky.Settings.ConstellationImageVisible.Value = sky.Settings.ConstellationGraphVisible.Value = false;
        // Ordered from the brightest to the faintest. The loop at the end relies on this order.
        var bodies = new (string Name, SkyObject Object)[]
        {
            ("Jupiter", sky.Planet(5)), ("Sirius", Star(32349)), ("Mars", sky.Planet(4)), ("Procyon", Star(37279)), ("Regulus", Star(49669)),
        };
        // Blue stars lose more of their light than a planet does.
        if (inRedLight)
            bodies = [.. bodies.Where(one => one.Name != "Sirius")];
        var light = new List<double>();
        foreach (var (name, body) in bodies)
        {
            // Thirty frames at the same field let the view settle after the previous body. The
            // last of them is the one measured.
            for (var i = 0; i < 30; i++)
            {
                sky.Viewer.UniversalFieldOfView = 90;
                sky.Viewer.LookAt(body.GetDirection(sky.Viewer, sky.Time.Jd, sky.Core.Navigator));
                sky.Stage.Step();
            }
            sky.Save((inRedLight ? "red-point-" : "point-") + name);
            using var picture = sky.Stage.Picture();
            light.Add(LightOf(picture));
        }
        // Each body must give strictly less light than the one before it. The message lists all
        // sums, so a failure shows the whole order.
        for (var i = 1; i < light.Count; i++)
            Assert.True(light[i] < light[i - 1], string.Join(", ", bodies.Zip(light, static (body, sum) => $"{body.Name} {sum:0}")));

        SkyObject Star(int id) => sky.Objects.SkyObject(SkyObjectType.Star, id)!;
    }

    /// <summary>10 February 2027: Ganymede has the magnitude 5, and a star of the eighth stands beside Jupiter.</summary>
    [Fact]
    public void A_moon_outshines_a_fainter_star()
    {
        var sky = shared.Begin(2461447.4583333335, draw: true);
        sky.Settings.ObjectCaptions.Value = sky.Settings.Ecliptic.Value = sky.Settings.StarTwinkling.Value = false;
        sky.Settings.ConstellationImageVisible.Value = sky.Settings.ConstellationGraphVisible.Value = false;
        var (moon, star) = (Light(sky.Objects.SolarObjects().First(one => one.Name == "Ganymede")), Light(sky.Objects.SkyObject(SkyObjectType.Star, 47211)!));
        // Three magnitudes are a factor of about 16 in real light. The test asks only for 1.2 in
        // the picture.
        Assert.True(moon > 1.2 * star, $"{moon} {star}");

        double Light(SkyObject body)
        {
            // From star to star one looks in a wide field.
            for (var i = 0; i < 90; i++)
            {
                sky.Viewer.UniversalFieldOfView = i < 30 ? 30 : 0.5f;
                sky.Viewer.LookAt(body.GetDirection(sky.Viewer, sky.Time.Jd, sky.Core.Navigator));
                sky.Stage.Step();
            }
            sky.Save("moon-" + body.Name);
            using var picture = sky.Stage.Picture();
            return LightOf(picture);
        }
    }

    [Fact]
    public void A_great_comet_has_a_head_brighter_than_Elnath()
    {
        // C/2020 F3 on 10 July 2020, 02:00 UTC, from 50 N, 10 E.
        var sky = shared.Begin(2459040.5833333335, draw: true);
        // Set after Begin, which starts the sky for this test.
        sky.Core.LocationProvider.CurrentLocation = new Location(50, 10, 0, "Europe/Berlin", Location.Type.User);
        sky.Settings.ObjectCaptions.Value = false;
        sky.Settings.StarTwinkling.Value = false;
        sky.Settings.ConstellationImageVisible.Value = sky.Settings.ConstellationGraphVisible.Value = false;
        // Names can be null, and comparing with true makes such a body count as no match.
        var comet = sky.Objects.SolarObjects().First(one => one.Name?.Contains("2020 F3", StringComparison.Ordinal) == true);
        // LightOf counts light within 18 pixels of the middle and takes what lies farther out as
        // background, so the comet is judged by its head and not by the length of its tail.
        var (head, star) = (Light(comet), Light(sky.Objects.SkyObject(SkyObjectType.Star, 25428)!));
        Assert.True(head > star, $"{head} {star}, magnitude {sky.Viewer.Magnitude(comet)}");

        double Light(SkyObject body)
        {
            for (var i = 0; i < 70; i++)
            {
                sky.Viewer.UniversalFieldOfView = 60;
                sky.Viewer.LookAt(body.GetDirection(sky.Viewer, sky.Time.Jd, sky.Core.Navigator));
                sky.Stage.Step();
            }
            sky.Save("comet-" + body.Type);
            using var picture = sky.Stage.Picture();
            return LightOf(picture);
        }
    }

    /// <summary>Names, marks and clicks go by the size that is told. In the picture a third of the light is left at its rim.</summary>
    [Fact]
    public void The_size_that_is_told_is_the_one_that_is_seen()
    {
        var sky = shared.Begin(2461456.4166666665, draw: true);
        sky.Settings.ObjectCaptions.Value = sky.Settings.Ecliptic.Value = sky.Settings.StarTwinkling.Value = false;
        sky.Settings.ConstellationImageVisible.Value = sky.Settings.ConstellationGraphVisible.Value = false;
        // Pairs of body and field in degrees, from wide fields to narrow ones, for planets and
        // stars alike.
        foreach (var (body, field) in new (SkyObject, float)[]
            { (sky.Planet(5), 90), (sky.Planet(5), 4), (sky.Planet(5), 0.5f), (sky.Planet(4), 20), (sky.Planet(7), 1.5f), (Star(32349), 90), (Star(49669), 4) })
        {
            for (var i = 0; i < 30; i++)
            {
                sky.Viewer.UniversalFieldOfView = field;
                sky.Viewer.LookAt(body.GetDirection(sky.Viewer, sky.Time.Jd, sky.Core.Navigator));
                sky.Stage.Step();
            }

            using var picture = sky.Stage.Picture();
            // Goes outward pixel by pixel to the first radius darker than 85 of 255 and doubles it
            // to a diameter. If nothing within 59 pixels is that dark, First throws.
            var seen = 2 * Enumerable.Range(0, 60).First(radius => BrightnessAt(picture, radius) < 255 / 3.0);
            // Allows two pixels and a fifth of the seen size: at 20 seen pixels the told size may
            // be off by 6.
            Assert.True(Math.Abs(sky.Viewer.PixelSize(body, sky.Time.Jd) - seen) <= 2 + (0.2 * seen),
                $"{body.Name} at {field}: {sky.Viewer.PixelSize(body, sky.Time.Jd)}, seen {seen}");
        }

        SkyObject Star(int id) => sky.Objects.SkyObject(SkyObjectType.Star, id)!;
    }

    [Fact]
    public void Zooming_in_the_glare_shrinks_into_the_disc()
    {
        var sky = shared.Begin(2461456.4166666665, draw: true);
        sky.Settings.ObjectCaptions.Value = false;
        var jupiter = sky.Planet(5);
        var glare = new List<(float Field, double Pixels)>();
        foreach (var field in (ReadOnlySpan<float>)[60, 20, 8, 4, 2.5f, 1.8f, 1.5f, 1.2f, 1, 0.7f])
        {
            Follow(sky, jupiter, field);
            sky.Save($"zoom-{field:00.0}");
            using var picture = sky.Stage.Picture();
            // The radius of the true disc in pixels: half the angular size in degrees, times the
            // pixels per degree. A disc of 0.0125 degrees at a field of 1 degree and a height of
            // 800 has a radius of 5.
            var disc = double.RadiansToDegrees(jupiter.AngularSize(sky.Time.Jd, sky.Core.Navigator)) / 2 * picture.Height / sky.Viewer.FieldOfView;
            // The edge of the glare is where the light falls below a quarter of that in the
            // middle. It is relative, because the brightness of the middle may change with the
            // field.
            var faint = BrightnessAt(picture, 0) / 4;
            glare.Add((field, Enumerable.Range(0, 60).First(radius => BrightnessAt(picture, radius) < faint) - disc));
        }

        // How far it reaches beyond the limb: in the end no farther than the eye takes for softness.
        var told = string.Join(", ", glare);
        Assert.True(glare[0].Pixels > 8 && glare[^1].Pixels < 2.5, told);
        // From one field to the next the glare may reach at most 2.5 pixels farther, which leaves
        // room for radii found in whole pixels.
        Assert.True(glare.Zip(glare.Skip(1)).All(static step => step.Second.Pixels < step.First.Pixels + 2.5), told);
    }

    /// <summary>From the star to the globe, as it is seen and as names and clicks are told.</summary>
    [Theory]
    [InlineData(5)]
    [InlineData(2)]
    [InlineData(4)]
    [InlineData(7)]
    public void Coming_nearer_nobody_sees_a_planet_shrink(int id)
    {
        var sky = shared.Begin(2461456.4166666665, draw: true);
        sky.Settings.ObjectCaptions.Value = sky.Settings.Ecliptic.Value = false;
        // At 22:00 UTC it is about 05:00 by the Sun at 105 degrees east. Venus is a morning star
        // at this date, so it needs that place, while the others are seen from longitude 0.
        sky.Core.LocationProvider.CurrentLocation = new(0, id == 2 ? 105 : 0, 10, "UTC", Location.Type.User);
        var (planet, widest, told) = (sky.Planet(id), (Seen: 0f, Told: 0f), new List<string>());
        foreach (var field in (ReadOnlySpan<float>)[8, 4, 3, 2.5f, 2, 1.6f, 1.3f, 1.1f, 0.95f, 0.8f, 0.7f, 0.6f, 0.5f, 0.4f, 0.3f, 0.2f])
        {
            Follow(sky, planet, field);
            sky.Save($"nearer-{planet.Name}-{field:00.00}");
            using var picture = sky.Stage.Picture();
            // The seen width is twice a whole radius and moves in steps of two pixels, while the
            // told one is continuous. That is why the seen one gets the wider tolerance below.
            var now = (Seen: 2f * Enumerable.Range(0, 100).First(radius => BrightnessAt(picture, radius) < 255 / 3.0),
                Told: sky.Viewer.PixelSize(planet, sky.Time.Jd));
            told.Add($"{field}: {now.Seen}, {now.Told:0.0}");
            // Running maxima, so a slow loss over several fields is noticed as well as a sudden
            // one.
            widest = (Math.Max(widest.Seen, now.Seen), Math.Max(widest.Told, now.Told));
            // The seen width may fall to 80 percent of the widest so far, the told one to 95.
            // After a widest of 20 seen pixels, 14 counts as shrinking.
            if (now.Seen < 0.8f * widest.Seen || now.Told < 0.95f * widest.Told)
                told.Add("shrinks");
        }
        // Checked only after the last field, so the message holds the whole series and not just
        // the first bad step.
        Assert.False(told.Contains("shrinks"), string.Join("; ", told));
    }

    /// <summary>The disc of a crescent is wide, and yet little of it shines: the glare goes no sooner for that. October 2026 to February 2027.</summary>
    [Theory]
    [InlineData(2, 2461328.5, 0.04)]
    [InlineData(2, 2461360.5, 0.14)]
    [InlineData(2, 2461400.5, 0.45)]
    [InlineData(1, 2461442.5, 0.41)]
    [InlineData(1, 2461452.5, 0.03)]
    public void A_crescent_that_comes_out_of_its_glare_looks_no_smaller(int id, double jd, double lit)
    {
        // The sky is begun anew for each scale, as the scale is given to Begin.
        foreach (var scale in (ReadOnlySpan<float>)[1, 1.5f, 2, 3])
        {
            var sky = shared.Begin(jd, scale: scale);
            var (planet, widest) = (sky.Planet(id), 0f);
            // Makes sure that the date really shows the phase the case is about, to within 0.02 of
            // the lit part.
            Assert.Equal(lit, planet.Illumination(sky.Objects.Sun!, sky.Time.Jd, sky.Core.Navigator), 0.02);
            // Narrows by 5 percent a step, from 8 degrees to 0.04, in about a hundred steps.
            for (var field = 8f; field > 0.04f; field *= 0.95f)
            {
                sky.Viewer.UniversalFieldOfView = field;
                sky.Viewer.LookAt(planet.GetDirection(sky.Viewer, sky.Time.Jd, sky.Core.Navigator));
                sky.Stage.Step();
                var now = sky.Viewer.PixelSize(planet, sky.Time.Jd);
                // At most a thousandth may be lost from one step to the next. In the first step
                // the size only has to be more than zero.
                Assert.True(now > 0.999f * widest, $"{now} after {widest}, at {field} degrees and {scale} pixels a point");
                // Holds the size of the last step, not the largest of all.
                widest = now;
            }
        }
    }

    /// <summary>Venus on 16 November 2026. From the middle of the disc it would lie on the night, between the horns.</summary>
    [Fact]
    public void The_glare_of_a_crescent_comes_from_its_rim()
    {
        var sky = shared.Begin(2461360.5, draw: true);
        sky.Settings.ObjectCaptions.Value = sky.Settings.Ecliptic.Value = false;
        sky.Core.LocationProvider.CurrentLocation = new(0, 0, 10, "UTC", Location.Type.User);
        Follow(sky, sky.Planet(2), 0.8f);
        // The glare is to be judged beside the finished globe, so its pictures must have arrived.
        Assert.True(sky.Stage.StepUntil(static () => !SceneObject.FindAny<SolarScript>()!.AwaitsGlobes));
        // While waiting nobody aimed at Venus, so the view is set again and the fades get their
        // frames.
        Follow(sky, sky.Planet(2), 0.8f);
        using var picture = sky.Stage.Picture();
        const int Reach = 20;
        // Finds the centre of light: each pixel's offset from the middle is weighted with its
        // first channel, and the sum is divided by all the light.
        var (sum, middle) = (0f, Vector2.Zero);
        for (var y = -Reach; y < Reach; y++)
            for (var x = -Reach; x < Reach; x++)
            {
                // Offsets run from -20 to 19. Adding a half takes the middle of each pixel, so -1
                // and 0 become -0.5 and 0.5 and an even square balances at zero.
                var light = picture.Pixels()[((((picture.Height / 2) + y) * picture.Width) + (picture.Width / 2) + x) * 4];
                (sum, middle) = (sum + light, middle + (light * new Vector2(x + 0.5f, y + 0.5f)));
            }
        // Glare from the middle of the disc would pull this distance towards 0. From the lit rim
        // it lies 4 to 10 pixels out.
        Assert.InRange((middle / sum).Length(), 4, 10);
    }

    /// <summary>10 February 2027, 00:06 UTC: all four stand on one side, the nearest close to the disc.</summary>
    [Fact]
    public void No_moon_looks_wider_than_its_planet()
    {
        var sky = shared.Begin(2461446.5041666665, draw: true);
        var jupiter = sky.Planet(5);
        var moons = sky.Objects.SolarObjects().Where(one => one is { IsMoon: true, Name: "Io" or "Europa" or "Ganymede" or "Callisto" }).ToList();
        // Assert.All passes on an empty list, so a moon that is missing or named otherwise must
        // fail here.
        Assert.Equal(4, moons.Count);
        // From 4 degrees to 0.3 in steps of 7 percent, so the change from point to disc is met at
        // many sizes.
        for (var field = 4f; field > 0.3f; field *= 0.93f)
        {
            for (var i = 0; i < 3; i++)
            {
                sky.Viewer.UniversalFieldOfView = field;
                sky.Viewer.LookAt(jupiter.GetDirection(sky.Viewer, sky.Time.Jd, sky.Core.Navigator));
                sky.Stage.Step();
            }
            var planet = sky.Viewer.PixelSize(jupiter, sky.Time.Jd);
            Assert.All(moons, moon => Assert.True(sky.Viewer.PixelSize(moon, sky.Time.Jd) < planet,
                $"{moon.Name} at {field}: {sky.Viewer.PixelSize(moon, sky.Time.Jd)}, Jupiter {planet}"));
        }
    }

    [Fact]
    public void By_day_only_what_is_chosen_is_marked()
    {
        // 19 February 2027, noon UTC.
        var sky = shared.Begin(2461456);
        sky.Stage.Step(3);
        var seen = sky.Objects.SolarObjects().Where(one => StarlikePoint.IsSeen(one, sky.Viewer)).ToList();
        // Earth is left out of the comparison. Of the other bodies of the solar system only Moon
        // and Sun may be seen.
        Assert.Equal(["Moon", "Sun"], seen.Select(one => one.Name).Except(["Earth"]).Order());
        var ceres = sky.Objects.SolarObjects().First(one => one.Name == "Ceres");
        sky.Selected = ceres;
        // Being chosen is enough, and it counts at once: no step lies between choosing and asking.
        Assert.True(StarlikePoint.IsSeen(ceres, sky.Viewer));
    }

    /// <summary>3 January 2027, 23:10 UTC: two moons are in Jupiter's shadow, a third stands before its disc, and the fourth far out.</summary>
    [Fact]
    public void Moons_go_out_in_the_shadow_of_their_planet_and_have_no_glare_before_it()
    {
        var sky = shared.Begin(2461409.4653, draw: true);
        sky.Settings.ObjectCaptions.Value = sky.Settings.Ecliptic.Value = false;
        var jupiter = sky.Planet(5);
        for (var i = 0; i < 60; i++)
        {
            sky.Viewer.UniversalFieldOfView = 0.1f;
            sky.Viewer.LookAt(jupiter.GetDirection(sky.Viewer, sky.Time.Jd, sky.Core.Navigator));
            sky.Stage.Step();
        }
        // In the order of the names: Io stands before the disc, Europa and Ganymede are in the
        // shadow, and Callisto is far out.
        Assert.Equal([true, false, false, true], new[] { "Io", "Europa", "Ganymede", "Callisto" }.Select(name => StarlikePoint.IsSeen(Moon(name), sky.Viewer)));

        // On the disc nothing is as bright as a point of light.
        sky.Save("moon-before-jupiter");
        using var picture = sky.Stage.Picture();
        var place = sky.OnScreen(Moon("Io"));
        // OnScreen counts in pixels from the middle of a picture of 1280 by 800, and Sample wants
        // fractions: an X of 128 becomes 0.6. Below 0.3 the place would be too dark for the lit
        // disc, above 0.85 it would shine like a point of light.
        Assert.InRange(picture.Sample(new((float)(0.5 + (place.X / 1280)), (float)(0.5 + (place.Y / 800)))).B, 0.3f, 0.85f);

        SolarObject Moon(string name) => sky.Objects.SolarObjects().First(one => one.Name == name);
    }

    /// <summary>8 June 2004, 08:20 UTC, and 13 November 2032, 08:54 UTC.</summary>
    [Theory]
    [InlineData(2453164.8472222223, 2, 2)]
    [InlineData(2453164.8472222223, 2, 1)]
    [InlineData(2453164.8472222223, 2, 0.3f)]
    [InlineData(2463549.8708333333, 1, 0.8f)]
    [InlineData(2463549.8708333333, 1, 0.4f)]
    public void A_planet_before_the_Sun_is_a_dark_spot(double jd, int id, float field)
    {
        var sky = shared.Begin(jd, draw: true);
        sky.Settings.ObjectCaptions.Value = sky.Settings.Ecliptic.Value = false;
        var planet = sky.Planet(id);
        for (var i = 0; i < 100; i++)
        {
            sky.Viewer.UniversalFieldOfView = field;
            sky.Viewer.LookAt(planet.GetDirection(sky.Viewer, sky.Time.Jd, sky.Core.Navigator));
            sky.Stage.Step();
        }
        sky.Save($"transit-{id}-{field}");
        using var picture = sky.Stage.Picture();
        // At radius 0 all sixteen places are the same pixel, the middle of the planet. Forty
        // pixels out the Sun's disc is measured.
        var (spot, beside) = (BrightnessAt(picture, 0), BrightnessAt(picture, 40));
        Assert.True(spot < 0.3 * beside, $"{spot} before {beside}");
    }

    /// <summary>Until the last fade has ended.</summary>
    private static void Follow(RunningSky sky, SolarObject body, float field)
    {
        // Sets field and direction before each of forty steps, because helpers such as
        // BrightnessAt measure round the middle of the picture and expect the body there.
        for (var i = 0; i < 40; i++)
        {
            sky.Viewer.UniversalFieldOfView = field;
            sky.Viewer.LookAt(body.GetDirection(sky.Viewer, sky.Time.Jd, sky.Core.Navigator));
            sky.Stage.Step();
        }
    }

    /// <summary>The middle one of sixteen places round the middle of the picture.</summary>
    private static double BrightnessAt(Texture picture, int radius) => Enumerable.Range(0, 16).Select(i =>
    {
        // The places are 22.5 degrees apart. Of the sixteen sorted values the ninth is taken, so
        // up to seven places brightened by a star or a moon do not change the result.
        var (sin, cos) = Math.SinCos(i * Math.PI / 8);
        // Four bytes a pixel, row by row. The radius must stay inside the picture, as nothing is
        // clamped here.
        var pixel = picture.Pixels()[((((int)((picture.Height / 2) + (radius * sin)) * picture.Width) + (int)((picture.Width / 2) + (radius * cos))) * 4)..];
        return (pixel[0] + pixel[1] + pixel[2]) / 3.0;
    }).Order().ElementAt(8);

    /// <summary>Of the middle of the picture, above what lies round it.</summary>
    private static double LightOf(Texture picture)
    {
        // A square of 49 by 49 pixels, so the picture must reach at least 24 pixels from its
        // middle on each side.
        const int Reach = 24;
        var (sum, rim, inside, outside) = (0.0, 0.0, 0, 0);
        for (var y = -Reach; y <= Reach; y++)
            for (var x = -Reach; x <= Reach; x++)
            {
                var pixel = picture.Pixels()[(((((picture.Height / 2) + y) * picture.Width) + (picture.Width / 2) + x) * 4)..];
                var light = (0.3 * pixel[0]) + (0.59 * pixel[1]) + (0.11 * pixel[2]);
                // Pixels nearer than 18 to the middle belong to the body. The others, with the
                // corners of the square, tell how bright the background is.
                if ((x * x) + (y * y) < 18 * 18)
                    (sum, inside) = (sum + light, inside + 1);
                else
                    (rim, outside) = (rim + light, outside + 1);
            }
        // Takes the mean background away from each inner pixel. An even sky of 10 gives 0, and
        // with 1000 inner pixels 10000 would be removed. This makes bodies on skies of different
        // brightness comparable.
        return sum - (rim / outside * inside);
    }
}
