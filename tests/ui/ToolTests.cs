/*
 * Tests the conversions between kinds of screen coordinates, the screen rectangle of an object,
 * and the nesting of render targets. The stage measures 400 by 300 and, unlike one made with draw:
 * false, can render, which the colours read back from the targets need. Camera gives the first two
 * tests a view in which one world unit is one pixel, so the expected numbers can be worked out by
 * hand.
 */
using System.Numerics;
using Xunit;

namespace Ostrel.Tests;

public sealed class ToolTests : IDisposable
{
    private readonly Stage _stage = new(400, 300);

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void Pixels_count_from_the_corner_or_from_the_middle()
    {
        var camera = Camera();
        // The middle is (200, 150), so (0, 300) becomes (-200, 150).
        Assert.Equal(new(-200, 150), camera.ScreenToScreenCenteredPoint(new Vector2(0, 300)));
        // Centred viewport coordinates run from -1 to 1: 200 + 0.5 * 200 is 300. Plain ones run
        // from 0 to 1: (0.75 - 0.5) * 400 is 100.
        Assert.Equal(new(300, 150, 7), camera.ScreenCenteredViewPortToScreenPoint(new(0.5f, 0, 7)));
        Assert.Equal(new(100, 0, 7), camera.ViewportToScreenCenteredPoint(new(0.75f, 0.5f, 7)));
        Assert.Equal(new(0.75f, 0.5f, 7), camera.ScreenCenteredToViewportPoint(new(100, 0, 7)));
        Assert.Equal(new(30, -20, 5), camera.WorldToScreenCenteredPoint(new(30, -20, 5)));
        Assert.True((camera.ScreenCenteredToWorldPoint(new(30, -20, 5)) - new Vector3(30, -20, 5)).Length() < 1e-3f);
    }

    [Fact]
    public void An_objects_part_of_the_screen_ends_at_its_edges()
    {
        var camera = Camera();
        using var mesh = new Mesh();
        mesh.SetPositions([new(-10, -5, 0), new(10, 5, 0), new(0, 5, 0)]);
        var box = new SceneObject("box", new SceneObject("home"));
        box.Add<MeshRenderer>().Mesh = mesh;
        // The box covers 20 by 10 pixels around its place, and the border is added on each side.
        // At 195 it would reach from 385 to 405 and is cut at 400, so 15 remain. At 900 it is
        // outside, which gives a width of 0 at the edge.
        foreach (var (x, border, expected) in new[] { (0, 2, new Rect(188, 143, 24, 14)), (195, 0, new(385, 145, 15, 10)), (900, 0, new(400, 145, 0, 10)) })
        {
            box.LocalPosition = new(x, 0, 0);
            var seen = box.GetObjectScreenRect(camera, border);
            Assert.Equal(expected, new Rect(MathF.Round(seen.X), MathF.Round(seen.Y), MathF.Round(seen.Width), MathF.Round(seen.Height)));
        }

        Assert.Equal(("home/box", "home"), (box.FullName(), box.Parent!.FullName()));
    }

    [Fact]
    public void Targets_may_be_nested()
    {
        var (outer, inner) = (RenderTarget.Take(4, 4), RenderTarget.Take(4, 4));
        ActiveRenderTexture.Set(outer);
        ActiveRenderTexture.Set(inner);
        Gpu.Clear(new Color(0, 1, 0));
        // Goes back to the outer target, so the red must land there and leave the green of the
        // inner one alone.
        ActiveRenderTexture.Reset();
        Gpu.Clear(new Color(1, 0, 0));
        ActiveRenderTexture.Reset();
        // One reset more than there were sets: it must do no harm.
        ActiveRenderTexture.Reset();
        Assert.Equal((new Color(1, 0, 0), new Color(0, 1, 0)), (Middle(outer), Middle(inner)));

        static Color Middle(RenderTarget target)
        {
            // The pixels are read before the target is given back, as it may be reused from then
            // on.
            using var picture = target.Read(PixelFormat.Rgba8);
            target.Return();
            return picture.Sample(new(0.5f));
        }
    }

    /// <summary>
    /// A half height of 150 on 300 pixels makes one unit one pixel.
    /// </summary>
    private static Camera Camera() => new SceneObject("camera").Add<Camera>(c => (c.Orthographic, c.HalfHeight, c.Near, c.Far) = (true, 150, -100, 100));
}
