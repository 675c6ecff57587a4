using System.Numerics;
using Xunit;

namespace Ostrel.Tests;

public class ChartDemoTests
{
    [Fact]
    public void The_chart_has_the_sky_as_one_sees_it_lying_on_ones_back()
    {
        Assert.SkipUnless(Folders.Locate("catalogs/sky_objects.sqlite") != null, "There are no catalogues yet.");
        using var stage = new Stage();
        var load = Scenes.Load("Chart");
        Assert.True(stage.StepUntil(() => load.IsDone));
        stage.Step(3);
        var chart = SceneObject.FindAny<SkyChart>()!;

        // Evening of 21 January 2025 over Greenwich: Venus and Saturn low in the south-west, Jupiter high in the south-east, Mars in the east.
        chart.Jd = 2460697.2916667;
        stage.Step(3);
        using var picture = stage.Picture();
        foreach (var (name, azimuth, altitude) in new[] { ("Venus", 240.82, 16.48),
            ("Saturn", 239.99, 13.19), ("Jupiter", 139.35, 54.93), ("Mars", 87.92, 31.81) })
        {
            var (sin, cos) = Math.SinCos(double.DegreesToRadians(azimuth));
            var dot = chart.Center + (new Vector2((float)-sin, (float)cos) * (float)((90 - altitude) / 90) * chart.Radius);
            var (x, y) = ((int)(dot.X + (picture.Width / 2f)), (int)(dot.Y + (picture.Height / 2f)));
            Assert.True(picture.Pixels()[((y * picture.Width) + x) * 4] > 200, name);
        }

        // The table has the day's rises, the Sun's first.
        var texts = new List<TextMesh>();
        SceneObject.FindAll(texts);
        Assert.Contains(texts, text => text.Text.StartsWith("Rises\n07:5", StringComparison.Ordinal));
    }
}
