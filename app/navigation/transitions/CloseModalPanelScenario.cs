/*
 * Moves a picture of the closing panel up and out of the window while the picture of what lies
 * behind it loses its blur. UpdateInitialState lets PrepareAnimationParams build the curves and
 * movements, UpdateRightBeforeAnimation takes the pictures, Update places them by the time passed,
 * and UpdateRightAfterAnimation gives them back and puts the live panel in its place. The closing
 * side must not be null; the other is null when the main screen comes back.
 */
using static Ostrel.NoctovaPro.MainScreenControlsRoot;

namespace Ostrel.NoctovaPro;

/// <summary>A panel that has its answer leaves through the upper edge, and what was there before comes back.</summary>
public sealed class CloseModalPanelScenario : PictureScenario
{
    public const float DefaultTime = 0.8f;

    private const int FrameCount = 36;

    // Frames of the timeline.
    private const int Middle = 8;
    /// <summary>
    /// Frame 25 of 36 is about 0.56 of the default 0.8 seconds; the buttons still move after it.
    /// </summary>
    private const int Gone = 25;
    private const int ControlsCome = 11;
    private const int BlurBegins = 1;

    private SimpleCubicHermiteSpline _scaleSpline = null!;
    private SimpleCubicHermiteSpline _ySpline = null!;
    private Sprite? _fromSprite;
    private Sprite? _toSprite;

    public CloseModalPanelScenario(Func<Control?, Texture?>? customToCapture) : base(FrameCount, DefaultTime)
    {
        CustomToCapture = customToCapture;
        // The property is read when the action is due, since it is still null while the
        // constructor runs.
        Do(0, () => NavigationViewPop);
    }

    /// <summary>Gives the tabs their new order.</summary>
    public Action? NavigationViewPop { get; set; }

    public override void UpdateZOrders(Control? from, Control? to)
    {
        SetDepth(from, InFront);
        SetDepth(to, Behind);
    }

    public override void UpdateInitialState(Control? from, Control? to)
    {
        PrepareAnimationParams(from, to);
        // Kept because the base method sets all borders of the old side to zero; only left and
        // right shall stay so.
        var (bottom, top) = (from!.BorderMin.Y, from.BorderMax.Y);
        base.UpdateInitialState(from, to);
        (from.BorderMin, from.BorderMax) = (new(0, bottom), new(0, top));
    }

    public override void PrepareAnimationParams(Control? from, Control? to)
    {
        var height = ParentSize(from!).Y;
        _scaleSpline = Spline((0, 1, 0), (Middle, 1.06f, 0.285f), (Gone, 1.1f, 0));
        // At the end the middle stands at 1.55 heights and the picture has grown to 1.1, so its
        // lower edge is at 1.55 - 0.55 = 1, just at the upper edge of the window.
        _ySpline = Spline((0, 0.5f * height, 0), (Middle, 0.62981363f * height, 1.5922859f * 1.05f * height), (Gone, 1.55f * height, 0));
        // The player calls this method again when the size has changed before the start; the
        // movements would otherwise be there twice.
        ForgetMovements();
        MoveMainButtons(onScreen: true, ControlsCome, 30);
        MoveFastSettings(onScreen: true, ControlsCome, 29);
        MoveTimeMachine(onScreen: true, ControlsCome, 24);
        FadeFloatingButton(0, Gone);
        MoveFloatingButton(to != null ? FloatingButtonBorderMinYState.FullScreenPanel : FloatingButtonBorderMinYState.MainScreen, 1, 20);
        if (NavigationControl is { } tabs)
        {
            tabs.BorderMax = tabs.BorderMax with { Y = 0 };
            Move(0, Gone, 0, () => 1, alpha => tabs.Alpha = alpha);
        }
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
        if (_fromSprite is { } picture)
            AnimationScenarioHelper.SetInterfacePartY(picture, _ySpline.Calc(now), _scaleSpline.Calc(now), ParentSize(picture), forceFullscreenWidth: true);
        Fill(_toSprite);
        BlurOut(_toSprite, progress, BlurBegins, Gone);
        MoveAll(now);
    }

    public override void UpdateRightAfterAnimation(Control? from, Control? to, bool recalcFinishUpdate)
    {
        // Comes first, because an early end still works on what the fields hold.
        base.UpdateRightAfterAnimation(from, to, recalcFinishUpdate);
        ReleaseBlurred(_toSprite);
        ReleasePictures(_fromSprite, null);
        (_fromSprite, _toSprite) = (null, null);
        Fill(to);
    }
}
