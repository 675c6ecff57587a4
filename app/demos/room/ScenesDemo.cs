using System.Collections;

namespace Ostrel;

/// <summary>Where whoever reads the code begins: a list of all that can be looked at alone.</summary>
internal static class ScenesDemo
{
    [Scene("Scenes")]
    private static IEnumerator Build(Scene scene)
    {
        // The whole program has these two from its start.
        Dispatcher.Instance?.Ensure();
        _ = Orientation.Instance;
        var root = BaseInterface.Create<BaseInterface>();
        new SceneObject("SceneList").Add<SceneList>().AddList(root);
        yield break;
    }
}
