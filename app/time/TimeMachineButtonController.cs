using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>The button at the time machine's upper right. What it does is up to the derived classes.</summary>
public class TimeMachineButtonController : Component
{
    protected ITimeProvider? TimeProvider;
    protected TimeMachineAnimator? Animator;

    /// <summary>Comes with every tap, before the button's own work.</summary>
    public Action<Button>? OnButtonClicked { get; set; }
    public ButtonDisabled? Button { get; protected set; }
    public Template? ButtonTemplate { get; set; }

    public void Init(ITimeProvider timeProvider, TimeMachineAnimator animator) => (TimeProvider, Animator) = (timeProvider, animator);

    /// <summary>In every layout of the time machine.</summary>
    public virtual void EnableButton(bool value) { }

    /// <param name="withClick">The user has chosen the unit.</param>
    public virtual void OnModeSelected(bool withClick) { }

    protected override void OnCreate()
    {
        if (ButtonTemplate?.Create(SceneObject) is not { } made)
            return;
        made.SetLayer(SceneObject.Layer);
        UIUtils.ChangeStyleRecursively(made, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
        Button = made.Get<ButtonDisabled>();
        if (Button != null)
            Button.OnButtonClick = OnButtonClick;
    }

    protected virtual void OnButtonClick(Button who) => OnButtonClicked?.Invoke(who);
}
