/*
 * Lays out one month as a grid of cells, with weekday names in row 0 and days in the rows below.
 * Init comes first, then CreateTable makes the cells, and SetDates writes a month into them and
 * marks the chosen day. The chosen day follows the provider's Current moment, while the frame for
 * today follows its Now. OnLayout takes sizes from the DateTables of the parent and places the
 * table by NumTable, and a tap on a day in the middle table leaves as DateSelected.
 */
using System.Globalization;
using Ostrel.Sky;
using Ostrel.Sky.Calendar;

namespace Ostrel.NoctovaPro;

/// <summary>One month: the names of the weekdays, and six rows of days.</summary>
public class DateTable : Control
{
    /// <summary>
    /// Row 0 has the names, which leaves 42 places for days; a month of 31 days that begins in the
    /// last column needs 6 + 31 = 37.
    /// </summary>
    public const int Rows = 7;
    public const int Columns = 7;

    private const string DayTable = "common";

    /// <summary>
    /// Sunday comes first, as in DayOfWeek; CreateTable shifts by one for weeks from Monday, so
    /// column 6 gets index 7 % 7 = 0, Sunday.
    /// </summary>
    private static readonly string[] _days = ["COMMON_SUNDAY_SHORT", "COMMON_MONDAY_SHORT", "COMMON_TUESDAY_SHORT", "COMMON_WEDNESDAY_SHORT",
        "COMMON_THURSDAY_SHORT", "COMMON_FRIDAY_SHORT", "COMMON_SATURDAY_SHORT"];

    private readonly DateCell?[,] _cells = new DateCell?[Rows, Columns];
    private ICalendarDataProvider? _dateDataProvider;
    private SkyParamsProvider _skyParamsProvider = null!;
    private DateCell? _selectedCell;
    private bool _isMondayFirstDay;

    public delegate void DateSelectedDelegate(double jd);

    /// <summary>The beginning of the day that was tapped; only in the middle table.</summary>
    public event DateSelectedDelegate? DateSelected;

    public Template? CellTemplate { get; set; }
    public Template? CellTemplateButton { get; set; }

    /// <summary>Lies over the months beside the middle one.</summary>
    public Sprite? Shadow { get; set; }

    /// <summary>0 in the middle, -1 to the left of it, 1 to the right, and so on.</summary>
    public int NumTable { get; set; }
    public bool IsNeedLayout { get; set; } = true;

    /// <summary>While the pager slides: -1 gets its shadow, 1 loses it.</summary>
    public int AlphaAnim { get; set; }

    /// <summary>The left edge while nothing is scrolled, in points.</summary>
    public float StartBorder { get; set; }
    public int Year { get; private set; }
    public int Month { get; private set; }

    /// <summary>It shows the month of the present moment.</summary>
    public bool CurrentMonth => Now is var now && now.Year == Year && now.Month == Month;

    private AstroDate Now => DateOf(_skyParamsProvider.Current);
    private AstronomyTimeZoneInfo Zone => _skyParamsProvider.Current.TimeZone ?? AstronomyTimeZoneInfo.Utc;

    // The column of the month's first day.
    private int First
    {
        get
        {
            // Sunday is 0: with weeks from Monday it goes to column 6, and Monday, 1, goes to (1 +
            // 6) % 7 = 0.
            var weekday = (int)new AstroDate(Year, Month, 1, Zone).DayOfWeek;
            return _isMondayFirstDay ? (weekday + 6) % 7 : weekday;
        }
    }

    private DateTables Pager => SceneObject.Parent!.Get<DateTables>()!;

    public void Init(ICalendarDataProvider? dateDataProvider, SkyParamsProvider skyParamsProvider, bool isMondayFirstDay, int numTable) =>
        (_dateDataProvider, _skyParamsProvider, _isMondayFirstDay, NumTable) = (dateDataProvider, skyParamsProvider, isMondayFirstDay, numTable);

    /// <summary>
    /// The names are written only here, so another first weekday needs Init, DestroyTable and
    /// CreateTable again, then SetDates for the days.
    /// </summary>
    public void CreateTable()
    {
        for (var row = 0; row < Rows; row++)
        {
            for (var column = 0; column < Columns; column++)
            {
                if ((row == 0 ? CellTemplate : CellTemplateButton)?.Create(SceneObject).Get<DateCell>() is not { } cell)
                    continue;
                cell.CellClick += OnCellClick;
                if (row == 0)
                {
                    cell.SetDate(Localization.Localize(_days[(column + (_isMondayFirstDay ? 1 : 0)) % 7], DayTable), 0);
                    cell.UpdateSubstrate(SubstrateColor.None);
                }

                _cells[row, column] = cell;
            }
        }

        IsNeedLayout = true;
    }

    public void DestroyTable()
    {
        foreach (var cell in _cells)
            cell?.SceneObject.Destroy();
        // Emptied so that later layouts and fills skip the destroyed cells.
        Array.Clear(_cells);
        _selectedCell = null;
    }

    /// <param name="update">Writes the days anew; else only the chosen one changes.</param>
    /// <param name="alpha">Of the shadow beside the middle.</param>
    public void SetDates(int month, int year, bool update, float alpha)
    {
        (Month, Year) = (month, year);
        // Month and Year are set before this, because CurrentMonth compares with them; -1 stands
        // for no chosen day.
        var chosen = CurrentMonth ? Now.Day : -1;
        // Without update the numbers stay, so the month must be the one that the cells already
        // show.
        if (update)
            Fill(chosen);
        else if (chosen > 0)
            SelectDate(chosen);
        else
            Unselect();
        UpdateShadow(NumTable == 0 ? 0 : alpha);
    }

    public void SelectDate(int day)
    {
        Unselect();
        // With First 3, day 15 has place 17, which is row 1 + 2 = 3 and column 3.
        var place = day + First - 1;
        _selectedCell = _cells[1 + (place / 7), place % 7];
        _selectedCell?.Select(true);
    }

    public void Unselect()
    {
        _selectedCell?.Select(false);
        _selectedCell = null;
    }

    public void UpdateEvents()
    {
        for (var row = 1; row < Rows; row++)
            for (var column = 0; column < Columns; column++)
                if (_cells[row, column] is { } cell && int.TryParse(cell.Text, NumberStyles.None, CultureInfo.InvariantCulture, out var day))
                    cell.UpdateEvents(EventsOf(day));
    }

    public void UpdateShadow(float alpha) => Shadow?.Alpha = alpha;

    public override void OnLayout()
    {
        base.OnLayout();
        if (!IsNeedLayout)
            return;
        // Cleared so that later layouts skip this work until CreateTable or a caller asks for it
        // again.
        IsNeedLayout = false;
        var pager = Pager;
        DesignSize = new(pager.GetTableWidth(), pager.GetTableHeight());
        for (var row = 0; row < Rows; row++)
        {
            for (var column = 0; column < Columns; column++)
            {
                if (_cells[row, column] is not { } cell)
                    continue;
                cell.DesignSize = new(pager.CellWidth, pager.CellHeight);
                cell.BorderMin = cell.BorderMin with { X = (pager.CellWidth + pager.CellSpace) * column };
                cell.BorderMax = cell.BorderMax with { Y = (pager.CellHeight + pager.CellSpace) * row };
            }
        }

        // Centred, then moved by whole tables: with a pager of 400, a table of 300 and a space of
        // 20, the left edge is 50 in the middle, -270 to the left and 370 to the right.
        StartBorder = ((pager.DesignSize.X - DesignSize.X) / 2) + ((DesignSize.X + pager.TableSpace) * NumTable);
        BorderMin = BorderMin with { X = StartBorder };
        UIUtils.ChangeStyleRecursively(SceneObject, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
    }

    private static AstroDate DateOf(SkyParams moment) => new(moment.Jd, moment.TimeZone ?? AstronomyTimeZoneInfo.Utc);

    private void Fill(int chosen)
    {
        var today = DateOf(_skyParamsProvider.Now);
        var (first, length) = (First, AstroDate.DaysInMonth(Year, Month));
        // The old cell needs no Unselect, as the loop calls Select on each cell.
        _selectedCell = null;
        for (var place = 0; place < (Rows - 1) * Columns; place++)
        {
            if (_cells[1 + (place / 7), place % 7] is not { } cell)
                continue;
            // With first 3, place 3 is day 1, and places 0 to 2 give -2 to 0, which are left
            // empty.
            var day = place - first + 1;
            var isDay = day >= 1 && day <= length;
            cell.SetDate(isDay ? day.ToString(CultureInfo.InvariantCulture) : "", isDay ? EventsOf(day) : 0);
            // Comes after SetDate, since Select reads the text to choose the background and
            // whether the cell can be tapped.
            cell.Select(isDay && day == chosen);
            if (isDay && day == chosen)
                _selectedCell = cell;
            cell.UpdateFrame(isDay && (day, Month, Year) == (today.Day, today.Month, today.Year));
        }
    }

    /// <summary>
    /// No provider or no list counts as no events.
    /// </summary>
    private int EventsOf(int day) => _dateDataProvider?.GetEvents(TimeUtils.StartOfDay(Year, Month, day, Zone), true)?.Count ?? 0;

    private void OnCellClick(int day)
    {
        if (NumTable == 0)
            DateSelected?.Invoke(TimeUtils.StartOfDay(Year, Month, day, Zone));
    }
}
