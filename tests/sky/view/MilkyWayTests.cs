using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

public sealed class MilkyWayTests
{
    /// <summary>A summer night: the bright star cloud of Sagittarius against a dark place beside the band.</summary>
    [Fact]
    public void It_shines_in_Sagittarius_and_fades_with_the_dusk()
    {
        using var sky = new RunningSky(2461265.458333333, draw: true);
        sky.Settings.LimitMagnitude.Value = 6;
        sky.Settings.ConstellationImageVisible.Value = false;
        var (cloud, empty) = (Around(18.1f, -27), Around(21.5f, -25));
        Assert.True(cloud > empty + 8, $"{cloud} {empty}");

        // Closer the air draws it, and nobody sees when.
        var (before, after, beside) = (Around(18.1f, -27, 6.01f), Around(18.1f, -27, 5.99f), Around(21.5f, -25, 5.9f));
        Assert.True(Math.Abs(after - before) <= 1 && after > beside + 2, $"{before} {after} {beside}");
        var (left, right) = (SkyUtils.RaDecToWorld(21.2, 48), SkyUtils.RaDecToWorld(9.2, -48));

        // The celestial pole, by its exact galactic longitude and latitude: a twentieth of a degree beside it each star would have a ghost.
        var (sinL, cosL) = Math.SinCos(double.DegreesToRadians(-122.93192));
        var (sinB, cosB) = Math.SinCos(double.DegreesToRadians(27.12825));
        Assert.InRange(Vector3D.Angle(GalacticAxes.Rotation * new Vector3D(sinL * cosB, sinB, cosL * cosB), SkyUtils.RaDecToWorld(0, 90)), 0, 1e-5);

        // Longitudes 90 and 270 degrees: at a quarter and at three quarters of the picture, not mirrored.
        var band = SceneObject.FindAny<MilkyWayScript>()!.SceneObject;
        Assert.InRange(Vector3D.Dot(left, (QuaternionD)band.Rotation * new Vector3D(-1, 0, 0)), 0.999, 1.001);
        Assert.InRange(Vector3D.Dot(right, (QuaternionD)band.Rotation * new Vector3D(1, 0, 0)), 0.999, 1.001);

        // It is made of stars at every zoom, of about as many on the screen.
        foreach (var field in (float[])[40, 20, 10])
        {
            Around(18.1f, -28.5f, field);
            var grain = SceneObject.FindAny<MilkyWayGrain>()!.Renderer;
            Assert.True(grain is { Enabled: true, Mesh.VertexCount: > 4000 and < 80_000 }, $"{field}: {grain.Mesh!.VertexCount}");
        }

        float Around(float ra, float dec, float field = 10)
        {
            sky.Viewer.LookAt(SkyUtils.RaDecToWorld(ra, dec));
            sky.Viewer.UniversalFieldOfView = field;
            sky.Stage.Step(80);
            using var picture = sky.Stage.Picture();
            // The median forgets the stars.
            var light = new List<int>();
            for (var y = 300; y < 500; y += 4)
                for (var x = 540; x < 740; x += 4)
                    light.Add(picture.Pixels()[4 * ((y * picture.Width) + x)]);
            light.Sort();
            return light[light.Count / 2];
        }
    }
}
