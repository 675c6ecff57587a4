using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>The solar system as a user sees it, over Greenwich.</summary>
public sealed class SolarSystemTests
{
    [Fact]
    public void Planets_shine_as_points_in_their_places()
    {
        using var sky = new RunningSky(2460697.291666667, draw: true);
        sky.Viewer.LookAt(Direction(sky, 5));
        sky.Stage.Step(40);
        using var picture = sky.Stage.Picture();
        foreach (var planet in (ReadOnlySpan<int>)[5, 7])
        {
            var place = sky.OnScreen(sky.Planet(planet));
            var (x, y) = ((float)place.x + 640, (float)place.y + 400);
            Assert.True(Light(picture, x, y) > 0.5f, $"planet {planet} at {x}, {y}");
            Assert.InRange(Light(picture, x + 15, y), 0, 0.2f);
        }
    }

    [Fact]
    public void Only_what_is_in_view_is_awake_and_the_Earth_never()
    {
        using var sky = new RunningSky(2460697.291666667);
        var driver = SceneObject.FindAny<SolarScript>()!;
        sky.Viewer.LookAt(Direction(sky, 5));
        sky.Stage.Step(2);
        Assert.True(driver.GetSolarSceneObject(5)!.SceneObject.Active);
        Assert.False(driver.GetSolarSceneObject(2)!.SceneObject.Active);
        Assert.False(driver.GetSolarSceneObject(3)!.SceneObject.Active);
    }

    private static Vector3D Direction(RunningSky sky, int planet) => sky.Planet(planet).GetDirection(sky.Viewer, sky.Time.Jd, sky.Core.Navigator);

    private static float Light(Texture picture, float x, float y)
    {
        var color = picture.Sample(new(x / picture.Width, y / picture.Height));
        return Math.Max(color.R, Math.Max(color.G, color.B));
    }
}
