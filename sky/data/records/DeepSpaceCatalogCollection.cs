using System.Globalization;
using System.Reflection;
using System.Text.Json;
using System.Text.Json.Nodes;
using Ostrel.Sky.Data;

namespace Ostrel.Sky;

/// <summary>Designations of a deep-sky object in 29 catalogues, in the order in which they are written and asked for.</summary>
public sealed record DeepSpaceCatalogCollection
{
    private static readonly Designation[] _designations = [.. typeof(DeepSpaceCatalogCollection)
        .GetProperties(BindingFlags.Instance | BindingFlags.Public | BindingFlags.DeclaredOnly).Select(property => new Designation(property))];

    private static readonly Dictionary<string, Designation> _byName = _designations.ToDictionary(designation => designation.Name);

    public static IEnumerable<string> Names => _byName.Keys;

    public int? NGC { get; set; }
    public int? IC { get; set; }
    public int? M { get; set; }
    public int? C { get; set; }
    public int? B { get; set; }
    public int? Sh2 { get; set; }
    public int? VdB { get; set; }
    public int? RCW { get; set; }
    public int? LDN { get; set; }
    public int? LBN { get; set; }
    public int? Cr { get; set; }
    public int? Mel { get; set; }
    public int? PGC { get; set; }
    public int? UGC { get; set; }
    public string? Ced { get; set; }
    public int? Arp { get; set; }
    public int? VV { get; set; }
    public string? PK { get; set; }
    public string? PN { get; set; }
    public string? SNR { get; set; }
    public string? ACO { get; set; }
    public string? HCG { get; set; }
    public string? ESO { get; set; }
    public string? VdBH { get; set; }
    public int? DWB { get; set; }
    public int? Tr { get; set; }
    public int? St { get; set; }
    public int? Ru { get; set; }
    public int? VdBHa { get; set; }

    /// <summary>Takes a number as people write it, unless the catalogue has given one already.</summary>
    /// <returns>False for an unknown catalogue.</returns>
    public bool Add(string catalog, string number)
    {
        if (!_byName.TryGetValue(catalog, out var designation))
            return false;
        if (designation.Text is { } text)
            text.Set(this, text.Get(this) ?? number);
        else if (int.TryParse(number, NumberStyles.None, CultureInfo.InvariantCulture, out var whole))
            designation.Number!.Set(this, designation.Number.Get(this) ?? whole);
        return true;
    }

    public JsonObject ToJson()
    {
        var json = new JsonObject();
        foreach (var designation in _designations)
        {
            if (designation.Number?.Get(this) is { } number)
                json[designation.Name] = number;
            if (designation.Text?.Get(this) is { } text)
                json[designation.Name] = text;
        }
        return json;
    }

    /// <summary>Null for anything but an object.</summary>
    public static DeepSpaceCatalogCollection? Parse(JsonNode? rootNode)
    {
        if (rootNode is not JsonObject)
            return null;
        var catalogs = new DeepSpaceCatalogCollection();
        foreach (var designation in _designations)
        {
            designation.Number?.Set(catalogs, rootNode.Whole(designation.Name));
            designation.Text?.Set(catalogs, rootNode.Text(designation.Name));
        }
        return catalogs;
    }

    public static DeepSpaceCatalogCollection? ParseJson(string? jsonString)
    {
        if (string.IsNullOrEmpty(jsonString))
            return null;
        // Thousands of short texts that we have written ourselves are read at every start: numbers and plain texts without a tree.
        try
        {
            var reader = new Utf8JsonReader(System.Text.Encoding.UTF8.GetBytes(jsonString));
            if (!reader.Read() || reader.TokenType != JsonTokenType.StartObject)
                return Parse(JsonHelper.ParseToJsonTree(jsonString));
            var catalogs = new DeepSpaceCatalogCollection();
            while (reader.Read() && reader.TokenType == JsonTokenType.PropertyName)
            {
                var known = _byName.TryGetValue(reader.GetString()!, out var designation);
                reader.Read();
                if (!known)
                    reader.Skip();
                else if (designation!.Number is { } number && reader.TokenType == JsonTokenType.Number && reader.TryGetInt32(out var whole))
                    number.Set(catalogs, whole);
                else if (designation.Text is { } text && reader.TokenType == JsonTokenType.String)
                    text.Set(catalogs, reader.GetString());
                else
                    return Parse(JsonHelper.ParseToJsonTree(jsonString));
            }
            // Throws when the text goes on behind the object.
            reader.Read();
            return catalogs;
        }
        catch (JsonException)
        {
            return Parse(JsonHelper.ParseToJsonTree(jsonString));
        }
    }

    private sealed class Designation(PropertyInfo property)
    {
        public string Name => property.Name;
        public Access<int?>? Number { get; } = property.PropertyType == typeof(int?) ? new(property) : null;
        public Access<string?>? Text { get; } = property.PropertyType == typeof(string) ? new(property) : null;
    }

    private sealed class Access<T>(PropertyInfo property)
    {
        public Func<DeepSpaceCatalogCollection, T> Get { get; } = property.GetMethod!.CreateDelegate<Func<DeepSpaceCatalogCollection, T>>();
        public Action<DeepSpaceCatalogCollection, T> Set { get; } = property.SetMethod!.CreateDelegate<Action<DeepSpaceCatalogCollection, T>>();
    }
}
