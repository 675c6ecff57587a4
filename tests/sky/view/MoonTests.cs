using System.Numerics;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>The Moon as it looked at known moments.</summary>
public sealed class MoonTests
{
    private const int Moon = 31;

    /// <summary>In radii of the disc, with the Moon's north up.</summary>
    [Fact]
    public void The_face_of_the_Moon_stands_right()
    {
        using var sky = Open("2024-12-15 21:00", 0.7f);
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

    [Theory]
    [InlineData("2024-12-05 18:30", 0.7f, "crescent")]
    [InlineData("2024-12-08 15:00", 12f, "day")]
    [InlineData("2024-12-14 19:30", 60f, "wide")]
    [InlineData("2024-12-08 19:30", 0.15f, "close")]
    public void Picture(string date, float field, string name)
    {
        using var sky = Open(date, field);
        sky.Save("moon-" + name);
    }

    private static MoonSurface Ground() => (MoonSurface)SceneObject.FindAny<SolarScript>()!.GetSolarSceneObject(Moon)!.BodyObject!.GetSurface("Moon")!;

    /// <summary>Pixels from the middle of the picture, up and right.</summary>
    private static Vector2 OnScreen(RunningSky sky, MoonSurface ground, float latitude, float longitude)
    {
        var ((sinB, cosB), (sinL, cosL)) = (MathF.SinCos(float.DegreesToRadians(latitude)), MathF.SinCos(float.DegreesToRadians(longitude)));
        var camera = SceneObject.FindAny("ObserverCamera")!.Get<Camera>()!;
        var at = camera.ToScreen(ground.SceneObject.ToWorld(new Vector3(cosB * cosL, sinB, cosB * sinL)));
        return new Vector2(at.X - (Screen.Width / 2f), at.Y - (Screen.Height / 2f));
    }

    private static float Light(Texture picture, Vector2 fromMiddle)
    {
        var sum = 0;
        for (var dy = -4; dy <= 4; dy++)
            for (var dx = -4; dx <= 4; dx++)
                sum += picture.Pixels()[((((int)(fromMiddle.Y + (picture.Height / 2f)) + dy) * picture.Width) + (int)(fromMiddle.X + (picture.Width / 2f)) + dx) * 4];
        return sum / (81 * 255f);
    }

    private static RunningSky Open(string date, float field)
    {
        var utc = DateTime.Parse(date, System.Globalization.CultureInfo.InvariantCulture, System.Globalization.DateTimeStyles.AssumeUniversal | System.Globalization.DateTimeStyles.AdjustToUniversal);
        NoctovaPro.PathManagerTune.Init();
        var sky = new RunningSky(AstroDate.Convert(utc)!.Value.jd, draw: true);
        var body = SceneObject.FindAny<SolarScript>()!.GetSolarSceneObject(Moon)!;
        Assert.True(sky.Stage.StepUntil(() =>
        {
            sky.Viewer.UniversalFieldOfView = field;
            sky.Viewer.LookAt(sky.Planet(Moon).GetDirection(sky.Viewer, sky.Time.Jd, sky.Core.Navigator));
            return body.BodyObject is { IsReady: true, Opacity: 1 };
        }));
        sky.Stage.Step(3);
        return sky;
    }
}
