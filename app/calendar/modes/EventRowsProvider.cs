/*
 * Turns the events of a chosen day into the rows of an info block. UpdateInfoBlock has to come
 * first: it stores what the subclass's RowsOf returns, and BlockCount, BlockSpace and GetInfoBlock
 * then take their rows from that stored list, not from the day passed to them. A day without
 * events still has one block, which explains why it is empty.
 */
using Ostrel.Sky;
using Ostrel.Sky.Calendar;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro;

/// <summary>Tells about a day by a row for each of its events, or that none is known.</summary>
/// <param name="emptyKey">Of the text for a day without events; its explanation has the ending "_TEXT".</param>
public abstract class EventRowsProvider(string cellTemplate, string emptyKey) : CalendarGridProvider(cellTemplate)
{
    private const string RowTemplate = "Templates/Rows/EventCell", EmptyTemplate = "Templates/Calendar/EmptyBlock";

    private IReadOnlyList<(CalendarEvent Event, string? ColorTag)> _rows = [];
    private readonly DataFormatter _dataFormatter = new(ServiceInitializer.Instance<ISkyObjectsInfoProvider>());

    public override bool IsAnimInfoBlock => true;

    /// <summary>
    /// With rows, the index has to be below their number; without any it is ignored, and the height
    /// is that of the empty template, or 0 if that doesn't load.
    /// </summary>
    public override float BlockSpace(SkyParams skyParams, int index, float width) => _rows.Count > 0
        ? EventCellTextsControl.RowHeight(_rows[index].Event, _dataFormatter, width)
        : Resources.Load<Template>(EmptyTemplate)?.Peek<Control>()?.DesignSize.Y ?? 0;

    public override int BlockCount(SkyParams skyParams) => Math.Max(1, _rows.Count);

    public override void UpdateInfoBlock(SkyParams skyParams, Action completion)
    {
        (CurrentParams, _rows) = (skyParams, RowsOf(skyParams));
        // RowsOf has already answered, so the blocks can be asked for within this call.
        completion();
    }

    public override Control? GetInfoBlock(SkyParams skyParams, int index)
    {
        if (_rows.Count == 0)
        {
            var empty = Resources.Load<Template>(EmptyTemplate)?.Create().Get<EmptyListBlock>();
            empty?.Init(Localization.Localize(emptyKey),
                ServiceInitializer.Instance<ICalendarDataProvider>().WhyNone(skyParams.Jd, emptyKey + "_TEXT"));
            return empty;
        }

        if (index >= _rows.Count || Resources.Load<Template>(RowTemplate)?.Create().Get<EventCell>() is not { } cell)
            return null;
        var (calendarEvent, colorTag) = _rows[index];
        (cell.TimeClicked, cell.TimeLongPressed, cell.ViewInSkyClicked, cell.ItemSelected) = (TimeClicked, TimeLongPressed, ViewInSkyClicked, ItemSelected);
        cell.Init(calendarEvent, _dataFormatter, Settings.Navigator, Settings.Objects, GetSkyParams(calendarEvent).Params, "", colorTag);
        FavoriteHelper.FavoriteItem(ServiceInitializer.Instance<IFavoritesProvider>(), calendarEvent, cell, ParentPanel, NavigationSource.Item);
        // A separator parts two rows, so the last has none: of three rows, 0 and 1 keep it.
        cell.Separator?.SceneObject.Active = index + 1 < _rows.Count;
        return cell;
    }

    /// <summary>With the colour key of the names of what takes part; null for the usual one.</summary>
    protected abstract IReadOnlyList<(CalendarEvent Event, string? ColorTag)> RowsOf(SkyParams day);
}
