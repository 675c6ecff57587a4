namespace Ostrel;

// Coming alive, being switched off and on, and the end.
public sealed partial class SceneObject
{
    private bool _isActive = true;

    // Made by a template's builder that isn't done: no hook runs yet.
    private bool _isAsleep;

    /// <summary>Its own switch. Those above it count too: see <see cref="ActiveInHierarchy"/>.</summary>
    public bool Active
    {
        get => _isActive;
        set
        {
            if (_isActive == value)
                return;
            _isActive = value;
            RefreshLife();
        }
    }

    /// <summary>It and all objects above it are active, and no builder is still at work on them.</summary>
    public bool ActiveInHierarchy { get; private set; }

    internal bool IsDestroyed { get; private set; }

    private bool ShouldLive => _isActive && !_isAsleep && !IsDestroyed && (_parent?.ActiveInHierarchy ?? _scene.IsAwake);

    /// <summary>At once: the subtree leaves its parent, gets its last hooks, parents first, and isn't alive from then on.</summary>
    public void Destroy()
    {
        if (IsDestroyed)
            return;
        var parent = _parent;
        Leave();
        var subtree = LifeBatch.Take();
        MarkDestroyed(subtree);
        subtree.Settle();
        subtree.End();
        subtree.Return();
        parent?.TellChildrenChanged();
    }

    /// <summary>Makes an object without any hook: it and what the builder puts below it sleep until <see cref="Wake"/>.</summary>
    internal static SceneObject Build(string name, Action<SceneObject> builder)
    {
        var nursery = Nursery.Open();
        SceneObject root;
        try
        {
            root = new SceneObject(name);
            builder(root);
        }
        finally
        {
            nursery.Close();
        }

        // What else the builder made, outside of the object, comes alive on its own.
        foreach (var other in nursery.Objects)
        {
            if (other != root && other is { _parent: null, _isAsleep: true, IsDestroyed: false })
                other.Wake(null);
        }

        return root;
    }

    /// <summary>Ends the sleep of an object from <see cref="Build"/> and gives it its place.</summary>
    internal void Wake(SceneObject? parent)
    {
        if (parent != null)
        {
            SetParent(parent);
            return;
        }

        if (!_isAsleep || Nursery.Take(this))
            return;
        _isAsleep = false;
        MoveTo(Scenes.Active);
        Enter(null);
        RefreshLife();
    }

    /// <summary>Wakes a whole scene: its objects come alive as if they had one parent.</summary>
    internal static void WakeAll(ObjectList roots)
    {
        var changed = LifeBatch.Take();
        foreach (var root in roots)
        {
            if (root.ShouldLive != root.ActiveInHierarchy)
                root.SetLife(true, changed);
        }

        changed.Create();
        changed.Settle();
        changed.Return();
    }

    /// <summary>Brings the subtree to life or to rest when that is due, all hooks included.</summary>
    internal void RefreshLife()
    {
        var lives = ShouldLive;
        if (lives == ActiveInHierarchy)
            return;
        var changed = LifeBatch.Take();
        SetLife(lives, changed);
        if (lives)
            changed.Create();
        changed.Settle();
        changed.Return();
    }

    private void SetLife(bool lives, LifeBatch changed)
    {
        ActiveInHierarchy = lives;
        changed.Add(_components);
        for (var i = 0; i < _children.Count; i++)
        {
            if (_children[i]._isActive && _children[i].ActiveInHierarchy != lives)
                _children[i].SetLife(lives, changed);
        }
    }

    private void MarkDestroyed(LifeBatch subtree)
    {
        IsDestroyed = true;
        ActiveInHierarchy = false;
        subtree.Add(_components);
        for (var i = 0; i < _children.Count; i++)
            _children[i].MarkDestroyed(subtree);
    }
}
