namespace Ostrel.Content;

/// <summary>Makes what a typed text is compared with: small letters without accents.</summary>
internal static class SearchKey
{
    private const int Large = 100_000;

    private static readonly string[] Articles = ["The", "La", "Le", "Les", "El", "Los", "Las", "Il", "A", "O", "Den", "De"];

    /// <summary>What large cities are called. Who types one of these means no other city.</summary>
    public static HashSet<string> LargeCities(IEnumerable<City> cities) => [.. cities.Where(city => city.Population >= Large).Select(city => Plain(city.Name))];

    /// <summary>The city's name, then behind tabs what it is called elsewhere, first of all by itself.</summary>
    public static string Of(City city, IEnumerable<string> translations, HashSet<string> largeCities)
    {
        var isLarge = city.Population >= Large;
        // Single words only, but for an article: among the others is much that means "the city of".
        var names = translations.Where(name => isLarge || IsLatin(name))
            .Concat(city.OtherNames.Where(name => isLarge && IsLatin(name) && char.IsUpper(name[0]) && name.Any(char.IsLower)
                && !WithoutArticle(name).Contains(' ')
                && !largeCities.Contains(Plain(name))));
        var known = new List<string> { Plain(city.Name) };
        foreach (var name in names.Select(Plain))
            if (!known.Contains(name))
                known.Add(name);
        return string.Join('\t', known);
    }

    public static string Plain(string name) => PlainSpelling.Of(name.ToLowerInvariant());

    private static string WithoutArticle(string name) => name.Split(' ') is [var article, var only] && Articles.Contains(article) ? only : name;

    private static bool IsLatin(string name) => name.Length > 1 && name.All(static letter => letter < 'Ͱ' || letter is >= 'Ḁ' and < 'ἀ' or '’' or '‘');
}
