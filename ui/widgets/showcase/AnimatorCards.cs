/*
 * Builds a card on which a dot runs once along the inside of a square and can be sent off again by
 * a button. Build makes the square, the dot and a component on the dot that holds the current
 * animator tree. RunRound makes a fresh tree for each run, and the component advances it by the
 * clock's delta in every update.
 */
using System.Collections;
using static Ostrel.AnchorRule;

namespace Ostrel;

/// <summary>A dot that runs round a square and fades, told by one tree of animators.</summary>
internal static class AnimatorCards
{
    private const float Side = 80;
    private const float Dot = 12;
    /// <summary>
    /// The dot's near corner may travel 80 - 12 = 68, so its far edge just meets the far side of
    /// the square.
    /// </summary>
    private const float Way = Side - Dot;
    private const float Speed = 90;
    private const float Faint = 0.3f;

    [Scene(Showcase.Name)]
    private static IEnumerator Build(Scene scene)
    {
        var room = Showcase.AddCard(scene, "Animators", Side);
        var square = room.AddShape("square", "frame-8", "FrameColor", it => (it.Anchor, it.DesignSize) = ([MIN_SIDE, MAX_SIDE], new(Side)));
        var dot = square.SceneObject.AddIcon("dot", "disc-20", "AccentColor", Dot, it => (it.Anchor, it.RoundPixel) = ([MIN_SIDE, MIN_SIDE], false));
        var player = dot.SceneObject.Add<AnimatorPlayer>();
        var again = TemplateParts.Create<ButtonDisabled>("Templates/Interface/QuietButton", room,
            it => (it.Anchor, it.BorderMin) = ([MIN_SIDE, MAX_SIDE], new(Side + 16, 0)));
        again?.SetTitle("Run again");
        again?.OnButtonClick = _ => player.Animator = RunRound(dot);
        player.Animator = RunRound(dot);
        yield break;
    }

    /// <summary>
    /// The first step puts back position and alpha, because a finished round leaves the dot at
    /// alpha 0.3. Each leg then holds the coordinate where the last one ended: (0, 0), (68, 0),
    /// (68, 68), (0, 68) and back, the fade running beside the last leg.
    /// </summary>
    private static Animator RunRound(Sprite dot) => Animator.Queue(
        Animator.Single(() => (dot.BorderMin, dot.Alpha) = (default, 1)),
        Animator.Lerp(0, Way, Speed, x => dot.BorderMin = new(x, 0)),
        Animator.Lerp(0, Way, Speed, y => dot.BorderMin = new(Way, y)),
        Animator.Lerp(Way, 0, Speed, x => dot.BorderMin = new(x, Way)),
        Animator.Parallel(
            Animator.Lerp(Way, 0, Speed, y => dot.BorderMin = new(0, y)),
            Animator.Lerp(1, Faint, 0.5f, alpha => dot.Alpha = alpha)));

    private sealed class AnimatorPlayer : Component
    {
        public Animator? Animator { get; set; }

        /// <summary>
        /// A click replaces the tree held here, so the old round is no longer advanced and cannot
        /// pull the dot against the new one.
        /// </summary>
        protected override void OnUpdate() => Animator?.Update(Clock.Delta);
    }
}
