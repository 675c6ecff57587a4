/*
 * Feeds a ring buffer of places to a line mesh and checks the order of its points and the place of
 * its object.
 */
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

public sealed class TailTests
{
    [Fact]
    public void A_tail_joins_the_latest_places_from_the_oldest_to_the_present_one()
    {
        using var sky = new SkyStage("2025-01-12 20:20", draw: false);
        var tail = new SceneObject("Tail").Add<PlainLineMesh>(it => (it.Material, it.Viewer) = (new Material(Shader.Find("path")), sky.Viewer));

        // The third place was written last.
        Vector3D[] ring = [new(40, 0, 9), new(50, 0, 9), new(60, 0, 9), new(20, 0, 9), new(30, 0, 9)];
        // Reading starts at index 3, the oldest place, and wraps round after five: 20, 30, 40, 50,
        // 60. Points are relative to the last place given, hence -40 to 0, with four vertices for
        // each.
        tail.GenerateMesh(ring, 3, 5, ring[2]);
        var points = tail.SceneObject.Get<MeshRenderer>()!.Mesh!.Positions;
        Assert.Equal([-40, -30, -20, -10, 0], points.ToArray().Chunk(4).Select(it => it[0].X));
        Assert.Equal(sky.Viewer.AstroToScene(ring[2]), tail.SceneObject.Position);
    }
}
