namespace Ostrel;

/// <summary>A screen that slides in from a side, or fades in over everything.</summary>
/// <remarks>Its progress goes from 0, closed, to 1, open. One that is turned round on its way goes on from where it was.</remarks>
public partial class Panel : Control, IPanelTag
{
    public const float CLOSED = 0;
    public const float OPENED = 1;

    private readonly AnimatedFloat _animation = new();

    public event Action<Panel>? OnWillOpen;
    public event Action<Panel>? OnDidOpen;
    public event Action<Panel>? OnWillClose;
    public event Action<Panel>? OnDidClose;

    /// <summary>Where the panel stands, read from its anchor.</summary>
    public enum PanelAnchorType
    {
        Left,
        Right,
        Full,
        Custom,
    }

    public enum PanelState
    {
        Closed,
        Opened,
        Closing,
        Opening,
    }

    public Curve AnimationCurve { get; set; } = Curve.NonLinear;

    /// <summary>Seconds that it takes to open, and to close.</summary>
    public float OpeningTime { get; set; } = 0.25f;

    public virtual string PanelTag { get; set; } = "";

    public PanelState State { get; set; }
    public bool IsOpened => State == PanelState.Opened;
    public bool IsClosed => State == PanelState.Closed;
    public bool IsOpening => State == PanelState.Opening;
    public bool IsClosing => State == PanelState.Closing;
    public bool IsAnimating => IsClosing || IsOpening;

    /// <summary>Touches must not reach what lies under it.</summary>
    public virtual bool ShouldSkipTouch => PanelAnchorX == PanelAnchorType.Full;

    public void Open()
    {
        if (State is PanelState.Closed or PanelState.Closing)
            WillOpen();
    }

    public virtual void Close()
    {
        if (State is PanelState.Opened or PanelState.Opening)
            WillClose();
    }

    public virtual void OnBackButtonPressed() => Close();

    protected virtual void WillOpen()
    {
        State = PanelState.Opening;
        SetActive(true);
        InitSize();
        InitAppearance();
        Animate(OPENED, DidOpen);
        OnWillOpen?.Invoke(this);
    }

    protected virtual void DidOpen()
    {
        State = PanelState.Opened;
        OnDidOpen?.Invoke(this);
    }

    protected virtual void WillClose()
    {
        State = PanelState.Closing;
        Animate(CLOSED, DidClose);
        OnWillClose?.Invoke(this);
    }

    protected virtual void DidClose()
    {
        State = PanelState.Closed;
        SetActive(false);
        OnDidClose?.Invoke(this);
    }

    protected override void OnUpdate()
    {
        // One that was never opened keeps the look of its template.
        if (IsClosed)
            return;
        FollowWindow();
        UpdateAppearanceProgress(_animation.Update(Clock.Delta));
    }

    private void Animate(float to, AnimatedEntity<float>.OnFinishDelegate whenThere)
    {
        _animation.OnFinish = whenThere;
        _animation.StartAnimation(to, _animation.Current, AnimationCurve, OpeningTime);
    }
}
