using Ostrel.NoctovaPro.UI.CompositeDateMessage;
using Ostrel.NoctovaPro.UI.CompositeDateMessage.Decorators;
using Ostrel.NoctovaPro.UI.CompositeDateMessage.Localized;
using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro;

// What is seen at one place of an event that isn't the same everywhere.
public static partial class TimePhraseFactory
{
    private const string ShareTag = "%{RT_SHARE}", TimeTag = "%{RT_TIME}", DateTag = "%{RT_DATE}", HoursTag = "%{RT_TIME_TIME}";

    /// <summary>For a row: the hours here, how much of the Sun or the Moon is covered where it is only partly, or that nothing is seen.
    /// For what stands beside the Moon the moment for a look.</summary>
    /// <param name="here">One that each place sees in its own hours.</param>
    /// <param name="now">The moment that is shown.</param>
    /// <param name="compact">Months as numbers.</param>
    /// <param name="compactTag">The shorter wording.</param>
    /// <param name="isDayKnown">A list of one night names its date above.</param>
    public static TimePhraseInfo EventCellHerePhrase(EventHere here, SkyParams now, bool compact, bool compactTag,
        bool isDayKnown = false)
    {
        // What a card says of them has no date.
        if (isDayKnown && (here.Covered != null || here.Moon is MoonEclipseHere.HalfShadow or MoonEclipseHere.Partial)
            && EclipseHerePhrase(here, now, 0, compactTag) is { } phrase)
            return phrase;
        if (here is { CoveredAt: { } greatest, Covered: { } covered, Best: { } best })
            return new(new LocalizedMessage(Template("EVENT_ITEM_PARTIAL_HERE", compactTag), (DateTag, Day(greatest)),
                (ShareTag, Share(covered)), (TimeTag, TimeHref(0, greatest, now))).Phrase(), [new(best, now)]);
        switch (here.Moon)
        {
            case MoonEclipseHere.HalfShadow:
                var palest = here.Best!.Value;
                return new(new LocalizedMessage(Localization.Localize("EVENT_ITEM_HALF_SHADOW_HERE"), (DateTag, new Href(0, Day(palest)))).Phrase(),
                    [new(palest, now)]);
            case MoonEclipseHere.Partial:
                var bitten = here.Bitten!.Value;
                return new(new LocalizedMessage(Template("EVENT_ITEM_PARTIAL_HERE_HOURS", compactTag), (DateTag, Day(bitten.Low)),
                    (HoursTag, HoursHref(0, bitten, now, compactTag))).Phrase(), [new(bitten.Low, now), new(bitten.High, now)]);
        }
        return here.IsSeen ? EventCellDatePhrase(here.Told.Low, here.Told.High, now, false, compact, compactTag, isDayKnown)
            : new(new LocalizedMessage(Localization.Localize("EVENT_ITEM_NOT_SEEN_HERE"), (DateTag, new Href(0, Day(here.Event.StartDate)))).Phrase(),
                [new(here.Event.StartDate, now)]);

        Message Day(double jd) => new(new AstroDateComponents(now).YearConsideredDate(new AstroDate(jd, Zone(now)), DateStyle(compact)));
    }

    /// <summary>
    /// For a card: how much of the Sun is covered where it is only partly, else when all of it is or a ring is left; when the Moon is in the Earth's shadow
    /// and wholly dark. Null for what is no eclipse.
    /// </summary>
    /// <param name="here">The event at its place.</param>
    /// <param name="now">The moment that is shown.</param>
    /// <param name="link">The number of its first link.</param>
    /// <param name="compactTag">The shorter wording.</param>
    public static TimePhraseInfo? EclipseHerePhrase(EventHere here, SkyParams now, int link, bool compactTag = false)
    {
        if (here is { CoveredAt: { } greatest, Covered: { } covered, Best: { } best })
            return new(new LocalizedMessage(Template("PARTIAL_HERE", compactTag), (ShareTag, Share(covered)),
                (TimeTag, TimeHref(link, greatest, now))).Phrase(), [new(best, now)]);
        if (here.Event.Type.IsSolarEclipse())
            return here.Whole is { } dark ? Hours("TOTALITY_HOURS", dark, link) : here.Ring is { } ring ? Hours("RING_HOURS", ring, link) : null;
        if (here.Moon == MoonEclipseHere.HalfShadow)
            return new(Localization.Localize("HALF_SHADOW_HERE"), []);
        if (here.Bitten is not { } bitten)
            return null;
        var shadow = Hours(here.Moon == MoonEclipseHere.Partial ? "PARTIAL_HERE_HOURS" : "IN_SHADOW_HOURS", bitten, link);
        return here.Whole is { } whole && Hours("TOTALITY_HOURS", whole, link + shadow.ParamByIndex.Length) is var total
            ? new(shadow.Text + "\n" + total.Text, [.. shadow.ParamByIndex, .. total.ParamByIndex]) : shadow;

        // At the edge of its path a total eclipse lasts for seconds.
        TimePhraseInfo Hours(string key, DoubleRange hours, int first)
        {
            var isMoment = TimeOf(hours.Low, now) == TimeOf(hours.High, now);
            return new(new LocalizedMessage(Localization.Localize(key),
                (HoursTag, isMoment ? TimeHref(first, hours.Low, now) : HoursHref(first, hours, now, compactTag: false))).Phrase(),
                isMoment ? [new(hours.Low, now)] : [new(hours.Low, now), new(hours.High, now)]);
        }
    }

    /// <summary>Neither nothing nor all of it: that would be another eclipse.</summary>
    private static Message Share(double covered) => new(FormatUtils.FormatPercent(Math.Clamp(covered, 0.01, 0.99)));

    private static RtTimeTime HoursHref(int link, DoubleRange hours, SkyParams now, bool compactTag) =>
        new(Template("TIME_TIME", compactTag), TimeHref(link, hours.Low, now), TimeHref(link + 1, hours.High, now));

    private static Href TimeHref(int link, double jd, SkyParams now) =>
        new(link, new Message(TimeOf(jd, now)));

    private static string TimeOf(double jd, SkyParams now) => AstroDateFormatter.FormatTime(new AstroDate(jd, Zone(now)), Short);
}
