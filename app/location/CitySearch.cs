namespace Ostrel.NoctovaPro.UI.Controls.LocationPanel;

/// <summary>
/// Finds cities by what people type: a name in any language or its beginning, and what tells the city from its namesakes, in full or as they shorten it.
/// </summary>
/// <param name="cities">In the order of the alphabet.</param>
internal sealed class CitySearch(IReadOnlyList<Location> cities)
{
    // What a city is called elsewhere is rather the name of one that is called so at home, unless that is small.
    private const long AtHome = 20;

    // And hardly ever that of one whose own name is another: Belém is a Bethlehem in some languages, Harare was a Salisbury.
    private const long OfAnother = 50;

    // That two names have in common at their beginning when they are one in two spellings.
    private const int LettersAlike = 3;

    private const int FitShift = 58;

    private readonly string[] _names = [.. cities.Select(static city => PlainWords.Of(city.Name ?? ""))];
    private readonly Dictionary<(string?, string?), int> _told = [];
    private readonly List<Answer> _answers = [];

    // How a city answers a text, the best first.
    private enum Fit { Called, Begins, BeginsElsewhere, LaterWord, Lies, Initials, None }

    private readonly record struct Answer(int City, Fit Fit, int Letters, bool IsAtHome);

    /// <summary>The name of a country in the user's language.</summary>
    public static string CountryName(string? code) => Localization.Localize("iso3166_" + code, "iso");

    /// <summary>That of a city's region; null where cities aren't told apart by it.</summary>
    public static string? RegionName(Location city) =>
        city.Region != null && $"iso3166_{city.Country}-{city.Region}" is var key && Localization.Localize(key, "iso") is var name && name != key ? name : null;

    /// <summary>Fills a list with the cities that a text finds, the best first. One without words finds all.</summary>
    public void Find(string text, List<int> result)
    {
        result.Clear();
        var typed = new CityWords(text);
        if (typed.Count == 0)
            result.AddRange(Enumerable.Range(0, cities.Count));
        if (typed.Count is 0 or > CityWords.Most)
            return;
        _told.Clear();
        Answers(typed, isPartly: false);

        // Only when nothing is found, a word that fits no place is left out.
        if (_answers.Count == 0)
            Answers(typed, isPartly: true);
        var isAnyAtHome = _answers.Exists(static answer => answer is { Fit: Fit.Called, IsAtHome: true });
        result.AddRange(_answers.Select(answer => (Rank: ((long)answer.Fit << FitShift) - Fame(answer, typed, isAnyAtHome), answer.City)).Order()
            .Select(static ranked => ranked.City));
    }

    /// <summary>Of two cities of a size people rather know the one for which more languages have a name.</summary>
    private long Fame(Answer answer, CityWords typed, bool isAnyAtHome)
    {
        var city = cities[answer.City];
        if (answer.Fit != Fit.Called)
            return city.Population;
        var fame = (long)city.Population * (city.Search.AsSpan().Count('\t') + 1) * OfAnother;
        return answer.IsAtHome ? fame * AtHome : isAnyAtHome && !typed.IsLike(_names[answer.City], LettersAlike) && !typed.IsLike(English(city), LettersAlike)
            ? fame / OfAnother : fame;
    }

    private static ReadOnlySpan<char> English(Location city) =>
        city.Search.AsSpan() is var names && names.IndexOf('\t') is >= 0 and var end ? names[..end] : names;

    private void Answers(CityWords typed, bool isPartly)
    {
        _answers.Clear();
        for (var i = 0; i < cities.Count; i++)
        {
            var answer = Ask(i, typed, isPartly);
            if (answer.Fit == Fit.None || (_answers.Count > 0 && answer.Letters < _answers[0].Letters))
                continue;
            if (_answers.Count > 0 && answer.Letters > _answers[0].Letters)
                _answers.Clear();
            _answers.Add(answer);
        }
    }

    /// <summary>The names of a city, its region and its country have to account for all words; or partly, for as many letters as they can.</summary>
    private Answer Ask(int index, CityWords typed, bool isPartly)
    {
        var city = cities[index];
        var around = Told(city, typed);
        var best = new Answer(index, Fit.None, 0, false);
        if (typed.MayBeIn(_names[index], around, isPartly))
            Look(_names[index], isOwn: true, ref best);
        if (typed.MayBeIn(city.Search, around, isPartly))
        {
            // The first is the English name.
            var isFirst = true;
            foreach (var part in city.Search.AsSpan().Split('\t'))
            {
                Look(city.Search.AsSpan()[part], isFirst, ref best);
                isFirst = false;
            }
        }
        return best.Fit != Fit.None || isPartly ? best
            : best with { Fit = around == typed.All ? Fit.Lies : typed.AreInitialsOf(English(city)) ? Fit.Initials : Fit.None };

        void Look(ReadOnlySpan<char> name, bool isOwn, ref Answer best)
        {
            var match = typed.Of(name, around, isPartly);
            if (match.Words == 0)
                return;
            var fit = match.IsWhole ? Fit.Called : match.IsFromStart ? isOwn ? Fit.Begins : typed.IsShort ? Fit.None : Fit.BeginsElsewhere
                : isOwn ? Fit.LaterWord : Fit.None;
            if (isPartly && fit != Fit.Called)
                return;
            var letters = isPartly ? typed.Letters(match.Words | around) - match.Rest : 0;
            if (letters > best.Letters || (letters == best.Letters && fit < best.Fit))
                best = new(index, fit, letters, isOwn);
        }
    }

    /// <summary>Which words tell the city's region or country.</summary>
    private int Told(Location city, CityWords typed)
    {
        if (_told.TryGetValue((city.Country, city.Region), out var told))
            return told;
        var english = Localization.Localize("iso3166_" + city.Country, "iso", Localization.DefaultLanguage);
        foreach (var name in (IEnumerable<string?>)[CountryName(city.Country), english, .. SearchWords.OfCountry(city.Country), RegionName(city)])
            told |= typed.Told(name, isCode: false);
        return _told[(city.Country, city.Region)] = told | typed.Told(city.Country, isCode: true) | typed.Told(city.Region, isCode: true);
    }
}
