/*
 * Runs each opening and closing scenario by hand, frame by frame, and records how soft the
 * placeholder pictures are. The calls keep the order of a real transition: initial state, right
 * before, updates, right after.
 */
using Ostrel.NoctovaPro;
using Xunit;

namespace Ostrel.Tests;

/// <summary>How the sky goes out of focus behind a panel that opens, and comes back.</summary>
public sealed class FocusTests
{
    [Theory]
    [InlineData(typeof(OpenFromMainScreenScenario), true)]
    [InlineData(typeof(OpenModalPanelScenario), true)]
    [InlineData(typeof(CloseToMainScreenScenario), false)]
    [InlineData(typeof(CloseModalPanelScenario), false)]
    public void No_frame_carries_more_than_a_tenth_of_the_change(Type type, bool isOpening)
    {
        using var screens = new Screens();
        var panel = new SceneObject("Panel", screens.Root.SceneObject).Add<Control>();
        var scenario = (PictureScenario)Activator.CreateInstance(type, (Func<Control?, Texture?>)(_ => RenderTarget.Take(64, 40, 0)))!;
        scenario.PlaceholderSprites = screens.Root.AnimationController.PlaceholderSprites;
        // Starts with the state before the animation, and the opposite one is added at the end, so
        // a jump at the first or last frame is caught too.
        var shares = new List<float> { isOpening ? 0 : 1 };
        scenario.Blur = (_, _, _, _) => RenderTarget.Take(16, 10, 0);
        var (from, to) = isOpening ? ((Control?)null, panel) : (panel, null);
        scenario.UpdateInitialState(from, to);
        scenario.UpdateRightBeforeAnimation(from, to);
        var frames = (int)MathF.Round(scenario.Time * 30);
        // Both ends are included: half a second gives 15 frames and 16 updates, from 0 to 1.
        for (var frame = 0; frame <= frames; frame++)
        {
            scenario.Update((float)frame / frames);
            shares.Add(scenario.PlaceholderSprites.Max(picture => picture.ActualMaterial?.Float("_Softness") ?? 0));
        }

        shares.Add(isOpening ? 1 : 0);
        Assert.True(shares.Count > 10);
        // Compares neighbours in the direction of the change. The lower limit 0 also forbids a
        // step back.
        Assert.All(shares.Zip(shares.Skip(1)), it => Assert.InRange(isOpening ? it.Second - it.First : it.First - it.Second, 0, 0.1f));
        scenario.UpdateRightAfterAnimation(from, to, false);
    }
}
