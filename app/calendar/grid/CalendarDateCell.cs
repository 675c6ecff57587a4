using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>The chosen date above what is told about it. While another month is shown it is a way back.</summary>
public sealed class CalendarDateCell : Button
{
    private SpriteText? _text;

    public Action? DateClick { get; set; }

    /// <summary>At each side of the text, in points.</summary>
    public float space { get; set; } = 12;

    public void UpdateDate(SkyParams skyParams, bool isNowMonth)
    {
        foreach (var look in (ReadOnlySpan<SceneObject?>)[normal, pressed])
        {
            if (look?.Find("title")?.Get<SpriteText>() is not { } text)
                continue;
            text.Text = AstroDateFormatter.FormatMonthDay(skyParams.Date(), DateTimeFormatterStyle.Long);
            if (look == normal)
                (_text, text.colorTag) = (text, isNowMonth ? "TextColor" : "AccentColor");
        }

        MouseControl = !isNowMonth;
        UIUtils.ChangeStyleRecursively(SceneObject, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
    }

    public override void OnLayout()
    {
        base.OnLayout();
        if (_text != null)
            DesignSize = DesignSize with { X = EvenSize(_text.GetTextSizeSimple(_text.Text).X + (2 * space)) };
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        OnButtonClick = _ => DateClick?.Invoke();
    }
}
