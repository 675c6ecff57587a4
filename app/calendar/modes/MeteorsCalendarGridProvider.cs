using System.Globalization;
using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro;

/// <summary>The meteor showers of each day: names and bars have the colour of their lane.</summary>
public sealed class MeteorsCalendarGridProvider() : EventRowsProvider("Templates/Calendar/MeteorsCell", "CALENDAR_NO_METEORS")
{
    /// <param name="lane">-1 for a shower without one.</param>
    public static string ColorTag(int lane) => string.Create(CultureInfo.InvariantCulture, $"MeteorLaneColor{lane + 1}");

    protected override void Fill(CalendarGrid grid, CalendarCell cell, SkyParams day) => Settings.DayInfoProvider.GetMeteorShowers(day, (_, meteors) =>
    {
        ((MeteorsCalendarCell)cell).Init(meteors, day);
        TryStartAnimation(grid, cell);
    });

    protected override IReadOnlyList<(CalendarEvent, string?)> RowsOf(SkyParams day)
    {
        IReadOnlyList<(CalendarEvent, string?)> rows = [];
        Settings.DayInfoProvider.GetMeteorShowers(day, (_, meteors) =>
            rows = [.. meteors.Select(static it => (it.CalendarEvent, (string?)ColorTag(it.Number)))]);
        return rows;
    }
}
