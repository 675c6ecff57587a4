using Ostrel.Sky;
using Ostrel.Sky.Calendar;

namespace Ostrel.NoctovaPro;

/// <summary>Ties the chosen day to the panel's clock, the month's page and its bar.</summary>
public abstract partial class BaseGridController : Component
{
    private const double Minute = 1 / 1440.0;

    // A month's days, from the first on; two pages ask for theirs in turn.
    private readonly MonthDays[] _months = [new(), new()];
    private double _todayBegins, _todayEnds;
    private LocalDay _today;
    private CalendarCell? _selectedCell;
    private IMonthState? _state;
    private bool _isConnected;

    /// <summary>A day was chosen. Julian date of its midnight.</summary>
    public Action<double>? DateChanged { get; set; }

    // From the template.
    public CalendarBar Bar { get; set; } = null!;
    public CalendarGridControl Grid { get; set; } = null!;

    /// <summary>Where something is told about the chosen day.</summary>
    public CalendarDateCell? DateCell { get; set; }

    /// <summary>The chosen day's midnight.</summary>
    public SkyParams SelectedParams { get; private set; }

    protected CalendarGridSettingsProvider Settings { get; private set; } = null!;
    protected virtual SkyParams MinDate => FirstDay;
    protected virtual SkyParams MaxDate => LastDay;
    protected abstract IGridCellProvider CellProvider { get; }

    // The program's years are those of Greenwich: by the clocks of Tokyo the last one would end in the next.
    private SkyParams FirstDay => Midnight(new(Settings.TimeProvider.MinJd, AstronomyTimeZoneInfo.Utc));
    private SkyParams LastDay => Midnight(new(Settings.TimeProvider.MaxJd - Minute, AstronomyTimeZoneInfo.Utc));

    private SkyParams Now => Settings.SkyParamsProvider.Now;
    private bool IsChosenSeen => SelectedParams.Month() == Bar.SkyParams.Month();

    public void Init(CalendarGridSettingsProvider settings, IMonthState state)
    {
        (Settings, _state) = (settings, state);
        Connect();
        EndSelection();
        SelectedParams = settings.SkyParamsProvider.Current.StartOfDay();
        FollowToday();
        TurnTo(state.ShownMonth is var (year, month) ? Midnight(new(year, month, 1, Now.Zone())) : SelectedParams);
        AwaitArrowKeys();
    }

    /// <summary>The place has changed: the same dates, by its clocks, and its own today.</summary>
    public void UpdateParams()
    {
        var (shown, selected, isSeen) = (Bar.SkyParams.Date(), SelectedParams.Date(), IsChosenSeen);
        EndSelection();
        FollowToday();
        SelectedParams = Settings.TimeProvider.Now ? Now.StartOfDay() : Midnight(selected);
        if (!Settings.TimeProvider.Now)
            Settings.TimeProvider.Jd = SelectedParams.Jd;
        TurnTo(isSeen ? SelectedParams : Midnight(new(shown.Year, shown.Month, 1, shown.TimeZone)));
    }

    public void UpdateGrid() => Grid.UpdateGrid();

    /// <summary>Chooses a day, and turns to its month if another one is shown.</summary>
    public void UpdateDate(SkyParams skyParams)
    {
        var day = new SkyParams(Math.Clamp(skyParams.Jd, FirstDay.Jd, LastDay.Jd), skyParams).StartOfDay();

        // Whoever has come back to today goes on with it.
        if (IsToday(day))
            Settings.TimeProvider.Now = true;
        else
            Settings.TimeProvider.Jd = day.Jd;
        Mark(day);
        DateChanged?.Invoke(day.Jd);
        MoveToSelectedParams();
    }

    /// <summary>Also when it was chosen already, but its page was filled anew.</summary>
    protected virtual void DayChosen(SkyParams day) { }

    protected virtual void Connect()
    {
        if (_isConnected)
            return;
        _isConnected = true;
        (Bar.PrevNextClick, Bar.DateClick, Bar.ResetClick) = (Grid.MoveToTarget, OnDateClick, () => LeadTo(Now));
        (Grid.AnimationInMiddle, Grid.Animation, Grid.StartEndAnimation) = (ShowMonth, Bar.SetDateAlpha, OnStartEndGridAnim);
        Grid.Connect(GetCalendarCell, page => CellProvider.PrepareGrid(page));
        Grid.FirstByKey = FirstByKey;
        DateCell?.DateClick = MoveToSelectedParams;
    }

    protected override void OnUpdate()
    {
        if (Settings == null)
            return;
        Animate();
        var now = Settings.TimeProvider.NowJd;
        if (_todayBegins <= now && now < _todayEnds)
            return;
        FollowToday();
        Grid.UpdateGrid();
        if (Settings.TimeProvider.Now && _isChosen)
            GoOnToToday();
        else
            UpdateReset();
    }

    /// <summary>Left open over midnight it shows what it would if it were opened now, unless a day was chosen or another month is looked at.</summary>
    private void GoOnToToday()
    {
        var wasSeen = IsChosenSeen;
        Mark(Now.StartOfDay());
        if (wasSeen)
            MoveToSelectedParams();
    }

    private void Mark(SkyParams day)
    {
        SelectedParams = day;
        _selectedCell?.Select(false);
        _selectedCell = CellProvider.GetCell(Grid.CurrentGrid, day);
        _selectedCell?.Select(true);
        UpdateReset();
        UpdateDateCell();
        DayChosen(day);
    }

    private static SkyParams At(AstroDate date, SkyParams place) => new(TimeUtils.StartOfDay(date.Year, date.Month, date.Day, place.Zone()), place);

    private SkyParams Midnight(AstroDate date) => At(date, Now);
    private bool IsToday(SkyParams day) => LocalDay.Of(day) == _today;
    private void FollowToday() => (_today, _todayBegins, _todayEnds) = (LocalDay.Of(Now), Now.StartOfDay().Jd, Now.StartOfNextDay().Jd);

    private void MoveToSelectedParams() =>
        Grid.MoveToTarget(SelectedParams, SelectedParams.Month().CompareTo(Bar.SkyParams.Month()));

    /// <summary>Without a way there.</summary>
    private void TurnTo(SkyParams month)
    {
        Bar.Init(month, MinDate.StartOfDay(), MaxDate.StartOfDay());
        UpdateReset();
        Grid.Init(Settings.CalendarSettings.IsMondayFirstDay, month, MinDate, MaxDate);
        UpdateDateCell();
    }

    private void UpdateDateCell() => DateCell?.UpdateDate(SelectedParams, IsChosenSeen);

    private void ShowMonth(SkyParams month)
    {
        _state?.ShownMonth = month.Month();
        Bar.UpdateDate(month);
        UpdateReset();
    }

    /// <summary>There is a way back to today unless it is chosen and seen, or has no page.</summary>
    private void UpdateReset() => Bar.UpdateReset((IsToday(SelectedParams) && IsChosenSeen)
        || Now.Month().CompareTo(Bar.MinDate.Month()) < 0 || Now.Month().CompareTo(Bar.MaxDate.Month()) > 0);

    private void OnStartEndGridAnim(bool start)
    {
        Bar.BlockButtons(start);
        if (start)
            return;
        UpdateDateCell();
        ArriveByKey();
    }

    private void OnDateClick() => ServiceInitializer.Instance<IDateTimeAlertController>()?.SetDate(SelectedParams, (success, chosen, now) =>
    {
        if (success)
            LeadTo(now ? Now : chosen);
    }, IsToday(SelectedParams), Bar.MinDate, Bar.MaxDate);

    private void LeadTo(SkyParams day)
    {
        SelectLater(day);
        AwaitArrowKeys();
    }

    private CalendarCell? GetCalendarCell(CalendarGrid page, SkyParams month, int index, bool updateContent)
    {
        var days = _months[page == Grid.Current ? 0 : 1];
        days.Read(month, Now);
        var place = index - days.First(page.IsMondayFirstDay);
        if (place < 0 || place >= days.Count)
        {
            CellProvider.ClearCell(page, index);
            return null;
        }

        var day = days[place];
        if (CellProvider.GetCell(page, day, index, updateContent) is not { } cell)
            return null;
        (cell.CalendarCellClick, cell.LeftByKey) = (OnCellClick, LeadKeyboardOn);
        cell.Today(IsToday(day));
        if (day == SelectedParams)
        {
            cell.Select(true);
            if (page == Grid.CurrentGrid)
                _selectedCell = cell;
        }

        return cell;
    }

    protected virtual void OnCellClick(CalendarCell cell)
    {
        Grid.OnEnd();
        if (!cell.IsActual(SelectedParams) || IsSelecting)
            SelectLater(cell.SkyParams);
    }
}
