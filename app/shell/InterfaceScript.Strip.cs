namespace Ostrel.NoctovaPro;

// The round button has a strip of its own over panels: in its half all lists end above it, so that nothing passes under it.
public sealed partial class InterfaceScript
{
    /// <summary>Height of the round button's strip, in points.</summary>
    public const float ButtonStrip = 72;

    /// <summary>What lists leave free below their last row, in points.</summary>
    public const float ListInset = 48;

    // Columns meet on whole pixels, near the middle.
    private const float Tolerance = 2;

    private (IPanelState? Screen, bool HasButton) _lastAsked;

    public override float TakenBelow(ListControl list, Control above)
    {
        if (list.Dimension != ListControl.Vertical || list.Anchor[1] != AnchorRule.BOTH_SIDE)
            return 0;

        // A list within another one moves with it.
        var panel = above;
        while (panel is not (null or INavigationPanel or ListControl))
            panel = panel.Parent;
        if (panel is not INavigationPanel shown || !HasButton(shown))
            return 0;
        if (!Device.IsPortrait)
        {
            var (middle, half, scale) = (above.PixelPosition.X - panel.PixelPosition.X, above.PixelSize.X / 2, list.PixelScale);
            var isBeside = MainScreenControls.IsLeft
                ? middle - half + (list.BorderMin.X * scale) > -Tolerance
                : middle + half - (list.BorderMax.X * scale) < Tolerance;
            if (isBeside)
                return 0;
        }

        var below = (above.PixelPosition.Y - panel.PixelPosition.Y + ((panel.PixelSize.Y - above.PixelSize.Y) / 2)) / list.PixelScale;
        return Math.Max(0, ButtonStrip - below - list.BorderMin.Y);
    }

    /// <summary>Whether the round button stands over a panel. That is settled when a screen opens, so it is asked once for each.</summary>
    private bool HasButton(INavigationPanel panel)
    {
        var screen = _navigation?.StateOf(panel);
        if (!ReferenceEquals(screen, _lastAsked.Screen))
            _lastAsked = (screen, MainScreenControls.FloatingButtonState(screen) != null);
        return _lastAsked.HasButton;
    }
}
