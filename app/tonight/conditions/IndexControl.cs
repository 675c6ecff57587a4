using System.Globalization;

namespace Ostrel.NoctovaPro;

/// <summary>A figure from 0 to 100, and beside it a bar that is as full.</summary>
public sealed class IndexControl : Control
{
    // The fill's round ends need so much.
    private const float LeastFill = 8;

    // From the template.
    public Control Fill { get; set; } = null!;
    public SpriteText IndexText { get; set; } = null!;

    /// <summary>Points of a full bar.</summary>
    public float BarHeight { get; set; }

    public int Index
    {
        get;
        set
        {
            field = value;
            IndexText.Text = value.ToString(CultureInfo.InvariantCulture);
            Fill.DesignSize = Fill.DesignSize with { Y = Math.Max(LeastFill, MathF.Round(BarHeight * value / 100)) };
            Fill.SetActive(value > 0);
        }
    }
}
