using Xunit;

namespace Ostrel.Tests;

public sealed class SearchViewTests : IDisposable
{
    private readonly Stage _stage = new(800, 600, draw: false);
    private readonly Provider _provider = new();
    private readonly SearchView _view;

    public SearchViewTests()
    {
        Dispatcher.Instance!.Ensure();
        var root = BaseInterface.Create<BaseInterface>();
        _view = TemplateParts.Create<SearchView>("Templates/Interface/Search/SearchView", root.SceneObject, view => view.SearchProvider = _provider)!;
        _stage.Step(2);
        _view.Open();
        Assert.True(_stage.StepUntil(() => _view.IsOpened));
        _stage.Step();
    }

    private IEnumerable<string> Rows => _view.CurrentList!.VisibleItems.OrderBy(row => row.Key).Select(row => ((ListItem)row.Value!).Title);

    [Fact]
    public void A_group_slides_in_and_the_way_back_leads_out()
    {
        Assert.Equal(["Planets", "Sirius"], Rows);
        _view.CurrentList!.OnItemClick(0, 0);
        Assert.True(_view.IsSwitchingTabs);
        Assert.True(_stage.StepUntil(() => !_view.IsSwitchingTabs));
        _stage.Step(2);
        Assert.Equal(["Mars", "Venus"], Rows);
        _view.OnBackButtonPressed();
        Assert.True(_stage.StepUntil(() => !_view.IsSwitchingTabs));
        _stage.Step(2);
        Assert.Equal(["Planets", "Sirius"], Rows);
        _view.CurrentList.OnItemClick(0, 1);
        Assert.Equal("Sirius", _provider.Selected);
    }

    /// <summary>While somebody types there is no order but the one of the search.</summary>
    [Fact]
    public void A_text_shows_results_and_gives_the_page_back()
    {
        _view.SortViewItemSelected(1);
        _view.CurrentView!.SetText("s");
        _stage.Step(3);
        _view.CurrentView.SetText("si");
        _stage.Step(3);
        Assert.Equal(("Found si", 0, false), (string.Join(' ', Rows), _provider.GetTab(0).CurrentSortingMode, _view.SortView!.IsRunning));
        _view.CurrentView.SetText("");
        _stage.Step(3);
        Assert.Equal((1, true), (_provider.GetTab(0).CurrentSortingMode, _view.SortView!.IsRunning));
        Assert.Equal(["Planets", "Sirius"], Rows);
    }

    [Fact]
    public void A_wheel_turns_while_more_is_looked_for()
    {
        var results = _provider.SearchResults;
        (results.FindMoreItem, results.ExternalSearchSource) = (new() { DisplayName = "More" }, new SearchEngineTests.Source { IsSearching = true });
        _view.CurrentView!.SetText("si");
        _stage.Step(3);
        Assert.Equal(["Found si", "More"], Rows);
        Assert.IsType<SimpleWaitWheel>(((ListItem)_view.CurrentList!.GetItem(1, 0)!).Left);
    }

    public void Dispose() => _stage.Dispose();

    private sealed class Provider : SearchProvider
    {
        public Provider()
        {
            var page = new Page();
            var group = new SearchTab("GROUP", false);
            group.AddSection(null).AddItems([Item("Mars"), Item("Venus")]);
            var planets = new SearchItem { DisplayName = "Planets", IsAccessible = true };
            planets.AddChildren(group, page);
            page.AddSection(null).AddItems([planets, Item("Sirius")]);
            Tabs.Add(page);
        }

        public string? Selected { get; private set; }

        public override bool SelectItem(SearchItem item)
        {
            Selected = item.DisplayName;
            return true;
        }

        public override void FilterItems(string filterString, ref List<SearchItem> result, ref Dictionary<SearchItem, SearchItem.SearchText> foundedText)
        {
            result.Clear();
            result.Add(Item("Found " + filterString));
        }

        private static SearchItem Item(string name) => new() { DisplayName = name, IsAccessible = true, IsSelectable = true };
    }

    private sealed class Page() : SearchTab("PAGE", true)
    {
        public override string[] SortingTypes => ["A", "B"];
        public override void Clear() { }
    }
}
