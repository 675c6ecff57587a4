using System.Globalization;
using Ostrel.Sky;
using Ostrel.Sky.Calendar;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro;

/// <summary>The meteor showers of each day: names and bars have the colour of their lane.</summary>
public sealed class MeteorsCalendarGridProvider() : EventRowsProvider("Templates/Calendar/MeteorsCell", "CALENDAR_NO_METEORS")
{
    private readonly DataFormatter _names = new(ServiceInitializer.Instance<ISkyObjectsInfoProvider>());

    // Of the day that was filled last: a page's days come in their order.
    private MeteorsWeek? _week;

    /// <param name="lane">-1 for a shower without one.</param>
    public static string ColorTag(int lane) => string.Create(CultureInfo.InvariantCulture, $"MeteorLaneColor{lane + 1}");

    protected override void Fill(CalendarGrid grid, CalendarCell cell, SkyParams day)
    {
        var column = ((int)day.Date().DayOfWeek + (grid.IsMondayFirstDay ? CalendarGrid.Columns - 1 : 0)) % CalendarGrid.Columns;
        if (_week == null || column == 0 || day.Date().Day == 1)
            _week = ReadWeek(day, column);
        ((MeteorsCalendarCell)cell).Init(MeteorsOf(day), day, _week, column);
        TryStartAnimation(grid, cell);
    }

    protected override IReadOnlyList<(CalendarEvent, string?)> RowsOf(SkyParams day) =>
        [.. MeteorsOf(day).Select(static it => (it.CalendarEvent, (string?)ColorTag(it.Number)))];

    /// <summary>To the end of the week or of the month.</summary>
    private MeteorsWeek ReadWeek(SkyParams day, int column)
    {
        var (week, month) = (new MeteorsWeek(Describe), day.Month());
        for (; column < CalendarGrid.Columns && day.Month() == month; column++, day = day.StartOfNextDay())
        {
            var (here, meteors) = (LocalDay.Of(day), MeteorsOf(day));
            foreach (var (its, lane) in meteors)
                if (its.Type == CalendarEventType.MeteorShower && lane >= 0)
                    week.Add(its, lane, column + (LocalDay.Of(its.StartDate, day.TimeZone) == here ? 0.5f : 0),
                        column + (LocalDay.Of(its.EndDate, day.TimeZone) == here ? 0.5f : 1));
            foreach (var (its, lane) in meteors)
                if (its.Type == CalendarEventType.MeteorShowerPeak)
                    week.AddPeak(lane, column);
        }

        return week;
    }

    private (string Name, int Zhr) Describe(CalendarEvent shower) =>
        (shower.GetSkyObjectTitles(_names), shower.ObjectToSelect(Settings.Objects) is Meteor meteor ? meteor.Zhr : 0);

    /// <summary>The answer comes at once.</summary>
    private IReadOnlyList<SortedEvent> MeteorsOf(SkyParams day)
    {
        IReadOnlyList<SortedEvent> found = [];
        Settings.DayInfoProvider.GetMeteorShowers(day, (_, meteors) => found = meteors);
        return found;
    }
}
