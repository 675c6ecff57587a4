using System.Globalization;

namespace Ostrel.Content;

/// <summary>Numbers of objects that bring none of their own. They are stored in favourites and links, so the committed list only ever grows.</summary>
internal sealed class Ids
{
    private readonly string _path;
    private readonly Dictionary<(string Kind, string Key), int> _ids = [];
    private readonly List<string> _added = [];

    public Ids(string path)
    {
        _path = path;
        foreach (var row in new Sheet(path).Rows())
            _ids.Add((row["kind"], row["key"]), row.NeededWhole("id"));
    }

    public Dictionary<string, int> All(string kind) => _ids.Where(entry => entry.Key.Kind == kind).ToDictionary(entry => entry.Key.Key, entry => entry.Value);

    public int Of(string kind, string key)
    {
        if (_ids.TryGetValue((kind, key), out var id))
            return id;
        id = _ids.Where(entry => entry.Key.Kind == kind).Select(entry => entry.Value).DefaultIfEmpty(0).Max() + 1;
        _ids.Add((kind, key), id);
        _added.Add(string.Create(CultureInfo.InvariantCulture, $"{kind}\t{key}\t{id}"));
        return id;
    }

    /// <summary>New ones belong into the repository.</summary>
    public void Save()
    {
        if (_added.Count == 0)
            return;
        File.AppendAllLines(_path, _added);
        Console.WriteLine($"{_path}: {_added.Count} new numbers; commit them");
    }
}
