/*
 * Draws one row of the legend: a text beside three circles that share one spot. Each of the three
 * SetColor methods sets the state of all three circles through Show, so a row can be recoloured or
 * change its kind without a trace of the last one.
 */
namespace Ostrel.NoctovaPro;

/// <summary>One colour of the map and what it means.</summary>
public sealed class EventVisibilityMapLegendItem : Control
{
    public const string StrokeColorTagForSolidColor = "EventVisibilityMapLegendDecorativeStrokeColor";

    // Set in the template.
    public SpriteText SpriteText { get; set; } = null!;
    public Sprite SolidCircle { get; set; } = null!;
    public Sprite StrokeCircle { get; set; } = null!;
    public Sprite DashedStrokeCircle { get; set; } = null!;

    public string Text
    {
        get => SpriteText.Text;
        set => SpriteText.Text = value;
    }

    public void SetColorAsFill(Color color)
    {
        Show(SolidCircle, color);
        Show(StrokeCircle, Styles.Instance.ColorByKey(StrokeColorTagForSolidColor));
        Show(DashedStrokeCircle, null);
    }

    public void SetColorAsStroke(Color color)
    {
        Show(SolidCircle, null);
        Show(StrokeCircle, color);
        Show(DashedStrokeCircle, null);
    }

    public void SetColorAsDashedStroke(Color color)
    {
        Show(SolidCircle, null);
        Show(StrokeCircle, null);
        Show(DashedStrokeCircle, color);
    }

    /// <summary>
    /// Null hides the sprite and leaves its colour as it was; a colour shows it again.
    /// </summary>
    private static void Show(Sprite sprite, Color? color)
    {
        sprite.SceneObject.Active = color != null;
        sprite.Color = color ?? sprite.Color;
    }
}
