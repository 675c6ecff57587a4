/*
 * Lends one running program to the tests of a derived class. xUnit builds a new instance for each
 * test, so the constructor begins a stage and finds the root of the controls each time, and
 * Dispose ends that run. Press clicks where Middle says.
 */
using System.Numerics;
using Ostrel.NoctovaPro;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>The controls over the running sky.</summary>
public abstract class MainScreenTest : IClassFixture<RunningProgram>, IDisposable
{
    protected const int Jupiter = 5;

    protected readonly RunningProgram Program;
    protected readonly Stage Stage;
    protected readonly MainScreenControlsRoot Main;

    protected MainScreenTest(RunningProgram program)
    {
        Program = program;
        Stage = program.Begin();
        Main = SceneObject.FindAny<MainScreenControlsRoot>()!;
    }

    public void Dispose() => Program.End();

    protected void OpenQuickSettings()
    {
        Press(Main.FastSettings.ToFullButton);
        Stage.Step(30);
        Assert.True(Main.FastSettings.IsOpen);
    }

    protected void Press(Control control)
    {
        var at = Middle(control);
        Stage.Click(at.X, at.Y);
    }

    /// <summary>
    /// PixelPosition counts from the middle of the screen, clicks from its corner: on 1280 by 800,
    /// (0, 0) becomes (640, 400).
    /// </summary>
    protected static Vector2 Middle(Control control) => control.PixelPosition + (new Vector2(Screen.Width, Screen.Height) / 2);
}
