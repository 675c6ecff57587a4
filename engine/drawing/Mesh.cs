using System.Numerics;

namespace Ostrel;

/// <summary>Vertices and triangles. Reading costs no copy, writing marks them for upload.</summary>
public sealed class Mesh : IDisposable
{
    public Mesh() => throw new NotImplementedException();
    public Mesh(Mesh copy) => throw new NotImplementedException();

    public string Name { get; set; } = "";
    public int VertexCount => throw new NotImplementedException();
    public Bounds Bounds { get; set; }
    public bool NeverCull { get; set; }
    public ReadOnlySpan<Vector3> Positions => throw new NotImplementedException();
    public ReadOnlySpan<Vector3> Normals => throw new NotImplementedException();
    public ReadOnlySpan<Vector4> Tangents => throw new NotImplementedException();
    public ReadOnlySpan<Color> Colors => throw new NotImplementedException();
    public ReadOnlySpan<Vector2> Uv0 => throw new NotImplementedException();
    public ReadOnlySpan<Vector2> Uv1 => throw new NotImplementedException();
    public ReadOnlySpan<Vector2> Uv2 => throw new NotImplementedException();
    public ReadOnlySpan<int> Triangles(int group = 0) => throw new NotImplementedException();

    public void SetPositions(ReadOnlySpan<Vector3> values) => throw new NotImplementedException();
    public void SetNormals(ReadOnlySpan<Vector3> values) => throw new NotImplementedException();
    public void SetTangents(ReadOnlySpan<Vector4> values) => throw new NotImplementedException();
    public void SetColors(ReadOnlySpan<Color> values) => throw new NotImplementedException();
    public void SetUv0(ReadOnlySpan<Vector2> values) => throw new NotImplementedException();
    public void SetUv1(ReadOnlySpan<Vector2> values) => throw new NotImplementedException();
    public void SetUv2(ReadOnlySpan<Vector2> values) => throw new NotImplementedException();
    public void SetTriangles(ReadOnlySpan<int> indices, int group = 0) => throw new NotImplementedException();
    public void Clear() => throw new NotImplementedException();
    public void ComputeNormals() => throw new NotImplementedException();
    public void ComputeBounds() => throw new NotImplementedException();
    public void Combine(ReadOnlySpan<(Mesh Mesh, Matrix4 Place)> meshes) => throw new NotImplementedException();

    /// <summary>Reads a ".mesh" file; none if it is damaged.</summary>
    public static Mesh? Decode(ReadOnlySpan<byte> file) => throw new NotImplementedException();
    public byte[] Encode() => throw new NotImplementedException();
    public void Dispose() => throw new NotImplementedException();
}
