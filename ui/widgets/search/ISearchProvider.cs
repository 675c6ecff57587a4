using SearchText = Ostrel.SearchItem.SearchText;

namespace Ostrel;

/// <summary>What a search screen shows, how its rows look, and what the typed text finds.</summary>
public interface ISearchProvider
{
    int NumTabs { get; }
    SearchTab GetTab(int tabIndex);

    /// <summary>A row was clicked that opens no group.</summary>
    bool SelectItem(SearchItem item);

    /// <summary>The mark of a row without a page of its own was clicked.</summary>
    bool DetailClick(SearchItem item);
    bool ShouldOpenGroup(SearchItem item);

    string PanelShadowTemplatePath { get; }
    string SectionHeaderTemplatePath { get; }
    SearchResultsTab SearchResults { get; }

    /// <summary>Of all pages, and whatever came from outside.</summary>
    IEnumerable<SearchItem> Items { get; }
    SearchColorTags GetColorTags(SearchItem searchItem, SearchTab searchTab);
    string GetItemCacheId(int tabIndex, int section, int index);
    string GetItemTemplatePath(int tabIndex, int section, int index);
    string GetItemGroupControlTemplatePath(int tabIndex, int section, int index);
    ListItemDetails.ItemDetailsType GetItemDetailType(SearchItem searchItem, SearchTab searchTab);
    string GetItemIconTemplatePath(int tabIndex, int section, int index);

    /// <summary>In place of the item's picture.</summary>
    Control? GetCustomIcon(SearchItem searchItem);

    // In points.
    float GetSectionSpace(SearchSection searchSection, SearchTab searchTab);
    float GetItemSpace(SearchItem? searchItem, SearchTab? searchTab);
    bool GetPlayClickOnItemAudio(int tabIndex, int section, int index);
    bool GetPlayClickOnGroupAudio(int tabIndex, int section, int index);
    void AddToSearchableItems(SearchItem item);

    /// <summary>Fills both with what a text finds.</summary>
    void FilterItems(string filterString, ref List<SearchItem> result, ref Dictionary<SearchItem, SearchText> foundedText);
    void InitTitle(SpriteText? title);
    void SetActiveNavigationBar(Control? navigationBar, bool isSearchable);
    void LocalizeTitle(SpriteText? title, string tag);
    void SetPlaceHolder(EditText editText);

    /// <summary>For each row that is made.</summary>
    void SetSearchInfo(Control control, SearchItem searchItem, string? colorTag, bool isCreate);

    /// <summary>In every frame.</summary>
    void SetSearchInfo(IReadOnlyDictionary<(int Section, int Index), Control?> visibleItems, SearchTab? tab, bool isCreate);
}
