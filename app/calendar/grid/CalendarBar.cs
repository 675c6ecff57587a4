/*
 * Shows the month and year on a button between two arrows, beside a title and a reset button, and
 * passes clicks on to its owner's callbacks. Init sets the range and the month; after that
 * UpdateDate changes only the text and the arrows. Fit chooses between long and shorter month
 * names and places the buttons, in Init and again whenever layout finds another width. The style
 * it chooses is kept for later calls of UpdateDate.
 */
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>The month between its arrows, and the way back to today.</summary>
public sealed class CalendarBar : Control
{
    private bool _isBlocked;
    /// <summary>
    /// Stays 0 until the first layout after Init; till then Fit keeps the long names.
    /// </summary>
    private float _width;
    private DateTimeFormatterStyle _style = DateTimeFormatterStyle.Long;

    /// <summary>-1 or 1.</summary>
    public Action<int>? PrevNextClick { get; set; }
    public Action? DateClick { get; set; }
    public Action? ResetClick { get; set; }

    // From the template.
    public SpriteText TitleText { get; set; } = null!;
    public Button PrevButton { get; set; } = null!;
    public Button NextButton { get; set; } = null!;
    public Button DateButton { get; set; } = null!;
    public ButtonDisabled ResetButton { get; set; } = null!;

    /// <summary>From the right edge to the next arrow, and between date and arrows. Points.</summary>
    public float ButtonSpace { get; set; }

    /// <summary>A moment in the month shown.</summary>
    public SkyParams SkyParams { get; private set; }
    public SkyParams MinDate { get; private set; }
    public SkyParams MaxDate { get; private set; }

    public void Init(SkyParams skyParams, SkyParams minDate, SkyParams maxDate)
    {
        (MinDate, MaxDate, _isBlocked) = (minDate, maxDate, false);
        UpdateDate(skyParams);
        SetDateAlpha(1);
        Fit();
    }

    public void UpdateDate(SkyParams skyParams)
    {
        SkyParams = skyParams;
        DateButton.SetTitle(AstroDateFormatter.FormatYearMonth(skyParams.Date(), _style).FirstLetterToUpper());
        // Whole months are compared: in the month of MinDate this arrow is gone, even if earlier
        // days of that month would remain.
        PrevButton.SetActive(MinDate.Month().CompareTo(skyParams.Month()) < 0);
        NextButton.SetActive(skyParams.Month().CompareTo(MaxDate.Month()) < 0);
    }

    /// <param name="isIdle">It would lead nowhere.</param>
    public void UpdateReset(bool isIdle) => ResetButton.Enabled = !isIdle;
    public void SetDateAlpha(float alpha) => DateButton.Alpha = alpha;
    public void BlockButtons(bool block) => _isBlocked = block;

    public override void OnLayout()
    {
        // Before Init the dates are still default and have no time zone. The width is not stored
        // then, so the first layout after Init still fits the bar.
        if (_width == Size(inPoints: true).X || MinDate.TimeZone == null)
            return;
        _width = Size(inPoints: true).X;
        Fit();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        // The callback is read at the click, not here, so the owner may set or change it later.
        PrevButton.OnButtonClick = _ => Unless(() => PrevNextClick?.Invoke(-1));
        NextButton.OnButtonClick = _ => Unless(() => PrevNextClick?.Invoke(1));
        DateButton.OnButtonClick = _ => Unless(() => DateClick?.Invoke());
        ResetButton.OnButtonClick = _ => Unless(() => ResetClick?.Invoke());
    }

    private void Unless(Action action)
    {
        if (!_isBlocked)
            action();
    }

    /// <summary>Where the title would be cut, months have their short names.</summary>
    private void Fit()
    {
        // Starts from the long names each time, so that a bar that has grown wider gets them back.
        _style = DateTimeFormatterStyle.Long;
        PlaceArrows();
        // The title's right border was just set by PlaceArrows, so this measures the room that the
        // long names leave.
        if (_width > 0 && TitleText.GetTextSizeSimple(TitleText.Text).X > _width - TitleText.BorderMin.X - TitleText.BorderMax.X)
        {
            _style = DateTimeFormatterStyle.Medium;
            PlaceArrows();
        }

        // Writes the date again, as the style may have changed.
        UpdateDate(SkyParams);
    }

    /// <summary>The arrows stay where they are from month to month.</summary>
    private void PlaceArrows()
    {
        if (DateButton.Normal?.Find("title")?.Get<SpriteText>() is not { } text)
            return;
        // Styles come before measuring, because the font size decides the width.
        UIUtils.ChangeStyleRecursively(DateButton.SceneObject, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
        var (date, width) = (SkyParams.Date(), 0f);
        // The widest of the year's twelve names sets the button's width, whichever month is shown.
        for (var month = 1; month <= 12; month++)
        {
            var shown = AstroDateFormatter.FormatYearMonth(new(date.Year, month, 1, date.TimeZone), _style).FirstLetterToUpper();
            width = Math.Max(width, text.GetTextSizeSimple(shown).X);
        }

        width = EvenSize(width);
        DateButton.DesignSize = DateButton.DesignSize with { X = width };
        // Goes from the right edge to the left. With a ButtonSpace of 10, a date 120 wide and
        // other buttons of 30, the borders are 10, 40, 160 and 190, and the title ends at 220.
        var right = ButtonSpace;
        foreach (var button in (ReadOnlySpan<Button>)[NextButton, DateButton, PrevButton, ResetButton])
        {
            button.BorderMax = button.BorderMax with { X = right };
            right += button.DesignSize.X;
        }

        TitleText.BorderMax = TitleText.BorderMax with { X = right };
    }
}
