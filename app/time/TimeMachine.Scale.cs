namespace Ostrel.NoctovaPro;

// Between the scale and the clock.
public partial class TimeMachine
{
    /// <summary>Of the scale's picture, for one unit.</summary>
    private const float SpinnerTextureWidth = 64;

    /// <summary>Speed at which the scale, let go between two dates, goes to the shown one: so many times the way that is left, in a second.</summary>
    private const float SettlingPace = 12;

    /// <summary>Units from its beginning up to which the scale is as fine as the screen. Whoever comes back from another century begins it anew.</summary>
    private const double LongestScale = 10_000;

    private float _prevSpinnerWidth;

    /// <summary>The user has turned the scale, and it hasn't come to rest on the shown date yet.</summary>
    private bool _isTurned;

    /// <summary>Stops the scale where it is, and with it the clock.</summary>
    public void Halt()
    {
        if (TimeSpinner.SliderSpeed != 0)
            TimeSpinner.Stop();
    }

    public override void OnLayout()
    {
        base.OnLayout();

        // The picture repeats with every unit, and a unit begins in the middle.
        var width = (TimeSpinner.Parent ?? this).ExpectedSize(this, true).X;
        if (width == _prevSpinnerWidth)
            return;
        _prevSpinnerWidth = width;
        TimeSpinner.UvWidth = width * SpinnerTextureWidth / SpinnerSegmentWidth;
        TimeSpinner.UvLeft = -0.5f * TimeSpinner.UvWidth % SpinnerTextureWidth;
        TimeSpinner.UpdateMesh();
    }

    private void ResetStates(bool needToResetSpinner)
    {
        var date = LocalDate;
        _intervalJd ??= new IntervalJd(OnQuantedJdChanged);
        _intervalJd.Begin(date, Mode);
        TimeTabContainer.TimeTab.DateText = new DateText(date, _amPm);
        if (!needToResetSpinner)
            return;
        _isTurned = false;
        ResetTimeSpinnerPosition();
        CalendarSpinner.Init(date, Mode, SpinnerSegmentWidth, (float)TimeSpinnerPosition, _amPm);
    }

    private void ResetTimeSpinnerPosition()
    {
        var clock = _timeProvider!;
        (_unitStart, _unitStep) = (JdStartOf(Mode, clock.Jd), TimeStep(Mode));
        var repeat = TimeSpinner.RepeatPos;
        (_lastMinJd, _lastMaxJd) = (clock.MinJd, clock.MaxJd);
        TimeSpinner.MaximalPos = PositionOf(_lastMaxJd) * repeat;
        TimeSpinner.MinimalPos = PositionOf(_lastMinJd) * repeat;
        PlaceScale(clock.Jd);
        TimeSpinner.UpdateMesh();
    }

    private void PlaceScale(double jd) => (TimeSpinnerPosition, _placedJd) = (PositionOf(jd), jd);

    /// <summary>Where a moment stands on the scale, in units. Each year, month and day is as wide as the others, whatever its length.</summary>
    private double PositionOf(double jd)
    {
        if (Mode > TimePickMode.Day)
            return (jd - _unitStart) / _unitStep;
        var (first, date) = (new AstroDate(_unitStart, _timeProvider!.TimeZone), new AstroDate(jd, _timeProvider.TimeZone));
        var index = Mode switch
        {
            TimePickMode.Year => date.Year - first.Year,
            TimePickMode.Month => ((date.Year - first.Year) * 12) + date.Month - first.Month,
            _ => (int)Math.Round(date.Date.Jd - _unitStart),
        };
        var start = StartOfUnit(index);
        return index + ((jd - start) / (StartOfUnit(index + 1) - start));
    }

    /// <summary>The moment that stands at a place of the scale.</summary>
    private double JdAt(double position)
    {
        if (Mode > TimePickMode.Day)
            return _unitStart + (position * _unitStep);
        var index = (int)Math.Floor(position);
        var start = StartOfUnit(index);
        return start + ((position - index) * (StartOfUnit(index + 1) - start));
    }

    private double StartOfUnit(int index)
    {
        // Where the clocks skip midnight, the day begins at one: the others don't.
        return new AstroDate(_unitStart, _timeProvider!.TimeZone).Add(Mode, index).Date.Jd;
    }

    /// <summary>Whole steps leave the scale up to half a unit beside the shown date: once it is let go and stands still, it goes there.</summary>
    private void Settle()
    {
        if (!_isTurned || TimeSpinner.SliderSpeed != 0 || MouseManager.ScrolledControl == TimeSpinner)
            return;
        var way = PositionOf(_timeProvider!.Jd) - TimeSpinnerPosition;
        if (Math.Abs(way * SpinnerSegmentWidth * PixelScale) < 1)
        {
            ResetStates(true);
            return;
        }

        TimeSpinnerPosition += way * Math.Min(1, SettlingPace * Clock.Delta);
        TimeSpinner.SetUV();
        CalendarSpinner.Position = (float)TimeSpinnerPosition;
    }

    private void OnSpinnerChanged(Spinner who, double pos, double deltaPos)
    {
        CalendarSpinner.Position = (float)TimeSpinnerPosition;
        if (_intervalJd == null || _timeProvider is not { } clock || pos < who.MinimalPos || pos > who.MaximalPos)
            return;
        if (deltaPos == 0 && MouseManager.ScrolledControl != who)
            return;
        if (pos == who.MinimalPos || pos == who.MaximalPos)
        {
            var (known, end) = pos == who.MinimalPos ? (_lastMinJd, clock.MinJd) : (_lastMaxJd, clock.MaxJd);
            if (Math.Abs(known - end) <= Millisecond)
                clock.Jd = end;
            else
                ResetStates(true);
            return;
        }

        _skipOnTimeChanged = true;
        OnTimeChanged(clock.Jd);
        _skipOnTimeChanged = false;
        if (deltaPos == 0)
        {
            // The real time has gone on since: a drag begins at the moment of the touch. Later on a finger at rest loses nothing of its way.
            if (!_isTurned)
                ResetStates(false);
            return;
        }

        _isTurned = true;
        var days = TimeStep(Mode) * deltaPos / who.RepeatPos;
        _intervalJd.AdjustQuantumMode(Clock.Delta > 0 ? days / Clock.Delta : 0);
        _intervalJd.Jd = JdAt(TimeSpinnerPosition);
    }

    private void OnQuantedJdChanged(IQuantumDate date)
    {
        var clock = _timeProvider!;
        _skipOnTimeChanged = true;
        (_step, _notched) = (date.Step ?? default, default);
        clock.Jd = Math.Clamp(date.Jd, clock.MinJd, Math.Max(clock.MinJd, clock.MaxJd));
        _skipOnTimeChanged = false;
        _placedJd = clock.Jd;
        TimeTabContainer.TimeTab.DateText = new DateText(LocalDate, _amPm);
        CalendarSpinner.Position = (float)TimeSpinnerPosition;
    }

    private void OnTimeChanged(double jd)
    {
        if (_skipOnTimeChanged)
        {
            if (Math.Abs(_prevReloadJd - jd) >= LeastChange)
                TimeChanged?.Invoke(jd);
        }
        else if (Math.Abs((jd - _placedJd) * SpinnerSegmentWidth * PixelScale / _unitStep) >= 1)
        {
            if (_timeProvider!.Now)
                FollowClock(jd);
            else
                ReloadView();
        }
        else
        {
            TimeTabContainer.TimeTab.DateText = new DateText(LocalDate, _amPm);
            if (TimeSpinner.SliderSpeed != 0)
                TimeSpinner.Stop();
        }

        _prevReloadJd = jd;
    }

    /// <summary>The real time goes on by a pixel: the scale moves, and its words stay.</summary>
    private void FollowClock(double jd)
    {
        if (_intervalJd == null || TimeSpinner.SliderSpeed != 0 || Math.Abs(jd - _unitStart) > LongestScale * _unitStep)
        {
            ReloadView();
            return;
        }

        PlaceScale(jd);
        TimeSpinner.SetUV();
        CalendarSpinner.Position = (float)TimeSpinnerPosition;
        var date = LocalDate;
        _intervalJd.Begin(date, Mode);
        TimeTabContainer.TimeTab.DateText = new DateText(date, _amPm);
    }
}
