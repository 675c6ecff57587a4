/*
 * Adds one object with a FakeInterface to the Sky scene and ends without waiting a frame.
 */
using System.Collections;
using Ostrel.NoctovaPro;

namespace Ostrel;

internal static class FakeInterfaceScene
{
    [Scene(MainScenes.Sky)]
    private static IEnumerator Build(Scene scene)
    {
        new SceneObject(nameof(FakeInterface)).Add<FakeInterface>();
        yield break;
    }
}
