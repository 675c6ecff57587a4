using Xunit;

namespace Ostrel.Tests;

public class BlurTests
{
    /// <summary>A white left and a black right half: two rectangles at the edge are soft, what lies between them stays sharp.</summary>
    [Theory]
    [InlineData(BlurManager.BlurType.StandardGauss)]
    [InlineData(BlurManager.BlurType.SgxGauss)]
    [InlineData(BlurManager.BlurType.SimpleBlur)]
    public void Only_the_rectangles_are_blurred(BlurManager.BlurType type)
    {
        using var stage = new Stage(200, 100);
        using var screen = new Texture(200, 100, PixelFormat.Rgba8);
        screen.Pixels().Fill(255);
        for (var i = 0; i < screen.Pixels().Length; i += 4)
            if (i / 4 % 200 >= 100)
                screen.Pixels().Slice(i, 3).Clear();
        screen.Upload();
        var camera = new SceneObject("camera").Add<Camera>();
        var blur = camera.SceneObject.Add<BlurManager>(b => (b.ScreenTexture, b.Method) = (screen, type));

        // The second is far from the edge: what is shown again must not be the last one blurred.
        blur.BluredRects = [new(80, 0, 40, 20), new(150, 80, 40, 20)];
        for (var frame = 0; frame < 2; frame++)
        {
            stage.Step();
            using var picture = stage.Picture();
            Assert.Equal((255, 0), (At(picture, 97, 50), At(picture, 102, 50)));
            Assert.InRange(At(picture, 97, 90), 130, 240);
            Assert.InRange(At(picture, 102, 90), 15, 125);
            Assert.Equal((255, 0), (At(picture, 75, 90), At(picture, 170, 10)));
        }

        Assert.Equal(2, RenderTarget.InUse);
        blur.BluredRects = null;
        stage.Step();
        Assert.Equal(0, RenderTarget.InUse);
        Assert.Empty(stage.Failures);
    }

    [Fact]
    public void An_object_shows_what_of_the_screen_lies_behind_it()
    {
        using var stage = new Stage(200, 100);
        using var screen = new Texture(200, 100, PixelFormat.Rgba8);
        for (var i = 0; i < screen.Pixels().Length; i += 4)
            screen.Pixels().Slice(i, 4).Fill((byte)(i / 4 % 200));
        screen.Upload();
        using var material = new Material(Shader.Find("screen-part"));
        material.Set("_MainTex", screen);
        using var mesh = new Mesh();
        mesh.SetPositions([new(-30, -30, 0), new(30, -30, 0), new(-30, 30, 0), new(30, 30, 0)]);
        mesh.SetTriangles([0, 1, 2, 3, 2, 1]);
        var camera = new SceneObject("camera").Add<Camera>();
        camera.Orthographic = true;
        camera.HalfHeight = 50;
        camera.Near = -10;
        camera.Far = 10;
        camera.Area = new(100, 0, 100, 100);
        var root = new SceneObject("glass");
        root.Add<MeshRenderer>(renderer => (renderer.Mesh, renderer.SharedMaterial) = (mesh, material));
        root.Add<BluredInterfaceDynamicObject>();
        camera.Layers.Add(root.Layer);
        stage.Step(2);
        using var picture = stage.Picture();
        Assert.Equal((0, 125, 175), (At(picture, 110, 50), At(picture, 125, 50), At(picture, 175, 50)));
    }

    /// <summary>A parent with a dark and a light half, then half as wide.</summary>
    [Fact]
    public void Frosted_glass_shows_what_is_behind_it_also_after_a_resize()
    {
        using var stage = new Stage(400, 300);
        new SceneObject("effects").Add<Effects>(ServiceInitializer.RegisterInstance);
        var root = new SceneObject("parent").Add<Control>(it => it.DesignSize = new(320, 160));
        new SceneObject("half", root.SceneObject).Add<Sprite>(half =>
        {
            half.ShowPlain();
            (half.Anchor, half.DesignSize, half.Color) = ([AnchorRule.MAX_SIDE, AnchorRule.BOTH_SIDE], new(80, 0), new(1, 1, 1));
        });
        var glass = new SceneObject("glass", root.SceneObject);
        var sprite = glass.AddFilling<Sprite>("picture");
        var blur = glass.Add<ControlBlur>(it => (it.Anchor, it.Sprite, it.UpdateOnSizeChange) = ([AnchorRule.BOTH_SIDE, AnchorRule.BOTH_SIDE], sprite, true));
        Check(40, 0.75f);
        root.DesignSize = new(160, 160);
        Check(20, 0.5f);
        Assert.Equal([root.SceneObject.Children[0], glass], root.SceneObject.Children);

        void Check(int width, float edge)
        {
            for (var i = 0; i < 3; i++)
            {
                root.Layout(null);
                stage.Step();
            }
            Assert.True(sprite.SceneObject.Active && !blur.NeedUpdateBlur);
            var picture = sprite.OptionalTexture!;
            Assert.Equal((width, 20), (picture.Width, picture.Height));
            Assert.InRange(picture.Sample(new(edge / 2, 0.5f)).G, 0, 0.1f);
            Assert.InRange(picture.Sample(new((edge + 1) / 2, 0.5f)).G, 0.9f, 1);
        }
    }

    [Theory]
    [InlineData(-0.2f, 0, 1, 1, 0, 0, 0.8f, 1)]
    [InlineData(0.5f, 0.5f, 0.2f, 0.8f, 0.5f, 0.5f, 0.2f, 0.5f)]
    public void A_viewport_ends_with_the_screen(float x, float y, float width, float height, float left, float bottom, float shownWidth, float shownHeight) =>
        Assert.Equal(new Rect(left, bottom, shownWidth, shownHeight), BluredInterfaceDynamicObject.Cut(new(x, y, width, height)));

    private static int At(Texture picture, int x, int y) => picture.Pixels()[((y * 200) + x) * 4];
}
