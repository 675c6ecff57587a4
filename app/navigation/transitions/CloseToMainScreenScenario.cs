/*
 * Takes the last panel off the main screen: a picture of it falls below the lower edge, or in a
 * wide window its halves part to the sides. PrepareAnimationParams chooses between the two and
 * derives duration and curves from how far the panel is already down. UpdateRightBeforeAnimation
 * takes the pictures, or goes on with that of a minimized panel and then prepares again from its
 * place. Update reads all curves at the same time, and UpdateRightAfterAnimation gives the
 * pictures back. The closing side must not be null.
 */
using static Ostrel.NoctovaPro.MainScreenControlsRoot;

namespace Ostrel.NoctovaPro;

/// <summary>
/// The last panel leaves the way it came, and the sky gets sharp under it.
/// One that was pulled down or minimized falls the rest of its way over the living sky.
/// </summary>
public sealed class CloseToMainScreenScenario : PictureScenario
{
    public const float DefaultTime = 0.8f;

    private const int FrameCount = 36;
    private const float ShortestTime = 0.1f;
    /// <summary>
    /// Window sizes that the middle of a picture travels. Downwards that is half the window and
    /// half a picture grown to 1.1: 0.5 + 0.55.
    /// </summary>
    private const float Beyond = 1.05f;

    // Points below the edge where a picture has gone.
    private const float HiddenBelow = 30;

    // Share and pace of the way at the middle key: it begins slowly, like something that falls.
    private const float MiddleShare = 0.12981363f;
    private const float MiddleSlope = 1.5922859f;

    // Of that pace, the most that a flick brings along.
    private const float FlickShare = 0.25f;

    // Frames of the timeline.
    private const int Middle = 8;
    private const int Gone = 25;
    private const int ControlsCome = 11;
    /// <summary>
    /// The tabs are invisible from frame 25 on, so taking them away here isn't seen.
    /// </summary>
    private const int TabsGo = 35;
    private const int BlurBegins = 1;

    private SimpleCubicHermiteSpline _scaleSpline = null!;
    private SimpleCubicHermiteSpline _placeSpline = null!;
    private SimpleCubicHermiteSpline _contentSpline = null!;
    private SimpleCubicHermiteSpline _navASpline = null!;
    private SimpleCubicHermiteSpline _panelTopProgressSpline = null!;
    /// <summary>
    /// Points from the window's upper edge down to that of the panel; above 0 it was pulled down or
    /// minimized.
    /// </summary>
    private float _startBorderMaxY;

    // Settled when it begins: the window may get another shape on the way.
    private bool _isFalling;
    private Sprite? _fromSpriteInterface;
    private Sprite? _fromSpriteContent;
    private Sprite? _toSprite;

    public CloseToMainScreenScenario(Func<Control?, Texture?>? customToCapture) : base(FrameCount, DefaultTime)
    {
        CustomToCapture = customToCapture;
        Do(ControlsCome, () => FloatingButtonInnerAnimation);
        Do(TabsGo, () => NavigationViewPop);
    }

    /// <summary>Takes the tabs away.</summary>
    public Action? NavigationViewPop { get; set; }

    private bool IsLowered => _startBorderMaxY > 0;

    public override void UpdateZOrders(Control? from, Control? to)
    {
        SetDepth(from, InFront);
        SetDepth(to, Behind);
    }

    public override void UpdateInitialState(Control? from, Control? to)
    {
        // Has to read the upper border before the base method sets it to zero.
        PrepareAnimationParams(from, to);

        // It leaves from where it was pulled to.
        var (borderMin, borderMax) = (from!.BorderMin, from.BorderMax);
        base.UpdateInitialState(from, to);
        (from.BorderMin, from.BorderMax) = (borderMin, borderMax);
    }

    /// <summary>
    /// Runs again after a change of size and for a minimized panel, so everything it sets must be
    /// replaced and not added to.
    /// </summary>
    public override void PrepareAnimationParams(Control? from, Control? to)
    {
        var size = ParentSize(from!);
        _startBorderMaxY = from!.BorderMax.Y;
        var way = (Beyond * size.Y) + HiddenBelow;
        // A shorter way takes less time. At a height of 800 the way is 870 points; a panel already
        // 435 down needs 0.4 seconds instead of 0.8. The curves are read at Time * progress, so
        // Time has to be set before they are made.
        Time = Math.Max(DefaultTime * (way - _startBorderMaxY) / way, ShortestTime);
        _scaleSpline = IsLowered ? Spline((0, 1, 0), (Gone, 1, 0)) : Spline((0, 1, 0), (Middle, 1.06f, 0.285f), (Gone, 1.1f, 0));
        _isFalling = IsLowered || Device.IsPortrait;
        // Heights are those of the middle, counted from the lower edge: at 800 points an untouched
        // panel goes from 400 to -470. Grown to 1.1 it reaches 440 above its middle, so its upper
        // edge ends 30 below the window.
        if (_isFalling)
            _placeSpline = Fall(from, size.Y, (size.Y / 2) - _startBorderMaxY, (size.Y / 2) - way);
        else
            (_placeSpline, _contentSpline) = Part(size.X);
        _navASpline = Spline((0, 1, 0), (Gone, 0, 0));
        // Without a minimized top it starts at 0 and stays there.
        _panelTopProgressSpline = Spline((0, AnimationScenarioHelper.GetMinimizedPanelTop(from)?.ShowProgress ?? 0, 0), (Gone, 0, 0));
        ForgetMovements();
        MoveMainButtons(onScreen: true, ControlsCome, 30);
        MoveFastSettings(onScreen: true, ControlsCome, 29);
        if (!IsLowered)
            MoveTimeMachine(onScreen: true, ControlsCome, 24);
        FadeFloatingButton(0, Gone);
        MoveFloatingButton(FloatingButtonBorderMinYState.MainScreen, 1, 20);
    }

    public override void UpdateRightBeforeAnimation(Control? from, Control? to)
    {
        // A minimized panel already has its picture on one of the lent sprites; that one is used
        // again, and nothing is captured.
        var strip = MinimizeScenario.GetMinimizedPanelSpriteIndex(PlaceholderSprites);
        var panel = strip is { } index ? PlaceholderSprites![index].OptionalTexture : CustomFromCapture?.Invoke(from);
        _fromSpriteInterface = InitPlaceholderSprite(strip ?? 1, panel, Device.IsPortrait ? null : AnimationScenarioHelper.InterfaceHalf);
        if (strip == null && !Device.IsPortrait)
            _fromSpriteContent = InitPlaceholderSprite(2, panel, AnimationScenarioHelper.ContentHalf);
        // The first preparation went by the live panel. The sprite's own border gives the true
        // start, and with it IsLowered, which is asked next, and Time, which the player reads
        // afterwards.
        if (strip != null)
            PrepareAnimationParams(_fromSpriteInterface, to);

        // Over the living sky no picture of it is needed.
        if (!IsLowered)
            _toSprite = InitPlaceholderSprite(0, CustomToCapture?.Invoke(to));
        UpdateZOrders(_fromSpriteInterface, _toSprite);
        SetDepth(_fromSpriteContent, InFront);
        HoldArrow(true);
    }

    public override void Update(float progress)
    {
        var now = Time * progress;
        if (_fromSpriteInterface is { } picture)
        {
            var (size, scale) = (ParentSize(picture), _scaleSpline.Calc(now));
            if (_isFalling)
            {
                AnimationScenarioHelper.SetInterfacePartY(picture, _placeSpline.Calc(now), scale, size, forceFullscreenWidth: false);
            }
            else
            {
                AnimationScenarioHelper.SetInterfacePartX(picture, _placeSpline.Calc(now), scale, size);
                AnimationScenarioHelper.SetContentPartX(_fromSpriteContent, _contentSpline.Calc(now), scale, size);
            }

            AnimationScenarioHelper.GetMinimizedPanelTop(picture)?.ShowProgress = _panelTopProgressSpline.Calc(now);
        }

        NavigationControl?.Alpha = _navASpline.Calc(now);
        // Comes after the picture has been moved, so that the tabs go by its place in this frame
        // and not in the last.
        CarryNavigation(_fromSpriteInterface);
        FadeArrow(progress);
        Fill(_toSprite);
        BlurOut(_toSprite, progress, BlurBegins, Gone);
        MoveAll(now);
    }

    public override void UpdateRightAfterAnimation(Control? from, Control? to, bool recalcFinishUpdate)
    {
        // An early end calls RecalcFinishUpdate from here, which needs the sprite that is let go
        // below.
        base.UpdateRightAfterAnimation(from, to, recalcFinishUpdate);
        ReleaseBlurred(_toSprite);
        AnimationScenarioHelper.GetMinimizedPanelPlaceholder(_fromSpriteInterface)?.SetActive(false);
        ReleasePictures(_fromSpriteInterface, _fromSpriteContent);
        (_fromSpriteInterface, _fromSpriteContent, _toSprite) = (null, null, null);
        Fill(to);
        HoldArrow(false);
    }

    /// <summary>
    /// The pictures are not moved to their end, as they are released right afterwards; only the
    /// tabs and the minimized top need their last values.
    /// </summary>
    public override void RecalcFinishUpdate()
    {
        PlaceNavigation(_fromSpriteInterface);
        NavigationControl?.Alpha = 0;
        AnimationScenarioHelper.GetMinimizedPanelTop(_fromSpriteInterface)?.ShowProgress = 0;
        base.RecalcFinishUpdate();
    }

    private SimpleCubicHermiteSpline Fall(Control from, float height, float start, float end)
    {
        // In points a second; the timeline's slopes are multiplied when the curve is made.
        var pace = -MiddleSlope * (start - end);
        // Caps the flick in both directions. From 400 to -470 the pace is about -1385, so at most
        // 346 of it, before SlopeFactor, comes from the hand. A frame time of 0 gives a huge
        // quotient, which the clamp brings down to this limit too.
        var limit = MathF.Abs(pace * SlopeFactor) * FlickShare;
        var flick = Math.Clamp(SlideDeltaPos.Y / from.PixelScale / Math.Max(Clock.Delta, float.Epsilon), -limit, limit) / SlopeFactor;
        // Without the middle key a lowered picture has no slow beginning; it goes on from the pace
        // of the flick.
        return IsLowered
            ? Spline((0, start, flick), (Gone, end, 0))
            : Spline((0, start, flick), (Middle, start - (MiddleShare * height), pace), (Gone, end, 0));
    }

    private (SimpleCubicHermiteSpline Interface, SimpleCubicHermiteSpline Content) Part(float width)
    {
        var (place, contentPlace, side) = Halves(width);
        // The opposite sign sends the content half the other way.
        return (Leave(place, side), Leave(contentPlace, -side));

        // With at a quarter of the width and to at -1, the middle passes about 0.12 widths at the
        // middle key and ends at -0.8.
        SimpleCubicHermiteSpline Leave(float at, float to) =>
            Spline((0, at, 0), (Middle, at + (MiddleShare * to * width), MiddleSlope * Beyond * to * width), (Gone, at + (Beyond * to * width), 0));
    }
}
