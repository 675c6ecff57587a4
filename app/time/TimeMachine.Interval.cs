namespace Ostrel.NoctovaPro;

public partial class TimeMachine
{
    /// <summary>The date that the clock shows while the scale turns: every one, or only whole steps from an anchor.</summary>
    private interface IQuantumDate
    {
        double Jd { get; }

        /// <summary>The whole step; null for any moment between.</summary>
        AstroDate? Step { get; }
        bool InRange(double jd);
        IQuantumDate NearestDateToJd(double jd);
    }

    /// <summary>
    /// How far the scale has been turned, and what the clock shows of it. By years and months, and by days when it runs fast, that are whole steps.
    /// </summary>
    private sealed class IntervalJd(Action<IQuantumDate> quantumDateChanged)
    {
        /// <summary>Days a second.</summary>
        private const double DaySpeedBorder = 1;

        private IQuantumDate _quantumDate = new FakeQuantumDate(0);
        private double _jd;
        private AstroDate _begin;
        private TimePickMode _mode;
        private bool _quantumMode;

        public double Jd
        {
            get => _jd;
            set
            {
                _jd = value;
                if (!_quantumDate.InRange(value))
                    Show(_quantumDate.NearestDateToJd(value));
            }
        }

        public void Begin(AstroDate date, TimePickMode mode)
        {
            (_jd, _begin, _mode, _quantumMode) = (date.Jd, date, mode, false);
            if (_quantumDate is not FakeQuantumDate || _quantumDate.Jd != date.Jd)
                _quantumDate = new FakeQuantumDate(date.Jd);
        }

        public void AdjustQuantumMode(double jdSpeed)
        {
            var wanted = jdSpeed != 0
                && (_mode is TimePickMode.Year or TimePickMode.Month || (_mode == TimePickMode.Day && Math.Abs(jdSpeed) > DaySpeedBorder));
            if (wanted == _quantumMode)
                return;
            _quantumMode = wanted;
            Show(wanted ? new TimeModeQuantumAstroDate(_jd == _begin.Jd ? _begin : new(_jd, _begin.TimeZone), _mode) : new FakeQuantumDate(_jd));
        }

        private void Show(IQuantumDate date)
        {
            _quantumDate = date;
            quantumDateChanged(date);
        }
    }

    private sealed record FakeQuantumDate(double Jd) : IQuantumDate
    {
        public AstroDate? Step => null;
        public bool InRange(double jd) => jd == Jd;
        public IQuantumDate NearestDateToJd(double jd) => new FakeQuantumDate(jd);
    }

    private sealed class TimeModeQuantumAstroDate : IQuantumDate
    {
        private readonly AstroDate _date;
        private readonly TimePickMode _mode;

        // Half way to the step before and to the one after.
        private readonly double _prevJd;
        private readonly double _nextJd;

        public TimeModeQuantumAstroDate(AstroDate date, TimePickMode mode)
        {
            (_date, _mode) = (date, mode);
            (_prevJd, _nextJd) = ((date.Jd + date.Add(mode, -1).Jd) / 2, (date.Jd + date.Add(mode, 1).Jd) / 2);
        }

        public double Jd => _date.Jd;
        public AstroDate? Step => _date;
        public bool InRange(double jd) => _prevJd <= jd && jd <= _nextJd;

        /// <summary>Step by step: so a fast turn ends on the same date as a slow one, also where months are too short for the day.</summary>
        public IQuantumDate NearestDateToJd(double jd)
        {
            var date = this;
            if (jd > _nextJd)
                while (jd > date._nextJd)
                    date = new(date._date.Add(_mode, 1), _mode);
            else
                while (jd < date._prevJd)
                    date = new(date._date.Add(_mode, -1), _mode);
            return date;
        }
    }
}
