using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>One line with the shown date, arrows to its neighbours, the way back to today, and the switch of the larger view below it.</summary>
/// <remarks>It only tells what was tapped; the owner moves the date and shows it with <see cref="UpdateDate"/>.</remarks>
public class DateBar : Control
{
    public delegate void PrevNextClickDelegate(int index);
    public delegate void OpenGridDelegate();
    public delegate void ResetClickDelegate();
    public delegate void DateClickDelegate(double jd, bool now);

    // A late day of two digits: no other of its month is wider.
    private const int WideDay = 25;

    private SkyParams _minDate;
    private SkyParams _maxDate;
    private SkyParams _skyParamsInBar;
    private DateTimeFormatterStyle _style = DateTimeFormatterStyle.Long;
    private float _leastWidth;
    private float _textWidth;
    private bool _showsMonth;

    /// <summary>1 for the arrow to the date before, -1 for the one after.</summary>
    public event PrevNextClickDelegate? PrevNextClick;
    public event OpenGridDelegate? OpeGrid;
    public event ResetClickDelegate? ResetClick;

    /// <summary>The user has chosen a date in the dialog.</summary>
    public event DateClickDelegate? DateClick;

    public Button? PrevButton { get; set; }
    public Button? NextButton { get; set; }
    public SpriteText? DateTextNormal { get; set; }
    public SpriteText? DateTextPressed { get; set; }
    public Button? DateButton { get; set; }
    public Button? ResetDate { get; set; }

    /// <summary>Opens the larger view.</summary>
    public Button? OpenGridDots { get; set; }

    /// <summary>Closes it.</summary>
    public Button? OpenGridLines { get; set; }

    /// <summary>Between the date and the arrows, in points.</summary>
    public float ButtonSpace { get; set; }
    public SkyParams SkyParamsInBar => _skyParamsInBar;

    /// <summary>It shows today, or this month.</summary>
    public bool IsNow { get; set; }

    public void Init(SkyParams minDate, SkyParams maxDate, SkyParams skyParamsInBar) =>
        (_minDate, _maxDate, _skyParamsInBar) = (minDate, maxDate, skyParamsInBar);

    /// <param name="todayJd">What counts as today.</param>
    /// <param name="isShownCalendar">Shows the month instead of the day.</param>
    /// <param name="isShownDateControl">The larger view is open.</param>
    public void UpdateDate(SkyParams skyParams, double todayJd, SkyParams min, SkyParams max, bool isShownCalendar, bool isShownDateControl)
    {
        Init(min, max, skyParams);
        _showsMonth = isShownCalendar;
        ShowDate();
        var date = DateOf(skyParams);
        var now = new AstroDate(todayJd, date.TimeZone);
        IsNow = MonthOf(now) == MonthOf(date) && (isShownCalendar || now.Day == date.Day);
        ResetDate?.SetActive(!IsNow);
        OpenGridDots?.SetActive(!isShownDateControl);
        OpenGridLines?.SetActive(isShownDateControl);
        PrevButton?.SetActive(MonthOf(DateOf(min)).CompareTo(MonthOf(date)) < 0);
        NextButton?.SetActive(MonthOf(date).CompareTo(MonthOf(DateOf(max))) < 0);
    }

    public void SetDateTextAlpha(float value)
    {
        if (DateTextNormal != null)
            DateTextNormal.Alpha = value;
    }

    /// <summary>Where the widest date doesn't fit, months have their short names, and at last numbers.</summary>
    /// <param name="room">In points.</param>
    public void Fit(float room)
    {
        var before = _style;
        foreach (var style in (ReadOnlySpan<DateTimeFormatterStyle>)[DateTimeFormatterStyle.Long, DateTimeFormatterStyle.Medium, DateTimeFormatterStyle.Short])
        {
            _style = style;
            PlaceArrows();
            if (DesignSize.X <= room)
                break;
        }

        if (_style != before)
            ShowDate();
    }

    public override void OnLayout()
    {
        base.OnLayout();
        if (_textWidth == 0)
            PlaceArrows();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        Connect(true);
    }

    protected override void OnDestroy()
    {
        Connect(false);
        base.OnDestroy();
    }

    private static AstroDate DateOf(SkyParams moment) => new(moment.Jd, moment.TimeZone ?? AstronomyTimeZoneInfo.Utc);
    private static (int Year, int Month) MonthOf(AstroDate date) => (date.Year, date.Month);

    private void ShowDate()
    {
        var date = DateOf(_skyParamsInBar);
        var text = _showsMonth ? AstroDateFormatter.FormatYearMonth(date, _style) : AstroDateFormatter.FormatDate(date, _style);
        DateTextNormal?.Text = text;
        DateTextPressed?.Text = text;
    }

    private void PlaceArrows()
    {
        if (DateTextNormal == null)
            return;
        _textWidth = 0;
        var shown = DateOf(_skyParamsInBar);
        for (var month = 1; month <= 12; month++)
        {
            var text = AstroDateFormatter.FormatDate(new AstroDate(shown.Year, month, WideDay, shown.TimeZone), _style);
            _textWidth = Math.Max(_textWidth, DateTextNormal.GetTextSizeSimple(text).X);
        }

        // The arrows stand in the middle, and are pushed aside by the width of the date.
        if (PrevButton != null)
            PrevButton.BorderMax = PrevButton.BorderMax with { X = _textWidth + ButtonSpace };
        if (NextButton != null)
            NextButton.BorderMax = NextButton.BorderMax with { X = -(_textWidth + ButtonSpace) };
        if (DateButton != null)
            DateButton.DesignSize = DateButton.DesignSize with { X = _textWidth };

        // What stands at its ends makes room for long dates.
        if (_leastWidth == 0)
            _leastWidth = DesignSize.X;
        DesignSize = DesignSize with { X = Math.Max(_style == DateTimeFormatterStyle.Long ? _leastWidth : 0, _textWidth + (2 * ButtonSpace)) };
    }

    private void Connect(bool isOn)
    {
        foreach (var (button, action) in (ReadOnlySpan<(Button?, Action<Button>)>)[(PrevButton, OnPrevNextClick), (NextButton, OnPrevNextClick),
            (DateButton, OnOpenSetDateTimeAlert), (ResetDate, OnResetDateClick), (OpenGridDots, OnOpenGridClick), (OpenGridLines, OnOpenGridClick)])
        {
            if (button == null)
                continue;
            if (isOn)
                button.OnButtonClick += action;
            else
                button.OnButtonClick -= action;
        }
    }

    private void OnPrevNextClick(Button who) => PrevNextClick?.Invoke(who == PrevButton ? 1 : -1);
    private void OnResetDateClick(Button who) => ResetClick?.Invoke();
    private void OnOpenGridClick(Button who) => OpeGrid?.Invoke();

    // The drums don't follow the clock until "Now" is pressed: after midnight the night of the evening before is still the one that is shown.
    private void OnOpenSetDateTimeAlert(Button who) =>
        ServiceInitializer.Instance<IDateTimeAlertController>()?.SetDate(_skyParamsInBar, (success, chosen, now) =>
    {
        if (success)
            DateClick?.Invoke(chosen.Jd, now);
    }, isNow: false, _minDate, _maxDate);
}
