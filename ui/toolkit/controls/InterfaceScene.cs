using System.Collections;

namespace Ostrel;

/// <summary>The interface's share of its scene: the root on which all screens stand.</summary>
internal static class InterfaceScene
{
    [Scene("Interface")]
    private static IEnumerator Build(Scene scene)
    {
        BaseInterface.Create<BaseInterface>();
        yield break;
    }
}
