using Ostrel.NoctovaPro.Settings;

namespace Ostrel.NoctovaPro;

/// <summary>Date and time of the time machine. In the full view each field is a tab, and the chosen one is the unit of the scale below.</summary>
public partial class TimeTabControl : TabControl
{
    private bool _needToUpdateOffsets = true;
    private bool _needLayuot;
    private bool _init;
    private float _tabViewAlpha = 1;
    private float _fittedWidth;
    private bool? _isYearShort;
    private BoolState? _tmSeconds;
    private DateText? _dateText;

    public delegate void ModeSelectedDelegate(TimeTabControl who, TimePickMode mode, bool withClick);

    /// <summary>A unit was chosen.</summary>
    public event ModeSelectedDelegate? ModeSelected;

    public DynamicTimeTab year { get; set; } = null!;
    public DynamicTimeTab month { get; set; } = null!;
    public DynamicTimeTab day { get; set; } = null!;
    public DynamicTimeTab hour { get; set; } = null!;
    public DynamicTimeTab minute { get; set; } = null!;
    public DynamicTimeTab second { get; set; } = null!;
    public StaticTimeTab colon1 { get; set; } = null!;
    public StaticTimeTab colon2 { get; set; } = null!;
    public StaticTimeTab amPm { get; set; } = null!;

    /// <summary>Keys of the style sheet.</summary>
    public string normalFontSizeTag { get; set; } = "TitleSize";
    public string reducedFontSizeTag { get; set; } = "TextSize";

    /// <summary>For large letters, a clock of 12 hours and seconds in a narrow window.</summary>
    public string smallestFontSizeTag { get; set; } = "CaptionSize";

    /// <summary>The widest tabs, in points between text and tab; below 0 the tab is wider than its text.</summary>
    public int maxSubstrateBorder { get; set; } = -9;

    /// <summary>The narrowest.</summary>
    public int minSubstrateBorder { get; set; } = -2;

    /// <summary>What it shows. An equal date changes nothing.</summary>
    public DateText DateText
    {
        set
        {
            if (_dateText is { } shown && shown.Equals(value))
                return;
            Init();
            var hadHalves = _dateText?.AmPmText != null;
            _dateText = value;
            ShowParts();
            if (hadHalves != (value.AmPmText != null) | FitYear())
                _needToUpdateOffsets = true;
            _needLayuot = true;
        }
    }

    /// <summary>1 for the full view, 0 for the small one.</summary>
    public float TabViewAlpha
    {
        get => _tabViewAlpha;
        set
        {
            if (value == _tabViewAlpha)
                return;
            _tabViewAlpha = value;
            ShowView();
            Place();
        }
    }

    private bool HasSeconds => _tmSeconds?.Value == true;
    private static bool HasHalves => Device.Is12HourFormat;

    public TimePickMode GetSelectedMode() => Selected switch
    {
        "year" => TimePickMode.Year,
        "month" => TimePickMode.Month,
        "day" => TimePickMode.Day,
        "hour" => TimePickMode.Hour,
        "second" => TimePickMode.Second,
        _ => TimePickMode.Minute,
    };

    public void SetActiveSeconds(bool active)
    {
        second.SetActive(active);
        colon2.SetActive(active);
    }

    public override void OnLayout()
    {
        base.OnLayout();
        var width = Size(true).X;
        if (width != _fittedWidth)
            _needToUpdateOffsets = true;
        if (!_needLayuot && !_needToUpdateOffsets)
            return;
        _needLayuot = false;
        Init();
        if (_needToUpdateOffsets && width > 0)
        {
            (_needToUpdateOffsets, _fittedWidth) = (false, width);
            SetOffsets(width);
        }

        if (_dateText is { } date)
        {
            (year.Text, month.Text, day.Text) = (date.Year, date.Month, date.Day);
            (hour.Text, minute.Text, second.Text, amPm.Text) = (date.Hour, date.Minute, date.Second, date.AmPmText ?? "");
        }

        ArrangeSmallView(width);
        Place();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        Init();
    }

    protected override void Ended()
    {
        if (_tmSeconds != null)
            _tmSeconds.ValueChanged -= OnSettingsChanged;
        if (Orientation.HasInstance)
            Orientation.Instance!.OrientationChanged -= OnOrientationChanged;
        Styles.Instance.OnModeChanged -= OnOrientationChanged;
        base.Ended();
    }

    protected override void OnButtonClick(Button sender)
    {
        base.OnButtonClick(sender);
        ModeSelected?.Invoke(this, GetSelectedMode(), true);
    }

    private void Init()
    {
        if (_init)
            return;
        _init = true;
        if (Orientation.Instance is { } orientation)
            orientation.OrientationChanged += OnOrientationChanged;
        Styles.Instance.OnModeChanged += OnOrientationChanged;
        _tmSeconds = ServiceInitializer.Instance<IUISettings>()?.TimeMachineWithSeconds;
        if (_tmSeconds != null)
            _tmSeconds.ValueChanged += OnSettingsChanged;

        FitYear();
        month.DefaultText = Enumerable.Range(1, 12).Select(DateTimeFormatter.FormatMonthInDate).MaxBy(month.GetTextWidth)!;
        day.DefaultText = DateText.DefaultDay;
        hour.DefaultText = minute.DefaultText = second.DefaultText = DateText.DefaultDoubleDigitNumber;
        amPm.DefaultText = Wider(amPm.GetTextWidth, DateText.AMstring, DateText.PMstring);
        ShowParts();
        ShowView();

    }

    /// <summary>Years before Christ are the widest. In front they always have their room; between day and hour they get it when they are shown.</summary>
    /// <returns>Whether that is another one than before.</returns>
    private bool FitYear()
    {
        var isShort = DateTimeFormatter.IsDayFirst && _dateText is not { HasEra: true };
        if (isShort == _isYearShort)
            return false;
        _isYearShort = isShort;
        year.DefaultText = isShort ? DateText.DefaultYear : Wider(year.GetTextWidth, DateText.DefaultBcYear, DateText.DefaultAdYear);
        return true;
    }

    private static string Wider(Func<string, float> width, string first, string other) => width(first) > width(other) ? first : other;

    private void ShowView()
    {
        foreach (var tab in (ReadOnlySpan<DynamicTimeTab>)[year, month, day, hour, minute, second])
            tab.TabAlpha = _tabViewAlpha;
        foreach (var part in (ReadOnlySpan<StaticTimeTab>)[colon1, colon2, amPm])
            part.TabAlpha = _tabViewAlpha;
    }

    private void ShowParts()
    {
        SetActiveSeconds(HasSeconds);
        amPm.SetActive(HasHalves);
    }

    private void OnOrientationChanged() => _needToUpdateOffsets = true;

    private void OnSettingsChanged()
    {
        _needToUpdateOffsets = true;
        if (!HasSeconds && GetSelectedMode() == TimePickMode.Second)
        {
            SelectElement(minute, false);
            ModeSelected?.Invoke(this, TimePickMode.Minute, true);
        }

        ShowParts();
    }
}
