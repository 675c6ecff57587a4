using System.Numerics;

namespace Ostrel;

/// <summary>A named place in the scene, with its components and children. It is its own transform.</summary>
public sealed class SceneObject
{
    /// <summary>Active, on its parent's layer; without a parent it stands in <see cref="Scenes.Active"/>.</summary>
    public SceneObject(string name, SceneObject? parent = null) => throw new NotImplementedException();

    public string Name { get; set; }

    /// <summary>"/Interface/Panel/title".</summary>
    public string Path => throw new NotImplementedException();
    public Scene Scene => throw new NotImplementedException();
    public bool SurvivesScenes { get; set; }
    public SceneObject? Parent => throw new NotImplementedException();
    public IReadOnlyList<SceneObject> Children => throw new NotImplementedException();

    /// <summary>Place among its siblings.</summary>
    public int Index { get => throw new NotImplementedException(); set => throw new NotImplementedException(); }
    public bool Active { get => throw new NotImplementedException(); set => throw new NotImplementedException(); }
    public bool ActiveInHierarchy => throw new NotImplementedException();
    public Layer Layer { get; set; }
    public Vector3 LocalPosition { get => throw new NotImplementedException(); set => throw new NotImplementedException(); }
    public Vector3 Position { get => throw new NotImplementedException(); set => throw new NotImplementedException(); }
    public Vector3 LocalScale { get => throw new NotImplementedException(); set => throw new NotImplementedException(); }
    public Vector3 WorldScale => throw new NotImplementedException();
    public Quaternion LocalRotation { get => throw new NotImplementedException(); set => throw new NotImplementedException(); }
    public Quaternion Rotation { get => throw new NotImplementedException(); set => throw new NotImplementedException(); }
    public Matrix4 LocalToWorld => throw new NotImplementedException();

    public void SetParent(SceneObject? parent, bool keepWorld = false) => throw new NotImplementedException();

    /// <summary>The layer of the whole subtree, inactive objects too.</summary>
    public void SetLayer(Layer layer) => throw new NotImplementedException();

    public Vector3 ToWorld(Vector3 point) => throw new NotImplementedException();
    public Vector3 ToLocal(Vector3 point) => throw new NotImplementedException();

    /// <summary>Turns a direction, without scale.</summary>
    public Vector3 DirectionToWorld(Vector3 direction) => throw new NotImplementedException();

    /// <summary>Turns a direction, without scale.</summary>
    public Vector3 DirectionToLocal(Vector3 direction) => throw new NotImplementedException();

    /// <summary>A new component; <paramref name="before"/> sets what it needs before its first hook.</summary>
    public T Add<T>(Action<T>? before = null) where T : Component, new() => throw new NotImplementedException();
    public Component Add(Type type) => throw new NotImplementedException();

    /// <summary>The first component that is a T; T may be an interface or a base class.</summary>
    public T? Get<T>() where T : class => throw new NotImplementedException();

    /// <summary>This object's and its descendants' components, in tree order.</summary>
    public void All<T>(List<T> into, bool inactive = true) where T : class => throw new NotImplementedException();

    /// <summary>A direct child, or "A/B".</summary>
    public SceneObject? Find(string path) => throw new NotImplementedException();

    public static SceneObject? FindAny(string nameOrPath) => throw new NotImplementedException();
    public static T? FindAny<T>() where T : class => throw new NotImplementedException();
    public static void FindAll<T>(List<T> into) where T : class => throw new NotImplementedException();
    public void Destroy() => throw new NotImplementedException();
}
