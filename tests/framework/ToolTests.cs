using System.IO.Compression;
using System.Numerics;
using System.Text.Json.Nodes;
using Xunit;

namespace Ostrel.Tests;

public sealed class ToolTests : IDisposable
{
    private readonly Stage _stage = new(draw: false);
    private readonly string _folder = Directory.CreateTempSubdirectory("tools").FullName;

    public void Dispose()
    {
        _stage.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    /// <summary>The bytes are those that stored answers have.</summary>
    [Fact]
    public void Nodes_are_stored_in_bytes()
    {
        byte[] bytes = [2, 2, 0, 0, 0, 1, (byte)'a', 1, 3, 0, 0, 0, 6, 1, 5, 4, 0, 0, 0, 0, 0, 0, 0xF8, 0x3F, 1, (byte)'b', 3, 2, 0xC3, 0xB6];
        Assert.Equal(bytes, BinaryJson.Write(JsonHelper.ParseToJsonTree("""{"a":[true,null,1.5],"b":"ö"}""")));
        Assert.Equal("""{"a":[true,null,1.5],"b":"ö"}""", Json.Serialize(BinaryJson.Read(bytes)));
        Assert.ThrowsAny<IOException>(() => BinaryJson.Read(bytes[..20]));
        Assert.ThrowsAny<IOException>(() => BinaryJson.Read([.. Enumerable.Repeat<byte>(1, 5000)]));
    }

    [Fact]
    public void Numbers_may_come_as_texts()
    {
        Assert.Equal((null, 12L, 3.0, 1234.5, 1000.0),
            (JsonHelper.GetLong(3.0), JsonHelper.GetLong(" 12 "), JsonHelper.GetDouble(3L), JsonHelper.GetDouble("1,234.5"), JsonHelper.GetDouble("1e3")));
        Assert.Equal((42, null, 4, null, null), (JsonHelper.ParseInt("42"), JsonHelper.ParseInt("4.2"), JsonHelper.ParseInt(JsonHelper.ParseToJsonTree("4.7")),
            JsonHelper.ParseInt(new JsonArray()), JsonHelper.ParseString(4)));
    }

    [Fact]
    public void A_member_named_twice_counts_once_and_letters_stay_letters()
    {
        const string Text = """{"a":1,"b":[1.5,null,true],"a":"ö"}""";
        Assert.Equal("ö", JsonHelper.ParseString(JsonHelper.ParseToJsonTree(Text)!["a"]));
        Assert.Equal("""{"a":"ö","b":[1.5,null,true]}""", Json.Serialize(Json.Deserialize(Text)));
        Assert.Null(Json.Deserialize("{"));
    }

    [Fact]
    public void An_archive_writes_only_into_its_folder()
    {
        var (archive, target) = (Path.Combine(_folder, "a.zip"), Path.Combine(_folder, "out"));
        using (var zip = ZipFile.Open(archive, ZipArchiveMode.Create))
            foreach (var name in (string[])["a/", "a/ö.txt", "x.ini.bak", "../x", "/etc/tavoro-x", "../outside/x", "C:\\x"])
            {
                using var entry = zip.CreateEntry(name).Open();
                if (!name.EndsWith('/'))
                    entry.Write("text"u8);
            }

        using var log = new LogLines();
        Zip.ExtractFiles(archive, target);

        Assert.Contains("../x", Assert.Single(log.All));
        Assert.Equal(["a.zip", "out/a/ö.txt"],
            Directory.GetFiles(_folder, "*", SearchOption.AllDirectories).Select(file => Path.GetRelativePath(_folder, file)).Order());
        Assert.False(File.Exists("/etc/tavoro-x"));
        Assert.True(Zip.TestArchive(archive));

        // The limit counts before anything is written.
        Zip.ExtractFiles(archive, target, most: 4 * 6);
        Directory.Delete(target, recursive: true);
        Assert.Throws<InvalidDataException>(() => Zip.ExtractFiles(archive, target, most: (4 * 6) - 1));
        Assert.False(File.Exists(Path.Combine(target, "a", "ö.txt")));

        var bytes = File.ReadAllBytes(archive);
        File.WriteAllBytes(archive, bytes[..(bytes.Length / 2)]);
        Assert.False(Zip.TestArchive(archive));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(5)]
    [InlineData(40)]
    [InlineData(-20)]
    [InlineData(-1)]
    public void A_gzip_file_that_is_cut_short_leaves_the_old_one(int length)
    {
        var (packed, target) = (Path.Combine(_folder, "a.gz"), Path.Combine(_folder, "a"));
        var bytes = (byte[])[.. Gzip("one "), .. Gzip(string.Concat(Enumerable.Range(0, 3000)))];
        File.WriteAllBytes(packed, bytes);
        Zip.UnzipFile(packed, target);
        var whole = File.ReadAllText(target);
        Assert.Equal("one " + string.Concat(Enumerable.Range(0, 3000)), whole);

        File.WriteAllBytes(packed, length < 0 ? bytes[..^-length] : bytes[..length]);
        Assert.Throws<InvalidDataException>(() => Zip.UnzipFile(packed, target));
        Assert.Equal(whole, File.ReadAllText(target));
        Assert.Equal(2, Directory.GetFiles(_folder).Length);

        static byte[] Gzip(string text)
        {
            using var stream = new MemoryStream();
            using (var gzip = new GZipStream(stream, CompressionMode.Compress))
                gzip.Write(System.Text.Encoding.UTF8.GetBytes(text));
            return stream.ToArray();
        }
    }

    [Theory]
    [InlineData(CompressionLevel.NoCompression)]
    [InlineData(CompressionLevel.Fastest)]
    public void An_archive_with_a_damaged_file_leaves_the_old_one(CompressionLevel level)
    {
        var (archive, target) = (Path.Combine(_folder, "c.zip"), Path.Combine(_folder, "x"));
        File.WriteAllText(target, "old");
        using (var zip = ZipFile.Open(archive, ZipArchiveMode.Create))
        using (var entry = zip.CreateEntry("x", level).Open())
            entry.Write(System.Text.Encoding.UTF8.GetBytes(string.Concat(Enumerable.Range(0, 3000))));
        using (var file = File.Open(archive, FileMode.Open))
        {
            file.Position = 1000;
            file.Write(new byte[200]);
        }

        Assert.False(Zip.TestArchive(archive));
        Assert.Throws<InvalidDataException>(() => Zip.ExtractFiles(archive, _folder));
        Assert.Equal("old", File.ReadAllText(target));
    }

    [Fact]
    public void What_is_no_number_and_no_text_counts_as_missing()
    {
        var node = JsonHelper.ParseToJsonTree("""{"a": "NaN", "b": 1e999, "c": "\ud800", "\ud800": 1, "d": "-Infinity", "e": "1.5"}""")!;
        Assert.All("abcd", key => Assert.Null(JsonHelper.ParseDouble(node[$"{key}"])));
        Assert.Equal((null, null, 1.5), (JsonHelper.ParseString(node["c"]), JsonHelper.ParseInt(node["b"]), JsonHelper.ParseDouble(node["e"])));
        Assert.Null(JsonHelper.GetDouble("NaN"));
        Assert.Equal("""{"a":null}""", Json.Serialize(Json.Deserialize("""{"a":"\ud800","\udfff":2}""")));
    }

    [Fact]
    public void A_fixed_seed_leaves_the_others_sequence_alone()
    {
        RandomSource.Seed(7);
        var (first, second) = (RandomSource.Value, RandomSource.Value);
        List<float> drawn = [];

        RandomSource.Seed(7);
        Assert.Equal(first, RandomSource.Value);
        for (var i = 0; i < 2; i++)
            Helper.ExecuteInRandomSeed(3, () => drawn.Add(RandomSource.Value));

        Assert.Equal(second, RandomSource.Value);
        Assert.Equal(drawn[0], drawn[1]);
    }

    [Fact]
    public void Small_formulas()
    {
        Assert.Equal((0f, 0f, 0f, 4f), (Helper.Divide(1, 0), Helper.Reciprocal(0), Helper.Acos(1.5f), Helper.DistanceToHorizon(3, 5)));
        Assert.Equal((1f, 5f), (Helper.Dampen(1, 5, 0, 1), Helper.Dampen(1, 5, 0, 1, minStep: 9)));
        Assert.Equal(new Vector3(0, 0, 2), Helper.Dampen3(Vector3.Zero, new(0, 0, 4), 0, 1, 2));
        Assert.Equal(("ff8000ff", "ff0000ff"), (new Color(1, 0.5f, 0).Hex(), new Color(3, -1, 0).Hex()));
        Assert.Equal((PixelFormat.Rgba8, PixelFormat.Rgba8, PixelFormat.Bc1, null),
            (PluginFormatConverter.EngineFormat(0), PluginFormatConverter.EngineFormat(45),
                PluginFormatConverter.EngineFormat(8), PluginFormatConverter.EngineFormat(33)));
        Assert.Equal((DayOfWeek.Sunday, DayOfWeek.Sunday), (DayOfWeek.Saturday.Next(), ((DayOfWeek)9).Next()));
    }

    /// <summary>Half of each picture: their sum is yellow where both meet.</summary>
    [Fact]
    public void A_quad_takes_a_part_of_each_of_two_pictures()
    {
        using var stage = new Stage(8, 8);
        using var texture = new Texture(2, 1, PixelFormat.Rgba8) { Filter = Filter.Nearest };
        new byte[] { 255, 0, 0, 255, 0, 255, 0, 255 }.CopyTo(texture.Pixels());
        using var material = new Material(Shader.FromText("two pictures", """
            // queue 3000
            VARYING vec2 first;
            VARYING vec2 second;
            #ifdef VERTEX
            void main() { first = aUv0; second = aUv1; gl_Position = uMvp * vec4(aPosition, 1.0); }
            #else
            void main() { oColor = texture(_MainTex, first) + texture(_MainTex, second); }
            #endif
            """));
        material.Set("_MainTex", texture);
        var target = RenderTarget.Take(8, 8);
        Gpu.Push(target);
        Gpu.Clear(new Color(0, 0, 0));
        GLExt.DrawQuad(new(0, 0, 0.5f, 1), new(0.5f, 0, 0.5f, 1), new(2, 2, 4, 4), material);
        Gpu.Pop();
        Assert.Equal((new Color(1, 1, 0), new Color(0, 0, 0)), (target.Sample(new(0.5f, 0.5f)), target.Sample(new(0.1f, 0.1f))));
        target.Return();
    }

    [Fact]
    public void A_text_on_a_drum_keeps_the_places_of_its_characters()
    {
        Assert.SkipUnless(Folders.Locate("fonts/main.ttf") != null, "The fonts aren't there");
        var mesh = POIMeshBuilder.BuildPlainTextMesh("A\u0007B", Font.Find("main"), 20);
        Assert.All(mesh.Positions[4..8].ToArray(), position => Assert.Equal(Vector3.Zero, position));
        Assert.True(mesh.Positions[0].X < 0 && mesh.Positions[10].X > 0 && mesh.Triangles()[12] == 8);

        using var flat = new Mesh();
        flat.SetPositions([new(5, -1, 0), new(5, 0, 0), new(5, 1, 0)]);
        flat.SetTriangles([0, 1, 2]);
        flat.ComputeBounds();
        POIMeshBuilder.MakeCylindricalMesh(90, 10, flat);
        Assert.True(Vector3.Distance(new(5, 10, 0), flat.Positions[1]) < 1e-4f);
        mesh.Dispose();
    }

    [Fact]
    public void An_archive_unpacks_beside_the_frames_and_says_how_it_went()
    {
        var (archive, target) = (Path.Combine(_folder, "b.zip"), Path.Combine(_folder, "out"));
        using (var zip = ZipFile.Open(archive, ZipArchiveMode.Create))
        using (var entry = zip.CreateEntry("x").Open())
            entry.Write(new byte[100_000]);
        List<ThreadedExtractor.ExtractResult> results = [];

        ThreadedExtractor.Extract(archive, target, ThreadedExtractor.ExtractMode.FolderMode, results.Add);
        Assert.Empty(results);
        WaitFor(1);
        File.WriteAllBytes(archive, File.ReadAllBytes(archive)[..60]);
        ThreadedExtractor.Extract(archive, target, ThreadedExtractor.ExtractMode.FolderMode, results.Add);
        WaitFor(2);
        ThreadedExtractor.Extract(archive + "x", target, ThreadedExtractor.ExtractMode.FileMode, results.Add);
        WaitFor(3);

        Assert.Equal([ThreadedExtractor.ExtractResult.Extracted, ThreadedExtractor.ExtractResult.ErrorBadArchive,
            ThreadedExtractor.ExtractResult.ErrorUndefined], results);

        void WaitFor(int count) => Assert.True(_stage.StepUntil(() => results.Count == count));
    }
}
