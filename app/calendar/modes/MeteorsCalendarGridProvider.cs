using System.Globalization;
using Ostrel.Sky;
using Ostrel.Sky.Calendar;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro;

/// <summary>The meteor showers of each day: names and bars have the colour of their lane.</summary>
public sealed class MeteorsCalendarGridProvider() : EventRowsProvider("Templates/Calendar/MeteorsCell", "CALENDAR_NO_METEORS")
{
    // Names that begin further apart than so many days don't touch.
    private const float NameDays = 2;

    private readonly DataFormatter _names = new(ServiceInitializer.Instance<ISkyObjectsInfoProvider>());

    /// <param name="lane">-1 for a shower without one.</param>
    public static string ColorTag(int lane) => string.Create(CultureInfo.InvariantCulture, $"MeteorLaneColor{lane + 1}");

    protected override void Fill(CalendarGrid grid, CalendarCell cell, SkyParams day) => Settings.DayInfoProvider.GetMeteorShowers(day, (_, meteors) =>
    {
        var its = (MeteorsCalendarCell)cell;
        its.Init(meteors, day);
        foreach (var (shower, lane) in meteors)
            if (shower.Type == CalendarEventType.MeteorShower && lane >= 0)
                AddName(grid, its, shower, lane, day);
        TryStartAnimation(grid, cell);
    });

    protected override IReadOnlyList<(CalendarEvent, string?)> RowsOf(SkyParams day) =>
        [.. MeteorsOf(day).Select(static it => (it.CalendarEvent, (string?)ColorTag(it.Number)))];

    /// <summary>In each week the name stands where the bar begins.</summary>
    private void AddName(CalendarGrid grid, MeteorsCalendarCell cell, CalendarEvent shower, int lane, SkyParams day)
    {
        var column = ((int)day.Date().DayOfWeek + (grid.IsMondayFirstDay ? CalendarGrid.Columns - 1 : 0)) % CalendarGrid.Columns;
        var (here, start, end) = (LocalDay.Of(day), LocalDay.Of(shower.StartDate, day.TimeZone), LocalDay.Of(shower.EndDate, day.TimeZone));
        var (first, last) = (here.Number - Math.Min(column, day.Date().day - 1), here.Number + CalendarGrid.Columns - 1 - column);

        // The first and the last day have half a bar.
        var from = Begin(start, first);
        var to = end.Number <= last ? end.Number + 0.5f : last + 1;
        for (var it = (int)from; it < to; it++)
            if (HasPeak(here.Add(it - here.Number)))
                to = it + 0.5f;
        cell.AddName(shower.GetSkyObjectTitles(_names), lane, from - here.Number, to - from, GivesWay(day, first, last, (lane, from)));

        bool HasPeak(LocalDay other)
        {
            foreach (var (its, number) in MeteorsOf(new(other.Start(day.TimeZone), day)))
                if (number == lane && its.Type == CalendarEventType.MeteorShowerPeak)
                    return true;
            return false;
        }
    }

    private static float Begin(LocalDay start, int first) => start.Number >= first ? start.Number + 0.5f : first;

    /// <summary>The name above begins so near that there is room for one of them only.</summary>
    private bool GivesWay(SkyParams day, int first, int last, (int Lane, float From) bar)
    {
        var (here, date) = (LocalDay.Of(day), day.Date());
        var end = Math.Min(last, here.Number + AstroDate.DaysInMonth(date.year, date.month) - date.day);
        var bars = new SortedSet<(int Lane, float From)>();
        for (var it = first; it <= end; it++)
            foreach (var (its, lane) in MeteorsOf(new(here.Add(it - here.Number).Start(day.TimeZone), day)))
                if (its.Type == CalendarEventType.MeteorShower && lane >= 0)
                    bars.Add((lane, Begin(LocalDay.Of(its.StartDate, day.TimeZone), first)));
        var named = new List<(int Lane, float From)>();
        foreach (var its in bars)
            if (!named.Exists(other => other.Lane == its.Lane - 1 && Math.Abs(other.From - its.From) < NameDays))
                named.Add(its);
        return !named.Contains(bar);
    }

    /// <summary>The answer comes at once.</summary>
    private IReadOnlyList<SortedEvent> MeteorsOf(SkyParams day)
    {
        IReadOnlyList<SortedEvent> found = [];
        Settings.DayInfoProvider.GetMeteorShowers(day, (_, meteors) => found = meteors);
        return found;
    }
}
