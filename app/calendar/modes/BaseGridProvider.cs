/*
 * Holds one array of cells per page, made on first use and reused from month to month. A derived
 * class fills a cell and reports back through TryStartAnimation, which shows it at once or waits
 * until no cell of the page is unready. Then the first visible day starts, and a chain of end
 * callbacks carries the lighting along the places.
 */
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>Keeps the cells of one kind for each page, and lights them up one after another when the whole page is known.</summary>
public abstract class BaseGridProvider(string cellTemplate) : IGridCellProvider
{
    // One after another at this pace, however fast the screen is.
    private const float CellsPerSecond = 60;

    private readonly Dictionary<CalendarGrid, CalendarCell?[]> _cells = [];
    private readonly Template? _cellTemplate = Resources.Load<Template>(cellTemplate);

    public void PrepareGrid(CalendarGrid grid)
    {
        foreach (var cell in CellsOf(grid))
            cell?.StopAnimation();
    }

    /// <summary>
    /// A hidden cell may still carry the date of an earlier month, so only active ones are
    /// compared.
    /// </summary>
    public CalendarCell? GetCell(CalendarGrid grid, SkyParams skyParams) =>
        Array.Find(CellsOf(grid), cell => cell is { SceneObject.Active: true } && cell.IsActual(skyParams));

    public CalendarCell? GetCell(CalendarGrid grid, SkyParams skyParams, int index, bool updateContent)
    {
        var root = grid.GetRoot(this);
        var cells = CellsOf(grid);
        if (cells[index] is not { } cell)
        {
            cell = _cellTemplate?.Create(root).Get<CalendarCell>();
            if (cell == null)
                return null;
            // The callback keeps this very array and place, so a page's array must not be replaced
            // nor its cells moved.
            cell.EndAnimation = () => StartAnimation(cells, index + 1);
            UIUtils.ChangeStyleRecursively(cell.SceneObject, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
            cells[index] = cell;
        }

        cell.SceneObject.Active = true;
        cell.Init(skyParams);
        if (updateContent)
            Fill(grid, cell, skyParams);
        return cell;
    }

    public void ClearCell(CalendarGrid grid, int index)
    {
        if (CellsOf(grid)[index] is not { SceneObject.Active: true } cell)
            return;
        // Others may have waited for this cell alone; once it is hidden, no fill of its own would
        // start them.
        var othersWaited = !cell.IsReady;
        cell.SceneObject.Active = false;
        if (othersWaited && !grid.ShowsAtOnce)
            StartWhenAllAreReady(CellsOf(grid));
    }

    /// <summary>Asks for the day, and calls <see cref="TryStartAnimation"/> when the cell has got it.</summary>
    protected abstract void Fill(CalendarGrid grid, CalendarCell cell, SkyParams day);

    protected void TryStartAnimation(CalendarGrid grid, CalendarCell filled)
    {
        if (grid.ShowsAtOnce)
        {
            filled.ShowAtOnce();
            return;
        }

        StartWhenAllAreReady(CellsOf(grid));
    }

    private static void StartWhenAllAreReady(CalendarCell?[] cells)
    {
        // Places without a cell don't hold the page up. With no active cell the index is -1, and
        // nothing starts.
        if (!Array.Exists(cells, static cell => cell is { IsReady: false }))
            StartAnimation(cells, Array.FindIndex(cells, static cell => cell is { SceneObject.Active: true }));
    }

    private static void StartAnimation(CalendarCell?[] cells, int index)
    {
        // A frame of 1/30 s starts two places, one of 1/144 s still one; only the last of the
        // batch leads on, else chains would multiply.
        for (var due = Math.Max(1, (int)MathF.Round(Clock.Delta * CellsPerSecond)); due > 0 && index >= 0 && index < cells.Length; due--, index++)
            if (cells[index] is { SceneObject.Active: true } cell)
                cell.StartAnimation(leadsOn: due == 1);
    }

    private CalendarCell?[] CellsOf(CalendarGrid grid) =>
        _cells.TryGetValue(grid, out var cells) ? cells : _cells[grid] = new CalendarCell?[CalendarGrid.Places];
}
