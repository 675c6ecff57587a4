/*
 * Checks how texture files are read: one level out of a DDS file, whole files by way of
 * `TextureManager`, which shares and counts its textures, and pictures by way of `TextureLoader`.
 * Answers come through callbacks, often only while the stage is stepped, so the tests collect them
 * and step until enough have arrived. `TextureManager` is given paths without an extension.
 * Whoever wants to keep its texture adds a reference, as `Keep` does, and gives it back with
 * `RemoveRef`.
 */
using System.IO.Compression;
using Ostrel.EngineRawLoader;
using Xunit;

namespace Ostrel.Tests;

public sealed class TextureFileTests : IDisposable
{
    private readonly Stage _stage = new(draw: false);
    private readonly ShippedFiles _files = new();
    private readonly LogLines _log = new();

    /// <summary>
    /// Field initializers run before this body, so the stage is already there when the dispatcher
    /// is asked for.
    /// </summary>
    public TextureFileTests() => Dispatcher.Instance!.Ensure();

    public void Dispose()
    {
        _log.Dispose();
        _files.Dispose();
        _stage.Dispose();
    }

    /// <summary>
    /// 4096 pixels halved twice make the wanted 1024, so level 2 is read: 256 * 256 blocks of 8
    /// bytes are 524288. A size above the file's own, like 8192, gives level 0.
    /// </summary>
    [Theory]
    [InlineData(4096, "DXT1", 1024, 2, 524_288)]
    [InlineData(4096, "DXT1", 8192, 0, 8_388_608)]
    [InlineData(2048, "DXT5", 512, 2, 262_144)]
    [InlineData(2048, "BC5U", 512, 2, 262_144)]
    public void Only_the_wanted_level_is_read(int width, string format, int wanted, int level, int bytes)
    {
        var image = new DDSImage();
        using var reader = new BinaryReader(new MemoryStream(ShippedFiles.Dds(width, width, format)));
        image.Parse(reader);
        image.ReadDataLevel(reader, wanted);

        // The first and the last block both carry the level's number, so a read that began or
        // ended in a neighbouring level would show.
        Assert.Equal((bytes, level, level), (image.ImageData.Length, image.ImageData[0], image.ImageData[^(format == "DXT1" ? 8 : 16)]));
    }

    /// <summary>
    /// Null stands for a file that isn't there. The one cut short lacks only 5 bytes of its
    /// smallest level; it is refused although the level of 8 pixels that is asked for is complete.
    /// </summary>
    public static TheoryData<string, byte[]?> BadFiles => new()
    {
        { "missing", null },
        { "cut short", ShippedFiles.Dds(16, 16)[..^5] },
        { "shorter than its head", "DDS "u8.ToArray() },
        { "not square", ShippedFiles.Dds(16, 8) },
        { "a format that isn't drawn", ShippedFiles.Dds(16, 16, "DXT3") },
        { "without the wanted level", ShippedFiles.Dds(16, 16, levels: 1) },
        { "no picture", new byte[300] },
    };

    [Theory]
    [MemberData(nameof(BadFiles))]
    public void After_a_bad_file_the_next_one_is_loaded(string what, byte[]? bad)
    {
        if (bad != null)
            _files.Add("bad.dds", bad);
        _files.Add("good.dds", ShippedFiles.Dds(16, 16));
        var answers = new List<Texture?>();
        // Asked for without `Keep`, since the answer is null and there is nothing to add a
        // reference to. The good file comes right behind it and must not be held up.
        TextureManager.Instance.GetTexture(_files.PathOf("bad"), 8, answers.Add);
        Keep("file://" + _files.PathOf("good"), 8, answers.Add);

        Assert.True(_stage.StepUntil(() => answers.Count == 2), what);
        Assert.Null(answers[0]);
        Assert.Equal((8, PixelFormat.Bc1), (answers[1]!.Width, answers[1]!.Format));
        Assert.Single(_log.Errors);
    }

    [Fact]
    public void A_plain_pvr_in_a_package_is_read_from_its_middle()
    {
        // After a head of 52 bytes come the levels of 4, 2 and 1 pixels at four bytes a pixel: 64,
        // 16 and 4 bytes. The 77 is the first byte of the second level, which is the one asked for
        // below.
        var file = new byte[52 + 64 + 16 + 4];
        (file[4], file[8], file[12], file[16]) = (4, 4, 2, 18);
        file[52 + 64] = 77;
        // `Add` is called for the folder it makes and the path it returns; the package is created
        // next to its empty file.
        using (var package = ZipFile.Open(_files.Add("x", []) + ".zip", ZipArchiveMode.Create))
        {
            // Stored without compression, so the picture's bytes stand in the package just as they
            // are.
            using var entry = package.CreateEntry("assets/a.pvr", CompressionLevel.NoCompression).Open();
            entry.Write(file);
        }

        Texture? answer = null;
        Keep($"jar:file://{_files.PathOf("x.zip")}!/assets/a", 2, texture => answer = texture);

        Assert.True(_stage.StepUntil(() => answer != null));
        Assert.Equal((2, PixelFormat.Rgba8, 77), (answer!.Width, answer.Format, answer.Pixels()[0]));
    }

    [Fact]
    public void Who_asks_for_the_same_gets_the_same_as_long_as_somebody_keeps_it()
    {
        var path = Path.ChangeExtension(_files.Add("a.dds", ShippedFiles.Dds(16, 16)), null);
        var answers = new List<(string Who, Texture Texture)>();
        void Ask(string who, int size) => Keep(path, size, texture => answers.Add((who, texture)));

        Ask("first", 16);
        Ask("second", 16);
        Ask("smaller", 4);
        Assert.True(_stage.StepUntil(() => answers.Count == 3));
        // This texture is already held, so the answer comes within the call; no step follows
        // before the list is checked.
        Ask("at once", 16);

        Assert.Equal(["first", "second", "smaller", "at once"], answers.Select(answer => answer.Who));
        Assert.Same(answers[0].Texture, answers[1].Texture);
        Assert.Same(answers[0].Texture, answers[3].Texture);
        Assert.Equal(4, answers[2].Texture.Width);
        Assert.Equal(2, Texture.Living);

        // `Keep` ran three times for this size. Four removals free that texture, while the one of
        // 4 pixels, counted on its own, lives on.
        for (var i = 0; i < 4; i++)
            TextureManager.Instance.RemoveRef(path, 16);
        Assert.Equal(1, Texture.Living);
        Assert.Null(TextureManager.Instance.GetTextureSimple(path, 16));
    }

    [Fact]
    public void Numbered_pictures_become_levels_and_the_smallest_comes_last()
    {
        using var texture = TextureLoader.LoadMipMappedTexture("Test/Numbers/")!;

        // The picture with the highest number is the largest and becomes level 0, so the numbers
        // read 2, 1, 0 down the levels.
        Assert.Equal((8, 2, 1, 0), (texture.Width, texture.Pixels()[0], texture.Pixels(1)[0], texture.Pixels(2)[0]));
        Assert.Null(TextureLoader.LoadMipMappedTexture("Test/Nothing/"));
        Assert.Contains("Test/Nothing/", Assert.Single(_log.Errors));
        Assert.Equal(1, Texture.Living);
    }

    [Fact]
    public void A_picture_file_answers_later_and_a_missing_one_with_nothing()
    {
        using var picture = new Texture(3, 2, PixelFormat.Rgba8);
        var path = _files.Add("a.png", picture.Encode(PictureFormat.Png));
        var answers = new List<Texture?>();
        TextureLoader.LoadTexture(_files.PathOf("none.png"), answers.Add);
        // A missing file is answered with null before the call returns; the other two answers need
        // the stage to step.
        Assert.Equal([null], answers);
        TextureLoader.LoadTexture(path, answers.Add);
        TextureLoader.LoadTextureDirect("https://nowhere.example/a.png", answers.Add);
        Assert.Single(answers);

        Assert.True(_stage.StepUntil(() => answers.Count == 3));
        // The two late answers may come in either order, so the texture is picked by not being
        // null.
        using var answer = answers.Single(texture => texture != null)!;
        Assert.Equal((3, 2), (answer.Width, answer.Height));
    }

    /// <summary>
    /// Adds the reference before passing the answer on, so the texture is already held when the
    /// test sees it. Only for loads that succeed, as a null would go on to `AddRef`.
    /// </summary>
    private static void Keep(string path, int size, Action<Texture> answer) => TextureManager.Instance.GetTexture(path, size, texture =>
    {
        TextureManager.Instance.AddRef(path, size, texture!);
        answer(texture!);
    });
}
