namespace Ostrel;

// What the object carries, and how it is found.
public sealed partial class SceneObject
{
    private readonly List<Component> _components = [];

    /// <summary>In the order in which they were added.</summary>
    internal List<Component> Components => _components;

    /// <summary>A new component; <paramref name="before"/> sets what it needs before its first hook.</summary>
    public T Add<T>(Action<T>? before = null) where T : Component, new()
    {
        var component = new T { SceneObject = this };
        before?.Invoke(component);
        Join(component);
        return component;
    }

    public Component Add(Type type)
    {
        var component = (Component)Activator.CreateInstance(type)!;
        component.SceneObject = this;
        Join(component);
        return component;
    }

    /// <summary>The first component that is a T; T may be an interface or a base class.</summary>
    public T? Get<T>() where T : class
    {
        for (var i = 0; i < _components.Count; i++)
        {
            if (_components[i] is T found)
                return found;
        }

        return null;
    }

    /// <summary>Fills the emptied list with this object's and its descendants' components, in tree order.</summary>
    public void All<T>(List<T> into, bool inactive = true) where T : class
    {
        into.Clear();
        Collect(into, inactive);
    }

    /// <summary>The first one on an active object, in all loaded scenes.</summary>
    public static T? FindAny<T>() where T : class
    {
        foreach (var scene in Scenes.All)
        {
            foreach (var root in scene.RootList)
            {
                if (root.FirstActive<T>() is { } found)
                    return found;
            }
        }

        return null;
    }

    /// <summary>Fills the emptied list with those on active objects, in all loaded scenes.</summary>
    public static void FindAll<T>(List<T> into) where T : class
    {
        into.Clear();
        foreach (var scene in Scenes.All)
        {
            foreach (var root in scene.RootList)
                root.Collect(into, inactive: false);
        }
    }

    internal void Forget(Component component) => _components.Remove(component);

    private void Join(Component component)
    {
        ObjectDisposedException.ThrowIf(IsDestroyed, this);
        _components.Add(component);
        component.Create();
        component.Settle();
    }

    private void Collect<T>(List<T> into, bool inactive) where T : class
    {
        if (!inactive && !ActiveInHierarchy)
            return;
        foreach (var component in _components)
        {
            if (component is T found)
                into.Add(found);
        }

        for (var i = 0; i < _children.Count; i++)
            _children[i].Collect(into, inactive);
    }

    private T? FirstActive<T>() where T : class
    {
        if (!ActiveInHierarchy)
            return null;
        foreach (var component in _components)
        {
            if (component is T found)
                return found;
        }

        for (var i = 0; i < _children.Count; i++)
        {
            if (_children[i].FirstActive<T>() is { } found)
                return found;
        }

        return null;
    }
}
