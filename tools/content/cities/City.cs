using System.Globalization;
using System.Text;

namespace Ostrel.Content;

/// <summary>A place of the registry's list. The other names come from all languages, with nothing to tell which.</summary>
internal sealed record City(int Id, string Name, string[] OtherNames, double Latitude,
    double Longitude, string Country, int Population, int AltitudeMetres, string TimeZone)
{
    private const int FewestPeople = 15_000;

    /// <summary>Larger places, and all capitals.</summary>
    public static IEnumerable<City> Read(string file)
    {
        foreach (var line in File.ReadLines(file))
        {
            var fields = line.Split('\t');
            var people = Whole(fields[14]);
            if (people < FewestPeople && fields[7] != "PPLC")
                continue;
            yield return new City(Whole(fields[0]), Name(fields[1], fields[8]), fields[3].Split(','), Number(fields[4]), Number(fields[5]), fields[8], people,
                // Where the height was never measured there is that of the ground model; -9999 is the sea, which here is the shore.
                Whole(fields[15].Length > 0 ? fields[15] : fields[16]) is not -9999 and var height ? height : 0, fields[17]);
        }

        // Long vowels of other scripts are marked for scholars; in these countries the mark is a part of the spelling.
        static string Name(string name, string country) =>
            country is "LV" or "LT" or "NZ" ? name : name.Normalize(NormalizationForm.FormD).Replace("\u0304", "").Normalize();
        static int Whole(string text) => text.Length > 0 ? int.Parse(text, CultureInfo.InvariantCulture) : 0;
        static double Number(string text) => double.Parse(text, CultureInfo.InvariantCulture);
    }
}
