using System.Numerics;

namespace Ostrel;

/// <summary>Many coloured discs in one mesh, each at its own place and size, in the units of what draws them.</summary>
internal sealed class Dots
{
    private const int DiscPixels = 64;

    private readonly Vector3[] _corners;
    private readonly Mesh _mesh;

    /// <param name="owner">Has <see cref="Belongings"/>; the discs hang below it.</param>
    /// <param name="tints">One for each disc.</param>
    public Dots(SceneObject owner, IReadOnlyList<Color> tints)
    {
        _corners = new Vector3[tints.Count * 4];
        var belongings = owner.Get<Belongings>()!;
        _mesh = belongings.Add(new Mesh { Name = "dots", NeverCull = true });
        _mesh.SetPositions(_corners);
        _mesh.SetColors([.. tints.SelectMany(tint => Enumerable.Repeat(tint, 4))]);
        _mesh.SetUv0([.. tints.SelectMany(_ => (Vector2[])[new(0, 0), new(0, 1), new(1, 1), new(1, 0)])]);
        _mesh.SetTriangles([.. Enumerable.Range(0, tints.Count).SelectMany(i => (int[])[4 * i, (4 * i) + 1, (4 * i) + 2, (4 * i) + 2, (4 * i) + 3, 4 * i])]);
        var material = belongings.Add(new Material(Shader.Find("sprite")!));
        material.Set("_MainTex", belongings.Add(Disc()));
        var renderer = new SceneObject("Dots", owner).Add<MeshRenderer>();
        (renderer.Mesh, renderer.SharedMaterial) = (_mesh, material);
    }

    /// <summary>Without a place a disc isn't seen. All are shown anew with <see cref="Show"/>.</summary>
    public void Put(int dot, Vector2? place, float radius)
    {
        var (center, half) = place is { } point ? (new Vector3(point, 0), radius) : (default, 0);
        var corners = _corners.AsSpan(dot * 4, 4);
        (corners[0], corners[1], corners[2], corners[3]) =
            (center + new Vector3(-half, -half, 0), center + new Vector3(-half, half, 0),
                center + new Vector3(half, half, 0), center + new Vector3(half, -half, 0));
    }

    public void Show() => _mesh.SetPositions(_corners);

    private static Texture Disc()
    {
        var disc = new Texture(DiscPixels, DiscPixels, PixelFormat.Rgba8, mips: true) { Name = "dot" };
        for (var mip = 0; mip < disc.Levels; mip++)
        {
            var side = Math.Max(1, DiscPixels >> mip);
            for (var i = 0; i < side * side; i++)
            {
                var distance = (new Vector2((i % side) + 0.5f, (i / side) + 0.5f) - new Vector2(side / 2f)).Length();
                disc.Pixels(mip).Slice(i * 4, 4).Fill((byte)(255 * Math.Clamp((side / 2f) - distance, 0, 1)));
            }
        }
        return disc;
    }
}
