using System.Globalization;
using Ostrel.NoctovaPro.Settings;
using Ostrel.Sky;
using Ostrel.Sky.Calendar;

namespace Ostrel.NoctovaPro;

/// <summary>The calendar's four modes, and what each tells about the chosen day.</summary>
public sealed class CalendarGridController : BaseGridController
{
    private const string Visibility = "3";

    // Every so many openings of the visibility mode it is reported which kind of chart is in use.
    private const int OpeningsPerReport = 5;

    private ICalendarSettings? _settings;
    private CalendarGridFactory? _gridFactory;
    private CalendarPanelState? _state;
    private string _mode = "";

    // What the block was filled for: it is drawn anew only for something else.
    private (LocalDay, Location?, IGridInfoBlockProvider?) _told;

    // From the template.
    public CalendarInfoBlock CalendarInfo { get; set; } = null!;
    public AnimatedTabControl CalendarTab { get; set; } = null!;

    /// <summary>First the button that chooses rings, second the one that chooses bars.</summary>
    public TwoStateControl VisibilityButton { get; set; } = null!;

    /// <summary>Seconds in which the block fades out and in.</summary>
    public float BlockAnimTime { get; set; } = 0.2f;

    protected override IGridCellProvider CellProvider => Provider;
    protected override float AnimTime => Provider.IsAnimInfoBlock ? BlockAnimTime : 0;

    private CalendarGridProvider Provider => _gridFactory!.GetProvider(_mode) ?? _gridFactory.GetProvider("0")!;

    public void Init(CalendarGridSettingsProvider settings, INavigationPanel panel, CalendarPanelState panelState)
    {
        (_state, _settings) = (panelState, settings.CalendarSettings);
        if (_gridFactory == null)
        {
            _gridFactory = new(_settings);
            _settings.IsCircleChartSelected.ValueChanged += VisibilityModeChanged;
        }

        _gridFactory.Init(settings, panel, panelState);

        // The language may have changed.
        CalendarTab.Init(Array.ConvertAll(CalendarTab.Tags, static tag => Localization.Localize(tag)));

        CalendarTab.SelectElement(panelState.SelectedTab, animation: false);
        UseSelectedMode();
        _told = default;
        Init(settings, panelState);
        UpdateInfo();
        VisibilityOpened();
    }

    /// <summary>For links that lead to a mode of the open calendar.</summary>
    public void SelectMode(string mode)
    {
        CalendarTab.SelectElement(mode, animation: true);
        ChangeMode();
    }

    /// <summary>The days may have other contents: all is asked for anew.</summary>
    public void Renew()
    {
        _told = default;
        UpdateParams();
        UpdateInfo();
    }

    protected override void Connect()
    {
        base.Connect();
        CalendarTab.OnElementSelected = (_, _) => ChangeMode();
        CalendarInfo.SlideInfoBlock = OnSlideInfoBlock;
        (VisibilityButton.FirstControl as Button)?.OnButtonClick = _ => ChooseChart(isCircle: true);
        (VisibilityButton.SecondControl as Button)?.OnButtonClick = _ => ChooseChart(isCircle: false);
    }

    protected override void OnCellClick(CalendarCell cell)
    {
        _state?.IsDayClicked = true;
        base.OnCellClick(cell);
    }

    protected override void DayChosen(SkyParams day) => UpdateInfo();
    protected override void ShowBlock(float alpha) => CalendarInfo.Alpha = alpha;

    protected override void Ended()
    {
        _settings?.IsCircleChartSelected.ValueChanged -= VisibilityModeChanged;
        base.Ended();
    }

    private void UseSelectedMode()
    {
        if (_mode != CalendarTab.Selected)
            Grid.DisableAllCells();
        _mode = CalendarTab.Selected;
        _state?.SelectedTab = ScreenChoices.Current.CalendarMode = _mode;
        VisibilityButton.SetActive(_mode == Visibility);
        VisibilityButton.ChangeState(isFirst: _settings?.IsCircleChartSelected.Value == false);
    }

    private void ChangeMode()
    {
        if (_mode == CalendarTab.Selected)
            return;
        UseSelectedMode();
        Grid.CurrentGrid.ShowsAtOnce = false;
        UpdateGrid();
        UpdateInfo();
        AwaitArrowKeys();
        VisibilityOpened();
    }

    private void ChooseChart(bool isCircle)
    {
        Report("IsCircleChartSelected", isCircle);
        _settings?.IsCircleChartSelected.Value = isCircle;
    }

    // From here or from elsewhere.
    private void VisibilityModeChanged()
    {
        Grid.DisableAllCells();
        UseSelectedMode();
        UpdateGrid();
        UpdateInfo();
    }

    private void UpdateInfo()
    {
        var wanted = (LocalDay.Of(SelectedParams), SelectedParams.Location, (IGridInfoBlockProvider)Provider);
        if (wanted == _told)
            return;
        _told = wanted;
        CalendarInfo.UpdateInfo(SelectedParams, Provider);
    }

    private void OnSlideInfoBlock(int index)
    {
        if (!Grid.IsAnim)
            SelectLater(PendingParams.AddDays(index));
    }

    private void VisibilityOpened()
    {
        if (_mode != Visibility || _settings is not { VisibilityLaunchCount: var count })
            return;

        // Chance draws the first chart. Whoever has seen it finds it again after the next start.
        _settings.IsCircleChartSelected.Save();
        if (++count.Value < OpeningsPerReport)
            return;
        count.Value = 0;
        Report("IsCircleChartStableSelected", _settings.IsCircleChartSelected.Value);
    }

    private static void Report(string id, bool status) =>
        Analytics.LogEvent("Settings", new Dictionary<string, string?> { ["Id"] = id, ["Status"] = status.ToString(CultureInfo.InvariantCulture) });
}
