using Ostrel.NoctovaPro.UI.CompositeDateMessage;
using Ostrel.NoctovaPro.UI.CompositeDateMessage.Decorators;
using Ostrel.NoctovaPro.UI.CompositeDateMessage.Localized;
using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro;

// What is seen at one place of an event that isn't the same everywhere.
public static partial class TimePhraseFactory
{
    private const string ShareTag = "%{RT_SHARE}", TimeTag = "%{RT_TIME}", DateTag = "%{RT_DATE}";

    /// <summary>For a row: the hours here, how much of the Sun is covered where it is only partly, or that nothing is seen.
    /// For what stands beside the Moon the moment for a look.</summary>
    /// <param name="e">One that each place sees in its own hours.</param>
    /// <param name="here">Null when it isn't seen.</param>
    /// <param name="now">The moment that is shown.</param>
    /// <param name="compact">Months as numbers.</param>
    /// <param name="compactTag">The shorter wording.</param>
    /// <param name="isDayKnown">A list of one night names its date above.</param>
    public static TimePhraseInfo EventCellHerePhrase(CalendarEvent e, EventVisibility.Info? here, SkyParams now, bool compact, bool compactTag,
        bool isDayKnown = false)
    {
        if (here is { CulminationJd: { } greatest, Covered: { } covered })
            return new(new LocalizedMessage(Localization.Localize("EVENT_ITEM_PARTIAL_HERE"), (DateTag, Day(greatest)),
                (ShareTag, Share(covered)), (TimeTag, TimeHref(0, greatest, now))).Phrase(), [new(greatest, now)]);
        if (here is { CulminationJd: { } best } && LocalEvents.IsBesideMoon(e))
            return EventCellDatePhrase(best, best, now, false, compact, compactTag, isDayKnown);
        return here is { } seen ? EventCellDatePhrase(seen.Period.Low, seen.Period.High, now, false, compact, compactTag, isDayKnown)
            : new(new LocalizedMessage(Localization.Localize("EVENT_ITEM_NOT_SEEN_HERE"), (DateTag, new Href(0, Day(e.StartDate)))).Phrase(),
                [new(e.StartDate, now)]);

        Message Day(double jd) => new(new AstroDateComponents(now).YearConsideredDate(new AstroDate(jd, Zone(now)), DateStyle(compact)));
    }

    /// <summary>For a card: how much of the Sun is covered where it is only partly; null elsewhere.</summary>
    /// <param name="here">The hours in which it is seen.</param>
    /// <param name="now">The moment that is shown.</param>
    /// <param name="link">The number of its link.</param>
    public static TimePhraseInfo? PartialHerePhrase(EventVisibility.Info here, SkyParams now, int link) =>
        here is { CulminationJd: { } greatest, Covered: { } covered }
            ? new(new LocalizedMessage(Localization.Localize("PARTIAL_HERE"), (ShareTag, Share(covered)),
                (TimeTag, TimeHref(link, greatest, now))).Phrase(), [new(greatest, now)])
            : null;

    /// <summary>Neither nothing nor all of it: that would be another eclipse.</summary>
    private static Message Share(double covered) => new(FormatUtils.FormatPercent(Math.Clamp(covered, 0.01, 0.99)));

    private static Href TimeHref(int link, double jd, SkyParams now) =>
        new(link, new Message(AstroDateFormatter.FormatTime(new AstroDate(jd, Zone(now)), Short)));
}
