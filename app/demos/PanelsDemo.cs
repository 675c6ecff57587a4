using System.Collections;
using Ostrel.NoctovaPro;
using static Ostrel.AnchorRule;

namespace Ostrel;

/// <summary>The whole program with two plain screens to try the ways between them: one that can be minimized, and one with a list.</summary>
internal static class PanelsDemo
{
    [Scene("Panels")]
    private static IEnumerator Build(Scene scene)
    {
        Scenes.Load("Boot");
        new SceneObject("Openers").Add<Openers>();
        yield break;
    }

    /// <summary>Two buttons over the sky, as soon as there is an interface.</summary>
    private sealed class Openers : Component
    {
        protected override void OnUpdate()
        {
            if (SceneObject.FindAny<InterfaceScript>() is not { } root || ServiceInitializer.Instance<NavigationManager>() is not { } navigation)
                return;
            Add(root, "A page", 8, () => navigation.Open(new DemoPageState(NavigationSource.Button)));
            Add(root, "A list", 144, () => navigation.Open(new DemoListPanelState(NavigationSource.Button)));
            Destroy();
        }

        private static void Add(InterfaceScript root, string title, float left, Action click)
        {
            var button = TemplateParts.Create<ButtonDisabled>("Templates/Interface/QuietButton", root.MainScreenControls.SceneObject, it =>
                (it.Anchor, it.BorderMin) = ([MIN_SIDE, CENTER], new(left, 0)))!;
            button.SetTitle(title);
            button.OnButtonClick = _ => click();
        }
    }
}
