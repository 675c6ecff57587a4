namespace Ostrel.NoctovaPro;

/// <summary>One colour of the map and what it means.</summary>
public sealed class EventVisibilityMapLegendItem : Control
{
    public const string StrokeColorTagForSolidColor = "EventVisibilityMapLegendDecorativeStrokeColor";

    // Set in the template.
    public SpriteText _spriteText { get; set; } = null!;
    public Sprite _solidCircle { get; set; } = null!;
    public Sprite _strokeCircle { get; set; } = null!;
    public Sprite _dashedStrokeCircle { get; set; } = null!;

    public string Text
    {
        get => _spriteText.Text;
        set => _spriteText.Text = value;
    }

    public void SetColorAsFill(Color color)
    {
        Show(_solidCircle, color);
        Show(_strokeCircle, Styles.Instance.ColorByKey(StrokeColorTagForSolidColor));
        Show(_dashedStrokeCircle, null);
    }

    public void SetColorAsStroke(Color color)
    {
        Show(_solidCircle, null);
        Show(_strokeCircle, color);
        Show(_dashedStrokeCircle, null);
    }

    public void SetColorAsDashedStroke(Color color)
    {
        Show(_solidCircle, null);
        Show(_strokeCircle, null);
        Show(_dashedStrokeCircle, color);
    }

    private static void Show(Sprite sprite, Color? color)
    {
        sprite.SceneObject.Active = color != null;
        sprite.color = color ?? sprite.color;
    }
}
