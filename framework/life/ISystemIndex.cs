namespace Ostrel;

/// <summary>A system's own search, as far as programs may add to it.</summary>
public interface ISystemIndex
{
    /// <param name="done">Told 0 for success.</param>
    void Add(IReadOnlyList<Spotlight.Item> items, Action<int> done);

    /// <param name="identifiers">Null for everything.</param>
    /// <param name="done">Told 0 for success.</param>
    void Delete(IReadOnlyList<string>? identifiers, Action<int> done);
}
