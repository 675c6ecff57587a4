namespace Ostrel;

/// <summary>Numbers all objects in tree order, again only after the tree has changed.</summary>
internal static class TreeOrder
{
    private static bool _hasChanged = true;

    /// <summary>Grows with every new numbering.</summary>
    public static int Version { get; private set; }

    public static void MarkChanged() => _hasChanged = true;

    public static void Refresh()
    {
        if (!_hasChanged)
            return;
        _hasChanged = false;
        Version++;
        var next = 0;
        foreach (var scene in Scenes.All)
        {
            for (var i = 0; i < scene.RootList.Count; i++)
                next = Number(scene.RootList[i], next);
        }
    }

    private static int Number(SceneObject at, int next)
    {
        at.TreeIndex = next++;
        for (var i = 0; i < at.Children.Count; i++)
            next = Number(at.Children[i], next);
        return next;
    }
}
