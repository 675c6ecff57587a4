/*
 * Holds the state of the date and time fields and decides when they are measured and placed again.
 * Setters and event handlers mostly store a value and raise a flag; OnLayout does the work: it
 * fits the tabs if needed, writes the texts, arranges the small view and places everything.
 * Changing TabViewAlpha skips this and only blends places already known. Init sets the templates
 * that tab widths are measured from, and Ended takes its subscriptions back.
 */
using Ostrel.NoctovaPro.Settings;

namespace Ostrel.NoctovaPro;

/// <summary>Date and time of the time machine. In the full view each field is a tab, and the chosen one is the unit of the scale below.</summary>
public partial class TimeTabControl : TabControl
{
    /// <summary>
    /// Tab sizes and full places are out of date. Raised by a new width, style, orientation, clock
    /// format, year template or seconds setting.
    /// </summary>
    private bool _needToUpdateOffsets = true;
    /// <summary>
    /// The weaker flag: texts and the small view are set anew, while the tabs keep their sizes.
    /// </summary>
    private bool _needsLayout;
    private bool _init;
    private float _tabViewAlpha = 1;
    private float _fittedWidth;
    private bool? _isYearShort;
    private BoolState? _tmSeconds;
    private DateText? _dateText;

    public delegate void ModeSelectedDelegate(TimeTabControl who, TimePickMode mode, bool withClick);

    /// <summary>A unit was chosen.</summary>
    public event ModeSelectedDelegate? ModeSelected;

    public DynamicTimeTab Year { get; set; } = null!;
    public DynamicTimeTab Month { get; set; } = null!;
    public DynamicTimeTab Day { get; set; } = null!;
    public DynamicTimeTab Hour { get; set; } = null!;
    public DynamicTimeTab Minute { get; set; } = null!;
    public DynamicTimeTab Second { get; set; } = null!;
    public StaticTimeTab Colon1 { get; set; } = null!;
    public StaticTimeTab Colon2 { get; set; } = null!;
    public StaticTimeTab AmPm { get; set; } = null!;

    /// <summary>Keys of the style sheet.</summary>
    public string NormalFontSizeTag { get; set; } = "TitleSize";
    public string ReducedFontSizeTag { get; set; } = "TextSize";

    /// <summary>For large letters, a clock of 12 hours and seconds in a narrow window.</summary>
    public string SmallestFontSizeTag { get; set; } = "CaptionSize";

    /// <summary>The widest tabs, in points between text and tab; below 0 the tab is wider than its text.</summary>
    public int MaxSubstrateBorder { get; set; } = -9;

    /// <summary>The narrowest.</summary>
    public int MinSubstrateBorder { get; set; } = -2;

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
            // The single | matters: FitYear changes the template and has to run even if the left
            // side is already true. It reads _dateText, so the new date is stored before.
            if (hadHalves != (value.AmPmText != null) | FitYear())
                _needToUpdateOffsets = true;
            _needsLayout = true;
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

    /// <summary>
    /// No selection or an unknown key counts as Minute.
    /// </summary>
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
        // Only shows or hides; widths and places go by HasSeconds.
        Second.SetActive(active);
        Colon2.SetActive(active);
    }

    public override void OnLayout()
    {
        base.OnLayout();
        var width = Size(true).X;
        if (width != _fittedWidth)
            _needToUpdateOffsets = true;
        if (!_needsLayout && !_needToUpdateOffsets)
            return;
        _needsLayout = false;
        Init();
        // At width 0 the flag stays up, so a later layout fits the tabs. Texts and the small view
        // are set all the same.
        if (_needToUpdateOffsets && width > 0)
        {
            (_needToUpdateOffsets, _fittedWidth) = (false, width);
            SetOffsets(width);
        }

        if (_dateText is { } date)
        {
            (Year.Text, Month.Text, Day.Text) = (date.Year, date.Month, date.Day);
            (Hour.Text, Minute.Text, Second.Text, AmPm.Text) = (date.Hour, date.Minute, date.Second, date.AmPmText ?? "");
        }

        // Measures the texts just assigned and the tab widths left by SetOffsets, so it has to
        // follow both.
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
        // Takes back what Init subscribed to, or those objects would go on calling this control.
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
        // OnCreate, OnLayout, PreferredWidth and the DateText setter all call this, whichever
        // comes first. The guard keeps handlers from being added twice.
        if (_init)
            return;
        _init = true;
        if (Orientation.Instance is { } orientation)
            orientation.OrientationChanged += OnOrientationChanged;
        Styles.Instance.OnModeChanged += OnOrientationChanged;
        // Needed before ShowParts, which reads HasSeconds from it. Without the service seconds
        // stay hidden.
        _tmSeconds = ServiceInitializer.Instance<IUISettings>()?.TimeMachineWithSeconds;
        if (_tmSeconds != null)
            _tmSeconds.ValueChanged += OnSettingsChanged;

        FitYear();
        // The widest of the twelve as measured, so the tab keeps its width whichever month is
        // shown.
        Month.DefaultText = Enumerable.Range(1, 12).Select(DateTimeFormatter.FormatMonthInDate).MaxBy(Month.GetTextWidth)!;
        Day.DefaultText = DateText.DefaultDay;
        Hour.DefaultText = Minute.DefaultText = Second.DefaultText = DateText.DefaultDoubleDigitNumber;
        AmPm.DefaultText = Wider(AmPm.GetTextWidth, DateText.AMstring, DateText.PMstring);
        ShowParts();
        ShowView();

    }

    /// <summary>Years before Christ are the widest. In front they always have their room; between day and hour they get it when they are shown.</summary>
    /// <returns>Whether that is another one than before.</returns>
    private bool FitYear()
    {
        // With the day first, no date yet or one without an era takes the short template; with the
        // year first it is the wide one either way. _isYearShort begins as null, so the first call
        // sets a template and returns true.
        var isShort = DateTimeFormatter.IsDayFirst && _dateText is not { HasEra: true };
        if (isShort == _isYearShort)
            return false;
        _isYearShort = isShort;
        Year.DefaultText = isShort ? DateText.DefaultYear : Wider(Year.GetTextWidth, DateText.DefaultBcYear, DateText.DefaultAdYear);
        return true;
    }

    private static string Wider(Func<string, float> width, string first, string other) => width(first) > width(other) ? first : other;

    private void ShowView()
    {
        foreach (var tab in (ReadOnlySpan<DynamicTimeTab>)[Year, Month, Day, Hour, Minute, Second])
            tab.TabAlpha = _tabViewAlpha;
        foreach (var part in (ReadOnlySpan<StaticTimeTab>)[Colon1, Colon2, AmPm])
            part.TabAlpha = _tabViewAlpha;
    }

    private void ShowParts()
    {
        SetActiveSeconds(HasSeconds);
        AmPm.SetActive(HasHalves);
    }

    /// <summary>
    /// Serves changes of style too. The measuring waits for the next OnLayout.
    /// </summary>
    private void OnOrientationChanged() => _needToUpdateOffsets = true;

    private void OnSettingsChanged()
    {
        _needToUpdateOffsets = true;
        // The unit chosen is about to be hidden, so the choice moves to minutes. Listeners are
        // told here, as no button click does it.
        if (!HasSeconds && GetSelectedMode() == TimePickMode.Second)
        {
            SelectElement(Minute, false);
            ModeSelected?.Invoke(this, TimePickMode.Minute, true);
        }

        ShowParts();
    }
}
