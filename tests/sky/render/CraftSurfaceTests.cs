/*
 * Checks three things about craft and the ground under them: how deep shadows are for a given
 * height of the Sun, when the ground appears on the way down, and which way the triangles of the
 * Moon rover face. The first two are plain calculations; the rover is loaded as a template and
 * needs a stage.
 */
using System.Numerics;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

public class CraftSurfaceTests
{
    /// <summary>The sine of the Sun's height over the ground below.</summary>
    [Theory]
    [InlineData(-1, 0.5f, 0.5f)]
    [InlineData(-0.5f, 0.5f, 0.5f)]
    [InlineData(0, 0.35f, 0.65f)]
    [InlineData(0.5f, 0.2f, 0.8f)]
    [InlineData(1, 0.2f, 0.8f)]
    public void Shadows_are_deeper_over_the_day_side(float height, float night, float rest) =>
        Assert.True(Vector2.Distance(new(night, rest), new MissionSurface().ShadowAt(height)) < 1e-6f);

    /// <summary>
    /// The share rises evenly over the last 0.02 of the way: (0.99 - 0.98) / 0.02 = 0.5.
    /// </summary>
    [Theory]
    [InlineData(0.5f, 0)]
    [InlineData(0.98f, 0)]
    [InlineData(0.99f, 0.5f)]
    [InlineData(1, 1)]
    public void The_ground_appears_at_the_end_of_the_way(float way, float share) => Assert.Equal(share, FakeLandSurface.Share(way), 1e-4f);

    /// <summary>Seen from outside: a tube that shows its far wall is dark where it should be lit.</summary>
    [Fact]
    public void Tubes_are_seen_from_outside()
    {
        using var stage = new Stage(draw: false);
        var parts = new List<MeshRenderer>();
        Resources.Load<Template>("PlanetsUpgrade/Missions/Moon/Rover")!.Create().All(parts);
        foreach (var mesh in parts.Select(static part => part.Mesh!))
        {
            for (var i = 0; i < mesh.Triangles().Length; i += 3)
            {
                var (a, b, c) = (mesh.Triangles()[i], mesh.Triangles()[i + 1], mesh.Triangles()[i + 2]);
                // The order of the corners decides which way this vector points, and it has to
                // agree with the normal stored at the first corner.
                var front = Vector3.Cross(mesh.Positions[b] - mesh.Positions[a], mesh.Positions[c] - mesh.Positions[a]);
                Assert.True(Vector3.Dot(front, mesh.Normals[a]) > 0);
            }
        }
    }
}
