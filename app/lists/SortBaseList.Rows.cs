/*
 * Groups the items of a list into sections with headers and builds the row controls by section and
 * index. Take empties the sections with ClearSections and calls FillSections only for
 * SortingType.Type, so in any other order both section lists are empty and the rows come straight
 * from _rows. Event sections are numbered first: an index below _eventSections.Count means one of
 * them, and a higher one is looked up in _objectSections after subtracting that count. Making a
 * row also tells _clock until when it holds, which is how FollowClock knows when to sort again.
 */
using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro;

// The sections of a list that is sorted by kind, and the rows of any list.
public abstract partial class SortBaseList
{
    /// <summary>
    /// The search item is kept beside the object because it can be an EventSearchItem, for an event
    /// of type AboveHorizon, and CreateItem chooses the row by it.
    /// </summary>
    private readonly List<ItemsSection<(SkyObject Object, SearchItem Item)>> _objectSections = [];
    private readonly List<ItemsSection<CalendarEvent>> _eventSections = [];

    private bool HasSections => _eventSections.Count + _objectSections.Count > 0;

    /// <summary>The kind in the plural, under which an object stands.</summary>
    public string ObjectComment(SkyObject obj) => obj.Comment(SkyObjectsInfoProvider!, header: true) ?? "";

    public virtual string GetTitle(bool isEventSection, int sectionIndex) =>
        isEventSection ? _eventSections[sectionIndex].Title : _objectSections[sectionIndex - _eventSections.Count].Title;

    /// <summary>Key of the style sheet.</summary>
    public virtual string GetColor(bool isEventSection, int sectionIndex) =>
        isEventSection ? EventCommentColorTag : _objectSections[sectionIndex - _eventSections.Count].SectionObject.Object.CommentColorTag();

    /// <summary>
    /// Without sections the list is still one section, number 0, that holds all of _rows, even when
    /// there are none.
    /// </summary>
    public override int SectionCount() => Math.Max(_eventSections.Count + _objectSections.Count, 1);

    /// <summary>
    /// With one event section and two object sections, section 2 reads _objectSections[1].
    /// </summary>
    public override int ItemCount(int section) => !HasSections ? _rows.Count
        : section < _eventSections.Count ? _eventSections[section].Items.Count : _objectSections[section - _eventSections.Count].Items.Count;

    /// <summary>
    /// The height is read from the template itself, without creating a header; it is 0 when the
    /// template or its control is missing.
    /// </summary>
    public override float GetHeaderSpace(int section) => HasSections ? SectionHeaderTemplate?.Peek<Control>()?.DesignSize.Y ?? 0 : 0;

    /// <summary>
    /// GetItemSpace measures texts by the width of the list, so a new width can give other row
    /// heights.
    /// </summary>
    protected override bool SpacesFollowWidth => true;

    /// <summary>A figure takes a fourth line.</summary>
    public override float GetItemSpace(int section, int index) => SortingType == SortingType.Magnitude ? RowTexts.TallRow
        : ItemAt(section, index) switch
        {
            { } item when ObjectOf(item) is { } obj => ObjectCellTextsControl.RowHeight(obj, SkyObjectsInfoProvider!, null, Size(inPoints: true).X),
            EventSearchItem { CalendarEvent: var e } => EventCellTextsControl.RowHeight(e, DataFormatter!, Size(inPoints: true).X),
            _ => RowTexts.ShortRow,
        };

    public override Control? CreateHeader(int section)
    {
        if (!HasSections || SectionHeaderTemplate?.Create(SceneObject) is not { } header)
            return null;
        var isEvents = section < _eventSections.Count;
        if (header.Get<Control>()?.GetChildRecursively<SpriteText>("title") is { } title)
            (title.Text, title.ColorTag) = (GetTitle(isEvents, section), GetColor(isEvents, section));
        // Has to follow the setting of ColorTag, so that the colour is looked up under the
        // section's own key.
        UIUtils.ChangeStyleRecursively(header, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
        return header.Get<Control>();
    }

    /// <summary>
    /// The item decides, not the section: an AboveHorizon event stands in an object section and
    /// still gets an event row.
    /// </summary>
    public override Control? CreateItem(int section, int index) => ItemAt(section, index) switch
    {
        ObjectSearchItem item => CreateObjectItem(item, section, index),
        EventSearchItem item => CreateEventItem(item, section, index),
        _ => null,
    };

    public virtual Control? CreateObjectItem(ObjectSearchItem objectItem, int section, int index)
    {
        if (ObjectCellTemplate?.Create(SceneObject).Get<ObjectCell>() is not { } cell)
            return null;
        var obj = objectItem.SkyObject;
        // The row holds until the object's next rise. Await keeps the earliest moment of all rows
        // made and ignores those not later than the start of the clock.
        _clock.Await(NextRise.At(CurrentParam, Navigator!).Of(obj).Jd);
        (cell.TimeClicked, cell.TimeLongPressed, cell.ViewInSkyClicked, cell.ItemSelected) =
            (ObjectTimeClicked, ObjectTimeLongPressed, ObjectViewInSkyClicked, ObjectItemSelected);
        cell.Init(obj, Navigator!, CurrentParam, NowParam, Objects!, SkyObjectsInfoProvider!,
            null, ListSortingProvider!.GetComment(obj, MagnitudeParam(objectItem), SortingType));
        FavoriteHelper.FavoriteItem(FavoritesProvider, obj, cell, ParentPanel, FavoriteNavigationSourse);
        cell.Separator?.SceneObject.Active = !IsLastItemInSection(section, index);
        return cell;
    }

    public virtual Control? CreateEventItem(EventSearchItem eventItem, int section, int index)
    {
        if (EventCellTemplate?.Create(SceneObject).Get<EventCell>() is not { } cell)
            return null;
        var e = eventItem.CalendarEvent;
        _clock.Await(EventsHere.Over(e, NowParam, Navigator!));
        (cell.TimeClicked, cell.TimeLongPressed, cell.ViewInSkyClicked, cell.ItemSelected) =
            (EventTimeClicked, EventTimeLongPressed, EventViewInSkyClicked, EventItemSelected);
        cell.Init(e, DataFormatter!, Navigator!, Objects!, NowParam, ListSortingProvider!.GetComment(e, MagnitudeParam(eventItem), SortingType), null);
        FavoriteHelper.FavoriteItem(FavoritesProvider, e, cell, ParentPanel, FavoriteNavigationSourse);
        cell.Separator?.SceneObject.Active = !IsLastItemInSection(section, index);
        return cell;
    }

    /// <summary>
    /// Event sections hold bare events, so their search item is asked for again and may be null;
    /// CreateItem then makes no row. The index has to be within the section, as nothing checks it
    /// here.
    /// </summary>
    protected SearchItem? ItemAt(int section, int index) => !HasSections ? _rows[index]
        : section < _eventSections.Count
            ? GetSearchItem(_eventSections[section].Items[index])
            : _objectSections[section - _eventSections.Count].Items[index].Item;

    private void ClearSections()
    {
        _objectSections.Clear();
        _eventSections.Clear();
    }

    /// <param name="sorted">By name. The sections open in the order of the list itself.</param>
    private void FillSections(List<SearchItem> sorted)
    {
        // Two passes: Items opens the sections and notes each title, then the sorted list fills
        // them. Given Vega, Mars, Jupiter, a star section opens before a planet section, and the
        // planets are filled as Jupiter, Mars.
        var titles = new Dictionary<SearchItem, string>(Items.Count);
        foreach (var item in Items)
        {
            if (IsEvent(item, out var e))
            {
                // Events share the one title, so the first opens the section and the others find
                // it there.
                Open(_eventSections, EventComment, e);
                titles[item] = EventComment;
            }
            else if (ObjectOf(item) is { } obj)
            {
                titles[item] = ObjectComment(obj);
                Open(_objectSections, titles[item], (obj, item));
            }
        }

        foreach (var item in sorted)
        {
            // What is neither an event nor leads to an object got no title in the first pass and
            // stands in no section.
            if (!titles.TryGetValue(item, out var title))
                continue;
            if (IsEvent(item, out var e))
                _eventSections.Find(section => section.Title == title)!.Items.Add(e);
            else
                _objectSections.Find(section => section.Title == title)!.Items.Add((ObjectOf(item)!, item));
        }

        // ToList has to run before Clear, since OrderBy is lazy and would otherwise read an
        // emptied list. The sort is stable: sections that rank equal keep the order in which they
        // were opened.
        var byKind = _objectSections.OrderBy(section => ListSortingProvider!.SortObjectType(section.SectionObject.Object)).ToList();
        _objectSections.Clear();
        _objectSections.AddRange(byKind);

        static void Open<T>(List<ItemsSection<T>> sections, string title, T first)
        {
            // The first item only stands for the section, for its colour and its rank by kind; the
            // second pass adds it as a row like the others.
            if (sections.TrueForAll(section => section.Title != title))
                sections.Add(new(first, title));
        }
    }

    private static bool IsEvent(SearchItem item, out CalendarEvent e)
    {
        // For an item that isn't an EventSearchItem, e is null despite its type, so callers may
        // use it only after true. AboveHorizon gives false although e is set, which sends the item
        // on to ObjectOf.
        e = (item as EventSearchItem)?.CalendarEvent!;
        return e != null && e.Type != CalendarEventType.AboveHorizon;
    }

    /// <summary>One above the horizon stands among the objects. None for what the registry doesn't know.</summary>
    protected SkyObject? ObjectOf(SearchItem item) => item switch
    {
        ObjectSearchItem { SkyObject: var obj } => obj,
        EventSearchItem { CalendarEvent: { Type: CalendarEventType.AboveHorizon, Objects: [var first, ..] } } => first.GetSkyObject(Objects!),
        _ => null,
    };
}
