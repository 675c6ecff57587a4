namespace Ostrel;

// How wide a panel is, and how it looks on its way.
public partial class Panel
{
    private const float TabletWidth = 400;
    private const float PhoneWidth = 320;

    // A panel that would cover more of the window than this covers all of it.
    private const float FullScreenKoef = 2 / 3f;

    private static float? _defaultSize;
    private float? _maxPanelWidth;
    private float _followedWidth;

    static Panel() => Engine.OnReset(() => (_defaultSize, MaxWidth) = (null, 1));

    /// <summary>Width of a panel in points; the same as long as the program runs.</summary>
    public static float DefaultSize => _defaultSize ??= Device.IsTablet ? TabletWidth : PhoneWidth;

    /// <summary>The most that a panel may cover, as a share of the window's width.</summary>
    public static float MaxWidth { get; set; } = 1;

    /// <summary>The same for this panel alone.</summary>
    public float MaxPanelWidth
    {
        get => _maxPanelWidth ?? MaxWidth;
        set => _maxPanelWidth = value;
    }

    public virtual PanelAnchorType PanelAnchorX => Anchor[0] switch
    {
        AnchorRule.MIN_SIDE => PanelAnchorType.Left,
        AnchorRule.MAX_SIDE => PanelAnchorType.Right,
        AnchorRule.BOTH_SIDE => PanelAnchorType.Full,
        _ => PanelAnchorType.Custom,
    };

    /// <summary>In points, without the safe area's inset.</summary>
    public float PanelWidth
    {
        get
        {
            var window = Screen.Width / PixelScale;
            var width = DefaultSize > FullScreenKoef * window ? MathF.Floor(window) : DefaultSize;
            return Math.Min(width, MaxPanelWidth * window);
        }
    }

    /// <summary>In points; a side panel is wider by the inset at its side.</summary>
    public float PanelWidthSafeZones => PanelWidth + (PanelAnchorX switch
    {
        PanelAnchorType.Left => SafeZones.GetInterfaceSafeZoneInsets().Left,
        PanelAnchorType.Right => SafeZones.GetInterfaceSafeZoneInsets().Right,
        _ => 0,
    } / PixelScale);

    protected internal virtual void InitSize()
    {
        if (PanelAnchorX is PanelAnchorType.Left or PanelAnchorType.Right)
            DesignSize = DesignSize with { X = PanelWidthSafeZones };
    }

    private void FollowWindow()
    {
        var width = PanelWidthSafeZones;
        if (width == _followedWidth)
            return;
        _followedWidth = width;
        InitSize();
    }

    /// <summary>One that turns round while it closes keeps its place.</summary>
    protected virtual void InitAppearance() => UpdateAppearanceProgress(_animation.Current);

    /// <summary>Comes in every frame, at rest too: so a side panel follows the window.</summary>
    protected virtual void UpdateAppearanceProgress(float animationState)
    {
        var hidden = (animationState - 1) * PanelWidthSafeZones;
        switch (PanelAnchorX)
        {
            case PanelAnchorType.Full:
                Alpha = animationState;
                break;
            case PanelAnchorType.Left:
                BorderMin = BorderMin with { X = hidden };
                break;
            case PanelAnchorType.Right:
                BorderMax = BorderMax with { X = hidden };
                break;
        }
    }

    /// <summary>For panels with a look of their own on the way.</summary>
    public virtual bool NeedRedraw(float animationState) => PanelAnchorX == PanelAnchorType.Custom;
}
