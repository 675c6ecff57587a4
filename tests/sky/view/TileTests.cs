using Ostrel.Sky;
using Ostrel.Sky.HiRes;
using Xunit;

namespace Ostrel.Tests;

/// <summary>The surfaces that grow finer the closer one comes.</summary>
public sealed class TileTests
{
    private const int Moon = 31;

    [Theory]
    [InlineData(1.2f)]
    [InlineData(0.4f)]
    [InlineData(0.24f)]
    [InlineData(0.17f)]
    public void Look(float field)
    {
        using var sky = Open("2027-01-18 23:00", Moon, field, out var tiles);
        for (var i = 0; i < 300; i++)
        {
            Aim(sky, Moon, field);
            sky.Stage.Step();
            Thread.Sleep(2);
        }
        Assert.Fail($"{sky.Viewer.PixelSize(sky.Planet(Moon), sky.Time.Jd)} {tiles.IsShown} {string.Join(' ', sky.Stage.Failures)} {Saved(sky, tiles, field)}");
    }

    private static string Saved(RunningSky sky, HDSurface tiles, float field)
    {
        sky.Save($"tiles-{field}");
        tiles.Enabled = false;
        Aim(sky, Moon, field);
        sky.Stage.Step();
        sky.Save($"plain-{field}");
        return "";
    }

    private static void Aim(RunningSky sky, int planet, float field)
    {
        sky.Viewer.UniversalFieldOfView = field;
        sky.Viewer.LookAt(sky.Planet(planet).GetDirection(sky.Viewer, sky.Time.Jd, sky.Core.Navigator));
    }

    private static RunningSky Open(string date, int planet, float field, out HDSurface tiles)
    {
        var utc = DateTime.Parse(date, System.Globalization.CultureInfo.InvariantCulture,
            System.Globalization.DateTimeStyles.AssumeUniversal | System.Globalization.DateTimeStyles.AdjustToUniversal);
        NoctovaPro.PathManagerTune.Init();
        var sky = new RunningSky(AstroDate.Convert(utc)!.Value.jd, draw: true);
        sky.Selected = sky.Planet(planet);
        var body = SceneObject.FindAny<SolarScript>()!.GetSolarSceneObject(planet)!;
        Assert.True(sky.Stage.StepUntil(() =>
        {
            Aim(sky, planet, field);
            return body.BodyObject is { IsReady: true, Opacity: 1 };
        }));
        tiles = (HDSurface)body.BodyObject!.GetSurface("HD")!;
        return sky;
    }
}
