using System.Numerics;
using static Ostrel.AnchorRule;

namespace Ostrel.NoctovaPro;

/// <summary>One transition: what moves, when and how. It moves pictures of the panels while the live ones wait aside, and serves once.</summary>
/// <remarks>
/// Curves are drawn on a timeline of frames and keep their shape at any duration. Of the two sides either may be missing: that one is the main screen.
/// </remarks>
public abstract class AnimationScenario
{
    // Far enough that no part of a panel is seen.
    private const float AsideWidths = 6;

    /// <summary>Depths of the two sides. Between them pass the controls of the main screen.</summary>
    protected const float Behind = -10;
    protected const float InFront = -60;

    private static readonly PropertyId _part = "_Part";
    private static readonly Rect _whole = new(0, 0, 1, 1);

    public Curve Curve { get; set; } = Curve.Linear;

    /// <summary>Seconds. It may depend on where things stand: read it after <see cref="UpdateRightBeforeAnimation"/>.</summary>
    public float Time { get; set; } = 1;

    /// <summary>How to picture each side; the player has its own way for those that bring none.</summary>
    public Func<Control?, Texture?>? CustomFromCapture { get; set; }
    public Func<Control?, Texture?>? CustomToCapture { get; set; }

    /// <summary>Lent by the player for the time of the transition.</summary>
    public IReadOnlyList<Sprite>? PlaceholderSprites { get; set; }

    /// <summary>The way in the last frame of the gesture that asked for it, in pixels.</summary>
    public Vector2 SlideDeltaPos { get; set; }

    /// <summary>The share of the way from which the new side's picture stands where the live panel will be. What is touched there is meant for that.</summary>
    public virtual float Arrival => 1;

    /// <summary>The picture that stays when all is over: that of a minimized panel.</summary>
    public virtual Sprite? RemainingSprite => null;

    /// <summary>Of two controls or pictures the one with the smaller z is in front.</summary>
    public abstract void UpdateZOrders(Control? from, Control? to);

    /// <summary>One frame.</summary>
    /// <param name="progress">From 0 to exactly 1.</param>
    public abstract void Update(float progress);

    /// <summary>Both sides are shown and laid out next: the old one in its place, the new one aside.</summary>
    public virtual void UpdateInitialState(Control? from, Control? to)
    {
        UpdateZOrders(from, to);
        if (from != null)
            (from.Anchor, from.BorderMin, from.BorderMax) = ([BOTH_SIDE, BOTH_SIDE], Vector2.Zero, Vector2.Zero);
        if (to == null)
            return;
        to.Anchor = [BOTH_SIDE, BOTH_SIDE];
        PlaceFullscreenControlOffscreen(to);
    }

    public virtual void PrepareAnimationParams(Control? from, Control? to) { }

    /// <summary>The pictures are taken here.</summary>
    public virtual void UpdateRightBeforeAnimation(Control? from, Control? to) { }

    /// <summary>The new side looks otherwise by now. A scenario that can't take another picture shows it in the end.</summary>
    public virtual void RenewPicture(Control to) { }

    /// <param name="recalcFinishUpdate">It was ended early: the last <see cref="Update"/> never came.</param>
    public virtual void UpdateRightAfterAnimation(Control? from, Control? to, bool recalcFinishUpdate)
    {
        if (recalcFinishUpdate)
            RecalcFinishUpdate();
    }

    /// <summary>Brings all that moves to its end, whatever the window's size is now, and does what was still to be done once.</summary>
    public virtual void RecalcFinishUpdate() { }

    /// <summary>Its end never comes: frees what it holds besides the lent pictures.</summary>
    public virtual void Abandon() { }

    /// <summary>At its full size where nobody sees it.</summary>
    public static void PlaceFullscreenControlOffscreen(Control? control)
    {
        if (control == null)
            return;
        var aside = new Vector2(AsideWidths * ParentSize(control).X, 0);
        (control.BorderMin, control.BorderMax) = (aside, -aside);
    }

    /// <summary>Targets go back to their pool.</summary>
    public static void FreeTex(Texture? tex)
    {
        if (tex is RenderTarget target)
            target.Return();
        else
            tex?.Dispose();
    }

    /// <summary>Shows a picture on one of the lent sprites; none without both.</summary>
    /// <param name="uvRect">The part of it, from 0 to 1; all of it when null.</param>
    protected Sprite? InitPlaceholderSprite(int ind, Texture? tex, Rect? uvRect = null) =>
        PlaceholderSprites is { } sprites && InitPlaceholderSprite(sprites[ind], tex, uvRect) ? sprites[ind] : null;

    public static bool InitPlaceholderSprite(Sprite? sprite, Texture? tex, Rect? uvRect = null)
    {
        if (sprite == null || tex == null)
            return false;
        var part = uvRect ?? _whole;
        (sprite.UvLeft, sprite.UvTop, sprite.UvWidth, sprite.UvHeight) = (part.X, part.Y, part.Width, part.Height);

        // Shown for the first time it takes a new material.
        sprite.SetActive(true);
        sprite.SetTexture(tex, sync: true);
        if (sprite.ActualMaterial is { } material && material.Has(_part))
            material.Set(_part, new Vector4(part.X, part.X + part.Width, 0, 0));
        return true;
    }

    /// <summary>For what has to happen once in a transition, at its moment or at the early end.</summary>
    protected static bool PerformOnce(Action? action, ref bool flag)
    {
        if (flag || action == null)
            return false;
        flag = true;
        action();
        return true;
    }

    /// <summary>Width and height of what holds a control, in points.</summary>
    protected static Vector2 ParentSize(Control control) =>
        control.Parent?.Size(inPoints: true) ?? new Vector2(Screen.Width, Screen.Height) / control.PixelScale;

    /// <summary>Moves a control or picture to a depth.</summary>
    protected static void SetDepth(Control? control, float z)
    {
        if (control != null)
            control.SceneObject.LocalPosition = control.SceneObject.LocalPosition with { Z = z };
    }
}
