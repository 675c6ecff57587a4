/*
 * Follows place names from a text table to the globe: LocationConverter turns a table into files,
 * PlanetAtlas loads them, AtlasProvider serves and searches them, and POIMeshBuilder_Sky bends a
 * name into a mesh. Tests with a table of their own work in a temporary folder, to which Convert
 * points Paths.StreamingAssetsPath, so Convert has to run before Load. The tests of Mars, Moon and
 * Venus leave that path alone and read the atlases that come with the program. Logged errors are
 * gathered in _lines through the static Log.Written.
 */
using System.Buffers.Binary;
using System.Globalization;
using System.Numerics;
using Ostrel.Sky;
using Ostrel.Sky.Atlas;
using Xunit;

namespace Ostrel.Tests;

public sealed class AtlasTests : IDisposable
{
    /// <summary>
    /// In radii of the Earth: 1737.4 km / 6371 km is about 0.273.
    /// </summary>
    private const float MoonRadius = 1737.4f / 6371;

    /// <summary>Too small, exactly large enough, a companion, no companion, a lettered crater, not approved.</summary>
    private const string Table = """
        20
        "Mons Zeta",30,10,0,"Mons, montes",MO,"Approved","","",
        "Small",19.99,0,0,"Crater, craters",AA,"Approved","","",
        "Ada",20,1,2,"Crater, craters",AA,"Approved","","",
        "Ada B",25,1,2,"Crater, craters",AA,"Approved","","",
        "Ada BC",25,1,2,"Another word",AA,"Approved","","",
        "Bo X",25,1,2,"Satellite Feature",SF,"Approved","","",
        "Dropped",25,1,2,"Crater, craters",AA,"Dropped","","",

        """;

    private readonly Stage _stage = new(draw: false);
    private readonly string _before = Paths.StreamingAssetsPath;
    private readonly string _folder = Directory.CreateTempSubdirectory("atlas").FullName;
    private readonly List<string> _lines = [];

    public AtlasTests() => Log.Written += Keep;

    /// <summary>
    /// The log event and the path are static and outlive this instance, so both are put back;
    /// otherwise later tests would look for their files in a deleted folder.
    /// </summary>
    public void Dispose()
    {
        Log.Written -= Keep;
        Paths.StreamingAssetsPath = _before;
        Directory.Delete(_folder, recursive: true);
        _stage.Dispose();
    }

    [Fact]
    public void A_gazetteer_becomes_an_atlas_on_every_machine()
    {
        var culture = CultureInfo.CurrentCulture;
        // German writes a comma for the decimal point. Read by its rules "19.99" would be another
        // number, and "Small" could slip past the limit of 20.
        CultureInfo.CurrentCulture = new("de-DE");
        try
        {
            Convert(Table.Replace("\n", "\r\n", StringComparison.Ordinal));
        }
        finally
        {
            CultureInfo.CurrentCulture = culture;
        }
        // One line for each category code. "Ada BC" has the code AA but another description, which
        // leaves no trace: AA stays "Craters".
        Assert.Equal("Craters\nMontes\n", File.ReadAllText(Path.Combine(_folder, "Atlas/test_cat.txt")));

        var atlas = Load();
        // In order of name, though the table begins with Mons Zeta.
        Assert.Equal(["Ada", "Ada BC", "Mons Zeta"], Enumerable.Range(0, atlas.FeatureDataCount).Select(i => atlas.GetFeatureDataByIndex(i).Name));
        Assert.Equal(("AA", 2, "Ada BC"),
            (atlas.GetCategoryByIndex(0).Code, atlas.GetItemsCountInCategory(0), atlas.GetFeatureDataByIndexInCategory(1, 0).Name));
        atlas.GetLocationCoordinates("Mons Zeta", out var place);
        // A point of length one with longitude 0 along X. Its height is the sine of 9.6 degrees,
        // not of the 10 in the table, while Lat below still gives 10.
        Assert.True(Vector3.Distance(new(0.985996f, 0.166769f, 0), place) < 1e-5f);
        Assert.Equal((10f, 30f), (atlas.GetFeatureDataByName("Mons Zeta").Lat, atlas.GetFeatureDataByName("Mons Zeta").RealSize));
        // Names are matched with their case, and an unknown one gives a feature with an empty
        // name.
        Assert.Equal("", atlas.GetFeatureDataByName("mons zeta").Name);
    }

    /// <summary>
    /// In order: nothing at all, a name without quotes, no comma at the end of the row, a semicolon
    /// within the size, and an empty line before the row.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("20\nAda,20,1,2,\"Crater\",AA,\"Approved\",\"\",\"\",\n")]
    [InlineData("20\n\"Ada\",20,1,2,\"Crater\",AA,\"Approved\",\"\",\"\"\n")]
    [InlineData("20\n\"Ada\",20;1,1,2,\"Crater\",AA,\"Approved\",\"\",\"\",\n")]
    [InlineData("20\n\n\"Ada\",20,1,2,\"Crater\",AA,\"Approved\",\"\",\"\",\n")]
    public void A_table_with_a_fault_makes_no_file(string table)
    {
        Assert.Throws<FormatException>(() => Convert(table));
        Assert.Equal(["test.csv"], Directory.GetFiles(Path.Combine(_folder, "Atlas")).Select(Path.GetFileName));
    }

    [Fact]
    public void All_files_are_written_or_none()
    {
        // A folder that isn't empty stands where a file has to go, so that one write fails and
        // whatever was written besides it must be gone again. GetFiles doesn't list the folder
        // itself.
        Directory.CreateDirectory(Path.Combine(_folder, "Atlas/test_cat.txt/in the way"));
        Assert.ThrowsAny<Exception>(() => Convert(Table));
        Assert.Equal(["test.csv"], Directory.GetFiles(Path.Combine(_folder, "Atlas")).Select(Path.GetFileName));
    }

    [Fact]
    public void A_damaged_file_is_an_empty_atlas_and_one_line()
    {
        Convert(Table);
        var (features, categories) = (Path.Combine(_folder, "Atlas/test_features.bin"), Path.Combine(_folder, "Atlas/test_categories.bin"));
        foreach (var path in (string[])[features, categories])
        {
            var whole = File.ReadAllBytes(path);
            // Cut off after every possible number of bytes, from none to all but one.
            for (var length = 0; length < whole.Length; length++)
                Check(path, whole[..length]);
            // The first four bytes are the count. A negative or huge one has to be refused before
            // memory is set aside for it, which the limit on allocated bytes in Check proves.
            foreach (var count in (int[])[-1, 2_000_000_000, int.MaxValue])
                Check(path, Change(whole, 0, count));
            // The table yields two categories, with indexes 0 and 1, so a 2 at the end of the
            // features has to be refused.
            if (path == features)
                Check(path, Change(whole, whole.Length - 4, 2));
            // Made whole again, so that the next file's failures come from that file alone.
            File.WriteAllBytes(path, whole);
        }
        // A count of zero is no damage: the atlas has no features, keeps its categories and logs
        // nothing.
        File.WriteAllBytes(features, [0, 0, 0, 0]);
        _lines.Clear();
        Assert.Equal((0, 2), (Load().FeatureDataCount, Load().CategoriesCount));
        Assert.Empty(_lines);

        void Check(string path, byte[] bytes)
        {
            File.WriteAllBytes(path, bytes);
            _lines.Clear();
            var before = GC.GetAllocatedBytesForCurrentThread();
            var atlas = Load();
            Assert.True(GC.GetAllocatedBytesForCurrentThread() - before < 2_000_000);
            Assert.Equal((0, 0), (atlas.FeatureDataCount, atlas.CategoriesCount));
            Assert.StartsWith("ERROR: LoadAtlas FileNotLoaded with exception ", Assert.Single(_lines), StringComparison.Ordinal);
        }

        static byte[] Change(byte[] bytes, int at, int value)
        {
            // A copy, because the caller goes on using the undamaged bytes.
            bytes = [.. bytes];
            BinaryPrimitives.WriteInt32LittleEndian(bytes.AsSpan(at), value);
            return bytes;
        }
    }

    [Fact]
    public void Each_body_has_its_own_names_and_a_search_ends_with_them()
    {
        var atlas = AtlasProvider.Instance;
        Assert.Equal((0, 0), (atlas.GetSectionsCount(0), atlas.GetItemsCount(0)));
        atlas.LoadAtlasForPlanet("Mars", 3389.5f / 6371);
        Assert.Equal(1190, atlas.CurrentAtlas!.FeatureDataCount);
        Assert.Equal(["Copernicus", "Coprates Catena", "Coprates Chasma", "Coprates Labes", "Coprates Mensa", "Coprates Montes"], Found("cop").Order());
        atlas.LoadAtlasForPlanet("Moon", MoonRadius);
        // Loading another body ends the search and leaves no group chosen.
        Assert.Equal((false, -1, 1512), (atlas.SearchMode, atlas.CurrentGroup, atlas.CurrentAtlas.FeatureDataCount));
        Assert.Equal(atlas.CurrentAtlas.CategoriesCount, atlas.GetSectionsCount(0));
        Assert.Equal(["Copernicus"], Found("cop"));
        // The bracket is taken as plain text. The lines after it show that a search matches the
        // beginning of any word in a name, in either case, but not the middle of one.
        Assert.Equal(16, Found("(").Count());
        Assert.Contains("Mare Imbrium", Found("IMB"));
        Assert.Empty(Found("opernicus"));
        atlas.LoadAtlasForPlanet("Venus", 6051.8f / 6371);
        Assert.Equal(1407, atlas.CurrentAtlas.FeatureDataCount);

        IEnumerable<string> Found(string text)
        {
            atlas.UpdateSearchResults(text);
            // Turned into an array at once, because the next search replaces the results in
            // section 0.
            return Enumerable.Range(0, atlas.GetItemsCount(0)).Select(i => atlas.GetAtlasItem(0, i).Title).ToArray();
        }
    }

    [Fact]
    public void A_crater_lies_where_the_globes_mesh_has_it()
    {
        AtlasProvider.Instance.LoadAtlasForPlanet("Moon", MoonRadius);
        var copernicus = AtlasProvider.Instance.CurrentAtlas!.GetFeatureDataByName("Copernicus");
        Assert.True(Vector3.Distance(new(0.9271f, 0.1602f, -0.3389f), copernicus.Loc) < 1e-4f);
        // 0.0553 of the Moon's radius of 1737.4 km is about 96 km, the width of the crater.
        Assert.Equal(0.0553f, copernicus.DrawSize, 1e-4f);
    }

    /// <summary>Its middle is its feature's, it reads from west to east, and near a pole it ends half way round.</summary>
    [Theory]
    [InlineData(9.62f, -20.08f, 0.0553f, 0.01402f)]
    [InlineData(-43, 170, 1.4f, 0.4786f)]
    [InlineData(89, 30, 0.5f, 1.5708f)]
    public void A_name_is_bent_round_its_globe(float lat, float lon, float size, float halfWidth)
    {
        using var mesh = POIMeshBuilder_Sky.MakeMesh(new() { Name = "Mare", Lat = lat, Lon = lon, DrawSize = size }, Font.Find("main"), 48);
        // Longitudes relative to the name's middle, wrapped to half a turn either way: with the
        // middle at 170 degrees, a corner at -175 gives -345, which becomes 15.
        var angles = mesh.Positions.ToArray().Select(p => MathF.Atan2(p.Z, p.X) - float.DegreesToRadians(lon)).Select(a => MathF.IEEERemainder(a, MathF.Tau))
            .ToArray();
        // The tolerance grows with the width: 0.001 for the narrowest name, about 0.016 for the
        // one that reaches a quarter turn to each side.
        Assert.Equal(halfWidth, angles.Max(), 0.001f * Math.Max(1, halfWidth * 10));
        Assert.Equal(-halfWidth, angles.Min(), 0.001f * Math.Max(1, halfWidth * 10));
        Assert.True(angles[0] < angles[^1]);
        var heights = mesh.Positions.ToArray().Select(p => MathF.Asin(p.Y / p.Length())).ToArray();
        Assert.Equal(lat, float.RadiansToDegrees(heights.Min() + heights.Max()) / 2, 0.01f);
        Assert.All(mesh.Positions.ToArray(), p => Assert.Equal(1.015f + (0.01f * size), p.Length(), 1e-5f));
    }

    /// <summary>
    /// The first four rows hold the limits of size, 0.1 and 1.7, both still seen. The last three
    /// show that at scale 2 ahead has to reach 0.5 and that away may be -0.5 but not 0, while at
    /// scale 1 an away of 1 is still seen.
    /// </summary>
    [Theory]
    [InlineData(1, 0.1f, 1, 1, true)]
    [InlineData(1, 0.09f, 1, -1, false)]
    [InlineData(1, 1.7f, 1, -1, true)]
    [InlineData(1, 1.71f, 1, -1, false)]
    [InlineData(2, 0.5f, 0.5f, -0.5f, true)]
    [InlineData(2, 0.5f, 0.49f, -1, false)]
    [InlineData(2, 0.5f, 1, 0, false)]
    public void Only_what_can_be_read_is_shown(float scale, float size, float ahead, float away, bool isSeen) =>
        Assert.Equal(isSeen, AtlasSurface.IsSeen(scale, size, ahead, away));

    private PlanetAtlas Load()
    {
        var atlas = new PlanetAtlas();
        atlas.LoadAtlas("test", MoonRadius);
        return atlas;
    }

    private void Convert(string table)
    {
        Paths.StreamingAssetsPath = _folder;
        Directory.CreateDirectory(Path.Combine(_folder, "Atlas"));
        File.WriteAllText(Path.Combine(_folder, "Atlas/test.csv"), table);
        LocationConverter.ConvertDataTextToBinary(Path.Combine(_folder, "Atlas/test"));
    }

    /// <summary>
    /// Other levels are left out, so that Assert.Single counts errors only.
    /// </summary>
    private void Keep(LogLevel level, string line, string stack)
    {
        if (level == LogLevel.Error)
            _lines.Add(line);
    }
}
