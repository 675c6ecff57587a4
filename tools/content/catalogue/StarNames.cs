namespace Ostrel.Content;

/// <summary>Proper names of stars by Hipparcos number.</summary>
internal static class StarNames
{
    /// <summary>Official names, and older ones as long as no brighter star bears them: many were given twice.</summary>
    public static Dictionary<int, string> Of(StarTable stars)
    {
        var names = new Dictionary<int, string>();
        var taken = new HashSet<string>();
        foreach (var column in (string[])["name", "other_name"])
            foreach (var star in stars.Stars.OrderBy(star => star.Magnitude))
                if (!names.ContainsKey(star.Id) && star.Row.Text(column) is { } name && taken.Add(SkyCatalogue.Tag(name)))
                    names.Add(star.Id, name);
        return names;
    }
}
