namespace Ostrel;

/// <summary>A shader file of the folder content/shaders, or one with some keywords fixed: "body+CLOUDS".</summary>
public sealed class Shader
{
    private Shader(string name) => Name = name;

    /// <summary>Values that all shaders share.</summary>
    public static Material Globals => throw new NotImplementedException();
    public string Name { get; }
    public static Shader? Find(string name) => throw new NotImplementedException();

    /// <summary>Whether the file declares the property, whatever the driver made of it.</summary>
    public bool Has(PropertyId property) => throw new NotImplementedException();
}
