using System.Numerics;
using Ostrel.NoctovaPro.Notifications;
using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro;

/// <summary>Tonight's events, and the objects that are up, each with its hours.</summary>
public sealed class VisibleTonightList : SortBaseList
{
    private VisibleTonightViewState? _state;

    public delegate void ListScrolledDelegate(float scrollSpeed);

    /// <summary>1 when the user goes on in the list, 0 on the way back.</summary>
    public event ListScrolledDelegate? ListScrolled;

    public ObjectWithIntervalSelectedHandler? ObjectViewInSkyTimeIntervalClicked { get; set; }
    public ObjectWithIntervalSelectedHandler? ObjectItemTimeIntervalSelected { get; set; }

    /// <summary>On some of the nights the space station is seen. On those of which nobody knows, it has a row without hours.</summary>
    public bool IsStationSeen { get; set; }

    /// <summary>There is a row for what isn't known.</summary>
    public bool HasLostStation { get; private set; }

    protected override bool FollowsClock => false;
    private bool IsOneNight => _state?.VisibleTonightParams is not { TimeInterval: not VisibleTonightTimeInterval.OneDay };

    public override string GetSortingTab() => _state?.SortingTab ?? "0";

    public override void SetState(IPanelState? state, SkyParams nowParam, IList<SkyObject?>? skyObjects, IList<CalendarEvent>? events)
    {
        if (state is not VisibleTonightViewState its)
        {
            Log.Error("VisibleTonightViewState is null!");
            return;
        }

        (_state, CurrentParam, HasLostStation) = (its, its.CurrentParams, events?.Any(IsWithoutHours) == true);
        base.SetState(state, nowParam, [], [.. events ?? []]);
    }

    /// <summary>A new one: the cache may hold the event with the hours of another night.</summary>
    public override SearchItem? GetSearchItem(CalendarEvent calendarEvent) =>
        new EventSearchItem(calendarEvent, DataFormatter!, SkyObjectsInfoProvider!, true, true, false);

    public override void SortingClick(string senderName)
    {
        base.SortingClick(senderName);
        _state?.SortingTab = senderName;
    }

    public override Control? CreateEventItem(EventSearchItem eventItem, int section, int index)
    {
        var e = eventItem.CalendarEvent;
        if (e.Type != CalendarEventType.AboveHorizon)
        {
            var row = base.CreateEventItem(eventItem, section, index);
            (row as EventCell)?.TextsControl?.IsDayKnown = IsOneNight;
            return row;
        }

        if (e.Objects is not [var first, ..] || first.GetSkyObject(Objects!) is not { } obj
            || ObjectCellTemplate?.Create(SceneObject).Get<ObjectCell>() is not { } cell)
            return null;
        var (period, middle) = (EventHere.StoredWith(e)?.Hours ?? DoubleRange.CreateFromBounds(e.StartDate, e.EndDate), MagnitudeParam(eventItem));
        if (IsWithoutHours(e))
            cell.TextsControl?.TimeNote = IsStationSeen
                ? Localization.Localize("TIME_LIMITED_FOR_OBJECT").Replace("{0}", SkyObjectsInfoProvider.GetTitle(obj), StringComparison.Ordinal)
                : Localization.Localize("ORBIT_OUT_OF_DATE");
        (cell.TimeClicked, cell.TimeLongPressed) = (ObjectTimeClicked, ObjectTimeLongPressed);
        cell.ViewInSkyClicked = _ => ObjectViewInSkyTimeIntervalClicked?.Invoke(obj, e);
        cell.ItemSelected = _ => ObjectItemTimeIntervalSelected?.Invoke(obj, e);
        cell.Init(obj, Navigator!, CurrentParam, middle, NowParam, Objects!, SkyObjectsInfoProvider!,
            (period.Low, NotificationType.VisibleTonightVisibilityStart), (period.High, NotificationType.VisibleTonightVisibilityEnd), null,
            ListSortingProvider!.GetComment(obj, middle, SortingType));
        cell.TextsControl?.IsDayKnown = IsOneNight;
        FavoriteHelper.FavoriteItem(FavoritesProvider, obj, cell, ParentPanel, NavigationSource.Item);
        cell.Separator?.SceneObject.Active = !IsLastItemInSection(section, index);
        return cell;
    }

    /// <summary>What the list shows, from top to bottom; objects once each, and none of which it isn't known whether they are seen.</summary>
    public (List<CalendarEvent> Events, List<SkyObject> Objects) GetEventsAndObjectsFromItems()
    {
        var (events, objects) = (new List<CalendarEvent>(), new OrderedDictionary<(SkyObjectType, int), SkyObject>());
        for (var section = 0; section < SectionCount(); section++)
            for (var i = 0; i < ItemCount(section); i++)
            {
                if (ItemAt(section, i) is not { } item || item is EventSearchItem { CalendarEvent: var row } && IsWithoutHours(row))
                    continue;
                if (ObjectOf(item) is { } obj)
                    objects.TryAdd((obj.Type, obj.Id), obj);
                else if (item is EventSearchItem { CalendarEvent: { Type: not CalendarEventType.AboveHorizon } e })
                    events.Add(e);
            }

        return (events, [.. objects.Values]);
    }

    public override void OnMove(Vector2 pos, Vector2 deltaPos)
    {
        base.OnMove(pos, deltaPos);
        ListScrolled?.Invoke(deltaPos.Y >= 0 ? 1 : 0);
    }

    public override void OnWheel(float wheel)
    {
        base.OnWheel(wheel);
        ListScrolled?.Invoke(wheel < 0 ? 1 : 0);
    }

    /// <summary>Stands for an object whose hours nobody knows.</summary>
    public static bool IsWithoutHours(CalendarEvent e) => e.Type == CalendarEventType.AboveHorizon && e.StartDate == e.EndDate;

    /// <summary>The middle of its hours: a satellite that is far below the horizon now is bright in its pass.</summary>
    protected override SkyParams MagnitudeParam(SearchItem item) =>
        item is EventSearchItem { CalendarEvent: var e } ? e.MagnitudeParam(NowParam) : base.MagnitudeParam(item);
}
