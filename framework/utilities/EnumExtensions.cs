namespace Ostrel;

public static class EnumExtensions
{
    /// <summary>The next member by number; the first after the last, and after what is no member.</summary>
    public static T Next<T>(this T src) where T : struct, Enum
    {
        var values = Enum.GetValues<T>();
        Array.Sort(values);
        return values[(Array.IndexOf(values, src) + 1) % values.Length];
    }
}
