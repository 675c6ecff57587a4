/*
 * Computes the borders that place the main screen's controls, shown or waiting beyond the edge.
 * UpdateBorders sets them together: first the half of a wide window and the sides, then the round
 * button, then the heights, which depend on the interface being shown and on the panel on top. The
 * static methods give one height each, and a negative one puts the control outside the window.
 * While the quick settings change their view, OnFastSettingsAnimationUpdated moves and fades the
 * main buttons itself. Insets come in pixels and are divided by PixelScale to get points.
 */
using Ostrel.NoctovaPro.Settings;

namespace Ostrel.NoctovaPro;

// Where the controls of the main screen stand, and where they wait while they aren't shown. Points; the transitions move them between the two.
public sealed partial class MainScreenControlsRoot
{
    private const float DefaultTimeMachineBorderMaxY = 8;
    private const float FloatingButtonBorderMinY_Sky = 100;
    private const float FloatingButtonBorderMinY_Panel = 0;
    private const float FloatingButtonBorderMinY_MinimizedPanel = 10;

    // From the outer edge of a wide window.
    private const float SideMargin = 8;
    private const float QuickSettingsWidth = 376;

    /// <summary>What the floating button stands over.</summary>
    public enum FloatingButtonBorderMinYState { MainScreen, FullScreenPanel, MinimizedPanel }

    /// <summary>The round button stands at the left, and the controls with it.</summary>
    public bool IsLeft => _uiSettings?.FLBPlace.Value == FLBPlace.Left;

    /// <summary>
    /// Shown, the bar stands on top of the quick settings. Hidden, it goes down by its own height
    /// and whatever may stick out above it: 50 high with 20 extra gives -80 + 10 = -70.
    /// </summary>
    public static float MainButtonsBarBorderMinY(bool onScreen, Control? mainButtonsBar, Control? fastSettings)
    {
        if (mainButtonsBar == null)
            return 0;
        return onScreen
            ? (fastSettings?.DesignSize.Y ?? 0) + MainButtonsBar.DefaultBorderMinY
            : -mainButtonsBar.DesignSize.Y - ((mainButtonsBar as MainButtonsBar)?.MaxExtraTopHeight ?? 0);
    }

    /// <summary>
    /// Hidden, it sinks by both heights, since the bar stands above it: 60 and 50 give -110.
    /// </summary>
    public static float FastSettingsBorderMinY(bool onScreen, Control? fastSettings, Control? mainButtonsBar) =>
        onScreen ? 0 : -((fastSettings?.DesignSize.Y ?? 0) + (mainButtonsBar?.DesignSize.Y ?? 0));

    /// <summary>
    /// An inset of 132 pixels at a scale of 3 is 44 points, so the shown time machine starts at 44
    /// + 8 = 52.
    /// </summary>
    public static float TimeMachineBorderMaxY(bool onScreen, Control? timeMachine)
    {
        if (timeMachine == null)
            return 0;
        return onScreen ? (SafeZones.GetInterfaceSafeZoneInsets().Top / timeMachine.PixelScale) + DefaultTimeMachineBorderMaxY : -timeMachine.DesignSize.Y;
    }

    public static float FloatingButtonBorderMinY(FloatingButtonBorderMinYState state, Control? floatingButton) => floatingButton == null ? 0 : state switch
    {
        FloatingButtonBorderMinYState.MainScreen => (SafeZones.GetInterfaceSafeZoneInsets().Bottom / floatingButton.PixelScale) + FloatingButtonBorderMinY_Sky,
        FloatingButtonBorderMinYState.FullScreenPanel => FloatingButtonBorderMinY_Panel,
        _ => MinimizeScenario.TargetVisualHeight + FloatingButtonBorderMinY_MinimizedPanel,
    };

    private void UpdateBorders()
    {
        var (safe, scale) = (SafeZones.GetInterfaceSafeZoneInsets(), PixelScale);
        // In a wide window the inner side is held off by this part of the width and the outer side
        // by the safe inset. An upright window has neither, so the part fills its width.
        var half = Device.IsPortrait ? 0 : Size(true).X * InterfaceScript.LandscapeInterfacePartRatio;
        var (left, right) = Device.IsPortrait ? (0f, 0f) : IsLeft ? (safe.Left / scale, half) : (half, safe.Right / scale);
        (InterfacePart.BorderMin, InterfacePart.BorderMax) = (InterfacePart.BorderMin with { X = left }, InterfacePart.BorderMax with { X = right });
        foreach (var control in (ReadOnlySpan<Control>)[TimeMachine, MainButtonsBar, FastSettings])
            KeepToSide(control);
        FastSettings.DesignSize = FastSettings.DesignSize with { X = QuickSettingsWidth };
        UpdateFloatingButtonBorders();

        // Without a navigation manager the interface counts as shown and the main screen as open.
        var isShown = _navigationManager?.IsInterfaceShown ?? true;
        var isMainScreen = _navigationManager is not { OpenedStack.Count: > 1 };
        // The time machine also stays above a minimized panel, while the buttons and quick
        // settings leave as soon as a second screen is on the stack.
        var hasTimeMachine = isShown && (isMainScreen || _navigationManager?.TopPanel is { IsMinimized: true });
        TimeMachine.BorderMax = TimeMachine.BorderMax with { Y = TimeMachineBorderMaxY(hasTimeMachine, TimeMachine) };
        // Needs the borders set above; the part is laid out at once with its new sides.
        InterfacePart.Layout(this);
        MainButtonsBar.BorderMin = MainButtonsBar.BorderMin with { Y = MainButtonsBarBorderMinY(isShown && isMainScreen, MainButtonsBar, FastSettings) };
        FastSettings.BorderMin = FastSettings.BorderMin with { Y = FastSettingsBorderMinY(isShown && isMainScreen, FastSettings, MainButtonsBar) };
    }

    /// <summary>In the middle of a narrow window, near the outer edge of a wide one.</summary>
    private void KeepToSide(Control control)
    {
        var anchor = !Device.IsPortrait ? (IsLeft ? AnchorRule.MIN_SIDE : AnchorRule.MAX_SIDE)
            : control == FastSettings ? AnchorRule.BOTH_SIDE
            : AnchorRule.CENTER;
        // Only the horizontal anchor and borders change here; the vertical ones belong to the
        // callers.
        control.Anchor = [anchor, control.Anchor[1]];
        control.BorderMin = control.BorderMin with { X = anchor == AnchorRule.MIN_SIDE ? SideMargin : 0 };
        control.BorderMax = control.BorderMax with { X = anchor == AnchorRule.MAX_SIDE ? SideMargin : 0 };
    }

    private void UpdateFloatingButtonBorders()
    {
        // No panel means the sky is below, a minimized one leaves its strip to clear, and any
        // other puts the button at the bottom edge.
        var state = _navigationManager?.TopPanel is not { } panel ? FloatingButtonBorderMinYState.MainScreen
            : panel.IsMinimized ? FloatingButtonBorderMinYState.MinimizedPanel : FloatingButtonBorderMinYState.FullScreenPanel;
        var (safe, scale) = (SafeZones.GetInterfaceSafeZoneInsets(), FloatingButton.PixelScale);
        // Unlike the other controls, the button keeps to its side in an upright window too, and
        // takes the safe inset of that side only.
        FloatingButton.Anchor = [IsLeft ? AnchorRule.MIN_SIDE : AnchorRule.MAX_SIDE, AnchorRule.MIN_SIDE];
        FloatingButton.BorderMin = new(IsLeft ? safe.Left / scale : 0, FloatingButtonBorderMinY(state, FloatingButton));
        FloatingButton.BorderMax = new(IsLeft ? 0 : safe.Right / scale, 0);
    }

    /// <summary>The main buttons make room for the open quick settings, and the round button with them.</summary>
    private void OnFastSettingsAnimationUpdated(float progress, Control? previous, Control? current)
    {
        // Without two different views there is no change of height to follow.
        if (previous == null || current == null || previous == current)
            return;
        var total = FastSettings.AnimationControl.AnimationTime;
        // The fades are timed in fifteenths of the whole animation.
        var (unit, elapsed) = (total / 15, total * progress);
        var isGrowing = current.DesignSize.Y > previous.DesignSize.Y;
        var bottom = SafeZones.GetInterfaceSafeZoneInsets().Bottom / PixelScale;
        // Folded, the bar stands above the lower view; open, its top is level with the top of the
        // taller one. With views of 60 and 200, a bar of 50 and no inset, it moves between 60 +
        // DefaultBorderMinY and 150.
        var folded = bottom + Math.Min(previous.DesignSize.Y, current.DesignSize.Y) + MainButtonsBar.DefaultBorderMinY;
        var open = bottom + Math.Max(previous.DesignSize.Y, current.DesignSize.Y) - MainButtonsBar.DesignSize.Y;
        var (from, to) = isGrowing ? (folded, open) : (open, folded);
        // The quick settings' own border is added, so the bar follows them when they are lowered
        // out of the window.
        MainButtonsBar.BorderMin = MainButtonsBar.BorderMin with { Y = from + (Step(progress) * (to - from)) + FastSettings.BorderMin.Y };
        // Unfolding, the bar has faded out at 11/15 of the time and the round button at 4/15.
        // Folding mirrors this: the bar starts to appear at 4/15, the button at 11/15.
        MainButtonsBar.Alpha = isGrowing ? 1 - Step(elapsed / (11 * unit)) : Step((elapsed - (4 * unit)) / (11 * unit));

        // They also fold under a screen that was opened from them, and there it belongs to that.
        if (_navigationManager?.TopPanel == null)
            FloatingButton.Alpha = TargetAlpha(null) * (isGrowing ? 1 - Step(elapsed / (4 * unit)) : Step((elapsed - (11 * unit)) / (4 * unit)));

        // The clamp holds a fade at 0 before its start and at 1 after its end.
        static float Step(float share) => CubicHermite.H01(Math.Clamp(share, 0, 1));
    }
}
