namespace Ostrel;

/// <summary>A named set of objects that are loaded and unloaded together.</summary>
public sealed class Scene
{
    private bool _isUnloading;

    internal Scene(string name, bool isAwake) => (Name, IsAwake) = (name, isAwake);

    public string Name { get; }

    public ObjectList Roots => RootList;

    internal ObjectList RootList { get; } = new();

    /// <summary>Its builders are done, and its objects live.</summary>
    internal bool IsAwake { get; private set; }

    /// <summary>Destroys its objects at the beginning of the next frame.</summary>
    public Operation Unload()
    {
        var operation = new Operation();
        if (_isUnloading)
        {
            operation.Finish();
            return operation;
        }

        _isUnloading = true;
        PostedActions.Add(() =>
        {
            Scenes.Remove(this);
            operation.Complete();
        });
        return operation;
    }

    /// <summary>All objects come alive together, as one tree.</summary>
    internal void Wake()
    {
        IsAwake = true;
        SceneObject.WakeAll(RootList);
    }

    internal void Clear(bool withSurvivors)
    {
        foreach (var root in RootList)
        {
            if (root.SurvivesScenes && !withSurvivors)
                root.ChangeScene(Scenes.Permanent);
            else
                root.Destroy();
        }
    }
}
