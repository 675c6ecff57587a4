namespace Ostrel.Content;

/// <summary>Makes what a typed text is compared with: small letters without accents.</summary>
internal static class SearchKey
{
    private static readonly string[] _articles = ["The", "La", "Le", "Les", "El", "Los", "Las", "Il", "A", "O", "Den", "De"];

    /// <summary>The city's name, then behind tabs what it is called elsewhere, first of all by itself. A name with a stroke is two.</summary>
    public static string Of(City city, string ownName, IEnumerable<string> translations, Ideographs ideographs)
    {
        var known = new List<string>();
        foreach (var name in translations.Prepend(ownName).Prepend(city.Name).Concat(city.OtherNames.Where(name => IsName(name, ownName))))
            foreach (var part in name.Split('/', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries))
            {
                Add(ideographs.Plain(Plain(part)));

                // In scripts without blanks many leave out what parts a foreign name, too.
                if (PlainWords.IsUnparted(part[0]))
                    Add(string.Concat(ideographs.Plain(part).Where(char.IsLetter)));
            }
        return string.Join('\t', known);

        void Add(string name)
        {
            if (!known.Contains(name))
                known.Add(name);
        }
    }

    public static string Plain(string name) => PlainSpelling.Of(name.ToLowerInvariant());

    /// <summary>Among the others are codes, sounds in small letters, and much that means "the city of": it begins unlike the name itself.</summary>
    private static bool IsName(string name, string ownName) => name.Length > 1 && (IsLatin(name)
        ? char.IsUpper(name[0]) && name.Any(char.IsLower) && (!WithoutArticle(name).Contains(' ') || BeginsLike(name, ownName))
        : name.All(IsSpoken));

    /// <summary>A name with a stroke is two: "Donostia / San Sebastián".</summary>
    private static bool BeginsLike(string name, string ownName) => ownName.Split('/').Any(own => Plain(own.Trim())[0] == Plain(name)[0]);

    private static string WithoutArticle(string name) => name.Split(' ') is [var article, var only] && _articles.Contains(article) ? only : name;

    private static bool IsLatin(string name) => name.All(static letter => letter < 'Ͱ' || letter is >= 'Ḁ' and < 'ἀ' or '’' or '‘');

    /// <summary>Letters of the other languages that the program speaks.</summary>
    private static bool IsSpoken(char letter) => letter is (>= 'А' and <= 'я') or 'ё' or 'Ё' or (>= 'ァ' and <= 'ヿ') or '＝' or '=' or '-' or ' ' or '\''
        or (>= '가' and <= '힣') || Ideographs.Contains(letter);
}
