/*
 * Turns the open panel into a strip and leaves one sprite behind for MaximizeScenario to find.
 * UpdateInitialState builds the curves from how far the panel has already sunk,
 * UpdateRightBeforeAnimation puts pictures in place of the controls, and UpdateRightAfterAnimation
 * drops the sky and the content half but keeps Panel. RecalcFinishUpdate works out the strip's
 * resting place anew from the current parent size.
 */
using static Ostrel.NoctovaPro.MainScreenControlsRoot;

namespace Ostrel.NoctovaPro;

/// <summary>The top panel sinks until only its upper part stands over the sky, which gets sharp. Its picture stays there as the strip.</summary>
public sealed class MinimizeScenario : StripScenario
{
    /// <summary>Points above the lower edge, the strip's own bar included.</summary>
    public const float TargetVisualHeight = 130;

    private const float Beyond = 1.05f;
    /// <summary>
    /// Share of the window's width that the content half has gone at Middle: about 130 of 1000
    /// points.
    /// </summary>
    private const float MiddleShare = 0.12981363f;
    private const float MiddleSlope = 1.5922859f;

    // Frames of the timeline.
    private const int Begins = 4;
    private const int Middle = 12;

    public MinimizeScenario(Func<Control?, Texture?>? captureSky) : base(captureSky) => FloatingButtonTargetAlpha = 1;

    public override Sprite? RemainingSprite => Panel;

    /// <summary>What of a minimized panel is seen under the strip's bar, in points.</summary>
    public static float CalcTargetOnScreenHeight() =>
        (SafeZones.GetInterfaceSafeZoneInsets().Top / Utils.WindowScale(1)) - MinimizedPanelTop.Height + TargetVisualHeight;

    /// <summary>The picture that is the strip; none when no panel is minimized.</summary>
    public static int? GetMinimizedPanelSpriteIndex(IReadOnlyList<Sprite>? placeholderSprites)
    {
        // The first active sprite counts as the strip, so the sky and content sprites must be
        // inactive once minimizing is over. A null list ends the loop at once, since comparing
        // with null gives false.
        for (var i = 0; i < placeholderSprites?.Count; i++)
            if (placeholderSprites[i].SceneObject.Active)
                return i;
        return null;
    }

    public override void UpdateInitialState(Control? from, Control? to)
    {
        PrepareAnimationParams(from, to);
        // Keeps the panel's borders across the base call, so that a later PrepareAnimationParams
        // reads the same starting offset from BorderMax.
        var (borderMin, borderMax) = (to!.BorderMin, to.BorderMax);
        base.UpdateInitialState(from, to);
        (to.BorderMin, to.BorderMax) = (borderMin, borderMax);
    }

    public override void PrepareAnimationParams(Control? from, Control? to)
    {
        var size = ParentSize(to!);
        var (start, way) = (to!.BorderMax.Y, size.Y - CalcTargetOnScreenHeight());
        Time = Math.Max(ShortestTime, DefaultTime * (way - start) / Math.Max(way, 1));
        // These are heights of the picture's centre above the lower edge. With a height of 800,
        // 100 points left on screen and start 0, it goes from 400 to -300, where the top edge
        // stands at -300 + 400 = 100.
        PanelHeight = Spline((Begins, (size.Y / 2) - start, 0), (Rests, (size.Y / 2) - way, 0));
        PanelTopProgress = Spline((Begins, 0, 0), (Rests, 1, 0));
        if (!Device.IsPortrait)
        {
            var (_, place, side) = Halves(size.X);
            var away = -side * size.X;
            ContentScale = Spline((Begins, 1, 0), (Middle, 1.06f, 0.285f), (Rests, 1.1f, 0));
            ContentPlace = Spline((Begins, place, 0),
                (Middle, place + (MiddleShare * away), MiddleSlope * Beyond * away), (Rests, place + (Beyond * away), 0));
        }

        ForgetMovements();
        MoveTimeMachine(onScreen: true, ButtonChanges, 24);
        FadeFloatingButton(Begins, Rests);
        MoveFloatingButton(FloatingButtonBorderMinYState.MinimizedPanel, 1, 20);
    }

    public override void UpdateRightBeforeAnimation(Control? from, Control? to)
    {
        Sky = InitPlaceholderSprite(0, CustomFromCapture?.Invoke(from));
        // The picture has to be taken before the next line moves the panel out of the window.
        var panel = CustomToCapture?.Invoke(to);
        PlaceFullscreenControlOffscreen(to);
        ShowPanel(1, 2, panel);
        UpdateZOrders(Sky, Panel);
        SetDepth(Content, InFront);
        if (AnimationScenarioHelper.GetMinimizedPanelPlaceholder(Panel) is { } placeholder && placeholder.Prepare(CustomToCapture, to))
            placeholder.SetActive(true);
        HoldArrow(true);
    }

    public override void UpdateRightAfterAnimation(Control? from, Control? to, bool recalcFinishUpdate)
    {
        base.UpdateRightAfterAnimation(from, to, recalcFinishUpdate);
        // Panel is neither released nor cleared here: RemainingSprite still returns it, and
        // MaximizeScenario uses its texture again.
        ReleaseBlurred(Sky);

        // The other half shares the strip's texture.
        Content?.SceneObject.Active = false;
        Content?.OptionalTexture = null;
        (Sky, Content) = (null, null);
        HoldArrow(false);
    }

    public override void RecalcFinishUpdate()
    {
        if (Panel is { } picture)
        {
            var size = ParentSize(picture);
            AnimationScenarioHelper.SetInterfacePartY(picture,
                AnimationScenarioHelper.CalcMinimizedPanelY(size, isMinimized: true, onScreen: true), 1, size, forceFullscreenWidth: false);
            AnimationScenarioHelper.GetMinimizedPanelTop(picture)?.ShowProgress = 1;
        }

        CarryNavigation(Panel);
        base.RecalcFinishUpdate();
    }

    protected override void UpdateSky(float progress)
    {
        FadeArrow(progress);
        BlurOut(Sky, progress, 0, Rests);
    }
}
