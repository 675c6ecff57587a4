using System.Numerics;

namespace Ostrel.NoctovaPro;

/// <summary>Carries the time machine from its small view to the full one and back: sizes, places and opacities along one progress.</summary>
/// <remarks>Lengths are in points. Ranges say in which part of the way something changes.</remarks>
public class TimeMachineAnimator : Component
{
    private readonly AnimatedFloat _animatedFloat = new();
    private Vector2 _prevParentSize;
    private float _prevAnimationProgress = -1;
    private float _animationProgress;

    /// <summary>Seconds.</summary>
    public float animationTime { get; set; } = 0.3f;
    public MinMax widthAnimation { get; set; } = new(0, 0.7f);
    public MinMax heightAnimation { get; set; } = new(0, 0.7f);
    public MinMax tabAlphaAnimation { get; set; } = new(0.3f, 0.9f);
    public MinMax calendarAlphaAnimation { get; set; } = new(0.6f, 1);
    public MinMax spinnerResizeAnimation { get; set; } = new(0, 0.7f);
    public MinMax spinnerAlphaAnimation { get; set; } = new(0.6f, 1);
    public MinMax buttonsHorizAnimation { get; set; } = new(0, 0.7f);
    public MinMax buttonWertAnimation { get; set; } = new(0, 0.7f);

    public float compactMaxWidth { get; set; } = 376;
    public float fullViewMaxWidth { get; set; } = 624;
    public float compactXBorder { get; set; } = 8;
    public float fullViewXBorder { get; set; } = 8;
    public float compactHeight { get; set; } = 48;
    public float fullViewHeight { get; set; } = 112;

    /// <summary>The row of the date.</summary>
    public float fullViewTabsHeight { get; set; } = 56;

    /// <summary>When the scale runs faster, in points a second, its words fade out in so many seconds.</summary>
    public float spinnerFadeSpeed { get; set; } = 700;
    public float spinnerFadeTime { get; set; } = 0.2f;

    /// <summary>Those of the full view count from the edge of the room.</summary>
    public float buttonsHorizCompactBorder { get; set; } = 4;
    public float buttonsHorizFullBorder { get; set; } = 16;
    public float buttonsWertCompactBorder { get; set; } = 4;
    public float buttonsWertFullBorder { get; set; } = 60;

    public TimeMachine timeMachine { get; set; } = null!;
    public Spinner timeSpinner { get; set; } = null!;
    public Control spinnerContrainer { get; set; } = null!;
    public CalendarSpinner calendarSpinner { get; set; } = null!;
    public TimeTabContainer timeTabContainer { get; set; } = null!;
    public Control buttonsContainter { get; set; } = null!;
    public Control? datePick { get; set; }
    public Control? topRightButtonContainter { get; set; }

    /// <summary>0 in the small view, 1 in the full one.</summary>
    public float Progress => _animationProgress;

    /// <param name="force">Also while it is on its way, or there already.</param>
    public void ToCompactView(bool instant, bool force)
    {
        if (!force && (_animatedFloat.Processing || _animationProgress == 0))
            return;
        timeTabContainer.SetActiveFullViewButton(true);
        calendarSpinner.SceneObject.SetParent(spinnerContrainer.SceneObject);
        _animatedFloat.OnFinish = null;
        _animatedFloat.StartAnimation(0, 1, Curve.Linear, instant ? 0 : animationTime);
        _animationProgress = _animatedFloat.Current;
    }

    /// <param name="force">Also while it is on its way, or there already.</param>
    public void ToFullView(bool instant, bool force)
    {
        if (!force && (_animatedFloat.Processing || _animationProgress == 1))
            return;
        timeTabContainer.SetActiveFullViewButton(false);

        // From now on a drag that begins on a word turns the scale.
        _animatedFloat.OnFinish = () =>
        {
            _animatedFloat.OnFinish = null;
            calendarSpinner.SceneObject.SetParent(timeSpinner.SceneObject);
        };
        _animatedFloat.StartAnimation(1, 0, Curve.Linear, instant ? 0 : animationTime);
        _animationProgress = _animatedFloat.Current;
    }

    /// <summary>Comes before the time machine's own layout.</summary>
    public void LayoutTimeMachine(Control? parent)
    {
        var room = parent?.Size(true) ?? Vector2.Zero;
        var p = _animationProgress;
        if (p == _prevAnimationProgress && room == _prevParentSize)
            return;
        (_prevAnimationProgress, _prevParentSize) = (p, room);

        var compact = Math.Min(compactMaxWidth, room.X - (2 * compactXBorder));
        var full = Math.Min(fullViewMaxWidth, room.X - (2 * fullViewXBorder));
        timeMachine.DesignSize = new(2 * timeMachine.WholePixel(Remap(p, widthAnimation, compact, full) / 2),
            timeMachine.WholePixel(Remap(p, heightAnimation, compactHeight, fullViewHeight)));
        timeTabContainer.FullWidth = full;
        timeTabContainer.DesignSize = timeTabContainer.DesignSize with { Y = Remap(p, heightAnimation, compactHeight, fullViewTabsHeight) };

        var tabs = Remap(p, tabAlphaAnimation, 0, 1);
        timeTabContainer.TimeTab.TabViewAlpha = tabs;
        Fade(datePick, tabs);
        Fade(topRightButtonContainter, tabs);
        buttonsContainter.DesignSize = buttonsContainter.DesignSize with
        {
            X = Remap(p, buttonsHorizAnimation, compact - (2 * buttonsHorizCompactBorder), full - (2 * (buttonsHorizFullBorder - fullViewXBorder))),
        };
        buttonsContainter.BorderMax = buttonsContainter.BorderMax with { Y = Remap(p, buttonWertAnimation, buttonsWertCompactBorder, buttonsWertFullBorder) };
        Fade(calendarSpinner, Remap(p, calendarAlphaAnimation, 0, 1));
        timeSpinner.SceneObject.LocalScale = timeSpinner.SceneObject.LocalScale with { X = Remap(p, spinnerResizeAnimation, 0, 1) };
        Fade(timeSpinner, Remap(p, spinnerAlphaAnimation, 0, 1));
    }

    protected override void OnUpdate()
    {
        if (_animatedFloat.Processing)
        {
            _animationProgress = _animatedFloat.Update(Clock.Delta);
            return;
        }

        if (_animationProgress != 1)
            return;
        var speed = Math.Abs(timeSpinner.sliderSpeed);
        var target = speed < spinnerFadeSpeed ? 1 : 0;
        if (calendarSpinner.alpha != target)
            calendarSpinner.alpha = Math.Clamp(calendarSpinner.alpha + ((target == 1 ? 1 : -1) * Clock.Delta / spinnerFadeTime), 0, 1);

        // At rest the words can be tapped, else a touch stops the scale.
        var place = calendarSpinner.SceneObject.LocalPosition;
        var depth = speed == 0 ? -1 : 1;
        if (place.Z != depth)
            calendarSpinner.SceneObject.LocalPosition = place with { Z = depth };
    }

    private static void Fade(Control? control, float alpha)
    {
        if (control == null)
            return;
        control.alpha = alpha;
        control.SetActive(alpha != 0);
    }

    private static float Remap(float progress, MinMax range, float a, float b) =>
        a + ((b - a) * (Math.Clamp(progress, range.Min, range.Max) - range.Min) / (range.Max - range.Min));
}
