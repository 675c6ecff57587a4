using static Ostrel.AnchorRule;

namespace Ostrel.NoctovaPro;

/// <summary>The card of a sky curve.</summary>
internal static class SkyCardTemplates
{
    [Resource("Templates/Sharing/SharingSkyCurve")]
    private static void SkyCurve(SceneObject root) => root.AddCard<SharingSkyCurve>("object", card =>
    {
        // The texts stand at the top, where the preview's buttons don't.
        (card.glassControl.Anchor, card.considerCopyrightOffsetInPreview, card.useSafeZonesInPreview) = ([BOTH_SIDE, BOTH_SIDE], true, true);
        card.glass.SceneObject.Active = card.glass.shade.SceneObject.Active = false;
        card.shadow = card.glassControl.SceneObject.AddShape("shadow", "shadow", "ShadowColor", it => (it.Anchor, it.alpha) = ([CENTER, MAX_SIDE], 0.7f));
        card.shadow.SceneObject.Index = 0;

        // Above the frame, which makes room for it.
        card.copyright.SceneObject.SetParent(root);
        card.copyright.BorderMax = card.copyright.BorderMax with { Y = 14 };
    });
}
