using Ostrel.NoctovaPro.Notifications;
using Ostrel.Sky;
using static Ostrel.AstroConstants;

namespace Ostrel.NoctovaPro;

/// <summary>Moves the time of a clock: by an endless scale in a unit of the user's choice, by a date, or back to now.</summary>
/// <remarks>
/// What the clock does without it is followed too.
/// On the scale, position 0 is the beginning of the unit in which the time lay when it was last set up.
/// </remarks>
public partial class TimeMachine : Control
{
    private const double Millisecond = 1.1574074074074074e-8;

    /// <summary>In days: the least change that is told.</summary>
    private const double LeastChange = 1e-6;

    private IntervalJd? _intervalJd;
    private IViewState? _screen;
    private ITimeProvider? _timeProvider;
    private double _lastMinJd;
    private double _lastMaxJd;
    private double _unitStart;
    private double _unitStep = 1;
    private double _prevReloadJd;
    private double _placedJd;
    private double _prevJdSpeed;
    private bool _AmPm;
    private bool _skipOnTimeChanged;
    private bool _init;
    private bool _canRemind;

    // Where the last one led. As long as the clock stands there, the next step still knows the hour that the clocks have skipped.
    private AstroDate _step;

    // Where the wheel or the keys began, and how many steps they have led from there: so they come back to a day that the months between lack.
    private (AstroDate From, AstroDate To, int Count, TimePickMode Unit) _notched;

    public delegate void TimeChangedEventHandler(double jd);
    public delegate void NotificationSetEventHandler(double jd);
    public delegate void SpinnerStoppedDelegate();
    public delegate void NotificationDisableDelegate();

    /// <summary>The user has moved the time.</summary>
    public event TimeChangedEventHandler? TimeChanged;

    /// <summary>The user asks for a reminder at this moment.</summary>
    public event NotificationSetEventHandler? NotificationSet;
    public event SpinnerStoppedDelegate? SpinnerStopped;

    /// <summary>The bell was tapped for a moment that is over.</summary>
    public event NotificationDisableDelegate? NotificationDisabled;

    /// <summary>Begins in the small view.</summary>
    public bool compactMode { get; set; }

    /// <summary>Tells the sky's clock the speed of the scale in every frame.</summary>
    public bool syncWithTimeManager { get; set; }

    /// <summary>Points of the scale for one unit.</summary>
    public float spinnerSegmentWidth { get; set; } = 60;

    public ButtonDisabled datePick { get; set; } = null!;
    public ButtonDisabled upReset { get; set; } = null!;
    public ButtonDoubleState upBell { get; set; } = null!;
    public TimeMachineButtonController topRightButtonController { get; set; } = null!;
    public TimeMachineAnimator animator { get; set; } = null!;
    public TimeTabContainer timeTabContainer { get; set; } = null!;
    public Spinner timeSpinner { get; set; } = null!;
    public CalendarSpinner calendarSpinner { get; set; } = null!;

    /// <summary>The clock that it moves and follows.</summary>
    public virtual ITimeProvider? TimeProvider
    {
        get => _timeProvider;
        set
        {
            if (_timeProvider != null)
                _timeProvider.TimeChanged -= OnTimeChanged;
            _timeProvider = value;
            if (value == null)
                return;
            value.TimeChanged += OnTimeChanged;
            Init();
            topRightButtonController.Init(value, animator);
            ReloadView();
        }
    }

    /// <summary>The chosen unit.</summary>
    public TimePickMode Mode => timeTabContainer.TimeTab.GetSelectedMode();

    /// <summary>Chooses a unit by the name of its tab, such as "minute"; other names are ignored.</summary>
    public string SelectedMode
    {
        set
        {
            if (!timeTabContainer.TimeTab.IsElementExists(value))
                return;
            timeTabContainer.TimeTab.SelectElement(value, false);
            OnModeSelected(null, Mode, false);
        }
    }

    /// <summary>Goes on with a screen's clock, in the unit that was chosen there, and keeps the next choice in its state.</summary>
    /// <param name="usualUnit">For a screen on which nobody has chosen one.</param>
    public void Follow(IViewState screen, string usualUnit = "hour")
    {
        _screen = null;
        TimeProvider = screen.TimeProvider;
        SelectedMode = screen.TimeUnit ?? usualUnit;
        _screen = screen;
    }

    /// <summary>Days a second at which the scale runs.</summary>
    public double JdSpeed => timeSpinner.sliderSpeed / timeSpinner.repeat_pos * TimeStep(Mode);
    public bool IsSpinnerInsideBorders => timeSpinner.minimalPos <= timeSpinner.sliderPos && timeSpinner.sliderPos <= timeSpinner.maximalPos;

    /// <summary>What it takes of the screen's height, borders included, in points.</summary>
    public float Height => DesignSize.Y + BorderMax.Y + BorderMin.Y;

    private AstroDate LocalDate
    {
        get
        {
            var date = new AstroDate(_timeProvider!.Jd, _timeProvider.TimeZone);
            return date == _step && Equals(date.timeZone, _step.timeZone) ? _step : date;
        }
    }

    /// <summary>In units.</summary>
    private double TimeSpinnerPosition
    {
        get => timeSpinner.sliderPos / timeSpinner.repeat_pos;
        set => timeSpinner.sliderPos = timeSpinner.repeat_pos * value;
    }

    /// <summary>Shows the clock's time anew and stops the scale.</summary>
    public void ReloadView()
    {
        if (_timeProvider == null)
            return;
        ResetStates(true);
        timeSpinner.Stop();
    }

    /// <summary>Stops the scale.</summary>
    public void Stop() => timeSpinner.Stop();
    public void EnableDatePick(bool enable) => datePick.Enabled = enable;

    /// <summary>Days for one unit; a year has 365, a month as many as the shown one.</summary>
    public double TimeStep(TimePickMode mode)
    {
        switch (mode)
        {
            case TimePickMode.Month when _timeProvider != null:
                var date = LocalDate;
                return AstroDate.DaysInMonth(date.year, date.month);
            case TimePickMode.Day:
                return 1;
            case TimePickMode.Hour:
                return 1 / 24.0;
            case TimePickMode.Minute:
                return 1 / 1440.0;
            case TimePickMode.Second:
                return Second;
            default:
                return 365;
        }
    }

    /// <summary>The beginning of the local unit in which a moment lies.</summary>
    public double JdStartOf(TimePickMode mode, double jd)
    {
        var zone = _timeProvider!.TimeZone;
        var date = new AstroDate(jd, zone);
        return mode switch
        {
            TimePickMode.Year => new AstroDate(date.year, 1, 1, zone).jd,
            TimePickMode.Month => new AstroDate(date.year, date.month, 1, zone).jd,
            TimePickMode.Day => date.Date.jd,
            TimePickMode.Hour => date.StartOfHour.jd,
            TimePickMode.Minute => date.StartOfMinute.jd,
            TimePickMode.Second => date.StartOfSecond.jd,
            _ => _timeProvider.Jd,
        };
    }

    /// <summary>Only for the wheel, where that turns the scale.</summary>
    public override bool IsScrollable => timeSpinner.OnNotches != null;

    /// <summary>It turns the scale from above the numbers too.</summary>
    public override void OnWheel(float wheel)
    {
        if (!IsScrollable)
            base.OnWheel(wheel);
        else if (animator.Progress > 0)
            timeSpinner.OnWheel(wheel);
    }

    /// <summary>So do arrow keys, wherever in it the keyboard is: right and up lead into the future.</summary>
    public override bool OnKey(Key key)
    {
        var notches = key switch { Key.Left or Key.Down => 1, Key.Right or Key.Up => -1, _ => 0 };
        if (notches == 0 || animator.Progress == 0)
            return false;
        OnNotches(notches);
        return true;
    }

    public override void Layout(Control? parent)
    {
        animator.LayoutTimeMachine(parent);
        topRightButtonController.EnableButton(true);
        if (!_canRemind && ServiceInitializer.Instance<IReminderAlertController>() != null && ServiceInitializer.Instance<INotificationProvider>() != null)
            SetCanRemind(true);
        if (_timeProvider is { } clock)
        {
            upReset.Enabled = !clock.Now && clock.InRange(clock.NowJd);
            upBell.Enabled = clock.Jd > clock.NowJd;
        }

        base.Layout(parent);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        Init();
        UIUtils.ChangeStyleRecursively(SceneObject, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
        if (compactMode)
            animator.ToCompactView(true, true);
        else
            animator.ToFullView(true, true);
    }

    protected override void OnUpdate()
    {
        if (_timeProvider == null)
            return;
        if (_AmPm != Device.Is12HourFormat)
        {
            // The desktop may answer after this was made, and has a switch besides.
            _AmPm = !_AmPm;
            ReloadView();
        }

        Settle();
        var speed = JdSpeed;
        if (speed == 0 && _prevJdSpeed != 0)
            SpinnerStopped?.Invoke();
        _prevJdSpeed = speed;
        if (syncWithTimeManager && ServiceInitializer.Instance<ITimeManager>() is { NowMode: false } manager)
            manager.JdSpeed = speed;
    }

    protected override void OnDestroy()
    {
        if (_timeProvider != null)
            _timeProvider.TimeChanged -= OnTimeChanged;
        base.OnDestroy();
    }

    private void Init()
    {
        if (_init)
            return;
        _init = true;
        _AmPm = Device.Is12HourFormat;
        calendarSpinner.DateClicked += OnDateClicked;
        timeTabContainer.ModeSelected += OnModeSelected;
        // On a card the wheel belongs to the text around.
        if (syncWithTimeManager)
            timeSpinner.OnNotches = OnNotches;
        timeSpinner.OnSlided = timeSpinner.OnUpdated = timeSpinner.OnStoped = OnSpinnerChanged;
        datePick.OnButtonClick = upReset.OnButtonClick = upBell.OnButtonClick = topRightButtonController.OnButtonClicked = OnButtonClicked;
        SetCanRemind(false);
    }

    /// <summary>Without the dialog nothing comes of a tap, and without a store no reminder ever comes. Both may be built later than this.</summary>
    private void SetCanRemind(bool canRemind) => (_canRemind, upBell.MouseControl, upBell.alpha) = (canRemind, canRemind, canRemind ? 1 : 0.5f);
}
