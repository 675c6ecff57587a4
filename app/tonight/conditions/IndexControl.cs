using System.Globalization;

namespace Ostrel.NoctovaPro;

/// <summary>A figure from 0 to 100, and beside it a bar that is as full.</summary>
public sealed class IndexControl : Control
{
    // The fill's round ends need so much.
    private const float LeastFill = 8;

    // From the template.
    public Control fill { get; set; } = null!;
    public SpriteText indexText { get; set; } = null!;

    /// <summary>Points of a full bar.</summary>
    public float barHeight { get; set; }

    public int Index
    {
        get;
        set
        {
            field = value;
            indexText.Text = value.ToString(CultureInfo.InvariantCulture);
            fill.DesignSize = fill.DesignSize with { Y = Math.Max(LeastFill, MathF.Round(barHeight * value / 100)) };
            fill.SetActive(value > 0);
        }
    }
}
