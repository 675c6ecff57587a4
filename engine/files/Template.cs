namespace Ostrel;

/// <summary>Makes scene objects that are all built alike.</summary>
public sealed class Template(string name, Action<SceneObject> builder)
{
    private SceneObject? _hidden;

    public string Name { get; } = name;

    /// <summary>A new object with its whole subtree; <paramref name="before"/> sets what it needs before its first hook.</summary>
    /// <remarks>What stands on the layer "Default" moves to the parent's layer.</remarks>
    public SceneObject Create(SceneObject? parent = null, Action<SceneObject>? before = null)
    {
        var copy = SceneObject.Build(Name + "(Clone)", builder);
        before?.Invoke(copy);
        if (parent != null)
            LeaveDefault(copy, parent.Layer);
        copy.Wake(parent);
        return copy;
    }

    /// <summary>A component as the builder leaves it, read from a copy that never comes alive.</summary>
    public T? Peek<T>() where T : class => (_hidden ??= SceneObject.Build(Name, builder)).Get<T>();

    /// <summary>Ends the copy that <see cref="Peek"/> reads.</summary>
    internal void Forget()
    {
        _hidden?.Destroy();
        _hidden = null;
    }

    private static void LeaveDefault(SceneObject copy, Layer layer)
    {
        if (copy.Layer == default)
            copy.Layer = layer;
        foreach (var child in copy.Children)
            LeaveDefault(child, layer);
    }
}
