using System.Diagnostics;
using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.PhotoEditor.Metadata;
using Ostrel.NoctovaPro.PhotoEditor.Providers;

namespace Ostrel.Benches;

/// <summary>What taking a photo costs the frame in which it happens, and a gallery of a thousand photos.</summary>
internal static class PhotoBench
{
    private const double CaptureLimit = 6e7, OpeningLimit = 2e8, FrameLimit = 16.7;
    private const int Photos = 1000;

    public static void Run()
    {
        Take();
        Gallery();
    }

    private static void Take()
    {
        using var sky = new BenchSky();
        ServiceInitializer.RegisterInstance(new Effects());
        var store = new DataProvider();
        sky.Look(BenchSky.Evening, 150, 30, 60);
        sky.Stage.Step(120);
        var capture = SceneObject.FindAny<SkyCapture>()!;
        Task<string>? storing = null;
        Measure.Calls("A photo of 1280 x 800, in its frame", CaptureLimit, 1, _ =>
        {
            storing?.Wait();
            var metadata = MetadataConstructor.CreateMetadata();
            using var picture = capture.Capture(false, true, null).Sky!;
            storing = store.CreatePhoto(picture, null, metadata, 256, 256);
        });
        var start = Stopwatch.GetTimestamp();
        storing!.Wait();
        Console.WriteLine($"  Encoded and written by a worker {Stopwatch.GetElapsedTime(start).TotalMilliseconds:0} ms later");
        using var taken = capture.Capture(false, false, null).Sky!;
        Measure.Calls("Encoding it", 5e7, 1, _ => Measure.Sink += taken.Encode(PictureFormat.Png).Length);
    }

    private static void Gallery()
    {
        using var stage = new Stage();
        Dispatcher.Instance!.Ensure();
        var store = new DataProvider();
        ServiceInitializer.RegisterInstance<IDataProvider>(store);
        using var picture = new Texture(1280, 800, PixelFormat.Rgb8);
        new Random(1).NextBytes(picture.Pixels()[..200_000]);
        var first = store.CreatePhoto(picture, null, default, 256, 256).Result;

        // As if a copy had been made each time.
        var source = DataHelper.PhotoFolderPath(first);
        while (store.GetPhotoIds().Count < Photos)
        {
            var folder = DataHelper.PhotoFolderPath(DataHelper.CreateId());
            foreach (var file in Directory.EnumerateFiles(source, "*", SearchOption.AllDirectories))
            {
                var copy = Path.Combine(folder, Path.GetRelativePath(source, file));
                Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
                File.CreateSymbolicLink(copy, file);
            }
        }

        var root = BaseInterface.Create<BaseInterface>().SceneObject;
        var gallery = TemplateParts.Create<PhotoGalleryView>("Templates/Panels/PhotoGalleryView", root)!;
        Measure.Calls($"Opening a gallery of {Photos}", OpeningLimit, 1, _ =>
        {
            gallery.SetState(new PhotoGalleryViewState(NavigationSource.Button), static () => { });
            stage.Step();
        });

        var (worst, mostWork) = (0.0, 0.0);
        for (var i = 0; i < 300; i++)
        {
            gallery.GalleryList.ScrollToPos(gallery.GalleryList.TotalSpace * i / 300, false, false);
            var (start, work) = (Stopwatch.GetTimestamp(), Measure.Work());
            stage.Step();
            Graphics.Gl.Finish();
            if (i > 20)
                (worst, mostWork) = (Math.Max(worst, Stopwatch.GetElapsedTime(start).TotalMilliseconds), Math.Max(mostWork, Measure.Work() - work));
        }

        Console.WriteLine($"  The slowest frame in which all rows are new {worst:0.0} ms (limit {FrameLimit} ms), {mostWork:0.0} ms of processor time");
        stage.Step(60);
        Measure.Calls("A frame at rest, layout of the gallery alone", 1e5, 100, count =>
        {
            for (var i = 0; i < count; i++)
                gallery.GalleryList.OnLayout();
        });
    }
}
