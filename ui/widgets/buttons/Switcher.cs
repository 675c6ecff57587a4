using System.Numerics;

namespace Ostrel;

/// <summary>A switch: a tap turns it over, a flick sets it, and its knob slides along the track.</summary>
/// <remarks>The button's own looks are the track; the children "off" and "on" are the knob's.</remarks>
public class Switcher : Button
{
    private const float Duration = 0.25f;

    // Pixels a second.
    private const float LeastFlick = 10;

    // The knob's place: 0 left, 1 right.
    private readonly AnimatedFloat _switcherAnimation = new();

    /// <summary>A touch has ended, and this is the state after it.</summary>
    public Action<Switcher, bool>? OnSwitcherClick { get; set; }

    /// <summary>A touch begins; the state is still the old one.</summary>
    public Action<Switcher, bool>? OnSwitcherDown { get; set; }

    /// <summary>The user has changed it.</summary>
    public Action<Switcher, bool>? OnStateChanged { get; set; }

    public bool On { get; private set; }

    public Button? OffButton { get; set; }
    public Button? OnButton { get; set; }

    /// <summary>Covers the track where the switch is on, if the template has it: the child "lit".</summary>
    public Control? Lit { get; set; }

    /// <summary>The track.</summary>
    public SpriteBase? NormalState { get; private set; }

    public override bool IsScrollable => true;

    public bool GetOn() => On;

    /// <summary>Sets it and tells nobody.</summary>
    public virtual void SetOn(bool val, bool animated)
    {
        On = val;
        OffButton?.SetActive(!val);
        OnButton?.SetActive(val);
        _switcherAnimation.StartAnimation(val ? 1 : 0, _switcherAnimation.Target, Curve.NonLinear, animated ? Duration : 0);
    }

    /// <summary>Sets it as if the user had: a change is told.</summary>
    public void UserSetOn(bool val, bool animated)
    {
        var hasChanged = val != On;
        SetOn(val, animated);
        if (hasChanged)
            OnStateChanged?.Invoke(this, val);
    }

    public override void OnBegin(Vector2 pos)
    {
        base.OnBegin(pos);
        SetKnobPressed(true);
        OnSwitcherDown?.Invoke(this, On);
    }

    public override void OnEnd()
    {
        base.OnEnd();
        SetKnobPressed(false);
        OnSwitcherClick?.Invoke(this, On);
    }

    /// <summary>After a tap the knob moves already, so that one gesture never turns it over twice.</summary>
    public override void OnSlide(Vector2 pos, Vector2 deltaPos, float deltaTime)
    {
        if (deltaTime == 0 || _switcherAnimation.Processing)
            return;
        var speed = deltaPos.X / deltaTime;
        if (Math.Abs(speed) > LeastFlick)
            UserSetOn(speed > 0, true);
    }

    public override void OnLayout()
    {
        base.OnLayout();
        var room = Size(true).X;
        var track = NormalState?.ExpectedSize(this, true).X ?? room;
        Place(OffButton, (room - track) / 2, track);
        Place(OnButton, (room - track) / 2, track);
        if (Lit != null)
            Lit.Alpha = _switcherAnimation.Current;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        OffButton ??= this.GetChild<Button>("off");
        OnButton ??= this.GetChild<Button>("on");
        Lit ??= this.GetChild<Control>("lit");
        NormalState = Normal?.Get<SpriteBase>();
        OnButtonClick = _ => UserSetOn(!On, true);
        MouseControl = true;
        SetOn(On, false);
    }

    protected override void OnUpdate()
    {
        if (_switcherAnimation.Processing)
            _switcherAnimation.Update(Clock.Delta);
    }

    private void Place(Button? knob, float start, float track)
    {
        if (knob == null)
            return;
        knob.BorderMin = knob.BorderMin with { X = start + WholePixel(_switcherAnimation.Current * (track - knob.ExpectedSize(this, true).X)) };
    }

    private void SetKnobPressed(bool isPressed)
    {
        OffButton?.SetPressed(isPressed);
        OnButton?.SetPressed(isPressed);
    }
}
