using Ostrel.Sky.Satellites;

namespace Ostrel.Sky;

/// <summary>
/// Brings satellites into the registry's own table: from the server's catalogue by category, by number and by search, and from a list of elements.
/// </summary>
/// <remarks>Belongs to the main thread, but for <see cref="RawData"/>. Every question is answered, after a failure with nothing.</remarks>
public interface ISatellitesLoader
{
    /// <summary>The same table as the registry's.</summary>
    Dictionary<int, SkyObject>? Satellites { get; set; }

    /// <summary>The Earth.</summary>
    SolarObject? ParentObject { get; set; }

    event Action<IReadOnlyList<Category>>? CategoriesUpdated;
    event Action<Category>? CategoryUpdated;

    /// <summary>The master categories.</summary>
    IReadOnlyList<Category> Categories { get; }

    /// <summary>The first one of that name, at any depth.</summary>
    Category? Category(string identifier);

    /// <summary>The elements of a satellite that has been merged. Any thread.</summary>
    RawData? RawData(int noradId);

    void InitialLoad();

    /// <summary>From the disk, and again when the server answers.</summary>
    void LoadCategories();

    /// <summary>Adds the next page, or answers at once when all satellites are there.</summary>
    void LoadCategory(Category category, Action<Category> completion);

    /// <summary>At once when the satellite is known.</summary>
    void LoadSatellite(int id, Action<Satellite?> completion);

    /// <summary>
    /// The next page of what the server finds; another text begins anew. Satellites that the sky has already are left out.
    /// The answer has the text, the bookmark of the next page, and what is new.
    /// </summary>
    void Search(string key, Action<string, string?, IReadOnlyList<Satellite>> completion);

    /// <summary>Answers that are still under way are dropped.</summary>
    void CancelSearch();
    bool IsSearchEnded { get; }

    /// <summary>Renews the satellite that is known already, else adds it; answers the one in the table. The newest elements win.</summary>
    SkyObject? MergeSatellite(SkyObject satellite);

    /// <summary>The user looks for satellites: from now on their elements are kept up to date.</summary>
    void RequestElements();
}
