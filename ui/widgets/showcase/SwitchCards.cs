/*
 * Shows a switch that makes the second of two buttons appear and vanish. Build puts the pair into
 * a Holder, and the switch calls ShowSecond on it; Holder also sets the first state and passes its
 * width to the pair at each layout.
 */
using System.Collections;
using static Ostrel.AnchorRule;

namespace Ostrel;

/// <summary>A switch that shows a second button beside a first.</summary>
internal static class SwitchCards
{
    [Scene(Showcase.Name)]
    private static IEnumerator Build(Scene scene)
    {
        var room = Showcase.AddCard(scene, "Switch and pair of buttons", 96);
        room.AddText("title", "Two buttons", before: text => (text.Anchor, text.DesignSize, text.BorderMax) = ([BOTH_SIDE, MAX_SIDE], new(0, 40), new(60, 0)));
        var holder = room.AddFilling<Holder>("holder");
        // The pair needs the holder's object as its parent, so it can be assigned only once the
        // holder exists. Pair may be null, and each use allows for that.
        holder.Pair = TemplateParts.Create<TwoButtonsContainer>("Templates/Interface/TwoButtons", holder.SceneObject, pair => pair.Anchor = [CENTER, MIN_SIDE]);
        TemplateParts.Create<Switcher>("Templates/Interface/Switcher", room, switcher =>
        {
            switcher.Anchor = [MAX_SIDE, MAX_SIDE];
            switcher.OnStateChanged = (_, on) => holder.ShowSecond(on);
        });
        yield break;
    }

    private sealed class Holder : Control
    {
        public TwoButtonsContainer? Pair { get; set; }

        public void ShowSecond(bool isShown) => Pair?.InitButton(1, isShown, "Tomorrow", null);

        public override void OnLayout() => Pair?.LayoutControl(Size(true).X);

        /// <summary>
        /// Sets up both buttons, the second one hidden until the switch reports that it is on.
        /// </summary>
        protected override void OnStart()
        {
            Pair?.InitButton(0, true, "Now", null);
            ShowSecond(false);
        }
    }
}
