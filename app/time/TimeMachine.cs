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
    private bool _amPm;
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
    public bool CompactMode { get; set; }

    /// <summary>Tells the sky's clock the speed of the scale in every frame.</summary>
    public bool SyncWithTimeManager { get; set; }

    /// <summary>Points of the scale for one unit.</summary>
    public float SpinnerSegmentWidth { get; set; } = 60;

    public ButtonDisabled DatePick { get; set; } = null!;
    public ButtonDisabled UpReset { get; set; } = null!;
    public ButtonDoubleState UpBell { get; set; } = null!;
    public TimeMachineButtonController TopRightButtonController { get; set; } = null!;
    public TimeMachineAnimator Animator { get; set; } = null!;
    public TimeTabContainer TimeTabContainer { get; set; } = null!;
    public Spinner TimeSpinner { get; set; } = null!;
    public CalendarSpinner CalendarSpinner { get; set; } = null!;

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
            TopRightButtonController.Init(value, Animator);
            ReloadView();
        }
    }

    /// <summary>The chosen unit.</summary>
    public TimePickMode Mode => TimeTabContainer.TimeTab.GetSelectedMode();

    /// <summary>Chooses a unit by the name of its tab, such as "minute"; other names are ignored.</summary>
    public string SelectedMode
    {
        set
        {
            if (!TimeTabContainer.TimeTab.IsElementExists(value))
                return;
            TimeTabContainer.TimeTab.SelectElement(value, false);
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
    public double JdSpeed => TimeSpinner.SliderSpeed / TimeSpinner.RepeatPos * TimeStep(Mode);
    public bool IsSpinnerInsideBorders => TimeSpinner.MinimalPos <= TimeSpinner.SliderPos && TimeSpinner.SliderPos <= TimeSpinner.MaximalPos;

    /// <summary>What it takes of the screen's height, borders included, in points.</summary>
    public float Height => DesignSize.Y + BorderMax.Y + BorderMin.Y;

    private AstroDate LocalDate
    {
        get
        {
            var date = new AstroDate(_timeProvider!.Jd, _timeProvider.TimeZone);
            return date == _step && Equals(date.TimeZone, _step.TimeZone) ? _step : date;
        }
    }

    /// <summary>In units.</summary>
    private double TimeSpinnerPosition
    {
        get => TimeSpinner.SliderPos / TimeSpinner.RepeatPos;
        set => TimeSpinner.SliderPos = TimeSpinner.RepeatPos * value;
    }

    /// <summary>Shows the clock's time anew and stops the scale.</summary>
    public void ReloadView()
    {
        if (_timeProvider == null)
            return;
        ResetStates(true);
        TimeSpinner.Stop();
    }

    /// <summary>Stops the scale.</summary>
    public void Stop() => TimeSpinner.Stop();
    public void EnableDatePick(bool enable) => DatePick.Enabled = enable;

    /// <summary>Days for one unit; a year has 365, a month as many as the shown one.</summary>
    public double TimeStep(TimePickMode mode)
    {
        switch (mode)
        {
            case TimePickMode.Month when _timeProvider != null:
                var date = LocalDate;
                return AstroDate.DaysInMonth(date.Year, date.Month);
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
            TimePickMode.Year => new AstroDate(date.Year, 1, 1, zone).Jd,
            TimePickMode.Month => new AstroDate(date.Year, date.Month, 1, zone).Jd,
            TimePickMode.Day => date.Date.Jd,
            TimePickMode.Hour => date.StartOfHour.Jd,
            TimePickMode.Minute => date.StartOfMinute.Jd,
            TimePickMode.Second => date.StartOfSecond.Jd,
            _ => _timeProvider.Jd,
        };
    }

    /// <summary>Only for the wheel, which turns the scale.</summary>
    public override bool IsScrollable => true;

    /// <summary>It turns the scale from above the numbers too.</summary>
    public override void OnWheel(float wheel)
    {
        if (Animator.Progress > 0)
            TimeSpinner.OnWheel(wheel);
    }

    /// <summary>So do arrow keys, wherever in it the keyboard is: right and up lead into the future.</summary>
    public override bool OnKey(Key key)
    {
        var notches = key switch { Key.Left or Key.Down => 1, Key.Right or Key.Up => -1, _ => 0 };
        if (notches == 0 || Animator.Progress == 0)
            return false;
        OnNotches(notches);
        return true;
    }

    public override void Layout(Control? parent)
    {
        Animator.LayoutTimeMachine(parent);
        TopRightButtonController.EnableButton(true);
        if (!_canRemind && ServiceInitializer.Instance<IReminderAlertController>() != null && ServiceInitializer.Instance<INotificationProvider>() != null)
            SetCanRemind(true);
        if (_timeProvider is { } clock)
        {
            UpReset.Enabled = !clock.Now && clock.InRange(clock.NowJd);
            UpBell.Enabled = clock.Jd > clock.NowJd;
        }

        base.Layout(parent);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        Init();
        UIUtils.ChangeStyleRecursively(SceneObject, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
        if (CompactMode)
            Animator.ToCompactView(true, true);
        else
            Animator.ToFullView(true, true);
    }

    protected override void OnUpdate()
    {
        if (_timeProvider == null)
            return;
        if (_amPm != Device.Is12HourFormat)
        {
            // The desktop may answer after this was made, and has a switch besides.
            _amPm = !_amPm;
            ReloadView();
        }

        Settle();
        var speed = JdSpeed;
        if (speed == 0 && _prevJdSpeed != 0)
            SpinnerStopped?.Invoke();
        _prevJdSpeed = speed;
        if (SyncWithTimeManager && ServiceInitializer.Instance<ITimeManager>() is { NowMode: false } manager)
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
        _amPm = Device.Is12HourFormat;
        CalendarSpinner.DateClicked += OnDateClicked;
        TimeTabContainer.ModeSelected += OnModeSelected;
        TimeSpinner.OnNotches = OnNotches;
        TimeSpinner.OnSlided = TimeSpinner.OnUpdated = TimeSpinner.OnStoped = OnSpinnerChanged;
        DatePick.OnButtonClick = UpReset.OnButtonClick = UpBell.OnButtonClick = TopRightButtonController.OnButtonClicked = OnButtonClicked;
        SetCanRemind(false);
    }

    /// <summary>Without the dialog nothing comes of a tap, and without a store no reminder ever comes. Both may be built later than this.</summary>
    private void SetCanRemind(bool canRemind) => (_canRemind, UpBell.MouseControl, UpBell.Alpha) = (canRemind, canRemind, canRemind ? 1 : 0.5f);
}
