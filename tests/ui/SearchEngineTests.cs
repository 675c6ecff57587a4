using Xunit;
using static Ostrel.SearchWordPriority;
using SearchText = Ostrel.SearchItem.SearchText;

namespace Ostrel.Tests;

public sealed class SearchEngineTests : IDisposable
{
    private const int Missing = 1000;

    private readonly Stage _stage = new(draw: false);
    private readonly SearchEngine _engine = SearchEngine.Instance;

    /// <summary>Names and kinds in any form, in one word or in several; what people put around them says nothing.</summary>
    [Theory]
    [InlineData("hd 12345", "hd12345")]
    [InlineData("norad 25544", "norad id25544")]
    [InlineData("the moons of Jupiter", "moons|jupiter")]
    [InlineData("jupitermoons", "jupiter|moons")]
    [InlineData("newmoon", "new moon")]
    [InlineData("Moon, Mars?", "moon|mars")]
    [InlineData("木星の衛星", "木星|卫星")]
    [InlineData("mars 2", "mars|2")]
    [InlineData("marz", "~mars")]
    [InlineData("jup", "jup")]
    [InlineData("the", "the")]
    [InlineData(" ( ) ", "")]
    public void A_text_is_read_as_what_it_tells(string typed, string terms)
    {
        foreach (var (name, kind) in (ReadOnlySpan<(string, string)>)
            [("Jupiter", "Planets"), ("Moon", "Moons"), ("Mars", "Planets"), ("木星", "惑星"), ("Io", "衛星")])
            Add(name, NameOfObject, name, null).AddSearchString(kind, TypeOfObject, true);
        Add("1", NameOfEvent, "New Moon", null);
        _engine.AddItems(SearchTable.Of([.. _engine.Items], new([(SearchAsks.Little, ["the", "of", "の"])], ["s"])));
        Assert.Equal(terms, string.Join('|', _engine.Read(typed).Terms
            .Select(static term => (term.IsGuess ? "~" : "") + (term.Texts is [var text, ..] ? text : term.Beginning))));
    }

    [Fact]
    public void Each_text_of_an_item_stands_once_for_what_it_says_best()
    {
        var item = new SearchItem();
        item.AddSearchString("Barnard’s Ёlka", NameOfObject, true);
        item.AddSearchString("Orion Nebula", NameOfObject, true);
        item.AddSearchString("Nebula", TypeOfObject, true);
        item.AddSearchString("ガリレオ", AlternativeNameOfObject, false);
        Assert.Equal("17 barnards еlka, 17 orion nebula, 18 еlka, 49 ガリレオ, 97 nebula", Texts(item));
        Assert.Equal("Barnard’s Ёlka", item.SearchTexts![0].Original);
    }

    /// <summary>The flat table finds what a look at every text of every item finds, in the order of its weight.</summary>
    [Fact]
    public void A_search_finds_what_a_plain_scan_finds()
    {
        var random = new Random(3);
        string[] words = ["alpha", "alp", "beta", "star", "starry", "gamma ray", "ab", "b", "delta", "x ray"];
        var items = Enumerable.Range(0, 600).Select(i =>
        {
            var item = new SearchItem { DisplayName = $"{i:000}", Priority = random.Next(4) };
            for (var k = random.Next(6); k >= 0; k--)
                item.AddSearchString(words[random.Next(words.Length)] + (random.Next(2) == 0 ? "" : " " + words[random.Next(words.Length)]),
                    (SearchWordPriority)random.Next(1, 15), random.Next(2) == 0);
            return item;
        }).ToList();
        _engine.AddItems(SearchTable.Of([.. items.Take(400)], new([], [])));
        foreach (var item in items.Skip(200))
            _engine.AddItem(item);
        Assert.Equal(items.OrderByDescending(item => item.Priority).ThenBy(item => item.DisplayName), _engine.Items);
        foreach (var typed in words.Concat(["a", "alpha beta", "b star", "star b", "gamma delta star", "q"]))
        {
            var question = _engine.Read(typed);
            var expected = _engine.Items.Select(item => (Item: item, Weight: question.Terms.Sum(term => Weight(item, term))))
                .Where(static found => found.Weight < Missing).OrderBy(static found => found.Weight).Select(static found => found.Item.DisplayName).ToList();
            Assert.Equal(expected, Find(question).Select(static item => item.DisplayName));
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
    public void Numbers_stand_in_their_order(string typed, string expected)
    {
        foreach (var name in (string[])["HD 120", "HD 12", "HD 3", "Céphée", "C/2024 M45", "Hadar"])
            Add(name, NameOfObject, name, name.StartsWith("HD") ? name.Replace(" ", "") : null);
        Add("M 45", NameOfObject, "Pleiades", "M45");
        Add("Passing 1", NameOfObjectInEvent, "M45", null);
        Add("Passing 2", NameOfObjectInEvent, "M45", null);
        Add("Hadar", NameOfObject, "Hadar", "hdx");
        Assert.Equal(expected, string.Join('|', Find(_engine.Read(typed)).Select(item => item.DisplayName).Distinct()));
    }

    [Fact]
    public void Pasted_books_find_nothing()
    {
        Add("Mars", NameOfObject, "Mars", null);
        Assert.Empty(Find(_engine.Read(string.Concat(Enumerable.Repeat("lorem ipsum (", 800)))));
        Assert.Empty(Find(_engine.Read(new string('(', 10000))));
    }

    /// <summary>A silent one holds up nobody.</summary>
    [Fact]
    public void What_one_of_several_sources_finds_is_there_at_once()
    {
        var (a, b) = (new Source(), new Source());
        var proxy = new ProxySearchSource(new() { [a] = false, [b] = false });
        var answers = new List<(int Count, bool IsSearching)>();
        proxy.Found += (_, items) => answers.Add((items.Count(), proxy.IsSearching));
        proxy.StartSearching("x");
        a.Answer(2, isEnd: true);
        b.Answer(1, isEnd: false);
        Assert.Equal([(2, true), (1, false)], answers);

        // One that has told all it knows would begin anew.
        proxy.StartSearching("x");
        b.Answer(1, isEnd: true);
        Assert.Equal((3, 1, 2), (answers.Count, a.Started, b.Started));

        proxy.StopSearching();
        b.Answer(5, isEnd: true);
        proxy.StartSearching("y");
        Assert.Equal((2, 3, 3), (a.Started, b.Started, answers.Count));
    }

    public void Dispose() => _stage.Dispose();

    private static string Texts(SearchItem item) => string.Join(", ", item.SearchTexts!.Select(text => $"{text.OrderedPriority} {text.Text}"));

    private SearchItem Add(string title, SearchWordPriority priority, string text, string? number)
    {
        var item = new SearchItem { DisplayName = title };
        item.AddSearchString(text, priority, true);
        item.AddSearchString(number, AlternativeNameOfObject, false);
        _engine.AddItem(item);
        return item;
    }

    private List<SearchItem> Find(SearchQuestion question)
    {
        var result = new List<SearchItem>();
        _engine.Find(question, new(2027, 1, 1, AstronomyTimeZoneInfo.Utc), static _ => false, result, []);
        return result;
    }

    private static int Weight(SearchItem item, SearchTerm term)
    {
        var (whole, begun) = SearchWeights.Of(term.IsName);
        return item.SearchTexts!.Where(text => text.Text.StartsWith(term.Beginning) || term.Texts.Contains(text.Text))
            .Select(text => (text.Text == term.Beginning || term.Texts.Contains(text.Text) ? whole : begun)[text.OrderedPriority] + 0).Append(Missing).Min();
    }

    internal sealed class Source : IExternalSearchSource
    {
        public event ExternalSearchHandler? Found;

        public int Started { get; private set; }
        public bool IsSearchEnded { get; private set; }
        public bool IsSearching { get; init; }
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
