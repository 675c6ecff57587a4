using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>The chosen date above what is told about it. While another month is shown it is a way back.</summary>
public sealed class CalendarDateCell : Button
{
    public Action? DateClick { get; set; }

    /// <summary>At each side of the text, in points.</summary>
    public float Space { get; set; } = 12;

    public void UpdateDate(SkyParams skyParams, bool isNowMonth)
    {
        var date = AstroDateFormatter.FormatMonthDay(skyParams.Date(), DateTimeFormatterStyle.Long);
        this.SetTitle(date);
        MouseControl = !isNowMonth;
        if (Normal?.Find("title")?.Get<SpriteText>() is not { } text)
            return;
        text.ColorTag = isNowMonth ? "TextColor" : "AccentColor";
        UIUtils.ChangeStyleRecursively(SceneObject, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
        DesignSize = DesignSize with { X = EvenSize(text.GetTextSizeSimple(date).X + (2 * Space)) };
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        OnButtonClick = _ => DateClick?.Invoke();
    }
}
