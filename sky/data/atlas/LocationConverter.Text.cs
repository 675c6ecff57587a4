using System.Globalization;
using System.Numerics;

namespace Ostrel.Sky.Atlas;

// The gazetteer's table: the smallest size in km, then a line for each feature.
// "name",km,latitude,longitude,"kind, kinds",code,"Approved","","",
public static partial class LocationConverter
{
    private const string Approved = "Approved", LetteredCrater = "SF";

    // Places lie a little south of their features, so that what points at one leaves its label free.
    private const double SouthDegrees = 0.4;

    /// <summary>Makes both files, and the list of categories, beside the table. A table with a fault makes none of them.</summary>
    /// <param name="basePath">Without an ending.</param>
    public static void ConvertDataTextToBinary(string basePath)
    {
        var (features, categories) = ReadDataText(File.ReadAllText(basePath + ".csv"));

        // Each one takes its place only after those within it have.
        AtomicFile.Write(basePath + FeaturesEnd, first =>
        {
            Write(first, features);
            AtomicFile.Write(basePath + CategoriesEnd, second =>
            {
                Write(second, categories);
                WriteList(basePath, categories);
            });
        });
    }

    /// <summary>Reads a table and writes the list of its categories beside it.</summary>
    public static (FeatureData[] Features, Category[] Categories) LoadDataText(string path)
    {
        var read = ReadDataText(File.ReadAllText(path));
        WriteList(Path.ChangeExtension(path, null), read.Categories);
        return read;
    }

    /// <exception cref="FormatException">A line isn't as it must be.</exception>
    public static (FeatureData[] Features, Category[] Categories) ReadDataText(string table)
    {
        var lines = table.ReplaceLineEndings("\n").Split('\n');
        var count = lines[^1].Length == 0 ? lines.Length - 1 : lines.Length;
        var smallest = Number(lines[0]);
        var (features, categories) = (new List<FeatureData>(), new List<Category>());
        for (var i = 1; i < count; i++)
        {
            try
            {
                Take(lines[i], smallest, features, categories);
            }
            catch (FormatException e)
            {
                throw new FormatException($"Line {i + 1}: {e.Message}", e);
            }
        }

        categories.Sort(new CategoryComparer());
        var places = new int[categories.Count];
        for (var i = 0; i < places.Length; i++)
            places[categories[i].Index] = i;
        return ([.. features.Select(it => it with { Kind = places[it.Kind] }).Order(new FeatureComparer())], [.. categories]);
    }

    /// <summary>Takes a text between quotes, and the comma after it, from the front. Empty when there is none.</summary>
    public static string GetQuotedString(ref string text)
    {
        if (!text.StartsWith('"'))
            return "";
        var end = text.IndexOf('"', 1);
        if (end < 0 || end + 2 > text.Length)
            throw new FormatException("A text has no end, or no comma after it");
        var taken = text[1..end];
        text = text[(end + 2)..];
        return taken;
    }

    public static float GetFloat(ref string text) => Number(GetUnquotedString(ref text));

    /// <summary>Takes what stands before the next comma, and the comma.</summary>
    public static string GetUnquotedString(ref string text)
    {
        var end = text.IndexOf(',', StringComparison.Ordinal);
        if (end < 0)
            throw new FormatException("A field is missing");
        var taken = text[..end];
        text = text[(end + 1)..];
        return taken;
    }

    private static void Take(string line, float smallest, List<FeatureData> features, List<Category> categories)
    {
        var name = Quoted(ref line);
        var (size, lat, lon) = (GetFloat(ref line), GetFloat(ref line), GetFloat(ref line));
        var (type, code, status) = (Quoted(ref line), GetUnquotedString(ref line), Quoted(ref line));
        Quoted(ref line);
        Quoted(ref line);
        if (size < smallest || status != Approved || code == LetteredCrater || (features.Count > 0 && IsCompanion(name, features[^1].Name)))
            return;
        var kind = categories.FindIndex(it => it.Code == code);
        if (kind < 0)
        {
            kind = categories.Count;
            categories.Add(new() { Name = Plural(type), Index = kind, Code = code });
        }
        var place = MathEx.LonLatDegToDecart(lon, lat - SouthDegrees);
        features.Add(new()
        {
            Loc = new Vector3((float)place.X, (float)place.Y, (float)place.Z),
            Name = name,
            Lat = lat,
            Lon = lon,
            Kind = kind,
            RealSize = size,
        });
    }

    /// <summary>"Clavius B" after "Clavius".</summary>
    private static bool IsCompanion(string name, string before) =>
        name.Length == before.Length + 2 && name[^2] == ' ' && name.StartsWith(before, StringComparison.Ordinal);

    /// <summary>"Crater, craters" becomes "Craters".</summary>
    private static string Plural(string type) =>
        type.Split(", ", StringSplitOptions.RemoveEmptyEntries) is [_, var many] ? char.ToUpperInvariant(many[0]) + many[1..] : type;

    private static string Quoted(ref string line) =>
        line.StartsWith('"') ? GetQuotedString(ref line) : throw new FormatException("A text in quotes is missing");

    private static float Number(string text) => float.Parse(text, NumberStyles.Float, CultureInfo.InvariantCulture);

    private static void WriteList(string basePath, IEnumerable<Category> categories) =>
        AtomicFile.Write(basePath + "_cat.txt", string.Concat(categories.Select(it => it.Name + "\n")));
}
