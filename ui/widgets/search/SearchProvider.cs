using SearchText = Ostrel.SearchItem.SearchText;

namespace Ostrel;

/// <summary>A provider with plain rows, which finds nothing yet.</summary>
public class SearchProvider : ISearchProvider
{
    private const float HeaderHeight = 20, RowHeight = 48;

    public SearchProvider() => SearchResults = new(this);

    public SearchResultsTab SearchResults { get; set; }
    public List<SearchTab> Tabs { get; set; } = [];
    public int NumTabs => Tabs.Count;
    public string PanelShadowTemplatePath => "Interface/PanelShadow";
    public string SectionHeaderTemplatePath => "Interface/Header";

    public virtual IEnumerable<SearchItem> Items
    {
        get
        {
            foreach (var tab in Tabs)
                tab.Load();
            return Tabs.SelectMany(static tab => tab.Items).Concat(SearchResults.PreviousExternalResults);
        }
    }

    public SearchTab GetTab(int tabIndex) => Tabs[tabIndex];
    public virtual bool SelectItem(SearchItem item) => item.IsAccessible;
    public virtual bool DetailClick(SearchItem item) => item.IsAccessible;
    public bool ShouldOpenGroup(SearchItem item) => !item.IsSelectable && item.HasChildren;
    public virtual SearchColorTags GetColorTags(SearchItem searchItem, SearchTab searchTab) => SearchColorTags.Empty;
    public string GetItemCacheId(int tabIndex, int section, int index) => throw new NotImplementedException();
    public virtual string GetItemTemplatePath(int tabIndex, int section, int index) => "Interface/ListItems/ListItemSimple";
    public virtual string GetItemGroupControlTemplatePath(int tabIndex, int section, int index) => "Interface/ListItems/ListItemDetails";
    public virtual ListItemDetails.ItemDetailsType GetItemDetailType(SearchItem searchItem, SearchTab searchTab) => ListItemDetails.ItemDetailsType.None;
    public string GetItemIconTemplatePath(int tabIndex, int section, int index) => "Interface/Search/Icon";

    /// <summary>A wheel while more is looked for.</summary>
    public virtual Control? GetCustomIcon(SearchItem searchItem) =>
        searchItem == SearchResults.FindMoreItem && SearchResults.ExternalSearchSource is { IsSearching: true }
            ? Resources.Load<Template>("Templates/Interface/WaitWheel")?.Create(null).Get<Control>() : null;

    public virtual float GetSectionSpace(SearchSection searchSection, SearchTab searchTab) => searchSection.Title.Length == 0 ? 0 : HeaderHeight;
    public virtual float GetItemSpace(SearchItem? searchItem, SearchTab? searchTab) => RowHeight;
    public virtual bool GetPlayClickOnItemAudio(int tabIndex, int section, int index) => true;
    public virtual bool GetPlayClickOnGroupAudio(int tabIndex, int section, int index) => true;
    public virtual void AddToSearchableItems(SearchItem item) { }

    public virtual void FilterItems(string filterString, ref List<SearchItem> result, ref Dictionary<SearchItem, SearchText> foundedText)
    {
        result.Clear();
        foundedText.Clear();
    }

    public virtual void InitTitle(SpriteText? title) { }
    public virtual void SetActiveNavigationBar(Control? navigationBar, bool isSearchable) => navigationBar?.SetActive(!isSearchable);
    public virtual void LocalizeTitle(SpriteText? title, string tag) => title?.Text = Localization.Localize(tag);
    public virtual void SetPlaceHolder(EditText editText) { }
    public virtual void SetSearchInfo(Control control, SearchItem searchItem, string? colorTag, bool isCreate) { }
    public virtual void SetSearchInfo(IReadOnlyDictionary<(int Section, int Index), Control?> visibleItems, SearchTab? tab, bool isCreate) { }
}
