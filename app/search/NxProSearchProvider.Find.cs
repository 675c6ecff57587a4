using System.Diagnostics;
using System.Globalization;
using Ostrel.NoctovaPro.Search;
using Ostrel.Sky;
using Ostrel.Sky.Calendar;
using Ostrel.Sky.SkyCalculator;
using SearchText = Ostrel.SearchItem.SearchText;

namespace Ostrel.NoctovaPro;

// From a text to rows in their order.
public sealed partial class NxProSearchProvider
{
    private const int FreshNewsDays = 30, MostSuggestions = 5;

    private static readonly SortingType[] _sortings = [SortingType.Relevant, SortingType.Alphabetical, SortingType.Date, SortingType.Magnitude];

    private Routine? _sorting;
    private SkyParams _sortedFor;

    // Each text makes its star once.
    private (string Text, SearchItem? Star) _numbered = ("", null);

    // The middle of the time that the text names.
    private double? _askedDay;

    /// <summary>The order of the results.</summary>
    public SortingType SortingType { get; set; }

    /// <summary>A long list is on its way to its order at this place: who began it anew in each frame would never see it.</summary>
    public bool IsSorting => _sorting != null && _sortedFor.Location == LocationProvider.CurrentLocation;

    /// <summary>Which of its moments the text asks of a thing: its rise, its set or when it is highest; null for whatever comes next.</summary>
    public CalendarEventType? AskedMoment { get; private set; }

    /// <summary>The day that the text names, from its midnight on, or its night, from noon on; null for now.</summary>
    public double? AskedFrom { get; private set; }

    /// <summary>When the Moon is highest on the day for which its phase is asked; null where an event answers.</summary>
    public double? PhaseMoment { get; private set; }

    /// <summary>"Waxing crescent, 23 %", at that moment.</summary>
    public string? PhaseText => PhaseMoment is { } jd
        ? string.Join(", ", ((string[])["PHASE_NAME", "ILLUMINATION"]).Select(key =>
            _names.GetValueForKey(Objects.Moon, key, new AstroDate(jd, LocationProvider.TimeZone), Objects.Moon, Objects.Sun, Navigator)))
        : null;

    /// <summary>The night for which the text asks what is seen; null where it asks for none.</summary>
    internal TonightSight? AskedNight { get; private set; }

    /// <summary>Something is written beside an eclipse, perhaps from where to see it: its rows name the place for which they tell it.</summary>
    public bool IsPlaceNamed { get; private set; }

    /// <summary>What is said where nothing was found: of some years not all events are known.</summary>
    public string WhyNothing => _askedDay is { } jd ? _calendar.WhyNone(jd, NOTHING_FOUND) : Localization.Localize(NOTHING_FOUND);

    /// <summary>Keys of the tabs' titles.</summary>
    public string[] SortingTypes => ListSortingProvider.GetTags(_sortings);

    public static SortingType GetSortingType(string? text) => ListOrder.Named(text, SortingType.Relevant);

    public void ResetSortingType()
    {
        StopSorting();
        SortingType = SortingType.Relevant;
    }

    /// <summary>The text is read once. Each thing that fits has one rank. By that they are sorted.</summary>
    public override void FilterItems(string filterString, ref List<SearchItem> result, ref Dictionary<SearchItem, SearchText> foundedText)
    {
        var begin = Stopwatch.GetTimestamp();
        PhaseMoment = null;
        var question = SearchEngine.Instance.Read(filterString);
        var now = SkyParamsProvider.Now;
        var today = new AstroDate(now.Jd, LocationProvider.TimeZone);

        // "Moon phase today" names a day too.
        if (question.IsTonight && question.Terms.Any(static term => SearchWords.IsAnyPhase(term.Texts)))
            question = question with { Terms = [new("", []) { Date = new(today.Year, today.Month, today.Day) }, .. question.Terms] };
        var isGuess = SearchEngine.Instance.Find(question, today, item => IsOver(item, now), result, foundedText);
        Log.Info(string.Create(CultureInfo.InvariantCulture, $"Search:{result.Count} time:{Stopwatch.GetElapsedTime(begin).TotalSeconds:0.0000}"));

        // "Shooting stars for kids" has a word too many: some are offered, as after a slip of the pen.
        if (result.Count == 0 && question.OfKinds() is { } kind)
        {
            SearchEngine.Instance.Find(kind, today, item => IsOver(item, now), result, foundedText);
            if (isGuess = result is [var first, ..] && IsShowerOrComet(first))
                question = kind;
            else
                result.Clear();
        }

        var (isRise, isSet) = (question.Asks.HasFlag(SearchAsks.Rise), question.Asks.HasFlag(SearchAsks.Set));
        AskedMoment = question.IsFact ? null : question.Asks.HasFlag(SearchAsks.Highest) ? CalendarEventType.Culmination
            : isRise == isSet ? null : isRise ? CalendarEventType.Rise : CalendarEventType.Set;
        _askedDay = question.Terms is [{ Date: { Year: > 0 } date }, ..] && date.Spans(today) is [var (start, end), ..] ? (start + end) / 2 : null;
        var asked = DateOf(question, today, result);
        var isOfPhase = asked is { Day: > 0 } && (question.Terms.Any(static term => SearchWords.IsAnyPhase(term.Texts))
            || (!question.IsOfMoment && result is [ObjectSearchItem { SkyObject: PlanetSolarObject { Id: BodyId.Moon } }, ..]));
        AskedFrom = asked is { } day && (AskedMoment != null || day.Day > 0) ? From(day) + (question.Asks.HasFlag(SearchAsks.TomorrowNight) ? 0.5 : 0) : null;

        // As in Tonight, that of the day that the sky shows.
        SkyParams? night = asked == null && question.Asks.HasFlag(SearchAsks.Tonight) ? SkyParamsProvider.Current
            : AskedFrom is { } noon && question.Asks.HasFlag(SearchAsks.TomorrowNight) ? new(noon, now) : null;
        AskedNight = night is { } its ? new(its, Objects, Navigator, isOfMoment: question.Asks.HasFlag(SearchAsks.Now)) : null;
        IsPlaceNamed = question.Terms.Any(static term => term.IsNameless)
            && question.Terms.Any(static term => !term.IsKnown || term is { IsGuess: true, IsNameless: false });

        // The Moon has a phase on each day, also where that has no name.
        if (isOfPhase && !result.Exists(item => item.When is var (start, _) && start >= AskedFrom && start < AskedFrom + 1))
        {
            result.Clear();
            result.Add(_searchItemCache.GetOrCreateItem(Objects.Moon!));
            PhaseMoment = MomentOf(Objects.Moon!);
        }
        if (result.Count == 0 && StarOf(filterString) is { } star)
            result.Add(star);

        if (question.Asks.HasFlag(SearchAsks.Last) && !question.IsFact && AskedMoment == null)
            PutLastFirst(result, now);
        PutSeenFirst(result, now);
        if (question.Terms.All(static term => term is { IsKnown: true, IsOfOne: false }))
            PutNextFirst(result, now.Jd);

        // A name that is still being written comes alone. Behind what is up of a kind, Tonight has the rest.
        var isOfTonight = question.IsTonight && (result.Count == 0 || question.Terms.All(static term => term.IsKnown));
        var up = isOfTonight ? AskedNight!.PutFirst(result) : 0;

        // What a slip of the pen may have meant is offered, and not taken for granted.
        ResultsTab.Suggest(isGuess ? result.Take(MostSuggestions) : []);
        if (isGuess)
            result.Clear();
        if (isOfTonight)
            result.Insert(Math.Min(up, result.Count), _tonight);

        // Whose orbits age: by the time the row is clicked they may be fresh.
        if (result is [ObjectSearchItem { SkyObject: Satellite or SatelliteGroup }, ..])
            Objects.SatellitesLoader?.RequestElements();
    }

    /// <summary>When a thing is highest on the day that is asked for, or first seen in its night: its target and its card lead there. Null for now.</summary>
    public double? MomentOf(SkyObject one) => AskedFrom is not { } from ? null : AskedNight?.HoursOf(one) is { Low: > 0 and var first } ? first
        : Math.Clamp(one.Next(CalendarEventType.Culmination, new(from, SkyParamsProvider.Now), Navigator).Jd, from, from + 1 - SkyParams.Minute);

    /// <summary>Orders the results. Many of them keep their order until the new one is ready.</summary>
    /// <param name="sortingType">"0" relevance, "1" name, "2" date, "3" magnitude.</param>
    /// <param name="lastResults">By relevance.</param>
    /// <param name="sorted">Called when the results stand in the new order. By date it is told how many of them have begun or are up.</param>
    public void SortList(string? sortingType, IEnumerable<SearchItem> lastResults, Action<int>? sorted = null)
    {
        StopSorting();
        SortingType = GetSortingType(sortingType);
        if (SortingType == SortingType.Relevant || ResultsTab.ResultsItems.Count < 2)
        {
            Show(lastResults, 0);
            return;
        }
        var now = _sortedFor = SkyParamsProvider.Now;

        // Rows tell the times of the day that is asked for.
        if (SortingType == SortingType.Date && AskedFrom is { } day)
            now = new(day, now);
        var order = new ListOrder(ListSortingProvider, [.. ResultsTab.ResultsItems], SortingType, now);
        if (order.SortAtOnce() is { } atOnce)
            Show(atOnce, order.CountUpTo(now.Jd));
        else if (Dispatcher.Instance is { } home)
            _sorting = home.Run(order.SortLater(later => Show(later, order.CountUpTo(now.Jd))));
        else
            Show(order.SortAll(), order.CountUpTo(now.Jd));

        void Show(IEnumerable<SearchItem> items, int begun)
        {
            _sorting = null;
            ResultsTab.UpdateResults(items);
            sorted?.Invoke(begun);
        }
    }

    private static bool IsShowerOrComet(SearchItem item) => item is ObjectSearchItem { SkyObject.Type: SkyObjectType.MeteorShower or SkyObjectType.Comet }
        or EventSearchItem { CalendarEvent.Type: CalendarEventType.MeteorShower or CalendarEventType.MeteorShowerPeak };

    /// <summary>By its whole number, which no item has: most stars are only in the catalogues.</summary>
    private SearchItem? StarOf(string number)
    {
        if (_numbered.Text != number)
            _numbered = (number, new StarsSearchSource().Whole(number) is { } star ? _searchItemCache.GetOrCreateItem(star) : null);
        return _numbered.Star;
    }

    /// <summary>The date that a text tells, unless it asks for tonight: "heute Morgen". "C/2024 J3" only has a year in its name.</summary>
    private static SearchDate? DateOf(SearchQuestion question, AstroDate today, List<SearchItem> found)
    {
        if (question.Asks.HasFlag(SearchAsks.Tomorrow) && !question.Asks.HasFlag(SearchAsks.Tonight) && today.AddDays(1) is var next)
            return new(next.Year, next.Month, next.Day);
        var name = (found.FirstOrDefault() as ObjectSearchItem)?.DisplayName ?? "";
        return question.Terms.FirstOrDefault(static term => term.Date != null) is { } term
            && !(term.HasNumber && name.Contains(term.Beginning, StringComparison.Ordinal)) ? term.Date : null;
    }

    /// <summary>The last eclipse is one that is over.</summary>
    private void PutLastFirst(List<SearchItem> found, SkyParams now)
    {
        var over = found.FindAll(item => item is EventSearchItem && IsOver(item, now));
        found.RemoveAll(over.ToHashSet().Contains);
        found.InsertRange(0, over);
    }

    /// <summary>Nobody travels to an occultation, as people do to an eclipse: where they are asked for, those that are seen from here come first.
    /// So do eclipses that are asked for with a place.</summary>
    private void PutSeenFirst(List<SearchItem> found, SkyParams now)
    {
        // Nobody reads farther, and the next letter has to be answered at once.
        const int MostLooks = 100;
        var events = found.Take(MostLooks).TakeWhile(item => item is EventSearchItem { CalendarEvent: var e } && e.EndDate > now.Jd
            && (e.Type == CalendarEventType.Occultation || (IsPlaceNamed && e.Type.IsEclipse()))).ToList();
        if (events.Count < 2)
            return;
        found.RemoveRange(0, events.Count);
        found.InsertRange(0, events.OrderByDescending(item => EventsHere.Of(((EventSearchItem)item).CalendarEvent, now, Navigator).IsSeen));
    }

    /// <summary>Of several showers the one that goes on or comes next, not the one that is over. Few meteors, and those by day, come last.</summary>
    private void PutNextFirst(List<SearchItem> found, double now)
    {
        var showers = found.TakeWhile(static item => item is ObjectSearchItem { SkyObject: Meteor }).ToList();
        found.RemoveRange(0, showers.Count);
        found.InsertRange(0, showers.OrderBy(static item => Of(item) is { IsByDay: true } or { Zhr: < EventSearchItem.MeteorsOfGreatShower })
            .ThenBy(item => Begins(Of(item))));

        static Meteor Of(SearchItem item) => (Meteor)((ObjectSearchItem)item).SkyObject;

        double Begins(Meteor shower) => shower.NextSeason(now, LocationProvider.TimeZone)?.Low ?? now;
    }

    /// <summary>The next such day, or the only one.</summary>
    private double? From(SearchDate date)
    {
        var now = SkyParamsProvider.Now.Jd;
        var spans = date.Spans(new AstroDate(now, LocationProvider.TimeZone));
        var (start, end) = spans.Find(span => span.End > now) is { End: > 0 } next ? next : spans.LastOrDefault();
        return date.Day == 0 && start <= now && now < end ? null : start;
    }

    private void StopSorting()
    {
        if (_sorting != null)
            Dispatcher.Instance?.Stop(_sorting);
        _sorting = null;
    }

    /// <summary>Events that are past, and articles of last month.</summary>
    private bool IsOver(SearchItem item, SkyParams now) => item switch
    {
        EventSearchItem { CalendarEvent: var e } => EventsHere.Over(e, now, Navigator) < now.Jd,
        NewsSearchItem { When: var (day, _), NewsFeedItem.ID: var id } => day + FreshNewsDays < now.Jd && !_evergreenNewsIds.Contains(id),
        _ => false,
    };
}
