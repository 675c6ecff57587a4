using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Xunit;

namespace Ostrel.Tests;

public sealed class LoaderQueueTests : IDisposable
{
    private readonly Stage _stage = new(draw: false);
    private readonly ShippedFiles _files = new();

    public LoaderQueueTests() => Dispatcher.Instance!.Ensure();

    public void Dispose()
    {
        _stage.Dispose();
        _files.Dispose();
    }

    [Fact]
    public void Each_bundle_is_answered_once_and_a_missing_one_at_once()
    {
        _files.AddPicture("here");
        _files.Add("broken.bundle", [1, 2, 3]);
        var answers = new List<string>();
        foreach (var name in new[] { "missing", "here", "broken", "here" })
            LoadManager.LoadAsset(_files.PathOf(name + ".bundle"), bundle =>
            {
                answers.Add($"{name} {bundle != null}");
                bundle?.Dispose();
            });
        Assert.Equal(["missing False"], answers);
        Assert.True(_stage.StepUntil(() => answers.Count == 4));
        Assert.Equal(["broken False", "here True", "here True", "missing False"], answers.Order(StringComparer.Ordinal));
    }

    [Fact]
    public void Without_its_library_a_native_loader_has_no_textures()
    {
        foreach (var make in new Func<QLoader>[] { static () => new(), static () => new(new NullImpl.QLoaderImpl()) })
        {
            var loader = make();
            var answers = new List<Texture?>();
            loader.Load(new("sky"), (_, texture) => answers.Add(texture));
            loader.Load(new("moon"), (_, texture) => answers.Add(texture));
            Assert.True(_stage.StepUntil(() => answers.Count == 2));
            Assert.Equal([null, null], answers);
        }
    }

    [Fact]
    public unsafe void A_library_tells_the_size_and_fills_the_texture()
    {
        NativeLoader.QLoaderImpl.Find = static name => name switch
        {
            "__loadData" => (nint)(delegate* unmanaged[Cdecl]<nint, int, int>)&LoadData,
            "GetQLoaderRenderEventFunc" => (nint)(delegate* unmanaged[Cdecl]<nint>)&GetRender,
            _ => 0,
        };
        Texture? loaded = null;
        new QLoader().Load(new("moon", 64), (_, texture) => loaded = texture);
        Assert.True(_stage.StepUntil(() => loaded != null));
        using (loaded)
            Assert.Equal((64, 32, PixelFormat.Rgba8), (loaded!.Width, loaded.Height, loaded.Format));
    }

    [Fact]
    public void A_dropped_texture_leaves_its_report_to_nobody()
    {
        var library = new SlowLibrary();
        var (loader, dropped) = (new QLoader(library), new TextureLoadItem("sky"));
        Texture? loaded = null;
        loader.Load(dropped, (_, _) => Assert.Fail("Nobody wants it any more"));
        loader.Load(new("moon"), (_, texture) => loaded = texture);
        loader.Unload(dropped);
        QLoader.OnDataLoadedStatic(false, 64, 64, (int)PluginTextureFormat.RGBA32);
        Assert.True(_stage.StepUntil(() => library.Calls.Count == 3));
        QLoader.OnDataLoadedStatic(false, 32, 32, (int)PluginTextureFormat.RGBA32);
        Assert.True(_stage.StepUntil(() => loaded != null));
        using (loaded)
            Assert.Equal(32, loaded!.Width);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int LoadData(nint name, int level)
    {
        QLoader.OnDataLoadedStatic(false, level, level / 2, (int)PluginTextureFormat.RGBA32);
        return 1;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static unsafe nint GetRender() => (nint)(delegate* unmanaged[Cdecl]<int, void>)&Render;

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Render(int id) => QLoader.OnTextureLoadedStatic(false);

    /// <summary>Reads files for as long as the test wants.</summary>
    private sealed class SlowLibrary : IQLoaderImpl
    {
        public List<string> Calls { get; } = [];

        public bool FileExists(string textureName) => true;
        public void LoadTextureData(TextureLoadItem item) => Calls.Add(item.FilePath);
        public void LoadTextureDataSynch(TextureLoadItem item) { }
        public void LoadTexture(Texture texture, bool mipmap, bool sync) => QLoader.OnTextureLoadedStatic(sync);
        public void FreeTexture(Texture texture) { }
        public void Reset() => Calls.Add("reset");
        public void RegisterOnDataQLoadedCallback() { }
        public void RegisterOnTextureQLoadedCallback() { }
    }
}
