using System.Numerics;

namespace Ostrel;

/// <summary>Draws what is on its layers. Units, signs and the order of cameras: see the conventions of <see cref="Matrix4"/>.</summary>
public sealed class Camera : Component
{
    public int Order { get; set; }
    public int Id => throw new NotImplementedException();
    public Clear Clear { get; set; } = Clear.Color;
    public Color Background { get; set; }
    public ISet<Layer> Layers { get; } = new HashSet<Layer>();
    public RenderTarget? Target { get; set; }

    /// <summary>The part of the target that it draws, in pixels from the lower left.</summary>
    public Rect? Area { get; set; }
    public bool Orthographic { get; set; }
    public float HalfHeight { get; set; } = 1;

    /// <summary>Vertical, in degrees.</summary>
    public float FieldOfView { get; set; } = 60;
    public float Near { get; set; } = 0.1f;
    public float Far { get; set; } = 1000;

    /// <summary>Width / height.</summary>
    public float Aspect => throw new NotImplementedException();
    public int PixelWidth => throw new NotImplementedException();
    public int PixelHeight => throw new NotImplementedException();
    public Matrix4? CustomProjection { get; set; }
    public Matrix4? CustomView { get; set; }
    public Matrix4 Projection => throw new NotImplementedException();
    public Matrix4 View => throw new NotImplementedException();

    /// <summary>Draws now, also when disabled and inside hooks.</summary>
    public void Render() => throw new NotImplementedException();

    /// <summary>Draws now, each object with the pass of <paramref name="replacement"/> whose tag has the same value.</summary>
    public void Render(Shader replacement, string tag) => throw new NotImplementedException();
    public void CopyFrom(Camera other) => throw new NotImplementedException();

    /// <summary>Pixels from the lower left; z is the distance along the view.</summary>
    public Vector3 ToScreen(Vector3 world) => throw new NotImplementedException();
    public Vector3 FromScreen(Vector3 pixels) => throw new NotImplementedException();
    public Vector3 ToViewport(Vector3 world) => throw new NotImplementedException();
}
