using System.Numerics;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>Shows one month and turns to its neighbours: by drag, or when it is told to. Two pages take turns.</summary>
public sealed partial class CalendarGridControl : Control
{
    private const float LowestCell = 40, LowestShape = 0.7f, HighestShape = 0.8f;

    private int _minMonth;
    private int _maxMonth;
    private int _month;
    private bool _needUpdateGrid;

    // Of the spare page, so many places have had their cells made.
    private int _prepared;

    // From the template.
    public CalendarGrid Current { get; set; } = null!;
    public CalendarGrid Spare { get; set; } = null!;

    /// <summary>True when a page begins to move by itself, false when it stands.</summary>
    public Action<bool>? StartEndAnimation { get; set; }

    /// <summary>Half way: the month that comes.</summary>
    public Action<SkyParams>? AnimationInMiddle { get; set; }

    /// <summary>How much of the month's name is seen.</summary>
    public Action<float>? Animation { get; set; }

    /// <summary>The day to which the keyboard comes first.</summary>
    public Func<Control?>? FirstByKey { get; set; }
    public override Control? KeyboardEntry => FirstByKey?.Invoke();

    public CalendarGrid CurrentGrid => Current;
    public bool IsLeftEdge => _month <= _minMonth;
    public bool IsRightEdge => _month >= _maxMonth;

    /// <summary>For both pages.</summary>
    public void Connect(CalendarGrid.GetCalendarCellHandler getCell, Action<CalendarGrid> prepare)
    {
        foreach (var page in (ReadOnlySpan<CalendarGrid>)[Current, Spare])
            (page.GetCalendarCell, page.PrepareGrid) = (getCell, prepare);
    }

    /// <summary>Shows the month of a moment, without a way there.</summary>
    public void Init(bool isMondayFirstDay, SkyParams skyParams, SkyParams min, SkyParams max)
    {
        var wasMoving = _isMoving;
        StopPaging();
        if (wasMoving)
        {
            Animation?.Invoke(1);
            StartEndAnimation?.Invoke(false);
        }

        (Current.IsMondayFirstDay, Spare.IsMondayFirstDay) = (isMondayFirstDay, isMondayFirstDay);
        (_minMonth, _maxMonth, _month) = (Index(min), Index(max), Index(skyParams));
        Current.ShowsAtOnce = true;
        Current.UpdateParams(skyParams, updateContent: true);
        _needUpdateGrid = false;
    }

    /// <summary>The same month again, with all that is known by now.</summary>
    public void UpdateParams(SkyParams skyParams)
    {
        Current.UpdateParams(skyParams, updateContent: true);
        _needUpdateGrid = false;
    }

    /// <summary>Fills the page in the next frame.</summary>
    public void UpdateGrid() => _needUpdateGrid = true;

    public void DisableAllCells()
    {
        _prepared = 0;
        Current.DisableCells();
        Spare.DisableCells();
    }

    /// <summary>Finds the size of the days for a column, in points.</summary>
    public void Fit(float width, float height)
    {
        var cell = CellSize(width, height, Device.IsPortrait);
        if (cell == Current.CellSize && width == _width)
            return;
        (Current.CellSize, Spare.CellSize, _width) = (cell, cell, width);
        DesignSize = new(0, CalendarGrid.WeekdayHeight + (CalendarGrid.Rows * (cell.Y + CalendarGrid.Gap)) + CalendarGrid.Gap);
        foreach (var page in (ReadOnlySpan<CalendarGrid>)[Current, Spare])
            page.DesignSize = new((CalendarGrid.Columns * cell.X) + ((CalendarGrid.Columns - 1) * CalendarGrid.Gap), 0);

        // In a window of another size a page that was on its way is there at once.
        if (!IsAnim)
        {
            StopPaging();
            return;
        }

        if (_target != 0 && _isMiddleDue)
            AnimationInMiddle?.Invoke(Spare.SkyParams);
        Arrive();
    }

    /// <summary>As wide as a week allows; as high as all weeks allow, in a narrow window somewhat lower than wide.</summary>
    internal static Vector2 CellSize(float width, float height, bool isNarrow)
    {
        var wide = (int)((width - ((CalendarGrid.Columns - 1) * CalendarGrid.Gap)) / CalendarGrid.Columns);
        wide -= wide & 1;
        var high = MathF.Floor(((height - CalendarGrid.WeekdayHeight - CalendarGrid.Gap) / CalendarGrid.Rows) - CalendarGrid.Gap);
        if (isNarrow)
            return new(wide, Math.Clamp(high, MathF.Round(LowestShape * wide), MathF.Round(HighestShape * wide)));
        return new(wide, Math.Min(wide, Math.Max(LowestCell, high)));
    }

    private static int Index(SkyParams moment) => moment.Month() is var (year, month) ? (year * 12) + month : 0;
}
