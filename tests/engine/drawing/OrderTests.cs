using System.Numerics;
using Xunit;

namespace Ostrel.Tests;

/// <summary>What covers what: queue, then far before near, then tree order.</summary>
public class OrderTests
{
    private static readonly Color _red = new(1, 0, 0), _green = new(0, 1, 0);

    public static TheoryData<string, Action<SceneObject, SceneObject>, bool> Arrangements => new()
    {
        { "a later sibling", (_, _) => { }, true },
        { "a child, though made earlier", (first, second) => first.SetParent(second), false },
        { "one that moved to the end", (first, _) => first.Index = 9, false },
        { "the nearer one", (first, _) => first.LocalPosition = new(0, 0, -5), false },
        {
            "the higher queue, though farther", (first, second) =>
            {
                first.LocalPosition = new(0, 0, 5);
                first.Get<SpriteRenderer>()!.Material!.Queue = 3500;
            }, false
        },
        { "one whose queue a hook raises", (first, _) => first.Add<Raised>(), false },
    };

    [Theory]
    [MemberData(nameof(Arrangements), DisableDiscoveryEnumeration = true)]
    public void What_is_drawn_later_covers(string what, Action<SceneObject, SceneObject> arrange, bool isSecondOnTop)
    {
        using var canvas = new Canvas().Flat();
        var (first, second) = (canvas.Spot(_red), canvas.Spot(_green));
        arrange(first.SceneObject, second.SceneObject);
        Assert.True(canvas.At(canvas.Draw(), 0, 0) == (isSecondOnTop ? Vector3.UnitY : Vector3.UnitX), what);
    }

    [Fact]
    public void A_camera_draws_its_layers_only()
    {
        using var canvas = new Canvas().Flat();
        canvas.Spot(_green);
        var red = canvas.Spot(_red);
        red.SceneObject.Layer = Layer.Named("Elsewhere");
        Assert.Equal(Vector3.UnitY, canvas.At(canvas.Draw(), 0, 0));

        canvas.Camera.Layers.Add(Layer.Named("Elsewhere"));
        Assert.Equal(Vector3.UnitX, canvas.At(canvas.Draw(), 0, 0));
        red.SceneObject.Active = false;
        Assert.Equal(Vector3.UnitY, canvas.At(canvas.Draw(), 0, 0));
    }

    /// <summary>Rows of a spot and a picture: each kind goes in one, unless that would put a spot below the picture that it covers.</summary>
    [Theory]
    [InlineData(25, 2)]
    [InlineData(12, 3)]
    public void What_looks_alike_is_drawn_together_where_nothing_is_covered(int step, int draws)
    {
        using var canvas = new Canvas(100, 60).Flat();
        using var blue = new Texture(1, 1, PixelFormat.Rgba8);
        new byte[] { 0, 0, 255, 255 }.CopyTo(blue.Pixels());
        canvas.Spot(_red, position: new(-30, 0, 0));
        canvas.Picture(blue, new(-30 + step, 0, 0), 20, 20);
        canvas.Spot(_green, position: new(-30 + (2 * step), 0, 0));
        canvas.Picture(blue, new(-30 + (2 * step), 25, 0));

        var picture = canvas.Draw();
        Assert.Equal(draws, Engine.Meter.DrawCalls);
        Assert.Equal(Vector3.UnitZ, canvas.At(picture, -30 + step - 8, 0));
        Assert.Equal(Vector3.UnitY, canvas.At(picture, -30 + (2 * step) - 8, 0));
    }

    /// <summary>The nearer group covers the farther one whatever their parts say; above queue 2500 a part stands outside.</summary>
    [Fact]
    public void Depth_groups_are_drawn_as_one()
    {
        using var canvas = new Canvas();
        var far = canvas.Put("far", new(0, 0, 100));
        var near = canvas.Put("near", new(0, 0, 50));
        far.Add<DepthGroup>().Radius = 60;
        near.Add<DepthGroup>().Radius = 10;

        // Nearer than all of the other group, and still part of its own.
        var red = canvas.Spot(_red, far, new(0, 0, -55), 2000);
        canvas.Spot(_green, near, Vector3.Zero, 2000);
        Assert.Equal(Vector3.UnitY, canvas.At(canvas.Draw(), 0, 0));

        red.Material!.Queue = 2600;
        Assert.Equal(Vector3.UnitX, canvas.At(canvas.Draw(), 0, 0));
    }

    /// <summary>Many worlds at once, each behind the next: the nearest is seen, and what is drawn after all of them has a depth of its own again.</summary>
    [Fact]
    public void Any_number_of_depth_groups_fits()
    {
        using var canvas = new Canvas();
        for (var i = 0; i < 40; i++)
        {
            using var material = new Material(Canvas.Solid);
            material.Set("_Color", i == 39 ? _green : _red);
            var square = canvas.Square(material);
            square.SceneObject.LocalPosition = new(0, 0, 100 - i);
            square.SceneObject.Add<DepthGroup>().Radius = 5;
        }

        Assert.Equal(Vector3.UnitY, canvas.At(canvas.Draw(), 0, 0));

        using var late = new Material(Canvas.Solid) { Queue = 3000 };
        late.Set("_Color", new Color(0, 0, 1));
        canvas.Square(late).SceneObject.LocalPosition = new(0, 0, 500);
        Assert.Equal(Vector3.UnitZ, canvas.At(canvas.Draw(), 0, 0));
    }

    private sealed class Raised : Component
    {
        protected override void OnBeforeDraw(Camera camera) => SceneObject.Get<SpriteRenderer>()!.Material!.Queue = 3400;
    }
}
