/*
 * Times the mouse update and the layout of the whole main screen, without drawing. Run loads the
 * usual start, steps until two scenes and a viewer are there, and then times the same loop in two
 * states of the screen.
 */
using Ostrel.NoctovaPro;
using Ostrel.Sky;
using Ostrel.Tests;

namespace Ostrel.Benches;

/// <summary>The controls over the sky while only the clock runs, small and with an open time machine.</summary>
internal static class MainScreenBench
{
    private const double FrameLimit = 5e5;

    public static void Run()
    {
        using var stage = new Stage(draw: false);
        UsualStart.Load();
        stage.StepUntil(() => Scenes.Loaded.Count == 2 && SkyCoreBase.Viewer != null, 30);
        stage.Step(60);
        var main = SceneObject.FindAny<MainScreenControlsRoot>()!;
        var root = SceneObject.FindAny<BaseInterface>()!;
        var clock = ServiceInitializer.Instance<ISkyCore>()!.TimeProvider;
        // The order matters: nothing closes the time machine again, so the screen at rest has to
        // come first.
        foreach (var isOpen in new[] { false, true })
        {
            if (isOpen)
                main.TimeMachine.Animator.ToFullView(true, true);
            stage.Step(60);
            Measure.Calls(isOpen ? "With the open time machine" : "The main screen at rest", FrameLimit, 100, count =>
            {
                for (var i = 0; i < count; i++)
                {
                    // Every frame tells the present moment.
                    clock.Synchronize();
                    MouseManager.Update();
                    root.Layout(null);
                }
            });
        }
    }
}
