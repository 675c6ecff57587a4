/*
 * Plays FromStaticToTopScenario between two coloured controls with turning icons. Fill puts the
 * player and both sides in the middle of the room and hides the second side; the button then
 * starts the transition from the first to the second. The flag isPlaying makes the button do
 * nothing while a transition runs, and AnimationFinished clears it.
 */
using System.Collections;
using Ostrel.NoctovaPro;

namespace Ostrel;

/// <summary>A transition between two plain controls: how the player and a scenario work together.</summary>
internal static class TransitionSample
{
    private const float Seconds = 1, IconSize = 96, DegreesPerSecond = 30;

    [Scene("Transition", "How one control gives way to another")]
    private static IEnumerator Build(Scene scene) => SampleRoom.Build("Transition", Fill);

    private static void Fill(SampleRoom room)
    {
        room.Widen();
        var player = InterfaceRoot.AddPlayer(room.Middle);
        var (from, to) = (AddSide("from", "BackgroundColor", "sky"), AddSide("to", "HeaderColor", "calendar"));
        to.SetActive(false);
        var isPlaying = false;
        player.AnimationFinished += (_, _) => isPlaying = false;
        room.AddButton("From2ToTop", () =>
        {
            if (isPlaying)
                return;
            // Set before Play, so that even a finish raised within that call would leave the flag
            // cleared.
            isPlaying = true;
            player.Play(from, to, new FromStaticToTopScenario(Seconds));
        });

        Control AddSide(string name, string color, string icon)
        {
            var side = room.Middle.AddFilling<Sprite>(name, surface =>
            {
                surface.ShowPlain();
                surface.ColorTag = color;
            });
            side.SceneObject.AddIcon("icon", icon, size: IconSize).SceneObject.Add<RotateSprite>(it => it.Speed = DegreesPerSecond);
            return side;
        }
    }
}
