namespace Ostrel.Sky;

/// <summary>One name of a legend behind its colour.</summary>
public sealed class LegendItem : Control
{
    // From the template.
    public SpriteBase Sprite { get; set; } = null!;
    public SpriteText Label { get; set; } = null!;

    public void Init(string label, string colorTag)
    {
        (Label.Text, Sprite.ColorTag) = (label, colorTag);
        UIUtils.ChangeStyleRecursively(SceneObject, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
        DesignSize = DesignSize with { X = EvenSize(Label.BorderMin.X + Label.GetTextWidthForCharacterSize(label, Label.BaseCharacterSize)) };
    }
}
