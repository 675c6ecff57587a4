using System.Numerics;
using System.Security.Cryptography;
using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.Core;
using Ostrel.NoctovaPro.PhotoEditor;
using Ostrel.NoctovaPro.PhotoEditor.Metadata;
using Ostrel.NoctovaPro.PhotoEditor.Providers;
using Ostrel.NoctovaPro.Settings;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>Changes the photo of a winter evening's sky, long after it was taken and from the other end of the world.</summary>
public sealed class EditingTests : IDisposable
{
    private const double Evening = 2460688.347222;
    private const double Later = 2461600.9;
    private const int Castor = 36850;

    // Their places among the settings.
    private const int Grid = 4;
    private const int Zenith = 9;
    private const int RedLight = 4;

    private readonly Stage _stage = new() { SkipsPictures = true };
    private readonly IDataProvider _store;
    private readonly NavigationManager _navigation;
    private readonly AppSettings _settings;

    public EditingTests()
    {
        UsualStart.Load();
        Assert.True(_stage.StepUntil(() => Scenes.Loaded.Count == 2 && SkyCoreBase.Viewer != null, 20));
        _stage.Step(5);
        (_store, _navigation) = (ServiceInitializer.Instance<IDataProvider>()!, ServiceInitializer.Instance<NavigationManager>()!);
        _settings = (AppSettings)ServiceInitializer.Instance<ISkySettings>()!;
        Sky.TimeProvider.Jd = Evening;
        _stage.Step(2);
        Viewer.LookAt(Planet(4).GetDirection(Viewer, Evening, Sky.Navigator));
        _stage.Step(60);
    }

    private static SkyViewer Viewer => (SkyViewer)SkyCoreBase.Viewer!;
    private static ISkyCore Sky => ServiceInitializer.Instance<ISkyCore>()!;
    private FullMetadata Shown => Editor.Shown!.Metadata;
    private PhotoEditorTab Editor => ((PhotoView)_navigation.TopPanel!).EditorTab!;

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void Changes_come_and_go_and_leave_the_users_sky_alone()
    {
        var folder = DataHelper.PhotoFolderPath(Take());
        _stage.Resize(500, 900);
        Sky.LocationProvider.CurrentLocation = new(-33.87, 151.21, 20, "Australia/Sydney", Location.Type.User);
        Sky.TimeProvider.Jd = Later;
        _stage.Step(30);
        Viewer.LookAt(Planet(31).GetDirection(Viewer, Later, Sky.Navigator));
        Viewer.UniversalFieldOfView = 5;
        _stage.Step(60);
        var (sydney, files) = (Text(MetadataConstructor.CreateMetadata()), Files(folder));
        Open();
        Save("editor-narrow");
        var editor = Editor;
        Assert.Equal((false, false), (editor.Buttons.Save.Enabled, editor.Buttons.Undo.Enabled));

        // What isn't in view changes nothing: each star and name is drawn again where it was.
        var opened = editor.Picture.RealTex!;
        Change(SettingsMode.Tools, Zenith, 1);
        Save("editor-again");
        Assert.InRange(Different(opened, editor.Picture.RealTex!), 0, 20);
        Change(SettingsMode.Tools, Grid, 1);
        Save("editor-grid-narrow");
        Assert.InRange(Different(opened, editor.Picture.RealTex!), 1000, int.MaxValue);
        Assert.Equal(sydney, Text(MetadataConstructor.CreateMetadata()));

        // While the sky is drawn nothing else begins, not even the way back. After it, Escape takes back the group's changes.
        Click(editor.Settings.Choices.elements["2"]);
        Assert.True(editor.ProcessingAnimation);
        _stage.Press(Key.Escape);
        _stage.Step(2);
        Click(editor.Buttons.Undo);
        Settle();
        Assert.Equal((SettingsMode.Tools, GridVisibility.Azimuth), (editor.Settings.CurrentMode, Shown.Tools.GridVisible));
        _stage.Press(Key.Escape);
        _stage.Step(2);
        Settle();
        Assert.Equal((SettingsMode.Categories, GridVisibility.Off), (editor.Settings.CurrentMode, Shown.Tools.GridVisible));

        // A clicked star is marked, and isn't any more after the next click.
        _stage.Resize(1280, 800);
        _stage.Step(30);
        sydney = Text(MetadataConstructor.CreateMetadata());
        var castor = Place(Castor);
        for (var time = 0; time < 2; time++)
        {
            _stage.Click(castor.X, castor.Y);
            _stage.Step(5);
            Settle();
            Save("editor-castor" + time);
            Assert.Equal(time == 0 ? (SkyObjectType.Star, Castor) : default, (Shown.Other.SelectedType, Shown.Other.SelectedId));
        }

        // By keys to the beginning: the photo is as it was, and so is the disk.
        for (var time = 0; time < 2; time++)
        {
            _stage.Hold(Key.LeftControl);
            _stage.Press(Key.Z);
            _stage.Step(5);
            _stage.Release(Key.LeftControl);
            _stage.Step(2);
            Settle();
        }

        Assert.Equal((false, false, true), (editor.Buttons.Save.Enabled, editor.Buttons.Undo.Enabled, editor.Buttons.Redo.Enabled));
        Assert.Equal(files, Files(folder));

        // Right after another sky was drawn all names are there, too.
        Change(SettingsMode.Tools, Zenith, 1);
        Assert.InRange(Different(opened, editor.Picture.RealTex!), 0, 20);
        Change(SettingsMode.Sky, RedLight, 1);
        Save("editor-red");
        Click(editor.Settings.Apply);
        Click(editor.Buttons.Save);
        Assert.True(_stage.StepUntil(() => !editor.SceneObject.Active));
        Assert.True(_store.LoadMetadata<SkyMetadata>(Path.GetFileName(folder)).NightMode);
        var changed = Files(folder).Except(files).Select(file => file.Name).ToList();
        Assert.Equal((true, false, false), (changed.Contains("image.png"), changed.Contains("general.json"), changed.Contains("visible_objects.json")));
        Assert.Equal(sydney, Text(MetadataConstructor.CreateMetadata()));
        _stage.Step(30);
        Save("editor-done");
    }

    private static SkyObject Planet(int id) => ServiceInitializer.Instance<IObjects>()!.SkyObject(SkyObjectType.Planet, id)!;

    private string Take()
    {
        var photo = ServiceInitializer.Instance<ICaptureScreenshotManager>()!.CaptureSky(false, false, null).Sky!;
        var saved = _store.CreatePhoto(photo, null, MetadataConstructor.CreateMetadata(), 64, 64);
        photo.Dispose();
        Assert.True(_stage.StepUntil(() => saved.IsCompleted));
        return saved.Result;
    }

    private void Open()
    {
        _navigation.Open(new PhotoViewState(NavigationSource.Button, "test", 0));
        _stage.Step();
        Assert.True(_stage.StepUntil(() => !_navigation.IsTransitInProgress, 7));
        _stage.Step(30);
        Click(((PhotoView)_navigation.TopPanel!).PictureTab.Buttons.Edit);
        Assert.True(_stage.StepUntil(() => ((PhotoView)_navigation.TopPanel!).EditorTab is { ProcessingAnimation: false }));
        _stage.Step(30);
    }

    private void Change(SettingsMode mode, int setting, int choice)
    {
        if (Editor.Settings.CurrentMode != mode)
            Click(Editor.Settings.Tiles[(int)mode - 1]);
        Editor.Settings.List.ScrollToPos(setting * 80, animated: false, discrete: false);
        _stage.Step(5);
        Click(Editor.Settings.List.GetItem(0, setting)!);
        Click(Editor.Settings.Choices.elements[choice.ToString()]);
        Settle();
    }

    private void Settle()
    {
        Assert.True(_stage.StepUntil(() => !Editor.ProcessingAnimation));
        _stage.Step(15);
    }

    /// <summary>Of a star in the window, found by its place in the photo.</summary>
    private Vector2 Place(int star)
    {
        var photo = Editor.Picture;
        var (at, size) = ((Vector2)default, new Vector2(1280, 800));
        using (new PhotoSky(Shown, 1280, 800))
        {
            _stage.Step(3);
            var found = Viewer.WorldToScreenCenteredPoint(ServiceInitializer.Instance<IObjects>()!.SkyObject(SkyObjectType.Star, star)!
                .GetDirection(Viewer, Evening, Sky.Navigator));
            at = new((float)found.x, (float)found.y);
        }

        _stage.Step(3);
        return photo.ScreenMiddle + (at / size * photo.size);
    }

    private static string Text(FullMetadata all) => string.Join('\n', all.General.ToJson(), all.Constellations.ToJson(),
        all.Sky.ToJson(), all.Tools.ToJson(), all.Timelapse.ToJson(), all.Other.ToJson());

    private static (string Name, string Content)[] Files(string folder) => [.. Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories)
        .Order(StringComparer.Ordinal).Select(file => (Path.GetFileName(file), Convert.ToHexString(SHA256.HashData(File.ReadAllBytes(file)))))];

    /// <summary>Pixels that anybody would see.</summary>
    private static int Different(Texture a, Texture b)
    {
        var first = a.Pixels();
        var second = b.Pixels();
        var pixels = a.Width * a.Height;
        var count = 0;
        Assert.Equal((a.Width, a.Height), (b.Width, b.Height));
        for (var i = 0; i < pixels; i++)
            if (Math.Abs(first[i * (first.Length / pixels)] - second[i * (second.Length / pixels)]) > 60)
                count++;
        return count;
    }

    private void Click(Control control)
    {
        _stage.Click(control.ScreenMiddle.X, control.ScreenMiddle.Y);
        _stage.Step(5);
    }

    private void Save(string name)
    {
        if (Environment.GetEnvironmentVariable("PICTURES") is { } folder)
            File.WriteAllBytes(Path.Combine(folder, name + ".png"), _stage.Picture().Encode(PictureFormat.Png));
    }
}
