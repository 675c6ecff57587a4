using Xunit;
using static Ostrel.SearchWordPriority;
using SearchText = Ostrel.SearchItem.SearchText;

namespace Ostrel.Tests;

public sealed class SearchEngineTests : IDisposable
{
    private readonly Stage _stage = new(draw: false);
    private readonly SearchEngine _engine = SearchEngine.Instance;

    [Theory]
    [InlineData("hd 12345", "hd12345")]
    [InlineData("HD12345", "hd12345")]
    [InlineData("hd/12345", "hd|12345")]
    [InlineData("norad 25544", "norad id25544")]
    [InlineData("norad id 25544", "norad id25544")]
    [InlineData("no", "no")]
    [InlineData("mars 2", "mars|2")]
    [InlineData("mars 2024 05 12", "mars|2024 05 12")]
    [InlineData("12.05.2024", "12 05 2024")]
    [InlineData("2024/05", "2024 05")]
    [InlineData("05 2024", "05 2024")]
    [InlineData("2024 13 01", "2024|13|01")]
    [InlineData("2023 02 29", "2023 02|29")]
    [InlineData(" (Mars)  ", "mars")]
    [InlineData(" ( ) ", "")]
    public void A_text_becomes_words(string typed, string words) => Assert.Equal(words, string.Join('|', _engine.PrepareSearchWordArray(typed)));

    [Fact]
    public void A_text_that_a_better_one_covers_adds_nothing()
    {
        var item = new SearchItem();
        item.AddSearchString("Alpha Centauri", NameOfObject, true);
        item.AddSearchString("Alpha", TypeOfObject, true);
        Assert.Equal("17 alpha centauri, 18 centauri", Texts(item));

        item = new SearchItem();
        item.AddSearchString("Centauri Cluster", TypeOfObject, false);
        item.AddSearchString("Centauri", NameOfObject, false);
        Assert.Equal("17 centauri", Texts(item));

        item = new SearchItem();
        item.AddSearchString("Барнарда Ёлка", NameOfObject, true);
        item.AddSearchString("Barnard's Star", AlternativeNameOfObject, false);
        item.AddSearchString("ガリレオ", AlternativeNameOfObject, false);
        Assert.Equal("17 барнарда ёлка, 17 барнарда елка, 18 ёлка, 18 елка, 49 barnard's star, 49 barnards star, 49 ガリレオ", Texts(item));
        Assert.Equal("Barnard's Star", item.searchTexts![5].Original);
    }

    /// <summary>Many texts are compared otherwise than few, with the same result.</summary>
    [Fact]
    public void Many_texts_cover_each_other_as_few_do()
    {
        var random = new Random(7);
        var (set, plain) = (new SearchTextSet(), new List<SearchText>());
        for (var i = 0; i < 3000; i++)
        {
            var text = new SearchText(string.Concat(Enumerable.Range(0, random.Next(1, 6)).Select(_ => "abc"[random.Next(3)])), 1, random.Next(16, 40));
            set.Add(text);
            AddPlain(plain, text);
        }
        Assert.True(plain.Count > 60);
        Assert.Equal(plain, set.ByWeight);

        static void AddPlain(List<SearchText> list, SearchText added)
        {
            if (list.Find(one => one.text.StartsWith(added.text, StringComparison.Ordinal)) is { } longer)
            {
                if (added.orderedPriority >= longer.orderedPriority)
                    return;
                list.Remove(longer);
            }
            if (list.Find(one => one.orderedPriority >= added.orderedPriority && added.text.StartsWith(one.text, StringComparison.Ordinal)) is { } shorter)
                list.Remove(shorter);
            var place = list.FindIndex(one => one.orderedPriority > added.orderedPriority);
            list.Insert(place < 0 ? list.Count : place, added);
        }
    }

    /// <summary>The flat table finds what a look at every text of every item finds.</summary>
    [Fact]
    public void A_search_finds_what_a_plain_scan_finds()
    {
        var random = new Random(3);
        string[] words = ["alpha", "alp", "beta", "m1", "m12", "m 45", "ngc 7", "ngc7", "hd100",
            "star", "starry", "2027 08 02", "02 08 2027", "08 2027", "gamma ray", "ab", "b"];
        var items = Enumerable.Range(0, 600).Select(i =>
        {
            var item = new SearchItem { displayName = $"{i:000}", Priority = random.Next(4) };
            for (var k = random.Next(6); k >= 0; k--)
                item.AddSearchString(words[random.Next(words.Length)] + (random.Next(2) == 0 ? "" : " " + words[random.Next(words.Length)]),
                    (SearchWordPriority)random.Next(1, 16), random.Next(2) == 0);
            return item;
        }).ToList();
        _engine.AddItems(SearchTable.Of([.. items.Take(400)]));
        foreach (var item in items.Skip(200))
            _engine.AddItem(item);
        Assert.Equal(items.OrderByDescending(item => item.Priority).ThenBy(item => item.displayName), _engine.Items);

        var (result, texts) = (new List<SearchItem>(), new Dictionary<SearchItem, SearchText>());
        foreach (var typed in words.Concat(["a", "m", "hd", "ngc", "no", "alpha beta", "b star", "star b", "m1 alpha", "m45", "alpha 2027 08 02", "2027", "x"]))
        {
            var sought = _engine.PrepareSearchWordArray(typed);
            _engine.FindExactSubsting(sought, typed, result, texts);
            Assert.Equal(Scan(sought, typed).Select(item => item.displayName), result.Select(item => item.displayName));
            Assert.All(result, item => Assert.Contains(texts[item], item.searchTexts!));
        }
    }

    [Theory]
    [InlineData("hd", "HD 3|HD 12|HD 120|Hadar")]
    [InlineData("hd12", "HD 12|HD 120")]
    [InlineData("m45", "M 45|Passing 1|Passing 2|C/2024 M45")]
    [InlineData("M45 Pleiades", "M 45")]
    [InlineData("cephee", "Céphée")]
    [InlineData("CÉPHÉE", "Céphée")]
    [InlineData(" ", "")]
    [InlineData("(", "")]
    [InlineData("2027/08/02", "Eclipse")]
    public void Numbers_stand_in_their_order(string typed, string expected)
    {
        foreach (var name in (string[])["HD 120", "HD 12", "HD 3", "Céphée", "C/2024 M45", "Hadar"])
            Add(name, NameOfObject, name, name.StartsWith("HD") ? name.Replace(" ", "") : null);
        Add("M 45", NameOfObject, "Pleiades", "M45");
        Add("Passing 1", NameOfObjectInEvent, "M45", null);
        Add("Passing 2", NameOfObjectInEvent, "M45", null);
        Add("Hadar", NameOfObject, "Hadar", "hdx");
        var eclipse = Add("Eclipse", NameOfEvent, "Solar eclipse", null);
        eclipse.AddSearchString("2027 08 02", Date, false);
        eclipse.AddSearchString("08 2027", Date, false);
        eclipse.AddSearchString("02 08 2027", Date, false);
        _engine.AddItem(eclipse);

        var result = new List<SearchItem>();
        _engine.Find(typed, result, []);
        Assert.Equal(expected, string.Join('|', result.Select(item => item.displayName).Distinct()));
    }

    [Fact]
    public void Pasted_books_find_nothing()
    {
        Add("Mars", NameOfObject, "Mars", null);
        var result = new List<SearchItem>();
        _engine.Find(string.Concat(Enumerable.Repeat("lorem ipsum (", 800)), result, []);
        Assert.Empty(result);
        _engine.Find(new string('(', 10000), result, []);
        Assert.Empty(result);
    }

    [Fact]
    public void Several_sources_answer_together()
    {
        var (a, b) = (new Source(), new Source());
        var proxy = new ProxySearchSource(new() { [a] = false, [b] = false });
        var answers = new List<int>();
        proxy.Found += (_, items) => answers.Add(items.Count());
        proxy.StartSearching("x");
        a.Answer(2, isEnd: true);
        Assert.Empty(answers);
        b.Answer(1, isEnd: false);
        Assert.Equal([3], answers);

        // One that has told all it knows would begin anew.
        proxy.StartSearching("x");
        b.Answer(1, isEnd: true);
        Assert.Equal([3, 1], answers);
        Assert.Equal((1, 2), (a.Started, b.Started));

        proxy.StopSearching();
        b.Answer(5, isEnd: true);
        proxy.StartSearching("y");
        Assert.Equal((2, 3, 2), (a.Started, b.Started, answers.Count));
    }

    public void Dispose() => _stage.Dispose();

    private static string Texts(SearchItem item) => string.Join(", ", item.searchTexts!.Select(text => $"{text.orderedPriority} {text.text}"));

    private SearchItem Add(string title, SearchWordPriority priority, string text, string? number)
    {
        var item = new SearchItem { displayName = title };
        item.AddSearchString(text, priority, true);
        item.AddSearchString(number, AlternativeNameOfObject, false);
        _engine.AddItem(item);
        return item;
    }

    /// <summary>The rules, one item after the other.</summary>
    private IEnumerable<SearchItem> Scan(string[] words, string typed)
    {
        var prepared = SearchEngine.PrepareString(typed, soft: true);
        string[] special = ["hr", "hd", "hip", "tyc", "norad id", "norad", "cospar id", "cospar", "ngc", "m"];
        var word = words.Length == 1 && words[0].Length > 1 ? words[0] : null;
        var whole = word == null ? null : special.Where(word.StartsWith).OrderByDescending(one => one.Length).FirstOrDefault();
        if (whole != null && !whole.StartsWith(word!) && !char.IsAsciiDigit(word![^1]))
            whole = null;
        var begun = word == null ? null : special.Where(one => one.StartsWith(word)).OrderBy(one => one.Length).FirstOrDefault();
        var (catalogue, key) = whole != null ? (whole, word) : (begun == "norad" ? "norad id" : begun, begun == "norad" ? "norad id" : begun);
        var (designated, found) = (new List<(int Group, int Number, SearchItem Item)>(), new List<(int Bucket, SearchItem Item)>());
        foreach (var item in _engine.Items)
        {
            var text = SearchEngine.IsRelevant(item, words);
            var second = text ?? (catalogue == null ? null : SearchEngine.IsRelevant(item, catalogue));
            if (catalogue != null && second != null && second.text.StartsWith(key!) && second.priority is < 4 or 9 or 11 && second.orderedPriority % 16 == 1
                && int.TryParse(second.text[catalogue.Length..], out var number))
            {
                designated.Add((second.priority < 4 ? 1 : second.priority, number, item));
                continue;
            }
            if (text == null)
                continue;

            // Only something beside it has a number of the catalogue, and no number was typed.
            if (catalogue != null && key!.Length <= catalogue.Length && text.priority == 13 && text.text.StartsWith(key)
                && text.text[key.Length..].TrimStart() is [>= '0' and <= '9', ..])
                continue;
            var bucket = text.orderedPriority;
            if (words.Length > 1 && bucket % 16 == words.Length && SearchEngine.IsRelevant(item, prepared) != null)
                bucket -= words.Length;
            if (bucket < 240 || prepared.Split(' ').All(part => SearchEngine.IsRelevant(item, part) != null))
                found.Add((bucket, item));
        }
        var numbers = designated.OrderBy(one => one.Group).ThenBy(one => one.Number).Select(one => one.Item);
        var others = found.OrderBy(one => one.Bucket).Select(one => one.Item);
        return whole != null ? numbers.Concat(others) : others.Concat(numbers);
    }

    private sealed class Source : IExternalSearchSource
    {
        public event ExternalSearchHandler? Found;

        public int Started { get; private set; }
        public bool IsSearchEnded { get; private set; }
        public bool IsSearching => false;
        public string[] SearchWords => [];

        public void StartSearching(string searchText) => Started++;
        public void StopSearching() => IsSearchEnded = true;

        public void Answer(int items, bool isEnd)
        {
            IsSearchEnded = isEnd;
            Found?.Invoke(this, Enumerable.Range(0, items).Select(_ => new SearchItem()));
        }
    }
}
