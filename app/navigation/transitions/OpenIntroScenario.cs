namespace Ostrel.NoctovaPro;

/// <summary>The intro stands there at once: nobody has seen the main screen yet. Its controls wait aside for their first entrance.</summary>
public sealed class OpenIntroScenario : AnimationScenario
{
    public OpenIntroScenario() => Time = 0;

    public MainScreenControlsRoot? MainScreenControls { get; set; }

    /// <summary>Lets the blurred sky stand behind the intro.</summary>
    public Action? ShowBackdrop { get; set; }

    public override void UpdateZOrders(Control? from, Control? to) => SetDepth(to, InFront);

    public override void Update(float progress) { }

    public override void UpdateRightAfterAnimation(Control? from, Control? to, bool recalcFinishUpdate)
    {
        if (to != null)
            (to.BorderMin, to.BorderMax) = (default, default);
        ShowBackdrop?.Invoke();
        if (MainScreenControls is not { } main)
            return;
        main.FloatingButton.Alpha = 0;
        var (bar, quick, machine) = (main.MainButtonsBar, main.FastSettings, main.TimeMachine);
        bar.BorderMin = bar.BorderMin with { Y = MainScreenControlsRoot.MainButtonsBarBorderMinY(false, bar, quick) };
        quick.BorderMin = quick.BorderMin with { Y = MainScreenControlsRoot.FastSettingsBorderMinY(false, quick, bar) };
        machine.BorderMax = machine.BorderMax with { Y = MainScreenControlsRoot.TimeMachineBorderMaxY(false, machine) };
    }
}
