using System.Numerics;

namespace Ostrel;

/// <summary>Parts of a rectangle that shows a picture. The corners are lower left, lower right, upper left, upper right.</summary>
public static class MeshHelper
{
    /// <summary>Radius of the sphere on which a picture of the sky lies.</summary>
    private const float SkyRadius = 2048;

    // At this distance it has this side for a scale of 1, before it is drawn in to the sphere.
    private const float SkyDistance = 16384, SkySide = 4096;

    /// <summary>One unit wide and high, round the origin.</summary>
    public static Vector3[] CreateVertices() => [new(-0.5f, -0.5f, 0), new(0.5f, -0.5f, 0), new(-0.5f, 0.5f, 0), new(0.5f, 0.5f, 0)];

    public static Vector2[] CreateUVs() => CreateUVs(0, 0, 1, 1);

    /// <summary>A window of the picture, counted downwards. A negative height shows it the other way up.</summary>
    public static Vector2[] CreateUVs(float u, float v, float width, float height) =>
        [new(u, v + height), new(u + width, v + height), new(u, v), new(u + width, v)];

    public static int[] CreateIndices() => [0, 2, 1, 1, 2, 3];

    public static Mesh CreateSkyMesh(Vector3 direction, float scale, float angle) => CreateSkyMesh(direction, scale, angle, Vector2.Zero, Vector2.One);

    /// <summary>A picture on the sky round the origin.</summary>
    /// <param name="direction">Of its middle.</param>
    /// <param name="scale">It spans 2 atan(scale / 8).</param>
    /// <param name="angle">Degrees by which it is turned about its middle.</param>
    /// <param name="uv">A corner of the picture's window.</param>
    /// <param name="size">Of the window.</param>
    public static Mesh CreateSkyMesh(Vector3 direction, float scale, float angle, Vector2 uv, Vector2 size)
    {
        var turn = (Quaternion)QuaternionD.LookRotation((Vector3D)direction) * Rotations.AngleAxis(angle, Vector3.UnitZ);
        var corners = Array.ConvertAll(CreateVertices(), corner =>
            Vector3.Transform(new(corner.X * SkySide * scale, corner.Y * SkySide * scale, SkyDistance), turn));
        var farthest = Math.Max(SkyRadius, corners.Max(static corner => corner.Length()));
        var mesh = new Mesh();
        mesh.SetPositions(Array.ConvertAll(corners, corner => corner * (SkyRadius / farthest)));
        mesh.SetUv0(CreateUVs(uv.X, uv.Y, size.X, size.Y));
        mesh.SetTriangles(CreateIndices());
        return mesh;
    }
}
