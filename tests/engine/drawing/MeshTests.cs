/*
 * Checks meshes as data and as they are drawn. The first tests need no picture: they encode,
 * decode, damage and combine meshes or compute their normals, mostly starting from the small mesh
 * that Full builds. The later ones draw on a canvas, change or disable something and draw again,
 * so that stale data in the driver would show as a wrong colour. Those meshes carry 1000 extra
 * vertices that no triangle uses, which keeps them from being joined with others.
 */
using System.Numerics;
using Xunit;

namespace Ostrel.Tests;

public class MeshTests
{
    [Fact]
    public void A_mesh_file_brings_all_back()
    {
        using var stage = new Stage(draw: false);
        using var mesh = Full();
        // Wider than the positions, which lie between 0 and 1, so bounds worked out anew on
        // reading would not match.
        mesh.Bounds = new(new(-9), new(9));
        using var read = Mesh.Decode(mesh.Encode())!;

        Assert.Equal((mesh.Name, true, mesh.Bounds, 2), (read.Name, read.NeverCull, read.Bounds, read.GroupCount));
        Assert.Equal(mesh.Positions, read.Positions);
        Assert.Equal(mesh.Tangents, read.Tangents);
        Assert.Equal(mesh.Colors, read.Colors);
        Assert.Equal(mesh.Uv1, read.Uv1);
        // Full sets no normals, and a kind of data that is missing has to stay missing.
        Assert.True(read.Normals.IsEmpty);
        Assert.Equal(mesh.Triangles(1), read.Triangles(1));
    }

    /// <summary>Its corners lie on the sphere, and from the middle to a side it spans atan(1/8).</summary>
    [Fact]
    public void A_picture_on_the_sky_stands_where_it_is_meant_to()
    {
        using var stage = new Stage(draw: false);
        // The direction has length 3 and the corners still lie at 2048, so its length doesn't
        // count.
        using var mesh = MeshHelper.CreateSkyMesh(new(0, 0, -3), 1, 90);
        foreach (var corner in mesh.Positions)
            Assert.Equal(2048, corner.Length(), 0.01);
        // Corners 0 and 1 share v = 1, so their sum points to the middle of that side, about 7.1
        // degrees from the centre.
        var side = Vector3.Normalize(mesh.Positions[0] + mesh.Positions[1]);
        Assert.Equal(MathF.Atan(0.125f), MathF.Acos(Vector3.Dot(side, -Vector3.UnitZ)), 1e-4);
        Assert.Equal([new(0, 1), new(1, 1), new(0, 0), new(1, 0)], mesh.Uv0);
    }

    /// <summary>Whatever byte is wrong: no mesh, or one that can be drawn.</summary>
    [Fact]
    public void A_damaged_mesh_file_does_no_harm()
    {
        using var stage = new Stage(draw: false);
        using var mesh = Full();
        var file = mesh.Encode();
        for (var i = 0; i < file.Length; i++)
        {
            // A file cut short at any length, even to nothing, must give no mesh at all.
            Assert.Null(Mesh.Decode(file.AsSpan(0, i)));
            var damaged = file.ToArray();
            // Flips three bits, so the byte is sure to differ from before.
            damaged[i] ^= 0x91;
            using var read = Mesh.Decode(damaged);
            // If decoding gave null there are no groups to check; otherwise an index beyond the
            // vertices would make the driver read outside the buffer.
            for (var group = 0; group < (read?.GroupCount ?? 0); group++)
            {
                foreach (var index in read!.Triangles(group))
                {
                    Assert.InRange(index, 0, read.VertexCount - 1);
                }
            }
        }
    }

    [Fact]
    public void Combined_meshes_keep_their_places()
    {
        using var stage = new Stage(draw: false);
        using var one = Full();
        using var bare = new Mesh();
        bare.SetPositions([new(1, 0, 0)]);
        bare.SetTriangles([0, 0, 0]);
        using var both = new Mesh();
        // Full brings vertices 0 to 3 and two groups, which are joined to one; the single vertex
        // of the bare mesh becomes number 4, so its triangle 0, 0, 0 turns into 4, 4, 4.
        both.Combine([(one, Matrix4.Identity), (bare, Matrix4.Translation(new(0, 5, 0)))]);

        Assert.Equal((5, 1), (both.VertexCount, both.GroupCount));
        Assert.Equal(new Vector3(1, 5, 0), both.Positions[4]);
        Assert.Equal([0, 1, 2, 2, 1, 3, 4, 4, 4], both.Triangles());
        // The bare mesh has no colours, so its vertex is filled up with white.
        Assert.Equal(new Color(1, 1, 1), both.Colors[4]);
        Assert.Equal(new Bounds(Vector3.Zero, new(1, 5, 0)), both.Bounds);
    }

    [Fact]
    public void Normals_look_to_where_a_face_is_seen_from()
    {
        using var stage = new Stage(draw: false);
        using var mesh = Full();
        mesh.ComputeNormals();
        // For corners 0, 1, 2 the edges are (0, 1, 0) and (1, 0, 0); their cross product is (0, 0,
        // -1), towards a camera that looks along +z.
        Assert.All(mesh.Normals.ToArray(), normal => Assert.Equal(-Vector3.UnitZ, normal));
    }

    /// <summary>A mesh that changes between frames is drawn as it is now, also with other kinds of data than before.</summary>
    [Fact]
    public void Changes_reach_the_picture()
    {
        using var canvas = new Canvas().Flat();
        using var material = new Material(Shader.Find("sprite"));
        using var mesh = new Mesh();
        var renderer = canvas.Square(material);
        renderer.Mesh = mesh;
        Vector3[] square = [new(-10, -10, 0), new(-10, 10, 0), new(10, -10, 0), new(10, 10, 0)];

        // Too many vertices to be drawn together with others.
        mesh.SetPositions([.. square, .. new Vector3[1000]]);
        mesh.SetTriangles([0, 1, 2, 2, 1, 3]);
        Assert.Equal(Vector3.One, canvas.At(canvas.Draw(), 0, 0));
        // The first draw had no colours, so the vertex layout has to change here and not just the
        // contents.
        mesh.SetColors([.. Enumerable.Repeat(new Color(1, 0, 0), 1004)]);
        Assert.Equal(Vector3.UnitX, canvas.At(canvas.Draw(), 0, 0));
        mesh.SetPositions([.. square.Select(p => p + new Vector3(20, 0, 0)), .. new Vector3[1000]]);
        // The square now covers 10 to 30, so the middle is empty.
        Assert.Equal(Vector3.Zero, canvas.At(canvas.Draw(), 0, 0));
        mesh.SetPositions(square);
        mesh.SetTriangles([0, 1, 2]);
        var picture = canvas.Draw();
        // The triangle left over lies below the diagonal x + y = 0, so -5, -5 is inside and 5, 5
        // outside. It is still red: the colours outlast the shorter list of positions.
        Assert.Equal((Vector3.UnitX, Vector3.Zero), (canvas.At(picture, -5, -5), canvas.At(picture, 5, 5)));
    }

    /// <summary>Only the driver keeps it then.</summary>
    [Fact]
    public void A_large_mesh_from_a_file_can_be_read_and_changed_after_it_was_drawn()
    {
        using var canvas = new Canvas().Flat();
        using var material = new Material(Shader.Find("sprite"));
        using var source = new Mesh();
        source.SetPositions([new(-10, -10, 0), new(-10, 10, 0), new(10, -10, 0), new(10, 10, 0), .. new Vector3[1000]]);
        source.SetTriangles([0, 1, 2, 2, 1, 3]);
        using var read = Mesh.Decode(source.Encode())!;
        canvas.Square(material).Mesh = read;
        // Drawing has to come before the reads below, or they would not test a mesh that has
        // already gone to the driver.
        Assert.Equal(Vector3.One, canvas.At(canvas.Draw(), 0, 0));
        Assert.Equal(source.Positions, read.Positions);
        Assert.Equal(source.Triangles(), read.Triangles());

        read.SetTriangles([0, 1, 2]);
        var picture = canvas.Draw();
        Assert.Equal((Vector3.One, Vector3.Zero), (canvas.At(picture, -5, -5), canvas.At(picture, 5, 5)));
    }

    [Fact]
    public void The_driver_forgets_a_mesh_that_nobody_draws_until_it_is_drawn_again()
    {
        using var canvas = new Canvas().Flat();
        using var material = new Material(Shader.Find("sprite"));
        using var mesh = new Mesh();
        mesh.SetPositions([new(-10, -10, 0), new(-10, 10, 0), new(10, -10, 0), new(10, 10, 0), .. new Vector3[1000]]);
        mesh.SetTriangles([0, 1, 2, 2, 1, 3]);
        var renderer = canvas.Square(material);
        renderer.Mesh = mesh;
        canvas.Draw().Dispose();
        // Gives back before the first count too, so that buffers which were idle already can't
        // pass for those of the mesh.
        Engine.GiveBackMemory();
        var drawn = Buffers();

        renderer.Enabled = false;
        Engine.Step(11);
        Engine.GiveBackMemory();

        // Its positions and triangles, and what else isn't drawn.
        Assert.InRange(Buffers(), 0, drawn - 2);

        renderer.Enabled = true;
        // The mesh has to be uploaded again from what was kept of it.
        Assert.Equal(Vector3.One, canvas.At(canvas.Draw(), 0, 0));

        // Asks the driver for the names 1 to 1000 one by one; a buffer with a higher name would
        // not be counted.
        static int Buffers() => Enumerable.Range(1, 1000).Count(static name => Graphics.Gl.IsBuffer((uint)name));
    }

    /// <summary>
    /// Four vertices in two groups, with tangents, colours and second texture coordinates but no
    /// normals. The tests above rely on these counts and on the missing normals; the caller
    /// disposes the mesh.
    /// </summary>
    private static Mesh Full()
    {
        var mesh = new Mesh { Name = "full", NeverCull = true };
        mesh.SetPositions([new(0, 0, 0), new(0, 1, 0), new(1, 0, 0), new(1, 1, 0)]);
        mesh.SetTangents([new(1, 2, 3, 4), new(5), new(6), new(7)]);
        mesh.SetColors([new(1, 0, 0), new(0, 1, 0), new(0, 0, 1), new(2, 2, 2, 0.5f)]);
        mesh.SetUv1([new(0, 0), new(0, 3), new(3, 0), new(3, 3)]);
        mesh.SetTriangles([0, 1, 2]);
        mesh.SetTriangles([2, 1, 3], 1);
        return mesh;
    }
}
