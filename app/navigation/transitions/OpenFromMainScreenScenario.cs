/*
 * Plays the opening of a panel on timed curves, with pictures in place of the real controls.
 * PrepareAnimationParams builds the curves and must run before Update, which reads them in
 * seconds. UpdateRightBeforeAnimation captures the sky and the panel into sprites 0 to 2. Once the
 * movement is over, UpdateRightAfterAnimation releases the panel's pictures, lets the real panel
 * fill its parent and hands the sky to ReleaseBlurred as kept.
 */
using static Ostrel.NoctovaPro.MainScreenControlsRoot;

namespace Ostrel.NoctovaPro;

/// <summary>
/// A panel comes in over the sky: from below in a narrow window, in a wide one its halves from their sides. The sky blurs and its controls leave.
/// </summary>
public sealed class OpenFromMainScreenScenario : PictureScenario
{
    public const float DefaultTime = 1;

    private const int FrameCount = 47;
    private const float StartScale = 1.1f;

    // Of the height or width: from here a picture of that scale is just out of view.
    private const float Beyond = 1.05f;

    // Frames of the timeline.
    private const int Arrives = 11;
    private const int Settled = 33;
    private const int ControlsGone = 20;
    private const int ButtonChanges = 22;
    private const int BlurBegins = 1;
    private const int BlurEnds = 30;

    private SimpleCubicHermiteSpline _scaleSpline = null!;
    private SimpleCubicHermiteSpline _placeSpline = null!;
    private SimpleCubicHermiteSpline _contentSpline = null!;
    private SimpleCubicHermiteSpline _navASpline = null!;
    private Sprite? _fromSprite;
    private Sprite? _toSpriteInterface;
    private Sprite? _toSpriteContent;

    public OpenFromMainScreenScenario(Func<Control?, Texture?>? customFromCapture) : base(FrameCount, DefaultTime)
    {
        CustomFromCapture = customFromCapture;
        // The lambdas read the properties when they run, not here, where nothing has been assigned
        // to them yet.
        Do(ButtonChanges, () => FloatingButtonInnerAnimation);
        Do(0, () => NavigationViewPush);
    }

    // The last two frames move it by less than a row.
    public override float Arrival => (Settled - 2f) / FrameCount;

    /// <summary>Adds the tab that leads back.</summary>
    public Action? NavigationViewPush { get; set; }

    public override void UpdateInitialState(Control? from, Control? to)
    {
        // The curves are null until this has run, so it comes before the base call.
        PrepareAnimationParams(from, to);
        base.UpdateInitialState(from, to);
    }

    public override void PrepareAnimationParams(Control? from, Control? to)
    {
        var size = ParentSize(to!);
        _scaleSpline = Spline((Arrives, StartScale, 0), (BlurEnds, 1.06f, -0.236f), (Settled, 1, 0));
        if (Device.IsPortrait)
        {
            // With a height of 1000 the centre starts at -550. Half of the picture at scale 1.1 is
            // 550 too, so its top edge just touches the window's lower edge. It comes to rest at
            // 500.
            _placeSpline = Spline((Arrives, (0.5f - Beyond) * size.Y, 0), (Settled, 0.5f * size.Y, 0));
        }
        else
        {
            var (place, contentPlace, side) = Halves(size.X);
            // The halves start on opposite sides: side gives the direction for the interface half,
            // and the content half takes the opposite sign. Portrait makes no content curve, and
            // Update reads none there.
            _placeSpline = Spline((Arrives, place + (Beyond * side * size.X), 0), (Settled, place, 0));
            _contentSpline = Spline((Arrives, contentPlace - (Beyond * side * size.X), 0), (Settled, contentPlace, 0));
        }

        _navASpline = Spline((Arrives, 0, 0), (Settled, 1, 0));
        // Comes before the calls that add movements, so that preparing twice doesn't leave two
        // sets for MoveAll.
        ForgetMovements();
        MoveMainButtons(onScreen: false, 0, ControlsGone);
        MoveFastSettings(onScreen: false, 0, ControlsGone);
        MoveTimeMachine(onScreen: false, 0, ControlsGone);
        FadeFloatingButton(Arrives, Settled);
        MoveFloatingButton(FloatingButtonBorderMinYState.FullScreenPanel, 16, 35);
    }

    public override void UpdateRightBeforeAnimation(Control? from, Control? to)
    {
        _fromSprite = InitPlaceholderSprite(0, CustomFromCapture?.Invoke(from));
        var panel = CustomToCapture?.Invoke(to);
        // One capture serves both halves in a wide window, with each sprite showing its own part
        // of the same texture.
        _toSpriteInterface = InitPlaceholderSprite(1, panel, Device.IsPortrait ? null : AnimationScenarioHelper.InterfaceHalf);
        if (!Device.IsPortrait)
            _toSpriteContent = InitPlaceholderSprite(2, panel, AnimationScenarioHelper.ContentHalf);
        UpdateZOrders(_fromSprite, _toSpriteInterface);
        SetDepth(_toSpriteContent, InFront);
        HoldArrow(true);
    }

    public override void RenewPicture(Control to)
    {
        if (_toSpriteInterface is not { } shown)
            return;

        // The new picture may take the memory of the old one, which is drawn by now.
        FreeTex(shown.OptionalTexture);
        var panel = CustomToCapture?.Invoke(to);
        // Both halves shared the freed texture, so both let go of it even when the new capture is
        // null; they then stay without a picture.
        foreach (var half in (ReadOnlySpan<Sprite?>)[shown, _toSpriteContent])
        {
            half?.OptionalTexture = null;
            if (panel != null)
                half?.SetTexture(panel, sync: true);
        }
    }

    public override void Update(float progress)
    {
        // The curves and movements take seconds, while the blur and the arrow take progress from 0
        // to 1.
        var now = Time * progress;
        if (_toSpriteInterface is { } picture)
        {
            var (size, scale) = (ParentSize(picture), _scaleSpline.Calc(now));
            if (Device.IsPortrait)
            {
                AnimationScenarioHelper.SetInterfacePartY(picture, _placeSpline.Calc(now), scale, size, forceFullscreenWidth: false);
            }
            else
            {
                AnimationScenarioHelper.SetInterfacePartX(picture, _placeSpline.Calc(now), scale, size);
                AnimationScenarioHelper.SetContentPartX(_toSpriteContent, _contentSpline.Calc(now), scale, size);
            }
        }

        NavigationControl?.Alpha = _navASpline.Calc(now);
        CarryNavigation(_toSpriteInterface);
        FadeArrow(1 - progress);
        Fill(_fromSprite);
        BlurIn(_fromSprite, progress, BlurBegins, BlurEnds);
        MoveAll(now);
    }

    public override void UpdateRightAfterAnimation(Control? from, Control? to, bool recalcFinishUpdate)
    {
        base.UpdateRightAfterAnimation(from, to, recalcFinishUpdate);
        // The sprites are released before the fields are cleared. After that RenewPicture finds no
        // shown picture and returns at once.
        ReleaseBlurred(_fromSprite, isKept: true, isFinished: !recalcFinishUpdate);
        ReleasePictures(_toSpriteInterface, _toSpriteContent);
        (_fromSprite, _toSpriteInterface, _toSpriteContent) = (null, null, null);
        Fill(to);
        HoldArrow(false);
    }

    public override void RecalcFinishUpdate()
    {
        // Sets the tabs' resting place and full opacity outright, without reading the curves.
        PlaceNavigation(_toSpriteInterface);
        NavigationControl?.Alpha = 1;
        base.RecalcFinishUpdate();
    }
}
