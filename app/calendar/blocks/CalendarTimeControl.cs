namespace Ostrel.NoctovaPro;

/// <summary>A time, with an arrow before it where something rises or sets.</summary>
public sealed class CalendarTimeControl : Control
{
    private const float ArrowSpace = 4;

    private string _value = "";
    private bool? _isUp;

    public Control arrowUp { get; set; } = null!;
    public Control arrowDown { get; set; } = null!;
    public MultimodeText text { get; set; } = null!;

    public TextType TextType => text.TextType;
    public Action? HrefClicked { set => text.HrefClicked = value; }
    public Action? HrefPressed { set => text.HrefPressed = value; }

    /// <summary>Writes the same in another size.</summary>
    public void Resize(string sizeTag)
    {
        text.text.characterSizeTag = sizeTag;
        Init(TextType, _value, _isUp);
    }

    public void Init(TextType textType, string value, bool? isUp = null)
    {
        (_value, _isUp) = (value, isUp);
        arrowUp.SceneObject.Active = isUp == true;
        arrowDown.SceneObject.Active = isUp == false;
        UIUtils.ChangeStyleRecursively(SceneObject, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
        text.SetText(value, textType);
        var left = isUp == null ? 0 : arrowUp.DesignSize.X + ArrowSpace;
        text.BorderMin = text.BorderMin with { X = left };
        DesignSize = DesignSize with { X = left + text.TextWidth };
    }
}
