using System.Collections;
using System.Numerics;

namespace Ostrel.Sky;

/// <summary>Builds the band of the Milky Way.</summary>
internal static class MilkyWayBand
{
    [Scene("Sky")]
    private static IEnumerator Build(Scene scene)
    {
        var band = new SceneObject("MilkyWay") { Layer = SkyLayers.Stars };
        var renderer = band.Add<MeshRenderer>(it =>
            (it.Mesh, it.SharedMaterial) = (Resources.Load<Mesh>("Meshes/MilkyWay"), Resources.Load<Material>("Materials/MilkyWay")));
        var grain = new SceneObject("Grain", band).Add<MeshRenderer>(it =>
        {
            it.AsPoints = true;
            it.Own(new(Shader.Find("star-dust")));
        });
        grain.SceneObject.Add<MilkyWayGrain>(it => it.Renderer = grain).Follow(Resources.Load<Texture>("Textures/MilkyWay/Band"));
        band.Add<MilkyWayScript>(it => (it.Renderer, it.Grain) = (renderer, grain));
        yield break;
    }

    [Resource("Materials/MilkyWay")]
    private static Material MakeMaterial()
    {
        var material = new Material(Shader.Find("sky-picture")) { Queue = 1000 };
        material.Keyword("ADD", true);
        material.Set("_MainTex", Resources.Load<Texture>("Textures/MilkyWay/Band"));
        return material;
    }

    /// <summary>A band of 22.5 degrees to both sides of the plane, seen from inside.</summary>
    [Resource("Meshes/MilkyWay")]
    private static Mesh MakeMesh()
    {
        const int Around = 72;
        const int Up = 9;
        const int Row = Up + 1;
        var (places, uvs, triangles) = (new List<Vector3>(), new List<Vector2>(), new List<int>());
        for (var i = 0; i <= Around; i++)
        {
            for (var j = 0; j <= Up; j++)
            {
                var (sinL, cosL) = MathF.SinCos(float.DegreesToRadians((5 * i) - 180));
                var (sinB, cosB) = MathF.SinCos(float.DegreesToRadians((5 * j) - 22.5f));
                places.Add(new(sinL * cosB, sinB, cosL * cosB));
                uvs.Add(new(i / (float)Around, j / (float)Up));
                if (i == 0 || j == 0)
                    continue;
                var (here, before) = ((Row * i) + j, (Row * (i - 1)) + j);
                triangles.AddRange([here, here - 1, before, before, here - 1, before - 1]);
            }
        }
        var mesh = new Mesh { Name = "milky-way", NeverCull = true };
        mesh.SetPositions([.. places]);
        mesh.SetUv0([.. uvs]);
        mesh.SetTriangles([.. triangles]);
        return mesh;
    }
}
