namespace Ostrel.Sky;

[Order(-600)]
public sealed class TimeProvider : Component, ITimeProvider
{
    private const double Millisecond = 1.1574074074074074e-8;

    private ITimeManager _timeManager = null!;
    private Func<AstronomyTimeZoneInfo> _currentTimeZone = () => AstronomyTimeZoneInfo.Utc;
    private double _lastStartOfDay;
    private double _lastJd;
    private bool _manualSynchronization;
    private double _manualJd;
    private double? _minJd;
    private double? _maxJd;

    public event Action<double>? DayChanged;
    public event Action<double>? TimeChanged;
    public event Action? RangeOutlived;

    public AstronomyTimeZoneInfo TimeZone => _currentTimeZone();
    public double NowJd => _timeManager.NowJd;
    public double StartOfDay => TimeUtils.StartOfDay(SynchronizedJd, TimeZone);
    public ITimeData TimeData => _timeManager;

    public double Jd
    {
        get => SynchronizedJd;
        set
        {
            // What can't be read as a date, from a link for instance, is none.
            if (double.IsNaN(value))
                return;
            value = Math.Clamp(value, MinJd, Math.Max(MinJd, MaxJd));
            Now = false;
            SynchronizedJd = value;
            CheckTime();
        }
    }

    public bool Now
    {
        get => _timeManager.NowMode;
        set
        {
            if ((value && !InRange(NowJd)) || value == _timeManager.NowMode)
                return;
            // Whoever leaves the real moment stays in it.
            var (drawn, leaving) = (_timeManager.Jd, SynchronizedJd);
            _timeManager.NowMode = value;
            if (!value)
                _timeManager.JdSpeed = 0;
            SynchronizedJd = value ? _timeManager.Jd : leaving;

            // Half of this frame stands for the old moment already, and a horizon of the new one would lie across it.
            if (_manualSynchronization)
                _timeManager.Jd = drawn;
            CheckTime();
        }
    }

    public double MinJd
    {
        get => _minJd ?? _timeManager.MinJd;
        set
        {
            _minJd = value;
            CheckTime();
        }
    }

    public double MaxJd
    {
        get => _maxJd ?? _timeManager.MaxJd;
        set
        {
            _maxJd = value;
            CheckTime();
        }
    }

    private double SynchronizedJd
    {
        get => _manualSynchronization ? _manualJd : _timeManager.Jd;
        set
        {
            if (_manualSynchronization)
                _manualJd = value;
            else
                _timeManager.Jd = value;
        }
    }

    public void Init(ITimeManager timeManager, Func<AstronomyTimeZoneInfo> currentTimeZone, bool manualSynchronization = false)
    {
        ResetMinMaxJd();
        (_timeManager, _lastJd, _manualJd, _currentTimeZone) = (timeManager, timeManager.Jd, timeManager.Jd, currentTimeZone);
        _lastStartOfDay = StartOfDay;
        _manualSynchronization = manualSynchronization;
    }

    public void ResetMinMaxJd() => (_minJd, _maxJd) = (null, null);
    public bool InRange(double jd) => MinJd <= jd && jd <= MaxJd;

    public void Stop()
    {
        Now = false;
        TimeChanged?.Invoke(SynchronizedJd);
    }

    public void Synchronize()
    {
        if (_manualSynchronization && !_timeManager.NowMode)
            _timeManager.Jd = _manualJd;
        var before = NowJd;
        _timeManager.Update(Clock.Delta);
        // Bounds are set around a present, as those of a satellite. One that has gone on beyond them, while the program ran for days, isn't held back.
        if (InRange(before) && !InRange(NowJd))
        {
            ResetMinMaxJd();
            RangeOutlived?.Invoke();
        }

        // The clock may leave the real moment by itself, under a hand that pulls a path for instance: then the sky goes on from there.
        if (_timeManager.NowMode)
            _manualJd = _timeManager.Jd;
        CheckTime();
        var start = StartOfDay;
        if (Math.Abs(start - _lastStartOfDay) <= Millisecond)
            return;
        _lastStartOfDay = start;
        DayChanged?.Invoke(start);
    }

    protected override void OnUpdate()
    {
        if (!_manualSynchronization && _timeManager != null)
            Synchronize();
    }

    private void CheckTime()
    {
        CheckRange();
        var jd = SynchronizedJd;
        var moved = Math.Abs(_lastJd - jd) > Millisecond;
        _lastJd = jd;
        if (_timeManager.NowMode || moved)
            TimeChanged?.Invoke(jd);
    }

    private void CheckRange()
    {
        var jd = _timeManager.NowMode ? NowJd : SynchronizedJd;
        if (InRange(jd))
            return;
        if (_timeManager.NowMode)
        {
            _timeManager.NowMode = false;
            _timeManager.JdSpeed = 0;
        }
        SynchronizedJd = Math.Clamp(jd, MinJd, Math.Max(MinJd, MaxJd));
        TimeChanged?.Invoke(SynchronizedJd);
    }
}
