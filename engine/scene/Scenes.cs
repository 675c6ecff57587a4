namespace Ostrel;

/// <summary>The loaded scenes. Loading always adds.</summary>
public static class Scenes
{
    public static event Action<Scene>? SceneLoaded;
    public static Scene Active { get => throw new NotImplementedException(); set => throw new NotImplementedException(); }
    public static IReadOnlyList<Scene> Loaded => throw new NotImplementedException();
    public static SceneLoad Load(string name) => throw new NotImplementedException();

    internal static void RaiseLoaded(Scene scene) => SceneLoaded?.Invoke(scene);
}
