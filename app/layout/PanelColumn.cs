using Ostrel.NoctovaPro.Settings;

namespace Ostrel.NoctovaPro;

/// <summary>The one column of a panel: the whole window, or in a wide one the half with the round button.</summary>
/// <remarks>What it holds grows no wider than people like to read, and stands in the middle then.</remarks>
public sealed class PanelColumn : Control
{
    private const float Widest = 640;

    private IUISettings? _settings;

    /// <summary>Holds the contents.</summary>
    public Control? Room { get; set; }

    /// <summary>Stands on the edge towards the free half.</summary>
    public Control? Edge { get; set; }

    public override void Layout(Control? parent)
    {
        _settings ??= ServiceInitializer.Instance<IUISettings>();
        var (isWide, isRight) = (!Device.IsPortrait, _settings?.FLBPlace.Value != FLBPlace.Left);
        var free = isWide && parent != null ? WholePixel(parent.Size(true).X / 2) : 0;
        (BorderMin, BorderMax) = (BorderMin with { X = isRight ? free : 0 }, BorderMax with { X = isRight ? 0 : free });
        if (Edge != null)
        {
            Edge.SetActive(isWide);
            Edge.Anchor[0] = isRight ? AnchorRule.MIN_SIDE : AnchorRule.MAX_SIDE;
        }

        base.Layout(parent);
    }

    public override void OnLayout()
    {
        if (Room == null)
            return;
        var side = WholePixel(Math.Max(0, (Size(true).X - Widest) / 2));
        (Room.BorderMin, Room.BorderMax) = (Room.BorderMin with { X = side }, Room.BorderMax with { X = side });
    }
}
