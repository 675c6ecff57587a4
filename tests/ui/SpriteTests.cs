using System.Numerics;
using Xunit;

namespace Ostrel.Tests;

public sealed class SpriteTests : IDisposable
{
    private readonly Stage _stage = new(400, 300, draw: false);
    private readonly List<string> _errors = [];

    public SpriteTests() => Log.Written += Note;

    public void Dispose()
    {
        Log.Written -= Note;
        _stage.Dispose();
    }

    [Theory]
    [InlineData("fine", 2.5f, 3)]
    [InlineData("coarse", 2.5f, 2)]
    [InlineData("coarse", 1.5f, 2)]
    [InlineData("coarse", 1, 1)]
    public void The_next_finer_density_is_taken_else_the_finest(string name, float pixelScale, float found)
    {
        var texture = DensityVariants.AppropriateResource<Texture>(name, "Probes", pixelScale, out var scale);
        Assert.Equal((found, (int)(8 * found)), (scale, texture!.Width));
    }

    [Fact]
    public void A_missing_picture_leaves_a_gap_and_costs_one_line()
    {
        var sprite = Add<Sprite>(s => (s.TextureFolder, s.TextureName, s.Material) = ("Probes", "lost", Plain()));
        for (var i = 0; i < 5; i++)
            sprite.Layout(null);
        sprite.ShowIcon("no such icon");
        sprite.ShowIcon("no such icon");
        Assert.Equal(["There is no texture Probes/lost", "There is no interface picture \"no such icon\""], _errors);
    }

    [Fact]
    public void A_given_texture_gives_way_to_its_finer_variant()
    {
        var sprite = Add<Sprite>(s => (s.ForcedScale, s.Material, s.UvWidth, s.UvHeight) = (2, Plain(), 4, 8));
        sprite.SetTexture(Resources.Load<Texture>("Textures/Interface/probe@1"));
        // Half of the picture, at any density; the window may come to another screen.
        foreach (var (scale, width) in new[] { (2, 16), (1, 8), (2, 16) })
        {
            sprite.ForcedScale = scale;
            sprite.Layout(null);
            Assert.Equal(width, sprite.ActualMaterial!.Texture("_MainTex")!.Width);
            Assert.Equal([new(0, 0), new(0, 1), new(0.5f, 0), new(0.5f, 1)], MeshOf(sprite).Uv0.ToArray());
        }
    }

    [Fact]
    public void Borders_keep_their_size_on_the_screen_and_in_the_picture()
    {
        var frame = Add<Sprite9>(s =>
        {
            s.ForcedScale = 2;
            s.DesignSize = new(100, 40);
            s.Borders = 10;
            s.UvWidth = 50;
            s.UvHeight = 50;
            s.UvSize = new(100, 100);
            s.Material = Plain();
        });
        frame.Layout(null);
        var mesh = MeshOf(frame);
        Assert.Equal([-100, -80, 80, 100], mesh.Positions.ToArray().Select(p => p.X).Distinct());
        Assert.Equal([-40, -20, 20, 40], mesh.Positions.ToArray().Select(p => p.Y).Distinct());
        Assert.Equal([0, 0.1f, 0.4f, 0.5f], mesh.Uv0.ToArray().Select(uv => uv.X).Distinct());
        Assert.Equal(9 * 6, mesh.Triangles().Length);
    }

    [Fact]
    public void Colour_and_opacity_reach_the_mesh_without_building_it_again()
    {
        var sprite = Add<Sprite>(s =>
        {
            s.Material = Plain();
            s.UvWidth = 1;
            s.UvHeight = 1;
            s.UvSize = new(1, 1);
            s.Alpha = 0.5f;
        });
        sprite.Layout(null);
        sprite.Color = new(1, 0, 0, 0.5f);
        sprite.Layout(null);
        Assert.Equal(new(1, 0, 0, 0.25f), MeshOf(sprite).Colors[3]);
        sprite.GetFinalColor = () => new(0, 1, 0);
        sprite.Layout(null);
        Assert.Equal((new Color(0, 1, 0), new Color(0, 1, 0)), (sprite.FinalColor, MeshOf(sprite).Colors[0]));
    }

    /// <summary>Borders of 10 in a mask with borders of 20, on a picture of 100 pixels shown 180 points wide.</summary>
    [Fact]
    public void A_mask_has_borders_of_its_own()
    {
        var sprite = Add<MaskedSprite>(s =>
        {
            s.ForcedScale = 1;
            s.DesignSize = new(180, 180);
            s.Borders = 10;
            s.UvWidth = 100;
            s.UvHeight = 100;
            s.UvSize = new(100, 100);
            (s.MaskUvWidth, s.MaskUvHeight, s.MaskUvSize) = (50, 50, new(50, 50));
            s.MaskBorderLeft = s.MaskBorderRight = s.MaskBorderTop = s.MaskBorderBottom = 20;
            s.Material = new Material(Shader.Find("sprite-masked"));
        });
        sprite.Layout(null);
        sprite.SetMaskTexture(Resources.Load<Texture>("Probes/coarse@1"));
        var mesh = MeshOf(sprite);
        Assert.Equal(25 * 6, mesh.Triangles().Length);
        Assert.Equal([-90, -80, -70, 70, 80, 90], mesh.Positions.ToArray().Select(p => p.X).Distinct());
        Assert.Equal([0, 0.1f, 0.15f, 0.85f, 0.9f, 1], mesh.Uv0.ToArray().Select(uv => uv.X).Distinct());
        Assert.Equal([0, 0.2f, 0.4f, 0.6f, 0.8f, 1], mesh.Uv1.ToArray().Select(uv => uv.X).Distinct());
        sprite.Material!.Dispose();
    }

    [Theory]
    [InlineData(CropMode.CropAll, 200, 100, 100, 100, 100, 50, 200, 100)]
    [InlineData(CropMode.CropAll, 100, 100, 400, 300, 100, 100, 100, 100)]
    [InlineData(CropMode.CropX, 300, 100, 200, 100, 200, 100, 200, 100)]
    [InlineData(CropMode.CropX, 100, 100, 200, 100, 100, 100, 100, 100)]
    [InlineData(CropMode.CropY, 100, 300, 100, 200, 100, 200, 100, 200)]
    [InlineData(CropMode.HorizontalBanner, 200, 100, 100, 100, 100, 50, 200, 100)]
    public void A_picture_is_cut_to_the_controls_shape(CropMode mode, float width, float height, float pictureWidth,
        float pictureHeight, float seenWidth, float seenHeight, float shownWidth, float shownHeight)
    {
        var texture = new Texture((int)pictureWidth, (int)pictureHeight, PixelFormat.Rgba8);
        var cropped = new SceneObject("cropped");
        var sprite = new SceneObject("Sprite", cropped).Add<Sprite>(s => s.Material = Plain());
        var control = cropped.Add<CroppedSprite>(c => (c.DesignSize, c.CropMode, c.ForcedScale) = (new(width, height), mode, 1));
        control.SetTexture(texture);
        control.Layout(null);
        control.Layout(null);
        var seen = new Vector2(sprite.UvWidth * pictureWidth, sprite.UvHeight * pictureHeight);
        Assert.True((seen - new Vector2(seenWidth, seenHeight)).Length() < 0.01f, $"{seen} is seen");
        Assert.Equal(new(shownWidth, shownHeight), control.ImageSize);
        Assert.Equal(1, (2 * sprite.UvLeft) + sprite.UvWidth, 5);
        texture.Dispose();
    }

    private static Material Plain() => Resources.Load<Material>("Materials/Probe")!;

    private static Mesh MeshOf(SpriteBase sprite) => sprite.SceneObject.Get<MeshRenderer>()!.Mesh!;

    private static T Add<T>(Action<T> before) where T : Control, new() => new SceneObject("sprite").Add<T>(control =>
    {
        control.DesignSize = new(10, 10);
        before(control);
    });

    private void Note(LogLevel level, string line, string stack)
    {
        if (level == LogLevel.Error && line.StartsWith("There is no", StringComparison.Ordinal))
            _errors.Add(line);
    }
}
