using Xunit;

namespace Ostrel.Tests;

public sealed class SearchIndexTests : IDisposable
{
    private readonly Stage _stage = new(draw: false);
    private readonly SearchIndex _index = SearchIndex.Instance;
    private List<SearchItem> _found = [];

    [Theory]
    [InlineData("M31", "m 31")]
    [InlineData("a1b", "a 1b")]
    [InlineData("C/2023 (A3)", "c 2023 a 3 ")]
    public void Words_and_numbers_stand_apart(string text, string prepared) => Assert.Equal(prepared, SearchIndex.PrepareString(text));

    [Fact]
    public void A_part_is_found_at_the_beginning_of_a_word_first()
    {
        Add("Smart", "Mars", "Mars Express", "M31", "Demars");
        _index.FindExactSubsting("mar", ref _found, prefixMatching: false);
        Assert.Equal("Mars, Mars Express, Smart, Demars", Found);
        _index.FindExactSubsting("mar", ref _found, prefixMatching: true);
        Assert.Equal("Mars, Mars Express", Found);
        _index.FindExactSubsting("31", ref _found, prefixMatching: true);
        Assert.Equal("M31", Found);
        _index.FindExactSubsting(["mars", "exp"], ref _found, prefixMatching: true);
        Assert.Equal("Mars Express", Found);
        _index.FindExactSubsting("", ref _found, prefixMatching: false);
        Assert.Empty(_found);
    }

    [Fact]
    public void The_likest_word_comes_first()
    {
        Add("Jupiter", "Saturn", "Sirius");
        Assert.True(_index.FindMinDiff("saturm", ref _found) < 10);
        Assert.Equal("Saturn", _found[0].DisplayName);
        Assert.True(_index.FindMaxSubstring("xupitex", ref _found) > 400);
        Assert.Equal("Jupiter", _found[0].DisplayName);
        Assert.Equal(0, _index.FindMaxSubstring("xyz", ref _found));
        Assert.Empty(_found);
        SearchIndex.Clear();
        Assert.Equal(100000, SearchIndex.Instance.FindMinDiff("saturn", ref _found));
    }

    /// <summary>With an index of its own for what many texts begin with.</summary>
    [Fact]
    public void A_second_word_finds_the_same_in_a_large_set()
    {
        for (var i = 0; i < 400; i++)
            Add("Galaxy", $"Galaxy {i}");
        string[] words = ["galaxy", "39"];
        _index.FindExactSubsting(words, ref _found, prefixMatching: true);
        var before = _found.Select(item => item.DisplayName).Order().ToList();
        _index.FillLocalSearchIndices();
        _index.FindExactSubsting(words, ref _found, prefixMatching: true);
        Assert.Equal(before, _found.Select(item => item.DisplayName).Order());
    }

    public void Dispose() => _stage.Dispose();

    private string Found => string.Join(", ", _found.Select(item => item.DisplayName));

    private void Add(params string[] names)
    {
        foreach (var name in names)
        {
            var item = new SearchItem { DisplayName = name, IsSelectable = true, IsSearchable = true };
            item.AddSearchString(name, SearchWordPriority.NameOfObject, true);
            _index.AddItem(item);
            _index.AddItem(item);
        }
    }
}
