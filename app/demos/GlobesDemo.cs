using System.Collections;
using Ostrel.NoctovaPro;

namespace Ostrel;

/// <summary>The real sky, flown to one body, whose ground, names and inside can be shown in turn.</summary>
internal static class GlobesDemo
{
    [Scene("Globes", "One body close up: ground, names, inside")]
    private static IEnumerator Build(Scene scene)
    {
        new SceneObject("Services").Add<ServiceInitializer>(services =>
            services.Groups = [.. StartUp.Groups, InitializerGroup.Of("Globes", typeof(CatalogueMissions))]);
        yield return Scenes.BuildersOf("Sky", scene);
        var home = BaseInterface.Create<BaseInterface>().SceneObject;
        home.AddFilling<GlobesView>("globes", view => view.MouseControl = true);
    }
}
