/*
 * Checks how materials are shared, copied, drawn together and reported when forgotten. Reading a
 * renderer's Material gives it a copy of the shared one, and three of the tests follow that copy:
 * its values, its effect on the number of draw calls, and its end with the object. Where no
 * picture is needed, the stage is made without drawing.
 */
using System.Numerics;
using Xunit;

namespace Ostrel.Tests;

public class MaterialTests
{
    [Fact]
    public void A_renderer_has_its_own_copy_once_someone_reads_it()
    {
        using var stage = new Stage(draw: false);
        using var shared = new Material(Shader.Find("sprite")) { Name = "Ring" };
        shared.Set("_Color", new Color(1, 0, 0));
        var (one, other) = (new SceneObject("one").Add<MeshRenderer>(), new SceneObject("other").Add<MeshRenderer>());
        (one.SharedMaterial, other.SharedMaterial) = (shared, shared);

        var own = one.Material!;
        own.Set("_Color", new Color(0, 1, 0));
        // Set after the copy was made, so it must not show there: the copy still answers 0.
        shared.Set("_Extra", 3f);
        Assert.Same(own, one.Material);
        Assert.Equal(("Ring", 0f), (own.Name, own.Float("_Extra")));
        Assert.Equal(new Color(1, 0, 0), other.SharedMaterial!.Color("_Color"));
    }

    [Fact]
    public void Values_survive_a_change_of_shader()
    {
        using var stage = new Stage(draw: false);
        using var material = new Material(Shader.Find("sprite"));
        material.Set("_Parameter", 5f);
        material.SetOffset("_MainTex", new(0.5f, 0));
        material.Shader = Shader.Find("blur")!;
        Assert.True(material.Has("_Parameter"));
        Assert.Equal(5, material.Float("_Parameter"));
    }

    /// <summary>Untouched copies are drawn together, and a touched one alone.</summary>
    [Fact]
    public void Neighbours_with_one_material_take_one_draw_call()
    {
        using var canvas = new Canvas().Flat();
        var spots = Enumerable.Range(0, 10).Select(i => canvas.Spot(new(1, 1, 1), position: new(i, 0, 0))).ToList();

        canvas.Draw();
        Assert.Equal(1, Engine.Meter.DrawCalls);

        _ = spots[3].Material;
        canvas.Draw();
        Assert.Equal(1, Engine.Meter.DrawCalls);

        spots[3].Material!.Set("_Color", new Color(1, 0, 0));
        var picture = canvas.Draw();
        // Spots 0 to 2, the red one, and 4 to 9: the red one lies between the others in order, so
        // they can't be joined across it.
        Assert.Equal(3, Engine.Meter.DrawCalls);
        // Spot 3 covers -7 to 13 and spot 4 begins at -6, so 3 is the topmost at this pixel.
        Assert.Equal(Vector3.UnitX, canvas.At(picture, -7, 0));
    }

    /// <summary>What nobody disposed is named with its kind, name and size.</summary>
    [Fact]
    public void Forgotten_things_are_named()
    {
        using var stage = new Stage(draw: false);
        var before = Leaks.Report();
        var texture = new Texture(16, 8, PixelFormat.Rgba8) { Name = "sign" };
        var mesh = new Mesh { Name = "arrow" };
        mesh.SetPositions(new Vector3[3]);
        var material = new Material(Shader.Find("sprite"));
        material.Set("_Color", new Color(1, 0, 0));
        var renderer = new SceneObject("never active") { Active = false }.Add<MeshRenderer>();
        renderer.SharedMaterial = material;
        // Makes the renderer's own copy, which has to go with the object although that was never
        // active.
        _ = renderer.Material;

        renderer.SceneObject.Destroy();
        // Except drops equal lines, so a copy left behind would be hidden by its twin here; the
        // comparison at the end would show it.
        Assert.Equal(["material \"sprite\", 1 values", "mesh \"arrow\", 3 vertices", "texture \"sign\", 16 x 8"], Leaks.Report().Except(before));
        texture.Dispose();
        mesh.Dispose();
        material.Dispose();
        Assert.Equal(before, Leaks.Report());
    }
}
