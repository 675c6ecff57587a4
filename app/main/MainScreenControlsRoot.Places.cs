namespace Ostrel.NoctovaPro;

// Where the controls of the main screen stand, and where they wait while they aren't shown. Points; the transitions move them between the two.
public sealed partial class MainScreenControlsRoot
{
    private const float TimeMachineGap = 8;
    private const float ButtonsBarGap = 16;
    private const float FloatingButtonOverSky = 100;
    private const float FloatingButtonOverPanel = 48;
    private const float FloatingButtonOverStrip = 10;

    /// <summary>What the floating button stands over.</summary>
    public enum FloatingButtonBorderMinYState { MainScreen, FullScreenPanel, MinimizedPanel }

    public static float MainButtonsBarBorderMinY(bool onScreen, Control? mainButtonsBar, Control? fastSettings)
    {
        if (mainButtonsBar == null)
            return 0;
        return onScreen ? (fastSettings?.DesignSize.Y ?? 0) + ButtonsBarGap : -mainButtonsBar.DesignSize.Y;
    }

    public static float FastSettingsBorderMinY(bool onScreen, Control? fastSettings, Control? mainButtonsBar) =>
        onScreen ? 0 : -((fastSettings?.DesignSize.Y ?? 0) + (mainButtonsBar?.DesignSize.Y ?? 0));

    public static float TimeMachineBorderMaxY(bool onScreen, Control? timeMachine)
    {
        if (timeMachine == null)
            return 0;
        return onScreen ? (SafeZones.GetInterfaceSafeZoneInsets().top / timeMachine.PixelScale) + TimeMachineGap : -timeMachine.DesignSize.Y;
    }

    public static float FloatingButtonBorderMinY(FloatingButtonBorderMinYState state, Control? floatingButton) => floatingButton == null ? 0 : state switch
    {
        FloatingButtonBorderMinYState.MainScreen => (SafeZones.GetInterfaceSafeZoneInsets().bottom / floatingButton.PixelScale) + FloatingButtonOverSky,
        FloatingButtonBorderMinYState.FullScreenPanel => FloatingButtonOverPanel,
        _ => MinimizeScenario.TargetVisualHeight + FloatingButtonOverStrip,
    };
}
