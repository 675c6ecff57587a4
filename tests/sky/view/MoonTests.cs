using System.Numerics;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>The Moon as it looked at known moments.</summary>
public sealed class MoonTests(SharedSky shared) : IClassFixture<SharedSky>, IDisposable
{
    private const int Moon = 31;

    public void Dispose() => shared.End();

    /// <summary>In radii of the disc, with the Moon's north up.</summary>
    [Fact]
    public void The_face_of_the_Moon_stands_right()
    {
        var sky = Open("2024-12-15 21:00", 0.7f);
        sky.Save("moon-full");
        using var picture = sky.Stage.Picture();
        var ground = Ground();
        var north = OnScreen(sky, ground, 90, 0) - OnScreen(sky, ground, -90, 0);
        north = Vector2.Normalize(north);
        Near(new(-0.20f, -0.60f), -43.3f, -11.4f);
        Near(new(0.78f, 0.35f), 17, 59);

        // Mare Crisium is a dark oval in bright land.
        var crisium = Light(picture, OnScreen(sky, ground, 17, 59));
        Assert.True(crisium < 0.75f * Light(picture, OnScreen(sky, ground, 5, 62)), "Mare Crisium isn't dark");

        void Near(Vector2 expected, float latitude, float longitude)
        {
            var place = OnScreen(sky, ground, latitude, longitude) / (sky.Viewer.PixelSize(sky.Planet(Moon), sky.Time.Jd) / 2);
            var turned = new Vector2(Vector2.Dot(place, new(north.Y, -north.X)), Vector2.Dot(place, north));
            Assert.True(Vector2.Distance(turned, expected) < 0.04f, $"{latitude} {longitude}: {turned}");
        }
    }

    /// <summary>The discs of day and night: its unlit part has the colour of the sky by day, and the light of the Earth by night.</summary>
    [Theory]
    [InlineData("2024-12-08 15:00", 12f)]
    [InlineData("2024-12-05 18:30", 0.7f)]
    public void The_unlit_part_of_the_Moon_is_never_a_hole(string date, float field)
    {
        var sky = Open(date, field);
        sky.Save($"moon-{field}");
        using var picture = sky.Stage.Picture();
        var radius = sky.Viewer.PixelSize(sky.Planet(Moon), sky.Time.Jd) / 2;
        var toSun = sky.OnScreen(sky.Planet(0));
        var away = -Vector2.Normalize(new((float)toSun.X, (float)toSun.Y));
        var (inside, outside) = (Light(picture, away * radius * 0.6f), Light(picture, away * ((radius * 1.1f) + 6)));
        Assert.InRange(inside - outside, -0.01f, 0.15f);
        Assert.True(Light(picture, -away * radius * 0.9f) > inside + 0.2f, "the lit side doesn't look at the Sun");
    }

    /// <summary>A crescent in Sagittarius before dawn: its night is a grey disc there, but by day no telescope shows it.</summary>
    [Theory]
    [InlineData("2027-02-02 10:48", 40, 0, 0.3f)]
    [InlineData("2027-02-02 13:00", 5, -0.02f, 0.02f)]
    public void The_light_of_the_Earth_outshines_the_Milky_Way_and_not_the_day(string date, float field, float least, float most)
    {
        var sky = Open(date, field, place: new(-20, -97, 0, "UTC", Location.Type.User));
        sky.Save($"moon-earthshine-{field}");
        using var picture = sky.Stage.Picture();
        var radius = sky.Viewer.PixelSize(sky.Planet(Moon), sky.Time.Jd) / 2;
        var toSun = sky.OnScreen(sky.Planet(0));
        var away = -Vector2.Normalize(new((float)toSun.X, (float)toSun.Y));
        Assert.InRange(Mean(picture, away * radius * 0.5f, 2).X - Mean(picture, away * ((radius * 1.2f) + 5), 2).X, least, most);
    }

    /// <summary>Three days after it was new and before, with its lit side one or two pixels wide: at dusk, and in the dark before dawn.</summary>
    [Theory]
    [InlineData("2027-03-11 18:45", 60)]
    [InlineData("2027-03-11 18:45", 90)]
    [InlineData("2026-10-07 03:30", 60)]
    [InlineData("2026-10-07 03:30", 90)]
    public void A_thin_Moon_is_a_bright_crescent_in_a_wide_view(string date, float field)
    {
        var sky = Open(date, field);
        sky.Save($"moon-thin-{date[5..7]}-{field}");
        using var picture = sky.Stage.Picture();
        var radius = (int)(sky.Viewer.PixelSize(sky.Planet(Moon), sky.Time.Jd) / 2);
        var across = Enumerable.Range(-radius, (2 * radius) + 1);
        var bright = across.Sum(y => across.Count(x => Mean(picture, new(x, y), 0).X > 0.9f));
        Assert.True(bright > radius, $"{bright} pixels of a disc of {2 * radius}");
    }

    /// <summary>Low, at the first hour of its rise and as a crescent at dusk, enlarged and in its true size: no planet or star shines so.</summary>
    [Theory]
    [InlineData("2026-12-30 07:08", 39.7f, -105, 90, true)]
    [InlineData("2026-12-30 07:08", 39.7f, -105, 90, false)]
    [InlineData("2027-02-09 18:15", 51.5f, 0, 60, true)]
    [InlineData("2027-02-09 18:15", 51.5f, 0, 60, false)]
    public void The_Moon_outshines_all_planets(string date, float latitude, float longitude, float field, bool isEnlarged)
    {
        var sky = Open(date, field, place: new(latitude, longitude, 0, "UTC", Location.Type.User), isEnlarged: isEnlarged);
        sky.Save($"moon-outshines-{field}-{isEnlarged}");
        using var picture = sky.Stage.Picture();
        var moon = Shine(Vector2.Zero);
        foreach (var planet in (ReadOnlySpan<int>)[1, 4])
        {
            var at = sky.OnScreen(sky.Planet(planet));
            if (at.Z > 0 && Math.Abs(at.X) < 600 && Math.Abs(at.Y) < 380)
                Assert.True(moon > 1.5f * Shine(new((float)at.X, (float)at.Y)), $"{moon} beside {Shine(new((float)at.X, (float)at.Y))}");
        }
        Assert.True(moon > 0.15f, $"{moon}");

        // More than the sky round it.
        float Shine(Vector2 place) => Mean(picture, place, 16).X - Mean(picture, place + new Vector2(0, 50), 4).X;
    }

    /// <summary>At the first quarter the slopes of the Apennines are bright, and beside them lies their shadow. When it is full, none is seen.</summary>
    [Theory]
    [InlineData("2027-02-14 19:30", 0, 0.4f)]
    [InlineData("2026-12-24 01:28", 0.7f, 1)]
    public void The_mountains_throw_shadows(string date, float least, float most)
    {
        Assert.SkipUnless(Folders.Locate("Moons/Horizon/Moon04.bundle") != null, "There is no relief of the Moon yet.");
        var sky = Open(date, 0.4f);
        sky.Save($"moon-mountains-{least}");
        using var picture = sky.Stage.Picture();

        // Across Mons Huygens, from the hills behind it to the plain.
        var way = Enumerable.Range(0, 40).Select(i => Mean(picture, OnScreen(sky, Ground(), 19 + (i * 0.08f), -1.6f - (i * 0.06f)), 0).X).ToArray();
        Assert.True(way[..20].Max() > 1.3f * way[^1] || least > 0, $"{string.Join(' ', way)}");
        Assert.InRange(way.Min() / way.Average(), least, most);
    }

    /// <summary>Whoever comes from far away to a total eclipse finds it whole: no hole in the sky, and no Sun through a Moon that appears.</summary>
    [Fact]
    public void The_Moon_covers_the_Sun_at_once()
    {
        var sky = Open("2027-08-01 22:00", 0.02f, place: new(25.7f, 32.6f, 80, "Africa/Cairo", Location.Type.User), target: 6);
        sky.Stage.Step(60 * 12);
        sky.Core.TimeProvider.Jd = Jd("2027-08-02 10:05");
        sky.Stage.Step();
        sky.Viewer.UniversalFieldOfView = 2;
        sky.Viewer.LookAt(sky.Planet(0).GetDirection(sky.Viewer, sky.Time.Jd, sky.Core.Navigator));

        // What is in view is known a frame later.
        sky.Stage.Step();
        var begin = Clock.Frame;
        var first = Vector3.Zero;
        foreach (var frame in (ReadOnlySpan<int>)[1, 2, 3, 10, 40, 90])
        {
            sky.Stage.Step(frame - Clock.Frame + begin);
            using var picture = sky.Stage.Picture();
            sky.Save($"moon-covers-{frame}");
            var disc = Mean(picture, Vector2.Zero, 60);
            first = frame == 1 ? disc : first;
            Assert.True(Vector3.Distance(disc, first) < 0.03f && disc.X < 0.15f, $"frame {frame}: {first} becomes {disc}");
        }
    }

    /// <summary>Of Mare Imbrium and of the land round Tycho, from a telescope to the whole sky.</summary>
    /// <remarks>In a wide one it is a breath: no ring stands round it.</remarks>
    [Theory]
    [InlineData(1)]
    [InlineData(20)]
    [InlineData(60)]
    [InlineData(120)]
    public void The_full_Moon_has_its_face_at_every_field(float field)
    {
        var sky = Open("2026-12-24 01:28", field);
        sky.Save($"moon-face-{field}");
        using var picture = sky.Stage.Picture();
        var reach = (int)(sky.Viewer.PixelSize(sky.Planet(Moon), sky.Time.Jd) / 14);
        var (sea, land) = (Mean(picture, OnScreen(sky, Ground(), 33, -16), reach), Mean(picture, OnScreen(sky, Ground(), -45, 5), reach));
        Assert.True(land.X > 0.7f && sea.X < 0.85f * land.X == field < 40, $"the sea is {sea}, the land {land}");
    }

    [Fact]
    public void No_shadow_lies_on_the_full_Moon()
    {
        var sky = Open("2026-12-24 01:28", 0.6f);
        using var picture = sky.Stage.Picture();
        var radius = sky.Viewer.PixelSize(sky.Planet(Moon), sky.Time.Jd) / 2;
        for (var degrees = 0; degrees < 360; degrees++)
        {
            var (sin, cos) = MathF.SinCos(float.DegreesToRadians(degrees));
            var place = new Vector2(cos, sin) * (radius * 0.985f);
            if (Math.Abs(place.Y) < (picture.Height / 2f) - 2)
                Assert.True(Mean(picture, place, 0).X > 0.3f, $"dark at {degrees}");
        }
    }

    /// <summary>The total eclipse of 20 December 2029 at its greatest.</summary>
    [Fact]
    public void The_eclipsed_Moon_is_copper_at_every_field()
    {
        var first = Vector3.Zero;
        foreach (var field in new[] { 1f, 10, 40, 90 })
        {
            var sky = Open("2029-12-20 22:42", field);
            sky.Save($"moon-eclipsed-{field}");
            using var picture = sky.Stage.Picture();
            var copper = Mean(picture, Vector2.Zero, (int)(sky.Viewer.PixelSize(sky.Planet(Moon), sky.Time.Jd) / 3.5f));
            Assert.True(copper.X > 0.25f && copper.Y < 0.6f * copper.X && copper.Z < 0.4f * copper.X, $"{field}: {copper}");
            first = first == Vector3.Zero ? copper : first;
            Assert.True(Vector3.Distance(copper, first) < 0.12f, $"{first} becomes {copper} at {field}");
        }
    }

    /// <summary>Red is a low Moon and an eclipsed one, not whichever is down when somebody looks for it.</summary>
    [Theory]
    [InlineData("2026-12-24 01:28", 40, 90, false)]
    [InlineData("2026-12-24 16:40", 0, 5, true)]
    [InlineData("2026-06-29 12:00", -70, -40, false)]
    public void Only_a_Moon_near_the_horizon_is_red(string date, double lowest, double highest, bool isRed)
    {
        var sky = Open(date, 1);
        sky.Save($"moon-{lowest}");
        Assert.InRange(sky.Planet(Moon).GetAltitude(sky.Time.Jd, sky.Core.Navigator), lowest, highest);
        using var picture = sky.Stage.Picture();
        var light = Mean(picture, Vector2.Zero, (int)(sky.Viewer.PixelSize(sky.Planet(Moon), sky.Time.Jd) / 4));

        // One that is down is seen through the ground.
        Assert.True(light.X > (highest < 0 ? 0.2f : 0.3f) && light.Z < 0.6f * light.X == isRed, light.ToString());
    }

    /// <summary>First and last quarter, each some hours from the south: the lit half looks at the Sun below the horizon.</summary>
    [Theory]
    [InlineData("2027-01-15 21:00", 1)]
    [InlineData("2026-12-31 05:00", -1)]
    public void The_picture_of_the_Moon_shows_the_phase_of_its_moment(string date, int side)
    {
        var sky = shared.Begin(Jd("2026-06-01 00:00"), draw: true);
        var photo = new SceneObject("photo").Add<CalendarMoonPhoto>();
        Assert.Null(photo.Capture(Jd(date), 256));
        photo.LoadResources();
        photo.LoadResources();
        Assert.True(photo.IsLoading);
        Assert.True(sky.Stage.StepUntil(() => photo.IsReady));
        photo.UnloadResources();
        Assert.True(photo is { IsReady: true, IsLoading: false }, "it went with its first user");

        using var picture = photo.Capture(Jd(date), 256)!;
        if (Environment.GetEnvironmentVariable("PICTURES") is { } folder)
            File.WriteAllBytes(Path.Combine(folder, $"moon-photo{side}.png"), picture.Encode(PictureFormat.Png));
        var pixels = picture.Pixels();
        var (middle, covered, lit) = (Vector2.Zero, 0, 0);
        for (var i = 0; i < pixels.Length; i += 4)
        {
            covered += pixels[i + 3] > 127 ? 1 : 0;
            if (pixels[i] < 32)
                continue;
            lit++;
            middle += new Vector2((i / 4 % 256) - 127.5f, (i / 4 / 256) - 127.5f);
        }
        Assert.InRange(2 * Math.Sqrt(covered / Math.PI) / 256, 0.82, 0.97);
        Assert.InRange(lit / (float)covered, 0.42f, 0.58f);
        Assert.True(middle.X * side > 0 && middle.Y < 0, $"lit at {middle / lit}");
        photo.UnloadResources();
        Assert.Null(photo.Capture(Jd(date), 256));
    }

    /// <summary>A Sun dazzles, a hundredth of a thousandth of it is a dim point, and less isn't seen.</summary>
    [Theory]
    [InlineData(-26.7f, 35.8f, 1)]
    [InlineData(-15.5f, 1.2f, 0.131f)]
    [InlineData(-12.7f, 0, 0)]
    public void A_point_of_light_grows_with_its_brightness(float magnitude, float radius, float luminance)
    {
        Assert.Equal(radius > 0, MoonHaloSurface.ComputePointRadius(magnitude, out var point));
        Assert.Equal(radius, point.Radius, 0.2f);
        Assert.Equal(luminance, point.Luminance, 0.01f);
    }

    /// <summary>An hour after the first contact of that eclipse, on the ground that all planets share.</summary>
    [Fact]
    public void The_shadow_covers_a_part_of_the_common_ground_too()
    {
        var sky = Open("2025-03-14 05:50", 0.7f, static name => name == "Moon" ? "Probes/NewMoon" : NoctovaPro.SurfaceLoaderTune.SurfacePath(name));
        sky.Save("moon-common");
        var (moon, time) = (sky.Planet(Moon), sky.Time.Jd);
        var shadow = EarthShadow.At(time, sky.Core.Navigator, sky.Planet(0), sky.Planet(3), moon);
        var toAxis = Flat(sky.Viewer.WorldToScreenCenteredPoint(shadow.Point.Normalized));
        toAxis /= toAxis.Length();
        using var picture = sky.Stage.Picture();
        var radius = sky.Viewer.PixelSize(moon, time) / 2;
        Assert.InRange(Light(picture, toAxis * radius * 0.8f) / Light(picture, -toAxis * radius * 0.8f), 0.02f, 0.4f);

        static Vector2 Flat(Vector3D point) => new((float)point.X, (float)point.Y);
    }

    private static double Jd(string date) => AstroDate.Convert(DateTime.Parse(date, System.Globalization.CultureInfo.InvariantCulture,
        System.Globalization.DateTimeStyles.AssumeUniversal | System.Globalization.DateTimeStyles.AdjustToUniversal))!.Value.Jd;

    private static MoonSurface Ground() => (MoonSurface)SceneObject.FindAny<SolarScript>()!.GetSolarSceneObject(Moon)!.BodyObject!.GetSurface("Moon")!;

    /// <summary>Pixels from the middle of the picture, up and right.</summary>
    private static Vector2 OnScreen(RunningSky sky, MoonSurface ground, float latitude, float longitude)
    {
        var ((sinB, cosB), (sinL, cosL)) = (MathF.SinCos(float.DegreesToRadians(latitude)), MathF.SinCos(float.DegreesToRadians(longitude)));
        var camera = SceneObject.FindAny("ObserverCamera")!.Get<Camera>()!;
        var at = camera.ToScreen(ground.SceneObject.ToWorld(new Vector3(cosB * cosL, sinB, cosB * sinL)));
        return new Vector2(at.X - (Screen.Width / 2f), at.Y - (Screen.Height / 2f));
    }

    private static float Light(Texture picture, Vector2 fromMiddle) => Mean(picture, fromMiddle, 4).X;

    /// <param name="reach">Pixels to each side.</param>
    private static Vector3 Mean(Texture picture, Vector2 fromMiddle, int reach)
    {
        var sum = Vector3.Zero;
        for (var dy = -reach; dy <= reach; dy++)
        {
            for (var dx = -reach; dx <= reach; dx++)
            {
                var at = ((((int)(fromMiddle.Y + (picture.Height / 2f)) + dy) * picture.Width) + (int)(fromMiddle.X + (picture.Width / 2f)) + dx) * 4;
                sum += new Vector3(picture.Pixels()[at], picture.Pixels()[at + 1], picture.Pixels()[at + 2]);
            }
        }

        return sum / (255f * ((2 * reach) + 1) * ((2 * reach) + 1));
    }

    private RunningSky Open(string date, float field, Func<string, string?>? surfaces = null, Location? place = null, bool isEnlarged = true,
        int target = Moon)
    {
        shared.Dispose();
        NoctovaPro.PathManagerTune.Init();
        if (surfaces != null)
        {
            shared.Dispose();
            PathManager.SurfacePath = surfaces;
        }
        var sky = shared.Begin(Jd(date), draw: true);
        sky.Settings.OrreryMode.Value = isEnlarged;
        if (place != null)
            sky.Core.LocationProvider.CurrentLocation = place;
        var body = SceneObject.FindAny<SolarScript>()!.GetSolarSceneObject(target)!;
        Assert.True(sky.Stage.StepUntil(() =>
        {
            sky.Viewer.UniversalFieldOfView = field;
            sky.Viewer.LookAt(sky.Planet(target).GetDirection(sky.Viewer, sky.Time.Jd, sky.Core.Navigator));
            return body.BodyObject is { IsReady: true, Opacity: 1 };
        }));
        sky.Stage.Step(3);
        return sky;
    }
}
