using Ostrel.NoctovaPro.Settings;

namespace Ostrel.NoctovaPro;

/// <summary>The surfaces of a card: one for all in a narrow window; in a wide one the contents have theirs, and the controls a shorter one beside it.</summary>
public sealed class CardGround : Control
{
    private const float Corner = 16;

    private IUISettings? _settings;

    // From the template.
    public Control Contents { get; set; } = null!;
    public Control Controls { get; set; } = null!;

    /// <summary>Between the two.</summary>
    public Control Edge { get; set; } = null!;

    /// <summary>Points that the controls take at most.</summary>
    public float ControlsHeight { get; set; }

    public override void Layout(Control? parent)
    {
        _settings ??= ServiceInitializer.Instance<IUISettings>();
        var (isWide, isRight) = (!Device.IsPortrait, _settings?.FLBPlace.Value != FLBPlace.Left);
        var half = isWide && parent != null ? WholePixel(parent.Size(true).X / 2) : 0;
        (Contents.BorderMin, Contents.BorderMax) = (new(isRight ? 0 : half, 0), new(isRight ? half : 0, 0));
        Controls.SetActive(isWide);
        Edge.SetActive(isWide);

        // Only the free corner is round: the others lie beyond the window and under the contents.
        Controls.DesignSize = new(0, ControlsHeight + Corner);
        (Controls.BorderMin, Controls.BorderMax) = (new(isRight ? half : -Corner, 0), new(isRight ? -Corner : half, -Corner));
        Edge.BorderMin = new(half, 0);
        base.Layout(parent);
    }
}
