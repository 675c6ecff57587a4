using System.Globalization;
using Ostrel.Service.Core;
using Ostrel.Sky.Satellites;

namespace Ostrel.Sky;

/// <summary>Keeps the registry's table of satellites: one that is known already takes new elements and stays the same object for all who hold it.</summary>
/// <param name="states">What requests to the server say about who asks.</param>
public partial class SatelliteLoader(IBaseServiceStates? states = null) : ISatellitesLoader
{
    private readonly Dictionary<int, RawData> _rawData = [];

    public event Action<IReadOnlyList<Category>>? CategoriesUpdated;
    public event Action<Category>? CategoryUpdated;

    public SolarObject? ParentObject { get; set; }
    public Dictionary<int, SkyObject>? Satellites { get; set; }
    public IReadOnlyList<Category> Categories { get; private set; } = [];
    protected IBaseServiceStates? States { get; } = states;

    public Category? Category(string identifier) => Find(Categories, identifier);

    public RawData? RawData(int noradId)
    {
        lock (_rawData)
            return _rawData.TryGetValue(noradId, out var found) ? found : null;
    }

    /// <summary>For those who know what to load.</summary>
    public virtual void InitialLoad() { }

    /// <summary>For those who know where elements are.</summary>
    public virtual void RequestElements() { }

    public virtual void LoadCategories()
    {
        CreateRequest().Categories(OnCategoriesLoaded).Local();
        CreateRequest().Categories(OnCategoriesLoaded).Post(saveToCache: true);
    }

    public virtual void LoadCategory(Category category, Action<Category> completion)
    {
        if (category is { IsLoaded: true, Identifier: not null })
        {
            completion(category);
            return;
        }
        CreateRequest().CategorySatellites(category.Identifier ?? "", category.Cursor, (page, satellites) =>
        {
            if (satellites != null)
                MergeCategories(page, category);
            completion(category);
            if (satellites != null)
                OnCategoryUpdated(category);
        }).Post(saveToCache: false);
    }

    public virtual void LoadSatellite(int id, Action<Satellite?> completion)
    {
        if (Satellites?.TryGetValue(id, out var known) == true)
            completion(known as Satellite);
        else
            CreateRequest().Satellite(id.ToString(CultureInfo.InvariantCulture),
                satellite => completion(satellite == null ? null : MergeSatellite(satellite) as Satellite)).Post(saveToCache: false);
    }

    public virtual SkyObject? MergeSatellite(SkyObject satellite)
    {
        if (satellite is not Satellite newer || Satellites is not { } table || ParentObject is not { } earth)
            return null;
        if (!table.TryGetValue(newer.Id, out var held) || held is not Satellite known)
            table[newer.Id] = known = newer;
        else if (known != newer && newer.HasBetterElementsThan(known))
            known.UpdateData(newer, earth);
        else if (known != newer)
            known.UpdateRecord(newer);
        lock (_rawData)
            _rawData[newer.Id] = new(known.Id, known.NoradId, "", known.Tle1, known.Tle2, known.MinJd, known.MaxJd) { Name = known.Name };
        return known;
    }

    /// <summary>Adds a page to a category. One that holds everything takes the place of what was there.</summary>
    public void MergeCategories(Category source, Category destination)
    {
        // An empty last page ends the list, and has nothing to put in place of the others.
        if (source.Satellites.Count == 0 && source.TotalCount == 0 && destination.Satellites.Count > 0)
        {
            destination.End();
            return;
        }
        if (source.IsLoaded)
            destination.RemoveAll();
        destination.Fill(source);
        foreach (var satellite in source.Satellites)
            if (MergeSatellite(satellite) is Satellite merged && !destination.Contains(merged.Id))
                destination.AddOrReplace(merged);
    }

    protected void OnCategoriesLoaded(IReadOnlyList<Category> categories)
    {
        Categories = categories;
        CategoriesUpdated?.Invoke(categories);
    }

    protected void OnCategoryUpdated(Category category) => CategoryUpdated?.Invoke(category);

    /// <summary>For tests.</summary>
    protected virtual Request CreateRequest() => new(States, ParentObject);

    private static Category? Find(IReadOnlyList<Category> categories, string identifier)
    {
        foreach (var category in categories)
            if (category.Identifier == identifier || Find(category.SubCategories, identifier) is not null)
                return category.Identifier == identifier ? category : Find(category.SubCategories, identifier);
        return null;
    }
}
