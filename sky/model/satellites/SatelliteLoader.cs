using Ostrel.Service.Core;
using Ostrel.Sky.Satellites;

namespace Ostrel.Sky;

/// <summary>Keeps the registry's table of satellites: one that is known already takes new elements and stays the same object for all who hold it.</summary>
/// <param name="states">What requests to the server say about who asks.</param>
public class SatelliteLoader(IBaseServiceStates? states = null) : ISatellitesLoader
{
    public event Action<IReadOnlyList<Category>>? CategoriesUpdated;
    public event Action<Category>? CategoryUpdated;

    public SolarObject? ParentObject { get; set; }
    public Dictionary<int, SkyObject>? Satellites { get; set; }

    /// <summary>The master categories.</summary>
    public IReadOnlyList<Category> Categories { get; private set; } = [];
    protected IBaseServiceStates? States { get; } = states;

    /// <summary>For those who know what to load.</summary>
    public virtual void InitialLoad() { }

    public SkyObject? MergeSatellite(SkyObject satellite)
    {
        if (satellite is not Satellite newer || Satellites is not { } table || ParentObject is not { } earth)
            return null;
        if (!table.TryGetValue(newer.id, out var held) || held is not Satellite known)
            return table[newer.id] = newer;
        // The hourly reading mostly brings the same elements again, and new ones end what was computed with the old.
        if ((known.Tle1, known.Tle2, known.MinJd, known.MaxJd, known.ModelId, known.StdMagnitude)
            != (newer.Tle1, newer.Tle2, newer.MinJd, newer.MaxJd, newer.ModelId, newer.StdMagnitude))
            known.UpdateData(newer, earth);
        return known;
    }

    /// <summary>Adds a page to a category. One that holds everything takes the place of what was there.</summary>
    public void MergeCategories(Category source, Category destination)
    {
        if (source.IsLoaded)
            destination.RemoveAll();
        destination.Fill(source);
        foreach (var satellite in source.Satellites)
            if (MergeSatellite(satellite) is Satellite merged && !destination.Contains(merged.id))
                destination.AddOrReplace(merged);
    }

    protected void OnCategoriesLoaded(IReadOnlyList<Category> categories)
    {
        Categories = categories;
        CategoriesUpdated?.Invoke(categories);
    }

    protected void OnCategoryUpdated(Category category) => CategoryUpdated?.Invoke(category);
}
