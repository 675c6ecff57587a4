using System.Globalization;
using Ostrel.Sky;
using Ostrel.Sky.HiRes;
using Xunit;

namespace Ostrel.Tests;

/// <summary>Surfaces that grow finer the closer one comes, and change in nothing else.</summary>
public sealed class TileTests
{
    private const int Block = 20;

    /// <summary>The Moon half way to its smallest field, the same in the shadow of the Earth, and Mars.</summary>
    [Theory]
    [InlineData("2027-01-18 23:00", 31, 0.12f, 1.1)]
    [InlineData("2029-12-20 22:42", 31, 0.16f, 1.1)]
    [InlineData("2027-02-19 00:00", 4, 0.0012f, 1.15)]
    public void Tiles_show_the_same_ground_in_the_same_light_but_sharper(string date, int planet, float field, double sharper)
    {
        var utc = DateTime.Parse(date, CultureInfo.InvariantCulture, DateTimeStyles.AssumeUniversal | DateTimeStyles.AdjustToUniversal);
        NoctovaPro.PathManagerTune.Init();
        using var sky = new RunningSky(AstroDate.Convert(utc)!.Value.jd, 640, 400, draw: true);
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
            Assert.True(Math.Abs(fine[i] - plain[i]) < 6, $"block {i}: {fine[i]:0.0} after {plain[i]:0.0}");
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
            var (blocks, detail) = (new double[picture.Width / Block * (picture.Height / Block)], 0.0);
            for (var y = 0; y < picture.Height; y++)
            {
                for (var x = 1; x < picture.Width; x++)
                {
                    var at = ((y * picture.Width) + x) * 4;
                    blocks[(y / Block * (picture.Width / Block)) + (x / Block)] += (pixels[at] + pixels[at + 1]) / 2.0 / (Block * Block);
                    detail += Math.Abs(pixels[at] - pixels[at - 4]);
                }
            }

            return (blocks, detail / (picture.Width * picture.Height));
        }
    }
}
