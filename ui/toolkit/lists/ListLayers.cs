namespace Ostrel;

/// <summary>Names of layers for lists: two that are open together need two, or each draws the other's rows.</summary>
internal static class ListLayers
{
    // Names are used again, since a layer is never forgotten.
    private static readonly HashSet<string> _used = [];

    static ListLayers() => Engine.OnReset(_used.Clear);

    public static string Take()
    {
        for (var number = 1; ; number++)
        {
            var name = number == 1 ? "Rows" : $"Rows {number}";
            if (_used.Add(name))
                return name;
        }
    }

    public static void Free(string? name)
    {
        if (name != null)
            _used.Remove(name);
    }
}
