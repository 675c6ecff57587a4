using System.Numerics;
using Ostrel.NoctovaPro;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>The controls over the running sky.</summary>
public abstract class MainScreenTest : IClassFixture<RunningProgram>, IDisposable
{
    protected const int Jupiter = 5;

    protected readonly RunningProgram _program;
    protected readonly Stage _stage;
    protected readonly MainScreenControlsRoot _main;

    protected MainScreenTest(RunningProgram program)
    {
        _program = program;
        _stage = program.Begin();
        _main = SceneObject.FindAny<MainScreenControlsRoot>()!;
    }

    public void Dispose() => _program.End();

    protected void OpenQuickSettings()
    {
        Press(_main.FastSettings.toFullButton);
        _stage.Step(30);
        Assert.True(_main.FastSettings.IsOpen);
    }

    protected void Press(Control control)
    {
        var at = Middle(control);
        _stage.Click(at.X, at.Y);
    }

    protected static Vector2 Middle(Control control) => control.position + (new Vector2(Screen.Width, Screen.Height) / 2);
}
