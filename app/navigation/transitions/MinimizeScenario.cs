using static Ostrel.NoctovaPro.MainScreenControlsRoot;

namespace Ostrel.NoctovaPro;

/// <summary>The top panel sinks until only its upper part stands over the sky, which gets sharp. Its picture stays there as the strip.</summary>
public sealed class MinimizeScenario : PictureScenario
{
    public const float DefaultTime = 0.8f;

    /// <summary>Points above the lower edge, the strip's own bar included.</summary>
    public const float TargetVisualHeight = 130;

    private const int FrameCount = 36;
    private const float ShortestTime = 0.1f;
    private const float Beyond = 1.05f;
    private const float MiddleShare = 0.12981363f;
    private const float MiddleSlope = 1.5922859f;

    // Frames of the timeline.
    private const int Begins = 4;
    private const int Middle = 12;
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

    public MinimizeScenario(Func<Control?, Texture?>? customFromCapture) : base(FrameCount, DefaultTime) =>
        (CustomFromCapture, FloatingButtonTargetAlpha) = (customFromCapture, 1);

    public override Sprite? RemainingSprite => _toSpriteInterface;

    /// <summary>What of a minimized panel is seen under the strip's bar, in points.</summary>
    public static float CalcTargetOnScreenHeight() =>
        (SafeZones.GetInterfaceSafeZoneInsets().top / Utils.WindowScale(1)) - MinimizedPanelTop.Height + TargetVisualHeight;

    /// <summary>The picture that is the strip; none when no panel is minimized.</summary>
    public static int? GetMinimizedPanelSpriteIndex(IReadOnlyList<Sprite>? placeholderSprites)
    {
        for (var i = 0; i < placeholderSprites?.Count; i++)
            if (placeholderSprites[i].SceneObject.Active)
                return i;
        return null;
    }

    public override void UpdateInitialState(Control? from, Control? to)
    {
        PrepareAnimationParams(from, to);
        var (borderMin, borderMax) = (to!.BorderMin, to.BorderMax);
        base.UpdateInitialState(from, to);
        (to.BorderMin, to.BorderMax) = (borderMin, borderMax);
    }

    public override void PrepareAnimationParams(Control? from, Control? to)
    {
        var size = ParentSize(to!);
        var (start, way) = (to!.BorderMax.Y, size.Y - CalcTargetOnScreenHeight());
        Time = Math.Max(ShortestTime, DefaultTime * (way - start) / Math.Max(way, 1));
        _ySpline = Spline((Begins, (size.Y / 2) - start, 0), (Rests, (size.Y / 2) - way, 0));
        _panelTopProgressSpline = Spline((Begins, 0, 0), (Rests, 1, 0));
        if (!Device.IsPortrait)
        {
            var (_, place, side) = Halves(size.X);
            var out_ = -side * size.X;
            _scaleSpline = Spline((Begins, 1, 0), (Middle, 1.06f, 0.285f), (Rests, 1.1f, 0));
            _contentSpline = Spline((Begins, place, 0),
                (Middle, place + (MiddleShare * out_), MiddleSlope * Beyond * out_), (Rests, place + (Beyond * out_), 0));
        }

        ForgetMovements();
        MoveTimeMachine(onScreen: true, ButtonChanges, 24);
        FadeFloatingButton(Begins, Rests);
        MoveFloatingButton(FloatingButtonBorderMinYState.MinimizedPanel, 1, 20);
    }

    public override void UpdateRightBeforeAnimation(Control? from, Control? to)
    {
        _fromSprite = InitPlaceholderSprite(0, CustomFromCapture?.Invoke(from));
        var panel = CustomToCapture?.Invoke(to);
        PlaceFullscreenControlOffscreen(to);
        _toSpriteInterface = InitPlaceholderSprite(1, panel, Device.IsPortrait ? null : AnimationScenarioHelper.InterfaceHalf);
        if (!Device.IsPortrait)
            _toSpriteContent = InitPlaceholderSprite(2, panel, AnimationScenarioHelper.ContentHalf);
        UpdateZOrders(_fromSprite, _toSpriteInterface);
        SetDepth(_toSpriteContent, InFront);
        if (AnimationScenarioHelper.GetMinimizedPanelPlaceholder(_toSpriteInterface) is { } placeholder && placeholder.Prepare(CustomToCapture, to))
            placeholder.SetActive(true);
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
        }

        CarryNavigation(_toSpriteInterface);
        FadeArrow(progress);
        Fill(_fromSprite);
        BlurOut(_fromSprite, progress, 0, Rests);
        MoveAll(now);
        if (now >= ButtonChanges * Frame)
            PerformOnce(FloatingButtonInnerAnimation, ref _isFloatingButtonInnerAnimationCalled);
    }

    public override void UpdateRightAfterAnimation(Control? from, Control? to, bool recalcFinishUpdate)
    {
        base.UpdateRightAfterAnimation(from, to, recalcFinishUpdate);
        ReleaseBlurred(_fromSprite);

        // The other half shares the strip's texture.
        _toSpriteContent?.SceneObject.Active = false;
        _toSpriteContent?.OptionalTexture = null;
        (_fromSprite, _toSpriteContent) = (null, null);
        HoldArrow(false);
    }

    public override void RecalcFinishUpdate()
    {
        if (_toSpriteInterface is { } picture)
        {
            var size = ParentSize(picture);
            AnimationScenarioHelper.SetInterfacePartY(picture,
                AnimationScenarioHelper.CalcMinimizedPanelY(size, isMinimized: true, onScreen: true), 1, size, forceFullscreenWidth: false);
            AnimationScenarioHelper.GetMinimizedPanelTop(picture)?.ShowProgress = 1;
        }

        CarryNavigation(_toSpriteInterface);
        base.RecalcFinishUpdate();
        PerformOnce(FloatingButtonInnerAnimation, ref _isFloatingButtonInnerAnimationCalled);
    }
}
