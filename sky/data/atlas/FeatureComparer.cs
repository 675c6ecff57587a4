namespace Ostrel.Sky.Atlas;

/// <summary>By category, then by name. The order is the same on every machine: files are written in it.</summary>
public sealed class FeatureComparer : IComparer<FeatureData>
{
    public int Compare(FeatureData x, FeatureData y) =>
        x.Kind != y.Kind ? x.Kind.CompareTo(y.Kind) : StringComparer.InvariantCulture.Compare(x.Name, y.Name);
}
