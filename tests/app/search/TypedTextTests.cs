using System.Globalization;
using Ostrel.NoctovaPro;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>What one types, and what the real catalogue answers.</summary>
public sealed class TypedTextTests
{
    [Fact]
    public void More_stars_come_from_the_whole_catalogue()
    {
        using var search = new SearchStage();
        var tab = search.Provider.ResultsTab;
        tab.SearchText = "7001";
        Assert.Equal(NxProSearchProvider.FIND_ON_SERVER, tab[1][0].Name);
        var before = tab.ResultsItems.Count;
        foreach (var (count, marker) in ((int, string)[])[(10, NxProSearchProvider.FIND_ON_SERVER), (14, NxProSearchProvider.NO_MORE_ITEMS)])
        {
            search.Provider.OnFindMoreItemClicked();
            Assert.True(search.Stage.StepUntil(() => tab.ExternalSearchSource!.IsSearching == false, 3));
            search.Stage.Step(2);
            Assert.Equal((before + count, marker), (tab.ResultsItems.Count, tab[1][0].Name));
        }
        Assert.Contains("Vega", tab.ResultsItems.Select(item => item.DisplayName));
    }

    /// <summary>It isn't even in the database, and nobody has to look further.</summary>
    [Theory]
    [InlineData("TYC 3547-1402-1")]
    [InlineData("3547-1402-1")]
    public void A_star_of_a_telescope_is_found_by_its_whole_number(string text)
    {
        using var search = new SearchStage();
        var tab = search.Provider.ResultsTab;
        tab.SearchText = text;
        Assert.Equal(["TYC 3547-1402-1"], tab.ResultsItems.Select(static item => item.DisplayName));
        search.Settle();
        Assert.False(tab.HasChanged());
    }

    /// <summary>Its list shortens the name of the catalogue in another way.</summary>
    [Fact]
    public void A_cluster_is_found_by_its_number()
    {
        using var search = new SearchStage();
        Assert.Equal(["Coathanger"], search.Find("Collinder 399"));
    }

    /// <summary>The same New Moon is a day later on Kiritimati, where the day begins first.</summary>
    [Fact]
    public void Events_are_found_by_the_days_of_the_place()
    {
        using var search = new SearchStage();
        Assert.DoesNotContain("New Moon 2027-08-02", search.Find("2027 08 03"));

        search.Provider.LocationProvider.CurrentLocation = new(0, "Kiritimati", "kiritimati", "Pacific/Kiritimati", "KI", 1.9, -157.4, 0);
        search.Provider.CreateInitialSearchItems();
        Assert.Contains("New Moon 2027-08-02", search.Find("2027 08 03"));
        Assert.DoesNotContain("New Moon 2027-08-02", search.Find("2027 08 02"));
    }
}
