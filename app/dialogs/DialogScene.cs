/*
 * Finds the home of the dialogs among the roots of the interface scene and adds their services to
 * it; without that home nothing is added.
 */
using System.Collections;

namespace Ostrel.NoctovaPro;

/// <summary>Puts the dialogs into the interface, in front of everything.</summary>
internal static class DialogScene
{
    [Scene(MainScenes.Interface)]
    private static IEnumerator Build(Scene scene)
    {
        if (scene.Roots.Select(root => root.Find(InterfaceRoot.Dialogs)).FirstOrDefault(home => home != null) is not { } home)
            yield break;
        // Added first, since the ad provider is handed it.
        var alerts = home.Add<AlertManager>();
        home.Add<AdServiceProvider>(ads => ads.AlertManager = alerts);
        home.Add<AlertController>();
        home.Add<ShareSheet>();
    }
}
