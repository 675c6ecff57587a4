/*
 * Takes over the sprite that MinimizeScenario left as the strip and moves it back to full size.
 * UpdateRightBeforeAnimation finds it, sets up the sky and content sprites beside it and builds
 * the curves from where the strip stands. UpdateRightAfterAnimation releases the pictures and lets
 * the real panel fill its parent.
 */
using static Ostrel.NoctovaPro.MainScreenControlsRoot;

namespace Ostrel.NoctovaPro;

/// <summary>The strip grows to the full panel again, with the pace that a flick gave it, and the sky blurs.</summary>
public sealed class MaximizeScenario(Func<Control?, Texture?>? captureSky) : StripScenario(captureSky)
{
    // A fast flick must not carry the picture beyond its place before this share of the time.
    private const float MeetsAt = 0.75f;

    public override void PrepareAnimationParams(Control? from, Control? to)
    {
        var size = ParentSize(to!);
        // start is how far the picture has sunk and way the full distance, so with way 700 and
        // start 350 the time is half of DefaultTime, unless ShortestTime is longer.
        var (start, way) = (to!.BorderMax.Y, size.Y - MinimizeScenario.CalcTargetOnScreenHeight());
        Time = Math.Max(ShortestTime, DefaultTime * start / Math.Max(way, 1));
        PanelHeight = Rise((size.Y / 2) - start, size.Y / 2, SlideDeltaPos.Y / to.PixelScale / Math.Max(Clock.Delta, float.Epsilon));
        PanelTopProgress = Spline((0, 1, 0), (Rests, 0, 0));
        if (!Device.IsPortrait)
        {
            var (_, place, side) = Halves(size.X);
            ContentScale = Spline((0, 1.1f, 0), (23, 1.06f, -0.236f), (Rests, 1, 0));
            ContentPlace = Spline((0, place - (1.05f * side * size.X), 0), (Rests, place, 0));
        }

        ForgetMovements();
        MoveTimeMachine(onScreen: false, ButtonChanges, 24);
        FadeFloatingButton(0, Rests);
        MoveFloatingButton(FloatingButtonBorderMinYState.FullScreenPanel, 1, 20);
    }

    public override void UpdateRightBeforeAnimation(Control? from, Control? to)
    {
        // Without a strip, which only a failure can have taken, the panel is pictured anew.
        var strip = MinimizeScenario.GetMinimizedPanelSpriteIndex(PlaceholderSprites);
        var panel = strip is { } index ? PlaceholderSprites![index].OptionalTexture : CustomToCapture?.Invoke(to);
        // The strip keeps its sprite and the other two follow it round the list: of three, strip 1
        // gives content 2 and sky 0, so the strip's picture isn't overwritten.
        var (first, count) = (strip ?? 1, PlaceholderSprites?.Count ?? 1);
        ShowPanel(first, (first + 1) % count, panel);
        Sky = InitPlaceholderSprite((first + 2) % count, CustomFromCapture?.Invoke(from));
        UpdateZOrders(Sky, Panel);
        SetDepth(Content, InFront);
        // Passes the picture, not the panel, so that the curves start from the picture's own
        // BorderMax.
        if (Panel != null)
            PrepareAnimationParams(from, Panel);
        HoldArrow(true);
    }

    public override void UpdateRightAfterAnimation(Control? from, Control? to, bool recalcFinishUpdate)
    {
        base.UpdateRightAfterAnimation(from, to, recalcFinishUpdate);
        ReleaseBlurred(Sky, isKept: true, isFinished: !recalcFinishUpdate);
        AnimationScenarioHelper.GetMinimizedPanelPlaceholder(Panel)?.SetActive(false);
        ReleasePictures(Panel, Content);
        (Sky, Panel, Content) = (null, null, null);
        Fill(to);
        HoldArrow(false);
    }

    public override void RecalcFinishUpdate()
    {
        PlaceNavigation(Panel);
        AnimationScenarioHelper.GetMinimizedPanelTop(Panel)?.ShowProgress = 0;
        base.RecalcFinishUpdate();
    }

    protected override void UpdateSky(float progress)
    {
        FadeArrow(1 - progress);
        BlurIn(Sky, progress, 0, Rests);
    }

    /// <param name="pace">Points a second.</param>
    private SimpleCubicHermiteSpline Rise(float start, float end, float pace)
    {
        var curve = Spline((0, start, pace / SlopeFactor), (Rests, end, 0));
        var seconds = Rests * Frame;
        if (MathF.Abs(curve.Calc(MeetsAt * seconds) - start) <= MathF.Abs(end - start))
            return curve;
        // Solves the Hermite curve for the starting pace that reaches end exactly at MeetsAt: H01
        // is 0.84375 and H10 0.046875 there, so the pace is about 3.33 times the distance divided
        // by seconds.
        var damped = (end - start) * (1 - CubicHermite.H01(MeetsAt)) / (seconds * CubicHermite.H10(MeetsAt));
        return Spline((0, start, damped / SlopeFactor), (Rests, end, 0));
    }
}
