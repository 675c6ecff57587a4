/*
 * Checks which night is chosen for a time and place, and how a provider answers requests for its
 * events. The first tests create the data of a day and call RecalculateData before they read it.
 * The others question a provider: Request steps the stage until the answer is there, while a
 * direct call of RequestEvents shows whether it comes within the call. Two nested classes take the
 * place of collaborators, one counting the questions to the calendar, the other ending the
 * provider in the middle of its work.
 */
using System.Reflection;
using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.Core;
using Ostrel.Sky;
using Ostrel.Sky.Calendar;
using Ostrel.Sky.SkyCalculator;
using Xunit;

namespace Ostrel.Tests;

/// <summary>Which night is meant, and how its list comes.</summary>
public sealed class TonightRequestTests : TonightTest
{
    /// <summary>White nights, a Sun that sets after midnight, and the polar night, which is one from noon to noon.</summary>
    [Theory]
    [InlineData("2027-06-21 12:00", 64.15, -21.94, "Atlantic/Reykjavik", "22 0:03 22 2:55")]
    [InlineData("2027-06-21 12:00", 69.65, 18.96, "Europe/Oslo", "")]
    [InlineData("2026-12-21 12:00", 69.65, 18.96, "Europe/Oslo", "21 12:00 22 12:00")]
    [InlineData("2026-12-21 22:00", 69.65, 18.96, "Europe/Oslo", "21 12:00 22 12:00")]
    public void The_night_is_the_coming_one(string now, double latitude, double longitude, string zone, string expected)
    {
        var place = new Location(latitude, longitude, 10, zone, Location.Type.User);
        Set(now);
        var data = TodayDataHelper.CreateTodayData(Midnight(place))!;
        data.RecalculateData();
        // Night is null when the Sun doesn't set, as in Oslo's zone at 69.65 degrees in June, and
        // the expected text is empty then. In December the same place gives noon to noon, whether
        // asked at 12:00 or at 22:00.
        var night = new TodaySpecialEventsCalculator(data).SkyTodayPeriodOfInterest().Night;
        Observatory.AssertTimes(expected, night is { } found ? $"{Date(found.Low)} {Date(found.High)}" : "");

        // AstroDate's minute is cut, so half a minute is added to round it: 0:02:40 becomes
        // 0:03:10 and reads 0:03. The day is written too, since both ends can fall on the 22nd.
        string Date(double jd) => new AstroDate(jd + (Minute / 2), ZoneOf(place)) is var d ? $"{d.Day} {d.Hour}:{d.Minute:00}" : "";
    }

    [Fact]
    public void A_night_goes_through_a_file_and_comes_back()
    {
        Set("2026-12-23 12:00");
        var data = TodayDataHelper.CreateTodayData(Midnight(Observatory.Greenwich))!;
        data.RecalculateData();
        // Made for a night three days later, so that equal values below can only have come out of
        // the dictionary.
        var other = TodayDataHelper.CreateTodayData(new(data.LocalNightJd + 3, Midnight(Observatory.Greenwich)))!;
        other.FromDictionary(Json.Deserialize(Json.Serialize(data.ToDictionary())) as IReadOnlyDictionary<string, object?>);
        // Data that were read count as calculated; otherwise the stored night would be worked out
        // again.
        Assert.False(other.NeedCalculateData);
        Assert.Equal((data.LocalNightJd, data.MoonPhase, data.MoonPhasePercent, data.SunNextRiseTime),
            (other.LocalNightJd, other.MoonPhase, other.MoonPhasePercent, other.SunNextRiseTime));
        Assert.Equal(data.CalendarEvents, other.CalendarEvents);
        Assert.Equal(data.PlanetsAboveHorizon, other.PlanetsAboveHorizon);
        Assert.Equal(data.PlanetEvents![CalendarEventObject.Moon], other.PlanetEvents![CalendarEventObject.Moon]);
    }

    [Fact]
    public void The_list_for_the_log_has_words_for_every_event()
    {
        Set("2026-12-23 12:00");
        Localization.ActiveLanguage = "en";
        ServiceInitializer.RegisterInstance<ILanguages>(new Service.Languages());
        ServiceInitializer.RegisterInstance<ISkyObjectsInfoProvider>(new SkyObjectsInfoProvider());
        var data = TodayDataHelper.CreateTodayData(Midnight(Observatory.Greenwich))!;
        data.RecalculateData();
        var special = new TodaySpecialEventsCalculator(data);
        using var log = new LogLines();
        special.Print("Planet Events", special.PlanetEvents());
        special.Print("Fake Events", special.FakeEvents());
        Assert.Empty(log.Errors);
        Assert.Contains(log.All, static line => line.Contains("Id: MoonCloseToPlanet_2", StringComparison.Ordinal)
            && !line.Contains("[Not intended]", StringComparison.Ordinal) && line.Contains("AlertFireDate: 2026.12.23", StringComparison.Ordinal));
        // Planet 31 is the Moon, as in Name.
        Assert.Contains(log.All, static line => line.Contains("Name: Rise-Planet 31 Id: [Local]", StringComparison.Ordinal));
        // One closing line for each of the two lists printed above.
        Assert.Equal(2, log.All.Count(static line => line.Contains("PrintEvents END", StringComparison.Ordinal)));
    }

    [Fact]
    public void Without_a_time_zone_the_answer_is_empty_and_the_next_one_isnt()
    {
        using var log = new LogLines();
        Set("2026-12-23 12:00");
        var provider = new VisibleTonightDataProviderCached();
        var day = Midnight(Observatory.Greenwich);
        // The same day and place, only without the zone. Request waits for an answer that isn't
        // null, so a failure has to answer with an empty list and not with silence.
        Assert.Empty(Request(provider, new(day.Jd, day.Location, null)));
        Assert.True(provider.HasFailed);
        Assert.Single(log.Errors);
        // The same provider is asked again: a failure must neither be kept as the answer nor leave
        // HasFailed set.
        Assert.NotEmpty(Request(provider, day));
        Assert.False(provider.HasFailed);
    }

    /// <summary>A week is seven nights in order, and each one of them is known then.</summary>
    [Fact]
    public void A_night_that_was_seen_comes_at_once()
    {
        Set("2027-03-24 12:00");
        var provider = new VisibleTonightDataProviderCached();
        var (first, answers) = (Midnight(Observatory.Greenwich), 0);
        var week = Request(provider, first, VisibleTonightTimeInterval.Week);
        var moons = week.Where(static it => it.Type == CalendarEventType.AboveHorizon && it.Objects![0] == CalendarEventObject.Moon)
            .Select(static it => it.StartDate).ToList();
        // One row of the Moon for each night. Their start dates must already be in order, as
        // nothing sorts them here.
        Assert.Equal(7, moons.Count);
        Assert.Equal(moons.Order(), moons);

        // Clocks change on the 28th: the next midnight comes after 23 hours.
        var day = first.Jd;
        // Six steps lead from the 24th to the 30th, the last night of the week. Adding 6 to the
        // date instead would give 1:00 summer time on the 30th, which isn't the midnight by which
        // that night begins.
        for (var i = 0; i < 6; i++)
            day = TimeUtils.StartOfNextDay(day, first.TimeZone!);
        // Called without stepping the stage, so the count is 1 only if the stored night answers
        // within the call.
        provider.RequestEvents(new(day, first), Question(VisibleTonightTimeInterval.OneDay), (_, _) => answers++);
        Assert.Equal(1, answers);
        // Another object changes what is asked, so the stored night no longer serves. The count
        // stays at 1 because the new answer isn't there when the call returns.
        provider.AdditionalObjects = [(new(SkyObjectType.Star, 11767), 1)];
        provider.RequestEvents(new(day, first), Question(VisibleTonightTimeInterval.OneDay), (_, _) => answers++);
        Assert.Equal(1, answers);
    }

    /// <summary>And again as long as nobody has answered.</summary>
    [Fact]
    public void News_of_the_calendar_are_asked_for_once_a_day()
    {
        // The proxy made at run time derives from NewsOfCalendar and implements the interface. One
        // object is therefore registered as the provider and read as the counter, and the class
        // can't be sealed.
        var calendar = (NewsOfCalendar)(object)DispatchProxy.Create<ICalendarDataProvider, NewsOfCalendar>();
        ServiceInitializer.RegisterInstance((ICalendarDataProvider)(object)calendar);
        var provider = new VisibleTonightDataProviderCached();
        // The first question gets no news, so ten minutes later it is asked again. That one
        // succeeds at 12:10: 11:50 on the 24th is 23 hours 40 minutes later and asks nothing,
        // 12:20 is past 24 hours and asks. A new date alone isn't enough.
        foreach (var (now, isThere, asked) in new[] { ("23 12:00", false, 1), ("23 12:10", true, 2), ("24 11:50", true, 2), ("24 12:20", true, 3) })
        {
            Set("2026-12-" + now);
            calendar.IsThere = isThere;
            Request(provider, Midnight(Observatory.Greenwich));
            // The time is compared with itself only to show in a failure message which row it was.
            Assert.Equal((now, asked), (now, calendar.Asked));
        }
    }

    /// <summary>The program ends while a night is worked out, and what the work needs with it.</summary>
    [Fact]
    public void Nobody_is_answered_after_the_end()
    {
        using var log = new LogLines();
        Set("2026-12-23 12:00");
        var (provider, ending, answers) = (new VisibleTonightDataProvider(), new EndWhileAsked(), 0);
        var question = Question(VisibleTonightTimeInterval.OneDay);
        // Adding Planet already calls GetHashCode of the comparer, so End must still be null here
        // and is set afterwards.
        question.SkyObjectTypes = new(ending) { SkyObjectType.Planet };
        ending.End = provider.Dispose;
        provider.RequestEvents(Midnight(Observatory.Greenwich), question, (_, _) => answers++);
        // The exception thrown by the comparer reaches the log, which shows that the work was
        // really interrupted.
        Assert.True(Sky.Stage.StepUntil(() => log.Errors.Count > 0));
        // A late answer gets time to arrive and two steps to be delivered; without them a count of
        // 0 would prove little.
        Thread.Sleep(50);
        Sky.Stage.Step(2);
        Assert.Equal(0, answers);
    }

    /// <summary>Also when the computer has slept, and the program with it.</summary>
    [Fact]
    public void What_has_set_leaves_the_present_night()
    {
        var provider = new VisibleTonightDataProviderCached();
        Set("2027-03-24 20:00");
        // Kept for both requests: at 3:00 on the 25th, Midnight would already name the next night.
        var night = Midnight(Observatory.Greenwich);
        var before = Request(provider, night);
        Set("2027-03-25 03:00");
        var now = TimeUtils.GetNowJD();
        // Shows that something has set between the two times, or the check after it could pass
        // with nothing to remove.
        Assert.Contains(before, it => it.EndDate < now);
        Assert.DoesNotContain(Request(provider, night), it => it.EndDate < now);
    }

    /// <summary>Counts who asks its server.</summary>
    public class NewsOfCalendar : DispatchProxy
    {
        private CalendarDataUpdatedEventHandler? _told;

        public int Asked { get; private set; }
        public bool IsThere { get; set; }

        /// <summary>
        /// Calls through the interface arrive here, and subscribing to its event is one too, under
        /// the event's name with "add_" or "remove_" before it. Other calls do nothing and return
        /// null.
        /// </summary>
        protected override object? Invoke(MethodInfo? targetMethod, object?[]? args)
        {
            switch (targetMethod!.Name)
            {
                case "add_" + nameof(ICalendarDataProvider.CalendarDataUpdated):
                    _told += (CalendarDataUpdatedEventHandler?)args![0];
                    break;
                case "remove_" + nameof(ICalendarDataProvider.CalendarDataUpdated):
                    _told -= (CalendarDataUpdatedEventHandler?)args![0];
                    break;
                case nameof(ICalendarDataProvider.Update):
                    Asked++;
                    // The answer comes before Update returns, and IsThere decides whether it
                    // counts as one.
                    _told?.Invoke((ICalendarDataProvider)(object)this, IsThere, notModified: true);
                    break;
            }

            return null;
        }
    }

    /// <summary>
    /// A comparer used as a hook: a set calls it on each lookup, which lets the test act in the
    /// middle of the provider's work.
    /// </summary>
    private sealed class EndWhileAsked : IEqualityComparer<SkyObjectType>
    {
        public Action? End { get; set; }

        public bool Equals(SkyObjectType x, SkyObjectType y) => x == y;

        public int GetHashCode(SkyObjectType type)
        {
            // While the set is being filled there is nothing to end, and the plain value serves as
            // the hash.
            if (End == null)
                return (int)type;
            End();
            throw new ObjectDisposedException("the sky");
        }
    }
}
