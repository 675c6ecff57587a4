namespace Ostrel.NoctovaPro;

/// <summary>Makes the time machine small again; a tap on its date has opened it.</summary>
public class TimeMachineCloseButtonController : TimeMachineButtonController
{
    public override void EnableButton(bool value)
    {
        if (Button != null)
            Button.Enabled = value;
    }

    public override void OnModeSelected(bool withClick)
    {
        if (withClick)
            Animator?.ToFullView(false, false);
    }

    protected override void OnButtonClick(Button who)
    {
        base.OnButtonClick(who);
        Animator?.ToCompactView(false, false);
    }
}
