namespace Ostrel.NoctovaPro;

/// <summary>Leads the parts of the search from one layout to the next. A glide that is cut short goes on from where things stand.</summary>
public sealed class SearchTabAnimation : Component
{
    private readonly AnimatedFloat _animatedFloat = new();
    private SearchTabControlState _prevState;
    private SearchTabControlState _nextState;
    private bool _forceFinish;

    // From the template.
    public List<SearchAnimationControl> Controls { get; set; } = [];
    public Curve Curve { get; set; } = Curve.InOutCubic;

    /// <summary>Seconds.</summary>
    public float AnimTime { get; set; } = 0.2f;

    public bool IsGliding => _animatedFloat.Processing;

    public void StartAnimation(SearchTabControlState state)
    {
        Stop();
        (_prevState, _nextState) = (_nextState, state);
        foreach (var control in Controls)
            control.StartAnimation();
        _animatedFloat.StartAnimation(1, 0, Curve, AnimTime);
    }

    /// <summary>Goes on by one frame.</summary>
    public void Animate()
    {
        if (!_animatedFloat.Processing)
            return;
        var progress = Math.Clamp(_animatedFloat.Update(Clock.Delta), 0, 1);
        foreach (var control in Controls)
            control.Animate(progress, _prevState, _nextState);
    }

    /// <summary>At once.</summary>
    public void LayoutToState(SearchTabControlState state)
    {
        Stop();
        (_prevState, _nextState) = (state, state);
        foreach (var control in Controls)
        {
            control.UpdateParams();
            control.FinishAnimation(state);
        }
    }

    /// <summary>The words may have come into more rows than before.</summary>
    public bool HasRoomChanged()
    {
        foreach (var control in Controls)
            if (control.HasRoomChanged())
                return true;
        return false;
    }

    protected override void OnCreate() => _animatedFloat.OnFinish = OnFinish;
    protected override void OnUpdate() => Animate();

    private void Stop()
    {
        if (!_animatedFloat.Processing)
            return;
        _forceFinish = true;
        _animatedFloat.StopAnimation();
        _forceFinish = false;
    }

    private void OnFinish()
    {
        if (_forceFinish)
            return;
        foreach (var control in Controls)
            control.FinishAnimation(_nextState);
    }
}
