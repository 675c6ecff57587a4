using System.Numerics;

namespace Ostrel;

/// <summary>Draws one mesh: the only place where programs, states and vertices meet.</summary>
internal static class Painter
{
    public static void Draw(Mesh mesh, int group, in Look look, Eye eye, in Matrix4 place)
    {
        if (mesh.IsDisposed)
        {
            mesh.ReportUse();
            return;
        }

        if (look.File?.Program(look.Pass, look.Keywords) is not { } program)
            return;
        var head = look.File.Head;
        var depth = look.IsInDepthGroup && head.Depth == DepthUse.None ? DepthUse.Test : head.Depth;
        Graphics.SetUp(!head.Replaces, depth, Seen(head.Cull, place), eye.IsPerspective);
        program.Use(look.Values, look.MainTexture);
        program.Place(eye, Matrix4.Product(eye.Projection, eye.View, place), place);
        if (look.AsPoints)
            mesh.DrawPoints(look.IndexCount);
        else
            mesh.DrawTriangles(group, look.FirstIndex, look.IndexCount);
    }

    /// <summary>In a mirrored object front faces run the other way round.</summary>
    private static Cull Seen(Cull cull, in Matrix4 place)
    {
        if (cull == Cull.Off)
            return cull;
        var (x, y, z) = (place.Direction(Vector3.UnitX), place.Direction(Vector3.UnitY), place.Direction(Vector3.UnitZ));
        if (Vector3.Dot(Vector3.Cross(x, y), z) >= 0)
            return cull;
        return cull == Cull.Back ? Cull.Front : Cull.Back;
    }
}
