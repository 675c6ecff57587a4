namespace Ostrel;

public static partial class Utils
{
    /// <summary>The first object of that name below the given one: a child before its own children.</summary>
    public static SceneObject? FindChildRecursively(SceneObject parent, string name)
    {
        foreach (var child in parent.Children)
        {
            if (child.Name == name)
                return child;
            if (FindChildRecursively(child, name) is { } found)
                return found;
        }
        return null;
    }

    /// <summary>Calls the action on each renderer's own copies of its materials, on inactive objects too.</summary>
    public static void UpdateMaterialRecursively(SceneObject root, Action<Material> materialAction)
    {
        var renderers = new List<Renderer>();
        root.All(renderers);
        foreach (var renderer in renderers)
            if (renderer.Material is { } material)
                materialAction(material);
    }

    /// <summary>Calls the action on the materials as they are shared with others, on inactive objects too.</summary>
    public static void UpdateSharedMaterialRecursively(SceneObject root, Action<Material> materialAction)
    {
        var renderers = new List<Renderer>();
        root.All(renderers);
        foreach (var renderer in renderers)
            foreach (var material in renderer.SharedMaterials)
                if (material is not null)
                    materialAction(material);
    }
}
