using System.Text;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>The words of which names of countries and towns consist. Whoever writes one beside an eclipse tells from where he wants to see it.</summary>
internal sealed class SearchPlaces
{
    // Two million letters, which never change: as bytes they take half the room.
    private static byte[]? _towns;

    private readonly HashSet<string> _countries = new(StringComparer.Ordinal);

    /// <summary>Main thread: countries are called as the user's language has them, and as the English one does.</summary>
    public SearchPlaces()
    {
        const string Country = "iso3166_";
        foreach (var language in (string[])[Localization.activeLanguage, Localization.DefaultLanguage])
            foreach (var (key, name) in Localization.GetTranslations("iso", language) ?? [])
                foreach (var called in SearchWords.OfCountry(key[Country.Length..]).Append(name))
                    _countries.UnionWith(PlainWords.Of(called).Split(' '));
    }

    /// <summary>Any thread: makes the first question as fast as the others.</summary>
    public static void Load() => _towns ??= Encoding.UTF8.GetBytes(LocationsDB.Instance.GetAllNames());

    /// <param name="word">A plain one.</param>
    /// <param name="isBegun">Somebody may still be writing it.</param>
    public bool Has(string word, bool isBegun)
    {
        if (_countries.Contains(word) || (isBegun && _countries.Any(name => name.StartsWith(word, StringComparison.Ordinal))))
            return true;
        var written = Encoding.UTF8.GetBytes(word);
        var towns = (_towns ?? []).AsSpan();
        for (var at = towns.IndexOf(written); at >= 0; at = towns.IndexOf(written))
        {
            var end = at + written.Length;
            if (at > 0 && IsBetween(towns[at - 1]) && (isBegun || end == towns.Length || IsBetween(towns[end])))
                return true;
            towns = towns[end..];
        }
        return false;

        static bool IsBetween(byte letter) => letter is (byte)' ' or (byte)'\t' or (byte)'-';
    }
}
