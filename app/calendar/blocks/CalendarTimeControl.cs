/*
 * Shows one time as text, with an up or down arrow before it or none, and makes itself as wide as
 * both together. Init does all the work and keeps value and direction, so that Resize can run it
 * again after changing the text's size tag.
 */
namespace Ostrel.NoctovaPro;

/// <summary>A time, with an arrow before it where something rises or sets.</summary>
public sealed class CalendarTimeControl : Control
{
    private const float ArrowSpace = 4;

    private string _value = "";
    private bool? _isUp;

    public Control ArrowUp { get; set; } = null!;
    public Control ArrowDown { get; set; } = null!;
    public MultimodeText Text { get; set; } = null!;

    public TextType TextType => Text.TextType;
    public Action? HrefClicked { set => Text.HrefClicked = value; }
    public Action? HrefPressed { set => Text.HrefPressed = value; }

    /// <summary>Writes the same in another size.</summary>
    public void Resize(string sizeTag)
    {
        Text.Text.CharacterSizeTag = sizeTag;
        Init(TextType, _value, _isUp);
    }

    public void Init(TextType textType, string value, bool? isUp = null)
    {
        (_value, _isUp) = (value, isUp);
        ArrowUp.SceneObject.Active = isUp == true;
        ArrowDown.SceneObject.Active = isUp == false;
        // Styles come before SetText, which measures the text to find its width.
        UIUtils.ChangeStyleRecursively(SceneObject, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
        Text.SetText(value, textType);
        // The up arrow's width serves for both directions: with 12 points, the text starts at 16,
        // and a text of 40 makes 56.
        var left = isUp == null ? 0 : ArrowUp.DesignSize.X + ArrowSpace;
        Text.BorderMin = Text.BorderMin with { X = left };
        DesignSize = DesignSize with { X = left + Text.TextWidth };
    }
}
