using System.Numerics;

namespace Ostrel;

/// <summary>A shader with values. Colours are plain; the shader multiplies by alpha.</summary>
public sealed class Material : IDisposable
{
    public Material(Shader shader) => throw new NotImplementedException();
    public Material(Material copy) => throw new NotImplementedException();

    public string Name { get; set; } = "";

    /// <summary>Values survive a change of shader.</summary>
    public Shader Shader { get => throw new NotImplementedException(); set => throw new NotImplementedException(); }
    public int Queue { get => throw new NotImplementedException(); set => throw new NotImplementedException(); }
    public IReadOnlyList<string> Keywords { get => throw new NotImplementedException(); set => throw new NotImplementedException(); }

    public bool Has(PropertyId property) => throw new NotImplementedException();
    public float Float(PropertyId property) => throw new NotImplementedException();
    public int Int(PropertyId property) => throw new NotImplementedException();
    public Color Color(PropertyId property) => throw new NotImplementedException();
    public Vector4 Vector(PropertyId property) => throw new NotImplementedException();
    public Matrix4 Matrix(PropertyId property) => throw new NotImplementedException();
    public Texture? Texture(PropertyId property) => throw new NotImplementedException();
    public void Set(PropertyId property, float value) => throw new NotImplementedException();
    public void Set(PropertyId property, int value) => throw new NotImplementedException();
    public void Set(PropertyId property, Color value) => throw new NotImplementedException();
    public void Set(PropertyId property, Vector4 value) => throw new NotImplementedException();
    public void Set(PropertyId property, Matrix4 value) => throw new NotImplementedException();
    public void Set(PropertyId property, Texture? value) => throw new NotImplementedException();
    public void SetScale(PropertyId texture, Vector2 scale) => throw new NotImplementedException();
    public void SetOffset(PropertyId texture, Vector2 offset) => throw new NotImplementedException();
    public void Keyword(string name, bool on) => throw new NotImplementedException();
    public void Dispose() => throw new NotImplementedException();
}
