using System.Diagnostics;
using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.PhotoEditor;
using Ostrel.NoctovaPro.PhotoEditor.Metadata;
using Ostrel.NoctovaPro.PhotoEditor.Providers;
using Ostrel.Sky;
using Ostrel.Tests;

namespace Ostrel.Benches;

/// <summary>How long a changed setting of a photo takes to be seen, and what fifty edits leave behind.</summary>
internal static class EditBench
{
    private const double SeenLimit = 1000, Frame = 1 / 60.0;
    private const int FirstRounds = 3, Rounds = 50;

    public static void Run()
    {
        using var stage = new Stage { SkipsPictures = true };
        UsualStart.Load();
        stage.StepUntil(static () => Scenes.Loaded.Count == 2 && SkyCoreBase.Viewer != null, 30);
        var (store, navigation) = (ServiceInitializer.Require<IDataProvider>(), ServiceInitializer.Require<NavigationManager>());
        ServiceInitializer.Require<ISkyCore>().TimeProvider.Jd = BenchSky.Evening;
        stage.Step(120);
        var picture = ServiceInitializer.Require<ICaptureScreenshotManager>().CaptureSky(false, false, null).Sky!;
        var stored = store.CreatePhoto(picture, null, MetadataConstructor.CreateMetadata(), 256, 256);
        picture.Dispose();
        stage.StepUntil(() => stored.IsCompleted);
        navigation.Open(new PhotoViewState(NavigationSource.Button, nameof(EditBench), stored.Result));
        stage.Step();
        stage.StepUntil(() => !navigation.IsTransitInProgress, 7);
        var view = (PhotoView)navigation.TopPanel!;
        var seen = new List<double>();
        for (var i = 0; i < FirstRounds; i++)
            Edit();
        var before = Belongings.Count();
        seen.Clear();
        for (var i = 0; i < Rounds; i++)
            Edit();
        var after = Belongings.Count();
        seen.Sort();
        Console.WriteLine($"  A changed setting is seen after {seen[seen.Count / 2]:0} ms, at most {seen[^1]:0} ms (limit {SeenLimit} ms)");
        Console.WriteLine($"  A photo opened, edited and closed {Rounds} times leaves "
            + $"{after["texture"] - before["texture"]} textures more, {RenderTarget.InUse} targets in use");
        foreach (var (name, count) in after.Where(it => it.Value > before.GetValueOrDefault(it.Key)))
            Console.WriteLine($"    {name}: {before.GetValueOrDefault(name)}, then {count}");

        void Edit()
        {
            var latest = Frame;
            stage.Step(30);
            Click(view.PictureTab.Buttons.Edit);
            stage.StepUntil(() => view.EditorTab is { SceneObject.Active: true, ProcessingAnimation: false });
            var editor = view.EditorTab!;
            Click(editor.Settings.Tiles[(int)SettingsMode.Constellations - 1]);
            stage.Step(5);
            var choices = editor.Settings.Choices.Elements;
            var other = choices.Keys.First(key => key != editor.Settings.Choices.Selected);

            // The clocks of the program go as fast as ours here.
            var start = Stopwatch.GetTimestamp();
            var shown = editor.Picture.RealTex;
            stage.SkipsPictures = false;
            Click(choices[other]);
            while (editor.Picture.RealTex == shown)
            {
                var last = Stopwatch.GetTimestamp();
                stage.Step(1, Math.Max(Frame, latest));
                Graphics.Gl.Finish();
                latest = Stopwatch.GetElapsedTime(last).TotalSeconds;
            }

            seen.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            stage.SkipsPictures = true;
            stage.Step(5);
            Click(editor.Buttons.Back);
            stage.StepUntil(() => !editor.SceneObject.Active);
            stage.Step(30);
        }

        void Click(Control control)
        {
            stage.Click(control.ScreenMiddle.X, control.ScreenMiddle.Y);
            stage.Step(2);
        }
    }
}
