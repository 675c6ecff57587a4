/*
 * Sets up a layer above the whole scene for dialogs, and a card whose buttons open a question, a
 * rating and a countdown. Build finds the root of the card's tree, adds the layer there and puts a
 * CardDialogs manager on it, which the click handlers share. That manager listens for the back key
 * from its creation to its destruction.
 */
using System.Collections;
using static Ostrel.AnchorRule;

namespace Ostrel;

/// <summary>Dialogs over everything else.</summary>
internal static class DialogCards
{
    private const string DialogLayer = "Dialogs";

    [Scene(Showcase.Name)]
    private static IEnumerator Build(Scene scene)
    {
        var room = Showcase.AddCard(scene, "Dialogs", 92);
        // Climbs to the topmost parent, so that the layer fills the whole interface and not just
        // this card.
        var home = room;
        while (home.Parent != null)
            home = home.Parent;
        // The depth of 70 and the offset of -200 go beyond the 60 and -100 that PanelCards gives
        // its layer.
        var layer = home.AddFilling<ClippingPanel>("dialogs", panel => (panel.LayerName, panel.Depth) = (DialogLayer, 70)).SceneObject;
        layer.LocalPosition = new(0, 0, -200);
        var dialogs = layer.Add<CardDialogs>();
        layer.SetLayer(Layer.Named(DialogLayer));
        AddButton("Question", 0, 0, () => dialogs.ShowAlertOkCancel("test", "Delete this reminder?", "Full moon, 24 December 2026, 01:28.", null));
        AddButton("Stars", 136, 0, () => dialogs.ShowRate("Rate this program?", "A few stars help others to find it.", "Send", "No, thanks", (int _) => { }));

        // No network is there: the panel finds out and closes.
        var countdown = dialogs.LoadAlert("Templates/Interface/Alerts/AdsPanel") as AdsPanel;
        // If the template gives no AdsPanel, countdown is null, and its button stays but does
        // nothing.
        countdown?.InterstitialsController = new(static () => false);
        AddButton("Countdown", 0, 48, () => countdown?.Open());
        yield break;

        void AddButton(string title, float left, float above, Action click)
        {
            var button = TemplateParts.Create<ButtonDisabled>("Templates/Interface/QuietButton",
                room, made => (made.Anchor, made.BorderMin, made.BorderMax) = ([MIN_SIDE, MAX_SIDE], new(left, 0), new(0, above)));
            button?.SetTitle(title);
            button?.OnButtonClick = _ => click();
        }
    }

    /// <summary>Escape answers an open dialog.</summary>
    private sealed class CardDialogs : AlertManager
    {
        protected override void OnCreate()
        {
            base.OnCreate();
            HardwareInputManager.BackPressed += GoBack;
        }

        protected override void OnDestroy()
        {
            // The event belongs to a type and outlives this manager; without this step it would
            // keep the manager alive and go on calling it.
            HardwareInputManager.BackPressed -= GoBack;
            base.OnDestroy();
        }

        private void GoBack() => OnBackButtonPressed();
    }
}
