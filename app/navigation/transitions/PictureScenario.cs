using System.Numerics;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>
/// What all transitions with pictures have in common: curves on a timeline of frames,
/// the controls of the main screen that come and go, and a picture that blurs.
/// </summary>
public abstract class PictureScenario : AnimationScenario
{
    private const float FramesPerSecond = 30;

    // Pixels of the picture for one of the blurred copy, and the blur as a share of its smaller side: as behind an open panel.
    private const int BlurDownsample = 4;
    private const float BlurSize = 0.01f;

    private const string Focus = "FOCUS";
    private static readonly PropertyId _softId = "_SoftTex";
    private static readonly PropertyId _softness = "_Softness";

    private readonly int _frameCount;
    private readonly List<Movement> _movements = [];
    private readonly List<Step> _steps = [];

    // The picture as it is, its blurred copy, and what draws the way between them.
    private Texture? _sharp;
    private Texture? _soft;
    private Material? _focus;

    /// <param name="frameCount">Length of the timeline at 30 frames a second. Keys name its frames, slopes count for each of its seconds.</param>
    /// <param name="defaultTime">Seconds.</param>
    protected PictureScenario(int frameCount, float defaultTime) => (_frameCount, Time) = (frameCount, defaultTime);

    /// <summary>Makes a blurred copy.</summary>
    /// <param name="downsample">Pixels for each of the copy, along each side.</param>
    /// <param name="blurSize">A share of the copy's smaller side.</param>
    public delegate Texture? BlurDelegate(Texture tex, int downsample, int blurIterations, float blurSize);

    /// <summary>Without it nothing blurs.</summary>
    public BlurDelegate? Blur { get; set; }

    /// <summary>Gets the picture of the sky in the end, to stand behind the open panel, and whether it is blurred; null when it has to make one.</summary>
    public Action<Texture?, bool>? KeepBlurred { get; set; }

    /// <summary>The row of tabs that lead back. Of this and all that follows, what is missing isn't moved.</summary>
    public Control? NavigationControl { get; set; }
    public Control? MainButtonsControl { get; set; }
    public Control? FastSettingsControl { get; set; }
    public Control? TimeMachine { get; set; }
    public Control? FloatingButtonControl { get; set; }

    /// <summary>Its opacity in the end; null leaves it.</summary>
    public float? FloatingButtonTargetAlpha { get; set; }

    /// <summary>Gives the round button the face of the new screen.</summary>
    public Action? FloatingButtonInnerAnimation { get; set; }
    public PointerArrow? Arrow { get; set; }

    /// <summary>Seconds of one frame of the timeline.</summary>
    protected float Frame => Time / _frameCount;

    /// <summary>What a slope of the timeline is multiplied by.</summary>
    protected float SlopeFactor => _frameCount / FramesPerSecond / Time;

    /// <summary>
    /// Where the halves of a wide window have their middles, and the side to which that with the controls leaves: half a width to the right or left.
    /// </summary>
    protected static (float Interface, float Content, float Side) Halves(float width) =>
        AnimationScenarioHelper.IsInterfaceLeft ? (0.25f * width, 0.75f * width, -0.5f) : (0.75f * width, 0.25f * width, 0.5f);

    /// <summary>Forgets all movements: they are set up anew.</summary>
    protected void ForgetMovements() => _movements.Clear();

    /// <summary>A curve through keys, each with its frame, value and slope.</summary>
    protected SimpleCubicHermiteSpline Spline(params ReadOnlySpan<(float Frame, float Value, float Slope)> keys)
    {
        var points = new SortedList<float, (float, float)>(keys.Length);
        foreach (var (frame, value, slope) in keys)
            points[frame * Frame] = (value, slope * SlopeFactor);
        return new(points);
    }

    /// <summary>Something that goes evenly from where it is to its end, and stands there also when the transition ends early.</summary>
    protected void Move(float fromFrame, float toFrame, float now, Func<float> end, Action<float> set) =>
        _movements.Add(new(Spline((fromFrame, now, 0), (toFrame, end(), 0)), end, set));

    /// <summary>Something that happens once: at its frame, or when the transition ends before that.</summary>
    protected void Do(float atFrame, Func<Action?> action) => _steps.Add(new(atFrame, action));

    /// <summary>All movements, and the steps whose time has come.</summary>
    protected void MoveAll(float seconds)
    {
        foreach (var movement in _movements)
            movement.Set(movement.Curve.Calc(seconds));
        foreach (var step in _steps)
            if (seconds >= step.AtFrame * Frame)
                step.Perform();
    }

    /// <summary>What comes stands in front of what goes, unless a scenario says otherwise.</summary>
    public override void UpdateZOrders(Control? from, Control? to)
    {
        SetDepth(from, Behind);
        SetDepth(to, InFront);
    }

    public override void RecalcFinishUpdate()
    {
        foreach (var movement in _movements)
            movement.Set(movement.End());
        foreach (var step in _steps)
            step.Perform();
    }

    public override void Abandon() => FreeBlurred(null);

    protected void MoveMainButtons(bool onScreen, float fromFrame, float toFrame)
    {
        if (MainButtonsControl is { } bar)
            Move(fromFrame, toFrame, bar.BorderMin.Y, () =>
                MainScreenControlsRoot.MainButtonsBarBorderMinY(onScreen, bar, FastSettingsControl), y => bar.BorderMin = bar.BorderMin with { Y = y });
    }

    protected void MoveFastSettings(bool onScreen, float fromFrame, float toFrame)
    {
        if (FastSettingsControl is { } settings)
            Move(fromFrame, toFrame, settings.BorderMin.Y, () => MainScreenControlsRoot.FastSettingsBorderMinY(onScreen, settings, MainButtonsControl), y =>
                settings.BorderMin = settings.BorderMin with { Y = y });
    }

    protected void MoveTimeMachine(bool onScreen, float fromFrame, float toFrame)
    {
        if (TimeMachine is { } machine)
            Move(fromFrame, toFrame, machine.BorderMax.Y, () => MainScreenControlsRoot.TimeMachineBorderMaxY(onScreen, machine),
                y => machine.BorderMax = machine.BorderMax with { Y = y });
    }

    protected void FadeFloatingButton(float fromFrame, float toFrame)
    {
        if (FloatingButtonControl is { } button && FloatingButtonTargetAlpha is { } target)
            Move(fromFrame, toFrame, button.Alpha, () => target, alpha => button.Alpha = alpha);
    }

    protected void MoveFloatingButton(MainScreenControlsRoot.FloatingButtonBorderMinYState place, float fromFrame, float toFrame)
    {
        if (FloatingButtonControl is { } button)
            Move(fromFrame, toFrame, button.BorderMin.Y, () => MainScreenControlsRoot.FloatingButtonBorderMinY(place, button),
                y => button.BorderMin = button.BorderMin with { Y = y });
    }

    /// <summary>The arrow towards an object out of view fades with the sky.</summary>
    protected void FadeArrow(float opacity)
    {
        if (Arrow is { IsVisible: true } arrow)
            arrow.Alpha = opacity;
    }

    protected void HoldArrow(bool isHeld)
    {
        if (Arrow is { } arrow)
            arrow.IsAnimating = isHeld;
    }

    /// <summary>The tabs hang from the upper edge of the panel's picture.</summary>
    protected void CarryNavigation(Control? picture)
    {
        if (NavigationControl is { } tabs && picture != null)
            (tabs.BorderMin, tabs.BorderMax) = (tabs.BorderMin with { X = picture.BorderMin.X }, picture.BorderMax);
    }

    /// <summary>Over all of a narrow window, over the half of the controls in a wide one.</summary>
    protected void PlaceNavigation(Control? picture)
    {
        if (NavigationControl is not { } tabs)
            return;
        var half = Device.IsPortrait || picture == null ? 0 : ParentSize(picture).X / 2;
        var (left, right) = AnimationScenarioHelper.IsInterfaceLeft ? (0f, half) : (half, 0f);
        (tabs.BorderMin, tabs.BorderMax) = (tabs.BorderMin with { X = left }, new(right, 0));
    }

    protected static void Fill(Control? picture)
    {
        if (picture != null)
            (picture.BorderMin, picture.BorderMax) = (Vector2.Zero, Vector2.Zero);
    }

    /// <summary>The picture of what stays behind loses itself.</summary>
    protected void BlurIn(Sprite? picture, float progress, float fromFrame, float toFrame) =>
        UpdateBlur(picture, progress, share: CubicHermite.H01(Share(progress, fromFrame, toFrame)));

    /// <summary>The picture of what comes back gets sharp.</summary>
    protected void BlurOut(Sprite? picture, float progress, float fromFrame, float toFrame) =>
        UpdateBlur(picture, progress, share: 1 - CubicHermite.H01(Share(progress, fromFrame, toFrame)));

    /// <summary>Ends a picture that may be a blurred copy.</summary>
    /// <param name="isKept">It goes on behind the open panel.</param>
    protected void ReleaseBlurred(Sprite? picture, bool isKept = false, bool isFinished = true)
    {
        var shown = picture?.OptionalTexture;
        FreeBlurred(except: shown);
        picture?.SceneObject.Active = false;
        picture?.OptionalTexture = null;
        if (isKept && KeepBlurred is { } keep)
        {
            if (!isFinished)
                FreeTex(shown);
            keep(isFinished ? shown : null, Blur != null);
        }
        else
        {
            FreeTex(shown);
        }
    }

    /// <summary>Ends the one or two pictures of a panel: they share their texture.</summary>
    protected static void ReleasePictures(Sprite? whole, Sprite? otherHalf)
    {
        FreeTex(whole?.OptionalTexture);
        foreach (var picture in new[] { whole, otherHalf })
        {
            picture?.SceneObject.Active = false;
            picture?.OptionalTexture = null;
        }
    }

    private float Share(float progress, float fromFrame, float toFrame) =>
        Math.Clamp(((progress * _frameCount) - fromFrame) / (toFrame - fromFrame), 0, 1);

    private void UpdateBlur(Sprite? picture, float progress, float share)
    {
        if (Blur == null || picture?.OptionalTexture is not { } shown)
            return;
        if (progress <= 0 && _sharp == null)
            (_sharp, _soft) = (shown, Blur(shown, BlurDownsample, 1, BlurSize));
        if (_sharp == null || _soft == null)
            return;
        var next = share < 1 ? _sharp : _soft;
        if (next != shown)
            picture.SetTexture(next, sync: true);
        _focus = picture.ActualMaterial;
        _focus?.Set(_softId, _soft);
        _focus?.Set(_softness, share);
        _focus?.Keyword(Focus, share is > 0 and < 1);
    }

    private void FreeBlurred(Texture? except)
    {
        foreach (var texture in (ReadOnlySpan<Texture?>)[_sharp, _soft])
            if (texture != except)
                FreeTex(texture);
        _focus?.Keyword(Focus, false);
        _focus?.Set(_softId, (Texture?)null);
        (_sharp, _soft, _focus) = (null, null, null);
    }

    private sealed class Step(float atFrame, Func<Action?> action)
    {
        private bool _isDone;

        public float AtFrame => atFrame;

        public void Perform() => PerformOnce(action(), ref _isDone);
    }

    private readonly record struct Movement(SimpleCubicHermiteSpline Curve, Func<float> End, Action<float> Set);
}
