namespace Ostrel;

/// <summary>Says which cameras draw an object. There are as many layers as names.</summary>
public readonly record struct Layer
{
    private static readonly List<string> _names = ["Default"];

    internal int Index { get; private init; }
    public string Name => _names[Index];

    public static Layer Named(string name)
    {
        var index = _names.IndexOf(name);
        if (index < 0)
        {
            index = _names.Count;
            _names.Add(name);
        }
        return new Layer { Index = index };
    }

    public override string ToString() => Name;
}
