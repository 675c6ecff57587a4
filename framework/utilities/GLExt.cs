using System.Numerics;

namespace Ostrel;

/// <summary>Quads of the screen, at depth 0.1.</summary>
public static class GLExt
{
    private const float Depth = 0.1f;
    private static Mesh? _doubleQuad;

    static GLExt() => Engine.OnReset(() => _doubleQuad = Helper.Destroy(_doubleQuad));

    /// <summary>Draws a quad over the rectangle, in pixels of the target, with the whole picture of the material on it.</summary>
    public static void DrawQuad(Rect dstRect, Material material, int pass = 0) => Gpu.Quad(dstRect, material, pass);

    /// <summary>The same with a part of the picture: <paramref name="srcRect"/> counts from 0 to 1.</summary>
    public static void DrawQuad(Rect srcRect, Rect dstRect, Material material, int pass = 0)
    {
        material.SetScale("_MainTex", new Vector2(srcRect.Width, srcRect.Height));
        material.SetOffset("_MainTex", new Vector2(srcRect.X, srcRect.Y));
        Gpu.Quad(dstRect, material, pass);
    }

    /// <summary>The same for a material of two pictures: a part of the first, and one of the second.</summary>
    public static void DrawQuad(Rect srcRect1, Rect srcRect2, Rect dstRect, Material material, int pass = 0)
    {
        _doubleQuad ??= CreateQuadMesh(new Rect(0, 0, 1, 1));
        _doubleQuad.SetUv0(Corners(srcRect1));
        _doubleQuad.SetUv1(Corners(srcRect2));
        Gpu.Quad(dstRect, _doubleQuad, material, pass);
    }

    public static Mesh CreateQuadMesh(Rect dstRect)
    {
        var (right, top) = (dstRect.X + dstRect.Width, dstRect.Y + dstRect.Height);
        var mesh = new Mesh { Name = "Quad" };
        mesh.SetPositions([new(dstRect.X, dstRect.Y, Depth), new(dstRect.X, top, Depth), new(right, dstRect.Y, Depth), new(right, top, Depth)]);
        mesh.SetUv0(Corners(new Rect(0, 0, 1, 1)));
        mesh.SetTriangles([0, 1, 2, 2, 1, 3]);
        return mesh;
    }

    public static Matrix4 MVP(Camera camera, SceneObject place) => Matrix4.Product(camera.Projection, camera.View, place.LocalToWorld);

    public static Rect RoundToInt(Rect rect) => new(MathF.Round(rect.X), MathF.Round(rect.Y), MathF.Round(rect.Width), MathF.Round(rect.Height));

    private static Vector2[] Corners(Rect rect) =>
        [new(rect.X, rect.Y), new(rect.X, rect.Y + rect.Height), new(rect.X + rect.Width, rect.Y), new(rect.X + rect.Width, rect.Y + rect.Height)];
}
