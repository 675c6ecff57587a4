namespace Ostrel;

/// <summary>Everything that somebody has to dispose, so that the end of the program can tell what was forgotten. Any thread.</summary>
internal static class Leaks
{
    private static readonly HashSet<Entry> _living = [];

    /// <param name="unit">What the size counts.</param>
    public static Entry Add(string kind, string unit = "")
    {
        var entry = new Entry(kind, unit);
        lock (_living)
        {
            _living.Add(entry);
        }

        return entry;
    }

    /// <summary>One line for each forgotten thing, with kind, name and size.</summary>
    public static IReadOnlyList<string> Report()
    {
        lock (_living)
        {
            return [.. _living.Select(entry => entry.ToString()).Order(StringComparer.Ordinal)];
        }
    }

    public static int Count(string kind)
    {
        lock (_living)
        {
            var count = 0;
            foreach (var entry in _living)
                count += entry.Kind == kind ? 1 : 0;
            return count;
        }
    }

    /// <summary>Stands for a resource without keeping it in memory.</summary>
    internal sealed class Entry(string kind, string unit)
    {
        public string Kind => kind;

        public string Name { get; set; } = "";

        public string Size { get; set; } = "";

        /// <summary>A size that changes: it is written often and read at most once.</summary>
        public int Amount { get; set; }

        public void Remove()
        {
            lock (_living)
            {
                _living.Remove(this);
            }
        }

        public override string ToString() => $"{kind} \"{Name}\", {(unit.Length > 0 ? $"{Amount} {unit}" : Size)}";
    }
}
