namespace Ostrel.Sky;

/// <summary>One name of a legend behind its colour.</summary>
public sealed class LegendItem : Control
{
    // From the template.
    public SpriteBase _sprite { get; set; } = null!;
    public SpriteText _label { get; set; } = null!;

    public void Init(string label, string colorTag)
    {
        (_label.Text, _sprite.colorTag) = (label, colorTag);
        UIUtils.ChangeStyleRecursively(SceneObject, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
        DesignSize = DesignSize with { X = EvenSize(_label.BorderMin.X + _label.GetTextWidthForCharacterSize(label, _label.BaseCharacterSize)) };
    }
}
