using System.Collections;
using Ostrel.NoctovaPro;
using static Ostrel.AnchorRule;

namespace Ostrel;

/// <summary>All that the program says of objects and events, from any place, on any date and in any language.</summary>
internal static class FactsDemo
{
    [Scene("Facts")]
    private static IEnumerator Build(Scene scene)
    {
        new SceneObject("Services").Add<ServiceInitializer>(it => it.Groups = [.. StartUp.Groups]);
        var home = BaseInterface.Create<BaseInterface>().SceneObject;
        home.AddFilling<Sprite>("background", background =>
        {
            background.ShowPlain();
            background.colorTag = "BackgroundColor";
        });
        home.AddFilling<FactsPage>("page");
        yield break;
    }
}
