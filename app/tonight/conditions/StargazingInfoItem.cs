namespace Ostrel.NoctovaPro;

/// <summary>One fact about a night: its name at the left, its value at the right. Where both don't fit, the value stands alone.</summary>
public sealed class StargazingInfoItem : Control
{
    private const float Gap = 12;

    // From the template.
    public SpriteText textDescription { get; set; } = null!;
    public SpriteText value { get; set; } = null!;

    public string Description { set => textDescription.Text = value; }
    public string Mean { set => this.value.Text = value; }

    public bool FullSize
    {
        set
        {
            textDescription.SetActive(value);
            this.value.horizontalAlignment = value ? HorizontalAlignment.Right : HorizontalAlignment.Left;
        }
    }

    public bool IsTextsFitIn => textDescription.GetTextWidth(textDescription.Text) + Gap + value.GetTextWidth(value.Text) <= size.X / PixelScale;
}
