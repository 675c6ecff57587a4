using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>The button at the time machine's upper right. What it does is up to the derived classes.</summary>
public class TimeMachineButtonController : Component
{
    protected ITimeProvider? _timeProvider;

    /// <summary>Comes with every tap, before the button's own work.</summary>
    public Action<Button>? OnButtonClicked { get; set; }
    public ButtonDisabled? Button { get; protected set; }
    public Template? ButtonTemplate { get; set; }

    /// <summary>In every layout of the time machine.</summary>
    public virtual void EnableButton(bool value) { }

    /// <param name="withClick">The user has chosen the unit.</param>
    public virtual void OnModeSelected(bool withClick) { }

    protected virtual void OnButtonClick(Button who) => OnButtonClicked?.Invoke(who);
}
