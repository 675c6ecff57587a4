using System.Globalization;
using Ostrel.Sky;
using Ostrel.Sky.HiRes;
using Xunit;

namespace Ostrel.Tests;

/// <summary>Surfaces that grow finer the closer one comes, and change in nothing else.</summary>
public sealed class TileTests
{
    /// <summary>At the limb, where its middle is far outside the window, while an hour passes.</summary>
    [Theory]
    [InlineData(1280, 800)]
    [InlineData(500, 900)]
    public void The_Moon_may_be_looked_at_until_its_finest_points_are_pixels_and_then_stays(int width, int height)
    {
        using var sky = new RunningSky(2461424.4583333, width, height);
        var moon = sky.Selected = sky.Planet(31);
        sky.Viewer.UniversalFieldOfView = 0.01f;
        sky.Viewer.LookAt(moon.GetDirection(sky.Viewer, sky.Time.Jd, sky.Core.Navigator));
        sky.Stage.Step(120);
        Assert.InRange(sky.Viewer.PixelSize(moon, sky.Time.Jd), 4000, 4200);

        var across = sky.Viewer.Rotation * Vector3D.Right;
        sky.Viewer.LookAt((moon.GetDirection(sky.Viewer, sky.Time.Jd, sky.Core.Navigator) + (across * 0.0044)).Normalized);
        NoctovaPro.ScreenPosKeeper.Cancel();
        sky.Stage.Step(2);
        var before = sky.OnScreen(moon);
        Assert.InRange(before.Length, 1800, 2100);
        for (var minute = 0; minute < 60; minute++)
        {
            sky.Time.Jd += 1 / 1440.0;
            sky.Stage.Step();
        }

        Assert.InRange((sky.OnScreen(moon) - before).Length, 0, 20);
        Assert.InRange(sky.Viewer.PixelSize(moon, sky.Time.Jd), 4000, 4200);
    }

    /// <summary>The Moon half way to its smallest field, the same by day and in the shadow of the Earth, its terminator close up, and Mars.</summary>
    /// <param name="block">Pixels over which the light is the same. At the terminator it is caught by single craters, which the globe has less sharp.</param>
    /// <param name="alike">How far it may differ, of 255.</param>
    [Theory]
    [InlineData("2027-01-15 21:00", 31, 0.05f, 1.05, 80, 10)]
    [InlineData("2027-01-18 23:00", 31, 0.12f, 1.1, 20, 6)]
    [InlineData("2027-01-18 15:00", 31, 0.12f, 1.05, 20, 6)]
    [InlineData("2029-12-20 22:42", 31, 0.16f, 1.1, 20, 6)]
    [InlineData("2027-02-19 00:00", 4, 0.0012f, 1.15, 20, 6)]
    public void Tiles_show_the_same_ground_in_the_same_light_but_sharper(string date, int planet, float field, double sharper, int block, int alike)
    {
        var utc = DateTime.Parse(date, CultureInfo.InvariantCulture, DateTimeStyles.AssumeUniversal | DateTimeStyles.AdjustToUniversal);
        NoctovaPro.PathManagerTune.Init();
        using var sky = new RunningSky(AstroDate.Convert(utc)!.Value.Jd, 640, 400, draw: true);
        sky.Selected = sky.Planet(planet);
        var body = SceneObject.FindAny<SolarScript>()!.GetSolarSceneObject(planet)!;
        Assert.True(sky.Stage.StepUntil(() => Aim() && body.BodyObject is { IsReady: true, Opacity: 1 }));
        var tiles = (HDSurface)body.BodyObject!.GetSurface("HD")!;
        Assert.True(sky.Stage.StepUntil(() => Aim() && tiles is { IsShown: true, IsWhole: true }, 20));
        var (fine, fineDetail) = Look("tiles");
        tiles.SceneObject.Active = false;
        var (plain, plainDetail) = Look("plain");

        // A shift by a pixel, another light or a seam would change some of the blocks.
        for (var i = 0; i < fine.Length; i++)
            Assert.True(Math.Abs(fine[i] - plain[i]) < alike, $"block {i}: {fine[i]:0.0} after {plain[i]:0.0}");
        Assert.True(fineDetail > plainDetail * sharper, $"{fineDetail:0.00} after {plainDetail:0.00}");

        bool Aim()
        {
            sky.Viewer.UniversalFieldOfView = field;
            sky.Viewer.LookAt(sky.Planet(planet).GetDirection(sky.Viewer, sky.Time.Jd, sky.Core.Navigator));
            return true;
        }

        (double[] Blocks, double Detail) Look(string name)
        {
            Aim();
            sky.Stage.Step();
            sky.Save($"{name}-{planet}-{utc.Year}");
            using var picture = sky.Stage.Picture();
            var pixels = picture.Pixels();
            var (blocks, detail) = (new double[picture.Width / block * (picture.Height / block)], 0.0);
            for (var y = 0; y < picture.Height; y++)
            {
                for (var x = 1; x < picture.Width; x++)
                {
                    var at = ((y * picture.Width) + x) * 4;
                    blocks[(y / block * (picture.Width / block)) + (x / block)] += (pixels[at] + pixels[at + 1]) / 2.0 / (block * block);
                    detail += Math.Abs(pixels[at] - pixels[at - 4]);
                }
            }

            return (blocks, detail / (picture.Width * picture.Height));
        }
    }
}
