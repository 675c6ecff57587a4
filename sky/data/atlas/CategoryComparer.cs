namespace Ostrel.Sky.Atlas;

/// <summary>By name, in the same order on every machine.</summary>
public sealed class CategoryComparer : IComparer<Category>
{
    public int Compare(Category x, Category y) => StringComparer.InvariantCulture.Compare(x.Name, y.Name);
}
