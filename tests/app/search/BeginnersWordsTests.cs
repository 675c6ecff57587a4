using Ostrel.NoctovaPro;
using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;
using Xunit;

namespace Ostrel.Tests;

/// <summary>What people type who don't know how observers call it.</summary>
public sealed class BeginnersWordsTests
{
    private const string Eclipse = "Eclipse", Solar = "Solar", Lunar = "Lunar", Shower = "Shower", Meeting = "Meeting", Phase = "Phase", Season = "Season",
        OrionNebula = "OrionNebula", Andromeda = "AndromedaGalaxy", Pleiades = "Pleiades";

    private static readonly (string Language, (string Typed, string First)[] Cases)[] _languages =
    [
        ("en", [("eclipse", Eclipse), ("falling stars", Shower), ("moon phases", Phase), ("seasons", Season), ("nebula", OrionNebula), ("galaxy", Andromeda)]),
        ("de", [("finsternis", Eclipse), ("sofi", Solar), ("mofi", Lunar), ("strom", Shower), ("sternschnuppen", Shower), ("treffen", Meeting),
            ("nebel", OrionNebula), ("galaxie", Andromeda), ("sternhaufen", Pleiades)]),
        ("es", [("eclipse", Eclipse), ("lluvia de estrellas", Shower), ("nebulosa", OrionNebula)]),
        ("fr", [("éclipse", Eclipse), ("étoiles filantes", Shower), ("nébuleuse", OrionNebula)]),
        ("it", [("eclissi", Eclipse), ("galassia", Andromeda), ("stelle cadenti", Shower), ("nebulosa", OrionNebula)]),
        ("nl", [("verduistering", Eclipse), ("zwerm", Shower), ("vallende sterren", Shower), ("nevel", OrionNebula)]),
        ("pt", [("eclipse", Eclipse), ("chuva de estrelas", Shower), ("nebulosa", OrionNebula)]),
        ("ru", [("затмение", Eclipse), ("звездопад", Shower), ("туманность", OrionNebula)]),
        ("ja", [("日食", Solar), ("月食", Lunar), ("流れ星", Shower), ("星雲", OrionNebula)]),
        ("ko", [("일식", Solar), ("월식", Lunar), ("별똥별", Shower), ("성운", OrionNebula)]),
        ("zh_CN", [("日食", Solar), ("月食", Lunar), ("流星", Shower), ("星云", OrionNebula)]),
        ("zh", [("日食", Solar), ("月食", Lunar), ("流星", Shower), ("星雲", OrionNebula)]),
    ];

    [Fact]
    public void They_find_it_in_every_language()
    {
        using var search = new SearchStage();
        var names = ServiceInitializer.Instance<ISkyObjectsInfoProvider>()!;
        var wrong = new List<string>();
        foreach (var (language, cases) in _languages)
        {
            Localization.activeLanguage = language;
            search.Settle();
            foreach (var (typed, first) in cases)
            {
                var (result, texts) = (new List<SearchItem>(), new Dictionary<SearchItem, SearchItem.SearchText>());
                search.Provider.FilterItems(typed, ref result, ref texts);
                if (result is not [var found, ..] || !IsMeant(found, first))
                    wrong.Add($"{language} {typed}: {string.Join(", ", result.Take(5).Select(search.Name))}");
            }
        }
        Assert.Empty(wrong);

        bool IsMeant(SearchItem item, string meant) => item is ObjectSearchItem its
            ? names.GetMainTag(its.SkyObject) == meant || (meant == Shower && its.SkyObject.type == SkyObjectType.MeteorShower)
            : item is EventSearchItem { CalendarEvent.Type: var type } && meant switch
            {
                Eclipse => type.IsEclipse(),
                Solar => type.IsSolarEclipse(),
                Lunar => type.IsLunarEclipse(),
                Shower => type is CalendarEventType.MeteorShower or CalendarEventType.MeteorShowerPeak,
                Meeting => type is CalendarEventType.Conjunction or CalendarEventType.CloseApproach or CalendarEventType.MoonCloseToPlanet,
                Phase => type is >= CalendarEventType.NewMoon and <= CalendarEventType.LastQuarterMoon,
                Season => type is CalendarEventType.Equinox or CalendarEventType.Solstice,
                _ => false,
            };
    }
}
