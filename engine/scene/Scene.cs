namespace Ostrel;

/// <summary>A named set of objects that are loaded and unloaded together.</summary>
public sealed class Scene
{
    public string Name { get; internal set; } = "";
    public IReadOnlyList<SceneObject> Roots => throw new NotImplementedException();
    public Operation Unload() => throw new NotImplementedException();
}
