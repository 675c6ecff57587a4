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

    public Button? prevButton { get; set; }
    public Button? nextButton { get; set; }
    public SpriteText? dateTextNormal { get; set; }
    public SpriteText? dateTextPressed { get; set; }
    public Button? dateButton { get; set; }
    public Button? resetDate { get; set; }

    /// <summary>Opens the larger view.</summary>
    public Button? openGridDots { get; set; }

    /// <summary>Closes it.</summary>
    public Button? openGridLines { get; set; }

    /// <summary>Between the date and the arrows, in points.</summary>
    public float buttonSpace { get; set; }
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
        var now = new AstroDate(todayJd, date.timeZone);
        IsNow = MonthOf(now) == MonthOf(date) && (isShownCalendar || now.day == date.day);
        resetDate?.SetActive(!IsNow);
        openGridDots?.SetActive(!isShownDateControl);
        openGridLines?.SetActive(isShownDateControl);
        prevButton?.SetActive(MonthOf(DateOf(min)).CompareTo(MonthOf(date)) < 0);
        nextButton?.SetActive(MonthOf(date).CompareTo(MonthOf(DateOf(max))) < 0);
    }

    public void SetDateTextAlpha(float value)
    {
        if (dateTextNormal != null)
            dateTextNormal.alpha = value;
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
    private static (int Year, int Month) MonthOf(AstroDate date) => (date.year, date.month);

    private void ShowDate()
    {
        var date = DateOf(_skyParamsInBar);
        var text = _showsMonth ? AstroDateFormatter.FormatYearMonth(date, _style) : AstroDateFormatter.FormatDate(date, _style);
        dateTextNormal?.Text = text;
        dateTextPressed?.Text = text;
    }

    private void PlaceArrows()
    {
        if (dateTextNormal == null)
            return;
        _textWidth = 0;
        var shown = DateOf(_skyParamsInBar);
        for (var month = 1; month <= 12; month++)
        {
            var text = AstroDateFormatter.FormatDate(new AstroDate(shown.year, month, WideDay, shown.timeZone), _style);
            _textWidth = Math.Max(_textWidth, dateTextNormal.GetTextSizeSimple(text).X);
        }

        // The arrows stand in the middle, and are pushed aside by the width of the date.
        if (prevButton != null)
            prevButton.BorderMax = prevButton.BorderMax with { X = _textWidth + buttonSpace };
        if (nextButton != null)
            nextButton.BorderMax = nextButton.BorderMax with { X = -(_textWidth + buttonSpace) };
        if (dateButton != null)
            dateButton.DesignSize = dateButton.DesignSize with { X = _textWidth };

        // What stands at its ends makes room for long dates.
        if (_leastWidth == 0)
            _leastWidth = DesignSize.X;
        DesignSize = DesignSize with { X = Math.Max(_style == DateTimeFormatterStyle.Long ? _leastWidth : 0, _textWidth + (2 * buttonSpace)) };
    }

    private void Connect(bool isOn)
    {
        foreach (var (button, action) in (ReadOnlySpan<(Button?, Action<Button>)>)[(prevButton, OnPrevNextClick), (nextButton, OnPrevNextClick),
            (dateButton, OnOpenSetDateTimeAlert), (resetDate, OnResetDateClick), (openGridDots, OnOpenGridClick), (openGridLines, OnOpenGridClick)])
        {
            if (button == null)
                continue;
            if (isOn)
                button.OnButtonClick += action;
            else
                button.OnButtonClick -= action;
        }
    }

    private void OnPrevNextClick(Button who) => PrevNextClick?.Invoke(who == prevButton ? 1 : -1);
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
