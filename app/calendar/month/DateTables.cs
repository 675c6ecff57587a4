using System.Numerics;
using Ostrel.NoctovaPro.Settings;
using Ostrel.Sky;
using Ostrel.Sky.Calendar;

namespace Ostrel.NoctovaPro;

/// <summary>Months side by side: the middle one is shown, a pull or a fling to the side leads to its neighbour.</summary>
/// <remarks>The owner calls <see cref="Init"/>, <see cref="CreateGrid"/> and <see cref="UpdateTables(SkyParams)"/>. Lengths are in points.</remarks>
public partial class DateTables : Control
{
    private readonly List<DateTable> _tables = [];
    private ICalendarSettings? _calendarSettings;
    private ICalendarDataProvider? _dateDataProvider;
    private SkyParamsProvider _skyParamsProvider = null!;
    private SkyParams _minDate;
    private SkyParams _maxDate;
    private bool _needLayout;
    private bool _isPortrait;
    private bool _isGridCreated;

    public enum State { NORMAL = 0, DRAG = 1, SWIPE = 2, SLIDE = 3 }

    public delegate void SlideAnimationDelegate(bool block, int index);

    public event SlideAnimationDelegate? AnimationStart;

    /// <summary>1 after a way to the month before, -1 to the one after, 0 after none.</summary>
    public event SlideAnimationDelegate? AnimationFinish;
    public event DateTable.DateSelectedDelegate? DateSelected;

    /// <summary>In the second half of a slide, every frame.</summary>
    public event Action? MiddleAnimationAction;

    public Template? TableTemplate { get; set; }
    public Button? Next { get; set; }
    public Button? Prev { get; set; }
    public float ShadowAlpha { get; set; } = 0.5f;
    public float CellWidth { get; set; } = 44;
    public float CellHeight { get; set; } = 40;
    public float CellSpace { get; set; } = 4;
    public float TableSpace { get; set; } = 20;

    /// <summary>The month in the middle.</summary>
    public DateTable? Center => Table(0);

    public float GetTableWidth() => (DateTable.Columns * CellWidth) + ((DateTable.Columns - 1) * CellSpace);
    public float GetTableHeight() => (DateTable.Rows * CellHeight) + ((DateTable.Rows - 1) * CellSpace);

    public void Init(SkyParams minDate, SkyParams maxDate, ICalendarSettings? calendarSettings,
        ICalendarDataProvider? dateDataProvider, SkyParamsProvider skyParamsProvider)
    {
        foreach (var button in (ReadOnlySpan<Button?>)[Next, Prev])
        {
            if (button == null)
                continue;
            button.OnButtonClick = NextPrevClick;
            button.DesignSize = button.DesignSize with { X = CellWidth };
        }

        (_minDate, _maxDate) = (minDate, maxDate);
        (_calendarSettings, _dateDataProvider, _skyParamsProvider) = (calendarSettings, dateDataProvider, skyParamsProvider);
        _isPortrait = Device.IsPortrait;
        DesignSize = DesignSize with { Y = (TableTemplate?.Peek<DateTable>()?.BorderMax.Y ?? 0) + GetTableHeight() };
        (_animationOffset, _needLayout) = (TableSpace + GetTableWidth(), true);
    }

    /// <param name="screenSize">As many months as its longer side has room for, and one more at each end.</param>
    public void CreateGrid(Vector2 screenSize)
    {
        if (_tables.Count == 0)
            CreateTables(screenSize);
        if (_isGridCreated)
            return;
        _isGridCreated = true;
        foreach (var table in _tables)
        {
            table.CreateTable();
            if (table.Month != 0)
                table.SetDates(table.Month, table.Year, true, ShadowAlpha);
        }
    }

    public void DestroyGrid()
    {
        _isGridCreated = false;
        _tables.ForEach(table => table.DestroyTable());
    }

    public void UpdateTables(SkyParams skyParams, SkyParams min, SkyParams max)
    {
        (_minDate, _maxDate) = (min, max);
        UpdateTables(skyParams);
    }

    public void UpdateTables(SkyParams skyParams)
    {
        if (!_isGridCreated || Center is not { } center)
            return;
        var date = DateOf(skyParams);
        var isShown = center.CurrentMonth && (center.Month, center.Year) == (date.Month, date.Year);
        foreach (var table in _tables)
        {
            var (month, year) = MonthAt(date.Month, date.Year, table.NumTable);
            table.SetDates(month, year, !isShown, ShadowAlpha);
        }
    }

    public void DayChanged(SkyParams skyParams)
    {
        if (Center is not { } center)
            return;
        if (!center.CurrentMonth)
            UpdateTables(skyParams);
        foreach (var table in _tables)
            if (table != center)
                table.Unselect();
        center.SelectDate(DateOf(skyParams).Day);
    }

    public void UpdateEvents() => _tables.ForEach(table => table.UpdateEvents());

    public override void OnLayout()
    {
        base.OnLayout();
        if (_isPortrait != Device.IsPortrait || _needLayout)
        {
            (_isPortrait, _needLayout) = (Device.IsPortrait, false);
            DesignSize = DesignSize with { X = Size(true).X };
            _tables.ForEach(table => table.IsNeedLayout = true);
        }

        if (_currentState == State.SLIDE)
            Slide();
        foreach (var table in _tables)
            table.BorderMin = table.BorderMin with { X = WholePixel(-_scrollPosition) + table.StartBorder };
    }

    private static AstroDate DateOf(SkyParams moment) => new(moment.Jd, moment.TimeZone ?? AstronomyTimeZoneInfo.Utc);

    private static (int Month, int Year) MonthAt(int month, int year, int offset)
    {
        var months = (year * 12) + month - 1 + offset;
        var index = ((months % 12) + 12) % 12;
        return (index + 1, (months - index) / 12);
    }

    private DateTable? Table(int number) => _tables.Find(table => table.NumTable == number);

    private void CreateTables(Vector2 screenSize)
    {
        var (width, longer, count) = (GetTableWidth(), Math.Max(screenSize.X, screenSize.Y), 1);
        for (var reach = width / 2; reach < longer; reach += width + TableSpace)
            count += 2;
        for (var i = 0; i < count; i++)
        {
            if (TableTemplate?.Create(SceneObject).Get<DateTable>() is not { } table)
                return;
            table.Init(_dateDataProvider, _skyParamsProvider, _calendarSettings?.IsMondayFirstDay ?? true, i - (count / 2));
            table.DateSelected += jd => DateSelected?.Invoke(jd);
            _tables.Add(table);
        }
    }
}
