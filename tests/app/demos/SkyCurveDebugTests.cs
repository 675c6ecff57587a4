/*
 * Works the panel of the SkyCurveDebug scene by clicks and checks that the curve manager and the
 * panel's texts follow. The one test is a chain from the first analemma over the Moon and a star
 * to Mars, and each step starts from what the last one left.
 */
using Ostrel.NoctovaPro.SkyCurves;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

public sealed class SkyCurveDebugTests : IDisposable
{
    private readonly Stage _stage = new(draw: false);

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void A_curve_is_drawn_for_whichever_body_is_chosen()
    {
        Scenes.Load("SkyCurveDebug");
        Assert.True(_stage.StepUntil(() => SceneObject.FindAny<SampleRoom>() is { IsFilled: true }, 60));
        var (panel, curves) = (SceneObject.FindAny<SkyCurveDebugSettings>()!, ServiceInitializer.Require<ISkyCurveManager>());
        Assert.Equal((true, SkyCurveType.Analemma, "Analemma"), (panel.IsOpen, curves.Curve, panel.CurveTypeText.Text));

        Choose("Moon");
        Assert.Null(curves.Curve);
        // Each click leads to another type. The limit keeps a missing type from looping for ever;
        // the check after drawing fails then.
        for (var i = 0; i < 4 && panel.CurveTypeText.Text != "MoonSCurve"; i++)
            Click(panel.CurveTypeButton);
        // Switched on first, so that finding it off below proves that drawing did it.
        ServiceInitializer.Require<ITimeManager>().NowMode = true;
        Click(panel.DrawButton);
        Assert.Equal((SkyCurveType.MoonSCurve, false), (curves.Curve, ServiceInitializer.Require<ITimeManager>().NowMode));
        Click(panel.ResetButton);
        Assert.Equal((null, "None"), (curves.Curve, panel.StatusText.Text));

        // A star has no curve; the next planet has one again.
        Choose("Sirius");
        Click(panel.CurveTypeButton);
        Assert.Equal((-1, "None"), (panel.CurveType, panel.CurveTypeText.Text));
        Click(panel.DrawButton);
        Assert.Null(curves.Curve);
        Choose("Mars");
        Click(panel.DrawButton);
        // No type is named for Mars: whichever the panel offers has to be the one drawn.
        Assert.Equal(panel.CurveTypeText.Text, curves.Curve.ToString());

        var line = panel.CurveShowLineText.Text;
        Click(panel.CurveShowLineButton);
        Assert.NotEqual(line, panel.CurveShowLineText.Text);
        Assert.Empty(_stage.Failures);
    }

    /// <summary>
    /// Single throws unless exactly one button has that name.
    /// </summary>
    private void Choose(string body) => Click(SceneObject.FindAny<SampleRoom>()!.Buttons.Single(button => button.SceneObject.Name == body));

    private void Click(Control button)
    {
        _stage.Step(2);
        _stage.Click(button.ScreenMiddle.X, button.ScreenMiddle.Y);
    }
}
