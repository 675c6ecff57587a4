/*
 * Checks drawing into render targets by reading their pixels back: a test takes a target from the
 * pool, lets a camera or an effect write to it, reads it into a texture and returns it. Canvas
 * supplies the scene, and its At counts places from the middle of the picture. The pool's count of
 * targets in use is static, so a target that one test leaves out would upset another that expects
 * 0. Pass is an image effect that does its work on the processor.
 */
using System.Numerics;
using Xunit;

namespace Ostrel.Tests;

public class TargetTests
{
    [Fact]
    public void White_at_half_opacity_is_half_in_all_channels()
    {
        using var canvas = new Canvas(20, 20).Flat();
        canvas.Spot(new(1, 1, 1, 0.5f));
        var target = RenderTarget.Take(20, 20);
        (canvas.Camera.Target, canvas.Camera.Background) = (target, default);
        canvas.Draw();
        using var picture = target.Read(PixelFormat.Float);
        target.Return();

        foreach (var channel in System.Runtime.InteropServices.MemoryMarshal.Cast<byte, float>(picture.Pixels()))
        {
            // Colours are stored multiplied by alpha: 1 x 0.5 gives 0.5 in red, green and blue,
            // the same as in alpha itself. The tolerance lets 128 / 255 = 0.502 pass.
            Assert.Equal(0.5, channel, 1 / 250.0);
        }

        // A file holds the plain colour.
        using var read = SkiaSharp.SKBitmap.Decode(picture.Encode(PictureFormat.Png));
        // Encoding divides by alpha again, so 0.5 / 0.5 is full white, while alpha 0.5 x 255
        // rounds up to 128.
        Assert.Equal(new SkiaSharp.SKColor(255, 255, 255, 128), read.GetPixel(10, 10));
    }

    [Fact]
    public void Targets_come_from_a_pool()
    {
        using var stage = new Stage(draw: false);
        var first = RenderTarget.Take(30, 20);
        var second = RenderTarget.Take(30, 20);
        Assert.Equal(2, RenderTarget.InUse);
        first.Return();
        // Returning a target twice must count once, or the pool could hand the same target to two
        // users.
        first.Return();
        Assert.Equal(1, RenderTarget.InUse);

        // The same number of pixels is not enough for reuse: width and height must both match.
        Assert.NotSame(first, RenderTarget.Take(20, 30));
        Assert.Same(first, RenderTarget.Take(30, 20));
        Assert.NotSame(first, second);

        // Given back while nobody looks, it serves no more; what is taken does.
        first.Return();
        RenderTarget.GiveBack();
        Assert.True(first.IsDisposed);
        Assert.False(second.IsDisposed);
        // Two targets are still taken here, second and the one of 20 x 30, so the static pool is
        // emptied for the tests that follow.
        RenderTarget.Reset();
    }

    /// <summary>The nearer square is drawn first: the farther one covers it only where there are no depths.</summary>
    [Fact]
    public void A_target_has_depths_when_they_are_asked_for()
    {
        using var canvas = new Canvas(30, 30);
        using var near = new Material(Canvas.Solid);
        // The queue puts the far square after the near one, so without depths it paints over it.
        using var far = new Material(Canvas.Solid) { Queue = 2001 };
        near.Set("_Color", new Color(1, 0, 0));
        far.Set("_Color", new Color(0, 1, 0));
        canvas.Square(near).SceneObject.LocalPosition = new(0, 0, 20);
        canvas.Square(far).SceneObject.LocalPosition = new(0, 0, 30);
        RenderTarget? first = null;
        // Red is the near square and green the far one. The third round shows that depths come
        // back after a round without them.
        foreach (var (depthBits, seen) in ((int, Vector3)[])[(24, Vector3.UnitX), (0, Vector3.UnitY), (24, Vector3.UnitX)])
        {
            var target = RenderTarget.Take(30, 30, depthBits);
            // The first round compares the target with itself; the later ones demand the same
            // pooled object although the depth bits differ, which works because each round returns
            // it.
            Assert.Same(first ??= target, target);
            canvas.Camera.Target = target;
            canvas.Draw();
            using var picture = target.Read(PixelFormat.Rgba8);
            Assert.Equal(seen, canvas.At(picture, 0, 0));
            target.Return();
        }
    }

    /// <summary>
    /// Each pass reads what the one before wrote, in the order in which they were added; the picture may be a part of the window over another one.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Image_passes_follow_each_other(bool hasArea)
    {
        using var canvas = new Canvas(40, 40).Flat();
        canvas.Spot(new(1, 0, 0), position: new(10, 0, 0));
        var second = new SceneObject("Effects").Add<Camera>();
        (second.Order, second.Clear, second.Area) = (1, Clear.None, hasArea ? new(20, 0, 20, 40) : null);
        // Red (1, 0, 0) becomes (0, 1, 0) here, and the next pass adds green to blue: (0, 1, 1).
        // In the other order blue would stay 0.
        second.SceneObject.Add<Pass>().Change = c => new(c.Y, c.X, c.Z);
        second.SceneObject.Add<Pass>().Change = c => c + new Vector3(0, 0, c.Y);

        var picture = canvas.Draw();
        Assert.Equal(new Vector3(0, 1, 1), canvas.At(picture, 10, 0));
        Assert.Equal(Vector3.Zero, canvas.At(picture, -15, 15));
        // What the passes used between them must be back in the pool once the frame is drawn.
        Assert.Equal(0, RenderTarget.InUse);
    }

    [Fact]
    public void A_camera_fills_its_area_and_leaves_the_rest()
    {
        using var canvas = new Canvas(40, 40).Flat();
        canvas.Camera.Background = new(0, 0, 1);
        var panel = new SceneObject("Panel").Add<Camera>();
        (panel.Order, panel.Background, panel.Area) = (50, new(0, 1, 0), new(-10, 5, 30, 10));

        // Cut to the screen, and one unit stays one pixel.
        Assert.Equal(new Rect(0, 5, 20, 10), panel.Area);
        Assert.Equal((20, 10), (panel.PixelWidth, panel.PixelHeight));
        var picture = canvas.Draw();
        // The area ends before pixel 20 across and 15 up. Place (-1, -6) is pixel (19, 14), the
        // last one inside; the next two places are one step too far, to the right and upwards.
        Assert.Equal(Vector3.UnitY, canvas.At(picture, -1, -6));
        Assert.Equal(Vector3.UnitZ, canvas.At(picture, 0, -6));
        Assert.Equal(Vector3.UnitZ, canvas.At(picture, -1, -5));
    }

    /// <summary>Of a large picture most tiles are only copied: it looks the same.</summary>
    [Theory]
    [InlineData(80)]
    [InlineData(600)]
    public void Bloom_glows_round_what_is_bright_and_tone_mapping_brings_it_back(int side)
    {
        using var canvas = new Canvas(side, side).Flat();
        canvas.Camera.Background = new(0.1f, 0.1f, 0.1f);
        canvas.Spot(new(1, 0.5f, 0));
        var target = RenderTarget.Take(side, side, format: PixelFormat.Half);
        var glowing = RenderTarget.Take(side, side, format: PixelFormat.Half);
        var (mapped, atOnce) = (RenderTarget.Take(side, side), RenderTarget.Take(side, side));
        canvas.Camera.Target = target;
        canvas.Draw();
        // Added after the draw, so that target holds the bare picture and the effects run just
        // where they are applied by hand below.
        var (bloom, toneMapping) = (canvas.Camera.SceneObject.Add<Bloom>(), canvas.Camera.SceneObject.Add<ToneMapping>());
        bloom.Apply(target, glowing);
        toneMapping.Apply(glowing, mapped);
        // This does in one step what the two calls above do by way of glowing, so it starts from
        // the picture without bloom.
        toneMapping.Apply(target, atOnce, bloom);
        using var bright = glowing.Read(PixelFormat.Float);
        using var shown = mapped.Read(PixelFormat.Rgba8);
        using var same = atOnce.Read(PixelFormat.Rgba8);
        atOnce.Return();
        target.Return();
        glowing.Return();
        mapped.Return();

        // The light goes to what is darker.
        Assert.Equal(1, canvas.At(bright, 0, 0).X, 0.05f);
        // This place lies beside the spot: above the background's 0.1 there is nothing but glow.
        Assert.InRange(canvas.At(bright, 13, 0).X, 0.15f, 0.6f);
        Assert.Equal(0.1f, canvas.At(bright, 38, 38).X, 0.02f);

        // Orange stays orange: the ratio of its channels is kept.
        var (before, after) = (canvas.At(bright, 0, 0), canvas.At(shown, 0, 0));
        Assert.InRange(after.X, 0.8f, 0.99f);
        Assert.Equal(before.Y / before.X, after.Y / after.X, 0.02f);
        Assert.Equal(0.1f, canvas.At(shown, 38, 38).X, 0.02f);
        var apart = shown.Pixels();
        var together = same.Pixels();
        // Two steps of 255 are allowed for rounding on the way through glowing. The bounds are
        // computed as int, so they don't wrap round at 0 or 255.
        for (var i = 0; i < apart.Length; i++)
            Assert.InRange(together[i], apart[i] - 2, apart[i] + 2);
    }

    /// <summary>While nothing moves, light is made in every fourth frame, and what is kept for the others goes back.</summary>
    [Fact]
    public void A_steady_picture_keeps_its_glow_for_some_frames()
    {
        using var canvas = new Canvas(80, 80).Flat();
        var spot = canvas.Spot(new(1, 1, 1));
        var (source, result) = (RenderTarget.Take(80, 80), RenderTarget.Take(80, 80));
        canvas.Camera.Target = source;
        var (bloom, toneMapping) = (canvas.Camera.SceneObject.Add<Bloom>(), canvas.Camera.SceneObject.Add<ToneMapping>());
        bloom.IsSteady = true;
        var seen = new List<bool>();
        for (var i = 0; i < 6; i++)
        {
            canvas.Draw();
            toneMapping.Apply(source, result, bloom);
            using var picture = result.Read(PixelFormat.Rgba8);
            seen.Add(canvas.At(picture, 13, 0).X > 0.05f);
            spot.SceneObject.Active = false;
        }

        // The spot is hidden after the first frame, yet its glow of frame 0 serves frames 1 to 3.
        // Frame 4 makes light anew, finds no spot, and frame 5 keeps that.
        Assert.Equal([true, true, true, true, false, false], seen);
        // The bloom holds on to its light between frames; without this call the count below would
        // not come down to 0.
        bloom.Forget();
        source.Return();
        result.Return();
        Assert.Equal(0, RenderTarget.InUse);
    }

    private sealed class Pass : Component
    {
        public Func<Vector3, Vector3> Change { get; set; } = c => c;

        protected override void OnImage(Texture source, RenderTarget? target)
        {
            // By way of the processor, so that the test needs no shader.
            using var copy = ((RenderTarget)source).Read(PixelFormat.Float);
            // The loop variable is a reference into the texture's own memory, so assigning to it
            // changes the copy. The cast fits because a Float pixel is four floats, the size of a
            // Vector4.
            foreach (ref var pixel in System.Runtime.InteropServices.MemoryMarshal.Cast<byte, Vector4>(copy.Pixels()))
            {
                pixel = new(Change(pixel.AsVector3()), 1);
            }

            Gpu.Copy(copy, target);
        }
    }
}
