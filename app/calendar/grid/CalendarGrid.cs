using System.Numerics;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>A month's page: the names of the weekdays, and its days in up to six weeks.</summary>
/// <remarks>What a day looks like is up to the provider of the mode; each keeps its own cells here, of which one kind is shown.</remarks>
public sealed class CalendarGrid : Control
{
    public const int Columns = 7, Rows = 6;

    /// <summary>No month needs the last five: it begins in the first week, and has 31 days at most.</summary>
    public const int Places = (Columns * Rows) - 5;

    /// <summary>Points.</summary>
    public const float WeekdayHeight = 28, Gap = 1;

    private static readonly string[] _weekdays = ["COMMON_SUNDAY_SHORT", "COMMON_MONDAY_SHORT", "COMMON_TUESDAY_SHORT", "COMMON_WEDNESDAY_SHORT",
        "COMMON_THURSDAY_SHORT", "COMMON_FRIDAY_SHORT", "COMMON_SATURDAY_SHORT"];

    private readonly SpriteText?[] _headers = new SpriteText?[Columns];
    private readonly Control?[] _cells = new Control?[Places];
    private readonly Dictionary<IGridCellProvider, SceneObject> _roots = [];
    private bool _isPlaced;

    public delegate Control? GetCalendarCellHandler(CalendarGrid grid, SkyParams month, int index, bool updateContent);

    public Template? WeekdayTemplate { get; set; }
    public GetCalendarCellHandler? GetCalendarCell { get; set; }
    public Action<CalendarGrid>? PrepareGrid { get; set; }
    public bool IsMondayFirstDay { get; set; }

    /// <summary>Points.</summary>
    public Vector2 CellSize
    {
        get;
        set => (field, _isPlaced) = (value, _isPlaced && value == field);
    }

    /// <summary>A moment in the month shown.</summary>
    public SkyParams SkyParams { get; private set; }

    /// <summary>It holds the month that it is to show.</summary>
    public bool IsReady { get; private set; }

    /// <summary>Days appear as soon as they are known, instead of one after another.</summary>
    public bool ShowsAtOnce { get; set; }

    public void UpdateParams(SkyParams skyParams, bool updateContent)
    {
        (SkyParams, IsReady) = (skyParams, true);
        UpdateCells(updateContent);
    }

    public void UpdateCells(bool updateContent)
    {
        PrepareGrid?.Invoke(this);
        WriteWeekdays();
        for (var i = 0; i < Places; i++)
            _cells[i] = GetCalendarCell?.Invoke(this, SkyParams, i, updateContent);
        _isPlaced = false;
    }

    public void Reset() => IsReady = false;

    /// <summary>Makes the cell of one place before it is needed.</summary>
    public void Prepare(SkyParams month, int index) => _cells[index] = GetCalendarCell?.Invoke(this, month, index, false);

    public void DisableCells()
    {
        foreach (var root in _roots.Values)
            root.Active = false;
    }

    /// <summary>Where a provider puts its cells.</summary>
    public SceneObject GetRoot(IGridCellProvider provider)
    {
        if (!_roots.TryGetValue(provider, out var root))
            _roots[provider] = root = SceneObject.AddFilling<Control>(provider.GetType().Name).SceneObject;
        if (root.Layer != SceneObject.Layer)
            root.SetLayer(SceneObject.Layer);
        root.Active = true;
        return root;
    }

    public override void OnLayout()
    {
        base.OnLayout();
        if (_isPlaced || CellSize.X <= 0)
            return;
        _isPlaced = true;
        for (var i = 0; i < Columns; i++)
            if (_headers[i] is { } header)
                (header.DesignSize, header.BorderMin) = (new(CellSize.X, WeekdayHeight), new((CellSize.X + Gap) * i, 0));
        for (var i = 0; i < Places; i++)
        {
            if (_cells[i] is not { } cell)
                continue;
            var (row, column) = (i / Columns, i % Columns);
            cell.DesignSize = CellSize;
            cell.BorderMin = new((CellSize.X + Gap) * column, 0);
            cell.BorderMax = new(0, WeekdayHeight + Gap + ((CellSize.Y + Gap) * row));
        }
    }

    private void WriteWeekdays()
    {
        for (var i = 0; i < Columns; i++)
        {
            var header = _headers[i] ??= WeekdayTemplate?.Create(SceneObject).Get<SpriteText>();
            header?.Text = Localization.Localize(_weekdays[(i + (IsMondayFirstDay ? 1 : 0)) % Columns], "common");
            UIUtils.ChangeStyleRecursively(header?.SceneObject, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
        }
    }
}
