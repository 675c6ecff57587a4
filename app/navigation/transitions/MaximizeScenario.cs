using static Ostrel.NoctovaPro.MainScreenControlsRoot;

namespace Ostrel.NoctovaPro;

/// <summary>The strip grows to the full panel again, with the pace that a flick gave it, and the sky blurs.</summary>
public sealed class MaximizeScenario : PictureScenario
{
    public const float DefaultTime = 0.8f;

    private const int FrameCount = 36;
    private const float ShortestTime = 0.1f;

    // A fast flick must not carry the picture beyond its place before this share of the time.
    private const float MeetsAt = 0.75f;

    // Frames of the timeline.
    private const int Rests = 26;
    private const int ButtonChanges = 11;

    private SimpleCubicHermiteSpline _ySpline = null!;
    private SimpleCubicHermiteSpline _panelTopProgressSpline = null!;
    private SimpleCubicHermiteSpline _scaleSpline = null!;
    private SimpleCubicHermiteSpline _contentSpline = null!;
    private bool _isFloatingButtonInnerAnimationCalled;
    private Sprite? _fromSprite;
    private Sprite? _toSpriteInterface;
    private Sprite? _toSpriteContent;

    public MaximizeScenario(Func<Control?, Texture?>? customFromCapture) : base(FrameCount, DefaultTime) => CustomFromCapture = customFromCapture;

    public override void PrepareAnimationParams(Control? from, Control? to)
    {
        var size = ParentSize(to!);
        var (start, way) = (to!.BorderMax.Y, size.Y - MinimizeScenario.CalcTargetOnScreenHeight());
        Time = Math.Max(ShortestTime, DefaultTime * start / Math.Max(way, 1));
        _ySpline = Rise((size.Y / 2) - start, size.Y / 2, SlideDeltaPos.Y / to.PixelScale / Math.Max(Clock.Delta, float.Epsilon));
        _panelTopProgressSpline = Spline((0, 1, 0), (Rests, 0, 0));
        if (!Device.IsPortrait)
        {
            var (_, place, side) = Halves(size.X);
            _scaleSpline = Spline((0, 1.1f, 0), (23, 1.06f, -0.236f), (Rests, 1, 0));
            _contentSpline = Spline((0, place - (1.05f * side * size.X), 0), (Rests, place, 0));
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
        var (first, count) = (strip ?? 1, PlaceholderSprites?.Count ?? 1);
        _toSpriteInterface = InitPlaceholderSprite(first, panel, Device.IsPortrait ? null : AnimationScenarioHelper.InterfaceHalf);
        if (!Device.IsPortrait)
            _toSpriteContent = InitPlaceholderSprite((first + 1) % count, panel, AnimationScenarioHelper.ContentHalf);
        _fromSprite = InitPlaceholderSprite((first + 2) % count, CustomFromCapture?.Invoke(from));
        UpdateZOrders(_fromSprite, _toSpriteInterface);
        SetDepth(_toSpriteContent, InFront);
        if (_toSpriteInterface != null)
            PrepareAnimationParams(from, _toSpriteInterface);
        HoldArrow(true);
    }

    public override void Update(float progress)
    {
        var now = Time * progress;
        if (_toSpriteInterface is { } picture)
        {
            var size = ParentSize(picture);
            AnimationScenarioHelper.SetInterfacePartY(picture, _ySpline.Calc(now), 1, size, forceFullscreenWidth: false);
            if (_toSpriteContent != null)
                AnimationScenarioHelper.SetContentPartX(_toSpriteContent, _contentSpline.Calc(now), _scaleSpline.Calc(now), size);
            AnimationScenarioHelper.GetMinimizedPanelTop(picture)?.ShowProgress = _panelTopProgressSpline.Calc(now);
            CarryNavigation(picture);
        }

        FadeArrow(1 - progress);
        Fill(_fromSprite);
        BlurIn(_fromSprite, progress, 0, Rests);
        MoveAll(now);
        if (now >= ButtonChanges * Frame)
            PerformOnce(FloatingButtonInnerAnimation, ref _isFloatingButtonInnerAnimationCalled);
    }

    public override void UpdateRightAfterAnimation(Control? from, Control? to, bool recalcFinishUpdate)
    {
        base.UpdateRightAfterAnimation(from, to, recalcFinishUpdate);
        ReleaseBlurred(_fromSprite, isKept: true, isFinished: !recalcFinishUpdate);
        AnimationScenarioHelper.GetMinimizedPanelPlaceholder(_toSpriteInterface)?.SetActive(false);
        ReleasePictures(_toSpriteInterface, _toSpriteContent);
        (_fromSprite, _toSpriteInterface, _toSpriteContent) = (null, null, null);
        Fill(to);
        HoldArrow(false);
    }

    public override void RecalcFinishUpdate()
    {
        PlaceNavigation(_toSpriteInterface);
        AnimationScenarioHelper.GetMinimizedPanelTop(_toSpriteInterface)?.ShowProgress = 0;
        base.RecalcFinishUpdate();
        PerformOnce(FloatingButtonInnerAnimation, ref _isFloatingButtonInnerAnimationCalled);
    }

    /// <param name="pace">Points a second.</param>
    private SimpleCubicHermiteSpline Rise(float start, float end, float pace)
    {
        var curve = Spline((0, start, pace / SlopeFactor), (Rests, end, 0));
        var seconds = Rests * Frame;
        if (MathF.Abs(curve.Calc(MeetsAt * seconds) - start) <= MathF.Abs(end - start))
            return curve;
        var damped = (end - start) * (1 - CubicHermite.H01(MeetsAt)) / (seconds * CubicHermite.H10(MeetsAt));
        return Spline((0, start, damped / SlopeFactor), (Rests, end, 0));
    }
}
