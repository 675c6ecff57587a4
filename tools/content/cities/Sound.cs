using System.Text;

namespace Ostrel.Content;

/// <summary>Tells how alike a name in Cyrillic, Korean or Japanese letters and one in Latin letters sound.</summary>
internal static class Sound
{
    private const string Cyrillic = "абвгдеёжзийклмнопрстуфхцчшщъыьэюя";
    private static readonly string[] _cyrillic =
        ["a", "b", "v", "g", "d", "e", "e", "zh", "z", "i", "y", "k", "l", "m", "n", "o", "p",
            "r", "s", "t", "u", "f", "h", "ts", "ch", "sh", "sh", "", "y", "", "e", "yu", "ya"];

    // A Korean syllable is made of three letters, and its number of their places in these lists.
    private const int FirstSyllable = 0xAC00;
    private static readonly string[] _first = ["g", "kk", "n", "d", "tt", "r", "m", "b", "pp", "s", "ss", "", "j", "jj", "ch", "k", "t", "p", "h"];
    private static readonly string[] _middle = ["a", "ae", "ya", "yae", "eo", "e", "yeo",
        "ye", "o", "wa", "wae", "oe", "yo", "u", "wo", "we", "wi", "yu", "eu", "ui", "i"];
    private static readonly string[] _last = ["", "k", "k", "k", "n", "n", "n", "t", "l", "k",
        "m", "l", "l", "l", "p", "l", "m", "p", "p", "t", "t", "ng", "t", "t", "k", "t", "p", "h"];

    // From ァ on, in the order of their code points.
    private const char FirstKana = 'ァ';
    private static readonly string[] _kana = (
        "-a a -i i -u u -e e -o o ka ga ki gi ku gu ke ge ko go sa za shi ji su zu se ze so zo ta da chi ji - tsu zu te de to do na ni nu ne no " +
        "ha ba pa hi bi pi fu bu pu he be pe ho bo po ma mi mu me mo -ya ya -yu yu -yo yo ra ri ru re ro -wa wa i e o n v").Split(' ');

    /// <summary>How many letters have to change.</summary>
    public static int Difference(string name, string latin) => Distance(InLatin(name), latin);

    private static string InLatin(string name)
    {
        var latin = new StringBuilder();
        foreach (var letter in name.ToLowerInvariant())
        {
            if (Cyrillic.IndexOf(letter) is >= 0 and var place)
                latin.Append(_cyrillic[place]);
            else if (letter - FirstSyllable is >= 0 and < 11172 and var syllable)
                latin.Append(_first[syllable / 588]).Append(_middle[syllable % 588 / 28]).Append(_last[syllable % 28]);
            else if (letter - FirstKana is >= 0 and var kana && kana < _kana.Length)
            {
                // A small letter takes the place of the vowel before it.
                var isSmall = _kana[kana][0] == '-';
                if (isSmall && _kana[kana].Length > 1 && latin.Length > 0 && "aiueo".Contains(latin[^1]))
                    latin.Length--;
                latin.Append(isSmall ? _kana[kana][1..] : _kana[kana]);
            }
            else if (letter is ' ' or '-')
                latin.Append(letter);
        }
        return latin.ToString();
    }

    private static int Distance(string a, string b)
    {
        var row = Enumerable.Range(0, b.Length + 1).ToArray();
        for (var i = 0; i < a.Length; i++)
        {
            var corner = row[0];
            row[0] = i + 1;
            for (var j = 0; j < b.Length; j++)
                (corner, row[j + 1]) = (row[j + 1], Math.Min(Math.Min(row[j], row[j + 1]) + 1, corner + (a[i] == b[j] ? 0 : 1)));
        }
        return row[^1];
    }
}
