namespace Ostrel;

/// <summary>A page of a search screen.</summary>
/// <param name="title">Key of its title.</param>
/// <param name="isSearchable">It shows the field.</param>
public class SearchTab(string title, bool isSearchable)
{
    private readonly List<SearchSection> _sections = [];

    /// <summary>Its content has changed, or whether it has one.</summary>
    public event Action? Loaded;

    public string Title { get; set; } = title;
    public bool IsSearchable { get; set; } = isSearchable;

    /// <summary>From where it was opened; null for a first page.</summary>
    public SearchTab? Parent { get; set; }
    public bool IsRoot => Parent == null;

    /// <summary>It is filled again though it is filled.</summary>
    public virtual bool NeedReload { get; set; }

    /// <summary>Index of the order among <see cref="SortingTypes"/>.</summary>
    public int CurrentSortingMode { get; set; }

    /// <summary>Keys of the orders that it offers; null for a page without a choice.</summary>
    public virtual string[]? SortingTypes => null;

    public int NumSections => _sections.Count;
    public IEnumerable<SearchItem> Items => _sections.SelectMany(static section => section.Items);

    public bool HasLoaded
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            OnLoaded();
        }
    }

    public SearchSection this[int index] => _sections[index];

    public SearchSection AddSection(string? name)
    {
        var section = new SearchSection(name ?? "");
        _sections.Add(section);
        return section;
    }

    public void Load()
    {
        if (!HasLoaded || NeedReload)
            HasLoaded = LoadImpl();
    }

    public void OnLoaded() => Loaded?.Invoke();
    public virtual void Clear() => _sections.Clear();

    public void Reset()
    {
        Clear();
        HasLoaded = false;
        Load();
    }

    /// <summary>Fills the page.</summary>
    /// <returns>False when its content comes later.</returns>
    protected virtual bool LoadImpl() => true;
}
