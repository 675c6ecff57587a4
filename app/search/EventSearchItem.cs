/*
 * Makes a calendar event findable by its type, by words for it and by the objects that take part.
 * The constructor only stores what it is given; Initialize gathers the search texts and also finds
 * out whether the event is a weak meteor shower, on which Priority depends. Reset swaps the event
 * and marks the item as not initialized, so Initialize has to follow. Equality and hash rest on
 * the event alone.
 */
using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro;

/// <summary>A dated event as the search knows it.</summary>
public sealed class EventSearchItem : SearchItem
{
    /// <summary>
    /// The first rate that no longer counts as weak: a shower with 14 is weak, one with 15 isn't.
    /// </summary>
    public const int MeteorsOfGreatShower = 15;

    private readonly DataFormatter _formatter;
    private readonly ISkyObjectsInfoProvider _infoProvider;
    /// <summary>
    /// Null as long as nobody has set a comment; then the getter works out the date at each call.
    /// </summary>
    private string? _comment;
    /// <summary>
    /// Found out by Initialize; before its first run Priority is 1 even for a weak shower.
    /// </summary>
    private bool _isWeakShower;

    public EventSearchItem(CalendarEvent calendarEvent, DataFormatter formatter,
        ISkyObjectsInfoProvider infoProvider, bool isAccessible, bool isSelectable, bool isSearchable)
    {
        (CalendarEvent, _formatter, _infoProvider) = (calendarEvent, formatter, infoProvider);
        (this.IsAccessible, this.IsSelectable, this.IsSearchable) = (isAccessible, isSelectable, isSearchable);
    }

    public CalendarEvent CalendarEvent { get; private set; }

    /// <summary>Showers with a few meteors an hour stand behind all else that is then.</summary>
    public override int Priority { get => _isWeakShower ? 0 : 1; set { } }
    /// <summary>
    /// Empty and not settable: the event is found through the texts that Initialize adds.
    /// </summary>
    public override string? Name { get => ""; set { } }
    public override string? DisplayName { get => base.DisplayName ?? ""; set => base.DisplayName = value; }

    /// <summary>Its last day.</summary>
    public override string? Comment
    {
        // The end falls on different days in different time zones, so that of the current location
        // is used. Without a sky core there is no zone and the comment is null.
        get => _comment ?? (ServiceInitializer.Instance<ISkyCore>() is { LocationProvider.TimeZone: var zone }
            ? AstroDateFormatter.FormatDate(new AstroDate(CalendarEvent.EndDate, zone), DateTimeFormatterStyle.Long) : null);
        set => _comment = value;
    }

    public override bool IsNameless => CalendarEvent.Type.IsEclipse() || CalendarEvent.Type.IsMoonPhase();
    public override (double Start, double End)? When => (CalendarEvent.StartDate, CalendarEvent.EndDate);

    /// <summary>
    /// Without a sky core the latitude is null, and null &lt; 0 is false: the seasons are then
    /// those of the north, as they are at latitude 0.
    /// </summary>
    public override void Initialize() =>
        Initialize(ServiceInitializer.Instance<IObjects>(), ServiceInitializer.Instance<ISkyCore>()?.LocationProvider.CurrentLocation.Latitude < 0);

    /// <param name="objects">Names what takes part.</param>
    /// <param name="isSouth">Of the equator: there the seasons are others.</param>
    public void Initialize(IObjects? objects, bool isSouth) => Refill(() =>
    {
        // The singular counts as the name of the event, the plural only as its type.
        AddSearchString(_formatter.FormatEventTypeName(CalendarEvent, false), SearchWordPriority.NameOfEvent, true);
        AddSearchString(_formatter.FormatEventTypeName(CalendarEvent, true), SearchWordPriority.NameOfEvent, true);
        AddSearchString(_formatter.FormatEventTypeNamePlural(CalendarEvent, false), SearchWordPriority.TypeOfEvent, true);
        AddSearchString(_formatter.FormatEventTypeNamePlural(CalendarEvent, true), SearchWordPriority.TypeOfEvent, true);
        AddAll(SearchWords.OfEvent(CalendarEvent, isSouth), SearchWordPriority.AlternativeNameOfEvent);
        // An event without objects keeps just the texts above.
        foreach (var part in CalendarEvent.Objects ?? [])
        {
            // Objects that can't be found are passed over; without a catalog that is all of them.
            if (objects == null || part.GetSkyObject(objects) is not { } skyObject)
                continue;
            _isWeakShower = skyObject is Meteor { Zhr: < MeteorsOfGreatShower };
            AddSearchString(_infoProvider.GetTitle(skyObject), SearchWordPriority.NameOfObjectInEvent, true);
            AddSearchString(_infoProvider.GetEnglishTitle(skyObject), SearchWordPriority.NameOfObjectInEvent, true);
            AddAll(_infoProvider.GetSpecialNames(skyObject), SearchWordPriority.NameOfObjectInEvent);
            AddAll(_infoProvider.GetLocalizedTypes(skyObject), SearchWordPriority.TypeOfObjectInEvent);
            AddAll(_infoProvider.GetAlternativeNames(skyObject), SearchWordPriority.AlternativeNameOfObjectInEvent);
            // Only the first tag is used; with none, or a null list, OfObject gets null.
            AddAll(SearchWords.OfObject(_infoProvider.GetTextTags(skyObject) is [var tag, ..] ? tag : null), SearchWordPriority.AlternativeNameOfObjectInEvent);
        }
    });

    /// <summary>The next <see cref="Initialize()"/> fills the texts anew; until then the old ones answer.</summary>
    /// <param name="calendarEvent">The event as it now is.</param>
    public void Reset(CalendarEvent calendarEvent) => (Initialized, _comment, CalendarEvent) = (false, null, calendarEvent);

    /// <summary>Of two events the earlier one stands first.</summary>
    public override bool IsLowerThan(SearchItem other) =>
        other is EventSearchItem its && its.Priority == Priority ? CalendarEvent.StartDate > its.CalendarEvent.StartDate : base.IsLowerThan(other);

    public override bool Equals(object? obj) => obj is EventSearchItem other && other.CalendarEvent == CalendarEvent;
    /// <summary>
    /// Reset can change the hash, so an item must not be a key in a set or dictionary while it is
    /// reset.
    /// </summary>
    public override int GetHashCode() => CalendarEvent.GetHashCode();

    /// <summary>
    /// A null list counts as an empty one, so callers needn't check what the provider returns.
    /// </summary>
    private void AddAll(IEnumerable<string>? texts, SearchWordPriority priority)
    {
        foreach (var text in texts ?? [])
            AddSearchString(text, priority, true);
    }
}
