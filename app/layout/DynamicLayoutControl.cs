using Ostrel.NoctovaPro.Settings;

namespace Ostrel.NoctovaPro;

/// <summary>Stacks a panel's parts in one column, or in two when the window is wider than high.</summary>
/// <remarks>The lists are set before it comes alive. One control may stand in several of them.</remarks>
public sealed class DynamicLayoutControl : Control
{
    /// <summary>That of the parent when none is given.</summary>
    public SafeZoneControl? safeZone { get; set; }

    /// <summary>Controls are placed by <see cref="customBorders"/> instead of one below the other.</summary>
    public bool useCustomBorders { get; set; }

    public List<Control> verticalControls { get; set; } = [];

    /// <summary>Hidden in one column, shown in two.</summary>
    public List<Control> verticalForceDisabledControls { get; set; } = [];

    /// <summary>The contents' share of a wide window.</summary>
    public float horizontalRatio { get; set; } = 0.5f;

    /// <summary>Where headers and lists stand; follows the user's setting.</summary>
    public FLBPlace navigationPlace { get; set; }
    public List<Control> navigationHorizontalControls { get; set; } = [];
    public List<Control> contentHorizontalControls { get; set; } = [];

    /// <summary>What scrolls in its column; needs a <see cref="DynamicLayoutList"/> among the navigation controls.</summary>
    public List<Control> navigationHorizontalListControls { get; set; } = [];

    /// <summary>Hidden in two columns, shown in one.</summary>
    public List<Control> horizontalForceDisabledControls { get; set; } = [];

    /// <summary>Run for each control that is put into a column.</summary>
    public List<Action<Control>> customActivation { get; set; } = [];
    public List<Action<Control>> customBorders { get; set; } = [];

    public void SwapHorizontalParts(FLBPlace place) => navigationPlace = place;
}
