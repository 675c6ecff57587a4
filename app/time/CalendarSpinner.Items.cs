using static Ostrel.AstroConstants;

namespace Ostrel.NoctovaPro;

public partial class CalendarSpinner
{
    /// <summary>Which items of an endless row are in view, and where. The middle of the row lies in item floor(position).</summary>
    public sealed class EndlessList
    {
        private readonly float _width;
        private readonly float _itemDistance;
        private readonly float _offset;

        public EndlessList(float width, float itemDistance, float relativePosition)
        {
            if (!(itemDistance > 0))
                throw new ArgumentException("Argument \"segmentWidth\" <= 0");
            (_width, _itemDistance, RelativePosition) = (width, itemDistance, relativePosition);
            _offset = (width / 2) - (itemDistance * relativePosition);
            First = -(int)MathF.Floor(_offset / itemDistance);
            Last = First + (int)((width - (_offset + (itemDistance * First))) / itemDistance);
        }

        public float RelativePosition { get; }
        public int First { get; }
        public int Last { get; }

        /// <summary>From the row's left edge to that of an item.</summary>
        public float GetBorder(int index) => _offset + (_itemDistance * index);

        public EndlessList SetPosition(float position, out bool changed)
        {
            changed = position != RelativePosition;
            return changed ? new(_width, _itemDistance, position) : this;
        }

        public EndlessList SetWidth(float width) => new(width, _itemDistance, RelativePosition);
    }

    /// <summary>What a word of the strip says. Equal ones show the same unit, whatever their place in the row.</summary>
    private sealed class CaptionText : IEquatable<CaptionText>
    {
        private readonly TimePickMode _mode;
        private readonly bool _amPm;

        public CaptionText(bool amPm, AstroDate centerDate, TimePickMode mode, int index) =>
            (_amPm, _mode, Date) = (amPm, mode, GetDateInfo(centerDate, mode, index));

        public AstroDate Date { get; }
        public bool HasEra => new DateText(Date, _amPm).HasEra;
        public string Text => field ??= new DateText(Date, _amPm).Text(_mode);

        public bool Equals(CaptionText? other) =>
            other != null && Date == other.Date && _amPm == other._amPm && _mode == other._mode && Equals(Date.TimeZone, other.Date.TimeZone);
        public override bool Equals(object? obj) => Equals(obj as CaptionText);

        // All of them begin with a full second.
        public override int GetHashCode() => HashCode.Combine(_mode, _amPm, Math.Round(Date.Jd * SecondsPerDay));

        private static AstroDate GetDateInfo(AstroDate center, TimePickMode mode, int index)
        {
            // At the very moment in which the clocks change, people read the new hour.
            var (zone, hand) = (center.TimeZone, center.AddSeconds(0.001));
            switch (mode)
            {
                case TimePickMode.Year:
                    return new(center.Year + index, 1, 1, zone);
                case TimePickMode.Month:
                    var month = center.AddMonths(index);
                    return new(month.Year, month.Month, 1, zone);
                case TimePickMode.Day:
                    return center.AddDays(index).Date;
                case TimePickMode.Hour:
                    return hand.AddHours(index).StartOfHour;
                case TimePickMode.Minute:
                    return hand.AddMinutes(index).StartOfMinute;
                case TimePickMode.Second:
                    return hand.AddSeconds(index).StartOfSecond;
                default:
                    return center;
            }
        }
    }
}
