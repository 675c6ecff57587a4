using System.Text.RegularExpressions;
using Ostrel.NoctovaPro;
using Ostrel.Service.NewsFeed;
using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;
using Xunit;

namespace Ostrel.Tests;

public sealed class SortingTests
{
    private static IObjects Objects => ServiceInitializer.Instance<IObjects>()!;

    [Fact]
    public void By_date_the_next_rise_or_set_counts()
    {
        using var lists = new ListStage();

        // Two of them never set: they stand as they were given, whatever order was seen before.
        lists.Sort("3");
        lists.Sort("2");
        Assert.Equal("Polaris Vega Venus Saturn Arcturus Orion_Nebula Sirius Jupiter Sun Moon Mars Canopus", Names(lists));

        var (now, navigator) = (lists.Now, ServiceInitializer.Instance<ISkyCore>()!.Navigator);
        foreach (var (id, hour, minute) in ((int, int, int)[])[(2, 20, 38), (6, 21, 5), (5, 29, 15), (0, 32, 0), (31, 32, 20), (4, 32, 56)])
            Assert.Equal((hour * 60) + minute, (NextRise.At(now, navigator).Of(Objects.SkyObject(SkyObjectType.Planet, id)!).Jd - Midnight(now)) * 1440, 1.0);
    }

    /// <summary>Its elements are of another year: wherever they would lead, nobody knows when it rises.</summary>
    [Fact]
    public void By_date_a_satellite_with_an_old_orbit_comes_last()
    {
        using var lists = new ListStage();
        var (now, station) = (lists.Now, Objects.SkyObject(SkyObjectType.Satellite, 25544)!);
        const int FiveMinutes = 288;
        Assert.All(Enumerable.Range(0, FiveMinutes), i =>
            Assert.Equal(ServiceInitializer.Instance<ITimeManager>()!.ToJd, Sorting().SortObjectDate(station, new(now.Jd + ((double)i / FiveMinutes), now))));
    }

    [Fact]
    public void By_magnitude_each_says_its_own()
    {
        using var lists = new ListStage();
        lists.Sort("3");
        Assert.Equal("Sun Moon Venus Jupiter Sirius Mars Canopus Arcturus Vega Saturn Polaris Orion_Nebula", Names(lists));
        Assert.All(lists.Rows(), row => Assert.Matches(@"^mag −?\d+(\.\d+)?$", row.TextsControl!.CommentText.Text));
    }

    /// <summary>Three are called Double Cluster: its halves, and both together.</summary>
    [Fact]
    public void By_magnitude_namesakes_say_which_they_are()
    {
        using var lists = new ListStage();
        var cluster = Objects.SkyObjects(SkyObjectType.DeepSpace).Where(static one => one.Name == "Double Cluster").ToList();
        lists.Pages.List.SetState(null, lists.Now, [.. cluster], []);
        lists.Sort("3");
        Assert.Equal([" (NGC 869)", " (NGC 884)", "C 14"],
            lists.Rows().Select(static row => Regex.Replace(row.TextsControl!.CommentText.Text, @"^mag [\d.]+", "")).Order());
    }

    /// <summary>Mars is faint for months before its opposition, and the Moon dark a fortnight before it is full.</summary>
    [Theory]
    [InlineData(CalendarEventType.Opposition, 4, 2461456.2, "mag −1.")]
    [InlineData(CalendarEventType.FullMoon, 31, 2461398.6, "mag −13.")]
    public void An_event_is_as_bright_as_in_its_own_time(CalendarEventType type, int planet, double jd, string expected)
    {
        using var lists = new ListStage();
        var e = new CalendarEvent(type, jd, jd, [new(SkyObjectType.Planet, planet)]);
        Assert.StartsWith(expected, Sorting().GetComment(Item(e), new(jd - 74, lists.Now), SortingType.Magnitude));
    }

    [Fact]
    public void By_kind_events_stand_above_all_objects()
    {
        using var lists = new ListStage();
        var objects = ListsDemo.Objects(Objects).Where(one => one!.Id != 0).ToList();
        lists.Pages.List.SetState(null, lists.Now, objects,
            [new CalendarEvent(CalendarEventType.FullMoon, lists.Now.Jd, lists.Now.Jd, [CalendarEventObject.Moon])]);
        lists.Stage.Sorted();
        lists.Stage.Step(2);
        Assert.Equal(["Events", "Planets", "Moons", "Nebulae", "Stars"],
            Enumerable.Range(0, lists.Pages.List.SectionCount()).Select(i => lists.Pages.List.GetTitle(i == 0, i)));
    }

    /// <summary>The same distance from the horizon by the hour angle as by a search step by step.</summary>
    [Fact]
    public void Stars_rise_when_a_search_finds_them()
    {
        using var lists = new ListStage();
        var (now, navigator) = (lists.Now, ServiceInitializer.Instance<ISkyCore>()!.Navigator);
        foreach (var star in Objects.SkyObjects(SkyObjectType.Star).Where((_, i) => i % 400 == 0))
        {
            var (expected, found) = (star.RiseSetEventJd(now, navigator), NextRise.At(now, navigator).Of(star));
            Assert.Equal(expected.Type, found.Type);
            Assert.Equal(expected.Jd, found.Jd, 2.0 / 86400);
        }
    }

    [Fact]
    public void Names_follow_the_rules_of_the_language()
    {
        using var lists = new ListStage();
        Localization.ActiveLanguage = "ru";
        var sorting = Sorting();
        var items = Named("3C 273", "alpha", "ω Скорпиона", "Zeta", "", "Ёлка", "елка", "Яблоко", "Альфа");
        sorting.SortSearchItemsListAlphabetical(items, lists.Now);
        Assert.Equal("Альфа елка Ёлка Яблоко alpha Zeta ω_Скорпиона 3C_273 ".Split(' '),
            items.Select(item => ((NewsSearchItem)item).NewsFeedItem.Name.Replace(' ', '_')));
    }

    [Fact]
    public void What_is_equal_keeps_its_order()
    {
        using var lists = new ListStage();
        var items = Named([.. Enumerable.Range(0, 40).Select(i => i % 2 == 0 ? "B" : "A")]);
        var ids = items.Select((item, i) => (item, i)).ToDictionary();
        Sorting().SortSearchItemsListAlphabetical(items, lists.Now);
        Assert.Equal([.. Enumerable.Range(0, 20).Select(i => (2 * i) + 1), .. Enumerable.Range(0, 20).Select(i => 2 * i)], items.Select(item => ids[item]));
    }

    [Fact]
    public void Events_that_are_over_come_last()
    {
        using var lists = new ListStage();
        var now = lists.Now;
        var sorting = Sorting();
        double Date(double start, double end) => sorting.SortEventItemDate(Item(new(CalendarEventType.FullMoon, start, end, [CalendarEventObject.Moon])), now);
        double Magnitude(double end) =>
            sorting.SortEventItemMagnitude(Item(new(CalendarEventType.FullMoon, now.Jd - 3, end, [CalendarEventObject.Moon]) { Magnitude = -12 }), now);

        Assert.True(Date(now.Jd + 100, now.Jd + 100) < Date(now.Jd - 2, now.Jd - 1));
        Assert.True(Date(now.Jd - 2, now.Jd - 1) < Date(now.Jd - 9, now.Jd - 8));

        // Two that are seen from the same rise on.
        var rise = now.StartOfNextDay().Jd;
        Assert.Equal(Date(rise, rise + 1), Date(rise + 1e-8, rise + 1));
        Assert.Equal((-12, 88), (Magnitude(now.Jd + 1), Magnitude(now.Jd - 1)));
        Assert.Equal("", sorting.GetComment(new CalendarEvent(CalendarEventType.Custom, now.Jd, now.Jd, null), now, SortingType.Magnitude));
        var eclipse =
            new CalendarEvent(CalendarEventType.TotalSolarEclipse, now.Jd, now.Jd, [CalendarEventObject.Sun, CalendarEventObject.Moon]) { Magnitude = -26.8f };
        Assert.Equal(("", ""), (sorting.GetComment(eclipse, now, SortingType.Magnitude), sorting.GetComment(Item(eclipse), now, SortingType.Magnitude)));
    }

    [Fact]
    public void A_list_stands_whatever_it_is_given()
    {
        using var lists = new ListStage();
        var list = lists.Pages.List;
        list.SetState(null, lists.Now, [null, new Star { Id = -7 }, Objects.Moon],
            [new CalendarEvent(CalendarEventType.Custom, 0, 0, null), new CalendarEvent(CalendarEventType.AboveHorizon, 0, 0, null),
            new CalendarEvent(CalendarEventType.AboveHorizon, 0, 0, [new(SkyObjectType.Star, -5)])]);
        foreach (var tab in (string[])["0", "1", "2", "3", "17"])
        {
            lists.Sort(tab);
            Assert.NotEmpty(lists.Rows());
        }
        Assert.Empty(lists.Stage.Failures);
    }

    [Fact]
    public void A_long_list_keeps_its_order_until_the_new_one_is_ready()
    {
        using var lists = new ListStage();
        var list = lists.Pages.List;
        List<SkyObject?> many = [.. Objects.SkyObjects(SkyObjectType.DeepSpace).Take(6000)];
        list.SetState(null, lists.Now, many, null);
        var sorted = 0;
        list.ItemsSortingCompleted = () => sorted++;
        Assert.True(lists.Stage.StepUntil(() => sorted == 1, 60));
        list.SortingClick("1");
        Assert.Equal(1, sorted);
        Assert.True(lists.Stage.StepUntil(() => sorted == 2, 60));
        Assert.Equal(6000, list.ItemCount(0));

        // So does one that gets fewer rows, and meanwhile somebody scrolls to the end.
        list.SetState(null, lists.Now, many[..2000], null);
        list.ScrollToItem(0, 5900, animated: false);
        Assert.True(lists.Stage.StepUntil(() => sorted == 3, 60));
        Assert.Equal(2000, list.ItemCount(0));
    }

    private static string Names(ListStage lists) =>
        string.Join(' ', Enumerable.Range(0, lists.Pages.List.ItemCount(0)).Select(i => lists.TitleAt(i).Replace(' ', '_')));

    private static double Midnight(SkyParams now) => Math.Floor(now.Jd - 0.5) + 0.5;

    private static ListSortingProvider Sorting()
    {
        var names = ServiceInitializer.Instance<ISkyObjectsInfoProvider>()!;
        return new(Objects, ServiceInitializer.Instance<ISkyCore>()!.Navigator, new DataFormatter(names), names);
    }

    private static EventSearchItem Item(CalendarEvent e)
    {
        var names = ServiceInitializer.Instance<ISkyObjectsInfoProvider>()!;
        return new(e, new DataFormatter(names), names, true, true, true);
    }

    private static List<SearchItem> Named(params string[] names) =>
        [.. names.Select((name, i) =>
            new NewsSearchItem(new NewsFeedItem { ID = $"{i}", Name = name }, ServiceInitializer.Instance<ISkyObjectsInfoProvider>()!, true, true, true))];
}
