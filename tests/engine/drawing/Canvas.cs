using System.Numerics;

namespace Ostrel.Tests;

/// <summary>An off-screen window with one camera, for looking at what is drawn.</summary>
internal sealed class Canvas : IDisposable
{
    private readonly NativeWindow _window;

    public Canvas(int width = 64, int height = 48)
    {
        _window = new NativeWindow("test", width, height, offScreen: true);
        (Screen.Width, Screen.Height) = (width, height);
        Camera = new SceneObject("Camera").Add<Camera>();
        Camera.Layers.Add(Layer);
        Camera.Background = new(0, 0, 0, 1);
        Engine.Failed += (path, e) => Failures.Add($"{path}: {e}");
    }

    public static Layer Layer => Layer.Named("Test");

    public Camera Camera { get; }

    public List<string> Failures { get; } = [];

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
        Engine.Step(1 / 60.0);
        return Gpu.ReadScreen();
    }

    public void Dispose()
    {
        Engine.Reset();
        _window.Dispose();
        if (Failures.Count > 0)
            throw new Xunit.Sdk.XunitException(string.Join('\n', Failures));
    }
}
