using System.Numerics;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>A great comet as it stood over the western horizon.</summary>
public sealed class CometTests
{
    [Fact]
    public void The_tails_of_a_comet_point_away_from_the_Sun_and_end_far_from_it()
    {
        NoctovaPro.PathManagerTune.Init();
        using var sky = new RunningSky(Evening(14), draw: true);
        var comet = sky.Objects.SolarObjects().First(one => one.Name?.Contains("2023 A3", StringComparison.Ordinal) == true);
        sky.Selected = comet;
        Look(sky, comet);
        sky.Save("comet");
        using var picture = sky.Stage.Picture();
        var direction = comet.GetDirection(sky.Viewer, sky.Time.Jd, sky.Core.Navigator);
        var height = 90 - double.RadiansToDegrees(Math.Acos(Vector3D.Dot(direction, sky.Core.Navigator.LookRotation(sky.Time.Jd) * Vector3D.Up)));
        Assert.Equal(8, height, 0.5);

        // Where the tail goes on the screen: one step away from the Sun.
        var away = Vector2.Normalize(Seen(sky, direction - (0.02 * sky.Planet(0).GetDirection(sky.Viewer, sky.Time.Jd, sky.Core.Navigator))));
        Assert.True(away.Y > 0.5f && away.X < 0, "it stands up and to the left");
        var (tail, front, beside) = (Light(picture, away * 120), Light(picture, away * -120), Light(picture, new Vector2(away.Y, -away.X) * 120));
        Assert.True(tail > front + 0.05f && tail > beside + 0.05f, $"{tail} {front} {beside}");

        var (gas, _) = Tails(sky, comet);
        Assert.True(Vector2.Dot(Vector2.Normalize(gas), away) > 0.999f, $"{gas}");

        // Photographs show some twenty degrees of it.
        Assert.InRange(gas.Length() / Seen(sky, direction + (double.DegreesToRadians(1) * Side(direction))).Length(), 15, 25);

        // An hour after sunset it had come out, before the Milky Way.
        sky.Core.TimeProvider.Jd = Evening(14) - (20 / 1440.0);
        Look(sky, comet);
        Assert.Contains(Surfaces(), one => one.SolarObject == comet && one.GasTail!.SceneObject.Active);

        // Ten minutes earlier only the first stars were out.
        sky.Core.TimeProvider.Jd = Evening(14) - (30 / 1440.0);
        Look(sky, comet);
        Assert.DoesNotContain(Surfaces(), one => one.SolarObject == comet && (one.GasTail!.SceneObject.Active || one.DustTail!.SceneObject.Active));

        // A week later the Earth has left the plane of its orbit: the dust stays behind on the comet's way.
        sky.Core.TimeProvider.Jd = Evening(22);
        Look(sky, comet);
        (gas, var dust) = Tails(sky, comet);
        direction = comet.GetPosition(sky.Time.Jd, sky.Core.Navigator);
        var cameFrom = Seen(sky, direction + comet.GetPosition(sky.Time.Jd - 0.5, Vector3D.Zero) - comet.GetPosition(sky.Time.Jd, Vector3D.Zero));
        Assert.InRange(Angle(gas, dust) * Math.Sign(Angle(gas, cameFrom)), 10, 45);

        // Two astronomical units from the Sun, in January.
        sky.Core.TimeProvider.Jd = Evening(14 + 100);
        Look(sky, comet);
        Assert.DoesNotContain(Surfaces(), one => one.SolarObject == comet && (one.GasTail!.SceneObject.Active || one.DustTail!.SceneObject.Active));
    }

    /// <summary>In the bright dusk of 12 January 2007 only the beginning of McNaught's tail was seen, and more of it the darker it became.</summary>
    [Fact]
    public void A_tail_comes_out_from_its_head()
    {
        NoctovaPro.PathManagerTune.Init();
        var evening = new DateTime(2007, 1, 12, 16, 10, 0, DateTimeKind.Utc);
        using var sky = new RunningSky(AstroDate.Convert(evening)!.Value.Jd, draw: true);
        sky.Core.LocationProvider.CurrentLocation = new(50, 14, 10, "UTC", Location.Type.User);
        var comet = sky.Objects.SolarObjects().First(static one => one.Name?.Contains("2006 P1", StringComparison.Ordinal) == true);
        foreach (var (minutes, isWhole) in ((int, bool)[])[(0, false), (25, true)])
        {
            sky.Core.TimeProvider.Jd = AstroDate.Convert(evening.AddMinutes(minutes))!.Value.Jd;
            Look(sky, comet);
            sky.Save($"tail after {minutes}");
            using var picture = sky.Stage.Picture();
            var (gas, _) = Tails(sky, comet);
            var beside = new Vector2(gas.Y, -gas.X) * 0.05f;
            Assert.True(Light(picture, gas * 0.12f) > Light(picture, (gas * 0.12f) - beside) + 0.01f, "its beginning");
            Assert.Equal(isWhole, Light(picture, gas * 0.4f) > Light(picture, (gas * 0.4f) - beside) + 0.01f);
        }
    }

    [Fact]
    public void A_tail_keeps_the_shape_of_its_head()
    {
        using var stage = new Stage(draw: false);
        var ribbon = new SceneObject("Tail").Add<CometMesh>();
        ribbon.Yscale = 10;
        Assert.True(ribbon.Rebuild());
        Assert.Equal((3074, 1.2f * 30 * 2 / 1024, 10 * 2 / 1024f), (ribbon.Vertices.Length, Along(30), Along(1024) - Along(1023)), (a, b) =>
            a.Item1 == b.Item1 && Math.Abs(a.Item2 - b.Item2) < 1e-4 && Math.Abs(a.Item3 - b.Item3) < 1e-4);
        Assert.Equal(0, ribbon.Vertices[ribbon.Yhead].Y);
        ribbon.Yscale = 10.005f;
        Assert.False(ribbon.Rebuild());

        float Along(int row) => ribbon.Vertices[3 * row].Y - ribbon.Vertices[0].Y;
    }

    private static double Evening(int day) => AstroDate.Convert(new DateTime(2024, 10, 1, 18, 30, 0, DateTimeKind.Utc).AddDays(day - 1))!.Value.Jd;

    private static void Look(RunningSky sky, SkyObject comet)
    {
        for (var i = 0; i < 80; i++)
        {
            sky.Viewer.UniversalFieldOfView = 14;
            sky.Viewer.LookAt(comet.GetDirection(sky.Viewer, sky.Time.Jd, sky.Core.Navigator));
            sky.Stage.Step();
        }
    }

    private static List<CometTailSurface> Surfaces()
    {
        var all = new List<CometTailSurface>();
        SceneObject.FindAll(all);
        return all;
    }

    /// <summary>Pixels from the middle of the picture.</summary>
    private static Vector2 Seen(RunningSky sky, Vector3D direction)
    {
        var point = sky.Viewer.WorldToScreenCenteredPoint(direction.Normalized);
        return new((float)point.X, (float)point.Y);
    }

    private static Vector3D Side(Vector3D direction) => Vector3D.Cross(direction, Vector3D.Up).Normalized;

    /// <summary>Degrees from a to b, to the left.</summary>
    private static double Angle(Vector2 a, Vector2 b) => double.RadiansToDegrees(Math.Atan2((a.X * b.Y) - (a.Y * b.X), Vector2.Dot(a, b)));

    /// <summary>The ends of both tails, from the head in the middle of the picture.</summary>
    private static (Vector2 Gas, Vector2 Dust) Tails(RunningSky sky, SkyObject comet)
    {
        var surface = Surfaces().First(one => one.SolarObject == comet);
        return (End(surface.GasTail!), End(surface.DustTail!));

        Vector2 End(CometMesh tail)
        {
            var point = sky.Viewer.ObserverCamera.ToScreen(tail.SceneObject.ToWorld(tail.Vertices[^3]));
            return new(point.X - (SkyScreen.Width / 2f), point.Y - (SkyScreen.Height / 2f));
        }
    }

    private static float Light(Texture picture, Vector2 fromMiddle)
    {
        var sum = 0;
        for (var dy = -3; dy <= 3; dy++)
            for (var dx = -3; dx <= 3; dx++)
                sum += picture.Pixels()[((((int)(fromMiddle.Y + (picture.Height / 2f)) + dy) * picture.Width)
                    + (int)(fromMiddle.X + (picture.Width / 2f)) + dx) * 4];
        return sum / (49 * 255f);
    }
}
