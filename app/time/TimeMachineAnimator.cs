using System.Numerics;

namespace Ostrel.NoctovaPro;

/// <summary>Carries the time machine from its small view to the full one and back: sizes, places and opacities along one progress.</summary>
/// <remarks>Lengths are in points. Ranges say in which part of the way something changes.</remarks>
public class TimeMachineAnimator : Component
{
    // What the small view's clock and bell take of each side.
    private const float SmallViewSide = 48;

    private readonly AnimatedFloat _animatedFloat = new();
    private Vector2 _prevParentSize;
    private float _prevAnimationProgress = -1;
    private float _animationProgress;

    /// <summary>Seconds.</summary>
    public float AnimationTime { get; set; } = 0.3f;
    public MinMax WidthAnimation { get; set; } = new(0, 0.7f);
    public MinMax HeightAnimation { get; set; } = new(0, 0.7f);
    public MinMax TabAlphaAnimation { get; set; } = new(0.3f, 0.9f);
    public MinMax CalendarAlphaAnimation { get; set; } = new(0.6f, 1);
    public MinMax SpinnerResizeAnimation { get; set; } = new(0, 0.7f);
    public MinMax SpinnerAlphaAnimation { get; set; } = new(0.6f, 1);
    public MinMax ButtonsHorizAnimation { get; set; } = new(0, 0.7f);
    public MinMax ButtonWertAnimation { get; set; } = new(0, 0.7f);

    public float CompactMaxWidth { get; set; } = 376;
    public float FullViewMaxWidth { get; set; } = 624;
    public float CompactXBorder { get; set; } = 8;
    public float FullViewXBorder { get; set; } = 8;
    public float CompactHeight { get; set; } = 48;
    public float FullViewHeight { get; set; } = 112;

    /// <summary>The row of the date.</summary>
    public float FullViewTabsHeight { get; set; } = 56;

    /// <summary>When the scale runs faster, in points a second, its words fade out in so many seconds.</summary>
    public float SpinnerFadeSpeed { get; set; } = 700;
    public float SpinnerFadeTime { get; set; } = 0.2f;

    /// <summary>Those of the full view count from the edge of the room.</summary>
    public float ButtonsHorizCompactBorder { get; set; } = 4;
    public float ButtonsHorizFullBorder { get; set; } = 16;
    public float ButtonsWertCompactBorder { get; set; } = 4;
    public float ButtonsWertFullBorder { get; set; } = 60;

    public TimeMachine TimeMachine { get; set; } = null!;
    public Spinner TimeSpinner { get; set; } = null!;
    public Control SpinnerContrainer { get; set; } = null!;
    public CalendarSpinner CalendarSpinner { get; set; } = null!;
    public TimeTabContainer TimeTabContainer { get; set; } = null!;
    public Control ButtonsContainter { get; set; } = null!;
    public Control? DatePick { get; set; }
    public Control? TopRightButtonContainter { get; set; }

    /// <summary>0 in the small view, 1 in the full one.</summary>
    public float Progress => _animationProgress;

    /// <param name="force">Also while it is on its way, or there already.</param>
    public void ToCompactView(bool instant, bool force)
    {
        if (!force && (_animatedFloat.Processing || _animationProgress == 0))
            return;
        TimeTabContainer.SetActiveFullViewButton(true);
        CalendarSpinner.SceneObject.SetParent(SpinnerContrainer.SceneObject);
        _animatedFloat.OnFinish = null;
        _animatedFloat.StartAnimation(0, 1, Curve.Linear, instant ? 0 : AnimationTime);
        _animationProgress = _animatedFloat.Current;
    }

    /// <param name="force">Also while it is on its way, or there already.</param>
    public void ToFullView(bool instant, bool force)
    {
        if (!force && (_animatedFloat.Processing || _animationProgress == 1))
            return;
        TimeTabContainer.SetActiveFullViewButton(false);

        // From now on a drag that begins on a word turns the scale.
        _animatedFloat.OnFinish = () =>
        {
            _animatedFloat.OnFinish = null;
            CalendarSpinner.SceneObject.SetParent(TimeSpinner.SceneObject);
        };
        _animatedFloat.StartAnimation(1, 0, Curve.Linear, instant ? 0 : AnimationTime);
        _animationProgress = _animatedFloat.Current;
    }

    /// <summary>Comes before the time machine's own layout.</summary>
    public void LayoutTimeMachine(Control? parent)
    {
        var room = parent?.Size(true) ?? Vector2.Zero;
        // The other bars of the main screen keep their width in a small window that is wider than high, too.
        if (TimeMachine.CompactMode && !Device.IsPortrait)
            room.X = Math.Max(room.X, CompactMaxWidth + (2 * CompactXBorder));
        var p = _animationProgress;
        if (p == _prevAnimationProgress && room == _prevParentSize)
            return;
        (_prevAnimationProgress, _prevParentSize) = (p, room);

        var compact = Math.Min(CompactMaxWidth, room.X - (2 * CompactXBorder));
        var full = Math.Min(FullViewMaxWidth, room.X - (2 * FullViewXBorder));
        TimeMachine.DesignSize = new(2 * TimeMachine.WholePixel(Remap(p, WidthAnimation, compact, full) / 2),
            TimeMachine.WholePixel(Remap(p, HeightAnimation, CompactHeight, FullViewHeight)));
        TimeTabContainer.FullWidth = full;
        TimeTabContainer.TimeTab.SmallViewRoom = compact - (2 * SmallViewSide);
        TimeTabContainer.DesignSize = TimeTabContainer.DesignSize with { Y = Remap(p, HeightAnimation, CompactHeight, FullViewTabsHeight) };

        var tabs = Remap(p, TabAlphaAnimation, 0, 1);
        TimeTabContainer.TimeTab.TabViewAlpha = tabs;
        Fade(DatePick, tabs);
        Fade(TopRightButtonContainter, tabs);
        ButtonsContainter.DesignSize = ButtonsContainter.DesignSize with
        {
            X = Remap(p, ButtonsHorizAnimation, compact - (2 * ButtonsHorizCompactBorder), full - (2 * (ButtonsHorizFullBorder - FullViewXBorder))),
        };
        ButtonsContainter.BorderMax = ButtonsContainter.BorderMax with { Y = Remap(p, ButtonWertAnimation, ButtonsWertCompactBorder, ButtonsWertFullBorder) };
        Fade(CalendarSpinner, Remap(p, CalendarAlphaAnimation, 0, 1));
        TimeSpinner.SceneObject.LocalScale = TimeSpinner.SceneObject.LocalScale with { X = Remap(p, SpinnerResizeAnimation, 0, 1) };
        Fade(TimeSpinner, Remap(p, SpinnerAlphaAnimation, 0, 1));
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
        var speed = Math.Abs(TimeSpinner.SliderSpeed);
        var target = speed < SpinnerFadeSpeed ? 1 : 0;
        if (CalendarSpinner.Alpha != target)
            CalendarSpinner.Alpha = Math.Clamp(CalendarSpinner.Alpha + ((target == 1 ? 1 : -1) * Clock.Delta / SpinnerFadeTime), 0, 1);

        // At rest the words can be tapped, else a touch stops the scale.
        var place = CalendarSpinner.SceneObject.LocalPosition;
        var depth = speed == 0 ? -1 : 1;
        if (place.Z != depth)
            CalendarSpinner.SceneObject.LocalPosition = place with { Z = depth };
    }

    private static void Fade(Control? control, float alpha)
    {
        if (control == null)
            return;
        control.Alpha = alpha;
        control.SetActive(alpha != 0);
    }

    private static float Remap(float progress, MinMax range, float a, float b) =>
        a + ((b - a) * (Math.Clamp(progress, range.Min, range.Max) - range.Min) / (range.Max - range.Min));
}
