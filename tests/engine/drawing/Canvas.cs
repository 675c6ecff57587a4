using System.Numerics;

namespace Ostrel.Tests;

/// <summary>An off-screen window with one camera, for looking at what is drawn.</summary>
public sealed class Canvas : IDisposable
{
    private readonly Stage _stage;

    public Canvas(int width = 64, int height = 48)
    {
        _stage = new Stage(width, height);
        Camera = new SceneObject("Camera").Add<Camera>();
        Camera.Layers.Add(Layer);
        Camera.Background = new(0, 0, 0, 1);
    }

    public static Layer Layer => Layer.Named("Test");

    /// <summary>Draws a colour that covers what lies behind it.</summary>
    public static Shader Solid { get; } = Shader.FromText("solid", """
        // queue 2000, depth write
        #ifdef VERTEX
        void main() { gl_Position = uMvp * vec4(aPosition, 1.0); }
        #else
        void main() { oColor = _Color; }
        #endif
        """);

    public Camera Camera { get; }

    /// <summary>One unit a pixel, the origin in the middle, as interfaces are drawn.</summary>
    public Canvas Flat()
    {
        (Camera.Orthographic, Camera.HalfHeight, Camera.Near, Camera.Far) = (true, Screen.Height / 2f, -1000, 1000);
        return this;
    }

    public SceneObject Put(string name, Vector3 position = default, SceneObject? parent = null) =>
        new(name, parent) { LocalPosition = position, Layer = Layer };

    public SpriteRenderer Picture(Texture texture, Vector3 position = default, float width = 8, float height = 8)
    {
        var sprite = Put("picture", position).Add<SpriteRenderer>();
        sprite.Image = new(texture, new(0, 0, texture.Width, texture.Height), texture.Width / width);
        return sprite;
    }

    /// <summary>A plain square that covers the middle.</summary>
    public SpriteRenderer Spot(Color color, SceneObject? parent = null, Vector3 position = default, int? queue = null)
    {
        var sprite = Put("spot", position, parent).Add<SpriteRenderer>();
        (sprite.Image, sprite.Color) = (new(null, new(0, 0, 20, 20)), color);
        if (queue is { } number)
            sprite.Material!.Queue = number;
        return sprite;
    }

    /// <summary>The same as a mesh, for any material.</summary>
    public MeshRenderer Square(Material material)
    {
        var mesh = new Mesh();
        mesh.SetPositions([new(-10, -10, 0), new(-10, 10, 0), new(10, -10, 0), new(10, 10, 0)]);
        mesh.SetUv0([new(0, 0), new(0, 1), new(1, 0), new(1, 1)]);
        mesh.SetTriangles([0, 1, 2, 2, 1, 3]);
        var renderer = Put("square").Add<MeshRenderer>();
        (renderer.Mesh, renderer.SharedMaterial) = (mesh, material);
        return renderer;
    }

    public Texture Draw()
    {
        _stage.Step();
        return _stage.Picture();
    }

    /// <summary>The colour at a place counted from the middle of the picture.</summary>
    public Vector3 At(Texture picture, float x, float y)
    {
        var color = picture.Sample(new(0.5f + ((x + 0.5f) / picture.Width), 0.5f + ((y + 0.5f) / picture.Height)));
        return new(color.R, color.G, color.B);
    }

    public void Dispose() => _stage.Dispose();
}
