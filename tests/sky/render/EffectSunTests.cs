/*
 * Tests the glow round the Sun in two ways: by the sizes that the effect reckons, and by pixels
 * read from a drawn scene. The scenes use an orthographic camera over a picture of 400 by 400 with
 * a half height of 200, so one unit is one pixel and x = 0 falls on column 200. Square builds the
 * flat bodies, and At reads the brightness of a pixel.
 */
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

public class EffectSunTests
{
    /// <summary>
    /// The last argument halves the sides: 300 by 200 becomes 150 by 100. If a halved side falls
    /// below 64, as with 300 by 100, the cases expect 64 by 64 and not a mixture.
    /// </summary>
    [Theory]
    [InlineData(100, 60, 64, 64)]
    [InlineData(300, 200, 150, 100)]
    [InlineData(300, 100, 64, 64)]
    public void A_small_Sun_has_a_mask_of_its_own_size(float width, float height, int maskWidth, int maskHeight) =>
        Assert.Equal((maskWidth, maskHeight), EffectSun.MaskSize(new(0, 0, width, height), 2));

    /// <summary>The picture has room for the light; a small one is laid on less. Nothing reaches beyond the screen.</summary>
    [Theory]
    [InlineData(50, 0, 82, 70)]
    [InlineData(100, 0, 140, 140)]
    [InlineData(100, 180, 90, 90)]
    public void The_rectangles_of_the_light_grow_with_the_Sun(float side, float x, float picture, float onScreen)
    {
        using var stage = new Stage(400, 400, draw: false);
        var camera = new SceneObject("camera").Add<Camera>(camera => (camera.Orthographic, camera.HalfHeight) = (true, 200));
        var sun = Square("sun", side / 2, x, 10, Layer.Named("Solar"));
        // In the last case a light 140 wide round x = 180 would run from 110 to 250. The screen
        // ends at 200, which leaves 90.
        Assert.Equal(picture, NxProEffectSun.MaskRect(sun, camera).Width, 0.01f);
        Assert.Equal(onScreen, NxProEffectSun.GlowRect(sun, camera).Width, 0.01f);
    }

    /// <summary>A ball of 80 pixels in the middle, and a black one before its right half.</summary>
    [Fact]
    public void Light_spreads_round_the_Sun_but_not_from_what_covers_it()
    {
        using var stage = new Stage(400, 400);
        var layer = Layer.Named("Solar");
        var camera = new SceneObject("ObserverCamera")
            .Add<Camera>(camera => (camera.Orthographic, camera.HalfHeight, camera.Background) = (true, 200, new(0, 0, 0)));
        camera.Layers.Add(layer);
        // The Sun covers columns 160 to 240. The black square covers 200 to 280 and stands nearer
        // to the camera, at depth 5 against 10.
        var sun = Square("sun", 40, 0, 10, layer);
        Square("moon", 40, 40, 5, layer);
        stage.Step(2);
        using var before = stage.Picture();
        // Column 155 is five pixels outside the Sun, so any light found there later comes from the
        // effect.
        Assert.Equal(0, At(before, 155, 200));

        VisualState.SupportSunEffect = () => true;
        sun.Add<EffectSun>(effect => (effect.Border, effect.BlurSize) = (40, 0.05f));
        stage.Step(2);
        using var after = stage.Picture();
        Assert.InRange(At(after, 155, 200), 20, 250);
        // Column 245 is as far from the Sun's right edge as 155 is from the left one, but the
        // right half is covered and must give less light.
        Assert.True(At(after, 245, 200) < At(after, 155, 200) / 2);
        Assert.Equal(0, At(after, 20, 200));
        sun.Destroy();
        // Destroying the Sun must also give back the render targets that its effect took.
        Assert.Equal(0, RenderTarget.InUse);
    }

    /// <summary>
    /// Makes a square of two triangles that faces the camera, which looks along +Z. The shader's
    /// name also becomes the name of the object.
    /// </summary>
    private static SceneObject Square(string shader, float half, float x, float z, Layer layer)
    {
        var mesh = new Mesh();
        mesh.SetPositions([new(-half, -half, 0), new(-half, half, 0), new(half, -half, 0), new(half, half, 0)]);
        mesh.SetNormals([new(0, 0, -1), new(0, 0, -1), new(0, 0, -1), new(0, 0, -1)]);
        mesh.SetTriangles([0, 1, 2, 2, 1, 3]);
        var material = new Material(Shader.Find(shader));
        var obj = new SceneObject(shader) { Layer = layer, LocalPosition = new(x, 0, z) };
        obj.Add<MeshRenderer>(renderer => (renderer.Mesh, renderer.SharedMaterial) = (mesh, material));
        return obj;
    }

    /// <summary>
    /// Four bytes make a pixel and the first is returned. The row length of 400 is fixed, so the
    /// picture must have that width.
    /// </summary>
    private static int At(Texture picture, int x, int y) => picture.Pixels()[((y * 400) + x) * 4];
}
