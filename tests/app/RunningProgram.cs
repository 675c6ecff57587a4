using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.Core;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>The whole program for the tests of a class, which share it: each begins on the bare sky, now, with nothing chosen.</summary>
/// <remarks>A test that leaves more behind, such as other settings or an open time machine, says so by <see cref="Spoil"/>.</remarks>
public sealed class RunningProgram : IDisposable
{
    private Stage? _stage;
    private (DateTime? Start, bool Draw) _kind;
    private bool _isSpoilt;

    /// <param name="start">The real time at which the program starts.</param>
    /// <param name="draw">With pictures.</param>
    internal Stage Begin(DateTime? start = null, bool draw = false)
    {
        if (_stage != null && !_isSpoilt && _kind == (start, draw))
        {
            ComeBack(_stage);
            return _stage;
        }

        Dispose();
        (_stage, _kind, _isSpoilt) = (new Stage(draw: draw) { IsBlind = true }, (start, draw), false);
        if (start is { } utc)
            WallClock.Utc = utc;
        UsualStart.Load();
        Assert.True(_stage.StepUntil(() => Scenes.Loaded.Count == 2 && SkyCoreBase.Viewer != null, 20));
        _stage.Step(5);
        return _stage;
    }

    /// <summary>The next test gets a program of its own.</summary>
    internal void Spoil() => _isSpoilt = true;

    /// <summary>After each test: what its hooks threw is its failure, not that of the next one.</summary>
    internal void End()
    {
        if (_stage?.TakeFailures() is not { Count: > 0 } failures)
            return;
        Spoil();
        Assert.Fail(string.Join(Environment.NewLine, failures));
    }

    public void Dispose()
    {
        var stage = _stage;
        _stage = null;
        stage?.Dispose();
    }

    private static void ComeBack(Stage stage)
    {
        var navigation = ServiceInitializer.Require<NavigationManager>();
        stage.Resize(1280, 800);
        stage.Step(2);
        Assert.True(stage.StepUntil(() => !navigation.IsTransitInProgress));
        navigation.BackToMainScreen();
        stage.Step();
        Assert.True(stage.StepUntil(() => !navigation.IsTransitInProgress));
        ServiceInitializer.Require<ISelector>().Select(null);
        ServiceInitializer.Require<ISkyCore>().TimeProvider.Now = true;
        stage.Step(10);
    }
}
