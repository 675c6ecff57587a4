using System.Globalization;

namespace Ostrel.NoctovaPro.UI.Controls.LocationPanel;

/// <summary>
/// Finds cities by what people type: a name in any language or its beginning, and what tells the city from its namesakes, in full or as they shorten it.
/// </summary>
internal sealed class CitySearch
{
    // What a city is called elsewhere is rather the name of one that is called so at home, unless that is small.
    private const long AtHome = 5;

    // And hardly ever that of one whose own name is another: Belém is a Bethlehem in some languages, Silverton was a Quito.
    private const long OfAnother = 50;

    // A name that stands there in full is rather meant than a longer one, unless that is of a far larger city: for "ath" Ath comes behind Athens.
    // What is called so only elsewhere, and a few letters, are more often a beginning.
    private const long InFull = 100, PerhapsInFull = 10;

    // That two names have in common at their beginning when they are one in two spellings.
    private const int LettersAlike = 3;

    // Behind the name of such a city a word may stand that nobody knows here, a quarter or a nickname: "Kyoto Kansai", "Toulouse le Mirail".
    private const int WellKnown = 100_000;

    // Hundreds of towns are called by the same saint, and the other word tells which. Only beside these few nobody needs it.
    private const int WellKnownOfSaint = 800_000;

    // Whoever speaks a language means the Toledo of the country that it comes from, unless another one is much better known. English comes from everywhere.
    private const long AtHomeOfLanguage = 2;

    // Where few languages have a name for a city, one more or less is chance: Reading in England has 4, that in Pennsylvania 9.
    private const int ByChance = 3;

    // An answer's rank is one number: how it fits, how little known the city is, and the city itself.
    private const int FitShift = 61, FameShift = 17;
    private const long MostFame = (1L << (FitShift - FameShift)) - 1;

    private readonly IReadOnlyList<Location> _cities;
    private readonly HashSet<string> _aside = [.. SearchWords.BesideCities.Select(PlainWords.Of)];
    private readonly HashSet<string> _otherTowns = [.. SearchWords.OfOtherTowns.Select(PlainWords.Of)];
    private readonly List<Area> _areas = [];

    // By all names, in plain words.
    private readonly ILookup<string, string?> _countries;
    private readonly bool _isEnglish = Localization.ActiveLanguage == Localization.DefaultLanguage;
    private readonly string _homeOfLanguage = new RegionInfo(CultureInfo.CreateSpecificCulture(Localization.ActiveLanguage.Replace('_', '-')).Name)
        .TwoLetterISORegionName;
    private readonly Lazy<Dictionary<string, HashSet<string>>> _regions = new(ReadRegions);
    private readonly (string Names, WordStarts Starts, int Area, char Initial)[] _known;
    private readonly List<Answer> _answers = [];
    private string?[] _askedCountries = [];
    private int[] _told = [];
    private WordStarts[] _starts = [];
    private ulong[] _ranks = [];

    /// <param name="cities">In the order of the alphabet.</param>
    public CitySearch(IReadOnlyList<Location> cities)
    {
        var areas = new Dictionary<(string?, string?), int>();
        _cities = cities;
        _known = new (string, WordStarts, int, char)[cities.Count];
        for (var i = 0; i < cities.Count; i++)
        {
            var city = cities[i];
            if (!areas.TryGetValue((city.Country, city.Region), out var area))
            {
                areas[(city.Country, city.Region)] = area = _areas.Count;
                _areas.Add(new(city));
            }

            // A name with a stroke is two.
            var names = city.Name ?? "";
            names = names.Contains('/') ? string.Join('\t', names.Split('/').Select(PlainWords.Of)) : PlainWords.Of(names);
            _known[i] = (names, WordStarts.Of(names).And(WordStarts.Of(city.Search)), area, string.IsNullOrEmpty(city.Search) ? ' ' : city.Search[0]);
        }

        _countries = _areas.Select(static area => area.Country).Distinct()
            .SelectMany(static country => CountryNames(country).Select(PlainWords.Of).Distinct().Select(name => (Name: name, Country: country)))
            .ToLookup(static it => it.Name, static it => it.Country);
    }

    // How a city answers a text, the best first.
    private enum Fit { Called, Begins, LaterWord, Lies, Initials, None }

    private readonly record struct Answer(int City, Fit Fit, int Letters, bool IsAtHome);

    /// <summary>The name of a country in the user's language.</summary>
    public static string CountryName(string? code) => Localization.Localize("iso3166_" + code, "iso");

    /// <summary>That of a city's region; null where cities aren't told apart by it.</summary>
    public static string? RegionName(Location city) =>
        city.Region != null && $"iso3166_{city.Country}-{city.Region}" is var key && Localization.Localize(key, "iso") is var name && name != key ? name : null;

    /// <summary>Fills a list with the cities that a text finds, the best first. One without words finds all.</summary>
    public void Find(string text, List<int> result)
    {
        _askedCountries = [.. _countries[PlainWords.Of(text)]];
        Find(new CityWords(text, _aside.Contains, _otherTowns.Contains), result);

        // Names from abroad, typed as they sound in Japanese.
        if (result.Count == 0 && text.AsSpan().ContainsAnyInRange(PlainWords.FirstHiragana, PlainWords.LastHiragana))
            Find(new CityWords(PlainWords.Katakana(text), _aside.Contains, _otherTowns.Contains), result);
    }

    private void Find(CityWords typed, List<int> result)
    {
        result.Clear();
        if (typed.Count == 0)
            result.AddRange(Enumerable.Range(0, _cities.Count));
        if (typed.Count is 0 or > CityWords.Most)
            return;
        Answers(typed, isPartly: false);

        // Only when nothing is found, words that fit no place are left out; but never the one that carries the name.
        if (_answers.Count == 0 && (typed.IsUnparted || (typed.Count > 1 && typed.Carrier >= 0)))
            Answers(typed, isPartly: true);
        LeaveOutOthers(typed);
        if (_ranks.Length < _answers.Count)
            _ranks = new ulong[_answers.Count];
        var ranks = _ranks.AsSpan(0, _answers.Count);
        var (largest, first) = (0L, -1);
        foreach (var answer in _answers)
            if (answer.Fit is Fit.Called or Fit.Begins && Size(answer, typed) is var size && size > largest)
                (largest, first) = (size, answer.Fit == Fit.Begins ? answer.City : -1);
        for (var i = 0; i < ranks.Length; i++)
        {
            var answer = _answers[i];
            var (fit, fame) = answer.City == first ? (Fit.Called, MostFame) : (answer.Fit, answer.Fit == Fit.Called ? Fame(answer) : Size(answer, typed));
            ranks[i] = ((ulong)fit << FitShift) | ((ulong)(MostFame - Math.Min(fame, MostFame)) << FameShift) | (uint)answer.City;
        }
        ranks.Sort();
        foreach (var rank in ranks)
            result.Add((int)(rank & ((1 << FameShift) - 1)));
    }

    /// <summary>While somebody types, the largest city comes first.</summary>
    private long Size(Answer answer, CityWords typed) => _cities[answer.City].Population * (answer.IsAtHome ? AtHome : 1)
        * (answer.Fit != Fit.Called ? 1 : answer.IsAtHome && !typed.IsShort ? InFull : PerhapsInFull);

    /// <summary>Of namesakes people rather know the city for which more languages have a name: the small Bethlehem of the Bible before large ones.</summary>
    private long Fame(Answer answer)
    {
        var city = _cities[answer.City];
        long names = city.Search.AsSpan().Count('\t') + 1 + ByChance;
        var fame = city.Population * names * names * (!_isEnglish && city.Country == _homeOfLanguage ? AtHomeOfLanguage : 1);
        return answer.IsAtHome ? fame * AtHome : fame;
    }

    /// <summary>Of cities whose own name is another one stays at most: the best known of all answers, Beijing for "Peking".</summary>
    private void LeaveOutOthers(CityWords typed)
    {
        var best = 0L;
        foreach (var answer in _answers)
            if (answer.Fit == Fit.Called)
                best = Math.Max(best, Fame(answer) * (answer.IsAtHome ? OfAnother : 1));
        _answers.RemoveAll(answer => answer is { Fit: Fit.Called, IsAtHome: false } && Fame(answer) < best
            && !typed.IsLike(_known[answer.City].Names, LettersAlike) && !typed.IsLike(English(_cities[answer.City]), LettersAlike));
    }

    private static ReadOnlySpan<char> English(Location city) =>
        city.Search.AsSpan() is var names && names.IndexOf('\t') is >= 0 and var end ? names[..end] : names;

    private void Answers(CityWords typed, bool isPartly)
    {
        _answers.Clear();
        _told = [.. _areas.Select(area => area.Told(typed) | (isPartly ? typed.Among(_regions.Value.GetValueOrDefault(area.Country ?? "")) : 0))];
        _starts = Array.ConvertAll(_told, told => typed.Starts(told, isPartly));
        for (var i = 0; i < _known.Length; i++)
        {
            var (_, starts, area, initial) = _known[i];
            var mayBeCalled = starts.Have(_starts[area]);
            if (!mayBeCalled && (isPartly || (_told[area] != typed.All && !typed.MayBeInitials(initial))))
                continue;
            var answer = Ask(i, typed, _told[area], mayBeCalled, isPartly);

            // "Spain" means Madrid, and rather not Port of Spain.
            if (answer.Fit != Fit.None && _askedCountries.Contains(_cities[i].Country))
                answer = answer with { Fit = Fit.Called, IsAtHome = true };
            if (answer.Fit == Fit.None || (_answers.Count > 0 && answer.Letters < _answers[0].Letters))
                continue;
            if (_answers.Count > 0 && answer.Letters > _answers[0].Letters)
                _answers.Clear();
            _answers.Add(answer);
        }
    }

    /// <summary>The names of a city, its region and its country have to account for all words; or partly, for as many letters as they can.</summary>
    /// <param name="around">The words that region and country account for.</param>
    private Answer Ask(int index, CityWords typed, int around, bool mayBeCalled, bool isPartly)
    {
        var city = _cities[index];
        var best = new Answer(index, Fit.None, 0, false);
        if (mayBeCalled)
        {
            var own = _known[index].Names.AsSpan();
            foreach (var part in own.Split('\t'))
                Look(own[part], isOwn: true, ref best);

            var english = English(city);
            if (!english.SequenceEqual(own))
                Look(english, isOwn: true, ref best);
            var elsewhere = city.Search.AsSpan(english.Length);
            if (typed.MayBeIn(elsewhere))
                foreach (var part in elsewhere.Split('\t'))
                    if (!elsewhere[part].IsEmpty && typed.MayBegin(elsewhere[part]))
                        Look(elsewhere[part], isOwn: false, ref best);
        }
        return best.Fit != Fit.None || isPartly ? best
            : best with { Fit = around == typed.All ? Fit.Lies : typed.AreInitialsOf(English(city)) ? Fit.Initials : Fit.None };

        void Look(ReadOnlySpan<char> name, bool isOwn, ref Answer best)
        {
            var match = typed.Of(name, around, isPartly);
            if (match.Words == 0)
                return;
            var fit = match.IsWhole ? Fit.Called : match.IsFromStart ? isOwn || !typed.IsShort ? Fit.Begins : Fit.None
                : isOwn ? Fit.LaterWord : Fit.None;
            var isWellKnown = city.Population >= WellKnown;
            if (isPartly && (fit != Fit.Called || typed.IsJoined(match.Words) || !(isOwn || isWellKnown)
                || ((match.Words | around | typed.Aside) != typed.All && !(isOwn && city.Population >= (typed.IsOfSaint ? WellKnownOfSaint : WellKnown)))))
                return;
            var letters = isPartly ? typed.Letters(match.Words | around) - match.Rest : 0;
            if (letters > best.Letters || (letters == best.Letters && fit < best.Fit))
                best = new(index, fit, letters, isOwn);
        }
    }

    /// <summary>In the user's language and in English, and as people call it.</summary>
    private static IEnumerable<string> CountryNames(string? code) =>
        [CountryName(code), Localization.Localize("iso3166_" + code, "iso", Localization.DefaultLanguage), .. SearchWords.OfCountry(code)];

    /// <summary>Of each country the words by which its regions are called: nobody writes "West Yorkshire" behind Leeds.</summary>
    private static Dictionary<string, HashSet<string>> ReadRegions() => (Utils.ReadAllTextSafe(Paths.Shipped("catalogs/regions.tsv")) ?? "")
        .Split('\n', StringSplitOptions.RemoveEmptyEntries).Select(static line => line.Split('\t'))
        .ToDictionary(static row => row[0], static row => row[1..].SelectMany(Area.Words).ToHashSet(StringComparer.Ordinal));

    /// <summary>A region, or a country without any.</summary>
    private sealed class Area(Location city)
    {
        public string? Country => city.Country;

        private readonly string[][] _names = [.. CountryNames(city.Country).Append(RegionName(city)).OfType<string>().Select(Words).Distinct()];

        private readonly string[][] _codes = [.. new[] { city.Country, city.Region }.OfType<string>().Select(Words)];

        /// <summary>Which words tell the region or the country.</summary>
        public int Told(CityWords typed)
        {
            var told = 0;
            foreach (var name in _names)
                told |= typed.Told(name, isCode: false);
            foreach (var code in _codes)
                told |= typed.Told(code, isCode: true);
            return told;
        }

        public static string[] Words(string name) => PlainWords.Of(name).Split(' ');
    }
}
