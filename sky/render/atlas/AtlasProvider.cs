namespace Ostrel.Sky.Atlas;

/// <summary>The atlas of the body that is looked at, and a list of it: categories as sections, or what a search has found.</summary>
/// <remarks>Belongs to the main thread.</remarks>
public sealed class AtlasProvider
{
    private static AtlasProvider? _instance;

    private readonly List<int> _atlasResults = [];
    private PlanetAtlas? _currentAtlas;

    static AtlasProvider() => Engine.OnReset(() => _instance = null);

    private AtlasProvider() { }

    public static AtlasProvider Instance => _instance ??= new AtlasProvider();

    public string PlanetName { get; private set; } = "";
    public PlanetAtlas? CurrentAtlas => _currentAtlas;

    /// <summary>The section that is open; -1 for none.</summary>
    public int CurrentGroup { get; set; } = -1;
    public bool SearchMode { get; private set; }

    /// <summary>Of the open section.</summary>
    public string GroupTitle => _currentAtlas!.GetCategoryByIndex(CurrentGroup).Name;

    /// <summary>Ends the search and closes the section: both belong to the atlas before.</summary>
    /// <param name="planetRadius">In radii of the Earth.</param>
    public void LoadAtlasForPlanet(string planetName, float planetRadius)
    {
        UpdateSearchResults("");
        this.PlanetName = planetName;
        _currentAtlas = new PlanetAtlas();
        _currentAtlas.LoadAtlas(planetName.ToLowerInvariant(), planetRadius);
    }

    public int GetSectionsCount(int tabIndex) => _currentAtlas == null ? 0 : SearchMode ? 1 : _currentAtlas.CategoriesCount;

    public int GetItemsCount(int section) => _currentAtlas == null ? 0 : SearchMode ? _atlasResults.Count : _currentAtlas.GetItemsCountInCategory(section);

    public FeatureData GetFeatureData(int section, int index) => SearchMode
        ? _currentAtlas!.GetFeatureDataByIndex(_atlasResults[index])
        : _currentAtlas!.GetFeatureDataByIndexInCategory(index, section);

    public AtlasItem GetAtlasItem(int section, int index) => new(GetFeatureData(section, index).Name, IsGroup: false);
    public AtlasItem GetAtlasSection(int index) => new(_currentAtlas!.GetCategoryByIndex(index).Name, IsGroup: true);
    public bool ShouldOpenGroup(int section, int index) => CurrentGroup == -1 && !SearchMode;

    public void SelectItem(int section, int index) => Log.Info($"AtlasProvider.SelectItem {section}-{index}, {GetAtlasItem(section, index).Title}");

    /// <summary>Finds names in which a word begins with the text. An empty one ends the search.</summary>
    public void UpdateSearchResults(string text)
    {
        (SearchMode, CurrentGroup) = (text.Length > 0, -1);
        _atlasResults.Clear();
        if (!SearchMode || _currentAtlas == null)
            return;
        for (var i = 0; i < _currentAtlas.FeatureDataCount; i++)
            if (HasWord(_currentAtlas.GetFeatureDataByIndex(i).Name, text))
                _atlasResults.Add(i);
    }

    private static bool HasWord(string name, string start)
    {
        for (var i = 0; i < name.Length; i++)
            if ((i == 0 || char.IsWhiteSpace(name[i - 1])) && name.AsSpan(i).StartsWith(start, StringComparison.OrdinalIgnoreCase))
                return true;
        return false;
    }
}
