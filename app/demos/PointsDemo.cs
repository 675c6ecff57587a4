using System.Collections;
using System.Numerics;

namespace Ostrel;

/// <summary>A flight through 120,000 points: what the engine must draw sixty times a second on any machine.</summary>
internal static class PointsDemo
{
    public const int Count = 120_000;

    // As many as a mesh of stars has.
    private const int CountPerMesh = 16_384;

    // Of the box, whose length is 1. Most points pass by beyond the edges of the window.
    private const float Width = 3;

    /// <summary>From cool to hot.</summary>
    private static readonly Vector3[] _tints = [new(1, 0.65f, 0.4f), new(1, 0.85f, 0.65f), new(1, 1, 0.95f), new(0.75f, 0.85f, 1), new(0.6f, 0.72f, 1)];

    [Scene("Points", "A flight through 120,000 points")]
    private static IEnumerator Build(Scene scene) => SampleRoom.Build("Points", Fill);

    private static void Fill(SampleRoom room)
    {
        var layer = Layer.Named("Points");
        var camera = room.AddView(layer, new(0.01f, 0.015f, 0.04f));
        camera.SceneObject.Add<RedLight>();
        var belongings = camera.SceneObject.Add<Belongings>();
        var material = belongings.Add(new Material(Shader.Find("points+POINTS")));

        // The same points in every run.
        var chance = new Random(1);
        for (var first = 0; first < Count; first += CountPerMesh)
        {
            var renderer = new SceneObject($"Points {first}") { Layer = layer }.Add<MeshRenderer>();
            renderer.Mesh = belongings.Add(Fill(chance, Math.Min(CountPerMesh, Count - first)));
            (renderer.SharedMaterial, renderer.AsPoints) = (material, true);
        }
    }

    private static Mesh Fill(Random chance, int count)
    {
        // Four vertices for each point, as stars have them that are also drawn as quads.
        var positions = new Vector3[count * 4];
        var colors = new Color[count * 4];
        for (var i = 0; i < count; i++)
        {
            var tint = _tints[chance.Next(_tints.Length)] * (0.3f + (0.7f * chance.NextSingle()));
            positions.AsSpan(i * 4, 4).Fill(new((chance.NextSingle() - 0.5f) * Width, (chance.NextSingle() - 0.5f) * Width, chance.NextSingle()));
            colors.AsSpan(i * 4, 4).Fill(new(tint.X, tint.Y, tint.Z));
        }

        var mesh = new Mesh { Name = "points", NeverCull = true };
        mesh.SetPositions(positions);
        mesh.SetColors(colors);
        return mesh;
    }
}
