using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.PhotoEditor;
using Ostrel.NoctovaPro.PhotoEditor.Metadata;
using Ostrel.NoctovaPro.PhotoEditor.Providers;
using Ostrel.NoctovaPro.Settings;
using Ostrel.Orvid;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>Photographs a camera's picture of hills and a house under the sky, and edits the photo when the camera is gone.</summary>
public sealed class LivePhotoTests : IDisposable
{
    private readonly Stage _stage = new() { SkipsPictures = true };
    private readonly Texture _landscape = new(1280, 720, PixelFormat.Rgba8);
    private readonly IDataProvider _store;
    private readonly NavigationManager _navigation;

    public LivePhotoTests()
    {
        for (var i = 0; i < 1280 * 720; i++)
        {
            var (x, y) = (i % 1280, i / 1280);
            var isGround = y < 250 + (50 * MathF.Sin(x / 200f)) || (x is > 700 and < 900 && y < 450);
            Color color = isGround ? new(0.1f, 0.25f, 0.1f) : new(0.05f, 0.05f, 0.2f);
            (_landscape.Pixels()[4 * i], _landscape.Pixels()[(4 * i) + 1], _landscape.Pixels()[(4 * i) + 2], _landscape.Pixels()[(4 * i) + 3]) =
                ((byte)(255 * color.R), (byte)(255 * color.G), (byte)(255 * color.B), 255);
        }

        UsualStart.Load();
        Assert.True(_stage.StepUntil(() => Scenes.Loaded.Count == 2 && SkyCoreBase.Viewer != null, 20));
        ServiceInitializer.Instance<ISkyCore>()!.TimeProvider.Jd = 2460688.347222;
        UsualStart.LookNorth();
        _stage.Step(30);
        (_store, _navigation) = (ServiceInitializer.Instance<IDataProvider>()!, ServiceInitializer.Instance<NavigationManager>()!);
    }

    private PhotoEditorTab Editor => ((PhotoView)_navigation.TopPanel!).EditorTab!;

    public void Dispose()
    {
        _stage.Dispose();
        _landscape.Dispose();
    }

    [Fact]
    public void The_landscape_stays_with_its_photo()
    {
        var id = TakeOverLivePicture();
        EditWithoutTheCamera(id);
        EditAPhonesPhoto(id);
    }

    private string TakeOverLivePicture()
    {
        var (feed, home, plane) = (new FakeCameraFeed { DidUpdateThisFrame = true, Texture = _landscape }, SceneObject.FindAny<MainScreenControlsRoot>()!,
            ServiceInitializer.Instance<RealityPlane>()!);
        CameraFeedFactory.StandIn = feed;
        home.RefreshSkyFace();
        _stage.Step(3);
        Click(home.FloatingButton);
        var shutter = SceneObject.FindAny<InterfaceScript>()!.ArShutter!;
        Assert.True(_stage.StepUntil(() => plane.Opened && !shutter.IsAnimating));
        _stage.Step(30);
        _stage.Touch(1, new(500, 600));
        _stage.Step(90);
        _stage.Lift(1);
        Assert.True(_stage.StepUntil(() => _store.GetPhotoIds().Count == 1));
        _stage.Press(Key.Escape);
        Assert.True(_stage.StepUntil(() => !plane.Opened && !shutter.IsAnimating));
        CameraFeedFactory.StandIn = null;
        home.RefreshSkyFace();
        _stage.Step(300);

        // The landscape alone, as large as the window: its colours are the made ones and no others.
        var id = _store.GetPhotoIds()[0];
        Assert.Equal((PhotoType.AR, true), (_store.LoadMetadata<GeneralMetadata>(id).Type, _store.LoadMetadata<ArMetadata>(id).ARMode));
        using var alone = Load(id, TextureType.Ar);
        using var photo = Load(id, TextureType.Image);
        Assert.Equal((1280, 800), (alone.Width, alone.Height));
        Assert.Equal((0, true), (Bright(alone), Bright(photo) > 100));
        return id;
    }

    private void EditWithoutTheCamera(string id)
    {
        Open(id);
        Click(Editor.Settings.Tiles[(int)SettingsMode.AR - 1]);
        Assert.Equal(SettingsMode.AR, Editor.Settings.CurrentMode);
        Assert.InRange(Green(), 200_000, 400_000);

        // Without the picture it is a plain sky. With it the landscape is back.
        Choose("0");
        Save("live-plain");
        Assert.InRange(Green(), 0, 1000);
        Choose("1");
        Save("live-again");
        Assert.InRange(Green(), 200_000, 400_000);

        // Where it can't be stored the editor stays, and the photo too.
        var (blocked, before) = (Path.Combine(DataHelper.RootFolderPath, "changing_" + id), File.ReadAllBytes(_store.PhotoPath(id)));
        File.WriteAllText(blocked, "");
        Click(Editor.Buttons.Save);
        _stage.Step(10);
        Assert.True(_stage.StepUntil(() => !Editor.ProcessingAnimation));
        Save("live-not-stored");
        Assert.Equal((true, true), (Editor.SceneObject.Active, Editor.Buttons.Save.Enabled));
        Assert.Equal(before, File.ReadAllBytes(_store.PhotoPath(id)));
        File.Delete(blocked);
        Click(Editor.Buttons.Save);
        Assert.True(_stage.StepUntil(() => !Editor.SceneObject.Active));
        Assert.NotEqual(before, File.ReadAllBytes(_store.PhotoPath(id)));
        Assert.Equal([id], Directory.GetDirectories(DataHelper.RootFolderPath).Select(Path.GetFileName));
        _navigation.Back();
        Settle();

        int Green()
        {
            var picture = Editor.Picture.RealTex!;
            var (count, step) = (0, picture.Pixels().Length / (picture.Width * picture.Height));
            for (var i = 0; i < picture.Pixels().Length; i += step)
                if (picture.Pixels()[i + 1] is > 55 and < 70 && picture.Pixels()[i + 2] < 40)
                    count++;
            return count;
        }
    }

    /// <summary>Upright, larger than the window, and without the scale of its names.</summary>
    private void EditAPhonesPhoto(string id)
    {
        var phone = DataHelper.PhotoFolderPath("photo_20300101_phone");
        Directory.CreateDirectory(Path.Combine(phone, "Metadata"));
        foreach (var file in Directory.GetFiles(Path.Combine(DataHelper.PhotoFolderPath(id), "Metadata")))
            File.Copy(file, Path.Combine(phone, "Metadata", Path.GetFileName(file)));
        var general = _store.LoadMetadata<GeneralMetadata>(id);
        (general.IsPortrait, general.PixelScale) = (true, 0);
        File.WriteAllText(Path.Combine(phone, "Metadata", "general.json"), general.ToJson().ToJsonString());
        using (var picture = new Texture(1080, 2400, PixelFormat.Rgb8))
        {
            picture.Pixels().Fill(60);
            foreach (var name in new[] { "image.png", "image_ar.png" })
                File.WriteAllBytes(Path.Combine(phone, name), picture.Encode(PictureFormat.Png));
        }

        Assert.Equal(2, _store.GetPhotoIds().Count);
        Open("photo_20300101_phone");
        Click(Editor.Settings.Tiles[(int)SettingsMode.Constellations - 1]);
        Choose("1");
        Choose("0");
        Save("phone");
        var shown = Editor.Picture.RealTex!;
        Assert.Equal((1080, 2400), (shown.Width, shown.Height));
        Assert.Equal(1080 / 2400f, Editor.Picture.PixelSize.X / Editor.Picture.PixelSize.Y, 1e-3f);
        Click(Editor.Buttons.Save);
        Assert.True(_stage.StepUntil(() => !Editor.SceneObject.Active));
        using var stored = Load("photo_20300101_phone", TextureType.Image);
        Assert.InRange(Bright(stored), 100, int.MaxValue);
    }

    private Texture Load(string id, TextureType type)
    {
        var loading = _store.LoadImage(id, type);
        Assert.True(_stage.StepUntil(() => loading.IsCompleted));
        return loading.Result!;
    }

    /// <summary>Pixels of stars, lines and names.</summary>
    private static int Bright(Texture picture)
    {
        var (count, step) = (0, picture.Pixels().Length / (picture.Width * picture.Height));
        for (var i = 0; i < picture.Pixels().Length; i += step)
            if (picture.Pixels()[i] > 100)
                count++;
        return count;
    }

    private void Open(string id)
    {
        _navigation.Open(new PhotoViewState(NavigationSource.Button, "test", id));
        Settle();
        _stage.Step(20);
        Click(((PhotoView)_navigation.TopPanel!).PictureTab.Buttons.Edit);
        Assert.True(_stage.StepUntil(() => ((PhotoView)_navigation.TopPanel!).EditorTab is { SceneObject.Active: true, ProcessingAnimation: false }));
    }

    private void Choose(string choice)
    {
        Click(Editor.Settings.Choices.Elements[choice]);
        _stage.Step(2);
        Assert.True(_stage.StepUntil(() => !Editor.ProcessingAnimation));
        _stage.Step(3);
    }

    private void Settle() => _stage.ComeToRest(1, 0);

    private void Click(Control control)
    {
        _stage.Step(3);
        _stage.Click(control.ScreenMiddle.X, control.ScreenMiddle.Y);
        _stage.Step(5);
    }

    private void Save(string name)
    {
        if (Environment.GetEnvironmentVariable("PICTURES") is { } folder)
            File.WriteAllBytes(Path.Combine(folder, name + ".png"), _stage.Picture().Encode(PictureFormat.Png));
    }
}
