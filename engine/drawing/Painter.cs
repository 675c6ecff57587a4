/*
 * Draws a mesh by picking the shader variant for the look's keywords, setting states, handing over
 * values and matrices, and calling the mesh. The first draw with a program is also timed and
 * logged, since the driver may finish compiling only then. WarmUp brings that draw forward: it
 * sends a mesh without area through the same Draw, so that the program is already warm when a
 * camera needs it.
 */
using System.Diagnostics;
using System.Numerics;

namespace Ostrel;

/// <summary>Draws one mesh: the only place where programs, states and vertices meet.</summary>
internal static class Painter
{
    private const int FirstQueueOfBodies = 1999;
    private const int QueueOfInterface = 3000;

    private static readonly Mesh _speck = MakeSpeck();
    private static readonly Eye _nowhere = new();

    public static void Draw(Mesh mesh, int group, in Look look, Eye eye, in Matrix4 place)
    {
        if (mesh.IsDisposed)
        {
            mesh.ReportUse();
            return;
        }

        // Program compiles a variant at its first request and gives null after an error, so a
        // broken or missing shader draws nothing.
        if (look.File?.Program(look.Keywords) is not { } program)
            return;
        var head = look.File.Head;
        // Inside a depth group a shader that ignores depth still has to be tested against it; its
        // own choice counts otherwise.
        var depth = look.IsInDepthGroup && head.Depth == DepthUse.None ? DepthUse.Test : head.Depth;
        Graphics.SetUp(!head.Replaces && (look.Keywords & head.ReplacesWith) == 0, depth, Seen(head.Cull, place), eye.IsPerspective);
        program.Use(look.Values, look.MainTexture, look.Pass);
        program.Place(eye, Matrix4.Product(eye.Projection, eye.View, place), place);
        var begin = program.IsWarm ? 0 : Stopwatch.GetTimestamp();
        if (!program.IsWarm)
            NativeHeap.KeepApart(true);
        if (look.AsPoints)
            mesh.DrawPoints(look.IndexCount);
        else
            mesh.DrawTriangles(group, look.FirstIndex, look.IndexCount);
        if (program.IsWarm)
            return;
        NativeHeap.KeepApart(false);
        // Set only after the draw, so timing, NativeHeap.KeepApart and the log line happen once
        // for each program.
        program.IsWarm = true;
        Shader.NoteFirstDraw(look.File, look.Keywords, program.Milliseconds + Stopwatch.GetElapsedTime(begin).TotalMilliseconds);
    }

    /// <summary>Lets the driver finish compiling, with the states and kinds of textures that the shader will most likely meet.</summary>
    public static void WarmUp(ShaderFile file, ulong keywords)
    {
        // Guesses from the queue whether the look will stand in a depth group, because Draw picks
        // other depth states there.
        var isInGroup = file.Head.Queue is >= FirstQueueOfBodies and < DrawList.FirstQueueOutsideGroups;
        var values = new MaterialValues(Shader.Missing);
        foreach (var (id, texture) in file.Head.UsualTextures(keywords))
        {
            values.Set(id, texture);
        }

        var look = new Look(values, file, keywords, 0) { IsInDepthGroup = isInGroup, AsPoints = (keywords & file.Points) != 0 };

        // The sky is seen in perspective, the interface isn't.
        _nowhere.Set(file.Head.Queue < QueueOfInterface ? Matrix4.Perspective(60, 1, 1, 2) : Matrix4.Identity, Matrix4.Identity, Vector3.Zero, 1, 1);
        var target = file.Head.Target is { } format ? RenderTarget.Take(2, 2, file.Head.Depth == DepthUse.None ? 0 : 24, format) : null;
        if (target != null)
            Gpu.Push(target);
        var drawCalls = Graphics.DrawCalls;
        Draw(_speck, 0, look, _nowhere, Matrix4.Identity);

        // Nothing of the picture has been drawn.
        Graphics.DrawCalls = drawCalls;
        if (target == null)
            return;
        // The target must be off the stack before it goes back to the pool, where the next Take
        // may hand it out.
        Gpu.Pop();
        target.Return();
    }

    /// <summary>Triangles without any area, with every kind of data.</summary>
    private static Mesh MakeSpeck()
    {
        // Four vertices, since Quads.Triangles uses the indices 0 to 3.
        var mesh = Mesh.ForEngine("speck");
        mesh.SetPositions(new Vector3[4]);
        mesh.SetNormals(new Vector3[4]);
        mesh.SetTangents(new Vector4[4]);
        mesh.SetColors(new Color[4]);
        mesh.SetUv0(new Vector2[4]);
        mesh.SetUv1(new Vector2[4]);
        mesh.SetUv2(new Vector2[4]);
        mesh.SetTriangles(Quads.Triangles);
        return mesh;
    }

    /// <summary>In a mirrored object front faces run the other way round.</summary>
    private static Cull Seen(Cull cull, in Matrix4 place)
    {
        if (cull == Cull.Off)
            return cull;
        // The sign of the triple product tells a mirrored place. With x scaled by -1, the cross
        // product of (-1, 0, 0) and (0, 1, 0) is (0, 0, -1); its dot with (0, 0, 1) is -1, so Back
        // becomes Front.
        var (x, y, z) = (place.Direction(Vector3.UnitX), place.Direction(Vector3.UnitY), place.Direction(Vector3.UnitZ));
        if (Vector3.Dot(Vector3.Cross(x, y), z) >= 0)
            return cull;
        return cull == Cull.Back ? Cull.Front : Cull.Back;
    }
}
