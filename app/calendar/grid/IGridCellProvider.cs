using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>Makes and fills the days of a month's page.</summary>
/// <remarks>The index counts the places of a page, from the first weekday of its first week.</remarks>
public interface IGridCellProvider
{
    /// <summary>The page is about to be filled anew: nothing on it lights up any more.</summary>
    void PrepareGrid(CalendarGrid grid);

    /// <summary>The one that shows a day; null when that isn't on the page.</summary>
    CalendarCell? GetCell(CalendarGrid grid, SkyParams skyParams);

    /// <param name="updateContent">Else only the date is written.</param>
    CalendarCell? GetCell(CalendarGrid grid, SkyParams skyParams, int index, bool updateContent);
    void ClearCell(CalendarGrid grid, int index);
}
