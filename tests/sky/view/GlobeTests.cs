/*
 * Draws planets and the Moon at chosen moments and measures the pictures, or computes shadows
 * without drawing. Open starts a drawn sky, waits until the globe is loaded and opaque, and leaves
 * it in the middle of the picture. From there Disc yields pixels by their distance from that
 * middle, in radii of the globe, and the tests compare the light of such rings. The centring is a
 * precondition: with the globe elsewhere, Disc would measure the wrong pixels. The sky and the
 * picture belong to the test, which disposes of both.
 */
using System.Numerics;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>Globes as they looked through a telescope at known moments.</summary>
public sealed class GlobeTests
{
    /// <summary>
    /// Indices as Planet and GetSolarSceneObject take them. The tests below also use 0 for the Sun
    /// and 3 for the Earth.
    /// </summary>
    private const int Mars = 4, Venus = 2, Jupiter = 5, Saturn = 6, Moon = 31;

    [Fact]
    public void Syrtis_Major_stands_in_the_middle_of_Mars()
    {
        using var sky = Open("2025-01-12 20:20", Mars, 0.012f);
        using var picture = sky.Stage.Picture();
        // PixelSize gives the diameter, and Disc needs the radius.
        var radius = sky.Viewer.PixelSize(sky.Planet(Mars), sky.Time.Jd) / 2;
        var middle = Mean(picture, radius, 0, 0.1f);
        // The dark region must make the middle clearly darker than the ring around it. A ratio of
        // two places in one picture doesn't depend on the overall exposure.
        Assert.InRange(middle / Mean(picture, radius, 0.4f, 0.7f), 0.2f, 0.65f);
    }

    [Fact]
    public void Venus_is_a_crescent_before_its_conjunction()
    {
        using var sky = Open("2025-03-01 18:30", Venus, 0.04f);
        using var picture = sky.Stage.Picture();
        var radius = sky.Viewer.PixelSize(sky.Planet(Venus), sky.Time.Jd) / 2;
        int lit = 0, all = 0;
        Vector2 side = default;
        foreach (var (place, light) in Disc(picture, radius, 0, 1))
        {
            all++;
            if (light < 0.1f)
                continue;
            lit++;
            // The sum of the lit places points from the middle of the globe towards the lit side.
            // Its length doesn't matter, as it is normalized below.
            side += place;
        }
        Assert.InRange(lit / (float)all, 0.1f, 0.18f);

        // The lit side looks at the Sun.
        var toSun = sky.OnScreen(sky.Planet(0));
        // A dot product of 0.95 between unit vectors allows about 18 degrees between the two
        // directions.
        Assert.InRange(Vector2.Dot(Vector2.Normalize(side), Vector2.Normalize(new((float)toSun.X, (float)toSun.Y))), 0.95f, 1);
    }

    [Theory]
    [InlineData("2017-10-16 18:00", 0.42, 0.52)]
    [InlineData("2025-03-23 12:00", 0, 0.04)]
    public void The_rings_of_Saturn_open_and_close(string date, double leastOpen, double mostOpen)
    {
        using var sky = Open(date, Saturn, 0.025f);
        // Air and captions would put light beside the globe, and the search below takes any light
        // there for rings.
        sky.Settings.AtmosphereVisible.Value = sky.Settings.ObjectCaptions.Value = false;
        // The name fades.
        sky.Stage.Step(60);
        using var picture = sky.Stage.Picture();
        var radius = sky.Viewer.PixelSize(sky.Planet(Saturn), sky.Time.Jd) / 2;

        // Beside the globe there is nothing but rings. Their longest reach gives the direction in which they lie.
        var far = Vector2.Zero;
        foreach (var (place, light) in Disc(picture, radius, 1.2f, 2.6f))
            if (light > 0.1f && place.LengthSquared() > far.LengthSquared())
                far = place;
        // A ring seen edge-on may be too thin to light a pixel, so its reach is checked just in
        // the row where the rings are open.
        if (leastOpen > 0)
            Assert.InRange(far.Length(), 2.25f, 2.36f);
        // At right angles to the rings. Without a lit pixel far is zero, and normalizing it would
        // give NaN, so a fixed axis stands in.
        var across = far == Vector2.Zero ? Vector2.UnitY : Vector2.Normalize(new Vector2(-far.Y, far.X));
        var open = 0f;
        foreach (var (place, light) in Disc(picture, radius, 1.2f, 2.6f))
            if (light > 0.1f)
                open = Math.Max(open, Math.Abs(Vector2.Dot(place, across)));
        // The reach across the rings divided by their outer radius is the sine of their tilt: 1.05
        // / 2.33 is 0.45. The globe itself doesn't count, as the pixels begin at 1.2 radii.
        Assert.InRange(open / 2.33, leastOpen, mostOpen);
    }

    /// <summary>Io, Europa and Callisto, as the almanacs foretold their shadows. The slow one of Callisto leaves a globe of the mean radius early.</summary>
    [Fact]
    public void Three_moons_throw_their_shadows_on_Jupiter_at_once()
    {
        using var sky = new RunningSky(At("2015-01-24 03:00"));
        var moons = sky.Objects.SolarObjects().Where(one => one.IsMoon && one.ParentName(sky.Time.Jd) == "Jupiter").ToList();
        // The times stand in pairs shortly before and after a shadow enters or leaves, so each
        // change of the count is caught between two rows.
        foreach (var (time, count) in new[] { ("03:08", 0), ("03:14", 1), ("04:32", 1), ("04:38", 2), ("06:25", 2), ("06:31", 3), ("06:50", 3), ("06:56", 2),
            ("07:50", 2), ("08:03", 1), ("09:19", 1), ("09:25", 0) })
        {
            var jd = At("2015-01-24 " + time);
            // The axis is measured in radii from the middle of Jupiter, so below 1 the centre of
            // the shadow falls on the globe. A moon that throws none gives null and isn't counted.
            Assert.True(count == moons.Count(moon => CastShadow.Of(moon, sky.Planet(Jupiter), jd, sky.Core.Navigator) is { } shadow
                && shadow.Axis.Length < 1), time);
        }
    }

    /// <summary>Its place across the light is that of another theory of the moons, in kilometres on the axes of the equator.</summary>
    [Fact]
    public void The_shadow_of_Io_is_a_dark_spot_on_Jupiter()
    {
        using var sky = Open("2027-01-03 23:40", Jupiter, 0.03f);
        using var picture = sky.Stage.Picture();
        var (jupiter, across) = (sky.Planet(Jupiter), new Vector3D(40769, 41419, 20824));
        // The kilometres become a direction, by right ascension in hours and declination in
        // degrees, and a length in radii of Jupiter. The vector is 61,736 km long, which is 9.69
        // Earth radii of 6371 km, and that is divided by Jupiter's own radius.
        var axis = SkyUtils.RaDecToWorld(double.RadiansToDegrees(Math.Atan2(across.Y, across.X)) / 15,
            double.RadiansToDegrees(Math.Asin(across.Z / across.Length))).Normalized * (across.Length / 6371 / jupiter.Radius);
        var place = jupiter.GetPosition(sky.Time.Jd, sky.Core.Navigator);
        var toSun = (sky.Planet(0).GetPosition(sky.Time.Jd, sky.Core.Navigator) - place).Normalized;
        // The axis lies across the light, so adding the square root of 1 - axis² towards the Sun
        // reaches the sunlit surface. This needs an axis shorter than 1, or the root is NaN.
        var spot = sky.Viewer.WorldToScreenCenteredPoint(
            (place + ((axis + (toSun * Math.Sqrt(1 - axis.LengthSquared))) * jupiter.Radius) - sky.Viewer.Position).Normalized);
        var radius = sky.Viewer.PixelSize(jupiter, sky.Time.Jd) / 2;
        Vector2 middle = new Vector2((float)spot.X, (float)spot.Y) / radius;
        // The spot is compared with a ring close around it, so that the bands of the planet and
        // the shading towards its edge affect both alike.
        var (dark, bright) = (Light(0, 0.015f), Light(0.07f, 0.1f));
        Assert.True(dark < 0.5f * bright, $"{dark} {bright} at {middle}");

        // Average throws on an empty sequence, so the globe must be drawn large enough for a pixel
        // to fall within 0.015 radii.
        float Light(float from, float to) =>
            Disc(picture, radius, 0, 1).Where(one => Vector2.Distance(one.Place, middle) is var away && away >= from && away <= to).Average(one => one.Light);
    }

    /// <summary>Rings, clouds, air, halos and points beside them. Names and stars keep a trace of orange.</summary>
    [Theory]
    [InlineData(Saturn, 0.025f)]
    [InlineData(Venus, 0.04f)]
    [InlineData(Moon, 4)]
    public void One_switch_turns_all_red_in_the_same_frame(int planet, float field)
    {
        using var sky = Open("2025-02-03 18:30", planet, field);
        sky.Settings.NightMode.Value = true;
        // A single step, since a part that turned red a frame later would have to show up in this
        // picture.
        sky.Stage.Step();
        using var picture = sky.Stage.Picture();
        int red = 0, other = 0;
        for (var at = 0; at < picture.Width * picture.Height * 4; at += 4)
        {
            // The strongest value of each channel over the whole picture: one green or blue pixel
            // is enough to fail, and the lower limit for red rules out a black picture.
            red = Math.Max(red, picture.Pixels()[at]);
            other = Math.Max(other, Math.Max(picture.Pixels()[at + 1], picture.Pixels()[at + 2]));
        }
        Assert.True(red > 100 && other < 50, $"red {red}, green or blue {other}");
    }

    /// <summary>The total eclipse of 14 March 2025 at its greatest, in Earth radii.</summary>
    [Fact]
    public void The_shadow_of_the_Earth_lies_on_the_Moon_at_an_eclipse()
    {
        // 06:59 UTC.
        using var sky = new RunningSky(2460748.790972222);
        // The surface is set up by hand and nothing is drawn. WriteShadows fills the material,
        // whose values are then read back.
        var body = new SceneObject("Moon").Add<SolarBody>(it => it.SurfaceNames = ["NewSolid"]);
        body.Init(sky.Planet(31), sky.Time, sky.Viewer, new InfoState(), "Moon");
        using var material = new Material(Shader.Find("body"));
        ((NewSolidSurface)body.GetSurface("NewSolid")!).WriteShadows(sky.Planet(3), sky.Planet(0), [material, null]);
        // The material keeps the inverse of twice the radius, so 0.709 stands there as about
        // 0.705.
        Assert.Equal(0.709, 0.5 / material.Float("_Shadow1UmbraK"), 0.003);
        Assert.Equal(1.298, material.Float("_Shadow1ShadowSize"), 0.003);
        Assert.Equal(0.348, Vector4.Distance(material.Vector("_ShadowSRPos"), material.Vector("_Shadow1SP")), 0.005);
        Assert.Contains("SHADOW_1", material.Keywords);
    }

    /// <summary>
    /// Both styles are needed to read the text as universal time whatever the time zone of the
    /// machine.
    /// </summary>
    private static double At(string utc) => AstroDate.Convert(DateTime.Parse(utc, System.Globalization.CultureInfo.InvariantCulture,
        System.Globalization.DateTimeStyles.AssumeUniversal | System.Globalization.DateTimeStyles.AdjustToUniversal))!.Value.Jd;

    private static RunningSky Open(string date, int planet, float field)
    {
        NoctovaPro.PathManagerTune.Init();
        var sky = new RunningSky(At(date), draw: true);
        var body = SceneObject.FindAny<SolarScript>()!.GetSolarSceneObject(planet)!;
        Assert.True(sky.Stage.StepUntil(() =>
        {
            // Field and direction are set again at each check, so that the view is still on the
            // globe when it is ready.
            sky.Viewer.UniversalFieldOfView = field;
            sky.Viewer.LookAt(sky.Planet(planet).GetDirection(sky.Viewer, sky.Time.Jd, sky.Core.Navigator));
            // The pattern is also false while BodyObject is null, so the wait covers loading as
            // well as fading in.
            return body.BodyObject is { IsReady: true, Opacity: 1 };
        }));
        sky.Stage.Step(2);
        return sky;
    }

    private static float Mean(Texture picture, float radius, float from, float to) => Disc(picture, radius, from, to).Average(one => one.Light);

    /// <summary>Pixels of a ring round the picture's middle, in radii of the globe.</summary>
    private static IEnumerable<(Vector2 Place, float Light)> Disc(Texture picture, float radius, float from, float to)
    {
        for (var y = 0; y < picture.Height; y++)
        {
            for (var x = 0; x < picture.Width; x++)
            {
                // Half a pixel is added to measure from the pixel's centre: at a width of 1280,
                // column 640 lies 0.5 to the right of the middle.
                var place = new Vector2(x + 0.5f - (picture.Width / 2f), y + 0.5f - (picture.Height / 2f)) / radius;
                if (place.Length() < from || place.Length() > to)
                    continue;
                var at = ((y * picture.Width) + x) * 4;
                // The stronger of red and green, from 0 to 1; blue is left out. Red 51 and green
                // 204 give 0.8.
                yield return (place, Math.Max(picture.Pixels()[at], picture.Pixels()[at + 1]) / 255f);
            }
        }
    }
}
