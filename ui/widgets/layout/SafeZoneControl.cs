using System.Numerics;

namespace Ostrel;

/// <summary>Keeps what it holds away from notches, round corners and bars, on the sides where its parent reaches the screen's edge.</summary>
/// <remarks>Its borders belong to this rule: others don't last.</remarks>
public class SafeZoneControl : Control
{
    // Sizes and places are sums of fractions; an edge is never really a hundredth of a pixel away.
    private const float Reached = 0.01f;

    /// <summary>The four sides follow the parent's place; else they stay as set.</summary>
    public bool Automatic { get; set; }

    public ForcedState ForcedLeftSafeZone { get; set; }
    public ForcedState ForcedRightSafeZone { get; set; }
    public ForcedState ForcedTopSafeZone { get; set; }
    public ForcedState ForcedBottomSafeZone { get; set; }

    public bool LeftSafeZoneEnabled { get; set; }
    public bool RightSafeZoneEnabled { get; set; }
    public bool TopSafeZoneEnabled { get; set; }
    public bool BottomSafeZoneEnabled { get; set; }

    public static bool? ToNullableBool(ForcedState state) => state switch
    {
        ForcedState.ForcedEnabled => true,
        ForcedState.ForcedDisabled => false,
        _ => null,
    };

    public override void Layout(Control? parent)
    {
        if (parent != null)
        {
            if (Automatic)
                FindSides(parent.PixelPosition, parent.Size(false));
            SetBorders(SafeZones.GetInterfaceSafeZoneInsets());
        }

        base.Layout(parent);
    }

    private void FindSides(Vector2 position, Vector2 size)
    {
        var screen = new Vector2(Screen.Width, Screen.Height);
        var (lower, upper) = ((screen / 2) + position - (size / 2), (screen / 2) + position + (size / 2));
        LeftSafeZoneEnabled = Anchor[0] is AnchorRule.MIN_SIDE or AnchorRule.BOTH_SIDE && lower.X <= Reached;
        RightSafeZoneEnabled = Anchor[0] is AnchorRule.MAX_SIDE or AnchorRule.BOTH_SIDE && upper.X >= screen.X - Reached;
        TopSafeZoneEnabled = Anchor[1] is AnchorRule.MAX_SIDE or AnchorRule.BOTH_SIDE && upper.Y >= screen.Y - Reached;
        BottomSafeZoneEnabled = Anchor[1] is AnchorRule.MIN_SIDE or AnchorRule.BOTH_SIDE && lower.Y <= Reached;
    }

    private void SetBorders(Insets insets)
    {
        BorderMin = new Vector2(
            ToNullableBool(ForcedLeftSafeZone) ?? LeftSafeZoneEnabled ? insets.Left : 0,
            ToNullableBool(ForcedBottomSafeZone) ?? BottomSafeZoneEnabled ? insets.Bottom : 0) / PixelScale;
        BorderMax = new Vector2(
            ToNullableBool(ForcedRightSafeZone) ?? RightSafeZoneEnabled ? insets.Right : 0,
            ToNullableBool(ForcedTopSafeZone) ?? TopSafeZoneEnabled ? insets.Top : 0) / PixelScale;
    }
}
