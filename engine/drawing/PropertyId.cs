namespace Ostrel;

/// <summary>Name of a shader property as a number. A text becomes one by itself; frame hooks keep theirs in static fields.</summary>
public readonly record struct PropertyId
{
    private static readonly Dictionary<string, int> _ids = [];
    private static readonly List<string> _names = [];

    private PropertyId(int index) => Index = index;

    internal int Index { get; }
    public string Name => _names[Index];

    public static implicit operator PropertyId(string name)
    {
        lock (_ids)
        {
            if (!_ids.TryGetValue(name, out var index))
            {
                index = _names.Count;
                _names.Add(name);
                _ids.Add(name, index);
            }
            return new PropertyId(index);
        }
    }
}
