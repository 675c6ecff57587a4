namespace Ostrel.Sky.Satellites;

/// <summary>Satellites that the server lists under one name. A long list comes in pages.</summary>
/// <param name="identifier">The server's.</param>
/// <param name="name">In the language of the request.</param>
/// <param name="totalCount">On all pages; -1 until one has come.</param>
/// <param name="invalidCount">Of these, how many came and can't be used.</param>
public sealed class Category(string? identifier, string? name = null, int totalCount = -1, int invalidCount = 0)
{
    private readonly Dictionary<int, Satellite> _satellites = [];

    public string? Identifier { get; } = identifier;
    public string? Name { get; private set; } = name;
    public int TotalCount { get; private set; } = totalCount;
    public int InvalidCount { get; private set; } = invalidCount;

    /// <summary>Where the next page begins.</summary>
    public string? Cursor { get; set; }

    /// <summary>Those of a master category.</summary>
    public IReadOnlyList<Category> SubCategories { get; init; } = [];

    public IReadOnlyCollection<Satellite> Satellites => _satellites.Values;
    public bool IsLoaded => _satellites.Count == TotalCount - InvalidCount;

    public bool Contains(int id) => _satellites.ContainsKey(id);
    public void AddOrReplace(Satellite satellite) => _satellites[satellite.Id] = satellite;

    public void RemoveAll()
    {
        InvalidCount = 0;
        _satellites.Clear();
    }

    /// <summary>The server has no more of them than there are.</summary>
    public void End() => TotalCount = _satellites.Count + InvalidCount;

    /// <summary>Takes over all but the satellites.</summary>
    public void Fill(Category category)
    {
        if (category.Identifier != Identifier)
            return;
        (Name, TotalCount, Cursor) = (category.Name, category.TotalCount, category.Cursor);
        InvalidCount += category.InvalidCount;
    }
}
