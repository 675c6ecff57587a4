/*
 * Measures text in two stages: the layout alone, then whole frames with labels on a camera. The
 * frames without labels come first, as the base for the others. The local function Frames steps
 * the stage and reads one pixel back, so that the time holds the drawing too; style, round counter
 * and labels are shared by all the measurements.
 */
using System.Numerics;

namespace Ostrel.Benches;

/// <summary>Setting labels in lines, asking for them again as every control does in each frame, and drawing 500 of them.</summary>
internal static class TextBench
{
    private const int Labels = 500;

    public static void Run()
    {
        using var stage = new Stage();
        var style = new TextStyle(Font.Find("main"), 14);
        var texts = new string[1000];
        var round = 0;
        Measure.Calls("1,000 new layouts", 10e6, 1, _ =>
        {
            round++;
            // The round in the text makes each one new, so no layout made earlier can serve. The
            // sum goes to Measure.Sink so that the work has a result that is used.
            for (var i = 0; i < texts.Length; i++)
                Measure.Sink += TextLayout.Of(texts[i] = $"Label {i} of round {round}", style, 200).Size.X;
        });
        Measure.Calls("Known layout and caret", 50, 100_000, count =>
        {
            // Asks for the texts that the last round left in the array, with the same style and
            // width, so that their layouts are known already.
            for (var i = 0; i < count; i++)
                Measure.Sink += TextLayout.Of(texts[i % texts.Length], style, 200).Cursor(3).X;
        });

        // A single pixel keeps the reading itself cheap.
        var small = RenderTarget.Take(1, 1);
        var layer = Layer.Named("Text");
        var camera = new SceneObject("Camera").Add<Camera>();
        // Half the screen's height makes one unit one pixel, so the places of the labels below are
        // pixels from the middle.
        camera.Layers.Add(layer);
        (camera.Orthographic, camera.HalfHeight, camera.Near, camera.Far) = (true, Screen.Height / 2f, -100, 100);
        Measure.Calls("Frame without labels", 1e6, 20, Frames);

        var labels = new TextMesh[Labels];
        for (var i = 0; i < labels.Length; i++)
        {
            // Ten columns of 50 rows: label 120 is in column 2 and row 20, at (-380, 90).
            var place = new SceneObject("label") { Layer = layer, LocalPosition = new Vector3(-630 + (i / 50 * 125), 390 - (i % 50 * 15), 0) };
            labels[i] = place.Add<TextMesh>();
            (labels[i].Text, labels[i].Style) = ($"Star number {i}", style);
        }
        Measure.Calls("Frame with 500 labels", 10e6, 20, Frames);
        Measure.Calls("Frame with 500 labels that fade", 10e6, 20, count =>
        {
            for (var frame = 0; frame < count; frame++)
            {
                // Only the colour changes here, from nearly clear to full, while the texts stay as
                // they are.
                foreach (var label in labels)
                    label.Color = new Color(1, 1, 1, (frame + 1) / (float)count);
                Frames(1);
            }
        });
        Measure.Calls("Frame with 500 new labels", 15e6, 20, count =>
        {
            for (var frame = 0; frame < count; frame++)
            {
                round++;
                for (var i = 0; i < labels.Length; i++)
                    labels[i].Text = $"Star {i} {round}";
                Frames(1);
            }
        });

        foreach (var label in labels)
            label.SceneObject.Active = false;
        labels[0].SceneObject.Active = true;
        var sign = '一';
        Measure.Calls("Frame with 10 signs never seen before", 2e6, 20, count =>
        {
            for (var frame = 0; frame < count; frame++)
            {
                // The variable goes on over all frames, ten signs further in each, so none comes
                // twice.
                labels[0].Text = string.Concat(Enumerable.Range(0, 10).Select(_ => sign++));
                Frames(1);
            }
        });
        small.Return();

        // Reading anything waits for the driver, which otherwise draws later.
        void Frames(int count)
        {
            for (var frame = 0; frame < count; frame++)
            {
                stage.Step();
                Gpu.Push(small);
                Gpu.Clear(new Color(0, 0, 0));
                Gpu.Pop();
                small.Read(PixelFormat.Rgba8).Dispose();
            }
        }
    }
}
