using System.Collections;

namespace Ostrel;

/// <summary>The interface's share of its scene: the one root on which all screens stand.</summary>
internal static class InterfaceScene
{
    // A program that has a root of its own registers it here.
    private const string Root = "Templates/InterfaceRoot";

    [Scene("Interface")]
    private static IEnumerator Build(Scene scene)
    {
        if (Resources.Load<Template>(Root) is { } own)
            own.Create().Name = "BaseInterface";
        else
            BaseInterface.Create<BaseInterface>();
        yield break;
    }
}
