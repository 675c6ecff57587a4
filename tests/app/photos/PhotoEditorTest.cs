using System.Numerics;
using System.Security.Cryptography;
using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.PhotoEditor;
using Ostrel.NoctovaPro.PhotoEditor.Metadata;
using Ostrel.NoctovaPro.PhotoEditor.Providers;
using Ostrel.Server;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>Changes the photo of a winter evening's sky, long after it was taken and from the other end of the world.</summary>
public abstract class PhotoEditorTest : IDisposable
{
    protected const double Evening = 2460688.347222;
    protected const int Castor = 36850, Wasat = 35550, Betelgeuse = 27989;

    // Its place among the settings.
    protected const int Zenith = 9;

    protected readonly Stage Stage = new() { SkipsPictures = true };
    protected readonly TestServer Server = new();
    protected readonly IDataProvider Store;
    protected readonly NavigationManager Navigation;

    protected PhotoEditorTest()
    {
        File.WriteAllText(Path.Combine(Folders.Persistent, "edition.json"), $$"""{"skyMaskEndpoint": "{{Server.Address}}/mask"}""");
        File.WriteAllText(Path.Combine(Folders.Persistent, "remote_config.json"), """{"ai_mask_auth_key": {"variants": [{"variant_value": "secret"}]}}""");
        UsualStart.Load();
        Assert.True(Stage.StepUntil(() => Scenes.Loaded.Count == 2 && SkyCoreBase.Viewer != null, 20));
        Stage.Step(5);
        (Store, Navigation) = (ServiceInitializer.Instance<IDataProvider>()!, ServiceInitializer.Instance<NavigationManager>()!);
        Sky.TimeProvider.Jd = Evening;
        Stage.Step(2);
        Viewer.LookAt(Planet(4).GetDirection(Viewer, Evening, Sky.Navigator));
        Stage.Step(60);
    }

    protected static SkyViewer Viewer => (SkyViewer)SkyCoreBase.Viewer!;
    protected static ISkyCore Sky => ServiceInitializer.Instance<ISkyCore>()!;

    protected FullMetadata Shown => Editor.Shown!.Metadata;
    protected PhotoEditorTab Editor => ((PhotoView)Navigation.TopPanel!).EditorTab!;

    public void Dispose()
    {
        Stage.Dispose();
        Server.Dispose();
    }

    protected static SkyObject Planet(int id) => ServiceInitializer.Instance<IObjects>()!.SkyObject(SkyObjectType.Planet, id)!;

    protected string Take(Texture? landscape = null)
    {
        // As the program does, the frame that is taken is drawn for it.
        Viewer.ScreenCapturing = true;
        Stage.Step();
        var photo = ServiceInitializer.Instance<ICaptureScreenshotManager>()!.CaptureSky(false, false, landscape).Sky!;
        var metadata = MetadataConstructor.CreateMetadata();
        Viewer.ScreenCapturing = false;
        metadata.Ar.ARMode = landscape != null;
        var saved = Store.CreatePhoto(photo, landscape, metadata, 64, 64);
        photo.Dispose();
        Assert.True(Stage.StepUntil(() => saved.IsCompleted));
        return saved.Result;
    }

    protected void Open()
    {
        Navigation.Open(new PhotoViewState(NavigationSource.Button, "test", Store.GetPhotoIds().Count - 1));
        Stage.Step();
        Assert.True(Stage.StepUntil(() => !Navigation.IsTransitInProgress, 7));
        Edit();
    }

    protected void Edit()
    {
        // The bars come back first.
        Stage.Step(20);
        Click(((PhotoView)Navigation.TopPanel!).PictureTab.Buttons.Edit);
        Assert.True(Stage.StepUntil(() => ((PhotoView)Navigation.TopPanel!).EditorTab is { SceneObject.Active: true, ProcessingAnimation: false }));
    }

    protected void Change(SettingsMode mode, int setting, int choice, double frame = 0.1)
    {
        if (Editor.Settings.CurrentMode != mode)
            Click(Editor.Settings.Tiles[(int)mode - 1]);
        Editor.Settings.List.ScrollToPos(setting * 80, animated: false, discrete: false);
        Stage.Step(5);
        Click(Editor.Settings.List.GetItem(0, setting)!);
        Click(Editor.Settings.Choices.Elements[choice.ToString()]);
        Settle(frame);
    }

    /// <param name="frame">Seconds.</param>
    protected void Settle(double frame = 0.1)
    {
        // Half a second takes a few slow frames.
        for (var i = 0; i < 30 && Editor.ProcessingAnimation; i++)
            Stage.Step(1, frame);

        // Surfaces of globes are read in the background.
        Assert.True(Stage.StepUntil(() => !Editor.ProcessingAnimation));
        Stage.Step(3);
    }

    /// <summary>Of a star in the window, found by its place in the photo.</summary>
    protected Vector2 Place(int star)
    {
        var photo = Editor.Picture;
        var (at, size) = ((Vector2)default, new Vector2(1280, 800));
        using (new PhotoSky(Shown, 1280, 800))
        {
            Stage.Step(3);
            var found = Viewer.WorldToScreenCenteredPoint(ServiceInitializer.Instance<IObjects>()!.SkyObject(SkyObjectType.Star, star)!
                .GetDirection(Viewer, Evening, Sky.Navigator));
            at = new((float)found.X, (float)found.Y);
        }

        Stage.Step(3);
        return photo.ScreenMiddle + (at / size * photo.PixelSize);
    }

    protected static (string Name, string Content)[] Files(string folder) => [.. Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories)
        .Order(StringComparer.Ordinal).Select(file => (Path.GetFileName(file), Convert.ToHexString(SHA256.HashData(File.ReadAllBytes(file)))))];

    /// <param name="least">How much others they are, of 255. As it stands: pixels that anybody would see.</param>
    protected static int Different(Texture a, Texture b, int channel = 0, int least = 60)
    {
        var first = a.Pixels();
        var second = b.Pixels();
        var pixels = a.Width * a.Height;
        var count = 0;
        Assert.Equal((a.Width, a.Height), (b.Width, b.Height));
        for (var i = 0; i < pixels; i++)
            if (Math.Abs(first[(i * (first.Length / pixels)) + channel] - second[(i * (second.Length / pixels)) + channel]) > least)
                count++;
        return count;
    }

    protected void Click(Control control)
    {
        Stage.Click(control.ScreenMiddle.X, control.ScreenMiddle.Y);
        Stage.Step(5);
    }

    protected void Save(string name)
    {
        if (Environment.GetEnvironmentVariable("PICTURES") is { } folder)
            File.WriteAllBytes(Path.Combine(folder, name + ".png"), Stage.Picture().Encode(PictureFormat.Png));
    }
}
