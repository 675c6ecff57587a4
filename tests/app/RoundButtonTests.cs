/*
 * Puts one floating button from its template on a small stage and checks that a face which is set
 * again while it is still leaving stays, runs its animation and takes a click.
 */
using Ostrel.NoctovaPro;
using Xunit;

namespace Ostrel.Tests;

public sealed class RoundButtonTests : IDisposable
{
    private readonly Stage _stage = new(400, 300, draw: false);
    private readonly FloatingButton _button =
        TemplateParts.Create<FloatingButton>("Templates/MainScreen/FloatingButton", BaseInterface.Create<BaseInterface>().SceneObject)!;

    public void Dispose() => _stage.Dispose();

    /// <summary>It was leaving when the button was hidden.</summary>
    [Theory]
    [InlineData(FLBState.Compass)]
    [InlineData(FLBState.AR)]
    public void A_face_that_comes_back_at_once_stays(FLBState face)
    {
        var clicks = 0;
        _button.OnButtonClick = _ => clicks++;
        _button.SetStateImmediately(face);
        _stage.Step(3);
        _button.SetState(FLBState.Sky);
        _stage.Step(2);
        _button.SetActive(false);
        _button.SetStateImmediately(face);
        _button.SetActive(true);
        _stage.Step(60);
        _stage.Click(200, 150);
        // The click went to the middle of the 400 x 300 stage and must reach the handler once; a
        // button left dead gives 0.
        Assert.Equal((face, true, 1), (_button.CurrentState, ((MorphingStateController)_button.FlbStateControllers[face]).MorphingAnimation.IsRunning, clicks));
    }
}
