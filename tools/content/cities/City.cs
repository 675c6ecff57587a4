using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;

namespace Ostrel.Content;

/// <summary>A place of the registry's list. The other names come from all languages, with nothing to tell which.</summary>
internal sealed partial record City(int Id, string Name, string[] OtherNames, double Latitude,
    double Longitude, string Country, string? Region, int Population, int AltitudeMetres, string TimeZone)
{
    private const int FewestPeople = 5_000, FewestOfQuarter = 15_000;

    // Delphi is small, and how many live in Taitung the list doesn't know: not fewer than in most towns with so many names.
    private const int FewestNames = 18, Uncounted = 20_000;

    // The list numbers them in its own way, from 1.
    private static readonly string[] _canada = ["AB", "BC", "MB", "NB", "NL", "", "NS", "ON", "PE", "QC", "SK", "YT", "NT", "NU"];
    private static readonly string[] _australia = ["ACT", "NSW", "NT", "QLD", "SA", "TAS", "VIC", "WA"];

    /// <summary>The code by which the region is known in its country, where cities are told apart by it.</summary>
    public static string? RegionOf(string country, string code) => country switch
    {
        "US" or "GB" when code.Length > 0 => code,
        "CA" when int.TryParse(code, out var number) => _canada[number - 1],
        "AU" when int.TryParse(code, out var number) => _australia[number - 1],
        _ => null,
    };

    /// <summary>Towns, quarters that are as large as a city, all capitals, and what has a name in many languages.</summary>
    public static IEnumerable<City> Read(string file)
    {
        foreach (var line in File.ReadLines(file))
        {
            var fields = line.Split('\t');
            var (isQuarter, people, others) = (fields[7] == "PPLX", Whole(fields[14]), fields[3].Split(','));
            // "Zürich (Kreis 11) / Oerlikon".
            var name = isQuarter ? fields[1].Split(" / ")[^1] : fields[1];
            if ((people < (isQuarter ? FewestOfQuarter : FewestPeople) && others.Length < FewestNames && fields[7] != "PPLC") || Numbered().IsMatch(name))
                continue;
            yield return new City(Whole(fields[0]), Name(name, fields[8]), others, Number(fields[4]), Number(fields[5]),
                fields[8], RegionOf(fields[8], fields[10]), people > 0 ? people : Uncounted,
                // Where the height was never measured there is that of the ground model; -9999 is the sea, which here is the shore.
                Whole(fields[15].Length > 0 ? fields[15] : fields[16]) is not -9999 and var height ? height : 0, fields[17]);
        }

        // Long vowels of other scripts are marked for scholars; in these countries the mark is a part of the spelling.
        static string Name(string name, string country) =>
            country is "LV" or "LT" or "NZ" ? name : name.Normalize(NormalizationForm.FormD).Replace("\u0304", "").Normalize();
        static int Whole(string text) => text.Length > 0 ? int.Parse(text, CultureInfo.InvariantCulture) : 0;
        static double Number(string text) => double.Parse(text, CultureInfo.InvariantCulture);
    }

    /// <summary>Quarters without a name: "Zürich (Kreis 11)", "Lyon 02", "Budapest XII. kerület".</summary>
    [GeneratedRegex(@" (\d+\)?|[IVX]+\. \p{Ll}+)$")]
    private static partial Regex Numbered();
}
