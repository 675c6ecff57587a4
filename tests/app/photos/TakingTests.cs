using System.Numerics;
using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.Core;
using Ostrel.NoctovaPro.PhotoEditor.Metadata;
using Ostrel.NoctovaPro.PhotoEditor.Providers;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>Holds the button on a winter evening's sky, with Mars in its middle.</summary>
public sealed class TakingTests : IDisposable
{
    private const double Evening = 2460688.347222;
    private const int Pollux = 37826;

    private readonly Stage _stage = new() { SkipsPictures = true };
    private readonly PhotoAnimationsController _photos;
    private readonly IDataProvider _store;

    public TakingTests()
    {
        UsualStart.Load();
        Assert.True(_stage.StepUntil(() => Scenes.Loaded.Count == 2 && SkyCoreBase.Viewer != null, 20));
        _stage.Step(5);
        _photos = SceneObject.FindAny<PhotoAnimationsController>()!;
        _store = ServiceInitializer.Instance<IDataProvider>()!;
        var sky = ServiceInitializer.Instance<ISkyCore>()!;
        sky.TimeProvider.Jd = Evening;
        _stage.Step(2);
        var mars = ServiceInitializer.Instance<IObjects>()!.SkyObject(SkyObjectType.Planet, 4)!;
        Viewer.LookAt(mars.GetDirection(Viewer, Evening, sky.Navigator));
        _stage.Step(60);
    }

    private static SkyViewer Viewer => (SkyViewer)SkyCoreBase.Viewer!;

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void A_held_button_takes_the_sky_alone()
    {
        // A slow click is a click, also on top of the ring.
        var star = ServiceInitializer.Instance<IObjects>()!.SkyObject(SkyObjectType.Star, Pollux)!;
        var place = Viewer.WorldToScreenCenteredPoint(star.GetDirection(Viewer, Evening, ServiceInitializer.Instance<ISkyCore>()!.Navigator));
        Hold(new((float)place.x + 640, (float)place.y + 400), 0.4);
        _stage.Lift(1);
        _stage.Step(30);
        var selection = ServiceInitializer.Instance<ISelector>()!.Selection!;
        Assert.Equal(Pollux, selection.SelectedObject?.id);
        selection.SelectedObject = null;
        _stage.Step(30);

        // Early, or with a hand that moves, nothing comes of it.
        Hold(new(500, 500), 0.9);
        Assert.True(_photos.Wheel.IsAnimating);
        _stage.Lift(1);
        _stage.Step(60);
        Hold(new(500, 500), 0.5);
        _stage.Touch(1, new(521, 500));
        _stage.Step(100);
        _stage.Lift(1);
        _stage.Step(60);
        Assert.Empty(_store.GetPhotoIds());

        Hold(new(500, 500), 1.5);
        Assert.True(_stage.StepUntil(() => _photos.Preview.IsAnimating, 60));
        Save("taken");
        _stage.Lift(1);
        _stage.Step(60);
        Save("flown");
        var id = Assert.Single(_store.GetPhotoIds());
        Assert.Null(selection.SelectedObject);
        var general = _store.LoadMetadata<GeneralMetadata>(id);
        Assert.Equal(2460688.3472, general.Jd, 0.0001);

        // Pushed to the left it leaves, and frees its picture.
        var preview = _photos.Preview.ScreenMiddle;
        _stage.Pull(preview, preview - new Vector2(100, 0), 5, 0);
        _stage.Step(40);
        Assert.False(_photos.IsAnimating);
    }

    private void Hold(Vector2 at, double seconds)
    {
        _stage.Touch(1, at);
        _stage.Step((int)(seconds * 60));
    }

    private void Save(string name)
    {
        if (Environment.GetEnvironmentVariable("PICTURES") is { } folder)
            File.WriteAllBytes(Path.Combine(folder, name + ".png"), _stage.Picture().Encode(PictureFormat.Png));
    }
}
