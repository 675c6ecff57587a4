/*
 * Checks when components hear of a camera's drawing and what they may do in those hooks. A test
 * puts components on the objects of a canvas and draws once. Witness notes its calls in a static
 * list, moves its object and draws on the finished target; Copier renders a second camera before
 * the first one culls. The list, the copied picture and the pixels of the canvas then show what
 * happened.
 */
using System.Numerics;
using Xunit;

namespace Ostrel.Tests;

public class HookTests
{
    /// <summary>
    /// Static, so that the witnesses on different objects write to one list in the order they are
    /// called; a test has to clear it before it draws.
    /// </summary>
    private static readonly List<string> _calls = [];

    /// <summary>Only what is in view is told, and may still turn away; at the end the target can be drawn on.</summary>
    [Fact]
    public void A_camera_tells_before_it_draws_and_afterwards()
    {
        _calls.Clear();
        using var canvas = new Canvas(40, 40).Flat();
        canvas.Camera.SceneObject.Add<Witness>();
        canvas.Spot(new(1, 0, 0)).SceneObject.Add<Witness>();
        // The view reaches 20 to each side, so this spot is outside: it gets no call before the
        // draw, but still the one at the end.
        canvas.Spot(new(1, 0, 0), position: new(100, 0, 0)).SceneObject.Add<Witness>();
        using var picture = canvas.Draw();

        Assert.Equal(["Camera before cull", "spot before draw", "Camera drawn", "spot drawn", "spot drawn"], _calls);
        // Witness moved the spot by 15 before it was drawn, so it covers 5 to 25 instead of -10 to
        // 10.
        Assert.Equal((Vector3.Zero, Vector3.UnitX), (canvas.At(picture, 0, 0), canvas.At(picture, 12, 0)));

        // The hook's own: a rectangle of pixels, and a mesh on a target that reaches from 0 to 1.
        Assert.Equal((Vector3.UnitY, Vector3.Zero), (canvas.At(picture, -20, -20), canvas.At(picture, -17, -20)));
        // 19 is pixel 39, at 0.99 of the target and inside the triangle; 9 is pixel 29, at 0.74
        // and left of its corner at 0.75.
        Assert.Equal((Vector3.UnitZ, Vector3.Zero), (canvas.At(picture, 19, 19), canvas.At(picture, 9, 19)));
    }

    /// <summary>A view of a picture inside a hook, as panels and effects take it.</summary>
    [Fact]
    public void Cameras_can_be_rendered_inside_hooks()
    {
        using var canvas = new Canvas(40, 40).Flat();
        canvas.Spot(new(1, 0, 0));
        var inner = new SceneObject("Inner") { Active = false }.Add<Camera>();
        inner.CopyFrom(canvas.Camera);
        inner.Background = new(0, 0, 1);
        var copier = canvas.Camera.SceneObject.Add<Copier>();
        copier.Inner = inner;
        using var picture = canvas.Draw();

        Assert.Equal((Vector3.UnitX, Vector3.Zero), (canvas.At(picture, 0, 0), canvas.At(picture, 15, 0)));
        Assert.Equal((new Color(1, 0, 0), new Color(0, 0, 1)), (copier.Seen!.Sample(new(0.5f, 0.5f)), copier.Seen.Sample(new(0.1f, 0.1f))));
        copier.Seen.Dispose();
    }

    private sealed class Witness : Component
    {
        protected override void OnBeforeCull(Camera own) => _calls.Add($"{SceneObject.Name} before cull");

        protected override void OnBeforeDraw(Camera camera)
        {
            _calls.Add($"{SceneObject.Name} before draw");
            SceneObject.LocalPosition += new Vector3(15, 0, 0);
        }

        protected override void OnDrawn(Camera camera)
        {
            _calls.Add($"{SceneObject.Name} drawn");
            if (SceneObject.Name != "Camera")
                return;
            using var green = new Material(Shader.Find("sprite"));
            green.Set("_Color", new Color(0, 1, 0));
            Gpu.Quad(new(0, 0, 2, 3), green);
            using var blue = new Material(green);
            blue.Set("_Color", new Color(0, 0, 1));
            using var mesh = new Mesh();
            mesh.SetPositions([new(1, 0.75f, 0), new(1, 1, 0), new(0.75f, 1, 0)]);
            mesh.SetTriangles([0, 1, 2]);
            Gpu.Draw(mesh, Matrix4.Identity, blue);
        }
    }

    private sealed class Copier : Component
    {
        public Camera? Inner { get; set; }

        public Texture? Seen { get; private set; }

        protected override void OnBeforeCull(Camera own)
        {
            var target = RenderTarget.Take(40, 40);
            Inner!.Target = target;
            Inner.Render();
            // Has to be read before the target is given back; the test disposes the copy.
            Seen = target.Read(PixelFormat.Rgba8);
            target.Return();
        }
    }
}
