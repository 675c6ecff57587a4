using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.UI.Controls.LocationPanel;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>What people type for a city, also to tell it from its namesakes.</summary>
public sealed class CitySearchTests : IClassFixture<RunningProgram>, IDisposable
{
    private const int LargeCity = 50_000, VeryLargeCity = 400_000;

    private readonly RunningProgram _program;

    public CitySearchTests(RunningProgram program) => (_program, _) = (program, program.Begin());

    public void Dispose() => _program.End();

    [Fact]
    public void Cities_are_found_by_name_and_by_what_tells_them_apart()
    {
        var (cities, find) = Speak("en");
        var wrong = new List<string>();
        var count = 0;
        foreach (var city in cities.Where(static city => city.Population >= (city.Country == "US" ? LargeCity : VeryLargeCity)))
            foreach (var text in (string[])(city.Country == "US"
                ? [$"{city.Name} {city.Region}", $"{city.Name}, {CitySearch.RegionName(city)}"] : [$"{city.Name}, {CitySearch.CountryName(city.Country)}"]))
            {
                count++;
                var first = find(text);
                if ((first?.Name, first?.Region, first?.Country) != (city.Name, city.Region, city.Country))
                    wrong.Add($"{text}: {first?.Name} {first?.Region} {first?.Country}");
            }
        Assert.True(wrong.Count <= count / 100, $"{wrong.Count} of {count}: {string.Join("; ", wrong)}");
    }

    [Theory]
    [InlineData("en", "paris texas", "Paris US-TX")]
    [InlineData("en", "perth scotland", "Perth GB-SCT")]
    [InlineData("en", "perth", "Perth AU-WA")]
    [InlineData("en", "boston uk", "Boston GB-ENG")]
    [InlineData("en", "Napa CA", "Napa US-CA")]
    [InlineData("en", "Vancouver WA", "Vancouver US-WA")]
    [InlineData("en", "london ontario", "London CA-ON")]
    [InlineData("en", "newcastle nsw", "Newcastle AU-NSW")]
    [InlineData("en", "cambridge, ma, usa", "Cambridge US-MA")]
    [InlineData("en", "st john's newfoundland", "St. John's CA-NL")]
    [InlineData("ja", "大阪市", "大阪 JP")]
    [InlineData("zh_CN", "北京市", "北京 CN")]
    [InlineData("ko", "서울시", "서울 KR")]
    [InlineData("ru", "г. Москва", "Москва RU")]
    [InlineData("de", "münchen deutschland", "München DE")]
    [InlineData("fr", "Londres Angleterre", "Londres GB-ENG")]
    [InlineData("es", "Córdoba Argentina", "Córdoba AR")]
    public void A_region_or_a_country_leads_to_the_namesake(string language, string typed, string expected)
    {
        var first = Speak(language).Find(typed);
        Assert.Equal(expected, $"{first?.Name} {first?.Country}{(first?.Region == null ? "" : "-" + first.Region)}");
    }

    private static (IReadOnlyList<Location> Cities, Func<string, Location?> Find) Speak(string language)
    {
        Localization.activeLanguage = language;
        var cities = ServiceInitializer.Instance<ISkyCore>()!.LocationProvider.Locations(language)!;
        var (search, found) = (new CitySearch(cities), new List<int>());
        return (cities, text =>
        {
            search.Find(text, found);
            return found.Count > 0 ? cities[found[0]] : null;
        }
        );
    }
}
