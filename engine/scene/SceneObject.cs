namespace Ostrel;

/// <summary>A named place in the scene, with its components and children. It is its own transform.</summary>
public sealed partial class SceneObject
{
    private readonly ObjectList _children = new();
    private Scene _scene;
    private Layer _layer;
    private SceneObject? _parent;

    /// <summary>Active, on its parent's layer; without a parent it stands in <see cref="Scenes.Active"/>.</summary>
    public SceneObject(string name, SceneObject? parent = null)
    {
        ObjectDisposedException.ThrowIf(parent is { IsDestroyed: true }, this);
        Name = name;
        _scene = parent?._scene ?? Scenes.Active;
        _layer = parent?._layer ?? default;
        _isAsleep = parent == null && Nursery.Take(this);
        Enter(parent);
        ActiveInHierarchy = ShouldLive;
        parent?.TellChildrenChanged();
    }

    public string Name { get; set; }

    /// <summary>"/Interface/Panel/title".</summary>
    public string Path => $"{_parent?.Path}/{Name}";

    public Scene Scene => _scene;

    /// <summary>For an object without a parent: when its scene is unloaded it stays, outside of all scenes.</summary>
    public bool SurvivesScenes { get; set; }

    public SceneObject? Parent => _parent;

    public ObjectList Children => _children;

    /// <summary>Place among its siblings. One that is too large means the last.</summary>
    public int Index
    {
        get => Siblings.IndexOf(this);
        set
        {
            var siblings = Siblings;
            var from = siblings.IndexOf(this);
            var to = Math.Clamp(value, 0, siblings.Count - 1);
            if (from < 0 || from == to)
                return;
            siblings.Remove(this);
            siblings.Insert(to, this);
            TreeOrder.MarkChanged();
            _parent?.TellChildrenChanged();
        }
    }

    public Layer Layer
    {
        get => _layer;
        set
        {
            if (_layer == value)
                return;
            _layer = value;
            foreach (var component in _components)
                component.LayerChanged();
        }
    }

    /// <summary>Place in the tree of all scenes, parents before their children. Right after <see cref="TreeOrder.Refresh"/>.</summary>
    internal int TreeIndex { get; set; }

    private ObjectList Siblings => _parent?._children ?? _scene.RootList;

    /// <summary>Moves the subtree below another object, as its last child. Its local place stays, or its place in the world.</summary>
    public void SetParent(SceneObject? parent, bool keepWorld = false)
    {
        if (parent == _parent && !_isAsleep)
            return;
        ObjectDisposedException.ThrowIf(IsDestroyed || parent is { IsDestroyed: true }, this);
        for (var above = parent; above != null; above = above._parent)
        {
            if (above == this)
                throw new ArgumentException($"{parent!.Path} is part of {Path}", nameof(parent));
        }

        var (position, rotation, scale) = keepWorld ? (Position, Rotation, WorldScale) : default;
        var old = _parent;
        Leave();
        if (parent != null)
            _isAsleep = false;
        MoveTo(parent?._scene ?? _scene);
        Enter(parent);
        MarkMoved();
        if (keepWorld)
        {
            Position = position;
            Rotation = rotation;
            LocalScale = Divide(scale, parent?.WorldScale ?? System.Numerics.Vector3.One);
        }

        RefreshLife();
        old?.TellChildrenChanged();
        parent?.TellChildrenChanged();
    }

    /// <summary>The layer of the whole subtree, inactive objects too.</summary>
    public void SetLayer(Layer layer)
    {
        Layer = layer;
        foreach (var child in _children)
            child.SetLayer(layer);
    }

    /// <summary>A direct child, or "A/B".</summary>
    public SceneObject? Find(string path)
    {
        var found = this;
        foreach (var part in path.AsSpan().Split('/'))
        {
            found = found.Child(path.AsSpan(part));
            if (found == null)
                return null;
        }

        return found;
    }

    /// <summary>An active object of any scene, by its name or by its path from the top: "/Interface/Panel".</summary>
    public static SceneObject? FindAny(string nameOrPath)
    {
        foreach (var scene in Scenes.All)
        {
            foreach (var root in scene.RootList)
            {
                if (root.FindActive(nameOrPath) is { } found)
                    return found;
            }
        }

        return null;
    }

    public override string ToString() => Path;

    internal void MoveTo(Scene scene)
    {
        if (_scene == scene)
            return;
        _scene = scene;
        foreach (var child in _children)
            child.MoveTo(scene);
    }

    /// <summary>Joins the roots of another scene; only for objects without a parent.</summary>
    internal void ChangeScene(Scene scene)
    {
        Leave();
        MoveTo(scene);
        Enter(null);
        RefreshLife();
    }

    private void Enter(SceneObject? parent)
    {
        _parent = parent;
        // What a template's builder makes belongs to no scene before it is done.
        if (parent == null && _isAsleep)
            return;
        Siblings.Insert(Siblings.Count, this);
        TreeOrder.MarkChanged();
    }

    private void Leave()
    {
        Siblings.Remove(this);
        _parent = null;
        TreeOrder.MarkChanged();
    }

    private void TellChildrenChanged()
    {
        if (!ActiveInHierarchy)
            return;
        for (var i = 0; i < _components.Count; i++)
        {
            if ((_components[i].Kind.Hooks & Hooks.ChildrenChanged) != 0 && _components[i].IsAwake)
                _components[i].Call(Hooks.ChildrenChanged);
        }
    }

    private SceneObject? Child(ReadOnlySpan<char> name)
    {
        for (var i = 0; i < _children.Count; i++)
        {
            if (name.SequenceEqual(_children[i].Name))
                return _children[i];
        }

        return null;
    }

    private SceneObject? FindActive(string nameOrPath)
    {
        if (!ActiveInHierarchy)
            return null;
        if (nameOrPath.StartsWith('/'))
        {
            var rest = nameOrPath.AsSpan(1);
            var end = rest.IndexOf('/');
            if (!(end < 0 ? rest : rest[..end]).SequenceEqual(Name))
                return null;
            var found = end < 0 ? this : Find(nameOrPath[(end + 2)..]);
            return found is { ActiveInHierarchy: true } ? found : null;
        }

        if (Name == nameOrPath)
            return this;
        for (var i = 0; i < _children.Count; i++)
        {
            if (_children[i].FindActive(nameOrPath) is { } found)
                return found;
        }

        // "Panel/title" names a child of any "Panel".
        var slash = nameOrPath.IndexOf('/');
        return slash > 0 && nameOrPath.AsSpan(0, slash).SequenceEqual(Name)
            && Find(nameOrPath[(slash + 1)..]) is { ActiveInHierarchy: true } below ? below : null;
    }
}
