/*
 * Measures two things on separate stages: the frames around a photo taken by a held touch in the
 * running program, and a gallery with a thousand stored photos. Both use Frame, which waits for
 * the drawing to end. Their lists hold pairs of wall time and work, which sort by wall time first.
 */
using System.Diagnostics;
using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.PhotoEditor.Providers;
using Ostrel.Sky;
using Ostrel.Tests;

namespace Ostrel.Benches;

/// <summary>What taking a photo costs the frame in which it happens, and a gallery of a thousand photos.</summary>
/// <remarks>With LP_NUM_THREADS=0 the work has the drawing in it.</remarks>
internal static class PhotoBench
{
    private const double HoldingLimit = 60, OpeningLimit = 2e8, FrameLimit = 16.7;
    private const int Photos = 1000;

    public static void Run()
    {
        Take();
        Gallery();
    }

    /// <summary>By the held button in the whole program: the first photo, and later ones.</summary>
    private static void Take()
    {
        using var stage = new Stage();
        UsualStart.Load();
        stage.StepUntil(static () => Scenes.Loaded.Count == 2 && SkyCoreBase.Viewer != null, 30);
        ServiceInitializer.Require<ISkyCore>().TimeProvider.Jd = BenchSky.Evening;
        stage.Step(200);
        var photos = SceneObject.FindAny<PhotoAnimationsController>()!;
        for (var photo = 1; photo <= 3; photo++)
        {
            stage.Touch(1, new(500, 500));
            stage.Step(30);
            var ring = new List<(double Wall, double Work)>();
            // Collects frames until the wheel stops; the last one is that in which the photo is
            // taken. The wheel must already be turning here, as an empty list would fail below.
            while (photos.Wheel.IsAnimating)
                ring.Add(Frame(stage));
            // Order gives a sorted sequence and leaves the list as it is, so its last element is
            // still the latest frame, not the slowest.
            var (usual, taking) = (ring.Order().ElementAt(ring.Count / 2), ring[^1]);
            var storing = new List<(double Wall, double Work)>();
            while (!photos.Preview.IsAnimating)
                storing.Add(Frame(stage));
            // A last frame of 75 ms against a usual one of 20 ms is printed as 55 ms.
            Console.WriteLine($"  Photo {photo} holds up its frame by {taking.Wall - usual.Wall:0} ms (limit {HoldingLimit} ms), "
                + $"{taking.Work - usual.Work:0} ms of work; "
                + $"storing it takes {storing.Count} frames of {storing.Order().ElementAt(storing.Count / 2).Wall - usual.Wall:0} ms more");
            // The touch is held until the preview begins to move; the 300 frames after it let the
            // program come to rest before the next photo.
            stage.Lift(1);
            stage.Step(300);
        }
    }

    /// <summary>Milliseconds of a drawn frame.</summary>
    private static (double Wall, double Work) Frame(Stage stage)
    {
        var (start, work) = (Stopwatch.GetTimestamp(), Measure.Work());
        stage.Step();
        Graphics.Gl.Finish();
        return (Stopwatch.GetElapsedTime(start).TotalMilliseconds, Measure.Work() - work);
    }

    private static void Gallery()
    {
        using var stage = new Stage();
        Dispatcher.Instance!.Ensure();
        var store = new DataProvider();
        // Registered before the view is created, so that the view can find the store.
        ServiceInitializer.RegisterInstance<IDataProvider>(store);
        using var picture = new Texture(1280, 800, PixelFormat.Rgb8);
        // The fixed seed gives the same bytes in each run.
        new Random(1).NextBytes(picture.Pixels()[..200_000]);
        // Waits for the photo to be stored, because its files are what the loop below links to.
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
                // Links spare the disk 999 copies. The folder has to be made first, since creating
                // a link doesn't make it.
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

        // The first ones find nothing compiled. On a busy machine only the work says how long the slowest would take.
        var frames = new List<(double Wall, double Work)>();
        for (var i = 0; i < 300; i++)
        {
            // Each frame moves on by a 300th of the list, about 3.3 of 1000 photos; frame 150
            // stands at the middle.
            gallery.GalleryList.ScrollToPos(gallery.GalleryList.TotalSpace * i / 300, false, false);
            frames.Add(Frame(stage));
        }

        frames.RemoveRange(0, 20);
        // The slowest wall time and the most work are looked up separately and may belong to
        // different frames.
        Console.WriteLine($"  Scrolled by a row each frame: {frames.Order().ElementAt(frames.Count / 2).Wall:0.0} ms, the slowest {frames.Max().Wall:0.0} ms "
            + $"(limit {FrameLimit} ms), {frames.Max(static frame => frame.Work):0.0} ms of work");
        stage.Step(60);
        Measure.Calls("A frame at rest, layout of the gallery alone", 1e5, 100, count =>
        {
            for (var i = 0; i < count; i++)
                gallery.GalleryList.OnLayout();
        });
    }
}
