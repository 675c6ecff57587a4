/*
 * Plays a modal panel's entrance with one picture for what lies behind and one for the panel, in
 * both orientations. PrepareAnimationParams builds the curves and the movements of the controls,
 * UpdateRightBeforeAnimation takes the pictures, and Update places them. UpdateRightAfterAnimation
 * releases the panel's picture and lets the real panel fill its parent.
 */
namespace Ostrel.NoctovaPro;

/// <summary>A panel that asks for an answer drops in from above, over all of the window. Everything else leaves.</summary>
public sealed class OpenModalPanelScenario : PictureScenario
{
    public const float DefaultTime = 0.8f;

    private const int FrameCount = 35;

    // Frames of the timeline.
    private const int Arrives = 11;
    private const int Settled = 33;
    private const int ControlsGone = 20;
    private const int BlurBegins = 1;
    private const int BlurEnds = 30;

    private SimpleCubicHermiteSpline _scaleSpline = null!;
    private SimpleCubicHermiteSpline _ySpline = null!;
    private Sprite? _fromSprite;
    private Sprite? _toSprite;

    public OpenModalPanelScenario(Func<Control?, Texture?>? customFromCapture) : base(FrameCount, DefaultTime) =>
        (CustomFromCapture, FloatingButtonTargetAlpha) = (customFromCapture, 0);

    public override void UpdateInitialState(Control? from, Control? to)
    {
        PrepareAnimationParams(from, to);
        base.UpdateInitialState(from, to);
    }

    public override void PrepareAnimationParams(Control? from, Control? to)
    {
        var height = ParentSize(to!).Y;
        _scaleSpline = Spline((Arrives, 1.1f, 0), (BlurEnds, 1.06f, -0.236f), (Settled, 1, 0));
        // At scale 1.1 the picture reaches 0.55 of the height below its centre, so 1.55 puts its
        // lower edge right at the window's top: with a height of 1000 the centre falls from 1550
        // to 500.
        _ySpline = Spline((Arrives, 1.55f * height, 0), (Settled, 0.5f * height, 0));
        ForgetMovements();
        MoveMainButtons(onScreen: false, 0, ControlsGone);
        MoveFastSettings(onScreen: false, 0, ControlsGone);
        MoveTimeMachine(onScreen: false, 0, ControlsGone);
        FadeFloatingButton(Arrives, Settled);
        // The tabs go from opaque to 0 through the movements that MoveAll plays, so Update has no
        // line of its own for them.
        if (NavigationControl is { } tabs)
            Move(Arrives, Settled, 1, () => 0, alpha => tabs.Alpha = alpha);
    }

    public override void UpdateRightBeforeAnimation(Control? from, Control? to)
    {
        _fromSprite = InitPlaceholderSprite(0, CustomFromCapture?.Invoke(from));
        _toSprite = InitPlaceholderSprite(1, CustomToCapture?.Invoke(to));
        UpdateZOrders(_fromSprite, _toSprite);
    }

    public override void Update(float progress)
    {
        var now = Time * progress;
        if (_toSprite is { } picture)
            AnimationScenarioHelper.SetInterfacePartY(picture, _ySpline.Calc(now), _scaleSpline.Calc(now), ParentSize(picture), forceFullscreenWidth: true);
        Fill(_fromSprite);
        BlurIn(_fromSprite, progress, BlurBegins, BlurEnds);
        MoveAll(now);
    }

    public override void UpdateRightAfterAnimation(Control? from, Control? to, bool recalcFinishUpdate)
    {
        base.UpdateRightAfterAnimation(from, to, recalcFinishUpdate);
        // The blurred picture is kept just when from is null, unlike in
        // OpenFromMainScreenScenario, which keeps it in either case.
        ReleaseBlurred(_fromSprite, isKept: from == null, isFinished: !recalcFinishUpdate);
        ReleasePictures(_toSprite, null);
        (_fromSprite, _toSprite) = (null, null);
        Fill(to);
    }
}
