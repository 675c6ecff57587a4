namespace Ostrel.NoctovaPro;

public delegate void AnimationFinishEventHandler();

/// <summary>Changes from one view of the quick settings to another: their height goes over, and the views fade.</summary>
public class FastSettingsAnimation : Component
{
    private readonly AnimatedFloat _transitionAnimation = new();
    private AnimationSettings? _previous;
    private AnimationSettings? _current;

    public delegate void AnimationUpdatedDelegate(float progress, Control? previous, Control? current);

    /// <summary>Every step of the way, 1 included.</summary>
    public event AnimationUpdatedDelegate? AnimationUpdated;

    /// <summary>Seconds.</summary>
    public float AnimationTime { get; set; } = 0.3f;

    /// <summary>One for each view.</summary>
    public AnimationSettings[] AnimationElementsSettings { get; set; } = [];

    /// <summary>Of the surface whose height follows the views.</summary>
    public AnimationSettings? ContentAnimationSettings { get; set; }

    /// <summary>Has the height of the view that is shown, from the first step on.</summary>
    public Control? HeadControl { get; set; }

    public bool IsAnimating => _transitionAnimation.Processing;

    /// <summary>Height of the surface while it changes, else 0.</summary>
    public float ControlSize => IsAnimating ? ContentAnimationSettings?.Control?.DesignSize.Y ?? 0 : 0;

    /// <summary>A request on the way is dropped, and so is one for the view that is shown.</summary>
    /// <param name="control">None hides all.</param>
    public void SelectContent(Control? control, bool immediately, AnimationFinishEventHandler? completion)
    {
        if (IsAnimating)
            return;
        _previous = _current;
        _current = Array.Find(AnimationElementsSettings, each => each.Control == control && control != null);
        if (immediately)
        {
            Apply(1);
            completion?.Invoke();
            return;
        }

        if (_current == _previous)
            return;
        _transitionAnimation.OnFinish = () => completion?.Invoke();
        _transitionAnimation.StartAnimation(1, 0, Curve.Linear, AnimationTime);
    }

    protected override void OnUpdate()
    {
        if (IsAnimating)
            Apply(_transitionAnimation.Update(Clock.Delta));
    }

    private void Apply(float progress)
    {
        var before = 0f;
        if (_previous is { Control: { } old })
        {
            if (_previous != _current)
                Fade(old, _previous.Remap(false, progress, 1, 0));
            before = HeightOf(old);
        }

        var after = 0f;
        if (_current is { Control: { } shown })
        {
            Fade(shown, _current.Remap(true, progress, 0, 1));
            after = HeightOf(shown);
        }

        if (ContentAnimationSettings is { Control: { } content } surface)
            content.DesignSize = content.DesignSize with { Y = content.WholePixel(surface.Remap(before < after, progress, before, after)) };
        if (HeadControl != null)
            HeadControl.DesignSize = HeadControl.DesignSize with { Y = after };
        AnimationUpdated?.Invoke(progress, _previous?.Control, _current?.Control);
    }

    private static void Fade(Control view, float alpha)
    {
        view.Alpha = alpha;
        view.SetActive(alpha != 0);
    }

    private static float HeightOf(Control view) => view.DesignSize.Y + (SafeZones.GetInterfaceSafeZoneInsets().Bottom / view.PixelScale);

    /// <summary>How one part comes and goes. The ranges are shares of the whole way.</summary>
    public sealed class AnimationSettings
    {
        public Control? Control { get; set; }
        public Curve ShowCurve { get; set; } = Curve.Linear;
        public Curve HideCurve { get; set; } = Curve.Linear;
        public MinMax ShowProportion { get; set; } = new(0, 1);
        public MinMax HideProportion { get; set; } = new(0, 1);

        internal float Remap(bool isShow, float progress, float a, float b)
        {
            var eased = AnimatedFloat.ProgressCurveValue(progress, isShow ? ShowCurve : HideCurve);
            var window = isShow ? ShowProportion : HideProportion;
            return a + ((b - a) * (window.Clamp(eased) - window.Min) / (window.Max - window.Min));
        }
    }
}
