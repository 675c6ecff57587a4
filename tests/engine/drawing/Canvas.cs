using System.Numerics;

namespace Ostrel.Tests;

/// <summary>An off-screen window with one camera, for looking at what is drawn.</summary>
internal sealed class Canvas : IDisposable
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
