/*
 * Drives the LOD resource loader on a stage that is stepped by hand, and checks which level a
 * request ends with, who shares a result and when textures are freed. A test writes small pictures
 * into the temporary shipped folder, starts a load and steps the stage until the returned work is
 * completed; callbacks write to `_answers`. Holders are given back with Dispose, and the tests
 * step a little further before they look at `Texture.Living`. Loader, cache and that count are
 * static, so a resource that a test kept would still be there for whoever counts next.
 */
using Xunit;
using static Ostrel.ResourceSourceType;

namespace Ostrel.Tests;

public sealed class LodResourceLoaderTests : IDisposable
{
    /// <summary>
    /// xUnit makes a new instance of the class for each test case, so stage, folder, log and
    /// answers start afresh every time.
    /// </summary>
    private readonly Stage _stage = new(draw: false);
    private readonly ShippedFiles _files = new();
    private readonly LogLines _log = new();
    private readonly List<string> _answers = [];

    private static LodResourceLoader Loader => LodResourceLoader.MainLoader;

    /// <summary>
    /// Goes against the order of creation, so the stage, which was made first, is taken down last.
    /// </summary>
    public void Dispose()
    {
        _log.Dispose();
        _files.Dispose();
        _stage.Dispose();
    }

    [Fact]
    public void A_missing_level_gives_the_next_lower_one_which_is_freed_with_its_last_holder()
    {
        _files.AddPicture("A/B03", 16);
        // Only level 3 exists, so 5 and 4 are missed on the way down, and the answer tells the
        // level that was found, not the one that was wanted.
        var work = Loader.LoadTextureAsync("A/B", 5, Answer, StreamingAssetsAssetBundle);
        Assert.False(work.IsCompleted);
        Assert.True(_stage.StepUntil(() => work.IsCompleted));
        Assert.Equal(["3"], _answers);

        // The texture is cached by now, so both works are completed when the calls return, without
        // a step. No callback has run for them either, which is why a caller has to look at
        // `IsCompleted` first.
        var second = Loader.LoadTextureAsync("A/B", 5, Answer, StreamingAssetsAssetBundle);
        var third = Loader.EnqueueLoadTextureAsync("A/B", 3, Answer, StreamingAssetsAssetBundle);
        Assert.True(second.IsCompleted && third.IsCompleted);
        Assert.Same(work.LoadedResource!.Asset, second.LoadedResource!.Asset);
        Assert.Single(_answers);
        // A picture 16 pixels wide has the levels 16, 8, 4, 2 and 1.
        Assert.Equal((16, 5), (second.LoadedResource.Asset!.Width, second.LoadedResource.Asset.Levels));

        // Disposing of the same holder twice must count once. Of three holders two are gone
        // afterwards; if the second call counted too, the texture would be freed while `third`
        // still has it.
        work.LoadedResource.Dispose();
        work.LoadedResource.Dispose();
        second.LoadedResource.Dispose();
        _stage.Step(5);
        Assert.Equal(1, Texture.Living);
        third.LoadedResource!.Dispose();
        _stage.Step(5);
        Assert.Equal(0, Texture.Living);
        Assert.False(LodResourceCache.HasResource<Texture>("A/B", 5));
        Assert.Empty(_log.Errors);
    }

    /// <summary>
    /// Level 16 is the highest that is looked up, so 20 begins there. The null at the end, written
    /// as "-", asks for the name without a number, and for a negative level it is all that is left.
    /// </summary>
    [Theory]
    [InlineData(20, "16 15 14 13 12 11 10 9 8 7 6 5 4 3 2 1 0 -")]
    [InlineData(2, "2 1 0 -")]
    [InlineData(-1, "-")]
    public void Levels_are_tried_from_the_wanted_one_downwards(int wanted, string tried) =>
        Assert.Equal(tried, string.Join(' ', new LodResourceLoaderHelper().EnumerateLodsToLookup(wanted).Select(lod => lod?.ToString() ?? "-")));

    [Fact]
    public void Names_become_paths_by_one_rule()
    {
        var rules = new LodResourceLoaderHelper();
        var name = LodResourceLoaderHelper.CombineNameWithLOD("A/B", 2);
        // The folder named after the type goes in before the last part of the name, and the level
        // gets two digits: "A/B" at level 2 becomes "A/Mesh/B02.bundle".
        Assert.Equal(_files.PathOf("A/Mesh/B02.bundle"),
            WithFile("A/Mesh/B02.bundle", () => LodResourceLoaderHelper.GetAssetBundleStreamingAssetsPath(name, typeof(Mesh))));
        Assert.Equal("A/B02", LodResourceLoaderHelper.GetEngineResourcePath(name));
        Assert.Equal("A/Night/B", LodResourceLoaderHelper.CombineMaterialTextureName("A/B", "Night"));
        Assert.Equal("_NightTex", LodResourceLoaderHelper.GetShaderTextureName("Night"));
        Assert.Equal(Path.Combine(Paths.PersistentDataPath, "A/Night/B.dds"), rules.GetFileInPersistentDataPath("A/Night/B", null, typeof(Texture)));
        // The size is 128 doubled once per level: 128 << 4 is 2048 and 128 << 9 is 65536.
        Assert.Equal([128, 2048, 65536],
            [LodResourceLoaderHelper.LODToDesiredSize(0), LodResourceLoaderHelper.LODToDesiredSize(4), LodResourceLoaderHelper.LODToDesiredSize(9)]);
    }

    [Theory]
    [InlineData("../outside")]
    [InlineData("A/../../outside")]
    [InlineData("C:/outside")]
    [InlineData("..\\outside")]
    [InlineData("{outside}")]
    public void A_name_opens_nothing_outside_its_folder(string name)
    {
        // Both files really exist beside the shipped folder, so a name that got out would find
        // something to load and the test would notice. They still lie in the temporary folder and
        // are deleted with it.
        _files.Add("../outside.bundle", ShippedFiles.Dds(4, 4));
        _files.Add("../outside.dds", ShippedFiles.Dds(128, 128));
        // The absolute path is known only at run time, so the test data holds a mark for it.
        name = name.Replace("{outside}", Path.GetFullPath(_files.PathOf("../outside")));
        foreach (var source in Enum.GetValues<ResourceSourceType>())
        {
            // The name is handed over in three ways, because a full name with its extension is
            // another way in than a plain name.
            foreach (var parameters in new LodTextureLoadParams[] { new() { Name = name },
                new() { CustomFullName = name + ".bundle" }, new() { CustomFullName = name + ".dds", Lod = 0 } })
            {
                var work = Loader.LoadTextureAsync(null, null, resource => _answers.Add(""), source, parameters);
                _stage.Step(6);
                // A refused name still has to complete the work, only without a resource;
                // otherwise a caller would wait for ever.
                Assert.True(work.IsCompleted, $"{source} {parameters}");
                Assert.Null(work.LoadedResource);
            }
        }
    }

    /// <summary>The file is fetched once, and every level comes out of it.</summary>
    [Fact]
    public void A_texture_file_holds_all_levels()
    {
        // Takes the place of the network: the file is written in a dispatched action, so the
        // answer comes after the call has returned, as a download's would.
        LodResourceLoaderHelper.Download = (address, path, isThere) => Dispatcher.Add(() =>
        {
            _answers.Add(address);
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            File.WriteAllBytes(path, ShippedFiles.Dds(512, 512));
            isThere(true);
        });
        Loader.Helper.DefaultServerPrefix = "https://pictures.example";
        // The file is 512 pixels wide, so level 2 is its largest picture and level 0, with 128
        // pixels, the third one in it. Level 0 is asked for first, so the later, larger ones show
        // that the whole file was kept.
        foreach (var (lod, size) in new[] { (0, 128), (2, 512), (1, 256) })
        {
            var name = LodResourceLoaderHelper.CombineMaterialTextureName("A/B", "Night");
            var work = Loader.LoadTextureAsync(name, lod, null, DownloadableFile);
            Assert.True(_stage.StepUntil(() => work.IsCompleted));
            Assert.Equal((size, lod), (work.LoadedResource!.Asset!.Width, work.LoadedResource.Lod));
            work.LoadedResource.Dispose();
        }

        _stage.Step(5);
        // One address for three loads: the second and third found the file on disk.
        Assert.Equal(["https://pictures.example/A/Night/B.dds"], _answers);
        Assert.Equal(0, Texture.Living);
    }

    [Fact]
    public void Queued_loads_come_one_after_the_other_and_a_canceled_one_holds_up_nobody()
    {
        foreach (var name in "abcd")
            _files.AddPicture($"{name}");
        var works = "abcd".Select(name =>
            Loader.EnqueueLoadTextureAsync($"{name}", null, texture => _answers.Add(texture!.Name!), StreamingAssetsAssetBundle)).ToArray();
        // One is canceled at the head of the queue and one in the middle, so the queue has to get
        // past both to reach "d".
        works[0].Cancel();
        works[2].Cancel();

        Assert.True(_stage.StepUntil(() => works[3].IsCompleted));
        Assert.Equal(["b", "d"], _answers);
        // A canceled work does not become completed, so nobody should wait for `IsCompleted` after
        // `Cancel`.
        Assert.False(works[0].IsCompleted || works[2].IsCompleted);
        works[1].LoadedResource!.Dispose();
        works[3].LoadedResource!.Dispose();
        _stage.Step(5);
        Assert.Equal(0, Texture.Living);
        Assert.False(Loader.IsProcessingEnqueuedLoads);
    }

    [Fact]
    public void A_material_canceled_half_way_leaves_nothing_but_what_the_caller_brought()
    {
        string[] names = ["Main", "Night", "Clouds", "Bump", "Light"];
        // Main is left out of the shader's text, yet its texture is expected on the material as
        // `_MainTex` below.
        var shader = Shader.FromText("five", string.Concat(names.Skip(1).Select(name => $"// texture _{name}Tex\n")));
        foreach (var name in names)
            _files.AddPicture($"{name}/B01");
        using var material = new Material(shader);
        var work = Loader.LoadMaterialAsync(material, "B", 1, _ => _answers.Add("done"), StreamingAssetsAssetBundle);
        // Stops as soon as one of the five textures is set, so the cancel meets a material that is
        // only partly filled.
        Assert.True(_stage.StepUntil(() => material.Texture("_NightTex") != null));
        work.Cancel();
        // A picture that was being decoded is freed when its worker is done with it.
        Assert.True(_stage.StepUntil(() => Texture.Living == 0));
        // The one material left is the caller's own: neither a cancel nor the later Dispose of the
        // resource may free it.
        Assert.Equal(1, Leaks.Count("material"));

        var whole = Loader.LoadMaterialAsync(material, "B", 1, _ => _answers.Add("done"), StreamingAssetsAssetBundle);
        Assert.True(_stage.StepUntil(() => whole.IsCompleted));
        Assert.Equal(["done"], _answers);
        Assert.Equal(5, Texture.Living);
        Assert.All(names, name => Assert.NotNull(material.Texture($"_{name}Tex")));
        whole.LoadedResource!.Dispose();
        _stage.Step(5);
        Assert.Equal((0, 1), (Texture.Living, Leaks.Count("material")));
    }

    [Fact]
    public void A_pair_without_its_mesh_frees_the_material()
    {
        _files.AddPicture("Main/B01");
        var isDone = false;
        var work = Loader.LoadMeshAndMaterialAsync("ball", "B", "Nothing", 1, _ => isDone = true, StreamingAssetsAssetBundle, StreamingAssetsAssetBundle);
        // The callback has to come even though there is no result, and the material that could be
        // loaded is freed with the failed pair.
        Assert.True(_stage.StepUntil(() => isDone));
        _stage.Step(5);
        Assert.Null(work.LoadedResource);
        Assert.Equal((0, 0, 0), (Texture.Living, Leaks.Count("material"), Leaks.Count("mesh")));
    }

    [Fact]
    public void A_persistent_resource_stays_when_nobody_else_holds_it()
    {
        _files.AddPicture("B");
        var work = Loader.LoadTextureAsync("B", null, null, StreamingAssetsAssetBundle, null, makePersistent: true);
        Assert.True(_stage.StepUntil(() => work.IsCompleted));
        // False, because `makePersistent` has already put the resource among the persistent ones.
        Assert.False(LodResourceCache.AddPersistentResource(work.LoadedResource));
        // The caller's hold ends here, but the cache has its own, so the texture goes only when
        // the unused persistent ones are removed.
        work.LoadedResource!.Dispose();
        _stage.Step(5);
        Assert.True(LodResourceCache.HasResource<Texture>("B", null));
        LodResourceCache.RemoveAndDisposeUnusedPersistentResources();
        _stage.Step(5);
        Assert.Equal(0, Texture.Living);
    }

    /// <summary>
    /// Writes down the level that was found; "none" stands for no resource as well as for one
    /// without a level.
    /// </summary>
    private void Answer(LodResource<Texture>? texture) => _answers.Add(texture?.Lod?.ToString() ?? "none");

    /// <summary>
    /// The file has to be there before `read` looks for its path; its content doesn't matter, so it
    /// is empty.
    /// </summary>
    private T WithFile<T>(string name, Func<T> read)
    {
        _files.Add(name, []);
        return read();
    }
}
