using System.Numerics;
using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.Core;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>Escape takes back one thing at a time, and never the program by surprise.</summary>
public sealed class EscapeTests : IDisposable
{
    private readonly TonightScreen _screen = new();
    private int _quits;

    public EscapeTests() => ApplicationExtensions.AddCanQuitCheck(() => _quits++ < 0);

    private int Open => _screen.Navigation.OpenedStack.Count;
    private bool IsAsked => SceneObject.FindAny("Quit question")?.ActiveInHierarchy == true;

    public void Dispose() => _screen.Dispose();

    [Fact]
    public void One_thing_at_a_time_the_innermost_first()
    {
        var (stage, sheet) = (_screen.Stage, _screen.Panel.settingsControl);
        _screen.Click(sheet.dateBar.openGridDots!);
        stage.Step(30);
        var asked = new VisibleTonightParams(_screen.Panel.visibleTonightController.State!.VisibleTonightParams!);

        // A direction is being chosen on the sky.
        _screen.Click(sheet.settings.directionPick);
        _screen.Settle();
        Assert.True(SceneObject.FindAny<VisibleTonightDirection>()!.IsRunning);
        Escape();
        Assert.Same(_screen.Panel, _screen.Navigation.TopPanel);
        Assert.Null(SceneObject.FindAny<VisibleTonightDirection>());
        Assert.Equal(asked, _screen.Panel.visibleTonightController.State.VisibleTonightParams);

        Assert.True(sheet.IsFull);
        Escape();
        Assert.Equal((false, 2), (sheet.IsFull, Open));

        // A minimized panel comes up before it goes.
        _screen.Navigation.MinimizeTopPanel();
        _screen.Settle();
        Escape();
        Assert.Equal((false, 2), (_screen.Panel.IsMinimized, Open));
        Escape();
        Assert.Equal(1, Open);

        // On the bare sky: what a service has open there, then the selection.
        var layer = new SkyLayer { IsOpen = true };
        ServiceInitializer.RegisterInstance(layer);
        ServiceInitializer.Require<ISelector>().Select(ServiceInitializer.Require<IObjects>().Sun);
        stage.Step(60);
        Escape();
        Assert.Equal((false, "Sun"), (layer.IsOpen, _screen.Selected?.name));
        Escape();
        Assert.Null(_screen.Selected);
        Assert.False(IsAsked);
        Escape();
        Assert.Equal((true, 0), (IsAsked, _quits));

        void Escape()
        {
            stage.Press(Key.Escape);
            _screen.Settle();
        }
    }

    /// <summary>Ten times in a second, or held for as long.</summary>
    [Fact]
    public void Only_who_has_read_the_question_leaves_the_program()
    {
        var stage = _screen.Stage;
        for (var i = 0; i < 10; i++)
        {
            stage.Press(Key.Escape);
            stage.Step(4);
        }

        stage.Hold(Key.Escape);
        stage.Step(60);
        stage.Release(Key.Escape);
        stage.Step(2);
        Assert.Equal((1, 0), (Open, _quits));

        stage.Step(4 * 60);
        Assert.False(IsAsked);
        for (var i = 0; i < 5; i++)
            stage.Press(Key.Escape);
        Assert.Equal((true, 0), (IsAsked, _quits));
        _screen.Save("quit");
        stage.Step(60);
        stage.Press(Key.Escape);
        Assert.Equal(1, _quits);
    }

    private sealed class SkyLayer : IInnerBack
    {
        public bool IsOpen { get; set; }

        public bool TryInnerBack()
        {
            var wasOpen = IsOpen;
            IsOpen = false;
            return wasOpen;
        }
    }
}
