namespace Ostrel.NoctovaPro;

// Between the scale and the clock.
public partial class TimeMachine
{
    /// <summary>Of the scale's picture, for one unit.</summary>
    private const float SpinnerTextureWidth = 64;

    private float _prevSpinnerWidth;

    public override void OnLayout()
    {
        base.OnLayout();

        // The picture repeats with every unit, and a unit begins in the middle.
        var width = (timeSpinner.parent ?? this).expected_size(this, true).X;
        if (width == _prevSpinnerWidth)
            return;
        _prevSpinnerWidth = width;
        timeSpinner.uv_width = width * SpinnerTextureWidth / spinnerSegmentWidth;
        timeSpinner.uv_left = -0.5f * timeSpinner.uv_width % SpinnerTextureWidth;
        timeSpinner.UpdateMesh();
    }

    private void ResetStates(bool needToResetSpinner)
    {
        var date = LocalDate;
        _intervalJd ??= new IntervalJd(OnQuantedJdChanged);
        _intervalJd.Begin(date, Mode);
        timeTabContainer.TimeTab.DateText = new DateText(date, _AmPm);
        if (!needToResetSpinner)
            return;
        ResetTimeSpinnerPosition();
        calendarSpinner.Init(date, Mode, spinnerSegmentWidth, (float)TimeSpinnerPosition, _AmPm);
    }

    private void ResetTimeSpinnerPosition()
    {
        var clock = _timeProvider!;
        (_unitStart, _unitStep) = (JdStartOf(Mode, clock.Jd), TimeStep(Mode));
        var repeat = timeSpinner.repeat_pos;
        (_lastMinJd, _lastMaxJd) = (clock.MinJd, clock.MaxJd);
        timeSpinner.maximalPos = (_lastMaxJd - _unitStart) * repeat / _unitStep;
        timeSpinner.minimalPos = (_lastMinJd - _unitStart) * repeat / _unitStep;
        PlaceScale(clock.Jd);
        timeSpinner.UpdateMesh();
    }

    private void PlaceScale(double jd) => (TimeSpinnerPosition, _placedJd) = ((jd - _unitStart) / _unitStep, jd);

    private void OnSpinnerChanged(Spinner who, double pos, double deltaPos, bool isStoped)
    {
        calendarSpinner.Position = (float)TimeSpinnerPosition;
        if (_intervalJd == null || _timeProvider is not { } clock || pos < who.minimalPos || pos > who.maximalPos)
            return;
        if (deltaPos == 0 && MouseManager.ScrolledControl != who)
            return;
        if (pos == who.minimalPos || pos == who.maximalPos)
        {
            var (known, end) = pos == who.minimalPos ? (_lastMinJd, clock.MinJd) : (_lastMaxJd, clock.MaxJd);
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
            ResetStates(isStoped);
            return;
        }

        var days = TimeStep(Mode) * deltaPos / who.repeat_pos;
        _intervalJd.AdjustQuantumMode(Clock.Delta > 0 ? days / Clock.Delta : 0);
        _intervalJd.Jd += days;
    }

    private void OnQuantedJdChanged(IQuantumDate date)
    {
        var clock = _timeProvider!;
        _skipOnTimeChanged = true;
        clock.Jd = Math.Clamp(date.Jd, clock.MinJd, Math.Max(clock.MinJd, clock.MaxJd));
        _skipOnTimeChanged = false;
        _placedJd = clock.Jd;
        timeTabContainer.TimeTab.DateText = new DateText(LocalDate, _AmPm);
        calendarSpinner.Position = (float)TimeSpinnerPosition;
    }

    private void OnTimeChanged(double jd)
    {
        if (_skipOnTimeChanged)
        {
            if (Math.Abs(_prevReloadJd - jd) >= LeastChange)
                TimeChanged?.Invoke(jd);
        }
        else if (Math.Abs((jd - _placedJd) * spinnerSegmentWidth * PixelScale / _unitStep) >= 1)
        {
            if (_timeProvider!.Now)
                FollowClock(jd);
            else
                ReloadView();
        }
        else
        {
            timeTabContainer.TimeTab.DateText = new DateText(LocalDate, _AmPm);
            if (timeSpinner.sliderSpeed != 0)
                timeSpinner.Stop();
        }

        _prevReloadJd = jd;
    }

    /// <summary>The real time goes on by a pixel: the scale moves, and its words stay.</summary>
    private void FollowClock(double jd)
    {
        var position = (jd - _unitStart) / _unitStep;

        // Months and years aren't all of the same length.
        if (_intervalJd == null || (Mode is TimePickMode.Year or TimePickMode.Month && position is < 0 or >= 1) || timeSpinner.sliderSpeed != 0)
        {
            ReloadView();
            return;
        }

        PlaceScale(jd);
        timeSpinner.SetUV();
        calendarSpinner.Position = (float)TimeSpinnerPosition;
        var date = LocalDate;
        _intervalJd.Begin(date, Mode);
        timeTabContainer.TimeTab.DateText = new DateText(date, _AmPm);
    }
}
