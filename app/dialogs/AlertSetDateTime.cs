/*
 * Keeps the drums, the chosen moment and the clock in step. Setting JDTimePick stores place and
 * zone and turns the drums; reading it builds the moment from them again. OnUpdate does the
 * upkeep: while the drums turn it ends the following of the clock and blocks OK, and once they
 * rest it turns them on with the clock if IsNow holds, then checks the limits. The limits are
 * either both set or both null, and the texts are written anew when a mode changes.
 */
using System.Globalization;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>Lets the user turn drums to a date and a time. As long as nobody touches them they can follow the clock.</summary>
public class AlertSetDateTime : Alert
{
    private const string Alerts = "alerts";

    private AstroDate? _minDate;
    private AstroDate? _maxDate;
    private SkyParams _params;
    /// <summary>
    /// The height of the content with the tabs, taken in OnCreate; DrumModeChanger needs it.
    /// </summary>
    private float _height;
    private bool _mayChoose;

    // What the drums were last turned to. They tell neither its seconds nor which one it is of two hours with the same number.
    private AstroDate _turnedTo;

    public AnimatedTabControl TabControl { get; set; } = null!;
    public TimePickView TimePickView { get; set; } = null!;
    public ButtonDisabled TimeResetButton { get; set; } = null!;

    /// <summary>The drums follow the clock.</summary>
    public bool IsNow { get; set; }

    public AlertSetDateTimeTextMode TextMode
    {
        get;
        set
        {
            field = value;
            SetAlertText();
        }
    }

    public DrumMode Mode
    {
        get => TimePickView.Mode;
        set
        {
            TimePickView.Mode = value;
            SetAlertText();
        }
    }

    /// <summary>The user may choose between date and time.</summary>
    public bool DrumModeChanger
    {
        set
        {
            _mayChoose = value;
            TabControl.SetActive(value);
            // Counted from the full height, not from the present one, so hiding the tabs twice
            // doesn't shrink the content twice.
            ContentControl!.DesignSize = ContentControl.DesignSize with { Y = value ? _height : _height - TabControl.DesignSize.Y };
            UpdateLayout();
        }
    }

    /// <summary>What the drums show, at the place and in the zone that were set.</summary>
    public SkyParams JDTimePick
    {
        get => new(Picked.Jd, _params);
        set
        {
            // Comes first, because Turn reads the zone from it.
            _params = value;
            Turn(value.Jd);
        }
    }

    private DrumTimePicker Picker => TimePickView.TimePicker;
    private AstronomyTimeZoneInfo Zone => _params.TimeZone ?? AstronomyTimeZoneInfo.Utc;
    /// <summary>
    /// A bad day counts as turning too, so OnUpdate and CheckTimeLimits build no date from it and
    /// OK stays off.
    /// </summary>
    private bool IsTurning => Picker.IsAnimating || Picker.IsMoving || Picker.IsBadDay;

    private AstroDate Picked
    {
        get
        {
            var (year, month, day, hour, minute) = Picker.Time;
            // While the five numbers match, the stored instant is returned with its seconds:
            // turned to 10:15:42, the drums show 10:15 and this still gives 10:15:42. Turned on to
            // 10:16 it gives 10:16:00.
            if ((year, month, day, hour, minute) == (_turnedTo.Year, _turnedTo.Month, _turnedTo.Day, _turnedTo.Hour, _turnedTo.Minute))
                return _turnedTo;
            return new(year, month, day, hour, minute, 0, Zone);
        }
    }

    /// <summary>Both ends count as allowed, and the years end with them. One alone is refused.</summary>
    public void SetTimeLimits(AstroDate? minDate, AstroDate? maxDate)
    {
        // Two nulls lift the limits. When one alone is given, the former limits stay.
        if (minDate.HasValue == maxDate.HasValue)
            (_minDate, _maxDate) = (minDate, maxDate);
        else
            Log.Error($"limit is null! {minDate}, {maxDate}");
        // The years come from Ends, since in a zone west of Greenwich a limit meant for 1900 can
        // lie in 1899, and the drum would offer a year too many.
        if (_minDate is { } min && _maxDate is { } max && Ends(min, max) is var (first, last, _))
            (Picker.Year.MinIndex, Picker.Year.MaxIndex) = (first.Year, last.Year);
    }

    public void SetAlertText()
    {
        // The title for a time alone appears just when the user can't switch to the date; with
        // tabs the one for both stays.
        Title = Localization.Localize(TextMode != AlertSetDateTimeTextMode.DateTime || Mode == DrumMode.Date ? "DATE_ALERT_TITLE"
            : Mode == DrumMode.Time && !_mayChoose ? "DATETIME_ALERT_TAB_TIME" : "DATETIME_ALERT_TITLE", Alerts);
        Text = _minDate is { } min && _maxDate is { } max ? WriteLimits(min, max) : "";
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        _height = ContentControl!.DesignSize.Y;
        (OkTitle, CancelTitle) = (Localization.Localize("DATETIME_ALERT_OK", Alerts), Localization.Localize("DATETIME_ALERT_CANCEL", Alerts));
        TabControl.Init([Localization.Localize("DATETIME_ALERT_TAB_DATE_TIME", Alerts),
            Localization.Localize("DATETIME_ALERT_TAB_DATE", Alerts), Localization.Localize("DATETIME_ALERT_TAB_TIME", Alerts)]);
        // The name of a tab is read as the number of a DrumMode, so the order of the titles has to
        // follow that enum.
        TabControl.SelectElement("0", false);
        TabControl.OnElementSelected = (_, tab) => SwitchDateTimeDrum(tab.SceneObject.Name);
        TimeResetButton.SetTitle(Localization.Localize("DATETIME_ALERT_NOW", Alerts));
        TimeResetButton.OnButtonClick = _ => ResetTime();
        Picker.TimeChanged = CheckTimeLimits;
        // Otherwise OnUpdate would turn the drums back to the present moment after the user has
        // typed.
        Picker.NumberTyped = () => IsNow = false;
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (IsClosed || IsClosing)
            return;
        if (IsTurning)
        {
            IsNow = TimeResetButton.Enabled = false;
            Enable(false);
            return;
        }

        // Seconds don't count: with 10:15:42 picked, nothing differs at 10:15:58, but at 10:16:00
        // it does, and drums that follow the clock are turned on. Where just dates matter, this
        // happens at midnight in the zone.
        var differs = Cut(Picked.Jd) != Cut(TimeUtils.GetNowJD());
        if (differs && IsNow)
            Turn(TimeUtils.GetNowJD());
        // Offered just when a press would change what is shown and the present moment lies within
        // the limits.
        TimeResetButton.Enabled = differs && !IsNow && IsAllowed(new(TimeUtils.GetNowJD(), Zone));
        CheckTimeLimits();
    }

    /// <summary>The beginning of the minute or the day in which an instant lies.</summary>
    private double Cut(double jd) => TextMode == AlertSetDateTimeTextMode.DateTime && Mode != DrumMode.Date
        ? new AstroDate(jd, Zone).StartOfMinute.Jd : TimeUtils.StartOfDay(jd, Zone);

    private void Turn(double jd)
    {
        // The instant is kept whole while the drums get it without seconds. Picked compares the
        // two, so both have to be set together.
        _turnedTo = new(jd, Zone);
        Picker.Time = (_turnedTo.Year, _turnedTo.Month, _turnedTo.Day, _turnedTo.Hour, _turnedTo.Minute);
    }

    private void ResetTime()
    {
        Turn(TimeUtils.GetNowJD());
        CheckTimeLimits();
        IsNow = true;
    }

    private void CheckTimeLimits()
    {
        // The picker calls this too, perhaps in the middle of a turn; OnUpdate then decides about
        // OK once the drums rest.
        if (!IsTurning)
            Enable(IsAllowed(Picked));
    }

    /// <summary>
    /// Without limits the first test is already true, and any date is allowed.
    /// </summary>
    private bool IsAllowed(AstroDate date) => _minDate is not { } min || _maxDate is not { } max || (date >= min && date <= max);

    /// <summary>Over years nobody asks for the hour, and of whole years only their numbers count.</summary>
    private string WriteLimits(AstroDate min, AstroDate max)
    {
        const double Year = 366;
        var (first, last, isWholeYears) = Ends(min, max);
        // A span of 366 days still gets its hours, so a whole leap year does too; a longer one
        // shows dates alone.
        var hasHours = TextMode == AlertSetDateTimeTextMode.DateTime && max.Jd - min.Jd <= Year;
        return Localization.Localize(isWholeYears ? "DATETIME_ALERT_YEARS" : "DATETIME_ALERT_LIMITS", Alerts)
            .Replace("%{RT_minDate}", Write(first), StringComparison.Ordinal)
            .Replace("%{RT_maxDate}", Write(last), StringComparison.Ordinal);

        string Write(AstroDate date) => isWholeYears ? DateTimeFormatter.FormatYearInDate(date.Year)
            : hasHours ? AstroDateFormatter.Format(date, DateTimeFormatterStyle.Short, DateTimeFormatterStyle.Short)
            : AstroDateFormatter.FormatDate(date, DateTimeFormatterStyle.Short);
    }

    /// <summary>Whole years are those of Greenwich: here they may begin and end hours before or after midnight.</summary>
    private static (AstroDate First, AstroDate Last, bool IsWholeYears) Ends(AstroDate min, AstroDate max)
    {
        // Moving both ends inwards by a day undoes the shift of the zone. Five hours west, 1900 to
        // 2099 runs from 31 December 1899 19:00 to 31 December 2099 19:00; moved, these are 1
        // January 1900 and 30 December 2099, which pass the test. Limits that fail it are returned
        // unmoved.
        var (first, last) = (min.AddDays(1), max.AddDays(-1));
        return first is { Month: 1, Day: <= 2 } && last is { Month: 12, Day: >= 30 } ? (first, last, true) : (min, max, false);
    }

    private void Enable(bool isEnabled) => (OkButton as ButtonDisabled)?.Enabled = isEnabled;

    private void SwitchDateTimeDrum(string tab)
    {
        // Digits alone are accepted, numbers beyond the last mode are ignored, and the present
        // mode isn't set again.
        if (int.TryParse(tab, NumberStyles.None, CultureInfo.InvariantCulture, out var mode) && mode <= (int)DrumMode.Time && (DrumMode)mode != Mode)
            Mode = (DrumMode)mode;
        // Runs even if the mode stays, so a press on a tab stops drums that still roll.
        Picker.StopScrolling();
    }
}
