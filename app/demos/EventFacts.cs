/*
 * Turns an event or a sky object into titled lines for FactsPage, which calls one Of overload for
 * each kind. Both are iterators, so the formatting and the search for passes run only while the
 * caller enumerates them. Lines without links go through Plain; the others come from
 * TimePhraseFactory, whose phrases can carry moments to jump to.
 */
using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.UI.Appearances;
using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel;

/// <summary>
/// When and where, in lines for the scene "Facts": the next passes of an object, the names and hours of an event. Times are links to their moments.
/// </summary>
internal static class EventFacts
{
    private const int Passes = 4;
    private const double SearchedDays = 7;

    public static IEnumerable<(string Title, TimePhraseInfo Text)> Of(CalendarEvent e, Calculator calculator, SkyParams now, ISkyObjectsInfoProvider titles)
    {
        var words = new DataFormatter(titles);
        yield return ("Name", Plain(words.FormatEventFullName(e)));
        yield return ("Short name", Plain(words.FormatEventName(e)));
        yield return ("Kind",
            Plain(
                $"{words.FormatEventTypeName(e, false)} "
                    + $"({words.FormatEventTypeNamePlural(e, false)}{(words.FormatEventTypeAlternativeName(e) is { } other ? ", " + other : "")})"));
        yield return ("Date", TimePhraseFactory.EventCardPhrase(DoubleRange.CreateFromBounds(e.StartDate, e.EndDate),
            now, e.Type == CalendarEventType.MeteorShower, "", "TextColor", false));
        var here = EventsHere.Of(e, calculator);
        // Without hours for this place a dash is shown, while the line "Greatest" below is left
        // out when there is no best moment.
        yield return ("Seen here", here.Hours is { } seen
            ? TimePhraseFactory.EventCardPhrase(seen, now, e.Type == CalendarEventType.MeteorShower, "", "TextColor", false)
            : Plain("–"));
        if (here.Best is { } greatest)
            yield return ("Greatest", TimePhraseFactory.EventCellDatePhrase(greatest, greatest, now, false, false, false));
        // An event seen here is told with what EventsHere found for the place, any other as it was
        // passed in.
        var told = here.IsSeen ? here.Store() : e;
        yield return ("Reminder", Plain(words.FormatEventAlertBody(told, now.Location, now.TimeZone ?? AstronomyTimeZoneInfo.Utc)));
    }

    public static IEnumerable<(string Title, TimePhraseInfo Text)> Of(SkyObject one, IObjects objects, SkyParams now, INavigator navigator)
    {
        var (type, next) = one.RiseSetEventJd(now, navigator);
        yield return ("Next", TimePhraseFactory.ObjectCellDateTimePhrase(type, new(next, now), now));
        var (eye, binoculars, telescope) = one.Visibility(objects, now, navigator);
        // Keeps the names whose flag is true: false, true, true gives "binoculars, telescope", and
        // three times false gives a dash.
        yield return ("Shown by",
            Plain(string.Join(", ", new[] { (eye, "eye"), (binoculars, "binoculars"), (telescope, "telescope") }.Where(static it => it.Item1)
                .Select(static it => it.Item2).DefaultIfEmpty("–"))));
        var zone = now.TimeZone ?? AstronomyTimeZoneInfo.Utc;
        var passes = Factory.GetProvider(one, navigator, objects.Sun);
        foreach (var pass in passes.AllAppearances(Passes, now.Jd, now.Jd + SearchedDays, zone).Take(Passes))
        {
            // A rise or set of 0 counts as missing and is replaced by the edge of the search: with
            // Rise 0 and Set half a day ahead, the phrase runs from now to half a day ahead.
            var (from, to) = (pass.Rise != 0 ? pass.Rise : now.Jd, pass.Set != 0 ? pass.Set : now.Jd + SearchedDays);
            yield return (passes.IsVisible(pass, zone) ? "Seen" : "Not seen",
                TimePhraseFactory.ObjectCellDateTimeIntervalPhrase(new(from, now), new(to, now), now, false));
        }
    }

    private static TimePhraseInfo Plain(string? text) => new(text ?? "", []);
}
