using Ostrel.Interface.Map;
using Ostrel.NoctovaPro;
using Ostrel.Sky;
using Ostrel.Sky.Calendar;
using Ostrel.Sky.SkyCalculator;
using Xunit;

namespace Ostrel.Tests;

/// <summary>The map of an event in the whole program.</summary>
public sealed class VisibilityMapTests : IDisposable
{
    private static readonly string? _pictures = Environment.GetEnvironmentVariable("PICTURES");
    private readonly Stage _stage = new(draw: true);

    public VisibilityMapTests()
    {
        Scenes.Load("Boot");
        Assert.True(_stage.StepUntil(() => Scenes.Loaded.Count == 2 && SkyCoreBase.Viewer != null, 30));
        _stage.Step(60);
    }

    public void Dispose() => _stage.Dispose();

    [Theory]
//    [InlineData("TotalSolarEclipse-0-2027-08-02")]
//    [InlineData("TotalSolarEclipse-0-2026-08-12")]
//    [InlineData("TotalLunarEclipse-31-2028-12-31")]
    [InlineData("Occultation-4-2025-01-14")]
    public void Look(string id)
    {
        var one = ServiceInitializer.Instance<ICalendarDataProvider>()!.GetEvents().Single(it => it.Id == id);
        var isSaved = false;
        Directory.CreateDirectory(EventVisibilityMapDownloader.CombineSvgDirectoryPath());
        File.Copy(Folders.Locate($"event-maps/{id}.svg")!, EventVisibilityMapDownloader.CombineSvgPath(one)!, true);
        var navigation = ServiceInitializer.Instance<NavigationManager>()!;
        navigation.Open(new EventVisibilityMapPanelState(one, NavigationSource.Button));
        _stage.Step();
        Assert.True(_stage.StepUntil(() => !navigation.IsTransitInProgress, 7));
        var map = SceneObject.FindAny<MapControl>()!;
        map.WaitForLoading(it => isSaved = it, 10);
        Assert.True(_stage.StepUntil(() => isSaved, 10));
        _stage.Step(60);
        Save("map-" + id);
        var o = map.Overlay!;
        Console.WriteLine($"OV alpha {o.Alpha} pic {o.Picture!.alpha} {o.Picture.FinalAlpha} {o.Picture.finalColor} {o.Picture.size} {o.Picture.RealTex?.Name} active {o.Picture.SceneObject.ActiveInHierarchy}");
        if (_pictures != null && o.Picture.RealTex is RenderTarget t)
            File.WriteAllBytes(Path.Combine(_pictures, "ov.png"), t.Read(PixelFormat.Rgba8).Encode(PictureFormat.Png));
        _stage.Click(1240, 737);
        _stage.Step(60);
        Save("map-legend-" + id);
        _stage.Click(715, 800 - 315);
        SetZoom(_stage, 5);
        Save("map-zoom-" + id);
    }

    private static void SetZoom(Stage stage, int notches)
    {
        for (var i = 0; i < notches; i++)
        {
            stage.Wheel(0.5f);
            stage.Step(20);
        }
        stage.Step(60);
    }

    private void Save(string name)
    {
        if (_pictures != null)
            File.WriteAllBytes(Path.Combine(_pictures, name + ".png"), _stage.Picture().Encode(PictureFormat.Png));
    }
}
