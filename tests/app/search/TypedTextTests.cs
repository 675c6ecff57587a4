using System.Globalization;
using Ostrel.NoctovaPro;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>What one types, and what the real catalogue answers.</summary>
public sealed class TypedTextTests
{
    [Theory]
    [InlineData("en-US", "20 March 2027", "2027 03 20")]
    [InlineData("en-US", "Mar 20, 2027, 17:58", "2027 03 20")]
    [InlineData("en-US", "March 2027", "2027 03")]
    [InlineData("en-US", "3/20/2027", "2027 03 20")]
    [InlineData("en-US", "3/4/2027", "2027 03 04")]
    [InlineData("en-GB", "3/4/2027", "2027 04 03")]
    [InlineData("en-US", "2027-3-4", "2027 03 04")]
    [InlineData("de-DE", "20. März 2027", "2027 03 20")]
    [InlineData("de-DE", "4.3.2027", "2027 03 04")]
    [InlineData("es-ES", "20 de marzo de 2027", "2027 03 20")]
    [InlineData("fr-FR", "1er août 2027", "2027 08 01")]
    [InlineData("ru-RU", "20 марта 2027 г.", "2027 03 20")]
    [InlineData("ja-JP", "2027年3月20日", "2027 03 20")]
    [InlineData("ko-KR", "2027년 3월 20일", "2027 03 20")]
    [InlineData("en-US", "30 February 2027", null)]
    [InlineData("en-US", "C/2023 A3", null)]
    [InlineData("en-US", "mars 2027", null)]
    [InlineData("en-US", "2027", null)]
    [InlineData("en-US", "aug 12", "2027 08 12")]
    [InlineData("en-US", "February 7", "2028 02 07")]
    [InlineData("en-US", "29 feb", "2028 02 29")]
    [InlineData("de-DE", "2. August", "2027 08 02")]
    [InlineData("fr-FR", "12 août", "2027 08 12")]
    [InlineData("en-US", "31 april", null)]
    [InlineData("en-US", "august", null)]
    public void A_day_is_read_as_rows_and_people_write_it(string culture, string text, string? expected) =>
        Assert.Equal(expected, SearchDates.Read(text, CultureInfo.GetCultureInfo(culture), new AstroDate(2027, 2, 8, AstronomyTimeZoneInfo.Utc)));

    [Fact]
    public void More_stars_come_from_the_whole_catalogue()
    {
        using var search = new SearchStage();
        var tab = search.Provider.ResultsTab;
        tab.SearchText = "7001";
        Assert.Equal(NxProSearchProvider.FIND_ON_SERVER, tab[1][0].name);
        var before = tab.ResultsItems.Count;
        foreach (var (count, marker) in ((int, string)[])[(10, NxProSearchProvider.FIND_ON_SERVER), (14, NxProSearchProvider.NO_MORE_ITEMS)])
        {
            search.Provider.OnFindMoreItemClicked();
            Assert.True(search.Stage.StepUntil(() => tab.ExternalSearchSource!.IsSearching == false, 3));
            search.Stage.Step(2);
            Assert.Equal((before + count, marker), (tab.ResultsItems.Count, tab[1][0].name));
        }
        Assert.Contains("Vega", tab.ResultsItems.Select(item => item.displayName));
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
