using System.Numerics;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>A great comet as it stood over the western horizon.</summary>
public sealed class CometTests
{
    [Fact]
    public void The_tail_of_a_comet_points_away_from_the_Sun()
    {
        NoctovaPro.PathManagerTune.Init();
        using var sky = new RunningSky(AstroDate.Convert(new DateTime(2024, 10, 14, 18, 30, 0, DateTimeKind.Utc))!.Value.jd, draw: true);
        var comet = sky.Objects.SolarObjects().First(one => one.name?.Contains("2023 A3", StringComparison.Ordinal) == true);
        sky.Selected = comet;
        for (var i = 0; i < 80; i++)
        {
            sky.Viewer.UniversalFieldOfView = 14;
            sky.Viewer.LookAt(comet.GetDirection(sky.Viewer, sky.Time.Jd, sky.Core.Navigator));
            sky.Stage.Step();
        }
        sky.Save("comet");
        using var picture = sky.Stage.Picture();

        // Where the tail goes on the screen: one step away from the Sun.
        var (direction, toSun) = (comet.GetDirection(sky.Viewer, sky.Time.Jd, sky.Core.Navigator), sky.Planet(0).GetDirection(sky.Viewer, sky.Time.Jd, sky.Core.Navigator));
        var step = sky.Viewer.WorldToScreenCenteredPoint((direction - (0.02 * toSun)).normalized) - sky.Viewer.WorldToScreenCenteredPoint(direction);
        var away = Vector2.Normalize(new((float)step.x, (float)step.y));
        Assert.True(away.Y > 0.5f && away.X < 0, "it stands up and to the left");
        var (tail, front, beside) = (Light(picture, away * 120), Light(picture, away * -120), Light(picture, new Vector2(away.Y, -away.X) * 120));
        Assert.True(tail > front + 0.05f && tail > beside + 0.05f, $"{tail} {front} {beside}");
    }

    [Fact]
    public void A_tail_keeps_the_shape_of_its_head()
    {
        using var stage = new Stage(draw: false);
        var ribbon = new SceneObject("Tail").Add<CometMesh>();
        ribbon.yscale = 10;
        Assert.True(ribbon.Rebuild());
        Assert.Equal((3074, 1.2f * 30 * 2 / 1024, 10 * 2 / 1024f), (ribbon.Vertices.Length, Along(30), Along(1024) - Along(1023)), (a, b) =>
            a.Item1 == b.Item1 && Math.Abs(a.Item2 - b.Item2) < 1e-4 && Math.Abs(a.Item3 - b.Item3) < 1e-4);
        Assert.Equal(0, ribbon.Vertices[ribbon.yhead].Y);
        ribbon.yscale = 10.005f;
        Assert.False(ribbon.Rebuild());

        float Along(int row) => ribbon.Vertices[3 * row].Y - ribbon.Vertices[0].Y;
    }

    private static float Light(Texture picture, Vector2 fromMiddle)
    {
        var sum = 0;
        for (var dy = -3; dy <= 3; dy++)
            for (var dx = -3; dx <= 3; dx++)
                sum += picture.Pixels()[((((int)(fromMiddle.Y + (picture.Height / 2f)) + dy) * picture.Width) + (int)(fromMiddle.X + (picture.Width / 2f)) + dx) * 4];
        return sum / (49 * 255f);
    }
}
