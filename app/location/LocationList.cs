using Ostrel.Sky;

namespace Ostrel.NoctovaPro.UI.Controls.LocationPanel;

/// <summary>All cities, or those in whose name, in any language, or country a word begins as was typed.</summary>
public sealed class LocationList : ListControl
{
    private const int MostSpareRows = 5;
    private const int LargestFirst = 3;
    private const float Pending = 0.5f;

    // What a city is called elsewhere is rather the name of one that is called so at home, unless that is small.
    private const long AtHome = 20;

    // And hardly ever that of one whose own name is another: Belém is a Bethlehem in some languages, Harare was a Salisbury.
    private const long OfAnother = 50;

    // That two names have in common at their beginning when they are one in two spellings.
    private const int LettersAlike = 3;

    // Many a city is called something like "mun" somewhere.
    private const int LettersElsewhere = 4;

    // Two letters may be the beginning of anything.
    private const int FewestInitials = 3;

    private static readonly char[] Commas = [',', '，'], Separators = [.. Commas, ' '];
    private static readonly string[] Saints = ["St", "St.", "Saint", "Sankt"];

    private readonly List<int> _searchIndices = [], _namesakes = [], _calledElsewhere = [], _others = [];
    private readonly List<ListItem> _itemCache = [];
    private readonly Dictionary<string, string> _countryCache = [];
    private readonly Dictionary<string, bool> _countryMatches = [];
    private ILocationProvider? _locationProvider;
    private IReadOnlyList<Location> _locations = [];
    private Location? _selected;
    private string _prevText = "";

    /// <summary>After a search.</summary>
    public event Action<string>? TextChanged;

    /// <summary>Carries the city that the user has chosen, or none.</summary>
    public event Action<Location?>? LocationSelected;

    public EditText? EditText { get; set; }

    /// <summary>Height of a row in points.</summary>
    public float ItemSpace { get; set; } = 54;
    public Template? ListItemTemplate { get; set; }
    public Template? CheckMarkTemplate { get; set; }

    /// <summary>Whether a word of the text begins so, also one behind an apostrophe. Case doesn't count.</summary>
    public static bool HasWord(ReadOnlySpan<char> text, string beginning)
    {
        for (var i = 0; i <= text.Length - beginning.Length; i++)
            if ((i == 0 || char.IsWhiteSpace(text[i - 1]) || text[i - 1] is '\'' or '’')
                && text[i..].StartsWith(beginning, StringComparison.OrdinalIgnoreCase))
                return true;
        return false;
    }

    private static bool EndsWithWord(ReadOnlySpan<char> text, string word) =>
        word.Length > 0 && text.Length > word.Length && !char.IsLetter(text[^(word.Length + 1)]) && text.EndsWith(word, StringComparison.OrdinalIgnoreCase);

    /// <summary>All cities from the first on, and none chosen.</summary>
    public void Begin()
    {
        OnTextChanged("");
        ResetContent();
        ScrollToItem(0, 0, false);
        ResetSelectedLocation();
    }

    public void ResetSelectedLocation()
    {
        _selected = null;
        LocationSelected?.Invoke(null);
    }

    public void OnTextChanged(string text)
    {
        if (text == _prevText)
            return;
        _prevText = text;
        if (_locations.Count == 0)
            return;
        Search(text);
        ResetContent();
        ScrollToItem(0, 0, false);
        TextChanged?.Invoke(text);
    }

    public override int ItemCount(int section) => _searchIndices.Count;
    public override float GetItemSpace(int section, int index) => ItemSpace;

    public override Control? CreateItem(int section, int index)
    {
        var row = _itemCache.Count > 0 ? TakeSpare() : MakeRow();
        if (row == null)
            return null;
        var city = _locations[_searchIndices[index]];
        (row.Title, row.Comment) = (city.Name ?? "", HasNamesake(city) ? $"{GetCountry(city)}, {city.ToString(false)}" : GetCountry(city));
        Mark(row, city);
        row.UpdateBottomSeparator(index == _searchIndices.Count - 1 ? SeparatorState.None : SeparatorState.Bordered);
        row.OnButtonClick = _ => OnItemClick(0, index);
        UIUtils.ChangeStyleRecursively(row.SceneObject, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
        row.UpdateHeight(ItemSpace);
        return row;
    }

    public override bool WillItemDestroy(Control ctrl, int section, int index)
    {
        if (_itemCache.Count >= MostSpareRows)
            return true;
        _itemCache.Add((ListItem)ctrl);
        return false;
    }

    /// <summary>The place in force is no new choice.</summary>
    public override void OnItemClick(int section, int index)
    {
        var city = _locations[_searchIndices[index]];
        _selected = city == _locationProvider?.CurrentLocation ? null : city;
        UpdateVisibleItems((row, place) => Mark((ListItem)row, _locations[_searchIndices[place.Index]]));
        LocationSelected?.Invoke(_selected);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        _locationProvider = ServiceInitializer.Instance<ISkyCore>()?.LocationProvider;
        _locations = _locationProvider?.Locations(Localization.activeLanguage) ?? [];
        Search("");
        EditText?.OnTextChanged = (_, text) => OnTextChanged(text);
        EditText?.Autocorrection = Ostrel.EditText.TextAutocorrectionType.No;
    }

    // "Paris, France" is a city with its country, as other screens write it. What else stands behind a comma may be a state or "UK".
    private void Search(string text)
    {
        Search(text, "");
        for (var end = text.Length; _searchIndices.Count == 0 && end > 0 && (end = text.LastIndexOfAny(Separators, end - 1)) > 0;)
            Search(text[..end].TrimEnd(Separators), text[(end + 1)..]);
        if (_searchIndices.Count == 0 && text.IndexOfAny(Commas) is > 0 and var comma)
            Search(text[..comma].TrimEnd(), "");

        // Many leave the comma out: "Boston MA", "London England". Then only places of just this name are meant.
        for (var end = text.Length; _searchIndices.Count == 0 && end > 0 && (end = text.LastIndexOfAny(Separators, end - 1)) >= LettersElsewhere;)
        {
            var name = text[..end].TrimEnd(Separators);
            Search(name, "");
            var plain = PlainSpelling.Of(name.ToLowerInvariant());
            _searchIndices.Clear();
            _searchIndices.AddRange(_namesakes.FindAll(index =>
                IsAtHome(_locations[index], name, plain) || English(_locations[index]).CommonPrefixLength(plain) >= LettersAlike));
        }
        if (_searchIndices.Count == 0 && text.IndexOf(' ') is > 0 and var first && WrittenOut(text[..first]) is { } word)
            Search((word + text[first..]).TrimStart());
        if (_searchIndices.Count == 0 && text.Length >= FewestInitials && text.All(char.IsAsciiLetter))
            _searchIndices.AddRange(Enumerable.Range(0, _locations.Count).Where(index => HasInitials(English(_locations[index]), text))
                .OrderByDescending(index => _locations[index].Population));
    }

    /// <summary>What stands for a first word that no name begins with: for an article, which many write where the name has another or none, nothing.</summary>
    private static string? WrittenOut(string word) => word.TrimEnd('.').ToLowerInvariant() switch
    {
        "ft" => "Fort",
        "mt" => "Mount",
        "sta" => "Santa",
        "sto" => "Santo",
        "the" or "la" or "le" or "les" or "el" or "los" or "las" or "il" or "lo" or "a" or "o" or "den" or "de" or "der" or "die" or "das" => "",
        _ => null,
    };

    /// <summary>New York City is "NYC".</summary>
    private static bool HasInitials(ReadOnlySpan<char> name, string initials)
    {
        var count = 0;
        for (var i = 0; i < name.Length; i++)
            if ((i == 0 || name[i - 1] == ' ') && (count == initials.Length || char.ToLowerInvariant(initials[count++]) != name[i]))
                return false;
        return count == initials.Length;
    }

    // In the order of the alphabet, but first the places of just this name in any language, the best known before all, then the largest few.
    // Behind them stand those that are called so elsewhere, the largest first, and last those where only a later word or the country begins so.
    // What is further told is the country, or the end of the name: "Reggio Emilia" is Reggio nell'Emilia.
    private void Search(string text, string further)
    {
        var plain = PlainSpelling.Of(text.ToLowerInvariant());
        foreach (var list in (ReadOnlySpan<List<int>>)[_searchIndices, _namesakes, _calledElsewhere, _others])
            list.Clear();
        _countryMatches.Clear();
        var end = further[(further.LastIndexOfAny(Separators) + 1)..];
        for (var i = 0; i < _locations.Count; i++)
        {
            if (further.Length > 0 && !HasWord(GetCountry(_locations[i]), further) && !EndsWithWord(_locations[i].Name, end))
                continue;
            if (text.Length == 0)
                _searchIndices.Add(i);
            else
                ListFor(_locations[i], text, plain)?.Add(i);
        }

        if (text.Length > 0)
            BringLargestForward();
        var isAnyAtHome = _namesakes.Exists(index => IsAtHome(_locations[index], text, plain));
        _namesakes.Sort((one, other) => Fame(other).CompareTo(Fame(one)) is var order and not 0 ? order : one.CompareTo(other));
        _calledElsewhere.Sort(BySize);
        _searchIndices.InsertRange(0, _namesakes);
        _searchIndices.AddRange(_calledElsewhere);
        _searchIndices.AddRange(_others);

        int BySize(int one, int other) =>
            _locations[other].Population.CompareTo(_locations[one].Population) is var order and not 0 ? order : one.CompareTo(other);

        // Of two cities of a size people rather know the one for which more languages have a name.
        long Fame(int index)
        {
            var city = _locations[index];
            var english = English(city);
            var fame = (long)city.Population * (city.Search.AsSpan().Count('\t') + 1) * OfAnother;
            return IsAtHome(city, text, plain) ? fame * AtHome : isAnyAtHome && !IsAlike(city, english) ? fame / OfAnother : fame;
        }

        bool IsAlike(Location city, ReadOnlySpan<char> english) =>
            english.CommonPrefixLength(plain) >= LettersAlike || HasWord(english, plain) || HasWord(city.Name, text);
    }

    private static bool IsAtHome(Location city, string text, string plain) => Is(city.Name, text) || Is(English(city), plain);

    private static ReadOnlySpan<char> English(Location city) =>
        city.Search.AsSpan() is var names && names.IndexOf('\t') is >= 0 and var end ? names[..end] : names;

    private List<int>? ListFor(Location city, string text, string plain)
    {
        var (isNamesake, isBeginning, isElsewhere) = (Is(city.Name, text), Begins(city.Name, text), false);
        // The first is the English name, and those behind it the names in other languages: of these a later word says nothing.
        var (isFirst, hasWord) = (true, HasWord(city.Name, text));
        foreach (var part in city.Search.AsSpan().Split('\t'))
        {
            var name = city.Search.AsSpan()[part];
            isNamesake |= Is(name, plain);
            if (Begins(name, plain))
                (isBeginning, isElsewhere) = (isBeginning || isFirst, plain.Length >= LettersElsewhere);
            hasWord |= isFirst && HasWord(name, plain);
            isFirst = false;
        }
        return isNamesake ? _namesakes : isBeginning ? _searchIndices : isElsewhere ? _calledElsewhere
            : hasWord || IsInCountry(city, text) ? _others : null;
    }

    /// <summary>Most people live in large cities, and want to find them before they have typed the whole name.</summary>
    private void BringLargestForward()
    {
        for (var place = 0; place < Math.Min(LargestFirst, _searchIndices.Count); place++)
        {
            var largest = place;
            for (var i = place + 1; i < _searchIndices.Count; i++)
                if (_locations[_searchIndices[i]].Population > _locations[_searchIndices[largest]].Population)
                    largest = i;
            var city = _searchIndices[largest];
            _searchIndices.RemoveAt(largest);
            _searchIndices.Insert(place, city);
        }
    }

    // "saint denis" begins "Saint-Denis" too, and "st. gallen" begins "Sankt Gallen".
    private static bool Begins(ReadOnlySpan<char> name, ReadOnlySpan<char> text) =>
        IsBeginning(name, text) || (Saint(text) is > 0 and var typed && Saint(name) is > 0 and var own && IsBeginning(name[own..], text[typed..]));

    private static bool Is(ReadOnlySpan<char> name, ReadOnlySpan<char> text) =>
        name.Length - Saint(name) == text.Length - Saint(text) && Begins(name, text);

    private static bool IsBeginning(ReadOnlySpan<char> name, ReadOnlySpan<char> text)
    {
        if (name.Length < text.Length)
            return false;
        for (var i = 0; i < text.Length; i++)
            if (char.ToUpperInvariant(name[i]) != char.ToUpperInvariant(text[i]) && (name[i], text[i]) != ('-', ' '))
                return false;
        return true;
    }

    /// <summary>How many letters at the beginning call a place after a saint: people write few of them out.</summary>
    private static int Saint(ReadOnlySpan<char> name)
    {
        if (name is ['s' or 'S', ..])
            foreach (var word in Saints)
                if (name.Length > word.Length && name[word.Length] is ' ' or '-' && name.StartsWith(word, StringComparison.OrdinalIgnoreCase))
                    return word.Length + 1;
        return 0;
    }

    private bool IsInCountry(Location city, string text)
    {
        if (city.Country is not { } code)
            return false;
        if (!_countryMatches.TryGetValue(code, out var isMatch))
            _countryMatches[code] = isMatch = HasWord(GetCountry(city), text);
        return isMatch;
    }

    private string GetCountry(Location city)
    {
        var code = city.Country ?? "";
        if (!_countryCache.TryGetValue(code, out var name))
            _countryCache[code] = name = Localization.Localize("iso3166_" + code, "iso");
        return name;
    }

    /// <summary>A country may have many a Springfield: where they lie tells them apart.</summary>
    private bool HasNamesake(Location city)
    {
        foreach (var other in _locations)
            if (other.Name == city.Name && other.Country == city.Country && other != city)
                return true;
        return false;
    }

    private void Mark(ListItem row, Location city)
    {
        var isInForce = city == _locationProvider?.CurrentLocation;
        row.Right?.SceneObject.Active = isInForce || city == _selected;
        row.Right?.alpha = isInForce ? 1 : Pending;
    }

    private ListItem TakeSpare()
    {
        var row = _itemCache[^1];
        _itemCache.RemoveAt(_itemCache.Count - 1);
        return row;
    }

    private ListItem? MakeRow()
    {
        if (ListItemTemplate?.Create(SceneObject).Get<ListItem>() is not { } row)
            return null;
        row.Right = CheckMarkTemplate?.Create(row.SceneObject).Get<Control>();
        return row;
    }
}
