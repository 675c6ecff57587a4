/*
 * Starts the whole app for a tutorial test and offers the actions its tests are written in:
 * following a tutorial, clicking, dragging, waiting and checking a deed. The constructor sets the
 * clock, loads the app and waits for it before it looks for the main screen, so a derived test
 * starts on a running sky. Clicks and drags go through the stage at screen positions, as those of
 * a user would.
 */
using System.Numerics;
using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.PhotoEditor.Providers;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>What the tutorials say is done word by word, with the mouse.</summary>
public abstract class TutorialTest : IDisposable
{
    protected readonly Stage Stage = new(1000, 800) { IsBlind = true };
    protected readonly MainScreenControlsRoot Main;

    protected TutorialTest()
    {
        // Set before the app loads, so that sky, calendar and events start from the same moment in
        // each run.
        WallClock.Utc = new DateTime(2026, 12, 24, 23, 0, 0, DateTimeKind.Utc);
        UsualStart.Load();
        Assert.True(Stage.StepUntil(() => Scenes.Loaded.Count == 2 && SkyCoreBase.Viewer != null, 20));
        Stage.Step(30);
        Main = SceneObject.FindAny<MainScreenControlsRoot>()!;
    }

    protected static NavigationManager Navigation => ServiceInitializer.Instance<NavigationManager>()!;
    protected static Experience Experience => ServiceInitializer.Instance<IExperienceProvider>()!.Experience!;

    public void Dispose() => Stage.Dispose();

    /// <summary>From its steps to the sky.</summary>
    protected void Follow(string tutorial, bool byEscape = false)
    {
        Navigation.Open(new TutorialsState(NavigationSource.Menu, 0));
        Settle();
        Navigation.Open(new InstructionsState(NavigationSource.Item, ServiceInitializer.Instance<IExperienceProvider>()!, Experience.Tutorial(tutorial)!, 0));
        Settle();
        // With Escape the loop below closes the instructions too; otherwise their own button is
        // used first.
        if (!byEscape)
            Click(Main.FloatingButton);
        Settle();
        // One screen left on the stack is the main one, where another Escape would end the
        // guidance.
        while (Navigation.OpenedStack.Count > 1)
        {
            Stage.Press(Key.Escape);
            Settle();
        }
    }

    protected void Settle() => Stage.ComeToRest(2, 30);

    /// <summary>On what stands there to be read.</summary>
    protected void Click(string title)
    {
        Click(Wait<SpriteText>(it => it.Text == title && it.FinalAlpha > 0.5f, $"\"{title}\""));
    }

    /// <summary>The first of a kind, once it's there: lists wait for what is worked out or read beside the frames.</summary>
    protected T Wait<T>(Func<T, bool> isMeant, string name, int which = 0) where T : Component
    {
        T? found = null;
        var all = new List<T>();
        Assert.True(Stage.StepUntil(() =>
        {
            all.Clear();
            SceneObject.FindAll(all);
            return (found = all.Where(isMeant).ElementAtOrDefault(which)) != null;
        }), $"Nowhere stands {name}");
        return found!;
    }

    /// <summary>The deed is what marks it, nothing before.</summary>
    protected void Done(int number, Action deed)
    {
        // Two digits make the key, so 7 gives Tutorial07.
        var tutorial = Experience.Tutorial($"Tutorial{number:00}")!;
        Assert.False(tutorial.IsCompleted, $"{number} is done too early");
        deed();
        Stage.Step(10);
        Assert.True(tutorial.IsCompleted, $"{number} isn't done");
    }

    protected static bool IsSaturn(ObjectCell row) => row.TextsControl!.NameText.Text == "Saturn";

    protected void Click(Control control)
    {
        // Asked for at the moment of the click, so a control that still moves should be let settle
        // first.
        var at = control.ScreenMiddle;
        Stage.Click(at.X, at.Y);
    }

    protected void Drag(Control control, Vector2 way)
    {
        Stage.Drag(control.ScreenMiddle, control.ScreenMiddle + way, 0.3);
        Stage.Step(30);
    }
}
