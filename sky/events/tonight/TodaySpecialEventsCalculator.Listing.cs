namespace Ostrel.Sky.SkyCalculator;

// Events with all that is said of them in the log, for whoever works on rules or texts.
public sealed partial class TodaySpecialEventsCalculator
{
    private const double Hour = 1 / 24.0, Week = 7;

    /// <summary>The whole calendar, the passes of the space station, the planets of the day, and some made-up events. Takes seconds.</summary>
    public void PrintEvents()
    {
        Log.Info("WARNING! Time in UTC time zone");
        Print("Server Events", TodayData.DataProvider.ServerEvents ?? []);
        Print("ISS Events", IssEvents());
        Print("Planet Events", PlanetEvents());
        Print("Fake Events", FakeEvents());
    }

    /// <summary>Passes of the space station that can be seen within a week.</summary>
    public List<CalendarEvent> IssEvents() => TodayData.PassesOfIss(Week) ?? [];

    /// <summary>Rises and sets of the day.</summary>
    public List<CalendarEvent> PlanetEvents() =>
        [.. (TodayData.PlanetEvents ?? []).Values.SelectMany(static events => events).Where(static it => _riseAndSet.Contains(it.Type))];

    /// <summary>Kinds that are rare, in the hour before the midnight that ends the day.</summary>
    public List<CalendarEvent> FakeEvents()
    {
        var (end, halley, vesta) =
            (TodayData.LocalNightJd + 1, new CalendarEventObject(SkyObjectType.Comet, 1202), new CalendarEventObject(SkyObjectType.Asteroid, 4));
        return
        [
            Make("Occultation_1", CalendarEventType.Occultation, CalendarEventObject.Moon, CalendarEventObject.Venus),
            Make("Occultation_2", CalendarEventType.Occultation, CalendarEventObject.Moon, CalendarEventObject.Mars),
            Make("Occultation_3", CalendarEventType.Occultation, CalendarEventObject.Moon, CalendarEventObject.Jupiter),
            Make("ClosestApproach_1", CalendarEventType.ClosestApproach, halley),
            Make("ClosestApproach_2", CalendarEventType.ClosestApproach, vesta),
            Make("ClosestApproach_3", CalendarEventType.ClosestApproach, vesta, CalendarEventObject.Earth),
            Make("MoonCloseToPlanet_1", CalendarEventType.MoonCloseToPlanet, CalendarEventObject.Moon, CalendarEventObject.Saturn),
            Make("MoonCloseToPlanet_2", CalendarEventType.MoonCloseToPlanet, CalendarEventObject.Moon, CalendarEventObject.Mars, CalendarEventObject.Jupiter),
        ];

        CalendarEvent Make(string id, CalendarEventType type, params List<CalendarEventObject> objects) => new(id, type, end - Hour, end, objects);
    }

    internal void Print(string tag, List<CalendarEvent> events)
    {
        var titles = ServiceInitializer.Require<ISkyObjectsInfoProvider>();
        var (words, sentences) = (new DataFormatter(titles), new EventFormatter(titles, static () => AstronomyTimeZoneInfo.Utc));
        Log.Info("PrintEvents BEGIN: " + tag);
        foreach (var e in events)
            Log.Info(Describe(e, words, sentences));
        Log.Info("PrintEvents END: " + tag);
    }

    private string Describe(CalendarEvent e, DataFormatter words, EventFormatter sentences)
    {
        var (here, its) = (EventsHere.Of(e, Calculator), e);
        if (here.IsSeen)
            its = here.Store();
        var isTold = its.Type.Kind().Rank > 0 && (!its.Type.IsEclipse() || here.IsSeen);
        var message = isTold ? sentences.FormatLong(its, HasSupermoon([its]), TodayData.SunSetTime, TodayData.SunNextRiseTime) : null;
        var objects = string.Join(", ", (its.Objects ?? []).Select(static it => $"{it.Type} {it.Number}"));
        return $"startDate: {Date(its.StartDate)} Name: {its.Type}-{objects} Id: {its.Id ?? "[Local]"} \n"
            + $"FormattedName: {words.FormatEventName(its)}\nSkyTodayMessage: {message ?? "[Not intended]"}\n"
            + $"AlertBody: {words.FormatEventAlertBody(its, Calculator.Location, AstronomyTimeZoneInfo.Utc)}\n"
            + $"AlertFireDate: {Date(words.EventFireJd(its, LastSunset))}";

        static AstroDate Date(double jd) => new(jd, AstronomyTimeZoneInfo.Utc);
        double LastSunset(double jd) => Calculator.CalcRiseSetTime(CalendarEventObject.Sun, jd - 1, takeFirst: false).Set;
    }
}
