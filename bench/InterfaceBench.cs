/*
 * Measures what an interface costs at rest, what setting long texts costs, and what stays behind
 * when the showcase scene is loaded and unloaded repeatedly. Run calls four independent methods in
 * turn. Each makes its own stage and disposes it on return, so none relies on controls built by
 * another. Three of them time their work through Measure.Calls; the last prints counts before and
 * after.
 */
namespace Ostrel.Benches;

/// <summary>A full screen on which nothing changes: 2,000 visible controls, of them 600 pictures and 300 texts.</summary>
internal static class InterfaceBench
{
    /// <summary>
    /// Each panel makes 100 controls: itself, 30 icons, 15 texts and 54 empty groups. Twenty of
    /// them give the 2,000 controls, 600 pictures and 300 texts that the summary and the printed
    /// label name, so change these numbers together.
    /// </summary>
    private const int Panels = 20;
    private const double FrameLimit = 5e5;

    public static void Run()
    {
        MeasureFrame();
        MeasureWidgets();
        MeasureTexts();
        CountLeftovers();
    }

    /// <summary>At rest, but for a title that moves.</summary>
    private static void MeasureWidgets()
    {
        using var stage = new Stage(draw: false);
        Scenes.Load(Showcase.Name);
        stage.Step(600);
        Measure.Calls("All widgets, without drawing them", 2 * FrameLimit, 100, count => stage.Step(count));
    }

    /// <summary>Wrapped and cut at the height of their control, as an article's are; every call has other words.</summary>
    private static void MeasureTexts()
    {
        using var stage = new Stage(draw: false);
        Dispatcher.Instance!.Ensure();
        var root = BaseInterface.Create<BaseInterface>();
        var text = new SceneObject("Text", root.SceneObject).Add<SpriteText>(it =>
        {
            it.Font = InterfaceFonts.Regular;
            it.BaseCharacterSize = 16;
            it.Multiline = true;
            it.HasVerticalLimit = false;
            it.DesignSize = new(600, 400);
        });
        // Declared outside both loops, so the number before the words goes on rising and no text
        // equals the one set before it.
        var number = 0;
        foreach (var (length, limit) in (ReadOnlySpan<(int, double)>)[(2_000, 2e6), (20_000, 25e6)])
        {
            // The phrase has 37 characters, and one repetition more than the quotient makes sure
            // there is enough to cut: for 2,000, 55 repetitions give 2,035 characters. The number
            // put in front comes on top of that length.
            var words = string.Concat(Enumerable.Repeat("planets wander among the fixed stars ", (length / 37) + 1))[..length];
            Measure.Calls($"A text of {length} characters", limit, 5, count =>
            {
                for (var i = 0; i < count; i++)
                {
                    text.Text = $"{++number} {words}";
                    Measure.Sink += text.RealTextWidth;
                }
            });
        }
    }

    /// <summary>All widgets are opened and closed a hundred times.</summary>
    private static void CountLeftovers()
    {
        using var stage = new Stage();
        string? before = null;
        // Runs 101 times: round 0 gives the first count, and the hundred after it are what is
        // compared.
        for (var i = 0; i <= 100; i++)
        {
            var opened = Scenes.Load(Showcase.Name);
            stage.Step(4);
            opened.Scene.Unload();
            stage.Step(2);
            // Only the first round counts here, since the string is never null afterwards. The
            // steps after unloading come first, so that the count is taken on later frames.
            before ??= Belongings();
        }

        Console.WriteLine($"  Left after closing all widgets once: {before}\n  After a hundred times more:          {Belongings()}");
    }

    private static string Belongings()
    {
        var all = new List<Component>();
        SceneObject.FindAll(all);
        return $"{all.Count} components, {Leaks.Count("mesh")} meshes, {Leaks.Count("material")} materials, {Leaks.Count("texture")} textures";
    }

    private static void MeasureFrame()
    {
        using var stage = new Stage(1920, 1080, draw: false);
        Dispatcher.Instance!.Ensure();
        var root = BaseInterface.Create<BaseInterface>();
        for (var i = 0; i < Panels; i++)
            AddPanel(root.SceneObject);
        stage.Step(10);
        // Calls the input updates and the layout directly instead of stepping the stage, so only
        // these three are timed.
        Measure.Calls("Input, layout and colours of 2,000 controls", FrameLimit, 200, count =>
        {
            for (var i = 0; i < count; i++)
            {
                MouseManager.Update();
                HardwareInputManager.Update();
                root.Layout(null);
            }
        });
        Measure.Calls("The control under the pointer", FrameLimit, 200, count =>
        {
            // The middle of the 1920 by 1080 stage; it has to follow if that size is changed.
            for (var i = 0; i < count; i++)
                MouseManager.HitTest(new(960, 540));
        });
    }

    private static void AddPanel(SceneObject root)
    {
        var panel = root.AddFilling<Control>("panel").SceneObject;
        // The icons stand 10 units apart, from 0 to 290, and take part in hit testing through
        // MouseControl.
        for (var i = 0; i < 30; i++)
            panel.AddIcon("icon", "star", before: icon => (icon.BorderMin, icon.MouseControl) = (new(i * 10, 0), true));
        for (var i = 0; i < 15; i++)
            panel.AddText("text", "Betelgeuse");
        for (var i = 0; i < 54; i++)
            panel.AddFilling<Control>("group");
    }
}
