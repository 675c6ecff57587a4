using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>The days that a month has had, as their midnights: October 1582 lacks ten, and February 1500 has a 29th.</summary>
internal sealed class MonthDays
{
    private const int Longest = 31;

    private readonly List<SkyParams> _days = [];
    private (int, int) _month;
    private SkyParams _place;
    private int _weekday;

    public int Count => _days.Count;
    public SkyParams this[int index] => _days[index];

    /// <summary>The column of the first day.</summary>
    public int First(bool isMondayFirstDay) => isMondayFirstDay ? (_weekday + 6) % 7 : _weekday;

    /// <param name="place">Whose clocks count.</param>
    public void Read(SkyParams month, SkyParams place)
    {
        if (_month == month.Month() && _days.Count > 0 && _place.Location == place.Location && Equals(_place.TimeZone, place.TimeZone))
            return;
        (_month, _place) = (month.Month(), place);
        _days.Clear();
        for (var day = 1; day <= Longest; day++)
        {
            var date = new AstroDate(_month.Item1, _month.Item2, day, place.Zone());
            var read = new AstroDate(date.Jd, place.Zone());
            if ((read.Month, read.Day) != (_month.Item2, day))
                continue;
            if (_days.Count == 0)
                _weekday = (int)date.DayOfWeek;
            _days.Add(new(date.Jd, place));
        }
    }
}
