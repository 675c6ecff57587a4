using Xunit;

namespace Ostrel.Tests;

public sealed class LodResourceLoaderObjectTests : IDisposable
{
    private readonly Stage _stage = new(draw: false);
    private readonly ShippedFiles _files = new();
    private readonly List<string> _told = [];
    private int _needed;

    public LodResourceLoaderObjectTests()
    {
        for (var lod = 0; lod < 4; lod++)
        {
            _files.AddPicture($"Main/Globe{lod:00}", 4 << lod);
            _files.AddMesh($"Mesh/Ball{lod:00}");
        }
    }

    public void Dispose()
    {
        _files.Dispose();
        _stage.Dispose();
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_growing_globe_sharpens_and_is_never_gone_or_coarser(bool isEachAlone)
    {
        var (loader, renderer) = Show(isEachAlone);
        var (width, isShown) = (0, false);
        for (_needed = 0; _needed < 6; _needed++)
        {
            for (var frame = 0; frame < 30 || loader.IsLoading; frame++)
            {
                _stage.Step();
                Thread.Sleep(1);
                var now = renderer.SharedMaterial?.Texture("_MainTex")?.Width ?? 0;
                Assert.True(now >= width && (renderer.Mesh == null || now > 0), $"{now} after {width} at level {_needed}");

                // The picture may come before the ball.
                Assert.True(!isShown || renderer.Mesh != null);
                isShown = renderer.Mesh != null;
                width = now;
            }

            Assert.Equal(4 << Math.Min(_needed, 3), width);
        }

        Assert.DoesNotContain(_told, line => line.StartsWith("failed"));
    }

    [Fact]
    public void Twenty_visits_leave_nothing_behind()
    {
        _needed = 3;
        for (var visit = 0; visit < 20; visit++)
        {
            var (loader, _) = Show(isEachAlone: visit % 2 == 0);
            loader.CacheZeroLodIsEnabled = true;

            // Some users leave before anything is there.
            if (visit % 3 > 0)
                Assert.True(_stage.StepUntil(loader.IsReady));
            else
                _stage.Step(visit);
            loader.SceneObject.Destroy();
        }

        Assert.True(_stage.StepUntil(() => Leaks.Report().Count == 0), string.Join('\n', Leaks.Report()));
        Assert.Empty(_files.Open());
    }

    /// <summary>Whoever shows a globe writes to its renderer's own copy of the material.</summary>
    [Fact]
    public void Going_through_the_levels_again_and_again_costs_no_more_than_once()
    {
        var (loader, renderer) = Show(isEachAlone: false);
        var most = 0;
        for (var i = 0; i < 24; i++)
        {
            _needed = i % 4;
            Assert.True(_stage.StepUntil(() => loader.Lod == _needed && !loader.IsLoading));
            renderer.Material!.Set("_Color", new Color(1, 1, 1));
            _stage.Step(5);
            most = Math.Max(most, Leaks.Report().Count);
        }

        // A mesh, a picture, its material and the copy.
        Assert.Equal(4, most);
    }

    [Fact]
    public void What_is_unloaded_while_it_loads_never_appears()
    {
        var (loader, renderer) = Show(isEachAlone: false);
        loader.IsAutoLoad = false;
        loader.LoadResources();
        loader.UnloadResources();
        _stage.Step(20);
        Thread.Sleep(20);
        _stage.Step(20);
        Assert.Null(renderer.SharedMaterial);
        Assert.Null(renderer.Mesh);
        Assert.False(loader.IsLoading);
    }

    [Fact]
    public void A_missing_template_is_asked_for_once_for_each_level()
    {
        using var log = new LogLines();
        var loader = new SceneObject("Model").Add<TemplateResourceLoaderObject>();
        (loader.SourcePath, loader.IsAutoLoad, loader.NeededLOD) = ("Nothing", true, () => _needed);
        loader.LoadingFailed = lod => _told.Add($"failed {lod}");
        _stage.Step(60);
        _needed = 1;
        _stage.Step(60);
        Assert.Equal(["failed 0", "failed 1"], _told);
    }

    [Fact]
    public void A_template_has_one_copy_which_goes_with_it()
    {
        var loader = new SceneObject("Model").Add<TemplateResourceLoaderObject>();
        (loader.SourcePath, loader.IsAutoLoad, loader.NeededLOD) = ("Test/Model", true, () => _needed);
        Assert.True(_stage.StepUntil(loader.IsReady));
        _needed = 1;
        Assert.True(_stage.StepUntil(() => !loader.IsLoading && loader.Lod == 1));
        Assert.Equal("Model(Clone)", Assert.Single(loader.SceneObject.Children).Name);
        loader.UnloadResources();
        Assert.Empty(loader.SceneObject.Children);
    }

    private (LodResourceLoaderObject, MeshRenderer) Show(bool isEachAlone)
    {
        var globe = new SceneObject("Globe");
        var renderer = globe.Add<MeshRenderer>();
        var loader = globe.Add<LodResourceLoaderObject>();
        (loader.MeshPath, loader.TexturesPath, loader.Shaders) = ("Ball", "Globe", ["ball"]);
        (loader.MeshAndMaterialAreNotSynced, loader.IsAutoLoad, loader.NeededLOD) = (isEachAlone, true, () => _needed);
        loader.LoadingFailed = lod => _told.Add($"failed {lod}");
        return (loader, renderer);
    }
}
