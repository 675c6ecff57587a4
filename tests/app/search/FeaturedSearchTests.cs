using System.Text.Json.Nodes;
using Ostrel.NoctovaPro.Search;
using Ostrel.Service.Core.GraphQL;
using Ostrel.Sky;
using Ostrel.Sky.Calendar;
using Xunit;

namespace Ostrel.Tests;

/// <summary>What the empty search offers: the server's answer, the last one, or what was shipped.</summary>
public sealed class FeaturedSearchTests
{
    [Fact]
    public void Each_answer_takes_the_place_of_the_one_before()
    {
        using var search = new SearchStage(isFilled: false);
        var provider = (FeaturedSearchProvider)search.Provider.FeaturedSearchProvider;
        Assert.Contains("Moon", Names(provider));
        var changes = 0;
        provider.FeaturedItemsChanged += () => changes++;

        var e = ServiceInitializer.Instance<ICalendarDataProvider>()!.GetEvents()[5];
        Answer(provider, ("Planet", "4"), ("Event", e.Id!), ("Planet", "x"), ("Star", "32349"));
        Assert.Equal(["Mars", search.Name(provider.FeaturedItems[1]), "Sirius"], Names(provider));
        Answer(provider, ("Planet", "4"), ("Event", e.Id!), ("Planet", "x"), ("Star", "32349"));
        Assert.Equal(1, changes);
        Answer(provider, ("Star", "32349"));
        Assert.Equal(["Sirius"], Names(provider));

        // Without the server the last answer counts.
        provider.OnAnswer("featuredItems", QueryRequest.Status.ConnectionError, null);
        Assert.Equal(["Sirius"], Names(provider));
        using var again = new FeaturedSearchProvider();
        Assert.Equal(["Sirius"], Names(again));

        // But what is worth seeing this month isn't in the next.
        WallClock.Utc = WallClock.Utc.AddDays(31);
        using var later = new FeaturedSearchProvider();
        Assert.Contains("Moon", Names(later));

        IEnumerable<string> Names(IFeaturedSearchProvider of) => of.FeaturedItems.Select(search.Name);
    }

    /// <summary>In March these are the Beehive in the north, and the Carina Nebula, which never rises over London.</summary>
    [Fact]
    public void What_never_rises_here_is_not_worth_seeing()
    {
        using var search = new SearchStage(isFilled: false);
        WallClock.Utc = new(2027, 3, 10, 20, 0, 0, DateTimeKind.Utc);
        ((FeaturedSearchProvider)search.Provider.FeaturedSearchProvider).OnAnswer(null, QueryRequest.Status.ConnectionError, null);
        Assert.Equal((true, false), Offered());
        search.Provider.LocationProvider.CurrentLocation = new(-33.87, 151.21, 50, "Australia/Sydney", Location.Type.User);
        Assert.Equal((true, true), Offered());

        // The clock is set back to January.
        search.Stage.Step();
        WallClock.Utc = SearchStage.NewYear;
        Assert.True(search.Stage.StepUntil(() => Offered() == (false, false), 20));

        (bool, bool) Offered() => (Offers("Beehive Cluster"), Offers("Carina Nebula"));
        bool Offers(string name) => search.Provider.MainTab!.Items.Any(item => search.Name(item) == name);
    }

    /// <summary>In January somebody looks at the sky of March.</summary>
    [Fact]
    public void What_is_worth_seeing_follows_the_sky_and_not_the_clock()
    {
        using var search = new SearchStage(isFilled: false);
        var clock = ServiceInitializer.Instance<ISkyCore>()!.TimeProvider;
        Assert.False(Offers());
        clock.Jd = new AstroDate(2031, 3, 10, AstronomyTimeZoneInfo.Utc).Jd;
        Assert.True(search.Stage.StepUntil(Offers, 5));
        clock.Now = true;
        Assert.True(search.Stage.StepUntil(() => !Offers(), 5));

        bool Offers() => search.Provider.MainTab!.Items.Any(item => search.Name(item) == "Beehive Cluster");
    }

    [Fact]
    public void Stars_are_not_worth_seeing_while_the_Sun_never_sets()
    {
        using var search = new SearchStage(isFilled: false);
        WallClock.Utc = new(2027, 6, 20, 20, 0, 0, DateTimeKind.Utc);
        search.Stage.Step();
        ((FeaturedSearchProvider)search.Provider.FeaturedSearchProvider).OnAnswer(null, QueryRequest.Status.ConnectionError, null);
        Assert.Equal((true, true), Offered());
        search.Provider.LocationProvider.CurrentLocation = new(67.86, 20.23, 400, "Europe/Stockholm", Location.Type.User);
        Assert.Equal((false, true), Offered());

        (bool, bool) Offered() => (Offers("Arcturus"), Offers("Moon"));
        bool Offers(string name) => search.Provider.MainTab!.Items.Any(item => search.Name(item) == name);
    }

    /// <summary>Without the server the words are those of the language that is spoken now.</summary>
    [Fact]
    public void Words_to_search_for_follow_the_language()
    {
        using var search = new SearchStage(isFilled: false);
        var provider = (FeaturedSearchProvider)search.Provider.FeaturedSearchProvider;
        provider.OnAnswer("popularSearchQueries", QueryRequest.Status.Complete, new JsonArray("Red giant"));
        using var again = new FeaturedSearchProvider();
        Assert.Equal(["Red giant"], again.PopularTags);
        Localization.ActiveLanguage = "de";
        using var german = new FeaturedSearchProvider();
        Assert.Contains("Mond", german.PopularTags);
    }

    [Theory]
    [InlineData(12, 13, "Geminids", true)]
    [InlineData(12, 24, "Geminids", false)]
    [InlineData(1, 3, "Quadrantids", true)]
    [InlineData(1, 20, "Quadrantids", false)]
    public void A_shower_that_is_over_is_not_worth_seeing(int month, int day, string name, bool isOffered)
    {
        using var search = new SearchStage(isFilled: false);
        WallClock.Utc = new(2027, month, day, 12, 0, 0, DateTimeKind.Utc);
        using var provider = new FeaturedSearchProvider();
        Assert.Equal(isOffered, provider.FeaturedItems.Any(item => search.Name(item) == name));
        Assert.Equal(isOffered, provider.AdditionalObjectsVT.Any(one => one.Type == SkyObjectType.MeteorShower));
    }

    [Theory]
    [InlineData(0.6, "Mars")]
    [InlineData(0.1, "Taurus")]
    public void Of_a_damaged_answer_the_rest_counts(double share, string first)
    {
        using var search = new SearchStage(isFilled: false);
        WallClock.Utc = new(2027, 12, 24, 12, 0, 0, DateTimeKind.Utc);
        Answer((FeaturedSearchProvider)search.Provider.FeaturedSearchProvider, ("Planet", "4"), ("Star", "32349"));
        var path = Path.Combine(Paths.TemporaryCachePath, "FeaturedItems.json");
        var text = File.ReadAllText(path);
        File.WriteAllText(path, text[..(int)(text.Length * share)]);
        using var log = new LogLines();
        using var again = new FeaturedSearchProvider();
        search.Stage.Step(5);
        Assert.Equal(first, search.Name(again.FeaturedItems[0]));
        Assert.Single(log.Errors);
    }

    private static void Answer(FeaturedSearchProvider provider, params (string Type, string Id)[] nodes) =>
        provider.OnAnswer("featuredNodes", QueryRequest.Status.Complete,
        new JsonArray([.. nodes.Select(node => new JsonObject { ["__typename"] = node.Type, ["id"] = node.Id })]));
}
