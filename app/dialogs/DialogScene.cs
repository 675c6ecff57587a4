using System.Collections;
using static Ostrel.AnchorRule;

namespace Ostrel.NoctovaPro;

/// <summary>Puts the dialogs into the interface, in front of everything.</summary>
internal static class DialogScene
{
    // Touches go to what stands nearest.
    private const float Front = -500;

    /// <summary>They need a camera for their layer.</summary>
    public static AlertController AddDialogs(SceneObject root)
    {
        var home = new SceneObject("Dialogs", root) { Layer = Layer.Named(OverlayCamera.LayerName), LocalPosition = new(0, 0, Front) };
        home.Add<Control>(control => control.Anchor = [BOTH_SIDE, BOTH_SIDE]);
        home.Add<AlertManager>();
        return home.Add<AlertController>();
    }

    [Scene("Interface")]
    private static IEnumerator Build(Scene scene)
    {
        if (scene.Roots.FirstOrDefault(root => root.Get<BaseInterface>() != null) is { } root)
            AddDialogs(root);
        yield break;
    }
}
